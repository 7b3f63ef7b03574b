#include "settings/GameDefines.h"

#include "core/player/PlayerVip.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Variables.h"
#include "engine/widget/QoScreenOffset.h"
#include "settings/EquipmentSettings.h"
#include "settings/GameConfige.h"
#include "settings/ModeSettings.h"
#include "settings/Secrets.h"
#include "settings/VersionInfo.h"
#include "tables/ClientConfigTables.h"
#include "tables/shops/VipTables.h"
#include "tables/social/TalkTables.h"
#include "util/Random.h"
#include "util/battle/Field.h"
#include "util/goods/Vip.h"
#include "util/text/TableText.h"

namespace GameDefines {

namespace {

    constexpr int kUnlockChange = 10010;

    std::string _pid;
    std::string _pwd;

    bool NarrowField() { return GameConfige::HasSpecialType(SpecialGameType::月亮); }

}

Dict<int32_t, int32_t> AnimalArmAngleDic = { { 10001, 0 }, { 10002, 0 }, { 10003, 25 }, { 10004, 25 }, { 10005, 25 },
    { 10006, 25 }, { 10007, 10 }, { 10008, 0 }, { 10009, 10 }, { 10010, 45 }, { 10011, -35 }, { 10012, 45 },
    { 10013, 0 }, { 10014, 0 }, { 10015, -80 }, { 10016, 0 }, { 10017, 0 }, { 10018, 45 }, { 10019, 0 }, { 10020, 45 },
    { 10021, 45 }, { 10022, 0 }, { 10023, 0 }, { 10024, 35 }, { 10025, 0 }, { 10026, 0 }, { 10027, 45 }, { 10028, 45 },
    { 10029, 45 }, { 10030, 0 } };
Dict<int32_t, int32_t> AnimalArmAngleInShopDic = { { 10001, 30 }, { 10002, 35 }, { 10003, 75 }, { 10004, 75 },
    { 10005, 75 }, { 10006, 90 }, { 10007, 75 }, { 10008, 30 }, { 10009, 90 }, { 10010, 75 }, { 10011, 35 },
    { 10012, 75 }, { 10013, 35 }, { 10014, 35 }, { 10015, 90 }, { 10016, 35 }, { 10017, 35 }, { 10018, 90 },
    { 10019, 90 }, { 10020, 75 }, { 10021, 90 }, { 10022, 35 }, { 10023, 35 }, { 10024, 90 }, { 10025, 35 },
    { 10026, 35 }, { 10027, 75 }, { 10028, 75 }, { 10029, 90 }, { 10030, 35 } };

void ReadVariables()
{
    _gameserver_url = _chooseserver_url = Variables::GetText("ServerAddress");
    VersionInfo::cdn_start_url = Variables::GetText("ContentAddress");
    VersionInfo::GameID = Variables::GetText("game_id", VersionInfo::GameID);
    VersionInfo::ChannelNameStr = Variables::GetText("channel_name", VersionInfo::ChannelNameStr);
    USE_LOCAL_TABLE = Variables::GetBool("local_tables", USE_LOCAL_TABLE);
}

int32_t GuestUserID() { return Preferences::GetInt("guest_user_id"); }
void SetGuestUserID(int32_t id) { Preferences::SetInt("guest_user_id", id); }

const std::string& Pid() { return _pid; }

void SetPid(const std::string& id)
{
    _pid = id;
    Preferences::SetString("passport_id", id);
}

const std::string& Password() { return _pwd; }

void SetPassword(const std::string& password)
{
    _pwd = password;
    Secrets::Set("password", password);
}

std::string StoredPassword() { return Secrets::Get("password"); }

bool IsRealPlayer(int64_t userid)
{
    const auto between = [userid](int64_t first, int64_t last) { return userid >= first && userid <= last; };
    return userid >= 1 && !between(10000, 99999) && !between(2000001, 2004333) && userid != P2VERobotID;
}

bool IsAntiOneShotMode()
{
    switch (GameConfige::_gameType) {
    case GameType::Rank:
    case GameType::Arcade:
    case GameType::Relex:
    case GameType::Arena:
        return true;
    case GameType::Stage_tree:
        return GameConfige::stageID != PracticeStageID;
    default:
        return false;
    }
}

bool IsHairHead() { return QoScreenOffset::IsHairHead(); }

float UpBoard() { return Util::GetPelkoWorldY(NarrowField() ? 50 : 60); }
float DownBoard() { return Util::GetPelkoWorldY(NarrowField() ? -60 : -15); }
float LeftBoard() { return Util::GetPelkoWorldX(-40); }
float RightBoard() { return Util::GetPelkoWorldX(98); }
float PropSpawnPosY() { return Util::GetPelkoWorldY(-5.7f); }
float PropSpawnStaticPosY() { return Util::GetPelkoWorldY(17.5f); }

float HeMaWeaponFlyTime()
{
    const float seconds = NarrowField() ? 1.1f : 1.7f;
    return GameConfige::_gameType == GameType::P2VE ? seconds / 2 : seconds;
}

int32_t unitChangeLevel()
{
    const auto row = TableUnlockLevel::Instance()[kUnlockChange];
    return row ? row->unlockParam : 0;
}

int32_t VitBuyMax() { return Util::GetVipPowerValueInt(Util::Power3_VitBuy); }

int32_t MAX_FRIEND_COUNTS()
{
    constexpr int32_t mAX_FRIEND_COUNTS = 40;
    const auto vip = PlayerVip::Instance().VipData();
    return mAX_FRIEND_COUNTS + (vip ? vip->value11 : 0);
}

int32_t AI_RESTART_SECOND()
{
    static const int32_t seconds = 3600 + Util::RandomRange(1, 100);
    return seconds;
}

IntLists PackTypeSetting()
{
    IntLists types = { { DataEquipType }, { GemItemType } };
    for (const uint32_t row : { 10165u, 10156u }) {
        if (const auto setting = TableClientConfig::Instance()[row]) {
            types.push_back(Util::GetArticle_Int(setting->value));
        }
    }
    return types;
}

const Dict<int32_t, int32_t>& NpcTalkDic() { return TableNPCTalk::Instance().Answers(); }

}
