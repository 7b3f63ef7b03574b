/*
 * Closes a battle as won or lost, shows its result and reports it. Victory and defeat take a
 * similar path: special modes leave early, the end is told, a wait for the answer begins, the
 * state is set and the report goes out according to the mode. The gains are collected in fields
 * that TakeStock clears, so it has to run before anything is added. A stage's victory is shown
 * only when the reply comes, or by the frame loop when it doesn't. The two share
 * _forcePushAccountTimer: from 0 on it is waiting, -1 means settled and -2 means shown without a
 * reply.
 */
#include "battle/flow/GameManager.h"
#include "app/APP.h"
#include "battle/Shorthand.h"
#include "battle/field/AnimalATKAndDamage.h"
#include "battle/flow/BattleTally.h"
#include "battle/flow/Event_StageAccount.h"
#include "battle/flow/PVEMissionManager.h"
#include "battle/modes/GameModes.h"
#include "core/EventManager.h"
#include "core/TimeEventManager.h"
#include "core/events/Battle.h"
#include "core/player/PlayerBag.h"
#include "core/player/PlayerBattle.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerStages.h"
#include "core/player/PlayerUnits.h"
#include "core/player/PlayerWallet.h"
#include "core/player/PropRecords.h"
#include "core/player/StageRecords.h"
#include "net/ActionParam.h"
#include "net/requests/BattleResultRequests.h"
#include "net/requests/MissionRequests.h"
#include "net/requests/ProfileRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "settings/GameConfige.h"
#include "settings/ModeSettings.h"
#include "settings/PlayerSettings.h"
#include "tables/collections/MajorPowerTables.h"
#include "tables/room/UnitTables.h"
#include "ui/framework/UIFactory.h"
#include "ui/widgets/FloatDamage.h"
#include "util/battle/BattleStart.h"
#include "util/battle/BattleSync.h"

namespace {

void Open(EUIResID screen) { UIFactory::Instance().PushGamePanel(screen); }

/// Over the result of duels, which is open by then: it would be seen for a frame.
void OpenStageAccount()
{
    Open(UIID_StageAccount);
    if (const Maybe<UIBasicPanel> below = UIFactory::Instance().GetUiPanel(UIID_Account)) {
        below->GetNode().SetActive(false);
    }
}

bool IsLesson() { return GameConfige::_stageType() == StageType::Tutorial; }

Maybe<ATKAndDamage> PartAt(const Maybe<Node>& node) { return node ? node->Get<ATKAndDamage>() : nullptr; }

/// One of its halves still hangs.
bool BoardStands(const Node& board)
{
    // A half that is missing or has no ATKAndDamage counts as fallen, so one living half is
    // enough.
    for (const std::string_view name : { "woodL", "woodR" }) {
        const Maybe<ATKAndDamage> half = PartAt(board.Find(name));
        if (half && half->Hp > 0) {
            return true;
        }
    }
    return false;
}

/// The server sends its list of stages only to the map, but the home screen tells what to do next too.
void KeepStars(int stage, std::vector<int> stars)
{
    PlayerStages& player = PlayerStages::Instance();
    // The better value wins for each star: 1,0,1 before and 1,1,0 now give 1,1,1. The other
    // figures of the record are passed back unchanged. A stage without a record isn't entered
    // here.
    if (const Ptr<PlayerStages::StageData> before = player.GetStage(stage)) {
        for (size_t i = 0; i < std::min(stars.size(), before->stars.size()); ++i) {
            stars[i] = std::max(stars[i], before->stars[i]);
        }
        player.UpdateStage(stage, stars, before->replayCD, before->fightSweepCount, before->eliteBuyCount);
    }
}

Callback<Ptr<ActionResult>> ResultHandler(GameManager& battle)
{
    return Callback<Ptr<ActionResult>>::Of<&GameManager::battle_result>(&battle);
}

/// What the last stage and its rewards look like on the screen.
Ptr<Event_StageAccount> StageAccount(const GameManager& battle, const std::vector<int>& stars)
{
    auto account = MakePtr<Event_StageAccount>();
    account->addMoney = battle._currentBattleAddMoney;
    // The sum leaves the gain out: a wallet of 1200 and a gain of 200 give 1000.
    account->sumMoney = PlayerWallet::Instance().Money - account->addMoney;
    account->win = battle.HasWon();
    account->scoreChange = battle._currentBattleAddExp;
    account->stageScore = stars;
    return account;
}

/// Some battles end at once, without a formation that comes down first.
void AwaitResult(GameManager& battle)
{
    // A wait that already runs keeps its time; starting it again would put off the fallback.
    if (battle._forcePushAccountTimer < 0) {
        battle.StartResultFallback();
    }
}

void TellStatisticsOfDefeat(int stage)
{
    const auto texts = NetManager::GetBattleResultStr();
    ActionParam report = { { "level_id", stage }, { "battle_array_id", PlayerUnits::Instance().playerSelectMapID } };
    report.Set("pet_list", texts.animals);
    report.Set("rope_list", texts.boards);
    report.Set("is_win", false);
    report.Set("battle_begin_time", GameConfige::battleStartTime);
    report.Set("pet_using_list", texts.animalused);
    report.Set("pet_remaining_list", texts.animalrest);
    report.Set("rope_remaining_list", texts.boardrest);
    report.Set("star_number", 0);
    report.Set("get_award_list", std::string());
    QoDataAnalyticsManager::Instance().OnTAEvent("fortuitous_meeting_end", report);
}

}

Ptr<Event_StageAccount> Event_StageAccount::BehindSoul()
{
    const PlayerBag::MajorData& kept = *PlayerBag::Instance().majorData;
    // ShowStageEnd fills these fields when a soul is shown first. An empty score means that no
    // result was kept, and callers have to expect null.
    if (kept.stageScore.empty()) {
        return nullptr;
    }
    auto account = MakePtr<Event_StageAccount>();
    account->addMoney = kept.addMoney;
    account->sumMoney = kept.sumMoney;
    account->win = kept.isWin;
    account->scoreChange = kept.scoreChange;
    account->stageScore = kept.stageScore;
    account->isFirstPass = kept.isFirst;
    return account;
}

// --- victory

void GameManager::OnVictory()
{
    const bool versus = GameConfige::_isPVP();
    if (GameConfige::_gameType == GameType::Stage_Trial_Tower) {
        ResetBattle(); // the next floor
        return;
    }
    if (GameConfige::stageID == GameDefines::PeakFightStageId) {
        // CheckEnd takes the Null state as ended, so the same victory isn't found again on the
        // next frame.
        SetGameState(GameState::Null);
        Tell(EID_NewbeeBattleAccount);
        return;
    }
    Tell(EID_BattleFinished);
    // A replay tells its listeners about the end but leaves before anything is recorded, counted
    // or reported.
    if (GameConfige::isReplay()) {
        return;
    }
    AwaitResult(*this);
    if (versus) {
        Util::RecodeReplayData();
    }
    if (IsLocalTurn()) {
        const Maybe<ATKAndDamage> attacker = PartAt(_lastAttacker.Get());
        // An attacker that no longer exists is entered under 0.
        _tally->AddMutiKillDic(attacker ? attacker->GetObjRealID() : 0);
    }
    GameConfige::iPVPTimesFromAppLoad += versus ? 1 : 0;
    SetGameState(GameState::Victory);
    if (versus || IsLesson()) {
        Open(UIID_Account);
    }
    if (!versus && GameConfige::stageID == GameDefines::PracticeStageID) {
        OpenStageAccount();
        // Practice is reported to nobody, so no reply will end the wait; without this the fallback
        // would open a second result after 8 seconds.
        _forcePushAccountTimer = -1;
        Tell(EID_StageAccount);
        return;
    }
    ReportVictory();
    TimeEventManager::Instance().ReleaseBattle();
}

void GameManager::ReportVictory()
{
    // Has to come before CountStandingBoards, because it clears the sums that the boards add to.
    TakeStock();
    _currentBattleAddExp = GameDefines::BATTLE_GAIN_EXP;
    CountStandingBoards();
    const GameMode& mode = GameModes::Current();
    // The order decides: a lesson outside versus comes before a mode's own report, and that comes
    // before the general ones. What the mode wants done afterwards runs in every case.
    if (!mode.versus && IsLesson()) {
        OpenStageAccount();
        ReportLesson();
        QoDataAnalyticsManager::Instance().OnMissionCompleted(ToText(GameConfige::stageID));
    } else if (mode.reportVictory) {
        mode.reportVictory(*this);
    } else if (mode.versus) {
        ReportVersus();
    } else {
        ReportStageEnd();
    }
    if (mode.afterVictory) {
        mode.afterVictory(*this);
    }
}

/// What the player had before the rewards.
void GameManager::TakeStock()
{
    PlayerWallet& player = PlayerWallet::Instance();
    PlayerBattle::Instance().battleStartMoney = player.Money;
    _battleStartMoney = player.Money;
    _battleStartExp = PlayerLevel::Instance().Exp;
    _battleStartDiamond = player.Diamond;
    _currentBattleAddMoney = 0;
    _currentBattleAddExtMoney = 0;
    _currentBattleAddDiamond = 0;
}

void GameManager::CountStandingBoards()
{
    // Only boards on the local side count, and one half is enough. Two standing boards worth 2 and
    // 3 extra diamonds add 5; a type without a row adds nothing.
    for (const Ref<Node>& object : Objects(IsLocalLeft())) {
        if (!object || !object->Get<BoardMassManage>() || !BoardStands(*object)) {
            continue;
        }
        if (const Maybe<const DataBoards> row
            = TableBoards::Instance().GetData(static_cast<uint32_t>(object->Get<ObjIndex>()->typeID))) {
            _currentBattleAddDiamond += row->extraAddDiamond;
            _currentBattleAddExtMoney += row->extraAddMoney;
        }
    }
}

void GameManager::ReportVersus()
{
    // Asked for once, so the report and the daily total use the same amount. After a defeat the
    // diamonds sent are 0, since TakeStock cleared them and no boards were counted.
    const int piggy = _tally->PiggyAward();
    NetManager::SendBattleResult(HasWon(), piggy, _currentBattleAddDiamond, "", "", 1, ResultHandler(*this));
    NetManager::SendUseAnimalStr(GetAnimalUseStr());
    PlayerWallet::Instance().EverydayBattleBuffAwardMoney += piggy;
}

void GameManager::ReportLesson()
{
    NetManager::SendBattleResult(HasWon(), 0, 0, "", "", 0, ResultHandler(*this));
    NetManager::SendUseAnimalStr(GetAnimalUseStr());
}

void GameManager::ReportStageEnd()
{
    // Drops what CountStandingBoards has just added, so the boards bring nothing extra in a stage.
    _currentBattleAddMoney = 0;
    _currentBattleAddExtMoney = 0;
    _currentBattleAddDiamond = 0;
    const int stage = GameConfige::stageID;
    PVEMissionManager& missions = PVEMissionManager::Instance();
    missions.CheckStageMission(stage);
    std::vector<int> stars = missions.stars;
    // Fills up with zeros or cuts off, so that the three stars read below exist.
    stars.resize(3);
    NetManager::RequestCostVit(Util::IsEliteStageId(stage) ? 2 : 1);
    QoDataAnalyticsManager::Instance().OnMissionCompleted(std::to_string(stage));
    const Ptr<PlayerStages::StageData> record = PlayerStages::Instance().GetStage(stage);
    // Must be settled before the request, because KeepStars changes the record when the reply
    // comes. A first star of 1 counts as first with no record or a recorded 0, but not with a
    // recorded 1.
    const bool isFirst = stars[0] > (record && !record->stars.empty() ? record->stars[0] : 0);
    const auto soul = isFirst ? TableMajorPowerMain::Instance().GetDataByStageId(stage) : nullptr;
    // A soul is shown only on the first pass and only while the player has fewer than its number
    // of source stages.
    const bool hasSoul = soul
        && !PlayerBag::Instance().majorData->EnoughCountById(
            static_cast<int>(soul->Id), static_cast<int>(soul->From_Stage.size()));
    // The stars and flags are captured by value, as the reply comes after this method has
    // returned.
    const auto onReply = [this, stage, stars, isFirst, hasSoul](const Ptr<ActionResult>& reply) {
        KeepStars(stage, stars);
        ShowStageEnd(stars, isFirst, hasSoul, reply);
    };
    // The stars travel as decimal digits: 1, 0 and 1 become 101.
    NetManager::RequestStageEnd(stage, stars[0] * 100 + stars[1] * 10 + stars[2], _currentBattleAddExp,
        _currentBattleAddMoney, { this, onReply });
}

void GameManager::ShowStageEnd(
    const std::vector<int>& stars, bool isFirst, bool hasSoul, const Ptr<ActionResult>& reply)
{
    const Ptr<Event_StageAccount> account = StageAccount(*this, stars);
    account->isFirstPass = isFirst;
    const bool late = _forcePushAccountTimer < -1; // the player has been told that no result came
    if (hasSoul) { // it shows first and ends the wait; the result comes without it when it stays away
        PlayerBag::MajorData& waiting = *PlayerBag::Instance().majorData;
        waiting.addMoney = account->addMoney;
        waiting.sumMoney = account->sumMoney;
        waiting.isWin = account->win;
        waiting.scoreChange = account->scoreChange;
        waiting.stageScore = stars;
        waiting.isFirst = true;
    }
    if (hasSoul && !late) {
        // The wait goes on here. If nothing else ends it, UpdateResultFallback opens the result
        // with the values just kept.
        return;
    }
    // Settles the wait before the result opens, so the fallback doesn't open it again.
    _forcePushAccountTimer = -1;
    // Only a repeated pass lists the items from the reply. A missing reply leaves the list empty,
    // and the result is shown all the same.
    if (!isFirst && reply) {
        for (const ActionResult& award : reply->GetList("Children_1")) {
            account->sweepAwardList.emplace_back(award.Get<int>("itemId"), award.Get<int>("itemCount"));
        }
    }
    Open(UIID_StageAccount);
    Tell(EID_StageAccount, account);
}

// --- defeat

void GameManager::OnGameOver()
{
    const GameMode& mode = GameModes::Current();
    if (GameConfige::stageID == GameDefines::PeakFightStageId) {
        Tell(EID_NewbeeBattleAccount);
        return;
    }
    if (mode.type == GameType::World_Boss) {
        OnVictory(); // whatever damage was dealt counts
        return;
    }
    Tell(EID_BattleFinished);
    if (GameConfige::isReplay()) {
        return;
    }
    AwaitResult(*this);
    // A mode with its own handler skips the general defeat, and the state changes only after the
    // handler has run.
    if (mode.reportDefeat) {
        mode.reportDefeat(*this);
        SetGameState(GameState::GameOver);
        return;
    }
    // Comes before the reports, because it clears the gains and sets the experience they may read.
    AcceptDefeat();
    if (mode.versus) {
        ReportVersus();
    } else if (IsLesson()) {
        ReportLesson();
    } else {
        ReportLostStage();
    }
    TimeEventManager::Instance().ReleaseBattle();
}

void GameManager::AcceptDefeat()
{
    const bool versus = GameConfige::_isPVP();
    const bool coop = GameConfige::_gameType == GameType::P2VE;
    if (versus) {
        Util::RecodeReplayData();
        ++GameConfige::iPVPTimesFromAppLoad;
    }
    if (versus || IsLesson()) {
        Open(UIID_Account);
        // Animals that still live are set to 0 Hp, so the next count finds none on the losing
        // side. In P2VE they are left as they are.
        for (const Ref<Node>& animal : coop ? NodeList() : Animals(IsLocalLeft())) {
            if (const Maybe<ATKAndDamage> atk = PartAt(animal.Get())) {
                atk->Hp = 0;
            }
        }
    } else {
        Open(UIID_StageAccount);
        Util::DelayStage(GameConfige::stageID);
    }
    SetGameState(GameState::GameOver);
    TakeStock();
    constexpr int kLossExp = 5;
    _currentBattleAddExp = kLossExp;
}

void GameManager::ReportLostStage()
{
    const int stage = GameConfige::stageID;
    // Stages 501 to 505, both included, send no failure event; the statistics below go out for
    // them too.
    if (stage < 501 || stage > 505) {
        QoDataAnalyticsManager::Instance().OnMissionFailed(std::to_string(stage), "失败");
    }
    // Replaces the 5 from AcceptDefeat before StageAccount reads it, so a lost stage shows no
    // experience.
    _currentBattleAddExp = 0;
    TellStatisticsOfDefeat(stage);
    // The result is filled right here without a reply, so the wait that OnGameOver started has to
    // end.
    _forcePushAccountTimer = -1;
    Tell(EID_StageAccount, StageAccount(*this, { 0, 0, 0 }));
}

// --- what a result tells

std::string GameManager::GetAnimalUseStr()
{
    std::vector<int> ids;
    for (const Ref<Node>& object : Objects(IsLocalLeft())) {
        const Maybe<AnimalATKAndDamage> animal = object ? object->Get<AnimalATKAndDamage>() : nullptr;
        // Several animals of one kind are named once, in the order in which they are first found,
        // whether they still live or not.
        if (animal && std::find(ids.begin(), ids.end(), animal->GetObjRealID()) == ids.end()) {
            ids.push_back(animal->GetObjRealID());
        }
    }
    std::string text;
    for (const int id : ids) {
        // Brings every id into the range that starts at the offset. Were the offset 1000, both 23
        // and 1023 would be written as 1023.
        text += (text.empty() ? "" : ",") + std::to_string(id % kHeroOffset + kHeroOffset);
    }
    return text;
}

// --- a victory that counts what is left

void GameManager::OnVictoryAccount()
{
    SetGameState(GameState::Victory);
    // Only shows what is left; the amounts aren't added to any gain here.
    for (const Ref<Node>& object : Objects(GameConfige::_isClient)) {
        if (!object) {
            continue;
        }
        const int id = object->Get<ObjIndex>() ? object->Get<ObjIndex>()->typeID : 0;
        const auto show = [](int money, Node& at) {
            FloatDamage::Spawn(money, 1, EFloatDamageType::money_add, DamageAttributeType::物理伤害, {}, 0, 50, at);
        };
        if (const Maybe<AnimalATKAndDamage> animal = object->Get<AnimalATKAndDamage>()) {
            const Maybe<const DataAnimals> row = TableAnimals::Instance().GetData(static_cast<uint32_t>(id));
            // A fallen animal shows nothing, and neither does one whose type has no row.
            if (animal->Hp > 0 && row) {
                show(row->cost, *object);
            }
        } else if (object->Get<BoardMassManage>() && BoardStands(*object)) {
            const Maybe<const DataBoards> row = TableBoards::Instance().GetData(static_cast<uint32_t>(id));
            if (row) {
                show(row->cost, *object->Find("woodM"));
            }
        }
    }
    APP::StartRoutine(*this, Wait2OnVictory());
}

Routine GameManager::Wait2OnVictory()
{
    // The numbers have a second on the screen before OnVictory goes on to the result.
    co_await Seconds(1);
    OnVictory();
}
