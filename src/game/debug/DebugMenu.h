#pragma once

#include <functional>
#include <mutex>
#include <string>
#include <string_view>
#include <vector>

#include "engine/interface/Dropdown.h"
#include "engine/interface/Graphic.h"
#include "engine/interface/TextField.h"
#include "engine/objects/Component.h"
#include "game/Engine.h"

namespace Scrumble {

class Card;
class CardComponentData;
class ICardEntity;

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
    Ref<engine::Text> console;          ///< the end of the log
    Ref<engine::Dropdown> tags, cards;  ///< choosing one adds it; the key 0 adds the same tag again
    Ref<engine::TextField> search;      ///< of a tag

    /// On the collar, or in the hand. A trait does nothing by itself, and gives no card.
    static Card* AddEntity(const CardComponentData& component);
    /// In the hand: a plain dog by its rank ("Queen"), or whatever has this id.
    static Card* AddEntity(const std::string& id);
    /// One more where it is, or one less.
    static void DuplicateEntity(ICardEntity& entity, bool add = true);

    void Toggle();
    /// The tags with this text in their ids.
    static std::vector<std::string> FindTags(std::string text);

protected:
    void OnCreate() override;
    void OnDestroy() override;
    void OnFrame(float seconds) override;

private:
    void OnTagSelectionChange(const std::string& id);
    void OnCardSelectionChange(const std::string& id);
    void OnSearch();

    std::string lastTag_;
    std::mutex mutex_;
    std::vector<std::string> lines_;
    int logHook_ = 0;
};

/// Takes clicks, and leaves it at that.
class DebugTagSelector final : public Component, public engine::IPointerClick {
public:
    void OnPointerClick(engine::PointerEvent&) override {}
};

/// A small button at the lower left, which opens the menu.
void AddDebugMenu(SceneObject& frame);

}  // namespace Scrumble
