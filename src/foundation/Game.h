#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/Tracked.h"
#include "foundation/Events.h"

namespace engine {
class Component;
}

namespace Tamsel {

namespace Platform {
class IPlatform;
}
namespace Reporting {
class IReporter;
}

/// Where library code finds the running game. The game manager registers itself here when it is created.
class Game {
public:
    /// The record of the current run.
    class IGameInstance {
    public:
        virtual ~IGameInstance() = default;
    };

    class IGameSettings {
    public:
        virtual ~IGameSettings() = default;
        virtual float GetValue(std::string_view id) const = 0;
    };

    class IGameManager {
    public:
        virtual ~IGameManager() = default;
        virtual Tamsel::Platform::IPlatform* Platform() const = 0;
        virtual std::string Title() const = 0;
        virtual engine::Component* Main() const = 0;  ///< helpers are put on its object
        virtual Tamsel::Reporting::IReporter* Reporter() const = 0;
        virtual std::string SaveFilePath() const = 0;  ///< full path of the autosave
        virtual IEventManager* Events() const = 0;
        virtual std::string Version() const = 0;
        virtual std::string BuildVersion() const = 0;
        virtual IGameSettings* GameSettings() const = 0;
        virtual IGameInstance* GameInstance() const = 0;
    };

    /// Events that concern the whole game.
    struct Event {
        struct GameStarted : IMetaEvent {
            explicit GameStarted(IGameManager* gameInstance) : gameInstance(gameInstance) {}
            IGameManager* gameInstance;
        };
        struct EndlessModeStarted : virtual IEvent {};
    };

    /// Null before the game manager is created; whoever sets it to one takes it back when that ends.
    static IGameManager* manager;

    // Those of the manager, asked anew each time.
    static Tamsel::Platform::IPlatform& Platform() { return *manager->Platform(); }
    static std::string Title() { return manager->Title(); }
    static engine::Component* Main() { return manager->Main(); }
    /// Null until the start-up has made it.
    static Tamsel::Reporting::IReporter* Reporter() { return manager ? manager->Reporter() : nullptr; }
    static IEventManager& Events() { return *manager->Events(); }
    static IGameInstance* GameInstance() { return manager->GameInstance(); }

    // The command line. "fps", "-fps" and "--fps" are the same key.
    static bool HasCommandLineArg(std::string_view arg);
    static bool TryGetCommandLineArg(std::string_view arg, std::string& value);
    /// For tests and the driver; by default the table holds the arguments of the process.
    static void SetCommandLine(const std::vector<std::string>& arguments);
};

}  // namespace Tamsel
