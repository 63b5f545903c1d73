#pragma once

#include <set>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/Component.h"
#include "foundation/Events.h"
#include "game/Engine.h"

namespace Scrumble {

/// What stays lit while the rest of the screen is dimmed: a stack of records, of which the top one is in force. Every
/// change of it is posted as a `UIHighlight::HighlightData`.
class UIHighlight : public Component {
public:
    struct HighlightData;

    /// Who can own a record: a panel, a shop, a step of the guide.
    class IHighlighter {
    public:
        virtual ~IHighlighter() = default;
        virtual std::string ID() const = 0;
        virtual bool EnableHighlight() const = 0;
        /// Its record came into force: add what is to stay lit to `data.highlightedComponents`.
        virtual void EnterHighlight(HighlightData& data) = 0;
        /// The last record of all has gone, and it was this one's.
        virtual void ExitHighlight(HighlightData& data) = 0;
        virtual int Priority() const { return 0; }
        virtual bool HighlightActive() const = 0;
    };

    /// Further ids under which a card counts as lit.
    class IHighlightTags {
    public:
        virtual ~IHighlightTags() = default;
        virtual std::vector<std::string> HighlightIDs() const = 0;
    };

    struct HighlightData : Tamsel::IMetaEvent {
        bool enabled = false;
        int priority = -1;
        std::string highlightID;
        Ref<IHighlighter> highlighter;
        std::set<std::string, std::less<>> highlightedComponents;

        bool Enabled() const { return enabled; }
        void SetEnabled(bool value) { enabled = value; }
        void Clear();
        void Copy(IHighlighter& owner);
        bool ContainsHighlight(std::string_view id) const;
        /// For cards: their id in decimal, or one of their `HighlightIDs`.
        bool ContainsHighlight(const SceneObject* object) const;
    };

    static constexpr const char* SortingLayerName = "Highlight";
    static constexpr int SortingOrder = 0;
    // What can be kept lit.
    static constexpr const char* Money = "Money";
    static constexpr const char* Collar = "Collar";
    static constexpr const char* Tags = "TagHand";
    static constexpr const char* Deck = "Deck";
    static constexpr const char* GoalBar = "GoalBar";
    static constexpr const char* SettingsButton = "SettingsButton";
    static constexpr const char* GlossaryButton = "GlossaryButton";
    static constexpr const char* NPCCards = "NPCCards";
    static std::vector<std::string> DefaultShopHighlights();

    /// The game's one; null before the game manager has it.
    static UIHighlight* Instance();
    /// The record in force; an empty one with priority -1 when nothing is highlighted.
    static const HighlightData& ActiveHighlight();
    static void Initialize();  ///< at the start of the program

    /// Refused below the priority in force, and when the highlighter doesn't want it.
    void PushHighlight(IHighlighter& highlighter);
    /// A priority of 0 stands for the highlighter's own.
    void PushHighlight(std::string highlightID, IHighlighter& highlighter, int priority,
                       const std::vector<std::string>& highlightedComponents = {});
    /// The newest record of this owner or id.
    void PopHighlight(IHighlighter& highlighter);
    void PopHighlight(std::string_view highlightID);
    void ExitAllHighlights();
    /// Lights everything up for a while, or brings the record back.
    void ToggleHighlights(bool on);
    void ToggleHighlights();

protected:
    void OnCreate() override;
    void OnStart() override;
    void OnFrame(float seconds) override;
    void OnDestroy() override;

private:
    template <class Match>
    void PopNewest(Match match);
    void UpdateActiveHighlight();

    std::vector<HighlightData> activeHighlights_;  // bottom first
    int updates_ = 0;
};

}  // namespace Scrumble
