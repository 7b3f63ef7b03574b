/*
 * Provides the shared readers of the asset tables and looks up texture paths by object, type and
 * state.
 */
#include "tables/AssetTables.h"
#include "core/Manager.h"

TableSound& TableSound::Instance() { return Singleton<TableSound>::Instance(); }

TableParticle& TableParticle::Instance() { return Singleton<TableParticle>::Instance(); }

TableTextureMainAsset& TableTextureMainAsset::Instance() { return Singleton<TableTextureMainAsset>::Instance(); }

TableTexture& TableTexture::Instance() { return Singleton<TableTexture>::Instance(); }

std::string TableTexture::GetTexturePath(int type, int objID, int state) const
{
    // All three values must match; there is no fallback to another state of the same object.
    const auto row = First([=](const DataTexture& texture) {
        return texture.objID == objID && texture.objType == type && texture.state == state;
    });
    return row ? row->path : std::string();
}
