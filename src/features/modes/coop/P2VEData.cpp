/*
 * Keeps the player's side of the two-player boss: his room, his remaining fights, the purchase of
 * more and the awards for passed stages. TryJoinRoom checks stamina and fights before it runs the
 * caller's join, and JoinRoom sends the request itself. A tick each second watches whether the
 * player has drifted away from his room and then leaves it for him. The award dot compares passDic
 * with the stage table.
 */
#include "features/modes/P2VEData.h"

#include "app/SceneLoadManager.h"
#include "battle/flow/GameManager.h"
#include "core/EventManager.h"
#include "core/player/GradeType.h"
#include "core/player/PlayerHome.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerVip.h"
#include "features/events/SpringFestivalManager.h"
#include "net/requests/CoopRequests.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "settings/ModeSettings.h"
#include "tables/modes/CoopBossTables.h"
#include "tables/shops/VipTables.h"
#include "ui/framework/OpenScreen.h"
#include "ui/framework/Overlays.h"
#include "ui/framework/UIFactory.h"
#include "ui/kit/Kit.h"
#include "util/goods/Costs.h"
#include "util/goods/Prices.h"
#include "util/goods/Vip.h"

namespace {

int PurchasesAllowed() { return Util::GetVipPowerValueInt(Util::VipPowerType::Power10_Buy2VEBattleTimes); }

/// In its screen, whatever lies over that, or in its fight until the result is left.
bool IsAtRoom()
{
    const auto screen = UIFactory::Instance().GetUiPanel(UIID_CoopeationRoom);
    return (screen && screen->IsOnStack()) || (GameManager::Instance() && GameConfige::_gameType == GameType::P2VE);
}

}

P2VEData::P2VEData()
{
    // The tick drives LeaveFromElsewhere, whose counter therefore counts seconds.
    EventManager::Instance().RegisterEvent(EID_SecondTicking, EventCallBack::Of<&P2VEData::LeaveFromElsewhere>(this));
}

int P2VEData::MainPlayerID() { return my2VERoomData ? my2VERoomData->mainPlayerID : 0; }
int P2VEData::SubPlayerID() { return my2VERoomData ? my2VERoomData->subPlayerID : 0; }

bool P2VEData::IsFirstCoopStage()
{
    // Holds only while no difficulty of the first stage has been passed.
    return my2VERoomData && my2VERoomData->stageID == kFirstStage && passDic.Get(kFirstStage) == 0;
}

std::vector<int> P2VEData::Server2VERoomIDs()
{
    std::vector<int> ids;
    std::ranges::transform(server2VEList, std::back_inserter(ids), &P2VERoom::roomID);
    return ids;
}

void P2VEData::TryJoinRoom(int stageID, Callback<> join)
{
    // Too little stamina brings up the purchase, yet join still runs below. The fights are checked
    // only when stamina suffices, and a stageID of 0 or less skips that check.
    if (PlayerHome::Instance().vitCount < GameDefines::P2VEVitCost) {
        Util::CheckAndBuyVit();
    } else if (stageID > 0 && GetStageBattleRestCount(stageID) <= 0) {
        // OfferBattle takes over join, so the return keeps it from being run a second time.
        OfferBattle(std::move(join));
        return;
    }
    join();
}

void P2VEData::JoinRoom(int roomID)
{
    // While _joining is busy, LeaveFromElsewhere holds back, so the old room isn't left in the
    // middle of the change.
    _joining.Send([roomID] { NetManager::RequestJoin2VERoom(roomID); },
        [] { Kit::Say(Kit::Words("没进去：房间已满、已开打、已解散，或你的等级不够")); });
}

void P2VEData::LeaveRoom()
{
    // Clearing the record first means that the next tick sees no room and sends no second request.
    my2VERoomData = nullptr;
    NetManager::RequestQuit2VERoom();
}

/// Many ways lead out of a room or away from its fight, and none of them back: his partner would wait for nobody. Who
/// is on his way into another room leaves this one by that: the server would take him out of the new one.
void P2VEData::LeaveFromElsewhere()
{
    constexpr int kPatience = 2; // a room's record comes before its screen, and after a fight the list of bosses does
    const bool elsewhere
        = my2VERoomData && !SceneLoadManager::Instance().IsLoading() && !IsAtRoom() && !_joining.Busy();
    const int left = elsewhere ? my2VERoomData->roomID : 0;
    // The count starts again whenever the room changes or the player is back. For room 7 the first
    // tick sets 0, the second 1 and the third 2, when the room is left. It also grows while left
    // stays 0, hence the test for 0 below.
    _secondsElsewhere = left == std::exchange(_leftRoom, left) ? _secondsElsewhere + 1 : 0;
    if (left != 0 && _secondsElsewhere == kPatience) {
        LeaveRoom();
    }
}

void P2VEData::OfferBattle(Callback<> then)
{
    constexpr int kNoneLeft = 3200010, kMoreWithVip = 530332, kNo = 530333, kYes = 530334;
    if (PurchasesLeft() > 0) {
        // Here the purchase window receives the callback; in the other cases it is run at the end
        // of this method.
        PurchaseFrames::Instance()->ShowMessage2veBuy(BattlePrice(), PurchasesLeft(), std::move(then));
        return;
    }
    // The VIP level that would allow more purchases than the present one. Who has reached it
    // already is only told that none are left.
    const int needed = TableVIPNew::Instance().GetMore2veCountVipLevel(PurchasesAllowed());
    if (PlayerVip::Instance().VIPLevelNew >= needed) {
        Kit::Say(Kit::Words(kNoneLeft));
    } else if (!GameDefines::APPLE_AUDIT) {
        Kit::Ask(Kit::Words(kMoreWithVip, needed), [] { OpenScreen(UIID_VipNew); }, Kit::Words(kYes), Kit::Words(kNo));
    }
    // Runs whatever the question's answer is, as neither button carries the callback.
    then();
}

int P2VEData::BattlePrice() const
{
    // The price follows the number of purchases already made today.
    return Prices::Rising(GameDefines::Buy2VEBattleCountFeeArr, todayBuyBattleCountTimes);
}

int P2VEData::PurchasesLeft() const { return std::max(0, PurchasesAllowed() - todayBuyBattleCountTimes); }

bool P2VEData::HasTakenPassAward(const Data2VEBattleStage& row) const
{
    return std::ranges::count(passAwardList, static_cast<int>(row.id)) > 0;
}

bool P2VEData::CanGetPassAward(const Data2VEBattleStage& row) const
{
    // passDic holds the highest difficulty passed, so a 3 opens the awards of difficulties 1, 2
    // and 3 of that stage, each until it is taken.
    return passDic.Get(row.stageID) >= row.difficulty && !HasTakenPassAward(row);
}

bool P2VEData::CanShow2VEBossRedPoint()
{
    return std::ranges::any_of(
        Table2VEBattleStage::Instance().Values(), [this](const auto& row) { return CanGetPassAward(row); });
}

int P2VEData::GetMaxPassStageID()
{
    // Starts from the first stage, so an empty passDic still gives a valid one. Only the keys are
    // compared.
    int highest = kFirstStage;
    for (const auto& [stage, passed] : passDic) {
        highest = std::max(highest, stage);
    }
    return highest;
}

int P2VEData::GetStageBattleRestCount(int stageID)
{
    const PlayerLevel& player = PlayerLevel::Instance();
    constexpr int kRight = static_cast<int>(GradeType::JoinBattleChange);
    // The fraction is cut off before the conversion, so a right of 2.9 counts as 2 fights, less
    // those already used.
    const int ofGrade = ToInt(std::trunc(player.GetGradeParamByType(kRight))) - player.GradeUsedDic.Get(kRight);
    // With 3 a day, 1 left from the grade, 2 from the festival, no others and 4 fought, 2 remain.
    // TryJoinRoom treats 0 and less alike.
    return GameDefines::P2VEStageCanBattleCountPerDay + ofGrade + extarBattleCount
        + SpringFestivalManager::Instance().extraBattleCount - GetStageBattleCount(stageID);
}
