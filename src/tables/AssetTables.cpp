#include "tables/AssetTables.h"
#include "core/Manager.h"

TableSound& TableSound::Instance() { return Singleton<TableSound>::Instance(); }

TableParticle& TableParticle::Instance() { return Singleton<TableParticle>::Instance(); }

TableTextureMainAsset& TableTextureMainAsset::Instance() { return Singleton<TableTextureMainAsset>::Instance(); }

TableTexture& TableTexture::Instance() { return Singleton<TableTexture>::Instance(); }
