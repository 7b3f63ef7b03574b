/*
 * Works out values that depend on the running battle, the loaded tables or the device's storage,
 * and keeps the account's credentials. Setters of the account write memory and storage together,
 * while Pid and Password read memory alone, so a value from an earlier run has to be set again
 * before they return it. Field bounds and flight time are computed anew on each call and follow
 * the battle's special rules; table lookups need their tables loaded first.
 */
#include "settings/GameDefines.h"

#include "core/player/PlayerVip.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Variables.h"
#include "engine/widget/QoScreenOffset.h"
#include "settings/Animals.h"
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

    // The pointer to member picks which angle column is read, so one loop serves both the field
    // and the shop dictionary.
    Dict<int32_t, int32_t> ArmAngles(int Animals::Row::* angle)
    {
        Dict<int32_t, int32_t> angles;
        for (const Animals::Row& animal : Animals::kAll) {
            angles.Set(Animals::Type(animal.species), animal.*angle);
        }
        return angles;
    }

    // The key is built from BlockId at the moment of the call, so the server must be chosen before
    // a guest id is read or written.
    std::string GuestKey() { return Format("guest_user_id{0:00}", BlockId); }

    // Despite the name, this rule makes the field taller: UpBoard and DownBoard then span 50 to
    // -60, which is 110 units, instead of 60 to -15, which is 75. The side bounds stay the same.
    bool NarrowField() { return GameConfige::HasSpecialType(SpecialGameType::月亮); }

}

Dict<int32_t, int32_t> AnimalArmAngleDic = ArmAngles(&Animals::Row::armAngle);
Dict<int32_t, int32_t> AnimalArmAngleInShopDic = ArmAngles(&Animals::Row::armAngleInShop);

void ReadVariables()
{
    _gameserver_url = _chooseserver_url = Variables::GetText("ServerAddress");
    VersionInfo::cdn_start_url = Variables::GetText("ContentAddress");
    VersionInfo::GameID = Variables::GetText("game_id", VersionInfo::GameID);
    VersionInfo::ChannelNameStr = Variables::GetText("channel_name", VersionInfo::ChannelNameStr);
    USE_LOCAL_TABLE = Variables::GetBool("local_tables", USE_LOCAL_TABLE);
}

int32_t GuestUserID() { return Preferences::GetInt(GuestKey()); }
void SetGuestUserID(int32_t id) { Preferences::SetInt(GuestKey(), id); }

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

// Leaves the password in memory untouched; Password returns this value only after it went through
// SetPassword.
std::string StoredPassword() { return Secrets::Get("password"); }

bool IsRealPlayer(int64_t userid)
{
    const auto between = [userid](int64_t first, int64_t last) { return userid >= first && userid <= last; };
    // Both ends of each range are excluded: 9999 passes, 10000 does not. The robot partner's id,
    // 100000, sits just past the first range and needs its own test.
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
    // Co-op boss battles halve the time after the special rule has chosen it: 1.7 becomes 0.85 and
    // 1.1 becomes 0.55.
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
    // The static local is drawn at the first call and kept, so later calls agree on the same delay
    // of a little over an hour.
    static const int32_t seconds = 3600 + Util::RandomRange(1, 100);
    return seconds;
}

IntLists PackTypeSetting()
{
    IntLists types = { { DataEquipType }, { GemItemType } };
    // The order of the rows sets the order of the tabs. A missing row adds no empty list, so the
    // tab after it moves one place forward.
    for (const uint32_t row : { 10165u, 10156u }) {
        if (const auto setting = TableClientConfig::Instance()[row]) {
            types.push_back(Util::GetArticle_Int(setting->value));
        }
    }
    return types;
}

const Dict<int32_t, int32_t>& NpcTalkDic() { return TableNPCTalk::Instance().Answers(); }

}
