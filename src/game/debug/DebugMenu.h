#pragma once

#include <functional>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

#include "engine/interface/Graphic.h"
#include "engine/objects/Component.h"
#include "game/Engine.h"

namespace Scrumble {

/// Shortcuts for whoever tries things out. The game has it only when it is started with `-debug`; the test driver can
/// use its commands any time.
class DebugMenu final : public Component {
public:
    struct Command {
        const char* name;
        std::function<void(const std::string& argument)> run;
        bool needsArgument = false;
    };
    static const std::vector<Command>& Commands();
    /// Throws for a command that there isn't.
    static void Run(std::string_view name, const std::string& argument);

    Ref<SceneObject> panel;
    Ref<engine::Text> console;  ///< the end of the log

    void Toggle();

protected:
    void OnCreate() override;
    void OnDestroy() override;
    void OnFrame(float seconds) override;

private:
    std::mutex mutex_;
    std::vector<std::string> lines_;
    int logHook_ = 0;
};

/// A small button at the lower left, which opens the menu.
void AddDebugMenu(SceneObject& frame);

}  // namespace Scrumble
