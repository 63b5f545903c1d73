/*
 * Calls a set of services directly and compares what they give with known answers. A table holds,
 * for each service, a name, a lambda that does the work and returns the outcome as text, and the
 * text expected; the loop at the end runs the lambdas in table order. They share one scene object,
 * one player and one match, so whatever a case leaves behind is there for the next ones. Some
 * cases therefore count from a number taken at their own start, and moving a row can change what
 * later rows find.
 */
#include "engine/interface/Canvas.h"
#include "engine/objects/RectTransform.h"
#include "engine/physics/Rigidbody.h"
#include "engine/view/Camera.h"
#include "foundation/helpers/MathExtensions.h"
#include "foundation/helpers/RectExtensions.h"
#include "foundation/helpers/UIExtensions.h"
#include "foundation/modifiers/FloatMods.h"
#include "game/catalogue/AssetManager.h"
#include "game/debug/DebugMenu.h"
#include "game/shops/Keywords.h"
#include "game/shops/TagShop.h"
#include "game/tags/TagTest.h"

using namespace Scrumble;

namespace {

// Rounds both numbers to the nearest whole, so small float errors don't reach the text. Booleans
// and counts pass through as well: true and false become "1 0".
std::string ToText(float x, float y)
{
    return std::to_string(std::lround(x)) + " " + std::to_string(std::lround(y));
}

}  // namespace

/// What scenes, tools and new tags can ask for, although the game itself doesn't yet.
TEST_F(TagTest, ServicesThatNobodyCallsYetWork)
{
    using Vector2Int = Tamsel::Vector2Int;
    // Several cases build on this one object: it gets a rect, then a canvas, then a child with a
    // body.
    SceneObject& object = World::Current().Create("Probe");
    const auto inHand = [this] { return player().Hand().back()->Data(); };
    // Joins the prefab and the keywords with spaces. An empty prefab leaves a leading space, as in
    // " Big Paw", and an unknown name such as "Odd One" gives "OddOne Odd One": the prefab without
    // the space, the keyword as typed.
    const auto describe = [](const CardDataPtr& card) {
        std::string text = card->BaseDogPrefab();
        for (const std::string& keyword : card->Behaviours())
            text += " " + keyword;
        return text;
    };
    const auto tagsWith = [](std::vector<std::string> keywords) { return Keywords::GetDogTagsWithKeywords(keywords); };

    const struct {
        const char* service;
        std::function<std::string()> ask;
        std::string answer;
    } cases[] = {
        {"RealSize",
         [&] {
             // The answer has the sides exchanged: a rect set to 300 by 200 reads back with x 200
             // and y 300.
             object.MakeRect().SetSize({300, 200});
             const Vector2 size = Tamsel::RectExtensions::RealSize(*object.Rect());
             return ToText(size.x, size.y);
         },
         "200 300"},
        {"MouseUIPosition",
         [&] {
             // The move is only queued here, and the frame after it lets the game take it in. The
             // place found is then turned back into screen coordinates, so the case needs no
             // knowledge of the world's scale.
             match.runtime.devices.Push(engine::InputEvent::MouseMove({480, 270}));
             match.Frame();
             const Vector3 place = Tamsel::UIExtensions::MouseUIPosition(object.Add<engine::Canvas>());
             const Vector2 back = engine::Camera::Main()->WorldToScreen(place);
             return ToText(back.x, back.y);
         },
         "480 270"},
        {"MaxInt",
         [] {
             // The axes are taken apart: x comes from the first item and y from the second. Both
             // are rounded to the nearest whole, 2.6 up to 3 and 3.4 down to 3.
             const std::vector<Vector2> items{{2.6f, -7}, {1, 3.4f}};
             const Vector2Int largest = Tamsel::MathExtensions::MaxInt(items, [](Vector2 v) { return v; });
             return ToText(float(largest.x), float(largest.y));
         },
         "3 3"},
        {"RandomisedValue, asked by the older family",
         [] {
             Tamsel::FloatMods::Mods::RandomisedValue value;
             // A range with equal ends makes the random result certain: 7, whatever value is
             // passed in.
             value.range = {7, 7};
             value.Init(0);
             return ToText(Tamsel::ValueUpdateExtensions::GetValue<float, float>(&value, 1, 0), 0);
         },
         "7 0"},
        {"UnloadAsset",
         [this] {
             const auto sprite = AssetManager::TryGetLoadedAsset<Sprite>("logo");
             match.expectsErrors = true;
             // Declarators in one statement run from left to right, so the first call has surely
             // unloaded the sprite before the second is refused. As arguments of one call their
             // order would be open.
             const bool first = AssetManager::UnloadAsset(sprite), second = AssetManager::UnloadAsset(sprite);
             match.expectsErrors = false;
             return ToText(first, second);
         },
         "1 0"},
        {"UpdateActiveRigidbodies",
         [&] {
             Fill("2 3");
             // Taken after the yard is filled, so the difference counts the new body alone. It is
             // unsigned: a list that shrank would show up as a huge number.
             const std::size_t before = YardEntity::ActiveEntityBodies().size();
             object.AddChild("Body").Add<engine::Rigidbody>();
             match.manager().UpdateActiveRigidbodies();
             return std::to_string(YardEntity::ActiveEntityBodies().size() - before);
         },
         "1"},
        {"GetDogTagsWithKeywords",
         [&] {
             // The names are joined in the order in which the tags come back. Laika is looked for
             // too but must not turn up, and an empty keyword list must find nothing.
             std::string found;
             for (const CardComponentData* tag : tagsWith({"Reroll", "Gameover"}))
                 for (const char* id : {"Karen", "Lassie", "Laika"})
                     found += tag->id == id ? id : "";
             return found + " " + std::to_string(tagsWith({}).size());
         },
         "KarenLassie 0"},
        {"GetKeywordForPlayer",
         [this] {
             for (const CardDataPtr& card : player().Deck()) {
                 // A copy is handed over, so the removal can't alter the list it is working from.
                 // With Zoomy as the only keyword left on the deck's cards, the answer is certain.
                 card->RemoveBehaviour(std::vector(card->Behaviours()));
                 card->AddBehaviour("Zoomy");
             }
             return Keywords::GetKeywordForPlayer(player());
         },
         "Zoomy"},
        {"FilterOptionsByKeywords",
         [&] {
             // Must be asked before the player gets the keywords, as it shows that nothing passes
             // without them. The number expected afterwards was worked out while the table was
             // built, before any case ran.
             const int none = Keywords::FilterOptionsByKeywords(tagsWith({"Reroll"}));
             player().AddKeywords({"Reroll", "Nobody has this"});
             return ToText(float(none), float(Keywords::FilterOptionsByKeywords(tagsWith({"Reroll", "Gameover"}))));
         },
         "0 " + std::to_string(tagsWith({"Reroll"}).size())},
        {"UpgradeShop",
         [this] {
             match.manager().LoadShop(ShopType::PetShop);
             // The shop isn't there at once after LoadShop, and the next line dereferences it.
             EXPECT_TRUE(match.WaitFor([] { return GameEvents::ActiveTagShop(); }));
             TagShop& shop = *GameEvents::ActiveTagShop();
             // With the hand emptied first, the three cards counted are those that the upgrade
             // brings.
             shop.ClearHand();
             shop.UpgradeShop();
             const int offers = shop.HandCount();
             Shop::CloseShop();
             EXPECT_TRUE(match.WaitFor([this] { return !match.manager().InShop(); }));
             return std::to_string(offers);
         },
         "3"},
        {"AddEntity, a dog", [&] { return describe(DebugMenu::AddEntity("Queen")->Data()); }, "Dog-xQ"},
        {"AddEntity, an item", [&] { return describe(DebugMenu::AddEntity("leash")->Data()); }, "Leish Trainer leash"},
        {"AddEntity, a shop", [&] { return describe(DebugMenu::AddEntity("petshop")->Data()); },
         "PetShop Trainer petshop"},
        {"AddEntity, nothing known", [&] { return describe(DebugMenu::AddEntity("Odd One")->Data()); },
         "OddOne Odd One"},
        {"AddEntity, a tag", [&] { return describe(DebugMenu::AddEntity(*Constants::GetComponent("BigPaw"))->Data()); },
         " Big Paw"},
        {"AddEntity, a trait",
         [] { return DebugMenu::AddEntity(*Constants::GetComponent("Barky")) ? "a card" : "none"; }, "none"},
        {"DuplicateEntity",
         [&] {
             // One AddEntity and two DuplicateEntity calls together are expected to leave the hand
             // just one card longer.
             const std::size_t before = player().Hand().size();
             DebugMenu::AddEntity("Two");
             DebugMenu::DuplicateEntity(*player().Hand().back());
             const std::string copy = describe(inHand());
             DebugMenu::DuplicateEntity(*player().Hand().back(), false);
             return copy + " " + std::to_string(player().Hand().size() - before);
         },
         "Dog-x2 1"},
        {"UnlockAll",
         [this] {
             // Locking first makes sure that the open trait is owed to UnlockAll and not to an
             // earlier state.
             DebugMenu::Run("LockAll", "");
             DebugMenu::Run("UnlockAll", "");
             return std::string(match.manager().settings->HasUnlock("trait.barky") ? "open" : "closed");
         },
         "open"},
    };
    for (const auto& c : cases)
        EXPECT_EQ(c.ask(), c.answer) << c.service;
}
