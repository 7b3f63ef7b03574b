/*
 * Hands out copies of one base material, each with the picture that the texture table names; the
 * base is made on first use unless `SetItem` came before.
 */
#include "services/MaterialManager.h"

#include "engine/render/Pictures.h"
#include "tables/AssetTables.h"
#include "util/LogManager.h"

const Material& MaterialManager::Item()
{
    if (!_item) {
        _item = Material { "bone_3_MAT_COPY", {} };
    }
    return *_item;
}

std::optional<Material> MaterialManager::GetMaterial(ItemTextureType type, int id, int state)
{
    const std::string path = TableTexture::Instance().GetTexturePath(static_cast<int>(type), id, state);
    if (path.empty()) {
        LogManager::LogError("Data Error!");
        return std::nullopt;
    }
    Material material = Item();
    // A path whose picture doesn't exist still gives a material, only without a texture.
    material.mainTexture = Pictures::Instance().Exists(path) ? path : std::string();
    return material;
}
