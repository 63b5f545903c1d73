/*
 * Turns the words of a script into actions on the running game and adds the game's part to the
 * state that the driver prints. Nearly every command first makes sure that the game is open, and
 * those that depend on loading, on the menu or on a shop then run frames until that moment has
 * come. Some act as a finger would, through touches in canvas units, while others reach straight
 * into the manager, the piles, the decks or the settings. Bad input ends in a std::runtime_error
 * whose text is meant for the script's writer. Reporting only reads, and it copes with a game that
 * hasn't been opened yet.
 */
#include <fmt/format.h>

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "Driver.h"
#include "RandomPlayer.h"
#include "audio/AudioManager.h"
#include "audio/assets/SoundCue.h"
#include "audio/music/MusicManager.h"
#include "audio/voices/AudioPool.h"
#include "audio/voices/AudioSourceController.h"
#include "engine/assets/Assets.h"
#include "engine/base/Files.h"
#include "engine/objects/SceneObject.h"
#include "foundation/chance/Identifier.h"
#include "game/cards/Card.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/cards/TagHand.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/ComponentRegistry.h"
#include "game/catalogue/Constants.h"
#include "game/catalogue/DeckAsset.h"
#include "game/common/Settings.h"
#include "game/common/SharedVariables.h"
#include "game/common/ShopType.h"
#include "game/debug/AuthoringTools.h"
#include "game/debug/DebugMenu.h"
#include "game/interface/IRaycaster.h"
#include "game/interface/InputManager.h"
#include "game/interface/UIPanel.h"
#include "game/rules/ChallengeManager.h"
#include "game/rules/DeckBehaviour.h"
#include "game/run/GameManager.h"
#include "game/run/GameSnapshot.h"
#include "game/screens/garden/EnvironmentData.h"
#include "game/screens/garden/EnvironmentIndexVariable.h"
#include "game/screens/guide/GuideManager.h"
#include "game/shops/CardShop.h"
#include "game/shops/DisciplinePopup.h"
#include "game/shops/TagShop.h"
#include "game/tags/DogTag.h"
#include "game/unlocks/Decks.h"
#include "game/unlocks/Unlocks.h"
#include "game/yard/Spawning.h"
#include "game/yard/YardEntity.h"

using namespace Scrumble;
using engine::JsonValue;

namespace {

// The way into the game for the commands. Start does nothing once the game is open, so calling
// this again is cheap and commands may come in any order. Some commands call it only for this
// effect and drop the result.
GameManager& Manager(Driver& driver)
{
    driver.Start();
    // The manager and the settings come into being while frames run, so both are awaited. The test
    // stands before the frame: 61 frames are run at most, and then it throws.
    for (int frames = 0; !GameManager::Instance() || !Settings::Exists(); ++frames) {
        if (frames > 60)
            throw std::runtime_error("the game doesn't start");
        driver.Frame();
    }
    return *GameManager::Instance();
}

/// Plays on until it is so.
void WaitUntil(Driver& driver, const char* what, const std::function<bool()>& isSo)
{
    // Asked before the first frame, so nothing moves on when it is so already. The limit counts
    // frames, not seconds: 60 * 30 = 1800 of them are half a minute at the default frame length of
    // 1/60.
    for (int frames = 0; !isSo(); ++frames) {
        if (frames > 60 * 30)
            throw std::runtime_error(std::string("half a minute passed without ") + what);
        driver.Frame();
    }
}

void StartRun(Driver& driver, const std::vector<std::string>& words)
{
    GameManager& manager = Manager(driver);
    // The manager exists before loading is over, so its mere presence isn't enough to begin a
    // match.
    WaitUntil(driver, "the menu", [&] { return !GameManager::IsLoading() && manager.State() == GameState::Inactive; });

    DeckAssetPtr deck = Decks::All().empty() ? nullptr : Decks::All().front();
    // The words may come in any order. A difficulty leaves the deck alone, so "start hard" takes
    // the first deck; any other word replaces the deck, and one that matches nothing leaves null,
    // which throws below unless a later word finds a deck.
    for (const std::string& word : words) {
        constexpr const char* kDifficulties[] = {"easy", "medium", "hard"};
        const auto difficulty = std::find(std::begin(kDifficulties), std::end(kDifficulties), word);
        if (difficulty != std::end(kDifficulties)) {
            // The place in the list becomes the enum's value, "hard" being 2, so the list must
            // keep the order of IDeck::Difficulty.
            manager.SetDifficulty(IDeck::Difficulty(difficulty - std::begin(kDifficulties)));
        } else {
            // "FirstLitter" is enough for "Deck.01.FirstLitter".
            deck = nullptr;
            // The dot in front makes the last part match only as a whole: "FirstLitter" is found,
            // "Litter" is not. If several decks match, the last one counts.
            for (const DeckAssetPtr& one : Decks::All())
                if (one->ID() == word || one->ID().ends_with("." + word))
                    deck = one;
        }
    }
    if (!deck)
        throw std::runtime_error("there is no such deck");
    manager.NewMatchWithDeck(*deck);
    WaitUntil(driver, "the match", [&] { return manager.Player()->IsActive(); });
}

void ContinueRun(Driver& driver)
{
    GameManager& manager = Manager(driver);
    WaitUntil(driver, "the menu", [&] { return !GameManager::IsLoading() && manager.State() == GameState::Inactive; });
    std::string save;
    // The name comes back through the argument and without its ending, which is why ".json" is put
    // behind it below. The target has to be set before ContinueGame, which takes no argument to
    // tell it what to load.
    if (!GameSnapshot::TryFindLatestAutosave(save))
        throw std::runtime_error("there is no saved run");
    manager.SetTargetSnapshot(save + ".json");
    manager.ContinueGame();
    WaitUntil(driver, "the match", [&] { return manager.Player()->IsActive(); });
}

double Number(const std::string& word)
{
    // std::stod is content with a number at the beginning, so the count of used characters has to
    // cover the whole word: "12px" uses 2 of 4 and is refused. After an exception the count is
    // still 0, which refuses any word but the empty one; that one needs its own test.
    std::size_t used = 0;
    double number = 0;
    try {
        number = std::stod(word, &used);
    } catch (const std::exception&) {
    }
    if (word.empty() || used != word.size())
        throw std::runtime_error("\"" + word + "\" is no number");
    return number;
}

/// Drags a card of the hand to that place, as a finger does it: up out of the hand, then sideways.
void TakeCard(Driver& driver, const std::vector<std::string>& words)
{
    const auto& hand = Manager(driver).Player()->Hand();
    // Cards count from 0, and a fraction is cut off. Without words the index is -1, so the range
    // check below also answers for a missing number.
    const double index = words.empty() ? -1 : Number(words[0]);
    if (index < 0 || index >= double(hand.size()) || !hand[std::size_t(index)])
        throw std::runtime_error("there is no such card in the hand");
    // A card that others lie on can still be touched at its left edge.
    const engine::Vector2 card = driver.ToCanvas(hand[std::size_t(index)]->Object().Position());
    // Lower on the canvas means a greater y. The limit of 1040 keeps the finger 40 units above the
    // lower edge of 1080, even when the card's middle lies deeper.
    const engine::Vector2 from{card.x - 70, std::min(card.y, 1040.0f)};
    const engine::Vector2 to{words.size() > 1 ? float(Number(words[1])) : 960,
                             words.size() > 2 ? float(Number(words[2])) : 600};
    constexpr int kFrames = 18;
    driver.Touch(from);
    // The height runs ahead and the sideways way starts slowly. At step 6 of 18 the share is 1/3:
    // half of the height is done, but only 1/9 of the width. At step 12 the height is reached with
    // 4/9 of the width, and step 18 ends exactly at the target. The finger stays down afterwards,
    // so that PlayCard or a later command can go on with it.
    for (int i = 1; i <= kFrames; ++i) {
        const float share = float(i) / kFrames;
        driver.Move(
            {from.x + (to.x - from.x) * share * share, from.y + (to.y - from.y) * std::min(1.0f, share * 1.5f)});
    }
}

void PlayCard(Driver& driver, const std::vector<std::string>& words)
{
    TakeCard(driver, words);
    driver.Wait(0.3);  // a finger that aims: the dog falls straight down
    driver.Release();
}

void HoldTag(Driver& driver, const std::vector<std::string>& words)
{
    const auto& collar = Manager(driver).Player()->tagHolder;
    if (!collar)
        throw std::runtime_error("no run has begun");
    // The script's line was split into words, and names may contain spaces, so they are joined
    // again before the lookup. The lookup knows components of other families too, hence the test
    // for "DogTag".
    const std::string name = fmt::format("{}", fmt::join(words, " "));
    const CardComponentData* tag = Constants::GetComponent(name);
    if (!tag || tag->family != "DogTag")
        throw std::runtime_error("there is no tag \"" + name + "\"");
    collar->AddCardToHand(CardData::ForTag(*tag));
}

/// "Dog-xQ:Extra Good,Barky" as a record.
CardDataPtr ReadCard(const std::string& text)
{
    // For "Dog-xQ:Extra Good,Barky" the colon is at 6 and the key is what stands before it. The
    // loop treats the colon like a comma: from 6 to the comma at 17 it takes 17 - 6 - 1 = 10
    // characters, "Extra Good", and then the rest, "Barky". Without a colon the key is the whole
    // text and the loop doesn't run. A colon with nothing behind it gives one empty keyword.
    const std::size_t colon = text.find(':');
    const std::string key = text.substr(0, colon);
    std::vector<std::string> keywords;
    for (std::size_t start = colon; start != std::string::npos;) {
        const std::size_t end = text.find(',', start + 1);
        keywords.push_back(text.substr(start + 1, end == std::string::npos ? end : end - start - 1));
        start = end;
    }
    return std::make_shared<CardData>(Tamsel::Identifier::RandomInt(), "", key, keywords);
}

/// Of a card that is in one of the game's decks, the key is enough.
CardDataPtr FindCard(const std::vector<std::string>& words)
{
    CardDataPtr card = ReadCard(fmt::format("{}", fmt::join(words, " ")));
    // Only a bare key that stands for no size is looked up. With keywords the record is taken as
    // it was written, and the decks aren't asked.
    if (Constants::PrefabToSize(card->BaseDogPrefab()) == -1 && card->Behaviours().empty()) {
        CardDataPtr known;
        for (const char* deck :
             {"Deck.01.FirstLitter", "Decks/Trainers", "Disciplines/First", "Disciplines/Second", "Disciplines/Third"}) {
            const DeckAssetPtr cards = engine::Assets::LoadNow<DeckAsset>(deck);
            for (const CardDataPtr& one : cards->Cards().Items())
                if (one->BaseDogPrefab() == card->BaseDogPrefab())
                    known = one;
        }
        if (!known)
            throw std::runtime_error("there is no card \"" + card->BaseDogPrefab() + "\"");
        // The deck's own record must stay as it is, so a copy goes into the run. The copy takes
        // over the fresh number that ReadCard drew, instead of sharing the number of the record in
        // the deck.
        const int id = card->IDName();
        card = known->Copy();
        card->SetIDName(id);
    }
    return card;
}

// The holder of the cards is there only once a run has begun, so the commands that change piles
// get it here and share the error.
PlayerCardsHand& Hand(Driver& driver)
{
    const Player& player = *Manager(driver).Player();
    if (!player.cardHolder)
        throw std::runtime_error("no run has begun");
    return *player.cardHolder;
}

void GiveCard(Driver& driver, const std::vector<std::string>& words)
{
    Hand(driver).AddCardToHand(FindCard(words));
}

/// Into the draw pile. Without a card, all that aren't in the hand leave the run.
void FillDeck(Driver& driver, const std::vector<std::string>& words)
{
    PlayerCardsHand& hand = Hand(driver);
    if (!words.empty())
        return hand.AddCardToDraw(FindCard(words));
    // Each pile is copied before the loop, because removing a card from play changes the very list
    // that would be walked through.
    for (const auto* pile : {&hand.DrawPile, &hand.DiscardPile})
        for (const CardDataPtr& card : std::vector(*pile))
            hand.RemoveCardFromPlay(card);
}

/// An empty name lets the shop choose again.
void OfferTag(Driver& driver, const std::vector<std::string>& words)
{
    const std::string name = fmt::format("{}", fmt::join(words, " "));
    const CardComponentData* known = name.empty() ? nullptr : Constants::GetComponent(name);
    if (!name.empty() && !known)
        throw std::runtime_error("there is no tag \"" + name + "\"");
    // The tag's unlock group, if it has one, is added to the player's unlocks before the tag is
    // asked for. Tags without a group need nothing.
    if (known)
        for (const DogTag* tag : Constants::GetAllOfType<DogTag>())
            if (const IUnlockableGroup* group =
                    tag->ID() == known->id ? IUnlockableGroup::TryGetUnlockGroup(*tag) : nullptr)
                Manager(driver).settings->AddUnlock(group->UnlockID());
    SharedVariables::Text("DebugMakeTagAppear") = known ? known->id : "";
}

void Award(Driver& driver, const std::vector<std::string>& words)
{
    GameManager& manager = Manager(driver);
    if (words.size() != 2 || (words[0] != "points" && words[0] != "money"))
        throw std::runtime_error("points or money, and how many");
    // Fractions are cut towards zero, so 2.9 gives 2. A negative number is passed on as it is.
    const int amount = int(Number(words[1]));
    words[0] == "points" ? manager.GivePoints(amount) : manager.GiveMoney(amount);
}

/// The last two words are the place; what comes before is "Dog-xQ:Extra Good,Barky".
void Spawn(Driver& driver, const std::vector<std::string>& words)
{
    if (words.size() < 3)
        throw std::runtime_error("a body and its place are missing");
    // The place goes to the game unconverted, unlike the canvas places of TakeCard. "Dog-xQ:Extra
    // Good,Barky 3 2" arrives as four words: the last two are the place, and the loop below joins
    // words 0 and 1 into the text again. The check for three words keeps the indices from running
    // below zero.
    const engine::Vector3 place{float(Number(words[words.size() - 2])), float(Number(words.back())), 0};
    std::string text = words[0];
    for (std::size_t i = 1; i + 2 < words.size(); ++i)
        text += " " + words[i];
    const CardDataPtr record = ReadCard(text);
    if (!Spawning::SpawnEntity(record, &Manager(driver), place))
        throw std::runtime_error("nothing came of \"" + text + "\"");
}

/// "petshop", "dogwash", "reward" or "discipline"; behind the last one perhaps the one to deal.
void OpenShop(Driver& driver, const std::vector<std::string>& words)
{
    // The place in this list becomes the ShopType, "dogwash" being 1, so the order must follow the
    // enum and not the comment above.
    constexpr const char* kKinds[] = {"petshop", "dogwash", "discipline", "reward"};
    const auto kind = words.empty() ? std::end(kKinds) : std::find(std::begin(kKinds), std::end(kKinds), words[0]);
    if (kind == std::end(kKinds))
        throw std::runtime_error("there is no such shop");
    const auto opening = Manager(driver).LoadShop(ShopType(kind - std::begin(kKinds)));
    // A tip that shows up ends the wait too, and then there may be no current shop yet. In that
    // case the cast below gives null and the command ends quietly, even if a discipline was named.
    WaitUntil(driver, "the shop", [&] {
        return GuideManager::ActiveGuideEvent() || (opening.IsDone() && GameEvents::ActiveShop.Current());
    });
    auto* popup = dynamic_cast<DisciplinePopup*>(GameEvents::ActiveShop.Current().Get());
    if (words.size() < 2 || !popup)
        return;
    // The popup's deck is exchanged for the one with all disciplines, so that one can be dealt
    // that the popup's own deck lacks. The exchange stays, also when the name isn't found.
    popup->BaseDeckAsset = engine::Assets::LoadNow<DeckAsset>("Disciplines/All");
    for (const CardDataPtr& discipline : popup->BaseDeckAsset->Cards().Items())
        if (discipline->BaseDogPrefab() == words[1])
            return popup->Deal({discipline});
    throw std::runtime_error("there is no discipline \"" + words[1] + "\"");
}

JsonValue Describe(const YardEntity& entity)
{
    JsonValue body = JsonValue::Object();
    const SceneObject& object = entity.Object();
    // Three decimals, reckoned as double so that the printed number stays short: 1.23456 becomes
    // 1235 / 1000 = 1.235.
    const auto rounded = [](float value) { return std::round(double(value) * 1000) / 1000; };
    body.Add("id", object.Id());
    body.Add("key", entity.EntityData() ? entity.EntityData()->BaseDogPrefab() : "");
    body.Add("size", entity.Size());
    JsonValue& traits = body.Add("traits", JsonValue::List());
    if (entity.EntityData())
        for (const std::string& keyword : entity.EntityData()->Behaviours())
            traits.Add(keyword);
    body.Add("x", rounded(object.Position().x));
    body.Add("y", rounded(object.Position().y));
    body.Add("angle", rounded(object.Angle()));
    body.Add("grounded", entity.IsGrounded());
    return body;
}

/// How many voices of each sound are heard.
JsonValue CountSounds(const Sonwick::AudioManager& audio)
{
    // A map, so that the names are printed in the same order every time, whichever voice began
    // first.
    std::map<std::string, int> counts;
    for (const Sonwick::AudioSourceController* voice : audio.Pool().ActuallyPlayingControllers())
        if (voice->IsPlaying())
            ++counts[voice->Cue()->Name()];
    JsonValue sounds = JsonValue::Object();
    for (const auto& [name, count] : counts)
        sounds.Add(name, count);
    return sounds;
}

JsonValue Describe(const CardData& card)
{
    JsonValue record = JsonValue::Object();
    record.Add("key", card.BaseDogPrefab());
    JsonValue& keywords = record.Add("keywords", JsonValue::List());
    for (const std::string& keyword : card.Behaviours())
        keywords.Add(keyword);
    return record;
}

/// Empty for one that flies, or that is gone.
const char* PileOf(const Player& player, const CardDataPtr& card)
{
    // Compares the pointers and not the contents, so two cards with the same key and keywords are
    // told apart. The entries of a hand can be null and are passed over.
    const auto shows = [&](const Ref<Card>& held) { return held && held->Data() == card; };
    return std::ranges::any_of(player.Hand(), shows)        ? "hand"
           : std::ranges::count(player.Draw(), card) > 0    ? "draw"
           : std::ranges::count(player.Discard(), card) > 0 ? "discard"
                                                            : "";
}

void DescribeShop(JsonValue& state)
{
    // "offers" is there even without a shop, as an empty list, while "tagOffers" appears only in a
    // pet shop that has a tag shop. Cards that are switched off count as not on offer, and only
    // the pet shop adds prices to its cards.
    const Ref<Shop>& shop = GameEvents::ActiveShop.Current();
    const auto* pets = dynamic_cast<const CardShop*>(shop.Get());
    state.Add("shop", pets ? "petshop" : shop ? shop->ID() : "");
    if (const TagShop* tags = pets ? pets->TagShop() : nullptr) {
        JsonValue& tagOffers = state.Add("tagOffers", JsonValue::List());
        for (const Ref<Card>& card : tags->cardsInHand) {
            if (!card || !card->IsEnabled())
                continue;
            JsonValue offer = JsonValue::Object();
            offer.Add("id", card->Data()->BaseComponent());
            offer.Add("price", tags->CalculateTagPrice(*card));
            tagOffers.Add(std::move(offer));
        }
    }
    JsonValue& offers = state.Add("offers", JsonValue::List());
    if (!shop)
        return;
    for (const Ref<Card>& card : shop->cardsInHand) {
        if (!card || !card->IsEnabled())
            continue;
        JsonValue offer = Describe(*card->Data());
        if (pets)
            offer.Add("price", pets->CalculateCardPrice(*card));
        offers.Add(std::move(offer));
    }
}

// A state is a set of flags, so more than one name can come out.
JsonValue Names(GameState state)
{
    JsonValue names = JsonValue::List();
    const std::pair<GameState, const char*> kNames[] = {{GameState::Inactive, "Inactive"},
                                                        {GameState::Active, "Active"},
                                                        {GameState::Jostling, "Jostling"},
                                                        {GameState::InShop, "InShop"},
                                                        {GameState::GameOver, "GameOver"}};
    for (const auto& [flag, name] : kNames)
        if (Has(state, flag))
            names.Add(name);
    return names;
}

}  // namespace

// The commands hold the driver by reference, which works because the driver itself keeps them. A
// name that is added twice keeps the later command.
void AddGameCommands(Driver& driver)
{
    driver.Add("start", [&driver](const std::vector<std::string>& words) { StartRun(driver, words); });
    driver.Add("debug", [&driver](const std::vector<std::string>& words) {
        Manager(driver);
        if (words.empty())
            throw std::runtime_error("a command is missing");
        // The first word is the menu's command and the others become one argument, joined by
        // spaces. With a single word the argument is empty.
        DebugMenu::Run(words[0], fmt::format("{}", fmt::join(words.begin() + 1, words.end(), " ")));
    });
    driver.Add("combos", [&driver](const std::vector<std::string>& words) {
        Manager(driver);
        if (words.size() != 1)
            throw std::runtime_error("one deck file");
        AuthoringTools::ExportAllCombos(engine::Files::Read(words[0]));
    });
    driver.Add("tips", [&driver](const std::vector<std::string>& words) {
        Manager(driver);
        // Only the single word "on" switches the tips on; anything else, also no word at all,
        // switches them off.
        Constants::Prototype::GuideEnabled = words == std::vector<std::string>{"on"};
    });
    driver.Add("continue", [&driver](const std::vector<std::string>&) { ContinueRun(driver); });
    driver.Add("leave", [&driver](const std::vector<std::string>&) { Manager(driver).ExitMatch(); });
    driver.Add("restart", [&driver](const std::vector<std::string>&) {
        Manager(driver);
        GameEvents::OnMatchRestartRequested.Raise();
    });

    driver.Add("take", [&driver](const std::vector<std::string>& words) { TakeCard(driver, words); });
    driver.Add("play", [&driver](const std::vector<std::string>& words) { PlayCard(driver, words); });
    driver.Add("spawn", [&driver](const std::vector<std::string>& words) { Spawn(driver, words); });
    driver.Add("tag", [&driver](const std::vector<std::string>& words) { HoldTag(driver, words); });
    driver.Add("dogs", [&driver](const std::vector<std::string>&) {
        Manager(driver);
        WaitUntil(driver, "the menu", [] { return !GameManager::IsLoading(); });
        // Changes the lists of the loaded decks in place, and no command here puts the removed
        // records back.
        for (const DeckAssetPtr& deck : Decks::All())
            std::erase_if(deck->Cards().Items(), [](const CardDataPtr& card) { return !card->IsRealDog(); });
    });
    driver.Add("card", [&driver](const std::vector<std::string>& words) { GiveCard(driver, words); });
    driver.Add("deck", [&driver](const std::vector<std::string>& words) { FillDeck(driver, words); });
    driver.Add("offer", [&driver](const std::vector<std::string>& words) { OfferTag(driver, words); });
    driver.Add("shop", [&driver](const std::vector<std::string>& words) { OpenShop(driver, words); });
    driver.Add("award", [&driver](const std::vector<std::string>& words) { Award(driver, words); });
    driver.Add("challenge", [&driver](const std::vector<std::string>& words) {
        Manager(driver);
        // The count of words is tested inside, so a missing or surplus word simply matches nothing
        // and ends in the same error, and words[0] is never read from an empty list. The garden
        // command does it the same way.
        const auto known = [&](const CardDataPtr& card) { return words.size() == 1 && card->ID() == words[0]; };
        ChallengeManager* challenges = ChallengeManager::Instance();
        if (!challenges || std::ranges::none_of(challenges->ChallengeDeckAsset->Cards().Items(), known))
            throw std::runtime_error("there is no such challenge, or no match");
        challenges->PlayChallenge(words[0]);
    });
    driver.Add("effects", [&driver](const std::vector<std::string>& words) {
        Manager(driver);
        if (words.size() != 1 || (words[0] != "on" && words[0] != "off"))
            throw std::runtime_error("effects are on or off");
        Settings::Instance()->vfxEnabled = words[0] == "on";
    });

    driver.Add("garden", [&driver](const std::vector<std::string>& words) {
        Manager(driver);
        // The start-up brings the player's own choice.
        WaitUntil(driver, "the game", [] { return !GameManager::IsLoading(); });
        auto& palette = EnvironmentIndexVariable::Palette();
        const auto theme = std::ranges::find_if(palette.environments, [&](const auto& environment) {
            return words.size() == 1 && environment->Name() == words[0];
        });
        if (theme == palette.environments.end())
            throw std::runtime_error("there is no such garden");
        // The palette is set by position, so the distance from its beginning is the value: the
        // third garden is 2.
        palette.SetValue(int(theme - palette.environments.begin()));
    });

    driver.Add("random", [&driver](const std::vector<std::string>& words) {
        // The player draws from the driver's seed, so its choices hang on the script's run and not
        // on the clock. Without a number it plays for 60.
        RandomPlayer(driver, driver.Seed()).Play(words.empty() ? 60 : Number(words[0]));
    });

    driver.Add("volume", [&driver](const std::vector<std::string>& words) {
        Manager(driver);
        if (words.size() != 2 || (words[0] != "music" && words[0] != "sounds"))
            throw std::runtime_error("music or sounds, and their volume from 0 to 1");
        // Must stay a reference: the assignment below has to reach the setting itself and not a
        // copy.
        auto& volume = words[0] == "music" ? Settings::Instance()->musicVolume : Settings::Instance()->sfxVolume;
        volume = float(Number(words[1]));
    });

    // Goes straight to the instance and not through Manager, because asking for the state mustn't
    // open the game or run frames. Before the game is open this part adds nothing. Each list is
    // filled through its reference before the next value is added to the state.
    driver.AddState([](JsonValue& state) {
        const GameManager* manager = GameManager::Instance();
        if (!manager)
            return;
        Player& player = *manager->Player();
        state.Add("state", Names(player.State()));
        state.Add("paused", manager->IsPaused());
        state.Add("score", player.Score());
        state.Add("goal", player.CurrentGoal());
        state.Add("money", player.Money());
        state.Add("handsLeft", player.HandsPerGoal - player.HandsPlayed());
        state.Add("total", SharedVariables::Int("totalPlayerScore").Get());
        JsonValue& hand = state.Add("hand", JsonValue::List());
        // Outside a run there is no holder: the hand is then an empty list and the two counts
        // further down are 0, so a script finds the same names at any time.
        if (player.cardHolder)
            for (const Ref<Card>& card : player.Hand())
                if (card)
                    hand.Add(card->Data()->BaseDogPrefab());
        JsonValue& tags = state.Add("tags", JsonValue::List());
        for (const Ref<Card>& card : player.TagCards())
            if (card)
                tags.Add(card->Data()->BaseComponent());
        state.Add("rule", player.DeckBehaviour ? player.DeckBehaviour->Filename() : std::string());
        JsonValue& challenges = state.Add("challenges", JsonValue::List());
        // Challenges are entities of the yard as well. They are told here with the cards they have
        // left, and the list of the yard below leaves them out so that none is told twice.
        for (const Challenge* challenge : YardEntity::GetEntityComponents<Challenge>()) {
            JsonValue& entry = challenges.Add(JsonValue::Object());
            entry.Add("id", challenge->ID());
            entry.Add("left", challenge->CardsLeft());
        }
        DescribeShop(state);
        JsonValue& deck = state.Add("deck", JsonValue::List());
        // Every card of the run's deck, wherever it is; an empty "pile" means that it is in none
        // of the three.
        if (player.deckAsset)
            for (const CardDataPtr& card : player.Deck())
                deck.Add(Describe(*card)).Add("pile", PileOf(player, card));
        state.Add("draw", player.cardHolder ? player.DrawCount() : 0);
        state.Add("discard", player.cardHolder ? player.DiscardCount() : 0);
        JsonValue& yard = state.Add("yard", JsonValue::List());
        for (const Ref<YardEntity>& entity : YardEntity::ActiveEntities())
            if (entity && !dynamic_cast<const Challenge*>(entity.Get()))
                yard.Add(Describe(*entity));
        JsonValue& panels = state.Add("panels", JsonValue::List());
        for (const Ref<UIPanel>& panel : UIPanel::ActivePanelStack())
            if (panel)
                panels.Add(panel->ID());
        // Without an audio manager "sounds" is missing altogether, whereas "music" is always there
        // and empty when no song plays.
        if (const auto* audio = Sonwick::AudioManager::Instance())
            state.Add("sounds", CountSounds(*audio));
        const auto* music = Sonwick::MusicManager::Instance();
        const bool plays = music && music->MusicIsPlaying() && music->SongPlaying();
        state.Add("music", plays ? music->SongPlaying()->Address() : std::string());
        const GuideEvent* tip = GuideManager::ActiveGuideEvent();
        const Ref<GuideManager>& guide = Instance().GuideManager;
        // The name belongs to the scene object, which only a Component has. Without a target, or
        // with one of another kind, the cast gives null and the focus is empty.
        const auto* focus = dynamic_cast<const Component*>(InputManager::Instance()->InputTarget());
        state.Add("focus", focus ? focus->Object().Name() : std::string());
        state.Add("tip", tip ? tip->id : std::string());
        state.Add("tipLine", guide ? guide->ShownLine() : std::string());
        JsonValue& locks = state.Add("locks", JsonValue::Object());
        // Only names with a count other than 0 are written, so a missing name means that nothing
        // holds that lock.
        for (const char* name : {"gameplay", "deck", "physics", "ui", "settings"})
            if (const int count = IRaycaster::CountLocks(name))
                locks.Add(name, count);
    });
}
