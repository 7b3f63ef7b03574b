/*
 * Forgets the stored login kind, and lets the player wipe the stored preferences and the asset
 * index after a yes.
 */
#include "screens/account/LoginKind.h"

#include "app/APP.h"
#include "app/ILRSDKHandler.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "screens/account/UI_Register.h"
#include "util/Messages.h"
#include "util/text/FixedText.h"

void LoginKind::Clear()
{
    if (Preferences::HasKey(kKey)) {
        // Read before the key goes: a stored 3 (QQ) sets the flag, a stored 100 (GUEST) clears it.
        UI_Register::CLEAR_LOGIN_PASSPORT = IsExternal(Preferences::GetInt(kKey));
        Preferences::DeleteKey(kKey);
    }
}

void OfferClearCache()
{
    const std::string question = Util::FixedText("确定清理游戏缓存？");
    Util::ShowMessageYesNo(TipType::OkayAndCancel, question, {}, [] {
        Preferences::DeleteAll();
        Files::Remove(Files::DataRoot() + "/asset.idx");
        if (APP::IOS) {
            ILRSDKHandler::InitSDKs();
        }
    });
}
