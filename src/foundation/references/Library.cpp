/*
 * Reads and writes an index library as a plain list of key and value pairs.
 */
#include "foundation/references/Library.h"

#include "engine/json/Fields.h"

namespace Tamsel {

static void Describe(engine::Fields& f, IndexLibrary::IndexItem& item)
{
    f("key", item.key)("value", item.value);
}

void IndexLibrary::Describe(engine::Fields& f)
{
    // Only an owned `IndexItem` is listed: `Owned()` is null for a link, and a nested library
    // fails the cast.
    const auto get = [this] {
        std::vector<std::shared_ptr<IndexItem>> own;
        for (const auto& item : items.items)
            if (auto index = std::dynamic_pointer_cast<IndexItem>(item.Owned()))
                own.push_back(std::move(index));
        return own;
    };
    const auto set = [this](const std::vector<std::shared_ptr<IndexItem>>& own) {
        items.items.assign(own.begin(), own.end());
    };
    f("items", get, set, engine::Fields::Replace);
}

}  // namespace Tamsel
