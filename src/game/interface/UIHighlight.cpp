/*
 * Keeps a stack of highlight records and copies the top one to `inForce`, which the static readers
 * use. Accepted pushes, pops that find a record and clearing end in `UpdateActiveHighlight`, which
 * drops records whose owner is gone, lets the top owner add what stays lit, and posts the result.
 * `inForce` belongs to the file and not to the object, so it can be read without an instance.
 * Owners may push or pop from within their callbacks; a counter keeps the older, outer update from
 * overwriting the newer one.
 */
#include "game/interface/UIHighlight.h"

#include <algorithm>
#include <utility>

#include "engine/objects/SceneObject.h"
#include "game/cards/Card.h"
#include "game/cards/CardVisual.h"
#include "game/catalogue/ICardEntity.h"
#include "game/common/GameEvents.h"
#include "game/run/SceneUtility.h"

namespace Scrumble {

namespace {
Ref<UIHighlight> instance;
UIHighlight::HighlightData inForce;
}  // namespace

UIHighlight* UIHighlight::Instance()
{
    return instance.Get();
}

const UIHighlight::HighlightData& UIHighlight::ActiveHighlight()
{
    return inForce;
}

void UIHighlight::Initialize()
{
    inForce = {};
}

std::vector<std::string> UIHighlight::DefaultShopHighlights()
{
    return {Money, Collar, Tags, Deck, GoalBar, SettingsButton, GlossaryButton};
}

void UIHighlight::HighlightData::Clear()
{
    highlighter = nullptr;
    enabled = false;
    priority = -1;
    highlightedComponents.clear();
}

void UIHighlight::HighlightData::Copy(IHighlighter& owner)
{
    highlighter = &owner;
    highlightID = owner.ID();
    enabled = owner.EnableHighlight();
    highlightedComponents.clear();
}

bool UIHighlight::HighlightData::ContainsHighlight(std::string_view id) const
{
    return highlightedComponents.find(id) != highlightedComponents.end();
}

bool UIHighlight::HighlightData::ContainsHighlight(const SceneObject* object) const
{
    if (!object || highlightedComponents.empty())
        return false;
    const ICardEntity* entity = object->GetInParents<ICardEntity>(true);
    if (entity && ContainsHighlight(std::to_string(entity->EntityID())))
        return true;

    // Without a lit entity among the parents, the card is reached through the visual, and its own
    // id and tags are tried.
    const CardVisual* visual = object->GetInParents<CardVisual>(true);
    const Card* card = visual ? visual->parentCard.Get() : nullptr;
    if (!card)
        return false;
    if (ContainsHighlight(std::to_string(card->EntityID())))
        return true;
    for (const IHighlightTags* tags : card->Object().GetAll<IHighlightTags>())
        for (const std::string& id : tags->HighlightIDs())
            if (ContainsHighlight(id))
                return true;
    return false;
}

void UIHighlight::OnCreate()
{
    instance = this;
    ExitAllHighlights();
}

void UIHighlight::OnStart()
{
    Keep(GameEvents::AddListener<SceneUtility::LoadEvent>([this](SceneUtility::LoadEvent& event) {
        if (event.State == SceneUtility::LoadState::Ready)
            ExitAllHighlights();
        return ListenerResponse::Continue;
    }));
}

void UIHighlight::OnFrame(float)
{
    // An owner that went without a word.
    if (inForce.highlighter.Id() != 0 && !inForce.highlighter)
        UpdateActiveHighlight();
}

void UIHighlight::OnDestroy()
{
    inForce.enabled = false;
}

void UIHighlight::PushHighlight(IHighlighter& highlighter)
{
    if (highlighter.EnableHighlight())
        PushHighlight(highlighter.ID(), highlighter, highlighter.Priority());
}

void UIHighlight::PushHighlight(std::string highlightID, IHighlighter& highlighter, int priority,
                                const std::vector<std::string>& highlightedComponents)
{
    if (priority == 0)
        priority = highlighter.Priority();
    // Equal priority gets through and goes on top: with 5 in force, 5 is accepted and 4 is
    // refused. When nothing is highlighted the priority in force is -1, so 0 passes.
    if (inForce.priority > priority)
        return;
    HighlightData record;
    record.enabled = true;
    record.priority = priority;
    record.highlightID = std::move(highlightID);
    record.highlighter = &highlighter;
    record.highlightedComponents.insert(highlightedComponents.begin(), highlightedComponents.end());
    activeHighlights_.push_back(std::move(record));
    UpdateActiveHighlight();
}

template <class Match>
void UIHighlight::PopNewest(Match match)
{
    const auto record = std::find_if(activeHighlights_.rbegin(), activeHighlights_.rend(), match);
    if (record == activeHighlights_.rend())
        return;
    // The `base()` of a reverse iterator points one element further on, hence the `next`. With
    // three records and a match on the middle one, this erases index 1.
    activeHighlights_.erase(std::next(record).base());
    UpdateActiveHighlight();
}

void UIHighlight::PopHighlight(IHighlighter& highlighter)
{
    const Ref<IHighlighter> owner = &highlighter;
    PopNewest([&](const HighlightData& record) { return record.highlighter == owner; });
}

void UIHighlight::PopHighlight(std::string_view highlightID)
{
    PopNewest([&](const HighlightData& record) { return record.highlightID == highlightID; });
}

void UIHighlight::ExitAllHighlights()
{
    activeHighlights_.clear();
    // `ExitHighlight` is handed this record as it leaves, so it is marked as off first. Owners
    // further down the stack aren't told.
    inForce.enabled = false;
    inForce.priority = -1;
    UpdateActiveHighlight();
}

void UIHighlight::ToggleHighlights()
{
    ToggleHighlights(inForce.highlighter && inForce.highlighter->EnableHighlight());
}

void UIHighlight::ToggleHighlights(bool on)
{
    if (on) {
        UpdateActiveHighlight();
        return;
    }
    // The stack stays as it is, so that switching on can rebuild the record from its top. The
    // owner gets no `ExitHighlight` for this.
    inForce = {};
    GameEvents::Post(inForce);
}

void UIHighlight::UpdateActiveHighlight()
{
    std::erase_if(activeHighlights_, [](const HighlightData& record) { return !record.highlighter; });
    HighlightData last = std::exchange(inForce, activeHighlights_.empty() ? HighlightData() : activeHighlights_.back());
    // Whoever is told may push and pop, which brings all of this up to date by itself.
    const int update = ++updates_;
    if (inForce.highlighter) {
        // The owner fills a copy, because a push or pop inside `EnterHighlight` replaces
        // `inForce`. If this is update 5 and such a push makes it 6, the copy is dropped, and the
        // inner call has already posted the newer record.
        HighlightData top = inForce;
        top.highlighter->EnterHighlight(top);
        if (update == updates_)
            inForce = std::move(top);
    } else if (last.highlighter) {
        last.highlighter->ExitHighlight(last);
    }
    if (update == updates_)
        GameEvents::Post(inForce);
}

}  // namespace Scrumble
