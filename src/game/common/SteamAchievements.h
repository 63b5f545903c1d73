#pragma once

#include <string>
#include <vector>

#include "engine/objects/Component.h"

namespace Scrumble {

// For a store whose services this build doesn't reach yet: see `SteamPlatform`.

class SteamManager final : public engine::Component {
public:
    static constexpr bool Initialized() { return false; }
};

class FsSaveData final : public engine::Component {};

/// What the store would be told. The game keeps its own list in `Achievements`.
class SteamAchievements final : public engine::Component {
public:
    struct Achievement_t {
        std::string m_eAchievementID, m_strName, m_strDescription;
        bool m_bAchieved = false;
    };
    class Stat_t {
    public:
        explicit Stat_t(std::string id, int value = 0) : Value(value), m_eStatID(std::move(id)) {}
        const std::string& StatID() const { return m_eStatID; }
        int Value;

    private:
        std::string m_eStatID;
    };

    std::vector<Achievement_t> m_Achievements;
    std::vector<Stat_t> m_Stats;
};

}  // namespace Scrumble
