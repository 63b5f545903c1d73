/*
 * Gives references to imported assets their type and their equality. Only references of the same
 * class can be equal, even if they name one object.
 */
#include "foundation/importers/Importers.h"

namespace Tamsel {

const std::type_info& ImportedAsset::Type() const
{
    // The type `void` here means that there is no object.
    const engine::Tracked* object = asset.Get();
    return object ? typeid(*object) : typeid(void);
}

bool ImportedAsset::operator==(const ImportedAsset& other) const
{
    return typeid(*this) == typeid(other) && (Asset() == other.Asset() || OwnPath() == other.OwnPath());
}

ImporterDataAsset::ImporterDataAsset(engine::Tracked* made, const IImporter& importer)
{
    asset = made;
    assetPath = importer.Path();
}

}  // namespace Tamsel
