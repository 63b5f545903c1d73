#pragma once

#include <string>

#include "engine/objects/Tracked.h"

namespace Sonwick {

/// A sound as the game knows it: one clip, one of several, or several together. Bank and assets own them.
class AudioAsset : public engine::Tracked {
public:
    explicit AudioAsset(std::string name = {}) : name_(std::move(name)) {}
    const std::string& Name() const override { return name_; }

private:
    std::string name_;
};

}  // namespace Sonwick
