#include "game/screens/Postcards.h"

#include <string>

#include "audio/music/MusicSection.h"
#include "audio/music/MusicTrigger.h"
#include "engine/assets/Assets.h"
#include "engine/objects/RectTransform.h"
#include "engine/objects/SceneObject.h"
#include "game/interface/Build.h"
#include "game/run/QuitMatch.h"
#include "game/run/RestartMatchEventCall.h"
#include "game/screens/ContinuePlaying.h"
#include "game/screens/PostcardPanel.h"
#include "game/screens/garden/Garden.h"

namespace Scrumble {

namespace {

using Build::Area;

constexpr int kPriority = 10;  ///< above every other panel: without a postcard the run would never end

engine::Text& AddNumber(SceneObject& card, float y, const std::string& key)
{
    Build::Label(card, {790, y - 40, 300, 60}, key, Build::Sentence(36));
    Build::Picture(card, "postcards/dots", Vector2{1018, y + 20});
    Build::Letters number = Build::Title(46);
    number.align = engine::TextAlign::Right;
    return Build::Text(card, {1000, y - 45, 246, 60}, "0", number);
}

void BuildPostcard(SceneObject& root, const std::string& kind)
{
    SceneObject& screen = Build::Screen(root, {.lock = "ui", .layer = "Highlight", .order = kOrderOfPostcards});
    auto& panel = root.Add<PostcardPanel>();
    panel.id = "postcard_" + kind;
    panel.priority = kPriority;
    panel.showPeekButton = false;
    const std::string texts = "ui.postcard." + kind;
    auto& music = root.Add<Sonwick::MusicTrigger>();
    music.playOnStart = false;  // the same card may come again
    music.music = engine::Assets::LoadNow<Sonwick::MusicSection>(kind == "win" ? "Music/Win" : "Music/Lose");
    panel.music = &music;

    SceneObject& behind = Build::Box(screen, "Behind", {0, 0, 1920, 1080});
    Build::Layer(behind, {.lock = "ui", .layer = "Highlight", .order = kOrderOfShade});
    Build::Shade(behind);
    SceneObject& card = Build::Box(screen, "Card", Area::Around({981, 453}, {1300, 760}));
    card.SetLocalAngle(2);
    panel.card = &card;
    Build::Plate(card, "postcards/card", {-7, -7, 1314, 774});
    Build::Picture(card, "postcards/" + kind, Vector2{389, 371});
    Build::Picture(card, "postcards/stamp", Vector2{1195, 129});
    Build::Picture(card, "postcards/postmark", Vector2{1060, 190});
    Build::Label(card, {790, 62, 340, 70}, "ui.postcard.greeting", Build::Title(50).Left());
    Build::Label(card, {790, 256, 484, 100}, texts + ".text", Build::Sentence(36).ShrinkTo(30));
    panel.hands = &AddNumber(card, 424, "ui.postcard.hands");
    panel.merges = &AddNumber(card, 500, "ui.postcard.merges");
    panel.bestGoal = &AddNumber(card, 576, "ui.postcard.bestgoal");
    panel.money = &AddNumber(card, 652, "ui.postcard.money");
    Build::Headline(card, Area::Around({379, 35}, {900, 130}), texts + ".title").SetLocalAngle(2);

    constexpr Area kLeft{560, 912, 380, 130}, kRight{980, 912, 380, 130};
    UIButton& onward = Build::Button(screen, kind == "win" ? "PlayOn" : "Again", kLeft, "green",
                                     kind == "win" ? "ui.postcard.playon" : "ui.postcard.again", 64);
    if (kind == "win") {
        auto& action = onward.Object().Add<ContinuePlaying>();
        action.Listen(onward.onClick, &ContinuePlaying::ContinuePlayingGame);
    } else {
        auto& action = onward.Object().Add<RestartMatchEventCall>();
        action.Listen(onward.onClick, &RestartMatchEventCall::TryRestartMatch);
    }
    UIButton& menu = Build::Button(screen, "MainMenu", kRight, "yellow", "ui.postcard.menu", 56);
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
