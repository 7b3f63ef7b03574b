#pragma once

#include "base/DateTime.h"
#include "base/Dict.h"
#include "base/Geometry.h"
#include "base/Lists.h"

#include <array>
#include <string>

/// The static configuration that the whole client reads: build switches, server and account state, and what follows
/// from them. Rules, prices and ids of the game stand in a header for each subject: BattleSettings.h, UnitSettings.h …
/// Many of them are overwritten when the tables are loaded, see `TableManagement::InitClientData`.
namespace GameDefines {

inline bool IS_RELEASE_BUILD = true; // silences the game's log
inline bool USE_PLATFORM_SDK = false; // a platform's own services answer for accounts and updates
inline bool USING_QUILLET_ONE_SDK = false; // the publisher's services are in use: channel and platform follow them
inline bool QUILLET_SHOW_COSTOMERCENTER = false;
inline bool QUILLET_SHOW_USERCENTER = false;
inline bool GreenScreenBuild = false; // a plain green battle background, for recordings
inline bool APPLE_AUDIT = false; // store review: no purchases, no sharing, no tutorial
inline bool USE_GM = true; // developer mode
inline bool GM_CMD_SEND = true;
inline bool OPEN_SHARE = false;
inline bool OUT_SEA_PACKAGE = false; // overseas build
inline bool IOS_APPSTORE_OR_GOOGLEPLAY = false; // store build
inline bool SHOW_LOG_ON_SCREEN = false;
inline bool SHOW_WIN_LOSE = false;
inline bool USE_LOCAL_TABLE = false; // plain .txt tables instead of the packed ones, and no update at the login
inline bool _isDebugAIStrategy = false;
inline bool _isDebugBattleInfo = false;
inline bool QQInstalled = true;
inline bool WXInstalled = true;
inline std::string _svn_revision = "74201"; // part of the version label
inline constexpr int GameSpeedSize = 5; // steps of the battle speed slider
inline constexpr int GameSpeedRate = 5;

/// What amounts of money in tables are multiplied by; set before any row is finished.
inline int32_t MONEY_RATE = 10;
inline int32_t INIT_MONEY_RATE = 10;

// the purchase under way
inline std::string CHARGE_ORDER_ID;
inline int32_t CHARGE_ITEM_ID = 0;
inline Dict<std::string, std::string> CHARGE_Info_cache_kv;

// the chosen server
inline int32_t SectionId = 1;
inline int32_t BlockId = 1;
inline int32_t BlockId_logic = 0;
inline std::string ServerIP_Port;
inline std::string _gameserver_url; // until a server is chosen; from the setting "ServerAddress"
inline std::string _chooseserver_url; // the server list; from the setting "ServerAddress"
inline std::string _battleserver_url; // while a match is on
inline std::string _gmset_gate_url;
inline DateTime serverOpenTime;

// the account
inline std::string _UID; // at the publisher
inline int32_t _LeavePoint = -1; // last point of the tutorial that was reported
inline std::string ChannelQQ;
/// The player that this device's guest has on the chosen server; 0: none that it knows of.
int32_t GuestUserID();
void SetGuestUserID(int32_t id);
const std::string& Pid();
void SetPid(const std::string& id);
/// In memory only; the device keeps it enciphered.
const std::string& Password();
void SetPassword(const std::string& password);
/// What an earlier run kept, deciphered; empty when there is none.
std::string StoredPassword();

/// Takes addresses and names of this build from the installation's settings; once, at the start.
void ReadVariables();

/// Not a robot or another made-up player.
bool IsRealPlayer(int64_t userid);
/// In these battles one hit may not decide everything.
bool IsAntiOneShotMode();
bool IsHairHead(); // wider than 16:9

// bounds of the field and heights of its props, in world units
float UpBoard();
float DownBoard();
float LeftBoard();
float RightBoard();
float PropSpawnPosY();
float PropSpawnStaticPosY();
/// Seconds.
float HeMaWeaponFlyTime();

int32_t unitChangeLevel();
int32_t VitBuyMax();
int32_t MAX_FRIEND_COUNTS();
/// Seconds, drawn once a run.
int32_t AI_RESTART_SECOND();

/// Animal type id → angle of the arm in degrees, on the field and in the shop.
extern Dict<int32_t, int32_t> AnimalArmAngleDic;
extern Dict<int32_t, int32_t> AnimalArmAngleInShopDic;
/// The positions that stand in front, by formation layout.
inline IntLists FormationFrontIDList = { { 8, 9, 10, 11, 12, 13, 14 }, { 9, 12, 13, 14 }, { 1, 8, 10, 11, 12 } };
inline constexpr std::array AnimalFormationPosArr = { 1, 2, 5, 8, 9, 12 };
inline constexpr std::array BoardFormationPosArr = { 3, 7, 11, 14, 16 };
/// Item types by tab of the bag.
IntLists PackTypeSetting();
/// Text id of a phrase → text id of the answer that a computer opponent gives.
const Dict<int32_t, int32_t>& NpcTalkDic();

inline constexpr std::array<Color, 9> QualityDefColor = {
    Color::Hex(0xFFFFFF),
    Color::Hex(0x12B88A),
    Color::Hex(0x0EA9D2),
    Color::Hex(0xA94CFB),
    Color::Hex(0xFFAC2F),
    Color::Hex(0xFF6B6B),
    Color::Hex(0xFF6B6B),
    Color::Hex(0xFFFF00),
    Color::Hex(0xFFFF00),
};
/// For the qualities 3 to 9.
inline constexpr std::array<std::string_view, 7> QualitySpriteName = {
    "UI_NewStyle_Room_Quality_3",
    "UI_NewStyle_Room_Quality_4",
    "UI_NewStyle_Room_Quality_5",
    "UI_NewStyle_Room_Quality_6",
    "UI_NewStyle_Room_Quality_7",
    "UI_NewStyle_Room_Quality_8",
    "UI_NewStyle_Room_Quality_9",
};

}
