#pragma once

#include "engine/tasks/Task.h"
#include "foundation/ISerializableInterface.h"

namespace engine {
class Animator;
}

namespace Tamsel {

// Small contracts between parts of the game that know nothing else of each other.

template <class T>
class IInitialiser {
public:
    virtual ~IInitialiser() = default;
    virtual void Initialise(T value) = 0;
};

template <class T>
class IUpdater {
public:
    virtual ~IUpdater() = default;
    virtual void OnUpdate(T value) = 0;
};

/// Loads ahead what it is going to show.
class IAssetPreloader {
public:
    virtual ~IAssetPreloader() = default;
    virtual engine::Task<void> PreloadAssets() = 0;
};

class IAnimatorRef {
public:
    virtual ~IAnimatorRef() = default;
    virtual engine::Animator* Animator() const = 0;  ///< may be null
};

class ILinkable {
public:
    virtual ~ILinkable() = default;
};
/// A step in the logic of a state.
class IStateLogic : public virtual ILinkable {};
/// A state of a state machine.
class IState {
public:
    virtual ~IState() = default;
};
class IStateAnimator : public IState, public IAnimatorRef {};

/// What a step in the logic of states of type T can answer to.
template <class T>
struct StateLogic {
    struct IInit : virtual IStateLogic {
        virtual void OnLogicInit(T& state) = 0;
    };
    struct IEnter : virtual IStateLogic {
        virtual void OnLogicEnter(T& state) = 0;
    };
    struct IUpdate : virtual IStateLogic {
        virtual void OnLogicUpdate(T& state) = 0;
    };
    struct IExit : virtual IStateLogic {
        virtual void OnLogicExit(T& state) = 0;
    };
    struct IDuration : virtual IStateLogic {
        virtual float GetDuration(const T& state) const = 0;
    };
};

/// Refers to something of type T that may stand in for it in look-ups.
template <class T>
class IRef {
public:
    virtual ~IRef() = default;
    virtual T* Value() const = 0;
};

}  // namespace Tamsel
