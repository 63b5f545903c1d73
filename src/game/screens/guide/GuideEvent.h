#pragma once

#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/objects/Tracked.h"
#include "engine/tasks/Task.h"
#include "foundation/Events.h"
#include "game/Engine.h"
#include "game/interface/UIHighlight.h"

namespace Scrumble {

/// Something that the flea says: a tip, shown once to each player while the run stands still, or a remark in passing.
/// All of them stand in assets/words/guide.json.
class GuideEvent final : public engine::Tracked, public Tamsel::IMetaEvent, public UIHighlight::IHighlighter {
public:
    static constexpr char FirstGuide[] = "intro.1";

    std::string id;                  ///< names its sounds, too
    std::string panelID;             ///< the speech panel
    std::vector<std::string> lines;  ///< language keys
    bool overrideVOSetting = false;  ///< heard as a remark even while the voice is off
    bool yieldForNoShopsOrPanels = false;
    std::vector<std::string> highlightedEntities;
    engine::CancelSource cancellation;  ///< ends a remark
    bool isPending = false;             ///< waits for its turn, or is shown

    static Task<void> InitialiseData();
    static std::shared_ptr<GuideEvent> Find(std::string_view id);
    /// One of those with this text in their ids; null if there is none.
    static std::shared_ptr<GuideEvent> FindRandom(std::string_view type);
    static void ResetStatics();

    /// Asks for a tip; what is named stays lit. Ends once it was heard, or at once with EventAborted if there is
    /// nothing to say: each is given once, and none before the introduction.
    static Task<Tamsel::ListenerResponse> TryPost(std::string id, std::vector<std::string> highlightedEntities);
    /// The same, but it counts as seen only when it has been shown.
    static Task<Tamsel::ListenerResponse> TryPost(std::string id, bool yieldForNoShopsOrPanels,
                                                  std::vector<std::string> highlightedEntities);

    std::string ID() const override { return id; }
    bool EnableHighlight() const override { return true; }
    bool HighlightActive() const override;
    void EnterHighlight(UIHighlight::HighlightData& data) override;
    void ExitHighlight(UIHighlight::HighlightData&) override {}

    void Describe(Fields& f);

private:
    static std::shared_ptr<GuideEvent> Prepare(std::string_view id, std::vector<std::string> highlightedEntities);
};

}  // namespace Scrumble
