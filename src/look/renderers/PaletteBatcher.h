#pragma once

#include "engine/objects/Tracked.h"
#include "look/renderers/IPaletteItem.h"

namespace Tamsel::Palette {

/// Spreads the updates of many pictures over several frames. Those that are batched stop updating themselves.
class BatchingBehaviour final : public Batcher<engine::Ref<IPaletteItem>> {
public:
    BatchingBehaviour(Items items, int batchSize) : Batcher(std::move(items), batchSize)
    {
        for (const auto& item : AllItems())
            if (item)
                item->SetBatcher(this);
    }
    ~BatchingBehaviour() override
    {
        for (const auto& item : AllItems())
            if (item && item->Batcher() == this)
                item->SetBatcher(nullptr);
    }

private:
    void UpdateItem(engine::Ref<IPaletteItem>& item) override
    {
        if (item)
            item->UpdatePaletteItem();
    }
};

}  // namespace Tamsel::Palette
