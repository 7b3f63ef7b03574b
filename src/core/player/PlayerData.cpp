#include "core/player/PlayerData.h"

#include "core/Manager.h"
#include "core/player/EventRecords.h"
#include "core/player/FormationData.h"
#include "core/player/GuildRecords.h"
#include "core/player/PracticeRecords.h"
#include "core/player/PropRecords.h"
#include "core/player/RankRecords.h"
#include "core/player/RecordData.h"
#include "core/player/SocialRecords.h"
#include "core/player/StageRecords.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Variables.h"
#include "features/collections/BadgeManager.h"
#include "features/missions/AchievementManager.h"
#include "settings/EquipmentSettings.h"
#include "settings/ItemSettings.h"
#include "settings/VersionInfo.h"
#include "tables/ranks/GradeTables.h"
#include "tables/role/RoleTables.h"
#include "util/Time.h"

namespace {

constexpr int kSummonXRCoin = 81134;
constexpr int kSummonSSRCoin = 81133;
constexpr int kDiceCoin = 81147;
constexpr int kGoldCatCoin = 81148;
constexpr int kSilverCatCoin = 81149;
constexpr int kCopperCatCoin = 81150;
constexpr int kRenameCard = 190001;
constexpr int kSweepingTicket = 9999999;

struct Models {
    std::unique_ptr<PlayerData> current;
    std::unique_ptr<PlayerData> former;
};

Models& TheModels()
{
    static Models models;
    return models;
}

/// How many the first stack of an item holds.
int CountOfFirstStack(const GoodList& goods, int itemId)
{
    const auto good = std::find_if(goods.begin(), goods.end(), [=](const auto& g) { return g->itemId == itemId; });
    return good == goods.end() ? 0 : (*good)->count;
}

}

PlayerFields::PlayerFields()
    : myPropData(MakePtr<UserPropData>())
    , _leftFormation(MakePtr<FormationData>())
    , _rightFormation(MakePtr<FormationData>())
    , enemyFormation(MakePtr<FormationData>())
    , majorData(MakePtr<MajorData>())
    , waterContainer(MakePtr<WaterContainerInfo>())
    , foodContainer(MakePtr<FoodContainerInfo>())
    , eventActivityData(MakePtr<EventActivityData>())
    , MyRankActivityData(MakePtr<RankActivityData>())
    , FirstData(MakePtr<WorldPvBossFirst>())
{
}

PlayerFields::~PlayerFields() = default;
PlayerData::PlayerData() = default;
PlayerData::~PlayerData() = default;

std::string PlayerData::teststring() { return Variables::GetText("CipherKey"); }

PlayerData& PlayerData::Instance()
{
    Models& models = TheModels();
    if (!models.current) {
        models.current = std::make_unique<PlayerData>();
        RememberManager([] { TheModels() = {}; });
    }
    return *models.current;
}

void PlayerData::Release()
{
    Models& models = TheModels();
    Instance();
    models.former = std::exchange(models.current, std::make_unique<PlayerData>());
    models.former->Retire();
    models.current->InitDatas();
}

void PlayerData::InitDatas()
{
    Level = 1;
    CurrentLevel = 1;
    CurrentExp = 0;
    my_otherRankData = MakePtr<OtherRankData>();
    stageInfo = MakePtr<StageInfo>();
    InitAllLocalReps();
    InitIngnoreList();
}

void PlayerData::InitIngnoreList()
{
    _ignoreTalkList.clear();
    if (Preferences::HasKey("WorldTalkIgnore")) {
        _ignoreTalkList = Text::Split(Preferences::GetString("WorldTalkIgnore"), ",", true);
    }
}

const std::string& PlayerData::GetMyCountry()
{
    if (_mycountry.empty()) {
        _mycountry = Province.substr(0, Province.find(','));
    }
    return _mycountry;
}

void PlayerData::SetHeadframe_ID(int id)
{
    _headframe_id = id;
    talk_bg_icon.clear();
    TalkBgIcon();
}

const std::string& PlayerData::TalkBgIcon()
{
    if (talk_bg_icon.empty()) {
        if (const auto frame = TableHeadFrame::Instance().GetData(_headframe_id)) {
            talk_bg_icon = frame->talk_bg_icon;
        }
    }
    return talk_bg_icon;
}

void PlayerData::SetLogin_Server_time(int64_t ticks)
{
    _server_time = ticks;
    Util::ServerToLocalTimeDelta = ticks - DateTime::UtcNow().Ticks();
}

int PlayerData::GuildMedalId() const { return myGuildData ? myGuildData->medalID : 0; }
std::string PlayerData::GuildName() const { return myGuildData ? myGuildData->name : std::string(); }
const Dict<int, Ptr<Badge>>& PlayerData::Badges() const { return BadgeManager::Badges; }

int PlayerData::AchieveLevel() const { return AchievementManager::Instance().GetStanding().level; }
int PlayerData::CatCoin() const { return goodsCountDic.Get(GameDefines::CatCoin); }
int PlayerData::StrongStone() const { return goodsCountDic.Get(GameDefines::EquipStoneIdArr[0]); }
int PlayerData::WashStone() const { return goodsCountDic.Get(GameDefines::EquipStoneIdArr[1]); }
int PlayerData::SummonXRCoin() const { return goodsCountDic.Get(kSummonXRCoin); }
int PlayerData::SummonSSRCoin() const { return goodsCountDic.Get(kSummonSSRCoin); }
int PlayerData::DiceCoin() const { return goodsCountDic.Get(kDiceCoin); }
int PlayerData::GoldCatCoin() const { return goodsCountDic.Get(kGoldCatCoin); }
int PlayerData::SilverCatCoin() const { return goodsCountDic.Get(kSilverCatCoin); }
int PlayerData::CopperCatCoin() const { return goodsCountDic.Get(kCopperCatCoin); }
int PlayerData::RenameCards() const { return CountOfFirstStack(goodList, kRenameCard); }
int PlayerData::SweepingTickets() const { return CountOfFirstStack(goodList, kSweepingTicket); }

const std::string& PlayerData::PingJiaData()
{
    if (pingJiaData.empty()) {
        if (Preferences::HasKey("PingJiaData")) {
            pingJiaData = Preferences::GetString("PingJiaData");
        } else {
            // The prompt starts counting today; this first answer stays empty.
            Preferences::SetString(
                "PingJiaData", Format("{0};{1}", VersionInfo::GetGameVersion(), DateTime::LocalNow().DayOfYear()));
        }
    }
    return pingJiaData;
}

bool PlayerData::PlayerHasHeadFrame(int id) const
{
    return std::any_of(headframes.begin(), headframes.end(), [=](const auto& frame) { return frame->ID == id; });
}

int PlayerData::Group() const
{
    if (const auto grade = TableChampionConfig::Instance().GetGradeByScore(Score_normal)) {
        return static_cast<int>(grade->id);
    }
    // No row holds a score beyond the last bound: that is the highest grade.
    const auto grades = TableChampionConfig::Instance().Values();
    return grades.empty() ? 0 : static_cast<int>(grades.back().id);
}

int PlayerData::SumBattleTimesFromBeginning() const
{
    return SumWin + SumLose + relaxWinCountFromBeginning + relaxLoseCountFromBeginning;
}
