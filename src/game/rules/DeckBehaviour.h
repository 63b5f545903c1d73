#pragma once

#include <string>
#include <vector>

#include "engine/objects/Component.h"
#include "foundation/files/FileManager.h"
#include "game/catalogue/ComponentFamily.h"
#include "game/catalogue/ICardEntity.h"
#include "game/catalogue/Switch.h"
#include "game/common/GameEvents.h"

namespace Scrumble {

class Player;

/// The rule that a run with this deck plays by. The record of the run makes it anew for each match, new or continued.
///
/// Each stands in a file of its own in `decks`, and says what it reacts to in `OnGameContinue`. What it listens to and
/// holds ends with the match; what it writes into `RunRules` is forgotten there as well. `Describe` lists what it has
/// to know again in a continued run.
class DeckBehaviour : public Component, public Tamsel::FileManager::IFile {
public:
    DeckAssetPtr deck;          ///< that of the run
    DeckAssetPtr startingDeck;  ///< the one that was chosen; null if there is no such deck any more

    /// The first match of a run: gifts, and changes of the deck.
    virtual void OnGameStart() {}
    /// Every match, also the first one. The first hand isn't drawn yet.
    virtual void OnGameContinue() {}
    /// Notes what the win unlocks.
    virtual void OnWin();

    std::string Filename() const override;
    void Describe(Fields&) override {}

protected:
    void Hold(Switch& other) { held_.Hold(other); }
    void AtEnd(std::function<void()> undo) { held_.AtEnd(std::move(undo)); }

    static Player& ThePlayer();
    /// The shop offers more tags that suit these terms.
    static void Suggest(const std::vector<std::string>& keywords);
    /// Each dog of the deck gets one of them.
    void GiveTraits(const std::vector<std::string>& traits);

    void OnDestroy() override { held_.Release(); }

private:
    Holdings held_;
};

/// All of them, for the registry.
ComponentFamily DeckBehaviourFamily();

}  // namespace Scrumble
