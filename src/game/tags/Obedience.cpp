#include "game/shops/CardShop.h"
#include "game/shops/TagShop.h"
#include "game/tags/DogTag.h"

namespace Scrumble::DogTags {

/// Prices at the pet shop drop by $1 for every Showdog in the yard.
class Obedience final : public DogTag {
    static constexpr const char* kPrice = "obedience";

    std::string Description() const override
    {
        const int dogs = CountShowdogs();
        return dogs > 0 ? DescriptionWith("dogtag.obedience.counter", dogs) : DogTag::Description();
    }

    void OnTagStart() override { GameEvents::ActiveShop.AddListener(this, &Obedience::LowerPrices, true); }
    void OnTagDestroy() override
    {
        for (Shop* shop : Shops())
            shop->RemoveGlobalPriceModifier(kPrice);
    }
    /// When the pet shop opens, or the tag is bought there.
    void LowerPrices()
    {
        for (Shop* shop : Shops())
            shop->AddGlobalPriceModifier(kPrice, -CountShowdogs());
    }
    /// A Rock can be one, too.
    static int CountShowdogs()
    {
        return int(std::ranges::count_if(YardEntity::ActiveEntities(), [](const Ref<YardEntity>& entity) {
            return entity && !entity->IsDestroyed() && entity->HasTrait(Constants::Traits::Showdog);
        }));
    }
    /// The open pet shop and the tags beside it.
    static std::vector<Shop*> Shops()
    {
        std::vector<Shop*> shops = {GameEvents::ActiveCardShop(), GameEvents::ActiveTagShop()};
        std::erase(shops, nullptr);
        return shops;
    }
};

DEFINE_TAG(Obedience)

}  // namespace Scrumble::DogTags
