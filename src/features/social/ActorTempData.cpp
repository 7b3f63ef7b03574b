/*
 * Derives an animal's shown name and growth from its own values and its row in the pet table.
 */
#include "features/social/ActorTempData.h"

#include "settings/GameDefines.h"
#include "settings/UnitSettings.h"
#include "tables/collections/PetTables.h"
#include "util/text/Language.h"

Maybe<const DataPetInfo> ActorTempData::DataPetInfo() const { return TablePetInfo::Instance().GetDataByTypeId(typeId); }

std::string ActorTempData::nickName() const
{
    const auto row = DataPetInfo();
    // The friend's name wins; without a name and a row the result is empty.
    return _nickName.empty() && row ? Util::GetLanguageStr(row->nameId) : _nickName;
}

bool ActorTempData::IsGrown() const
{
    const auto row = DataPetInfo();
    // Type ids from `_infiniteID` upwards never count, however large `grow` is.
    return typeId < GameDefines::_infiniteID && row && grow >= row->grow;
}
