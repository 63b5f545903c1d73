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
        const std::vector<Ref<Card>> tags = Scrumble::Instance().Player()->tagHolder->Staying();
        const int index = tags.empty() ? 0 : Scrumble::Instance().RandomInt(0, int(tags.size()) - 1);
        Triggered = true;
        ShakeOff(this, tags.empty() ? nullptr : tags[std::size_t(index)], Object().Position());
        PlaySounds();
    }
    /// The tag goes, whatever becomes of the discipline.
    static Task<> ShakeOff(Ref<WetShake> self, Ref<Card> tag, Vector3 end)
    {
        if (tag) {
            tag->isLeaving = true;
            // The player may sell or move it on the way.
            co_await GameEvents::GameplayMilliseconds(500);
            if (tag) {
                Sonwick::AudioPlayHelper::Play("sfx_tag_lose_cue", tag->Object().Position());
                engine::Tween::Move(tag->Object(), end, 0.5f);
            }
            co_await GameEvents::GameplayMilliseconds(1000);
            const Ref<TagHand>& collar = Scrumble::Instance().Player()->tagHolder;
            if (tag && !tag->IsDestroyed() && collar && collar->InHand(tag.Get()))
                collar->RemoveTagFromDeck(tag->Data());
        }
        if (self)
            self->End();
    }
};

DEFINE_CLASS(WetShake)

}  // namespace Scrumble
