#pragma once

#include "engine/tasks/Task.h"

namespace Scrumble {

/// A part of the interface that can load what it will show before it is seen.
class IAssetPreloader {
public:
    virtual ~IAssetPreloader() = default;
    virtual engine::Task<void> PreloadAssets() = 0;
};

}  // namespace Scrumble
