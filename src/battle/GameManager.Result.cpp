/*
 * Closes a battle: sets its final state, opens the result screen, sends the outcome to the server
 * and fills in the rewards. OnVictory and OnGameOver are the ways in; both let special modes leave
 * early, and what remains is reported by game mode. The _currentBattleAdd fields are shared along
 * the way, so TakeStock has to clear them before rewards are counted. Several reports read the win
 * from _gameState, so the state is set before they are sent. An ordinary stage that was won shows
 * its result from the server's reply, not straight away.
 */
#include "battle/GameManager.h"
#include "app/APP.h"
#include "app/GameConfige.h"
#include "app/ModeSettings.h"
#include "app/PlayerSettings.h"
#include "battle/AnimalATKAndDamage.h"
#include "battle/BattleMissions.h"
#include "battle/Event_StageAccount.h"
#include "battle/P2VEBattleManager.h"
#include "battle/PVEMissionManager.h"
#include "battle/WorldBossBattleManager.h"
#include "core/EventManager.h"
#include "core/GuildRecords.h"
#include "core/PlayerData.h"
#include "core/StageRecords.h"
#include "core/TimeEventManager.h"
#include "features/modes/ArenaBattleManager.h"
#include "features/modes/DailyChallengeManager.h"
#include "features/modes/RescueModeManager.h"
#include "features/modes/TrialTowerManager.h"
#include "features/social/ChatManager.h"
#include "net/NetManager.h"
#include "platform/QoDataAnalyticsManager.h"
#include "protocol/ActionParam.h"
#include "screens/main/UI_Main.h"
#include "tables/MajorPowerTables.h"
#include "tables/RescueTables.h"
#include "tables/UnitTables.h"
#include "ui/framework/UIFactory.h"
#include "ui/widgets/FloatDamage.h"
#include "util/BattleStart.h"
#include "util/BattleSync.h"
#include "util/Jumps.h"
#include "util/Language.h"
#include "util/Time.h"

namespace {

void Tell(EventID id, Ptr<EventParam> param = nullptr) { EventManager::Instance().SendEvent(id, std::move(param)); }
void Open(EUIResID screen) { UIFactory::Instance().PushGamePanel(screen); }

bool IsLesson() { return GameConfige::_stageType() == StageType::Tutorial; }

// Accepts an empty node too, so callers check just the returned part, whether the node or its
// component is absent.
Maybe<ATKAndDamage> PartOf(const Maybe<Node>& node) { return node ? node->Get<ATKAndDamage>() : nullptr; }

/// One of its halves still hangs.
bool BoardStands(const Node& board)
{
    for (const std::string_view name : { "woodL", "woodR" }) {
        // A half that cannot be found counts as fallen, so a board without both halves does not
        // stand.
        const Maybe<ATKAndDamage> half = PartOf(board.Find(name));
        if (half && half->Hp > 0) {
            return true;
        }
    }
    return false;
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
    // Money is taken to include the reward already: with 1200 in hand and 200 added, the sum shown
    // is 1000.
    account->sumMoney = PlayerData::Instance().Money - account->addMoney;
    account->win = battle.GameState() == GameState::Victory;
    account->scoreChange = battle._currentBattleAddExp;
    account->stageScore = stars;
    return account;
}

}

// --- victory

void GameManager::OnVictory()
{
    const bool versus = GameConfige::_isPVP();
    // A cleared floor leaves before the finish event, so it opens no result screen and sends no
    // report from here.
    if (GameConfige::_gameType == GameType::Stage_Trial_Tower) {
        ResetBattle(); // the next floor
        return;
    }
    // This stage goes to Null instead of Victory and sends its own event in place of
    // EID_BattleFinished.
    if (GameConfige::stageID == GameDefines::PeakFightStageId) {
        SetGameState(GameState::Null);
        Tell(EID_NewbeeBattleAccount);
        return;
    }
    Tell(EID_BattleFinished);
    // Listeners still learn that the replay is over, but it must not reach the counters, rewards
    // and requests below.
    if (GameConfige::isReplay()) {
        return;
    }
    if (versus) {
        Util::RecodeReplayData();
    }
    // Files the last attacker under the number of kills: three kills by animal 1005 append 1005 to
    // mutiKillDic[3]. If the attacker is gone, 0 is stored.
    if (_currentTurnKills >= 2 && IsLocalTurn()) {
        const Maybe<ATKAndDamage> attacker = PartOf(_lastAttacker.Get());
        mutiKillDic[_currentTurnKills].push_back(attacker ? attacker->GetObjRealID() : 0);
    }
    GameConfige::iPVPTimesFromAppLoad += versus ? 1 : 0;
    // Has to come before the reports, which work out their win flag from the state.
    SetGameState(GameState::Victory);
    if (versus || IsLesson()) {
        Open(UIID_Account);
    }
    // Practice ends here with a bare event, before stock is taken or a result is sent.
    if (!versus && GameConfige::stageID == GameDefines::PracticeStageID) {
        Open(UIID_StageAccount);
        _forcePushAccountTimer = -1;
        Tell(EID_StageAccount);
        return;
    }
    // Clears money and diamonds, so it must run before CountStandingBoards adds to them. It leaves
    // the experience alone, which is set next.
    TakeStock();
    _currentBattleAddExp = GameDefines::BATTLE_GAIN_EXP;
    CountStandingBoards();
    ReportVictory();
    AnnounceVictory();
    TimeEventManager::Instance().ReleaseBattle();
}

/// What the player had before the rewards.
void GameManager::TakeStock()
{
    PlayerData& player = PlayerData::Instance();
    player.battleStartMoney = player.Money;
    _battleStartMoney = player.Money;
    _battleStartExp = player.Exp;
    _battleStartDiamond = player.Diamond;
    _currentBattleAddMoney = 0;
    _currentBattleAddExtMoney = 0;
    _currentBattleAddDiamond = 0;
}

void GameManager::CountStandingBoards()
{
    for (const Ref<Node>& object : Objects(IsLocalLeft())) {
        // Empty entries, objects that are no boards and fallen boards earn nothing. Two standing
        // boards whose rows give 1 diamond and 50 money each add 2 and 100.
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

void GameManager::ReportVictory()
{
    NetManager& net = NetManager::Instance();
    const GameType mode = GameConfige::_gameType;
    if (GameConfige::_isPVP()) {
        if (mode == GameType::P2VE) {
            constexpr int kCoopMission = 82;
            ReportCoop(true);
            BattleMissions::ReportDaily(kCoopMission, 1, -1);
        } else if (mode == GameType::Arena) {
            Open(UIID_Account);
            ReportArena();
        } else {
            ReportVersus(_currentBattleAddDiamond);
        }
    } else if (IsLesson()) {
        Open(UIID_StageAccount);
        net.SendBattleResult(_gameState == GameState::Victory, 0, 0, "", "", 0, ResultHandler(*this));
        net.SendUseAnimalStr(GetAnimalUseStr());
        QoDataAnalyticsManager::Instance().OnMissionCompleted(std::to_string(GameConfige::stageID));
    } else if (mode == GameType::Stage_Daily) {
        Open(UIID_StageAccount);
        net.RequestDailyChallengeResult(1, DailyChallengeManager::Instance().battleStageId);
    } else if (mode == GameType::Stage_Rescue) {
        Open(UIID_StageAccount);
        ReportRescue(true);
    } else if (mode == GameType::World_Boss) {
        Open(UIID_Account);
        // Fractions are cut off, so 1234.9 damage is sent as 1234. Lost boss fights come through
        // here as well, because OnGameOver hands them to OnVictory.
        net.RequestDevilBattleResult(ToInt(std::floor(WorldBossBattleManager::Instance().SumDamage)), false);
    } else {
        // No screen is opened in this branch; ShowStageEnd does that when the reply arrives.
        ReportStageEnd();
    }
}

void GameManager::ReportVersus(int diamonds)
{
    NetManager& net = NetManager::Instance();
    net.SendBattleResult(
        _gameState == GameState::Victory, CurBattleSumPiggyAward, diamonds, "", "", 1, ResultHandler(*this));
    net.SendUseAnimalStr(GetAnimalUseStr());
    // The award is sent first, then added to the day's total, and cleared last. Clearing it
    // earlier would send and add 0; leaving it would count it again in the next report.
    PlayerData::Instance().EverydayBattleBuffAwardMoney += CurBattleSumPiggyAward;
    CurBattleSumPiggyAward = 0;
}

void GameManager::ReportCoop(bool won)
{
    P2VEBattleManager& coop = P2VEBattleManager::Instance();
    // The turn that ended the battle may be the strongest one, so it is compared here before the
    // result goes out.
    coop.P2VEMaxOneTurnDamage = std::max(coop.P2VEMaxOneTurnDamage, coop.P2VETurnDamage);
    // Turns count both sides from 0, so two turns make a round: turns 0 and 1 give round 1, turn 5
    // gives round 3.
    NetManager::Instance().Request2VEBattleResult(won, coop.roomID, ToInt(coop.P2VESumDamage), turns / 2 + 1);
}

void GameManager::ReportArena()
{
    const ArenaBattleManager::ArenaMatch match = ArenaBattleManager::Instance().CurrentArenaMatch();
    // Winner and loser follow the side that won, not the local player. If the right side wins with
    // users 11 on the left and 22 on the right, 22 is the winner.
    const int winner = isLeftWinGame ? match.leftUserId : match.rightUserId;
    const int loser = isLeftWinGame ? match.rightUserId : match.leftUserId;
    NetManager::Instance().RequestArenaBattleResult(match.group, winner, loser, GameConfige::BattleKey());
}

void GameManager::ReportStageEnd()
{
    // Drops what CountStandingBoards has just added, so an ordinary stage sends 0 money. The
    // experience set in OnVictory stays.
    _currentBattleAddMoney = 0;
    _currentBattleAddExtMoney = 0;
    _currentBattleAddDiamond = 0;
    const int stage = GameConfige::stageID;
    PVEMissionManager& missions = PVEMissionManager::Instance();
    missions.CheckStageMission(stage);
    std::vector<int> stars = missions.stars;
    // Guarantees the three entries read below; stars that are not there become 0.
    stars.resize(3);
    NetManager& net = NetManager::Instance();
    net.RequestCostVit(Util::IsEliteStageId(stage) ? 2 : 1);
    QoDataAnalyticsManager::Instance().OnMissionCompleted(std::to_string(stage));
    const Ptr<PlayerData::StageData> record = PlayerData::Instance().GetStage(stage);
    // A stage without a record, or with an empty one, counts as 0 stars. A first star of 1 is then
    // a first pass, while 1 against a stored 1 is not.
    const bool isFirst = stars[0] > (record && !record->stars.empty() ? record->stars[0] : 0);
    const bool hasSoul = isFirst && TableMajorPowerMain::Instance().GetDataByStageId(stage);
    // The handler takes copies, so it shows the stars and first-pass flags as they were before the
    // request, even if the stored record changes meanwhile.
    const auto onReply = [this, stars, isFirst, hasSoul](
                             const Ptr<ActionResult>& reply) { ShowStageEnd(stars, isFirst, hasSoul, reply); };
    // The stars travel as decimal digits: 1, 0 and 1 become 101. Each has to stay within 0 to 9,
    // or it would spill into its neighbour.
    net.RequestStageEnd(stage, stars[0] * 100 + stars[1] * 10 + stars[2], _currentBattleAddExp, _currentBattleAddMoney,
        { this, onReply });
}

void GameManager::ShowStageEnd(
    const std::vector<int>& stars, bool isFirst, bool hasSoul, const Ptr<ActionResult>& reply)
{
    _forcePushAccountTimer = -1;
    const Ptr<Event_StageAccount> account = StageAccount(*this, stars);
    account->isFirstPass = isFirst;
    if (hasSoul) {
        // The soul that was found shows first; the result waits for it.
        PlayerData::MajorData& waiting = *PlayerData::Instance().majorData;
        waiting.addMoney = account->addMoney;
        waiting.sumMoney = account->sumMoney;
        waiting.isWin = account->win;
        waiting.scoreChange = account->scoreChange;
        waiting.stageScore = stars;
        waiting.isFirst = true;
        return;
    }
    // Awards are listed only for a repeated pass; without a reply the list stays empty.
    if (!isFirst && reply) {
        for (const ActionResult& award : reply->GetList("Children_1")) {
            account->sweepAwardList.emplace_back(award.Get<int>("itemId"), award.Get<int>("itemCount"));
        }
    }
    // The screen is opened before the event, so that it is there when the account is sent.
    Open(UIID_StageAccount);
    Tell(EID_StageAccount, account);
}

// --- defeat

void GameManager::OnGameOver()
{
    const GameType mode = GameConfige::_gameType;
    if (GameConfige::stageID == GameDefines::PeakFightStageId) {
        Tell(EID_NewbeeBattleAccount);
        return;
    }
    if (mode == GameType::World_Boss) {
        // Must come before the finish event below, since OnVictory sends that event itself and it
        // would otherwise go out twice.
        OnVictory(); // whatever damage was dealt counts
        return;
    }
    Tell(EID_BattleFinished);
    if (GameConfige::isReplay()) {
        return;
    }
    NetManager& net = NetManager::Instance();
    // Has to be read before the state becomes GameOver at the end; it is true only if the battle
    // already stood at Victory.
    const bool won = _gameState == GameState::Victory;
    switch (mode) {
    case GameType::Stage_Boss:
        // A player without a guild sends no request, but the battle still ends below.
        if (const Ptr<PlayerData::GuildData>& guild = PlayerData::Instance().myGuildData) {
            net.RequestBossBattleAccount(guild->id);
        }
        break;
    case GameType::Stage_Trial_Tower:
        Open(UIID_StageAccount);
        net.RequestTrialTowerResult(TrialTowerManager::Instance().CurrentBatttleID, won);
        break;
    case GameType::Stage_Rescue:
        Open(UIID_StageAccount);
        ReportRescue(won);
        break;
    case GameType::Stage_Daily:
        Open(UIID_StageAccount);
        net.RequestDailyChallengeResult(won, DailyChallengeManager::Instance().battleStageId);
        break;
    case GameType::Arena:
        Open(UIID_Account);
        // A lost arena fight is reported from here only against the AI; OnVictory reports a won
        // one in either case.
        if (GameConfige::_isPlayWithAI) {
            ReportArena();
        }
        break;
    default:
        // LoseBattle sets GameOver itself, because its reports need the state early, so the shared
        // ending below is skipped.
        LoseBattle();
        return;
    }
    SetGameState(GameState::GameOver);
}

void GameManager::LoseBattle()
{
    const bool versus = GameConfige::_isPVP();
    const bool coop = GameConfige::_gameType == GameType::P2VE;
    if (versus) {
        Util::RecodeReplayData();
        ++GameConfige::iPVPTimesFromAppLoad;
    }
    if (versus || IsLesson()) {
        Open(UIID_Account);
        // Brings down what is left of the local side. In coop the list is empty, so the animals
        // keep their health.
        for (const Ref<Node>& animal : coop ? NodeList() : Animals(IsLocalLeft())) {
            if (const Maybe<ATKAndDamage> atk = PartOf(animal.Get())) {
                atk->Hp = 0;
            }
        }
    } else {
        Open(UIID_StageAccount);
        DelayReplay();
    }
    SetGameState(GameState::GameOver);
    TakeStock();
    constexpr int kLossExp = 5;
    // Set after TakeStock; ReportLostStage puts it back to 0 for an ordinary stage.
    _currentBattleAddExp = kLossExp;
    if (coop) {
        ReportCoop(false);
    } else if (versus) {
        // A lost versus battle earns no diamonds, but the piggy award gathered so far is still
        // sent.
        ReportVersus(0);
    } else if (IsLesson()) {
        NetManager::Instance().SendBattleResult(
            _gameState == GameState::Victory, 0, 0, "", "", 0, ResultHandler(*this));
        NetManager::Instance().SendUseAnimalStr(GetAnimalUseStr());
    } else {
        ReportLostStage();
    }
    TimeEventManager::Instance().ReleaseBattle();
}

/// A stage that was lost can be tried again after a while, the longer the more often it was lost.
void GameManager::DelayReplay()
{
    constexpr int kLongest = 3;
    const Ptr<PlayerData::StageInfo>& info = PlayerData::Instance().stageInfo;
    const Maybe<Ptr<PlayerData::StageData>> record = info ? info->stageDic.Find(GameConfige::stageID) : nullptr;
    // The stage may be unknown or its entry empty; either way no wait is set.
    if (!record || !*record) {
        return;
    }
    PlayerData::StageData& stage = **record;
    ++stage.replayTimes;
    // Only the factor is capped, not the count. With a base of 60 seconds the waits are 60, 120,
    // 180 and then 180 again.
    const int wait = GameDefines::StageReplayTime * std::min(stage.replayTimes, kLongest);
    stage.replayLocalStartTime = Util::GetCurrentDateTime();
    stage.replayLocalEndTime = stage.replayLocalStartTime.AddSeconds(wait);
}

void GameManager::ReportLostStage()
{
    const int stage = GameConfige::stageID;
    if (stage < 501 || stage > 505) {
        QoDataAnalyticsManager::Instance().OnMissionFailed(std::to_string(stage), "失败");
    }
    _currentBattleAddExp = 0;
    QoDataAnalyticsManager::Instance().TellLostStage();
    _forcePushAccountTimer = -1;
    auto account = MakePtr<Event_StageAccount>();
    account->sumMoney = PlayerData::Instance().Money;
    account->win = _gameState == GameState::Victory;
    account->stageScore = { 0, 0, 0 };
    Tell(EID_StageAccount, account);
}

// --- what a result tells

void GameManager::ReportRescue(bool won)
{
    const RescueModeManager& rescue = RescueModeManager::Instance();
    // Without a current event, the ids of a default Event are sent.
    const RescueModeManager::Event event = rescue.currentInfo.value_or(RescueModeManager::Event());
    NetManager::Instance().RequestRescueFightResult(event.posId, event.eventId, event.subId, won, HurtActors(), 0);
}

/// Animals that fell on the rescue map stay hurt, except for those that a buff spares.
std::vector<int> GameManager::HurtActors()
{
    const RescueModeManager& rescue = RescueModeManager::Instance();
    const auto count = [&](int buff) { return std::count(rescue.buffList.begin(), rescue.buffList.end(), buff); };
    // Buff 103 spares one animal and buff 104 two, so holding 103, 103 and 104 spares four.
    auto spared = count(103) + 2 * count(104);
    std::vector<int> hurt;
    for (const Ref<Node>& node : _leftAnimalList) {
        const Maybe<ATKAndDamage> animal = PartOf(node.Get());
        if (!animal || animal->Hp > 0) {
            continue;
        }
        const int id = animal->GetObjRealID();
        const bool known = std::find(rescue.hurtList.begin(), rescue.hurtList.end(), id) != rescue.hurtList.end();
        // Animals already known to be hurt are neither reported again nor use up a spare.
        if (known || RescueModeManager::Instance().IsHurtTempActor(id, animal->Level, animal->Stars)) {
            continue;
        }
        // Spares go in list order: with one spare and three newly fallen animals, the first is let
        // off and the other two are reported. Once the refresh time has passed, nobody is added.
        if (spared > 0) {
            --spared;
        } else if (rescue.loadRefreshTime > Util::GetCurrentDateTime().Ticks()) {
            hurt.push_back(id);
        }
    }
    return hurt;
}

std::string GameManager::GetAnimalUseStr()
{
    std::vector<int> ids;
    for (const Ref<Node>& object : Objects(IsLocalLeft())) {
        const Maybe<AnimalATKAndDamage> animal = object ? object->Get<AnimalATKAndDamage>() : nullptr;
        // Several animals with the same id are listed once, in the order in which they are first
        // met.
        if (animal && std::find(ids.begin(), ids.end(), animal->GetObjRealID()) == ids.end()) {
            ids.push_back(animal->GetObjRealID());
        }
    }
    std::string text;
    for (const int id : ids) {
        // Folds an id into the first range above the offset: if the offset were 1000, 3007 would
        // become 1007. With no animals the text stays empty.
        text += (text.empty() ? "" : ",") + std::to_string(id % kHeroOffset + kHeroOffset);
    }
    return text;
}

/// Some friendly victories are told to everybody.
void GameManager::AnnounceVictory()
{
    const GameType mode = GameConfige::_gameType;
    const int text = mode == GameType::FriendBattle ? 20370
        : mode == GameType::FairBattle              ? 20371
        : mode == GameType::Arcade_Invite           ? 20650
                                                    : 0;
    const std::string& key = GameConfige::BattleKey();
    // Of the three modes above, only battles whose key ends in 0 are announced. The check for an
    // empty key must come first, as back() needs a character.
    if (text == 0 || key.empty() || key.back() != '0') {
        return;
    }
    const PlayerData& player = PlayerData::Instance();
    UI_Main::isGuildTalkMode = WorldTalkGroupType::Wolrd;
    NetManager::Instance().SendSystemMessage(
        ChatManager::Instance().Channel, Format(Util::GetLanguageStr(text), player.Name, player.enemyName));
}

// --- a victory that counts what is left

void GameManager::OnVictoryAccount()
{
    SetGameState(GameState::Victory);
    for (const Ref<Node>& object : Objects(GameConfige::_isClient)) {
        if (!object) {
            continue;
        }
        const int id = object->Get<ObjIndex>() ? object->Get<ObjIndex>()->typeID : 0;
        // Only floats the amount over the object; nothing here adds it to the player's money.
        const auto show = [](int money, Node& at) {
            FloatDamage::Spawn(money, 1, EFloatDamageType::money_add, DamageAttributeType::物理伤害, {}, 0, 50, at);
        };
        if (const Maybe<AnimalATKAndDamage> animal = object->Get<AnimalATKAndDamage>()) {
            const Maybe<const DataAnimals> row = TableAnimals::Instance().GetData(static_cast<uint32_t>(id));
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
    // OnVictory follows a second later, which leaves time to see the floating amounts before a
    // result screen covers them.
    APP::StartRoutine(*this, Wait2OnVictory());
}

Routine GameManager::Wait2OnVictory()
{
    co_await Seconds(1);
    OnVictory();
}
