/*
 * Shows the attack log, the defence log and the list of enemies in three tabs. Choosing a tab
 * stores it in _logType, asks for its log if needed and paints at once what Season() holds; update
 * events paint it again later. A flag for each log prevents repeated requests, and
 * Season().bForceRefreshDefendLog overrides the one for defences and lights the red dot. Clicks on
 * rows lead to an enemy's city or, through ChangeEnemy, alter the list of enemies.
 */
#include "screens/guild/city/CityLogPage.h"

#include "core/events/Guild.h"
#include "net/requests/GuildWarRequests.h"
#include "ui/kit/Kit.h"

using CityLook::Season;

namespace {

// Puts the newest fight first.
bool SortLogByTime(const GVGLogInfo& a, const GVGLogInfo& b) { return a.time > b.time; }

void ShowCityOpponent(View row, int userId, std::string_view name, int power)
{
    Kit::ShowHead(row["FR_Head"], { .id = userId });
    row["LB_Name"].Literal(name);
    row["LB_Power"].Number(power);
}

void TrackEnemy(int userId, const char* operation)
{
    CityLook::Track("gvg_operate_enemy", { { "target_id", userId }, { "op_type", std::string(operation) } });
}

void OnEnemyGoClick(int userId)
{
    // The enemy is looked up by id at the click, so one who has left the list since the row was
    // painted is ignored.
    const auto enemy = Season().GetEnemyInfo(userId);
    if (!enemy || !GVGManager::CityRow(enemy->enemyCityId)) {
        return;
    }
    // A city level below 1 means that he holds no territory, so this is told before the question
    // of reach.
    if (GVGManager::CityLevel(enemy->enemyCityId) < 1) {
        Kit::Say(Kit::Words("对方还没有占领任何领地"));
    } else if (!Season().IsCanChallengeCity(enemy->enemyCityId)) {
        Kit::Say(Kit::Words("无法到达对手领地所在的城市"));
    } else {
        CityLook::OpenCity(enemy->enemyCityId, enemy->enemyMineId);
        TrackEnemy(userId, "locate");
    }
}

}

void CityLogPage::Initialize()
{
    CityPopUp::Initialize();
    Tabs& tabs = Tabs::On(Ui());
    // The order counts: tabs are selected from 0, so the enemies must be third for Select(kEnemies
    // - 1) to reach them.
    tabs.Add(Ui("BT_Attack"), [this] { Choose(CityWarCodes::kAttacks); });
    tabs.Add(Ui("BT_Defence"), [this] { Choose(CityWarCodes::kDefences); });
    tabs.Add(Ui("BT_List"), [this] { Choose(kEnemies); });
}

void CityLogPage::OnShow()
{
    RefreshOn({ EID_GVGLogUpdate, EID_GVGEnemyUpdate });
    Listen(EID_GVGForceDefendUpdate, EventCallBack::Of<&CityLogPage::EventForceDefendUpdate>(this));
    FetchLog(); // he may have been attacked while another screen lay over this one
}

void CityLogPage::Open()
{
    _logType = CityWarCodes::kAttacks;
    // Cleared before the page shows, so that a new opening asks again. FetchLog raises the flag at
    // its first call, and further calls in the same opening send nothing.
    _logReuqestAttack = _logRequestDefend = false;
    NetManager::RequestEnemyUpdate(0, CityWarCodes::kFetchEnemies);
    Show();
    Tabs::On(Ui()).Select(0);
    CityLook::TrackSection("report");
}

void CityLogPage::Choose(int logType)
{
    _logType = logType;
    // Comes before the painting, because fetching defences takes the news flag down and
    // SetLogButton reads it for the red dot.
    FetchLog();
    RefreshLog();
    Kit::ScrollTo(Ui(logType == kEnemies ? "ScrollViewEnemy" : "ScrollViewLog"));
}

void CityLogPage::FetchLog()
{
    if (_logType == CityWarCodes::kDefences) {
        // The exchange is reached on the attack tab alone, so other tabs don't mark that log as
        // asked for. A failed request lowers the flag and allows another try.
        FetchDefences();
    } else if (_logType == CityWarCodes::kAttacks && !std::exchange(_logReuqestAttack, true)) {
        _attackFetch.Send(
            [] { NetManager::RequestGVGLogUpdate(CityWarCodes::kAttacks); }, [this] { _logReuqestAttack = false; });
    }
}

/// The red dot comes back when the news that it stood for doesn't arrive.
void CityLogPage::FetchDefences()
{
    const bool hasNews = std::exchange(Season().bForceRefreshDefendLog, false);
    // The exchange comes first in the condition so that the flag is raised even when news forces a
    // request. A log already asked for is skipped only without news.
    if (std::exchange(_logRequestDefend, true) && !hasNews) {
        return;
    }
    const auto failed = [this, hasNews] {
        _logRequestDefend = false;
        // Or-ing keeps news that came in while the request was under way, even if this request had
        // none of its own.
        Season().bForceRefreshDefendLog |= hasNews;
        SetLogButton(_logType);
    };
    _defenceFetch.Release(); // what is under way may be older than the news
    _defenceFetch.Send([] { NetManager::RequestGVGLogUpdate(CityWarCodes::kDefences); }, failed);
}

void CityLogPage::EventForceDefendUpdate()
{
    // On the defence tab this takes up the news at once and the dot stays off; on the others the
    // news waits and the dot lights.
    FetchLog();
    SetLogButton(_logType);
}

void CityLogPage::RefreshLog()
{
    SetLogButton(_logType);
    if (_logType == kEnemies) {
        ShowEnemyUI();
    } else {
        ShowLogUI(_logType);
    }
}

void CityLogPage::SetLogButton(int logType)
{
    Ui("BT_Defence/Red_Point").Show(Season().bForceRefreshDefendLog);
    Ui("ScrollViewLog").Show(logType != kEnemies);
    Ui("ScrollViewEnemy").Show(logType == kEnemies);
}

void CityLogPage::ShowLogUI(int logType)
{
    // Sorts a copy, so the list in Season() keeps its order. Fights of the same time stay in the
    // order in which they came.
    std::vector<GVGLogInfo> logs = logType == CityWarCodes::kAttacks ? Season().attackLogList : Season().defendLogList;
    std::ranges::stable_sort(logs, SortLogByTime);
    Kit::FillLong(
        Ui("ScrollViewLog"), std::move(logs), [this](View row, const GVGLogInfo& log) { UpdateLogItem(row, log); });
}

void CityLogPage::ShowEnemyUI()
{
    // Shown in the order of Season(), because OnLogItemClick uses a position in that list as the
    // row to scroll to.
    Kit::FillLong(Ui("ScrollViewEnemy"), Season().enemyInfoList,
        [this](View row, const GVGEnemyInfo& enemy) { UpdateEnemyItem(row, enemy); });
}

void CityLogPage::UpdateLogItem(View row, const GVGLogInfo& log)
{
    ShowCityOpponent(row, log.otherUserId, log.name, log.power);
    row["FR_Win"].Show(log.isWin);
    row["FR_Lose"].Show(!log.isWin);
    row["LB_Time"].Text(log.time.ToString("yyyy/M/d H:m:s"));
    const bool isRival { Season().GetEnemyInfo(log.otherUserId) };
    // Offered on lost fights alone. Its click leads to an enemy already listed, or asks whether to
    // add him.
    row["BT_Repay"]
        .Show(!log.isWin)
        .Text(Kit::Words(isRival ? "宿敌" : "记为宿敌"))
        .Picture(isRival ? "ui-btn-teal" : "ui-btn-coral")
        .Click([this, id = log.otherUserId] { OnLogItemClick(id); });
}

void CityLogPage::UpdateEnemyItem(View row, const GVGEnemyInfo& enemy)
{
    ShowCityOpponent(row, enemy.enemyId, enemy.enemyName, enemy.power);
    row["FR_Count/FR_Win/LB_WinCount"].Number(enemy.winTimes);
    row["FR_Count/FR_Lose/LB_LoseCount"].Number(enemy.loseTimes);
    row["BT_Find"].Click([id = enemy.enemyId] { OnEnemyGoClick(id); });
    row["BT_Remove"].Click([this, id = enemy.enemyId] { OnEnemyDeleteClick(id); });
}

void CityLogPage::OnLogItemClick(int userId)
{
    const auto& enemies = Season().enemyInfoList;
    if (const auto known = std::ranges::find(enemies, userId, &GVGEnemyInfo::enemyId); known != enemies.end()) {
        Tabs::On(Ui()).Select(kEnemies - 1);
        Kit::ScrollTo(Ui("ScrollViewEnemy"), static_cast<int>(known - enemies.begin()));
    } else if (enemies.size() >= GVGManager::enemyMaxCount) {
        // The limit is checked after the search, so a full list still lets the player jump to an
        // enemy who is in it.
        Kit::Say(Kit::Words("宿敌名单已达上限"));
    } else {
        Kit::Ask(Kit::Words("是否将该玩家列入宿敌名单？"),
            { this, [this, userId] { ChangeEnemy(userId, CityWarCodes::kAddEnemy); } });
    }
}

void CityLogPage::OnEnemyDeleteClick(int userId)
{
    Kit::Ask(Kit::Words("是否将该玩家移出宿敌名单（你们之间的交战记录也会清空）？"),
        { this, [this, userId] { ChangeEnemy(userId, CityWarCodes::kRemoveEnemy); } });
}

void CityLogPage::ChangeEnemy(int userId, int change)
{
    // Adding moves to the enemies' tab, where the new entry will appear. Removing stays there, and
    // the lowered flags make the next visit to either log fetch it again.
    if (change == CityWarCodes::kAddEnemy) {
        Tabs::On(Ui()).Select(kEnemies - 1);
    } else {
        _logReuqestAttack = _logRequestDefend = false; // his fights leave both logs
    }
    NetManager::RequestEnemyUpdate(userId, change);
    TrackEnemy(userId, change == CityWarCodes::kAddEnemy ? "add" : "del");
}
