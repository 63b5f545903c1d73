#pragma once

#include <optional>

#include "foundation/ISerializableInterface.h"

namespace Tamsel {

/// Something that belongs to a level and is told when that changes.
class ILevelObject : public ISerializableInterface {
public:
    virtual void SetActive(std::optional<bool> active) = 0;  ///< nothing: the other way round
    virtual void SetLevelLayer(int layer) = 0;
};

}  // namespace Tamsel
