#include "audio/AudioPlayHelper.h"
#include "engine/tweens/Tween.h"
#include "game/cards/Card.h"
#include "game/cards/TagHand.h"
#include "game/catalogue/CardData.h"
#include "game/common/GameEvents.h"
#include "game/common/Locator.h"
#include "game/rules/Discipline.h"
#include "game/run/Player.h"

namespace Scrumble {

/// A Dog Tag flies off; never the last one on the collar, if there are several.
class WetShake final : public Discipline {
    std::vector<std::string> Keywords() const override { return {"Tag"}; }

    void OnStart() override
    {
        Run(&WetShake::ShakeOff);
        PlaySounds();
    }
    Task<> ShakeOff()
    {
        const std::vector<Ref<Card>>& tags = Scrumble::Instance().Player()->TagCards();
        if (!tags.empty()) {
            const int index = Scrumble::Instance().RandomInt(0, int(tags.size()) - 1);
            // The player may sell or move it on the way.
            const Ref<Card> tag = tags[std::size_t(index)];
            co_await GameEvents::GameplayMilliseconds(500);
            if (tag) {
                Sonwick::AudioPlayHelper::Play("sfx_tag_lose_cue", tag->Object().Position());
                engine::Tween::Move(tag->Object(), Object().Position(), 0.5f);
            }
            co_await GameEvents::GameplayMilliseconds(1000);
            const Ref<TagHand>& collar = Scrumble::Instance().Player()->tagHolder;
            if (tag && !tag->IsDestroyed() && collar && collar->InHand(tag.Get()))
                collar->RemoveTagFromDeck(tag->Data());
        }
        End();
    }
};

DEFINE_CLASS(WetShake)

}  // namespace Scrumble
