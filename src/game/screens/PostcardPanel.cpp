#include "game/screens/PostcardPanel.h"

#include "engine/objects/SceneObject.h"
#include "engine/tweens/Tween.h"
#include "foundation/helpers/ObjectExtensions.h"
#include "foundation/helpers/StringExtensions.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/common/SharedVariables.h"
#include "game/run/Player.h"

namespace Scrumble {

/// The buttons come where the player may just be reaching for his next card.
void PostcardPanel::OnOpen()
{
    if (choice)
        Tamsel::ObjectExtensions::LetPlayerLook(choice);
}

void PostcardPanel::OnActivated()
{
    HighlightedPanel::OnActivated();
    if (music)
        music->PlaySong();
    if (card) {
        card->SetLocalScale(0.6f);
        engine::Tween::Scale(*card, 1, 0.3f).SetEase(engine::Ease::OutBack).SetUnscaled();
    }
    ShowNumbers();
}

void PostcardPanel::OnStart()
{
    // The last coins and bones may still be on their way.
    Listen(SharedVariables::Int("money"), &PostcardPanel::ShowNumbers);
    Listen(GameEvents::OnGoalCompleted, &PostcardPanel::ShowNumbers);
}

void PostcardPanel::ShowNumbers()
{
    Player* player = Instance().Player();
    if (!player)
        return;
    const auto show = [](const Ref<engine::Text>& text, int value, const char* before = "") {
        if (text)
            text->SetText(before + Tamsel::StringExtensions::ToGroupedString(value, true));
    };
    PlayerStats& stats = player->Stats();
    show(hands, stats.totalHandsPlayed);
    show(merges, stats.totalDogsMerged);
    show(bestGoal, GameEvents::OnGoalCompleted);  // each one is higher than those before
    show(money, stats.money, "$");
}

}  // namespace Scrumble
