/*
 * Gives tests a running game that needs no screen, store or settings. The fixture is itself the
 * game manager and hands out its own platform and event bus. On construction it makes a new
 * folder, points the engine's files at it, installs itself as the manager and starts collecting
 * log lines. On destruction it takes all of this back, because these are global settings that the
 * next test would inherit. A test names the fixture, or a class derived from it, in TEST_F.
 */
#pragma once

#include <gtest/gtest.h>

#include <filesystem>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Files.h"
#include "engine/base/Log.h"
#include "foundation/Game.h"
#include "foundation/files/FileManager.h"
#include "foundation/reporting/Reporting.h"

/// A desktop without a store, which keeps its files in a folder of the test.
class TestPlatform : public Tamsel::Platform::IAtomicSavingPlatform {
public:
    Tamsel::Platform::DeviceType Type() const override { return Tamsel::Platform::DeviceType::Desktop; }
    bool SetStat(std::string_view, int, bool) override { return false; }
    bool IncrementStat(std::string_view, int, bool) override { return false; }
    bool UnlockAchievement(std::string_view) override { return false; }
    bool OpenStorePage() override { return false; }
    bool UploadData() override { return false; }
    bool EnableTextFields() const override { return true; }
};

/// The simplest bus.
class TestBus : public Tamsel::IEventManager {
public:
    void Abort(Tamsel::IEvent&) override {}

protected:
    using Question = engine::Question<Tamsel::ListenerResponse, Tamsel::IEvent&>;

    Tamsel::ListenerResponse PostEvent(Tamsel::EventType type, std::shared_ptr<Tamsel::IEvent> event) override
    {
        // The brackets make an empty question for a type nobody has listened to yet, so posting
        // needs no listener. If asking gives no answer, the event counts as Continue.
        return events_[type.id].Ask(*event).value_or(Tamsel::ListenerResponse::Continue);
    }
    engine::Subscription AddEventListener(Tamsel::EventType type, Listener listener, engine::detail::HandlerKey key,
                                          engine::Ref<engine::Tracked> owner) override
    {
        return events_[type.id].Add(std::move(listener), key, owner);
    }
    void RemoveEventListener(Tamsel::EventType type, const engine::detail::HandlerKey& key) override
    {
        events_[type.id].Remove(key);
    }
    void RemoveEventListeners(Tamsel::EventType type) override { events_[type.id].Clear(); }
    std::size_t CountEventListeners(Tamsel::EventType type) const override
    {
        // Looks with find, since the brackets would add an entry and can't be used in a const
        // method.
        const auto found = events_.find(type.id);
        return found == events_.end() ? 0 : found->second.Count();
    }

private:
    std::map<std::type_index, Question> events_;
};

/// A running game with nothing in it but what the library asks for.
class TestGame : public ::testing::Test, public Tamsel::Game::IGameManager {
public:
    Tamsel::Platform::IPlatform* Platform() const override { return &platform; }
    std::string Title() const override { return "Scrumble"; }
    engine::Component* Main() const override { return nullptr; }
    Tamsel::Reporting::IReporter* Reporter() const override { return nullptr; }
    std::string SaveFilePath() const override { return platform.AutosavePath() + ".json"; }
    Tamsel::IEventManager* Events() const override { return &bus; }
    std::string Version() const override { return "1"; }
    std::string BuildVersion() const override { return "1"; }
    Tamsel::Game::IGameSettings* GameSettings() const override { return nullptr; }
    Tamsel::Game::IGameInstance* GameInstance() const override { return nullptr; }

    // Mutable because the const getters above hand out plain pointers to these two.
    mutable TestPlatform platform;
    mutable TestBus bus;
    /// What has been logged, but for mere information.
    std::vector<std::string> complaints;

protected:
    TestGame()
    {
        folder = (std::filesystem::temp_directory_path() / "scrumble-foundation-XXXXXX").string();
        // mkdtemp replaces the six X at the end in place, so it needs the string's own writable
        // buffer. Afterwards folder holds the real name, different for each test.
        if (!mkdtemp(folder.data()))
            throw std::runtime_error("No folder for the test");
        engine::Files::SetPersistentFolder(folder);
        Tamsel::Game::manager = this;
        engine::Log::SetEcho(false);
        hook_ = engine::Log::AddHook([this](const engine::LogLine& line) {
            if (line.kind != engine::LogKind::Info)
                complaints.push_back(line.text);
        });
    }
    ~TestGame() override
    {
        // The hook holds a pointer to this object, so it has to go before the object does. Removed
        // first, it also keeps lines logged by the cleanup below out of complaints.
        engine::Log::RemoveHook(hook_);
        engine::Log::SetEcho(true);
        Tamsel::FileManager::Initialize();
        Tamsel::Reporting::Reset();
        Tamsel::Game::manager = nullptr;
        // A test may end with a failing disk still in place, and the next one must not start on
        // it.
        engine::Files::UseSystem(nullptr);
        engine::Files::SetPersistentFolder("");
        std::filesystem::remove_all(folder);
    }

    std::string folder;

private:
    int hook_ = 0;
};
