/*
 * Keeps the fixed facts about the traits in one list and finds a row by keyword or by class. Both
 * searches go through the same list and return pointers into it, so a caller can keep the row
 * instead of searching again. The list is built on the first call and is const from then on, which
 * keeps those pointers good for the rest of the run. A trait without a row is unknown to both
 * searches and gives null.
 */
#include "game/yard/traits/TraitTable.h"

#include <algorithm>

#include "game/yard/traits/Barky.h"
#include "game/yard/traits/Cool.h"
#include "game/yard/traits/Crated.h"
#include "game/yard/traits/Digs.h"
#include "game/yard/traits/ExtraGood.h"
#include "game/yard/traits/Fleas.h"
#include "game/yard/traits/Fostered.h"
#include "game/yard/traits/Friendly.h"
#include "game/yard/traits/Miniature.h"
#include "game/yard/traits/Pack.h"
#include "game/yard/traits/Royal.h"
#include "game/yard/traits/Showdog.h"
#include "game/yard/traits/Sleepy.h"
#include "game/yard/traits/Stinky.h"
#include "game/yard/traits/Timid.h"
#include "game/yard/traits/Zoomy.h"

namespace Scrumble {

// Made on first use and never deleted, so that rows can still be read while other statics are torn
// down at exit. Flags left off the end of a row take their defaults: Digs has pictures, silences
// nothing and can be silenced. They go by position, so to set the last one a row must also write
// out the two before it, as Fostered does with false, false, true. Only Fostered and Fleas set
// that last flag.
const std::vector<TraitRow>& TraitTable()
{
    namespace Keys = Constants::Traits;
    using Keys::Bad, Keys::Good, Keys::None;
    // clang-format off
    static const std::vector<TraitRow>* table = new std::vector<TraitRow>{
        {Keys::Barky, ComponentClass::Of<Barky>(), Good, "global/l_orange", "Pushes other\ndogs away", "Barky", false},
        {Keys::Friendly, ComponentClass::Of<Friendly>(), Good, "global/d_red", "Attracted\nto other dogs", "Friendly", false},
        {Keys::Digs, ComponentClass::Of<Digs>(), Good, "global/l_brown", "Draw a Card\non Merge", "Dig"},
        {Keys::Miniature, ComponentClass::Of<Miniature>(), Good, "global/l_red", "Smaller\nthan normal", "Miniature"},
        {Keys::Showdog, ComponentClass::Of<Showdog>(), Good, "global/l_pink", "Gain +$2\non Merge", "Ribbon"},
        {Keys::Pack, ComponentClass::Of<Pack>(), Good, "global/d_grey", "Plays a dog\nfrom your Deck", "Pack", false},
        {Keys::ExtraGood, ComponentClass::Of<ExtraGood>(), Good, "global/l_yellow", "Doubles bones\nfrom Merge.", "Sparkles", false},
        {Keys::Crated, ComponentClass::Of<Crated>(), Bad, "global/d_blue", "Cannot Merge\nfor two hands", "Crated"},
        {Keys::Timid, ComponentClass::Of<Timid>(), Bad, "global/d_green", "Avoids\nother dogs", "Timid", false},
        {Keys::Fleas, ComponentClass::Of<Fleas>(), Bad, "global/d_purple", "Other traits\ndon't work", "Fleas", false, true, true},
        {Keys::Royal, ComponentClass::Of<Royal>(), Bad, "global/d_yellow", "Bigger\nthan normal", "Crown"},
        {Keys::Fostered, ComponentClass::Of<Fostered>(), None, "global/l_lime", "Single\nuse", "Fostered", false, false, true},
        {Keys::Sleepy, ComponentClass::Of<Sleepy>(), Bad, "global/l_blue", "Heavy &\nhard to move", "Sleepy", false},
        {Keys::Cool, ComponentClass::Of<Cool>(), Bad, "global/l_grey", "Sick\nas hell", "Cool"},
        {Keys::Zoomy, ComponentClass::Of<Zoomy>(), Good, "global/fluro", "Replays itself when buried under dogs", "Zoomy"},
        {Keys::Stinky, ComponentClass::Of<Stinky>(), Bad, "global/trait/stinky", "Merges result in $0 & no bones", "Stinky"},
    };
    // clang-format on
    return *table;
}

const TraitRow* TraitRow::Find(std::string_view keyword)
{
    // The key is a string_view, so this compares the text and not the address; case counts, and
    // part of a keyword doesn't match.
    const auto found = std::ranges::find(TraitTable(), keyword, &TraitRow::keyword);
    return found == TraitTable().end() ? nullptr : &*found;
}

const TraitRow* TraitRow::Find(std::type_index type)
{
    // Only the exact class matches: one derived from a listed trait has its own type_index and
    // gets null.
    const auto found =
        std::ranges::find(TraitTable(), type, [](const TraitRow& row) { return row.componentClass.type; });
    return found == TraitTable().end() ? nullptr : &*found;
}

}  // namespace Scrumble
