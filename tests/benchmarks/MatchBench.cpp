#include <box2d/box2d.h>
#include <fmt/core.h>
#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <functional>
#include <memory>
#include <stdexcept>
#include <thread>
#include <vector>

#include "BareYard.h"
#include "Bench.h"
#include "audio/AudioPlayHelper.h"
#include "audio/assets/SoundCue.h"
#include "engine/app/Runtime.h"
#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/System.h"
#include "engine/draw/GraphicsDevice.h"
#include "engine/draw/Picture.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Texture.h"
#include "engine/physics/PhysicsSystem.h"
#include "engine/physics/Rigidbody.h"
#include "engine/sound/SoundClip.h"
#include "engine/view/Camera.h"
#include "engine/view/Screen.h"
#include "foundation/chance/Identifier.h"
#include "foundation/files/Platform.h"
#include "game/Game.h"
#include "game/cards/Card.h"
#include "game/cards/PlayerCardsHand.h"
#include "game/cards/TagHand.h"
#include "game/catalogue/CardData.h"
#include "game/catalogue/ComponentRegistry.h"
#include "game/catalogue/Constants.h"
#include "game/catalogue/DeckAsset.h"
#include "game/catalogue/Selection.h"
#include "game/common/Settings.h"
#include "game/interface/TransitionManager.h"
#include "game/run/GameManager.h"
#include "game/screens/garden/EnvironmentData.h"
#include "game/screens/garden/EnvironmentIndexVariable.h"
#include "game/screens/glossary/GlossaryPanel.h"
#include "game/shops/DeckPeekManager.h"
#include "game/unlocks/Decks.h"
#include "game/yard/MergeEvent.h"
#include "game/yard/Spawning.h"
#include "game/yard/YardEntity.h"
#include "game/yard/overflow/DogOverflowingZone.h"
#include "look/effects/ParticleSpawner.h"

using namespace Scrumble;

namespace {

constexpr int kDogs = 150, kCards = 40;
constexpr double kStep = 0.02;

/// The real game, without window and speaker, as a new player sees it.
class Game {
public:
    explicit Game(bool hasDevice)
    {
        engine::Log::SetEcho(false);
        folder_ = std::filesystem::temp_directory_path() / ("scrumble-bench-" + std::to_string(::getpid()));
        engine::Files::SetPersistentFolder(folder_.string());
        engine::System::SetLanguage("en");
        if (hasDevice)
            device_ = engine::GraphicsDevice::CreateOffscreen();
        runtime_ = std::make_unique<engine::Runtime>();
        engine::Sparkle::Seed(1);
        Tamsel::Identifier::SetSeed(1);
        Begin(*runtime_);
        Constants::Prototype::GuideEnabled = false;  // its tips would wait for the player
    }
    ~Game()
    {
        runtime_.reset();
        device_.reset();
        engine::Files::SetPersistentFolder({});
        std::filesystem::remove_all(folder_);
        engine::Log::SetEcho(true);
    }

    engine::Runtime& Engine() { return *runtime_; }
    void WaitFor(const std::function<bool()>& isSo)
    {
        for (int frames = 0; !isSo(); ++frames) {
            if (frames > 60 * 60)
                throw std::runtime_error("The game doesn't go on");
            runtime_->Frame(1.0 / 60);
        }
    }
    /// Lets all pictures arrive that are on their way.
    void Settle()
    {
        for (int quiet = 0; quiet < 60; ++quiet) {
            runtime_->Frame(1.0 / 60);
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
            if (runtime_->view->IsIncomplete())
                quiet = 0;
        }
    }
    void OpenMenu()
    {
        WaitFor([] {
            return GameManager::Instance() && !GameManager::IsLoading() &&
                   GameManager::Instance()->State() == GameState::Inactive;
        });
    }
    void StartMatch()
    {
        GameManager::Instance()->NewMatchWithDeck(*Decks::All().at(0));
        WaitFor([] {
            const Player& player = *GameManager::Instance()->Player();
            return player.IsActive() && player.HandCount() > 0;
        });
    }

private:
    std::filesystem::path folder_;
    std::unique_ptr<engine::GraphicsDevice> device_;
    std::unique_ptr<engine::Runtime> runtime_;
};

/// Files are read and written beside the game, as when it is played.
struct FilesAsPlayed {
    FilesAsPlayed() { Set(true); }
    ~FilesAsPlayed() { Set(false); }
    static void Set(bool on)
    {
        engine::Texture::ReadInBackground(on);
        engine::SoundClip::LoadInBackground(on);
        Tamsel::Platform::IAtomicSavingPlatform::SaveInBackground(on);
    }
};

/// Drags the first card of the hand over the yard and lets go.
void PlayCard(Game& game, const std::function<void()>& frame)
{
    game.WaitFor([] { return !TransitionManager::TransitionActive(); });
    const Player& player = *GameManager::Instance()->Player();
    const int cards = player.HandCount();
    // Others may lie on it, but not on its left edge.
    const engine::Vector3 edge = player.Hand().front()->Object().Position() - engine::Vector3{0.7f, 0, 0};
    const engine::Vector2 from = engine::Camera::Main()->WorldToScreen(edge);
    const engine::Vector2 to = engine::Screen::Size() * engine::Vector2{0.5f, 0.45f};
    const auto touch = [&](engine::InputEvent::Kind kind, float share) {
        game.Engine().devices.Push(engine::InputEvent::Touch(kind, 1, from + (to - from) * share));
        frame();
    };
    touch(engine::InputEvent::Kind::TouchBegan, 0);
    for (int i = 1; i <= 36; ++i)
        touch(engine::InputEvent::Kind::TouchMoved, std::min(float(i) / 18, 1.0f));
    touch(engine::InputEvent::Kind::TouchEnded, 1);
    for (int i = 0; i < 90; ++i)
        frame();
    if (player.HandCount() >= cards)
        throw std::runtime_error("The card wasn't played");
}

double Median(std::vector<double> values)
{
    std::ranges::nth_element(values, values.begin() + std::ptrdiff_t(values.size() / 2));
    return values[values.size() / 2];
}

/// A yard full of small dogs that never merge, which leaves their number as it is. Aces only, unless told otherwise.
std::vector<engine::Ref<engine::Rigidbody>> FillYard(int sizes = 1)
{
    DogOverflowingZone::SetOverflowDisabled(true);
    std::vector<engine::Ref<engine::Rigidbody>> bodies;
    for (int i = 0; i < kDogs; ++i) {
        // Apart from each other: who begins inside another dog may stay there, and neither ever lies still.
        const engine::Vector3 place{float(i % 12) * 0.78f - 4.3f, float(i / 12) * 0.78f - 2.6f, 0};
        YardEntity* dog =
            Spawning::SpawnEntity(std::make_shared<CardData>(1, "", "Dog-x" + std::to_string(i % sizes + 1)), place);
        dog->CollideOverride = true;
        bodies.push_back(dog->Body());
    }
    return bodies;
}

/// A hand that goes far beyond its end. With counters, buttons and backdrop there are more than 60 other elements.
void FillHand()
{
    PlayerCardsHand& hand = *GameManager::Instance()->Player()->cardHolder;
    for (int size = 1; hand.HandCount() < kCards; size = size % 9 + 1)
        hand.HorizontalCardHolder::AddCardToHand(std::make_shared<CardData>(1, "", "Dog-x" + std::to_string(size)));
}

}  // namespace

void MeasureBoot()
{
    const FilesAsPlayed files;
    std::unique_ptr<Game> game;
    const double boot = Measure([&] {
        game = std::make_unique<Game>(true);
        game->WaitFor([&] { return game->Engine().view->GetRenderer().LastFrame().items > 0; });
        game->Engine().view->Capture();
    });
    Figure("boot_s", boot, "s");

    // The frames from here on only pass the time of transitions; drawing them is left out.
    engine::View& view = *game->Engine().view;
    view.enabled = false;
    game->OpenMenu();
    // Pictures that have been read wait in memory until they are drawn.
    view.enabled = true;
    game->Settle();
    Figure("menu_heap_mb", double(HeapBytes()) / 1e6, "MB");
    view.enabled = false;
    const double load = Measure([&] {
        game->StartMatch();
        view.enabled = true;
        view.DrawFrame();
        view.Capture();
    });
    Figure("match_load_s", load, "s");
    game->Settle();
    Figure("match_textures_mb", double(engine::Texture::DriverMemory()) / 1e6, "MB");
    PlayCard(*game, [&] { game->Engine().Frame(1.0 / 60); });
    game->Settle();
    Figure("dog_textures_mb", double(engine::Texture::DriverMemory()) / 1e6, "MB");
    Figure("match_heap_mb", double(HeapBytes()) / 1e6, "MB");
}

/// Whatever is seen for the first time: the first card, and dogs of each size that merge, plain and Royal, in both
/// packs. The usual frame is the median of the same ones. Only the game's own thread counts, with what the driver does
/// within its calls, not what it draws on others. Of several runs the calmest is told, since whatever else the machine
/// does only makes a worst frame worse.
void MeasureFirsts()
{
    constexpr int kRuns = 3;
    const FilesAsPlayed files;
    engine::Screen::SetSize(1280, 720);
    for (const bool isSecond : {false, true}) {
        double worst = 1e9, usual = 0;
        int merges = 0;
        for (int run = 0; run < kRuns; ++run) {
            Game game(true);
            game.OpenMenu();
            Settings::Instance()->local.SelectedDogGroup = isSecond;
            Player& player = *GameManager::Instance()->Player();
            player.UpdateEntityGroup();
            game.StartMatch();
            player.Stats().totalGoalsFinished = 1000;  // a goal that is reached would stop the yard
            game.Settle();
            DogOverflowingZone::SetOverflowDisabled(true);

            std::vector<double> frames;
            const auto frame = [&] {
                const double began = WorkDone();
                game.Engine().Frame(1.0 / 60);
                frames.push_back(WorkDone() - began);
            };
            PlayCard(game, frame);
            merges = 0;
            engine::Subscription counting = GameEvents::OnMerge.Add([&](const MergeEventPtr&) { ++merges; });
            // Two Queens would make a King, who ends the run.
            for (int size = Constants::ACE_SIZE; size < Constants::KING_SIZE - 1; ++size)
                for (const std::vector<std::string>& traits : {std::vector<std::string>{}, {"Royal"}}) {
                    // Those before them would lie in between.
                    for (const auto& dog : std::vector(YardEntity::AllEntities()))
                        YardEntity::DestroyYardEntity(dog.Get());
                    const int before = merges;
                    for (const float y : {-1.0f, 2.0f})  // one falls onto the other
                        Spawning::SpawnEntity(CardData::ForDog(size, traits), {0, y, 0});
                    for (int i = 0; i < 120 && merges == before; ++i)
                        frame();
                    if (merges == before)
                        throw std::runtime_error(fmt::format("Two dogs of size {} didn't merge", size));
                    for (int i = 0; i < 15; ++i)
                        frame();
                }
            if (const double most = std::ranges::max(frames); most / Median(frames) < worst) {
                worst = most / Median(frames);
                usual = Median(frames);
            }
        }
        Figure(isSecond ? "first_seen_group2_ratio" : "first_seen_ratio", worst,
               fmt::format("times a usual frame of {:.2g} ms, over {} merges", usual * 1000, merges));
    }
    engine::Screen::SetSize(1920, 1080);
}

void MeasureDrawing()
{
    Game game(false);
    game.OpenMenu();
    game.StartMatch();
    const auto dogs = FillYard(5);
    game.Engine().Advance(3);
    const auto calls = [&] {
        game.Engine().Frame(1.0 / 60);
        return game.Engine().view->GetRenderer().LastFrame().calls;
    };
    const int full = calls();
    for (const auto& dog : dogs)
        dog->Object().SetActive(false);
    Figure("dogs_draw_calls", full - calls(), "for 150 dogs of five sizes");
}

void MeasureGarden()
{
    Game game(false);
    game.OpenMenu();
    game.StartMatch();
    const auto dogs = FillYard();
    auto& palette = EnvironmentIndexVariable::Palette();
    palette.SetValue(int(std::ranges::find(palette.environments, "Snow", [](const auto& e) { return e->Name(); }) -
                         palette.environments.begin()));
    game.Engine().Advance(14);  // as much snow as there will be
    SceneObject& snow = game.Engine().world.Find<Tamsel::ParticleSpawner>()->Object();
    // It comes and goes every few frames, so that both kinds of frames see the same heap and the same machine.
    constexpr int kFrames = 2400, kTurn = 10;
    std::vector<double> sunny, snowy;
    for (int frame = 0; frame < kFrames; ++frame) {
        if (frame % 100 == 0)
            for (int i = 0; i < kDogs; ++i)
                dogs[std::size_t(i)]->SetVelocity({float(i * 7 % 11 - 5) * 0.6f, 4 + float(i % 4)});
        const bool snows = frame / kTurn % 2;
        if (frame % kTurn == 0)
            snow.SetActive(snows);
        const double began = WorkDone();
        game.Engine().Frame(1.0 / 60);
        if (frame % kTurn > 1)
            (snows ? snowy : sunny).push_back(WorkDone() - began);
    }
    Figure("frame_snow_ratio", Median(snowy) / Median(sunny), "times");
}

void MeasureMatch()
{
    Game game(false);
    game.OpenMenu();
    game.StartMatch();
    engine::World& world = game.Engine().world;

    // What lies between these two is the step of a frame, of which each frame here has one.
    double stepsBegan = 0, stepsEnded = 0;
    world.AddSystem(engine::Phase::Devices, [&] { stepsBegan = WorkDone(); });
    world.AddSystem(engine::Phase::Payout, [&] { stepsEnded = WorkDone(); });

    const auto dogs = FillYard();
    FillHand();
    game.Engine().Advance(2);  // a new dog is set up in its first moments
    b2World bare({0, -9.81f});
    const std::vector<b2Body*> bareDogs = CopyBodies(engine::PhysicsSystem::Get().World().Box(), bare);

    const auto kick = [&] {
        for (int i = 0; i < kDogs; ++i) {
            const engine::Vector2 speed{float(i * 7 % 11 - 5) * 0.6f, 4 + float(i % 4)};
            dogs[std::size_t(i)]->SetVelocity(speed);
            bareDogs[std::size_t(i)]->SetLinearVelocity({speed.x, speed.y});
        }
    };
    double full = 0, alone = 0;
    for (int step = 0; step < 1100; ++step) {
        if (step % 100 == 0)
            kick();
        game.Engine().Frame(kStep);
        const double ended = WorkDone();
        bare.Step(float(kStep), 8, 3);
        if (step >= 100) {  // once warm
            full += stepsEnded - stepsBegan;
            alone += WorkDone() - ended;
        }
    }
    Figure("match_step_ms", full, "ms");
    Figure("match_step_ratio", full / alone, "times");

    std::vector<double> frames, rests;
    for (int frame = 0; frame < 600; ++frame) {
        if (frame % 120 == 0)
            kick();
        const double began = WorkDone();
        game.Engine().Frame(1.0 / 60);
        frames.push_back(WorkDone() - began);
    }
    Figure("frame_cpu_ms", Median(frames) * 1000, "ms");

    game.WaitFor([&] { return std::ranges::none_of(dogs, [](const auto& dog) { return dog->IsAwake(); }); });
    const long before = Allocations();
    for (int frame = 0; frame < 600; ++frame)
        game.Engine().Frame(1.0 / 60);
    Figure("match_idle_allocations", double(Allocations() - before), "in 600 frames");
    for (int step = 0; step < 600; ++step) {
        game.Engine().Frame(kStep);
        rests.push_back(stepsEnded - stepsBegan);
    }
    Figure("match_rest_ms", Median(rests) * 1000, "ms");
}

/// The deck peek, against a yard in which everybody moves.
void MeasurePeek()
{
    Game game(false);
    game.OpenMenu();
    game.StartMatch();
    const auto dogs = FillYard();
    FillHand();
    game.Engine().Advance(2);
    const auto measure = [&](const std::function<void(int)>& prepare) {
        std::vector<double> frames;
        for (int frame = 0; frame < 300; ++frame) {
            prepare(frame);
            const double began = WorkDone();
            game.Engine().Frame(1.0 / 60);
            frames.push_back(WorkDone() - began);
        }
        return Median(frames);
    };
    const double yard = measure([&](int frame) {
        for (int i = 0; frame % 100 == 0 && i < kDogs; ++i)
            dogs[std::size_t(i)]->SetVelocity({float(i * 7 % 11 - 5) * 0.6f, 4 + float(i % 4)});
    });

    // Both piles as full as they get.
    PlayerCardsHand& hand = *GameManager::Instance()->Player()->cardHolder;
    for (std::vector<CardDataPtr>* pile : {&hand.DrawPile, &hand.DiscardPile})
        while (int(pile->size()) < PlayerCardsHand::DECK_MAX)
            pile->push_back(CardData::ForDog(int(pile->size()) % 13 + 1, {"Barky", "Cool"}));
    UIPanel::TogglePanel<DeckPeekManager>();
    game.Engine().Advance(1);
    Figure("peek_frame_ratio", measure([](int) {}) / yard, "times a full yard");
}

/// Its pages are built while the player looks at them already.
void MeasureGlossary()
{
    const FilesAsPlayed files;
    Game game(true);
    game.OpenMenu();
    game.Settle();
    const auto frame = [&] {
        const double began = WorkDone();
        game.Engine().Frame(1.0 / 60);
        const double work = WorkDone() - began;
        std::this_thread::sleep_for(std::chrono::milliseconds(5));  // others read pictures meanwhile
        return work;
    };
    const auto frames = [&] {
        std::vector<double> times(120);
        std::ranges::generate(times, frame);
        return times;
    };
    const auto build = [&] {
        UIPanel::ShowPanel<GlossaryPanel>();
        return std::ranges::max(frames());
    };
    const double first = build();
    UIPanel::ExitActivePanel();
    UIPanel::GetPanel<GlossaryPanel>()->Object().Destroy();
    frame();
    const double again = build();
    const double finished = Median(frames());
    double pages = 0;
    for (int page = 1; page < 4; ++page) {
        UIPanel::GetPanel<GlossaryPanel>()->GoToSubPanel(page);
        pages = std::max(pages, std::ranges::max(frames()));
    }
    Figure("glossary_building_ratio", first / finished, "times a finished page");
    Figure("glossary_again_ratio", again / finished, "times a finished page");
    Figure("glossary_pages_ratio", pages / finished, "times a finished page");
}

/// What a full house of voices adds to a frame. Mixing is left out: it has a thread of its own.
void MeasureSound()
{
    Game game(false);
    game.OpenMenu();
    game.StartMatch();
    const auto dogs = FillYard();
    game.Engine().Advance(3);

    auto* bark = dynamic_cast<Sonwick::ISoundCueProvider*>(Sonwick::AudioPlayHelper::Find("sfx_dog_king_bark_random"));
    Sonwick::SoundCue& cue = *bark->GetCue();
    cue.Loop = true;
    cue.VCAs.clear();  // they would let only a few bark
    std::vector<double> silent, loud;
    long allocations = 0;
    // By turns, or the machine's moods would be measured.
    for (int round = 0; round < 20; ++round) {
        const bool sounds = round % 2;
        for (int i = 0; sounds && i < 32; ++i)
            Sonwick::AudioPlayHelper::Play(&cue, {float(i % 8) - 4, 0}, nullptr);
        game.Engine().Advance(0.2);
        const long before = Allocations();
        for (int frame = 0; frame < 60; ++frame) {
            const double began = WorkDone();
            game.Engine().world.Frame(1.0 / 60);
            (sounds ? loud : silent).push_back(WorkDone() - began);
            game.Engine().mixer.Update(1.0 / 60);
        }
        allocations += (sounds ? 1 : -1) * (Allocations() - before);  // what the yard itself asks for doesn't count
        Sonwick::AudioPlayHelper::StopAll();
        game.Engine().Advance(0.2);
    }
    Figure("sound_frame_ratio", Median(loud) / Median(silent), "times");
    Figure("sound_allocations", double(allocations), "in 600 frames");
}

/// What the five tags that watch the yard the most add to a step with 60 dogs that move.
void MeasureTags()
{
    constexpr std::size_t kFew = 60;
    Game game(false);
    game.OpenMenu();
    game.StartMatch();
    double stepsBegan = 0, stepsEnded = 0;
    game.Engine().world.AddSystem(engine::Phase::Devices, [&] { stepsBegan = WorkDone(); });
    game.Engine().world.AddSystem(engine::Phase::Payout, [&] { stepsEnded = WorkDone(); });
    auto dogs = FillYard(5);
    for (std::size_t i = 0; i < dogs.size(); ++i) {
        auto& dog = *dogs[i]->Object().Get<YardEntity>();
        if (i < kFew)
            dog.AddTrait(std::vector{"Showdog", "Miniature", "Sleepy", "Cool", "Timid"}[i % 5]);
        else
            YardEntity::DestroyYardEntity(&dog);
    }
    dogs.resize(kFew);
    game.Engine().Advance(1);

    TagHand& collar = *GameManager::Instance()->Player()->tagHolder;
    std::vector<double> without, with;
    for (int round = 0; round < 8; ++round) {
        const bool watched = round % 2 == 1;
        if (watched)
            for (const char* tag : {"HighAndLow", "Oodles", "Mathmatician", "Locksmith", "ChaseTail"})
                collar.AddCardToHand(CardData::ForTag(*Constants::GetComponent(tag)));
        for (int step = 0; step < 100; ++step) {
            if (step % 50 == 0)
                for (std::size_t i = 0; i < kFew; ++i)
                    if (dogs[i])
                        dogs[i]->SetVelocity({float(i * 7 % 11) - 5, 4 + float(i % 4)});
            game.Engine().Frame(kStep);
            (watched ? with : without).push_back(stepsEnded - stepsBegan);
        }
        while (collar.HandCount() > 0)
            collar.RemoveCardFromHand(collar.cardsInHand[0].Get());
    }
    Figure("tags_step_ratio", Median(with) / Median(without), "times");
}
