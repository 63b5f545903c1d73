/*
 * Turns a dog size into text keys, unlock names and picture paths, by way of the label and the
 * image name that Constants has for it. DogKeywordFamily makes one KeywordOf class for each pair
 * of group and size, so that neither has to be stored. The IDs follow the keyword's own group,
 * while InnerImage and Yard follow the player's.
 */
#include "game/yard/traits/DogKeyword.h"

#include <utility>

#include "foundation/helpers/LowerCase.h"
#include "game/catalogue/Constants.h"
#include "game/catalogue/Tooltips.h"
#include "game/common/Locator.h"
#include "game/run/Player.h"

namespace Scrumble {

using Tamsel::LowerCase;

namespace {

std::string Prefix()
{
    const Player* player = Instance().Player();
    return player ? player->GetGroupPrefix() : "entities/dogs/group1";
}

template <int kGroup, int kSize>
class KeywordOf final : public DogKeyword {
public:
    int Size() const override { return kSize; }
    std::string Group() const override { return "group" + std::to_string(kGroup); }
};

// The sequence counts from 0 to KING_SIZE - 1 and each number is raised by one, so the sizes run
// from 1 to KING_SIZE, in that order.
template <int kGroup, int... kSizes>
void AddGroup(std::vector<ComponentClass>& classes, std::integer_sequence<int, kSizes...>)
{
    const auto add = [&](ComponentClass keyword, int size) {
        keyword.name = Constants::SizeToLabel(size);
        classes.push_back(std::move(keyword));
    };
    (add(ComponentClass::Of<KeywordOf<kGroup, kSizes + 1>>(), kSizes + 1), ...);
}

}  // namespace

ComponentFamily DogKeywordFamily()
{
    using Sizes = std::make_integer_sequence<int, Constants::KING_SIZE>;
    std::vector<ComponentClass> classes;
    AddGroup<1>(classes, Sizes());
    AddGroup<2>(classes, Sizes());
    return ComponentFamily::Of<DogKeyword>(std::move(classes));
}

std::string DogKeyword::ID() const
{
    // The first group keeps the bare title key; for the second, a title T becomes T.group2.
    return Group() == "group1" ? Title() : Title() + "." + Group();
}

std::string DogKeyword::UnlockID() const
{
    // This is built from the image name, not from the label that the texts use.
    const std::string id = "entity." + LowerCase(Constants::SizeToImage(Size()));
    return Group() == "group1" ? id : id + "." + Group();
}

std::string DogKeyword::Title() const
{
    return "keyword." + LowerCase(Constants::SizeToLabel(Size())) + ".title";
}

std::string DogKeyword::Description() const
{
    return "keyword." + LowerCase(Constants::SizeToLabel(Size())) + ".description";
}

std::string DogKeyword::InnerImage() const
{
    return Prefix() + "/card/" + Constants::SizeToImage(Size());
}

std::string DogKeyword::Yard() const
{
    return Prefix() + "/yard/" + Constants::SizeToImage(Size()) + "/standard";
}

std::string DogKeyword::Corner() const
{
    // There is no group in this path, so both groups share their corners.
    return "CardArt/Cards/card_corner_" + Constants::SizeToImage(Size());
}

SpritePtr DogKeyword::TabAppendedSprite() const
{
    return Tooltips::GetSprite("tab_" + LowerCase(Constants::SizeToLabel(Size())));
}

SpritePtr DogKeyword::TabSoloSprite() const
{
    return Tooltips::GetSprite("yard_tag_" + LowerCase(Constants::SizeToLabel(Size())));
}

}  // namespace Scrumble
