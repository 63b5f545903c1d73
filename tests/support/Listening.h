#pragma once

#include <utility>

#include "engine/events/Event.h"

/// Ends a subscription with the scope, so that no event calls into a test that is over.
class Listening {
public:
    Listening(engine::Subscription subscription) : subscription_(std::move(subscription)) {}
    ~Listening() { subscription_.End(); }
    Listening(const Listening&) = delete;

private:
    engine::Subscription subscription_;
};
