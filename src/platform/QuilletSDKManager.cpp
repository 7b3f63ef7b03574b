/*
 * Passes the game's requests for the publisher's services on to the static functions of
 * `ILRSDKHandler`. The plain methods hand over their arguments as they are. Login, role report and
 * payment look at `GameDefines::USE_PLATFORM_SDK` first, because the other platforms take
 * different functions or numbers. The role report and the payment also gather the player's data
 * from the singletons at the moment of the call, so the profile must be filled before either is
 * used.
 */
#include "platform/QuilletSDKManager.h"

#include "app/ILRSDKHandler.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerVip.h"
#include "core/player/PlayerWallet.h"
#include "settings/GameDefines.h"
#include "settings/VersionInfo.h"
#include "tables/shops/RechargeTables.h"
#include "util/Time.h"

void QuilletSDKManager::QUILLET_SDK_SHOWPRIVACY(int type) { ILRSDKHandler::QUILLET_SDK_SHOWPRIVACY(type); }
void QuilletSDKManager::QUILLET_SDK_SHOWCOSTOMERCENTER() { ILRSDKHandler::QUILLET_SDK_SHOWCOSTOMERCENTER(); }
void QuilletSDKManager::QUILLET_SDK_SHOWUSERCENTER() { ILRSDKHandler::QUILLET_SDK_SHOWUSERCENTER(); }

void QuilletSDKManager::QUILLET_SDK_WENJUANDIAOCHA(
    std::string_view key, std::string_view payload, std::string_view notifyUrl)
{
    ILRSDKHandler::QUILLET_SDK_WENJUANDIAOCHA(key, payload, notifyUrl);
}

void QuilletSDKManager::QUILLET_SDK_LOGIN()
{
    // The switch is read anew at each login. `SDKManager` may change it while the game starts, so
    // a login has to wait for `EID_SplashDisplayEnd` to go the right way.
    GameDefines::USE_PLATFORM_SDK ? ILRSDKHandler::PLATFORM_SDK_LOGIN() : ILRSDKHandler::QUILLET_SDK_LOGIN();
}

void QuilletSDKManager::QUILLET_SDK_LOGOUT() { ILRSDKHandler::QUILLET_SDK_LOGOUT_CALL(); }
void QuilletSDKManager::QUILLET_SDK_EXIT() { ILRSDKHandler::QUILLET_SDK_EXIT(); }
void QuilletSDKManager::QUILLET_SDK_BIND_PHONE() { ILRSDKHandler::QUILLET_SDK_BIND_PHONE(); }

void QuilletSDKManager::QUILLET_SDK_UPDATE_ROLE(int updateType)
{
    // 0 becomes 3, 1 becomes 2 and 2 becomes 1. Numbers outside 0 to 2 go through unchanged.
    if (GameDefines::USE_PLATFORM_SDK && updateType >= 0 && updateType <= 2) {
        updateType = 3 - updateType; // other platforms count the other way round
    }
    const PlayerProfile& player = PlayerProfile::Instance();
    // Both times are in ticks, so the difference is divided down to whole seconds since 1970; a
    // part of a second is dropped.
    const int64_t registered = (player.RegisteTimeData - Util::Time1970.Ticks()) / TimeSpan::kTicksPerSecond;
    ILRSDKHandler::QUILLET_SDK_UPDATE_ROLE(updateType, ToText(registered), ToText(player.ID), player.Name,
        ToText(PlayerLevel::Instance().Level), ToText(PlayerVip::Instance().VIPLevelNew),
        ToText(GameDefines::BlockId_logic), player.curServerName);
}

void QuilletSDKManager::QUILLET_SDK_PAY(const DataRecharge& pay, std::string_view attach_data)
{
    const PlayerProfile& player = PlayerProfile::Instance();
    const std::string id = ToText(pay.id);
    // The cast cuts a fraction: a cost of 4.99 would go out as "4".
    const std::string cost = ToText(static_cast<int>(pay.cost));
    if (GameDefines::USE_PLATFORM_SDK) {
        // The last argument packs four values with commas in a fixed order. Empty `attach_data`
        // still keeps its place, as in "address,,7,42" for recharge 7 of player 42.
        ILRSDKHandler::PLATFORM_SDK_PAY(GameDefines::CHARGE_ORDER_ID, VersionInfo::PackageName() + ToText(pay.cost),
            player.Name, pay.type_str, cost, ToText(GameDefines::BlockId_logic), ToText(player.ID),
            Format("{0},{1},{2},{3}", GameDefines::ServerIP_Port, attach_data, id, player.ID));
        return;
    }
    std::string attached = GameDefines::ServerIP_Port;
    // The plus sign is added only with data behind it: "address+data", or the address alone.
    if (!attach_data.empty()) {
        attached += "+" + std::string(attach_data);
    }
    ILRSDKHandler::QUILLET_SDK_PAY(GameDefines::CHARGE_ORDER_ID, id, pay.type_str, cost,
        ToText(PlayerWallet::Instance().RmbDiamond), ToText(pay.gain), attached);
}

void QuilletSDKManager::QUILLET_SDK_MARKPOINT(int point) { ILRSDKHandler::QUILLET_SDK_MARKPOINT(point); }

void QuilletSDKManager::QUILLET_SDK_EVENT(int type, std::string_view param)
{
    ILRSDKHandler::QUILLET_SDK_EVENT(type, param);
}

void QuilletSDKManager::QUILLET_SDK_CUSTOMEVENT(std::string_view eventData)
{
    ILRSDKHandler::QUILLET_SDK_CUSTOMEVENT(eventData);
}

void QuilletSDKManager::CHECK_LEBIAN_UPDATE() { ILRSDKHandler::QUILLET_SDK_CHECKLEBIANUPDATE(); }
void QuilletSDKManager::CheckPermission(Callback<> callback) { ILRSDKHandler::CHECK_PERMISSIONS(std::move(callback)); }
