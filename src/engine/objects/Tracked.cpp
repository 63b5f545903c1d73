/*
 * Keeps a counted record beside each object that can outlive it, so that references can tell the
 * object is gone.
 */
#include "engine/objects/Tracked.h"

namespace engine {

namespace {
int lastId = 0;
}

Tracked::Tracked() : life_(new detail::Life{this, nullptr, ++lastId, 1}) {}

Tracked::~Tracked()
{
    life_->object = nullptr;
    if (--life_->refs == 0)
        delete life_;
}

const std::string& Tracked::Name() const
{
    static const std::string none;
    return none;
}

void Tracked::Retire()
{
    if (!life_->object)
        return;
    // Has to be read while the whole object stands: inside ~Tracked, typeid would name Tracked.
    life_->type = &typeid(*this);
    life_->object = nullptr;
}

}  // namespace engine
