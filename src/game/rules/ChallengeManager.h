#pragma once

#include <string>
#include <string_view>

#include "engine/objects/Component.h"
#include "engine/tasks/Task.h"
#include "foundation/Events.h"
#include "game/catalogue/ICardEntity.h"
#include "game/common/GameEvents.h"
#include "game/rules/Challenge.h"

namespace Scrumble {

/// Brings the challenges: each flies in, is shown, and then lies beside the yard until it ends. Two can run side by
/// side.
class ChallengeManager final : public Component {
public:
    DeckAssetPtr ChallengeDeckAsset;  ///< one card of each kind; set by the scene

    /// That of the current match, or null.
    static ChallengeManager* Instance();

    /// Never the same twice running.
    void PlayRandomChallenge();
    /// By the name of its card; nothing if there is none.
    void PlayChallenge(std::string_view id);
    void PlayChallenge(const CardDataPtr& cardData);
    /// The one that a saved run was under. It goes to its place at once.
    void ContinueChallenge(const CardDataPtr& cardData);

private:
    void OnCreate() override;
    bool HasCards() const;
    Task<void> RevealChallengeAsync(Ref<Card> card);
    Task<void> AnnounceInView(Ref<Card> card);
    void Announce(Card& card, Challenge& challenge);
    Task<void> Explain(Ref<Card> card);
    void Start(Card& card, Challenge& challenge);

    std::string _lastChallengeSpawned;
    const std::shared_ptr<Challenge::Events::ChallengeRevealed> onChallengeRevealed =
        std::make_shared<Challenge::Events::ChallengeRevealed>();
};

}  // namespace Scrumble
