#pragma once

#include "engine/events/Event.h"
#include "foundation/Events.h"
#include "game/Engine.h"

namespace Scrumble {

class YardEntity;

/// What the input manager tells.
class InputEvents {
public:
    enum class EventState { Enter = 0, Exit = 1 };

    /// Which one of its kind the pointer is over, or drags.
    ///
    ///     Listen(InputManager::OnCardHover(), &SellButton::OnCardHover);
    ///     void OnCardHover(Card* card, InputEvents::EventState state);   // the card is null if it has gone meanwhile
    template <class T>
    class UIEvent : public engine::Event<T*, EventState> {
    public:
        Ref<T> ActiveTarget;  ///< still the old one while its exit is told

        /// Nothing happens when it is the active one already.
        void Enter(T* target)
        {
            if (ActiveTarget.Get() == target)
                return;
            ActiveTarget = target;
            this->Raise(target, EventState::Enter);
        }
        /// Told whether or not it is the active one.
        void Exit(T* target)
        {
            const Ref<T> leaving = target;
            this->Raise(target, EventState::Exit);
            if (ActiveTarget == leaving)
                ActiveTarget = nullptr;
        }
        void Exit()
        {
            if (ActiveTarget.Id() == 0)
                return;
            const Ref<T> leaving = ActiveTarget;
            this->Raise(leaving.Get(), EventState::Exit);
            if (ActiveTarget == leaving)
                ActiveTarget = nullptr;
        }
        void RemoveAllListeners()
        {
            this->Clear();
            ActiveTarget = nullptr;
        }
    };

    /// A finger has touched something in the yard.
    struct OnYardEntitySelect : Tamsel::IEvent {
        Ref<YardEntity> entity;
    };
    /// The wheel was turned, wherever the pointer is.
    struct OnGlobalScroll : Tamsel::IEvent {
        Vector2 scrollDelta;
    };
};

}  // namespace Scrumble
