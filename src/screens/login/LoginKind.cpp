/*
 * Clears what is stored on the device: the kept login kind or, if the player agrees, all
 * preferences and the asset index.
 */
#include "screens/login/LoginKind.h"

#include "app/ILRSDKHandler.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "screens/login/UI_Register.h"
#include "util/Messages.h"

void LoginKind::Clear()
{
    if (Preferences::HasKey(kKey)) {
        // The kind must be read before its key is deleted.
        UI_Register::CLEAR_LOGIN_PASSPORT = IsExternal(Preferences::GetInt(kKey));
        Preferences::DeleteKey(kKey);
    }
}

void OfferClearCache()
{
    Util::ShowMessageYesNo(TipType::OkayAndCancel, "确定清理游戏缓存？", {}, [] {
        Preferences::DeleteAll();
        Files::Remove(Files::DataRoot() + "/asset.idx");
    });
}
