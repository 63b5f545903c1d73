#pragma once

namespace Scrumble {

class CardData;
class Memory;

/// A component that keeps its state in a record when the run is saved, or when its card becomes a dog.
class ISnapshotTarget {
public:
    virtual ~ISnapshotTarget() = default;
    virtual void LoadFrom(const CardData& record);
    void SaveTo(CardData& record);

protected:
    /// What that is: `memory("adopter", freshGoal_)`.
    virtual void Remember(Memory& memory) {}
};

}  // namespace Scrumble
