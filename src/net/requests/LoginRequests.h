#pragma once

#include <string>
#include <string_view>

#include "net/Forward.h"

/// Logging in, the account, and what keeps the connection going.
namespace NetManager {

// Login and account
void InitChooseServer();
void RequestQuilletLoginCheck(std::string_view gameid, std::string_view channelID, std::string_view clientID,
    std::string_view userID, std::string_view tokenData, ActionCallback callback = {});
void RequestRegistPlayer(std::string_view pid, std::string_view pwd, int userId, ActionCallback callback = {});
void RequestLogin(std::string_view pid, std::string_view pwd, ActionCallback callback = {});
void RequestGuestLogin(std::string_view guid, int blockid);
void ReqeustThirdPlatformLoginOrRegist(std::string_view userIdTmp, int platformId, std::string_view name);
void ReqeustThirdPlatformLoginOrRegistCDKey(std::string_view uid, int platformId, std::string_view name);
void RequestOldPlayerInfo(std::string_view pid);
void RequestEnterGame();
void RequestUpdateClientInfo();
void RequestCentificate(std::string_view name, std::string_view cid, ActionCallback callback = {});
void RequestThirdPlatformBind(int doingType, ActionCallback callback = {});
void RequestBindOstrelPhone();
void RequestSendDeviceToken(std::string_view token, int type);

// Connection, clock and debug
void RequestServerTime();
void RequestOnlineCount(ActionCallback callback = {});
void TimerChecker(bool paused);
void RequestCancelReconnect();
void RequstGM(std::string_view strGm);
void TestPackageIndex(int idx, int userId);

/// An account of another platform that a gift code named; the next login uses it.
inline std::string cdkeyloginuid;

}
