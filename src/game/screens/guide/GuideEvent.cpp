/*
 * Keeps the flea's events in one map by id and decides which tips may be asked for. InitialiseData
 * fills the map; both TryPost overloads pass through Prepare, then post the event and hand back
 * the listeners' answer. They differ in when the tip is noted as seen: before posting, or by
 * GuideManager once it was shown.
 */
#include "game/screens/guide/GuideEvent.h"

#include "engine/assets/Asset.h"
#include "engine/base/Random.h"
#include "engine/json/Json.h"
#include "game/catalogue/AssetManager.h"
#include "game/catalogue/Constants.h"
#include "game/common/GameEvents.h"
#include "game/common/Settings.h"
#include "game/screens/guide/GuideManager.h"

namespace Scrumble {

using Tamsel::ListenerResponse;

namespace {

// The transparent comparison lets Find search with a string_view without building a string. Each
// event is one shared object, so its isPending holds for everyone who asks for that id.
std::map<std::string, std::shared_ptr<GuideEvent>, std::less<>> events;

}  // namespace

void GuideEvent::ResetStatics()
{
    events.clear();
}

Task<void> GuideEvent::InitialiseData()
{
    events.clear();
    const std::shared_ptr<engine::TextAsset> file =
        co_await AssetManager::LoadAssetAsync<engine::TextAsset>("data.guide");
    engine::JsonValue list;
    if (!file || !engine::ParseJsonOrLog(file->text, list, "data.guide"))
        co_return;
    for (const engine::JsonValue& entry : list) {
        const auto event = std::make_shared<GuideEvent>();
        if (!engine::ReadJsonValue(entry, *event, "data.guide"))
            continue;
        // A single line is keyed by the id itself: intro.1 with one message reads the text
        // intro.1. Events with more lines keep the keys from the data.
        if (event->lines.size() == 1)
            event->lines.front() = event->id;
        // If an id comes twice, the later entry stays.
        events[event->id] = event;
    }
}

std::shared_ptr<GuideEvent> GuideEvent::Find(std::string_view id)
{
    const auto found = events.find(id);
    return found == events.end() ? nullptr : found->second;
}

std::shared_ptr<GuideEvent> GuideEvent::FindRandom(std::string_view type)
{
    std::vector<std::shared_ptr<GuideEvent>> fitting;
    for (const auto& [id, event] : events)
        if (id.find(type) != std::string::npos)
            fitting.push_back(event);
    return fitting.empty() ? nullptr : fitting[std::size_t(engine::Sparkle::RandomInt(0, int(fitting.size())))];
}

std::shared_ptr<GuideEvent> GuideEvent::Prepare(std::string_view id, std::vector<std::string> highlightedEntities)
{
    if (!Constants::Prototype::GuideEnabled || Settings::HasSeenGuide(id))
        return nullptr;
    // The introduction can't wait for itself, so it is let through. A tip that is already pending
    // is refused before its highlights are touched, or a second request would change what the
    // first one lights.
    const std::shared_ptr<GuideEvent> event = Find(id);
    if (!event || event->isPending || (id != FirstGuide && !Settings::HasSeenGuide(FirstGuide)))
        return nullptr;
    event->highlightedEntities = std::move(highlightedEntities);
    return event;
}

Task<ListenerResponse> GuideEvent::TryPost(std::string id, std::vector<std::string> highlightedEntities)
{
    const std::shared_ptr<GuideEvent> event = Prepare(id, std::move(highlightedEntities));
    if (!event)
        co_return ListenerResponse::EventAborted;
    // Noted before the wait, so asking again meanwhile is refused. The tip counts as seen even if
    // it is aborted later.
    Settings::AddGuideEvent(id);
    co_return co_await GameEvents::Post(event);
}

Task<ListenerResponse> GuideEvent::TryPost(std::string id, bool yieldForNoShopsOrPanels,
                                           std::vector<std::string> highlightedEntities)
{
    const std::shared_ptr<GuideEvent> event = Prepare(id, std::move(highlightedEntities));
    if (!event)
        co_return ListenerResponse::EventAborted;
    // Nothing is noted as seen here; until the tip has been shown, isPending keeps it from being
    // posted twice.
    event->yieldForNoShopsOrPanels = yieldForNoShopsOrPanels;
    co_return co_await GameEvents::Post(event);
}

bool GuideEvent::HighlightActive() const
{
    return GuideManager::ActiveGuideEvent() == this;
}

void GuideEvent::EnterHighlight(UIHighlight::HighlightData& data)
{
    data.highlightedComponents.insert(highlightedEntities.begin(), highlightedEntities.end());
}

void GuideEvent::Describe(Fields& f)
{
    f("ID", id)("PanelID", panelID)("Message", lines, Fields::Replace)("OverrideVOSetting", overrideVOSetting)(
        "YieldForNoShopsOrPanels", yieldForNoShopsOrPanels);
}

}  // namespace Scrumble
