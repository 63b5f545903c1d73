#pragma once

#include <array>
#include <string>

#include "engine/base/Math.h"
#include "foundation/chance/RandomSource.h"
#include "game/CardCheck.h"

class Driver;

/// Somebody who does anything at all: drags and taps with two fingers, presses keys, turns away from the window, leaves
/// runs, begins them anew and goes on with saved ones. Bodies and Dog Tags drop in, so that much happens at once.
///
/// The same seed plays the same way for as long as the game does.
class RandomPlayer {
public:
    RandomPlayer(Driver& driver, unsigned seed) : driver_(driver), random_(int(seed)) {}

    /// Throws std::runtime_error when it comes to a place from which nobody can play on.
    void Play(double seconds);

private:
    struct Finger {
        int frames = 0;  ///< that it stays down; 0 for none
        engine::Vector2 place, target;
    };

    /// A card that is lost or doubled is an error in the log.
    void CountCards();
    void Touch();
    void LetGo();
    engine::Vector2 SomePlace();
    void TypeOrTurnAway();
    void DropSomethingIn();
    void LeaveOrReturn();
    /// From wherever the game is, until a card was played.
    void PlayOn();
    bool TryToPlayCard();

    bool Chance(double perSecond) { return random_.NextDouble() < perSecond / 60; }
    template <class List>
    const auto& OneOf(const List& list)
    {
        return list[std::size_t(random_.Next(int(std::size(list))))];
    }

    Driver& driver_;
    Tamsel::RandomSource random_;
    std::array<Finger, 2> fingers_;
    CardCheck cards_;
};
