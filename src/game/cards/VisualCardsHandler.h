#pragma once

#include <string>

#include "engine/objects/Component.h"
#include "game/Engine.h"

namespace Scrumble {

/// Below its object cards make their pictures.
class VisualCardsHandler final : public engine::Component {
public:
    std::string overlayID;  ///< for the overlay masks of these pictures

    /// The newest one, or null.
    static VisualCardsHandler* Instance() { return instance_.Get(); }
    static void ResetStatics() { instance_ = nullptr; }

protected:
    void OnCreate() override { instance_ = this; }

private:
    static inline Ref<VisualCardsHandler> instance_;
};

}  // namespace Scrumble
