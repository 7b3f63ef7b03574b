#include "screens/account/ClearCache.h"

#include "app/APP.h"
#include "app/ILRSDKHandler.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "net/LoginKind.h"
#include "services/ResourceManager.h"
#include "ui/kit/Boxes.h"
#include "util/Messages.h"

namespace {

/// What leads back to the player and to what he has paid for, what he has agreed to and how he has set up the game.
bool OutlastsCache(std::string_view key)
{
    constexpr std::string_view kKept[] = { "passport_id", "password", LoginKind::kKey, "lastServerIp", "TADistinctID",
        "PayingPlayer", "user_privacy_agreed", "language", "MUSIC_ENABLE", "SOUND_ENABLE", "BGM Enable", "SFX Enable",
        "FRAME_MODE", "bAllowedNotification", "GameTimeScalRate", "GameHideMainAnimal", "WorldTalkIgnore" };
    return std::ranges::count(kKept, key) > 0 || key.starts_with("guest_") || key.ends_with(",Receipts")
        || key.ends_with("TeachStageID") || key.starts_with("local_rep_") || key.starts_with("fight_results_");
}

}

void OfferClearCache()
{
    const std::string question = Kit::Words("确定清理游戏缓存？");
    Util::ShowMessageYesNo(TipType::OkayAndCancel, question, {}, [] {
        Preferences::DeleteBut(OutlastsCache);
        Files::Remove(Files::DataRoot() + "/asset.idx"); // the next start fetches all tables
        Files::RemoveFolder(Files::DataRoot() + "/cache");
        Files::RemoveFolder(ResourceManager::Instance().FormatPathInGame(InGamePath::RemotePng));
        if (APP::IOS) {
            ILRSDKHandler::InitSDKs();
        }
    });
}
