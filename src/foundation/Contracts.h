#pragma once

#include <memory>
#include <string_view>
#include <vector>

#include "engine/tasks/Task.h"
#include "foundation/ISerializableInterface.h"
#include "foundation/pools/UtilityEvents.h"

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
template <class T>
class ILink {
public:
    virtual ~ILink() = default;
    virtual T Link() const = 0;
};
/// A step in the logic of a state.
class IStateLogic : public virtual ILinkable {};
class IStateLogicLink {
public:
    virtual ~IStateLogicLink() = default;
    virtual IStateLogic* GetLogic() const = 0;
};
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
    /// Something that can happen within a state.
    struct IEvent : virtual IStateLogic, Utility::IEventTriggerOf<T&> {};
    struct IEvents : virtual IStateLogic {
        virtual std::vector<IEvent*> LogicEvents() const = 0;
    };
    struct ICallback : virtual IStateLogic {
        virtual void OnLogicCallback(T& state, std::string_view id) = 0;
    };
    struct ICallbackInterface : virtual IStateLogic {
        virtual void OnLogicCallback(T& state, IEvent& event) = 0;
    };
    /// Finds steps by their id; null if there is none.
    struct ILogicService : virtual IStateLogic {
        virtual IStateLogic* GetStateLogic(std::string_view id) const = 0;
    };
};

template <class T>
class ICloneable {
public:
    virtual ~ICloneable() = default;
    virtual std::unique_ptr<T> CloneToType() const = 0;
};

/// Refers to something of type T that may stand in for it in look-ups.
template <class T>
class IRef {
public:
    virtual ~IRef() = default;
    virtual T* Value() const = 0;
};

}  // namespace Tamsel
