/*
 * Offers named shortcuts that change a running game, and a panel that calls them. The commands
 * live in one static table; `Run` finds them by name and lets their exceptions through, while
 * clicks and the key go through `RunOrLog`, which turns those into warnings. `AddDebugMenu` builds
 * the panel from that table, with a button for each command that needs no argument and dropdowns
 * for tags and cards. The component also hooks into the log and shows its last lines, which a
 * mutex guards because they can arrive from other threads.
 */
#include "game/debug/DebugMenu.h"

#include <algorithm>
#include <charconv>
#include <stdexcept>

#include "engine/app/Runtime.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/interface/EventSystem.h"
#include "engine/objects/RectTransform.h"
#include "engine/objects/SceneObject.h"
#include "engine/text/Compose.h"
#include "foundation/chance/Identifier.h"
#include "foundation/helpers/LowerCase.h"
#include "game/cards/Card.h"
#include "game/cards/NonPlayerCardManager.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/cards/TagHand.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/ComponentRegistry.h"
#include "game/catalogue/Constants.h"
#include "game/catalogue/ConstantsTraits.h"
#include "game/catalogue/DeckAsset.h"
#include "game/common/Locator.h"
#include "game/common/Settings.h"
#include "game/common/SharedVariables.h"
#include "game/common/ShopType.h"
#include "game/interface/Build.h"
#include "game/run/GameManager.h"
#include "game/run/GoalManager.h"
#include "game/tags/DogTag.h"
#include "game/unlocks/Decks.h"
#include "game/yard/Bodies.h"
#include "game/yard/Spawning.h"
#include "game/yard/items/NonDogEntity.h"
#include "game/yard/traits/DogKeyword.h"
#include "game/yard/traits/Trait.h"

namespace Scrumble {

namespace {

// `from_chars` leaves `amount` untouched when it finds no number or one that doesn't fit, so the
// usual value remains. With a usual value of 100, "250" gives 250, "12x" gives 12, and an empty
// text or "+5" gives 100.
int AmountOf(const std::string& text, int usual)
{
    int amount = usual;
    std::from_chars(text.data(), text.data() + text.size(), amount);
    return amount;
}

// Throws instead of answering null, so callers can use the player and both of its holders without
// checks. Some commands call it for this check alone and drop the result.
Player& RunningPlayer()
{
    Player* player = Instance().Player();
    if (!player || !player->IsActive() || !player->cardHolder || !player->tagHolder)
        throw std::runtime_error("no run has begun");
    return *player;
}

// The family is checked here because `AddEntity` accepts other components too, and would put a
// card in the hand for most of them.
void AddTag(const std::string& id)
{
    const CardComponentData* tag = Constants::GetComponent(id);
    if (!tag || tag->family != "DogTag")
        throw std::runtime_error("there is no tag \"" + id + "\"");
    DebugMenu::AddEntity(*tag);
}

// The rock is first played as a temporary card. The callback then puts the real entity where the
// card is, and destroys the card's object so that just the entity remains.
void AddRock()
{
    RunningPlayer();
    const auto rock = std::make_shared<CardData>(-1, "discipline_rock", "Rock", std::vector<std::string>{"Rock"});
    NonPlayerCardManager::Instance()->PlayTemporaryCard(rock, nullptr, {}, {}, [](Card& card, Tamsel::IEventOrigin*) {
        Spawning::SpawnEntity(card.Data(), card.Object().Position());
        card.Object().Destroy();
    });
}

// The upper bounds of `RandomInt` are exclusive, as the index into `all` requires: sizes run from
// 1 to 6, and there are at most two traits. The same trait can be drawn twice.
void GimmeADog()
{
    RunningPlayer();
    const int size = engine::Sparkle::RandomInt(1, 7);
    std::vector<std::string> traits;
    const std::vector<std::string>& all = Constants::Traits::AllBehaviourKeys();
    for (int left = engine::Sparkle::RandomInt(0, 3); left > 0; --left)
        traits.push_back(all[std::size_t(engine::Sparkle::RandomInt(0, int(all.size())))]);
    const auto dog = std::make_shared<CardData>(Tamsel::Identifier::RandomInt(), Constants::SizeToImage(size),
                                                Constants::SizeToPrefab(size), traits);
    Spawning::SpawnEntity(dog, Instance().RandomTopPlayablePosition());
}

void LockAll()
{
    Settings::Instance()->unlocks.Reset(true);
}

// `T` has to be a type that the component registry can list and that has an `UnlockID`.
template <class T>
void UnlockEach()
{
    for (const T* one : Constants::GetAllOfType<T>())
        Settings::Instance()->AddUnlock(one->UnlockID());
}

// Both `UnlockAll` and `UnlockAllGlossary` lead here. Decks are left as they are, since they have
// a command of their own.
void UnlockAllGlossary()
{
    UnlockEach<Trait>();
    UnlockEach<NonDogEntity>();
    UnlockEach<DogKeyword>();
}

/// A deck follows the group that lists it.
void UnlockAllDecks()
{
    // A deck without a group is still unlocked by its own id.
    for (const DeckAssetPtr& deck : Decks::All()) {
        if (const IUnlockableGroup* group = IUnlockableGroup::TryGetUnlockGroup(*deck))
            Settings::Instance()->AddUnlock(group->UnlockID());
        Settings::Instance()->AddUnlock(deck->UnlockID());
    }
}

// The type is captured by value because the command stays in the static table long after this
// call. Checking for a run first means that a shop is never loaded without a player.
DebugMenu::Command Open(const char* name, ShopType type)
{
    return {name, [type](const std::string&) {
                RunningPlayer();
                GameManager::Instance()->LoadShop(type);
            }};
}

// Takes a plain function pointer, so a lambda passed here can't capture anything. The argument of
// the command is ignored.
DebugMenu::Command Plain(const char* name, void (*run)())
{
    return {name, [run](const std::string&) { run(); }};
}

/// From the menu itself, where nobody catches what goes wrong.
void RunOrLog(const std::string& command, const std::string& argument)
{
    try {
        DebugMenu::Run(command, argument);
    } catch (const std::exception& error) {
        Log::Warning(std::string("DebugMenu: ") + error.what());
    }
}

void Flip(bool& value)
{
    value = !value;
}

}  // namespace

// Built on the first call and kept from then on, so references to the entries stay valid. The two
// entries marked `true` get no button, as they can't do anything useful without an id.
const std::vector<DebugMenu::Command>& DebugMenu::Commands()
{
    static const std::vector<Command> commands = {
        {"AddTag", AddTag, true},
        {"AddCard", [](const std::string& id) { DebugMenu::AddEntity(id); }, true},
        {"AddMoney", [](const std::string& amount) { GameManager::Instance()->GiveMoney(AmountOf(amount, 100)); }},
        {"AddPoints", [](const std::string& amount) { GameManager::Instance()->GivePoints(AmountOf(amount, 100)); }},
        Plain("CompleteGoal",
              [] {
                  RunningPlayer();
                  // Adds to the score instead of ending the goal directly, so whatever follows is
                  // left to `GoalManager`.
                  GoalManager::Instance()->PlayerPoints += 100000;
              }),
        Open("ShowPetShop", ShopType::PetShop),
        Open("ShowDogWash", ShopType::DogWash),
        Open("ShowDiscipline", ShopType::Discipline),
        Plain("WinGame", [] { Instance().TriggerGameOver(GameOverCause::Victory); }),
        Plain("LoseGame", [] { Instance().TriggerGameOver(GameOverCause::Overflow); }),
        Plain("AddRock", AddRock),
        Plain("GimmeADog", GimmeADog),
        Plain("GimmeSomeDogs",
              [] {
                  for (int i = 0; i < 12; ++i)
                      GimmeADog();
              }),
        Plain("ToggleGuide", [] { Flip(Constants::Prototype::GuideEnabled); }),
        Plain("ToggleKennelPos", [] { Flip(Constants::Prototype::KennelPosToggle); }),
        Plain("TogglePortrait", [] { Flip(Constants::Prototype::PortraitModeEnabled); }),
        Plain("LockAll", LockAll),
        Plain("UnlockAll", UnlockAllGlossary),
        Plain("UnlockAllGlossary", UnlockAllGlossary),
        Plain("UnlockAllDecks", UnlockAllDecks),
    };
    return commands;
}

// Names are compared by their text, and upper and lower case differ. An exception from the command
// itself also reaches the caller.
void DebugMenu::Run(std::string_view name, const std::string& argument)
{
    for (const Command& command : Commands())
        if (command.name == name) {
            command.run(argument);
            return;
        }
    throw std::runtime_error("there is no debug command \"" + std::string(name) + "\"");
}

// Tags go to the tag holder and traits end here with null, even when no run has begun. Any other
// family goes on by its id to the overload below.
Card* DebugMenu::AddEntity(const CardComponentData& component)
{
    if (component.family == "DogTag") {
        Log::Info("DebugMenu: Adding dog tag " + component.ID());
        return RunningPlayer().tagHolder->AddCardToHand(CardData::ForTag(component));
    }
    if (component.family == "Trait") {
        Log::Info("DebugMenu: Adding trait " + component.ID());
        return nullptr;
    }
    return AddEntity(component.ID());
}

Card* DebugMenu::AddEntity(const std::string& id)
{
    Log::Info("DebugMenu: Adding card " + id);
    PlayerCardsHand& hand = *RunningPlayer().cardHolder;
    // A size above 0 means that the id is the rank of a plain dog. Anything else goes on to be
    // looked up as an item or a component.
    if (const int size = Constants::LabelToSize(id); size > 0)
        return hand.AddCardToHand(CardData::ForDog(size));
    std::string body = id;
    // The body is named after the id without its blanks, so "Big Ball" would become "BigBall". For
    // an item, the body of its class replaces this below.
    std::erase(body, ' ');
    std::vector<std::string> keywords;
    if (const auto* item = Constants::FindOfType<NonDogEntity>(id)) {
        keywords = item->CardKeywords();
        body = BodyOf(*Constants::TryGetComponentData(typeid(*item))->componentClass);
    } else if (!Constants::GetComponent(id)) {
        // An id that the registry doesn't know becomes the card's single keyword.
        keywords = {id};
    }
    return hand.AddCardToHand(std::make_shared<CardData>(Tamsel::Identifier::RandomInt(), id, body, keywords));
}

// An entity that no holder has is left alone. Adding hands over a copy of the data, so that the
// two don't share one set.
void DebugMenu::DuplicateEntity(ICardEntity& entity, bool add)
{
    IEntityHolder* holder = entity.Holder();
    if (!holder)
        return;
    if (add)
        holder->AddEntity(*entity.EntityData()->Copy());
    else
        holder->RemoveEntity(entity);
}

/// Also for what was pasted, with blanks around it and signs that nobody sees.
std::vector<std::string> DebugMenu::FindTags(std::string text)
{
    // Each of these signs takes three bytes in UTF-8, which is the length erased below. A sign of
    // another length can't simply be added to the list.
    for (const char* invisible : {"\u200B", "\u200C", "\u200D", "\uFEFF"})
        for (std::size_t at; (at = text.find(invisible)) != std::string::npos;)
            text.erase(at, 3);
    // For a text of nothing but blanks the search answers `npos`, and the whole text goes. The
    // next line then gets `npos` + 1, which is 0, and erases nothing more.
    text.erase(0, text.find_first_not_of(" \t\r\n"));
    text.erase(text.find_last_not_of(" \t\r\n") + 1);
    text = Tamsel::LowerCase(engine::Compose(text));
    std::vector<std::string> found;
    // Both sides are in lower case, so case doesn't matter. An empty text is found in each id and
    // so gives the full list, which is how the dropdown is first filled.
    for (const DogTag* tag : Constants::GetAllOfType<DogTag>())
        if (Tamsel::LowerCase(tag->ID()).find(text) != std::string::npos)
            found.push_back(tag->ID());
    return found;
}

void DebugMenu::OnSearch()
{
    tags->options = FindTags(search->Value());
    tags->Open();
}

// The tag is remembered before it is added, so the key 0 can try again even if this attempt fails,
// for example because no run has begun.
void DebugMenu::OnTagSelectionChange(const std::string& id)
{
    lastTag_ = id;
    SharedVariables::Text("DebugTagForceIntoShop") = id;
    RunOrLog("AddTag", id);
}

// Unlike a tag, a card isn't remembered for the key 0.
void DebugMenu::OnCardSelectionChange(const std::string& id)
{
    RunOrLog("AddCard", id);
}

// Uses the search field and both dropdowns, so these must be set before the component is switched
// on.
void DebugMenu::OnCreate()
{
    Listen(search->onChanged, &DebugMenu::OnSearch);
    Listen(tags->onChosen, &DebugMenu::OnTagSelectionChange);
    Listen(cards->onChosen, &DebugMenu::OnCardSelectionChange);
    logHook_ = Log::AddHook([this](const engine::LogLine& line) {
        constexpr std::size_t kShown = 10;
        const std::lock_guard guard(mutex_);  // lines may come from any thread
        // Cut to 110 bytes, not letters. When an eleventh line arrives, the oldest one goes.
        lines_.push_back(line.text.substr(0, 110));
        if (lines_.size() > kShown)
            lines_.erase(lines_.begin());
    });
}

// The hook holds a bare `this`, so a line logged after the component is gone would otherwise reach
// freed memory.
void DebugMenu::OnDestroy()
{
    Log::RemoveHook(logHook_);
}

void DebugMenu::OnFrame(float)
{
    const auto* events = engine::EventSystem::Current();
    // While the search field is selected, a 0 belongs to the text being typed and must not add a
    // tag. The key does work with the panel closed.
    const bool writes = events && events->Selected() == &search->Object();
    if (!lastTag_.empty() && !writes && engine::Runtime::Current().devices.Pressed(engine::Key::Digit0))
        RunOrLog("AddTag", lastTag_);
    if (!panel->IsActive())
        return;
    // Nothing may write to the log while this lock is held: the hook takes the same mutex, which
    // isn't recursive.
    const std::lock_guard guard(mutex_);
    std::string text;
    for (const std::string& line : lines_)
        text += line + "\n";
    console->SetText(text);
}

// Just the panel is hidden. The component sits on the object above it, and so goes on collecting
// lines and watching the key.
void DebugMenu::Toggle()
{
    panel->SetActive(!panel->IsActive());
}

/// Its list opens above it.
static engine::Dropdown& AddDropdown(SceneObject& panel, const char* name, Build::Area area,
                                     std::vector<std::string> options)
{
    constexpr float kRow = 56;
    SceneObject& object = Build::Box(panel, name, area);
    Build::Plate(object, "shapes/box_16", {0, 0, area.width, area.height}, Build::kYellow);
    Build::Text(object, {10, 0, area.width - 20, area.height}, name, Build::Title(32));
    // The list is 450 high and starts 460 above the box, which leaves a gap of 10 between them.
    SceneObject& window = Build::Box(panel, std::string(name) + "List", {area.x, area.y - 460, area.width, 450});
    window.Add<engine::Image>().color = Color::White();
    window.Add<engine::Mask>().showPicture = true;
    auto& list = window.Add<engine::ScrollView>();
    list.content = &Build::Box(window, "Rows", {0, 0, area.width, 450});
    list.content->Rect()->SetPivot({0.5f, 1});

    auto& dropdown = object.AddDisabled<engine::Dropdown>();
    dropdown.tintsTarget = false;
    dropdown.list = &list;
    dropdown.rowHeight = kRow;
    dropdown.options = std::move(options);
    // The dropdown keeps this function after `AddDropdown` has returned, so the width is copied; a
    // reference to `area` would dangle.
    dropdown.makeRow = [width = area.width](SceneObject& content, const std::string& option) -> engine::Button& {
        SceneObject& row = Build::Box(content, option, {0, 0, width, kRow});
        row.Add<engine::Image>().color = Color::Clear();
        Build::Text(row, {16, 0, width - 32, kRow}, option, Build::Sentence(30));
        auto& button = row.Add<engine::Button>();
        button.tintsTarget = false;
        return button;
    };
    // Switched on last, when the list, the options and the row maker are all in place.
    dropdown.SetEnabled(true);
    return dropdown;
}

// The texts are those that `AddEntity` understands: a rank, which `LabelToSize` turns back into a
// size, or the id of an item.
static std::vector<std::string> AllCards()
{
    std::vector<std::string> cards;
    for (int size = 1; size <= Constants::KING_SIZE; ++size)
        cards.push_back(Constants::SizeToLabel(size));
    for (const NonDogEntity* item : Constants::GetAllOfType<NonDogEntity>())
        cards.push_back(item->ID());
    return cards;
}

void AddDebugMenu(SceneObject& frame)
{
    constexpr int kColumns = 4;
    SceneObject& object = Build::Box(frame, "Debug", {0, 0, 1920, 1080});
    Build::Layer(object, {.lock = "", .layer = "Highlight", .order = 20});
    SceneObject& panel = Build::Box(object, "DebugPanel", {300, 40, 1320, 1000});
    Build::Plate(panel, "panel_cream", {0, 0, 1320, 1000});
    int place = 0;
    for (const DebugMenu::Command& command : DebugMenu::Commands()) {
        if (command.needsArgument)
            continue;
        // Fills rows of four from the left: place 5 is column 1 of row 1, at x 348 and y 134. The
        // fifth row ends at 542, above the search field at 570, so there is room for 20 buttons; a
        // sixth row would cover it.
        const Build::Area area{30 + float(place % kColumns) * 318, 30 + float(place / kColumns) * 104, 306, 96};
        UIButton& button =
            Build::IconButton(panel, command.name, area.Center(), "blue", "shapes/plain", {area.width, area.height});
        Build::Text(Build::FaceOf(button), {10, 0, 286, 84}, command.name, Build::Title(32).ShrinkTo(20));
        // A button passes an empty argument, so `AddMoney` and `AddPoints` fall back to their
        // usual 100.
        button.onClick.Add([name = command.name] { RunOrLog(name, ""); });
        ++place;
    }
    // Added disabled, because `OnCreate` needs the fields that are filled in below.
    auto& menu = object.AddDisabled<DebugMenu>();
    menu.panel = &panel;
    SceneObject& search = Build::Box(panel, "Search", {30, 570, 400, 72});
    Build::Plate(search, "shapes/box_16", {0, 0, 400, 72}, Color::White());
    SceneObject& hint = Build::Text(search, {16, 14, 368, 44}, "Find a tag", Build::Sentence(32)).Object();
    menu.search = &Build::TextField(search, {16, 14, 368, 44}, Build::Sentence(32), &hint);
    menu.tags = &AddDropdown(panel, "AddTag", {460, 570, 400, 72}, DebugMenu::FindTags(""));
    menu.cards = &AddDropdown(panel, "AddCard", {890, 570, 400, 72}, AllCards());
    menu.console = &Build::Text(panel, {30, 670, 1260, 310}, "", Build::Sentence(20));
    panel.SetActive(false);
    menu.SetEnabled(true);
    // This button belongs to the outer object, not to the panel, or it would vanish with it and
    // the menu couldn't be opened again.
    menu.Listen(Build::IconButton(object, "DebugButton", {60, 1020}, "grey", "settings").onClick, &DebugMenu::Toggle);
}

}  // namespace Scrumble
