/*
 * Builds the postcard shown at the end of a run, in the kinds "win", "lose" and "endless". The
 * kind picks the texts, the pictures, the music and what the first button does. The numbers are
 * handed to a PostcardPanel, which fills them in, while dog, deck and endless counts come from
 * loaders that start once they are enabled. Order matters: later pictures cover earlier ones, and
 * a loader has to be complete before Load gets it.
 */
#include "game/screens/Postcards.h"

#include <string>

#include "audio/music/MusicSection.h"
#include "audio/music/MusicTrigger.h"
#include "engine/assets/Assets.h"
#include "engine/objects/RectTransform.h"
#include "engine/objects/SceneObject.h"
#include "foundation/helpers/LowerCase.h"
#include "game/cards/ICardVisual.h"
#include "game/catalogue/AssetManager.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/Constants.h"
#include "game/common/Locator.h"
#include "game/interface/Build.h"
#include "game/interface/UIComponentLoader.h"
#include "game/run/Player.h"
#include "game/run/QuitMatch.h"
#include "game/run/RestartMatchEventCall.h"
#include "game/screens/ContinuePlaying.h"
#include "game/screens/PostcardPanel.h"
#include "game/screens/garden/Garden.h"
#include "game/yard/traits/TraitTable.h"
#include "game/yard/traits/TraitVisual.h"

namespace Scrumble {

namespace {

using Build::Area;

engine::Text& AddNumber(SceneObject& card, float y, const std::string& key)
{
    Build::Label(card, {790, y - 40, 300, 60}, key, Build::Sentence(36));
    Build::Picture(card, "postcards/dots", Vector2{1018, y + 20});
    Build::Letters number = Build::Title(46);
    // Right aligned, so numbers of any length end at the same edge, x 1246.
    number.align = engine::TextAlign::Right;
    return Build::Text(card, {1000, y - 45, 246, 60}, "0", number);
}

/// Whoever wins wears a crown, whatever else the dog has on.
class WinnersCrown final : public Component, public ICardDataVisual {
    void VisualiseData(CardDataPtr dog) override
    {
        const Player* player = Instance().Player();
        auto* image = Object().Get<engine::Image>();
        // Without player, image or dog the crown stays as it is, which is hidden at first.
        if (!player || !image || !dog)
            return;
        const std::string rank = Tamsel::LowerCase(Constants::PrefabToLabel(dog->BaseDogPrefab()));
        // The prefix of the player's pack, then the dog's label in lower case: a label "Pup" and
        // the pack "entities/dogs/group1" give "entities/dogs/group1/overlay/pup_crown_standard".
        const std::string address = player->GetGroupPrefix() + "/overlay/" + rank + "_crown_standard";
        AssetManager::LoadAssetAsync<Sprite>(address, image, [image](const SpritePtr& crown) {
            image->sprite = crown;
            // If no crown comes back, the image stays off and doesn't show as an empty rectangle.
            image->SetEnabled(bool(crown));
            image->SetNativeSize();
        });
    }
};

engine::Image& AddHidden(SceneObject& parent, const std::string& name)
{
    SceneObject& object = parent.AddChild(name);
    object.MakeRect();
    // Switched off until a sprite is there to show.
    auto& image = object.AddDisabled<engine::Image>();
    image.catchesTouches = false;
    return image;
}

void Load(SceneObject& object, std::shared_ptr<IUIComponentRenderer::IUIComponentLoader> loader)
{
    // Added switched off, because the component loads when it is enabled and must have its loader
    // by then.
    auto& component = object.AddDisabled<UIComponentLoader>();
    component.loadOnEnable = std::move(loader);
    component.SetEnabled(true);
}

/// The best dog of the run stands in the photo, with all that it wears.
void AddBestDog(SceneObject& card, bool won)
{
    // A point without size, on which the dog stands.
    SceneObject& place = Build::Box(card, "BestDog", {392, 622, 0, 0});
    place.SetLocalScale(1.25f);
    engine::Image& dog = AddHidden(place, "Dog");
    // The pivot lies 22 percent up the picture, so dogs of different sizes all stand on the same
    // spot.
    dog.GetRect().SetPivot({0.5f, 0.22f});  // its feet
    dog.GetRect().SetAnchoredPosition({});

    const Player* player = Instance().Player();
    // Without a player the first pack serves, so that the keys below are still complete.
    const std::string pack = player ? player->GetGroupPrefix() : "entities/dogs/group1";
    for (const TraitRow& trait : TraitTable()) {
        // The winner's crown takes the place of this trait, or the dog would wear two.
        if (won && trait.keyword == std::string_view(Constants::Traits::Royal))
            continue;
        engine::Image& worn = AddHidden(dog.Object(), trait.look);
        auto& visual = worn.Object().Add<TraitVisual>();
        visual.traitType = trait.keyword;
        // The {0} stays in the key, to be filled in when the dog is known.
        visual.traitAssetKey = pack + "/overlay/{0}_" + Tamsel::LowerCase(trait.look) + "_standard";
        visual.miniatureSuffix = visual.royalSuffix = "";
        visual.validateFleas = true;
        visual.image = &worn;
    }
    if (won)
        AddHidden(dog.Object(), "Crown").Object().Add<WinnersCrown>();

    // Loaded only after all that the dog wears is in place, because Load enables the loader at
    // once.
    auto loader = std::make_shared<UIComponentLoader::LoadPlayerDog>();
    loader->dogRenderer = &dog;
    loader->imageKey = "entities/dogs/{0}/yard/{1}/standard";
    Load(place, loader);
}

void AddDeck(SceneObject& card)
{
    SceneObject& place = Build::Box(card, "Deck", Area::Around({844, 190}, {75, 105}));
    place.SetLocalAngle(-8);
    auto loader = std::make_shared<UIComponentLoader::LoadPlayerDeck>();
    auto& back = place.AddDisabled<engine::Image>();
    back.catchesTouches = false;
    loader->backing = &back;
    Load(place, loader);
}

/// What only an endless run can count.
void AddEndlessCounts(SceneObject& card)
{
    auto loader = std::make_shared<UIComponentLoader::LoadEndlessMode>();
    // Puts the number's text straight into the loader through the reference, and returns the
    // plate, so that the loader holds both.
    const auto add = [&card](float x, const char* key, Ref<engine::Text>& number) {
        SceneObject& plate = Build::Plate(card, "shapes/box_16", {x, 634, 310, 56}, Build::kCream).Object();
        Build::Letters label = Build::Sentence(30);
        label.anchor = engine::TextAnchor::Middle;
        Build::Label(plate, {20, 0, 200, 56}, key, label);
        Build::Letters letters = Build::Title(40);
        letters.align = engine::TextAlign::Right;
        number = &Build::Text(plate, {190, 0, 100, 56}, "0", letters);
        return &plate;
    };
    loader->kingCount = add(64, "ui.postcard.kings", loader->kingCountText);
    loader->challengeCount = add(392, "ui.postcard.challenges", loader->challengeCountText);
    Load(card, loader);
}

void BuildPostcard(SceneObject& root, const std::string& kind)
{
    SceneObject& screen = Build::Screen(root, {.lock = "ui", .layer = "Highlight", .order = kOrderOfPostcards});
    auto& panel = root.Add<PostcardPanel>();
    // This makes "postcard_win", "postcard_lose" or "postcard_endless", the name by which the
    // panel goes.
    panel.id = "postcard_" + kind;
    panel.priority = kPriorityOfPostcards;
    panel.showPeekButton = false;
    const std::string texts = "ui.postcard." + kind;
    auto& music = root.Add<Sonwick::MusicTrigger>();
    music.playOnStart = false;  // the same card may come again
    // Only a win has its own music; the end of an endless run sounds like a loss.
    music.music = engine::Assets::LoadNow<Sonwick::MusicSection>(kind == "win" ? "Music/Win" : "Music/Lose");
    panel.music = &music;

    SceneObject& behind = Build::Box(screen, "Behind", {0, 0, 1920, 1080});
    // A layer of its own, ordered separately from the card, for the shade behind it.
    Build::Layer(behind, {.lock = "ui", .layer = "Highlight", .order = kOrderOfShade});
    Build::Shade(behind);
    SceneObject& card = Build::Box(screen, "Card", Area::Around({981, 453}, {1300, 760}));
    card.SetLocalAngle(2);
    panel.card = &card;
    Build::Plate(card, "postcards/card", {-7, -7, 1314, 774});
    Build::Picture(card, "postcards/" + kind, Vector2{389, 371});
    AddBestDog(card, kind == "win");
    // Added after the dog, which thus stands between the photo and its foreground.
    Build::Picture(card, "postcards/" + kind + "_front", Vector2{389, 371});
    AddEndlessCounts(card);
    AddDeck(card);
    Build::Picture(card, "postcards/stamp", Vector2{1195, 129});
    Build::Picture(card, "postcards/postmark", Vector2{1060, 190});
    Build::Label(card, {790, 62, 340, 70}, "ui.postcard.greeting", Build::Title(50).Left());
    Build::Label(card, {790, 256, 462, 100}, texts + ".text", Build::Sentence(36).ShrinkTo(30));
    // The rows lie 76 apart: 424, 500, 576 and 652.
    panel.hands = &AddNumber(card, 424, "ui.postcard.hands");
    panel.merges = &AddNumber(card, 500, "ui.postcard.merges");
    panel.bestGoal = &AddNumber(card, 576, "ui.postcard.bestgoal");
    panel.money = &AddNumber(card, 652, "ui.postcard.money");
    Build::Headline(card, Area::Around({379, 35}, {900, 130}), texts + ".title").SetLocalAngle(2);

    constexpr Area kLeft{560, 912, 380, 130}, kRight{980, 912, 380, 130};
    // Beside the card and not in it, so the buttons neither tilt nor grow with it. The card ends
    // at 453 + 380 = 833, above the buttons at 912.
    SceneObject& choice = Build::Box(screen, "Choice", {0, 0, 1920, 1080});
    panel.choice = &choice.Add<engine::CanvasGroup>();
    UIButton& onward = Build::Button(choice, kind == "win" ? "PlayOn" : "Again", kLeft, "green",
                                     kind == "win" ? "ui.postcard.playon" : "ui.postcard.again", 64);
    // Only a win can be played on. After a loss or an endless run the same button starts the match
    // again.
    if (kind == "win") {
        auto& action = onward.Object().Add<ContinuePlaying>();
        action.Listen(onward.onClick, &ContinuePlaying::ContinuePlayingGame);
    } else {
        auto& action = onward.Object().Add<RestartMatchEventCall>();
        action.Listen(onward.onClick, &RestartMatchEventCall::TryRestartMatch);
    }
    UIButton& menu = Build::Button(choice, "MainMenu", kRight, "yellow", "ui.postcard.menu", 56);
    auto& quit = menu.Object().Add<QuitMatch>();
    quit.Listen(menu.onClick, &QuitMatch::TryQuitMatch);
    panel.hoveredElementOnActivate = &onward.Object();
}

}  // namespace

void BuildWinPostcard(SceneObject& root)
{
    BuildPostcard(root, "win");
}

void BuildLosePostcard(SceneObject& root)
{
    BuildPostcard(root, "lose");
}

void BuildEndlessPostcard(SceneObject& root)
{
    BuildPostcard(root, "endless");
}

}  // namespace Scrumble
