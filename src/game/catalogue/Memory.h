#pragma once

#include <map>
#include <string>
#include <vector>

namespace Scrumble {

class CardData;

/// What a component keeps in the record of its card. The same line reads it and writes it:
///
///     void Remember(Memory& memory) override { memory("adopter", freshGoal_); }
class Memory {
public:
    static Memory ReadFrom(const CardData& record);
    static Memory WriteTo(CardData& record);

    bool Writes() const { return to_; }
    /// What is missing or damaged stays as it is.
    Memory& operator()(const std::string& key, bool& value);
    Memory& operator()(const std::string& key, int& value);
    Memory& operator()(const std::string& key, float& value);
    Memory& operator()(const std::string& key, std::vector<std::string>& value);

private:
    using Values = std::map<std::string, std::string>;
    Memory(const Values* from, Values* to) : from_(from), to_(to) {}
    template <class T>
    Memory& Exchange(const std::string& key, T& value);

    const Values* from_;  ///< one of the two is set
    Values* to_;
};

}  // namespace Scrumble
