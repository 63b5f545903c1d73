/*
 * Gives a yard rock one of three looks and keeps it the same in card art, picture, outline and
 * saved state. LookIndex makes the choice once, and the art paths and ShowLook go through it.
 * Remember stores the field behind it and can set it before anyone asks.
 */
#include "game/rules/disciplines/Rock.h"

#include "audio/AudioPlayHelper.h"
#include "engine/objects/World.h"
#include "engine/physics/Collider.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/Constants.h"
#include "game/catalogue/Memory.h"
#include "game/common/Locator.h"

namespace Scrumble {

DEFINE_CLASS(Rock)

int Rock::LookIndex() const
{
    if (rockIndex_ == -1)
        rockIndex_ = Scrumble::Instance().RandomInt(0, kLooks);
    return rockIndex_;
}

std::string Rock::OuterFill() const
{
    return "CardArt/Cards/discipline_rock" + std::to_string(LookIndex() + 1);
}

std::string Rock::Yard() const
{
    return "CardArt/Dogs/rock_" + std::to_string(LookIndex() + 1);
}

std::string Rock::Mini() const
{
    return "cards/discipline/rock_" + std::to_string(LookIndex() + 1) + "/mini";
}

void Rock::Remember(Memory& memory)
{
    int look = memory.Writes() ? rockIndex_ : 0;
    memory(ID(), look);
    // -1 means not chosen yet and is kept, so such a rock still picks later; other values outside
    // 0 to 2 become 0.
    rockIndex_ = look >= -1 && look < kLooks ? look : 0;
    if (!memory.Writes() && rockIndex_ >= 0)
        ShowLook();  // at once: in a heap that lies again, another outline would wake the others later
}

CardDataPtr Rock::GetMergeResult() const
{
    // The remainder wraps the top size: KING_SIZE gives 1, a smaller size gives one more.
    return IsDog(this) ? CardData::ForDog(Size() % Constants::KING_SIZE + 1) : nullptr;
}

void Rock::ShowLook()
{
    for (int i = 0; i < kLooks; ++i) {
        const Look& look = looks[std::size_t(i)];
        if (look.picture)
            look.picture->SetActive(i == LookIndex());
        if (look.outline)
            look.outline->SetEnabled(i == LookIndex());
    }
}

void Rock::OnStart()
{
    ShowLook();
    PlaySounds();
}

void Rock::OnDestroy()
{
    if (rockBreakSFX && HasStarted() && !Object().GetScene().IsClosing())
        Sonwick::AudioPlayHelper::Play(rockBreakSFX.Get(), Object().Position());
    Discipline::OnDestroy();
}

}  // namespace Scrumble
