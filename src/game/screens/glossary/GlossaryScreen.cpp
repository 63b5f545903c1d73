/*
 * Builds the glossary's object tree and connects it to a GlossaryPanel. BuildGlossary lays down
 * the tabs, the paper and four pages; the tags page is built at once, while the other three are
 * LazyPages that keep a plan, a function returning steps. When such a page is first enabled, it
 * works through its steps over several frames and waits for a step's pictures before building what
 * that step adds. Components that need their fields first are added disabled and enabled once
 * these are filled in.
 */
#include "game/screens/glossary/GlossaryScreen.h"

#include <algorithm>
#include <cmath>
#include <functional>
#include <string>
#include <utility>

#include "engine/draw/Material.h"
#include "engine/interface/ScrollView.h"
#include "engine/objects/RectTransform.h"
#include "engine/objects/SceneObject.h"
#include "foundation/helpers/LowerCase.h"
#include "game/catalogue/AssetManager.h"
#include "game/catalogue/ComponentRegistry.h"
#include "game/catalogue/Constants.h"
#include "game/catalogue/ConstantsTraits.h"
#include "game/catalogue/DeckAsset.h"
#include "game/interface/Build.h"
#include "game/interface/InputManager.h"
#include "game/interface/UILoadComponent.h"
#include "game/interface/UILoadImage.h"
#include "game/interface/UIShowTooltip.h"
#include "game/interface/gamepad/ControllerListener.h"
#include "game/screens/DeckChoiceInstance.h"
#include "game/screens/garden/Garden.h"
#include "game/screens/glossary/GlossaryPanel.h"
#include "game/screens/glossary/UIDogCollectionPageView.h"
#include "game/screens/glossary/UITagCollectionScrollView.h"
#include "game/screens/glossary/UITagObject.h"
#include "game/screens/glossary/UIUnlockCollection.h"
#include "game/tags/DogTag.h"
#include "game/unlocks/Decks.h"
#include "game/unlocks/Unlocks.h"
#include "game/yard/traits/DogKeyword.h"

namespace Scrumble {

namespace {

using Build::Area;
using engine::Image;

constexpr Area kPaper{120, 132, 1680, 900};
constexpr Color kClosed = Color::Hex(0xCBC4D0), kUnknown = Color::Hex(0x736A84);

// --- Tabs

struct Tab {
    const char *name, *key, *colour;
};
constexpr Tab kTabs[] = {{"TagsTab", "ui.glossary.tags", "glossary/tab_yellow"},
                         {"DogsTab", "ui.glossary.dogs", "glossary/tab_green"},
                         {"TraitsTab", "ui.glossary.traits", "glossary/tab_blue"},
                         {"UnlocksTab", "ui.glossary.unlocks", "glossary/tab_pink"}};
// Tabs are 280 wide with a gap of 20 and end where the paper begins. Index 0 starts at x 170 and
// index 3 at 1070; all reach from y 36 to 132.
constexpr Area TabArea(int index)
{
    return {kPaper.x + 50 + float(index) * 300, kPaper.y - 96, 280, 96};
}

UIButton& AddTab(SceneObject& screen, int index)
{
    const Area area = TabArea(index);
    SceneObject& object = Build::Box(screen, kTabs[index].name, area);
    Build::Picture(object, kTabs[index].colour, Vector2{140, 48}).catchesTouches = true;
    // The label is a child of this invisible face, so the words disappear with it when the
    // highlighted state switches the foreground off.
    auto& face = Build::Box(object, "Face", {0, 0, area.width, area.height}).Add<Image>();
    face.color = Color::Clear();
    face.catchesTouches = false;
    Build::Label(face.Object(), {16, 16, 248, 72}, kTabs[index].key, Build::Title(48).ShrinkTo(32));
    auto& button = object.AddDisabled<UIButton>();
    button.navigation = engine::Selectable::Navigation::None;  // a gamepad has buttons for it
    button.foregroundImage = &face;
    button.highlightedState.foregroundActive = false;  // the page of an open one has a tab of its own
    button.SetEnabled(true);
    return button;
}

// One frame's share of building a page. Both functions may be empty; if both are set, prepare is
// awaited to its end before build runs.
struct Step {
    std::function<Task<void>()> prepare;
    std::function<void()> build;
};
Step Prepare(std::vector<std::string> pictures)
{
    return {[pictures = std::move(pictures)] { return AssetManager::PreparePictures(pictures); }, {}};
}
using Plan = std::vector<Step> (*)(SceneObject& page);

/// A page that is built when it is opened for the first time, a step in each frame: all at once would be felt.
class LazyPage final : public UIObject {
public:
    Plan plan = nullptr;

protected:
    void OnEnable() override
    {
        // Taking the plan out leaves null behind, so the page is built just once. Later openings
        // pass an empty list and go straight to the focus part of Build.
        const Plan first = std::exchange(plan, nullptr);
        Build(first ? first(Object()) : std::vector<Step>());
    }

private:
    // The steps are taken by value because the coroutine goes on after OnEnable has returned; a
    // reference to the caller's temporary would dangle by then.
    Task<void> Build(std::vector<Step> steps)
    {
        for (const Step& step : steps) {
            co_await engine::NextFrame();
            if (step.prepare)
                co_await step.prepare();
            if (step.build)
                step.build();
        }
        for (int frame = 0; frame < 2; ++frame)  // what stands on it may want the focus
            co_await engine::NextFrame();
        const InputManager* input = InputManager::Instance();
        // Asks the panel to enable itself again only if nothing is targeted yet, so a choice made
        // by the player during building is kept.
        if (auto* panel = Object().GetInParents<GlossaryPanel>(); panel && input && !input->InputTarget())
            panel->DelayedEnable();
    }
};

/// A page with its open tab, which grows out of the paper.
SceneObject& AddPage(SceneObject& screen, int index)
{
    SceneObject& page = Build::Box(screen, std::string(kTabs[index].name) + "Page", {0, 0, 1920, 1080});
    const Area tab = TabArea(index);
    Build::Picture(page, "glossary/tab_open", Vector2{tab.x + 140, tab.y + 70});
    Build::Label(page, {tab.x + 16, tab.y + 16, 248, 72}, kTabs[index].key, Build::Title(48).ShrinkTo(32));
    return page;
}

// The object is switched off before LazyPage is added. Otherwise OnEnable could run while plan is
// still null, and the page would start without its steps.
UIObject& AddPage(SceneObject& screen, int index, Plan plan)
{
    SceneObject& object = AddPage(screen, index);
    object.SetActive(false);
    auto& page = object.Add<LazyPage>();
    page.plan = plan;
    return page;
}

/// A box of this size. Where the place is too small for it, it shrinks with all that stands in it.
SceneObject& FitInto(SceneObject& page, Area place, Vector2 size)
{
    // The scale never exceeds 1, so small lists aren't blown up. Nine traits need 837 units where
    // 744 are free, which gives 744 / 837, about 0.89.
    const float scale = std::min({1.0f, place.width / size.x, place.height / size.y});
    // The box keeps its full size and is scaled about its middle. Placing that middle half a
    // scaled size from the corner keeps the upper left corner on that of the place, whatever the
    // scale.
    const Vector2 middle = Vector2{place.x, place.y} + size * (scale / 2);
    SceneObject& box = Build::Box(page, "List", Area::Around(middle, size));
    box.SetLocalScale(scale);
    return box;
}

// --- Tags

UIObject& AddTags(SceneObject& screen)
{
    SceneObject& page = AddPage(screen, 0);
    SceneObject& window = Build::Box(page, "TagWindow", {140, 150, 1590, 858});
    window.Add<engine::Mask>();
    auto& touch = window.Add<Image>();
    touch.color = Color::Clear();
    SceneObject& content = Build::Box(window, "Tags", {0, 0, 1590, 858});
    // With the pivot at the top middle, content that gets taller grows downwards and its first row
    // stays at the upper edge. 795 is half the window's width.
    content.MakeRect().SetPivot({0.5f, 1});
    content.Rect()->SetAnchoredPosition({795, 0});
    auto& list = window.Add<engine::ScrollView>();
    list.content = &content;
    list.scrollbar = &Build::Scrollbar(page, {1748, 172, 22, 790}, 0.3f);
    auto& view = page.AddDisabled<UITagCollectionScrollView>();
    view.scrollRect = &list;
    view.tagParent = &content;
    view.SetEnabled(true);
    return view;
}

// --- Dogs

/// What the player hasn't met yet is a dark shape.
void FollowUnlock(SceneObject& object, const std::string& component, Image& picture, SceneObject* words)
{
    // Both callbacks go through the same function, so a picture can go from dark to known and
    // back. They are added before the loader is enabled, so that they don't miss what it reports
    // then. Dogs pass null for words, as they have no text to hide.
    auto& loader = object.AddDisabled<UILoadComponent>();
    loader.componentID = component;
    const auto shape = std::make_shared<engine::Material>(engine::Shader::Overlay());
    const auto show = [picture = Ref<Image>(&picture), words = Ref<SceneObject>(words), shape](bool known) {
        picture->sharedMaterial = known ? nullptr : shape;
        picture->color = known ? Color::White() : kUnknown;
        if (words)
            words->SetActive(known);
    };
    loader.onUnlocked.Add([show] { show(true); });
    loader.onLocked.Add([show] { show(false); });
    loader.SetEnabled(true);
}

SceneObject& AddPack(SceneObject& page, const std::string& group)
{
    // Middles by size, starting with size 1. The first seven stand in the upper row and the other
    // six in the lower one. Size 9 has index 8 and middle 487; at a width of 210 its place reaches
    // from x 382 to 592.
    constexpr float kMiddles[] = {233, 381, 529, 687, 849, 1019, 1215, 264, 487, 720, 977, 1262, 1582};
    constexpr int kFirstRow = 7;
    SceneObject& pack = Build::Box(page, group, {0, 0, 1920, 1080});
    for (const DogKeyword* dog : Constants::GetAllOfType<DogKeyword>()) {
        const int index = dog->Size() - 1;
        // Skips dogs of the other group and sizes outside 1 to 13, which have no middle in the
        // table.
        if (dog->Group() != group || index < 0 || index >= int(std::size(kMiddles)))
            continue;
        const bool above = index < kFirstRow;
        const float top = above ? 168 : 524, ground = above ? 433 : 901;
        const float width = above ? 140 : 210;
        // The extra 71 makes room for the number plate below the ground: its middle is 41 down and
        // half its height is 30. Touches and the tooltip therefore cover the plate too.
        SceneObject& place = Build::Box(pack, dog->ID(), {kMiddles[index] - width / 2, top, width, ground - top + 71});
        auto& touch = place.Add<Image>();
        touch.color = Color::Clear();

        const std::string label = Constants::SizeToImage(dog->Size());
        SceneObject& stand = Build::Box(place, "Dog", {0, 0, width, ground - top});
        auto& picture = stand.AddChild("Picture").AddDisabled<Image>();
        picture.Object().MakeRect();
        picture.catchesTouches = false;
        auto& loading = stand.AddDisabled<UILoadImage>();
        loading.image = &picture;
        loading.imageAssetKey = "entities/dogs/" + group + "/yard/" + label + "/standard";
        loading.standsBelow = true;
        loading.SetEnabled(true);
        // The unlock state darkens the picture alone; the plate with the size stays readable for
        // dogs not yet met.
        FollowUnlock(place, dog->ID(), picture, nullptr);

        const Area plate = Area::Around({width / 2, ground - top + 41}, {54, 60});
        Build::Plate(place, "shapes/box_16", plate, Color::White()).catchesTouches = false;
        Build::Plate(place, "shapes/frame_16", plate, Build::kInk).catchesTouches = false;
        Build::Text(place, plate, label, Build::Title(36));
        auto& tooltip = place.AddDisabled<UIShowTooltip>();
        tooltip.tooltipID = dog->ID();
        tooltip.SetEnabled(true);
    }
    return pack;
}

void AddLawn(SceneObject& page, const char* picture, Area area)
{
    SceneObject& window = Build::Box(page, "Lawn", area);
    window.Add<engine::Mask>();
    window.Add<Image>().cornerRadius = 28;
    Build::Picture(window, picture, Area{0, 0, area.width, area.height});
}

std::vector<Step> PlanDogs(SceneObject& page)
{
    auto& view = page.AddDisabled<UIDogCollectionPageView>();
    const auto lawns = [&page] {
        AddLawn(page, "glossary/lawn1", {152, 168, 1616, 340});
        AddLawn(page, "glossary/lawn2", {152, 524, 1616, 452});
    };
    // The place is a reference to a field of the view, which is filled when the step runs and not
    // when the plan is made. A new pack is hidden at once; the view decides later which one shows.
    const auto pack = [&page](Ref<SceneObject>& place, const char* group) {
        return [&page, &place, group] {
            place = &AddPack(page, group);
            place->SetActive(false);
        };
    };
    const auto title = [&page, &view] {
        Build::Plate(page, "shapes/box_28", {1332, 198, 396, 88}, Build::kCream);
        view.title = &Build::Text(page, {1424, 208, 212, 68}, "", Build::Title(40).ShrinkTo(30));
        // Both arrows do the same, since with two groups back and on lead to the same one.
        for (const auto& [name, icon, x] : {std::tuple{"PackBack", "left", 1374.0f}, {"PackOn", "right", 1686.0f}})
            view.Listen(Build::IconButton(page, name, {x, 244}, "blue", icon).onClick,
                        &UIDogCollectionPageView::SwapActiveGroup);
    };
    // The view comes last because enabling it runs UpdateVisuals, which uses both groups without a
    // check. The lawns come before the packs so that the dogs stand on them.
    return {Prepare({"glossary/lawn1"}),       {{}, lawns}, {{}, pack(view.group1, "group1")},
            {{}, pack(view.group2, "group2")}, {{}, title}, {{}, [&view] { view.SetEnabled(true); }}};
}

// --- Traits

void BuildTraits(SceneObject& page)
{
    const auto column = [&](float x, const char* title, Color color, const std::vector<std::string>& traits) {
        SceneObject& plate = Build::Plate(page, "price", {x, 166, 320, 68}, color).Object();
        Build::Label(plate, {10, 0, 300, 60}, title, Build::Title(40).ShrinkTo(30));
        // The place has room for eight rows of 93; a longer list is shrunk to fit.
        SceneObject& list = FitInto(page, {x, 244, 810, 8 * 93}, {810, float(traits.size()) * 93});
        float y = 0;
        for (const std::string& trait : traits) {
            // Pictures and texts go by the trait's name in lower case without spaces, so a name
            // like "Two Words" becomes "twowords". FollowUnlock below still needs the name as it
            // was.
            std::string key = Tamsel::LowerCase(trait);
            std::erase(key, ' ');
            SceneObject& row = Build::Box(list, key, {0, y, 810, 93});
            Image& picture = Build::Picture(row, "glossary/" + key, Vector2{85, 49});
            SceneObject& words = Build::Box(row, "Words", {192, 0, 620, 93});
            Build::Label(words, {0, 4, 600, 48}, "trait." + key + ".title", Build::Title(36).Left());
            Build::Label(words, {0, 48, 620, 44}, "trait." + key + ".description", Build::Sentence(30));
            FollowUnlock(row, trait, picture, &words);
            y += 93;
        }
    };
    column(164, "keyword.goodtraits.title", Color::Hex(0x79CF8C), Constants::Traits::GoodBehaviourKeys());
    column(984, "keyword.badtraits.title", kClosed, Constants::Traits::BadBehaviourKeys());
}

std::vector<Step> PlanTraits(SceneObject& page)
{
    return {Prepare({"glossary/barky"}), {{}, [&page] { BuildTraits(page); }}};
}

// --- Unlocks

void AddEntry(SceneObject& list, UIUnlockCollection& view, IDeck& deck, Vector2 corner)
{
    SceneObject& object = Build::Box(list, deck.ID(), {corner.x, corner.y, 392, 190});
    Image& field = Build::Field(object, {0, 0, 392, 190});
    field.catchesTouches = true;
    auto& entry = object.Add<UIUnlockEntry>();
    entry.field = &field;
    entry.openColor = field.color;
    entry.closedColor = kClosed;

    // The card is drawn at 0.58 of 196 by 276, about 114 by 160. Its pictures share one middle,
    // scaled by the same factor, so they lie exactly on each other.
    constexpr float kCard = 0.58f;
    SceneObject& card = Build::Box(object, "Card", Area::Around({76, 92}, {196 * kCard, 276 * kCard}));
    card.SetLocalAngle(2);
    const Vector2 middle = Vector2{98, 138} * kCard;
    auto& slot = card.Add<DeckChoiceInstance>();
    slot.ignoreTooltips = true;
    slot.backImage = &Build::Picture(card, "decks/locked/back", middle, kCard);
    slot.lockedIcon = &Build::Picture(card, "decks/locked/back", middle, kCard);
    slot.lockedSpriteBasic = slot.lockedIcon->sprite;
    Build::Picture(card, "deckchoice/card_edge", middle, kCard);
    entry.lock = &Build::Picture(object, "glossary/lock", Vector2{72, 92});
    slot.Deck = &deck;
    entry.deck = &slot;

    Build::Label(object, {144, 8, 236, 88}, deck.Title(), Build::Title(34).ShrinkTo(30));
    // Stays empty for a deck without a group, and the entry then has no tiles.
    std::vector<IUnlockable*> unlocks;
    if (IUnlockableGroup* group = IUnlockableGroup::TryGetUnlockGroup(deck))
        IUnlockableGroup::GetNestedUnlockables(*group, unlocks);
    // Tiles stand 80 apart, at 182, 262, 342 and so on. Unlocks that aren't tags are passed over
    // without leaving a gap.
    float x = 182;
    for (IUnlockable* unlock : unlocks)
        if (auto* tag = dynamic_cast<DogTag*>(unlock)) {
            UITagObject& tile = AddTagTile(object, tag->ID(), {x, 142}, 0.38f / 0.6f);
            tile.Object().Get<Image>()->catchesTouches = false;  // the whole field is one
            // The entry has one mark for all that is new in it, so its tiles go without their own.
            // This is cleared before SetTag is called.
            tile.newOverlay = nullptr;
            tile.SetTag(tag);
            entry.tags.push_back(&tile);
            x += 80;
        }
    entry.newOverlay = &Build::Picture(object, "glossary/new", Vector2{376, 12});
    auto& tooltip = object.AddDisabled<UIShowTooltip>();
    tooltip.ignoreLockedItems = false;  // a closed deck says how it opens
    tooltip.tooltipID = deck.ID();
    tooltip.SetEnabled(true);
    // Called after the images, tags and overlay have been assigned, so the first refresh finds the
    // entry complete.
    entry.Refresh();
    view.entries.push_back(&entry);
}

std::vector<Step> PlanUnlocks(SceneObject& page)
{
    constexpr float kWidth = 408, kHeight = 206;
    auto& view = page.AddDisabled<UIUnlockCollection>();
    // A square grid keeps the proportions of the place, so FitInto can use all of it. Up to 16
    // entries fit in 4 columns at full size. With 20, the root of about 4.47 rounds up to 5
    // columns, and the scale becomes 4 / 5.
    const int columns = std::max(4, int(std::ceil(std::sqrt(float(Decks::All().size() - 1)))));
    SceneObject& list = FitInto(page, {152, 168, 4 * kWidth, 4 * kHeight}, Vector2{kWidth, kHeight} * float(columns));
    std::vector<Step> steps{Prepare({"decks/locked/back", "deckchoice/card_edge"})};
    for (const DeckAssetPtr& deck : Decks::All()) {
        if (deck == Decks::All().front())
            continue;  // everybody has it
        // The list starts with the Prepare step and gains one step for each deck, so the first
        // deck gets index 0. Index 5 in 4 columns is column 1, row 1, with its corner at 408, 206.
        // Another step added before the loop would shift the whole grid.
        const int index = int(steps.size()) - 1;
        const Vector2 corner{float(index % columns) * kWidth, float(index / columns) * kHeight};
        // Each deck waits for its own backing, and a locked one passes null instead. Both
        // functions hold their own copy of the deck pointer, as they run after this function has
        // returned.
        steps.push_back(
            {[deck] { return AssetManager::PreparePicture(deck->IsUnlocked() ? deck->Backing() : nullptr); },
             [&list, &view, deck, corner] { AddEntry(list, view, *deck, corner); }});
    }
    // The view is enabled when all entries are in its list.
    steps.push_back({{}, [&view] { view.SetEnabled(true); }});
    return steps;
}

}  // namespace

void BuildGlossary(SceneObject& root)
{
    SceneObject& screen = Build::Screen(root, {.lock = "ui", .layer = "Highlight", .order = kOrderOfPanels});
    auto& panel = root.AddDisabled<GlossaryPanel>();
    panel.priority = kPriorityOfScreens;
    panel.id = "glossary";
    panel.setObjectActiveState = true;
    panel.showPeekButton = false;
    Build::Shade(screen, Color::Clear());
    // The tabs are created before the paper and the pages after it, so the paper lies over the
    // closed tabs and the open tab of a page lies over the paper.
    for (int i = 0; i < int(std::size(kTabs)); ++i) {
        UIButton& tab = AddTab(screen, i);
        tab.onClick.Add([self = Ref<GlossaryPanel>(&panel), i] { self->GoToSubPanel(i); });
        panel.tabButtons.push_back(&tab);
    }
    Build::Plate(screen, "panel_cream", {kPaper.x - 4.5f, kPaper.y - 4.5f, kPaper.width + 9, kPaper.height + 9});
    // The order must be that of kTabs, because tab i opens subpanel i. A braced list is evaluated
    // from left to right, so the pages are also created in this order.
    panel.subPanels = {&AddTags(screen), &AddPage(screen, 1, PlanDogs), &AddPage(screen, 2, PlanTraits),
                       &AddPage(screen, 3, PlanUnlocks)};
    UIButton& close = Build::IconButton(screen, "GlossaryClose", {1832, 94}, "cream", "close");
    panel.Listen(close.onClick, &GlossaryPanel::Hide);
    auto& pages = screen.Add<ControllerListener>();
    panel.Listen(pages.Bind("button_left").onActionStarted, &GlossaryPanel::LastSubPanel);
    panel.Listen(pages.Bind("button_right").onActionStarted, &GlossaryPanel::NextSubPanel);
    panel.panelElements.push_back(&pages);
    // Enabled last, when tabs, pages and listeners are in place; OnEnable already goes through the
    // tabs.
    panel.SetEnabled(true);
}

}  // namespace Scrumble
