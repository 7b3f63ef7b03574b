/*
 * Runs the page of one boss stage, which shows either its details or its open rooms, along with
 * the difficulties and the best pairs. Open has to come first: it sets the stage and difficulty
 * that the requests for rooms and fights use, and Refresh draws nothing without a table row for
 * them. Rooms and ranking are kept in P2VEData, and the page redraws on the events named in
 * OnShow. The screen that holds the page has to call RunRoomTimer every frame, or the room list is
 * no longer renewed by itself.
 */
#include "screens/modes/coop/CoopStagePage.h"

#include "core/Ticking.h"
#include "core/events/Modes.h"
#include "core/player/PlayerHome.h"
#include "core/player/PlayerUnits.h"
#include "core/player/PlayerWallet.h"
#include "engine/controls/InputField.h"
#include "engine/object/Clock.h"
#include "features/modes/P2VEData.h"
#include "net/requests/CoopRequests.h"
#include "screens/modes/coop/CoopViews.h"
#include "screens/tips/UI_Tips.h"
#include "settings/ModeSettings.h"
#include "tables/modes/CoopBossTables.h"
#include "ui/framework/TipRecords.h"
#include "ui/kit/Kit.h"
#include "util/goods/Costs.h"

namespace {

constexpr int kSweepTicket = 81141;

void OfferSweepTickets()
{
    const int price = GameDefines::P2VEBuySweepTicketFeeArr.at(1);
    const BuyItemInfo ticket = { .itemId = kSweepTicket,
        .itemCount = 1,
        .onePrice = price,
        .coins = PlayerWallet::Instance().RmbDiamond,
        .coinsItemId = Kit::kDiamonds };
    UI_Tips::Instance()->ShowItemBuyParent(ticket, [price](int count) {
        // The whole sum is tested before the request: at a price of 20, 3 tickets need 60
        // diamonds.
        if (Util::RMBDiamondEnough(count * price)) {
            NetManager::RequestBuy2VESweepTicket(count);
        }
    });
}

void ShowPairHead(View head, int userID)
{
    const bool robot = userID == GameDefines::P2VERobotID;
    // An id of 0 hides the head, as for a pair without a second player. The robot gets a fixed
    // picture, not one looked up by its id.
    if (head.Show(userID > 0).Shown()) {
        Kit::ShowHead(head, robot ? Kit::Head { .icon = P2VEData::kRobotsFace } : Kit::Head { .id = userID });
    }
}

}

void CoopStagePage::Initialize()
{
    Ui("BT_SortBySchedule").Click([this] {
        _showsRooms = !_showsRooms;
        if (_showsRooms) {
            // Asks at once, as the list would otherwise stay empty or old until the timer's next
            // turn.
            AskForRooms(true);
        }
        Refresh();
    });
    Ui("BT_CreateRoom").Click([this] { Send([&] { NetManager::RequestCreat2VERoom(curStageID, curDiffculty); }); });
    Ui("BT_Quickly").Click([this] { Send([&] { NetManager::RequestFastJoin2VERoom(curStageID, curDiffculty); }); });
    Ui("BT_SearchRoom").Click([this] { Kit::Pop(Ui("Fr_Search")); });
    Ui("Fr_Search/BT_Okay").Click([this] { Search(); });
    Ui("BT_Operation").Click([this] { Sweep(); });
    Ui("BT_RankIntro").Click([] { UI_Tips::Instance()->ShowIntroPanel(EIntroDes::p2ve_rank); });
}

void CoopStagePage::Open(int stageID)
{
    P2VEData& coop = P2VEData::Instance();
    curStageID = stageID;
    curDiffculty = CoopViews::NextDifficulty(stageID);
    _showsRooms = false;
    coop.rankList.clear(); // they are another stage's
    coop.server2VEList.clear();
    Show();
    // The rooms aren't asked for here, because the page starts on the details; BT_SortBySchedule
    // fetches them.
    NetManager::Request2VERank(stageID);
}

void CoopStagePage::OnShow()
{
    RefreshOn({ EID_P2VEServerRoomChanged, EID_P2VERankChanged, EID_2VEInfoChanged, EID_2VEStageInfoChanged });
}

void CoopStagePage::RunRoomTimer()
{
    constexpr float kRefreshSeconds = 10;
    // _showsRooms is tested first, so time adds up only while the rooms are chosen. With frames of
    // 0.5 seconds the 20th reaches 10 and asks again.
    if (_showsRooms && (roomRefreshTimer += Clock::UnscaledDelta()) >= kRefreshSeconds) {
        const Ticking now;
        AskForRooms(false);
    }
}

void CoopStagePage::AskForRooms(bool anew)
{
    // Reset here and not in the timer, so that a request made by hand also puts off the next
    // automatic one by the full 10 seconds.
    roomRefreshTimer = 0;
    NetManager::Request2VERoomList(curStageID, anew);
}

void CoopStagePage::Refresh()
{
    static constexpr int kFightsLeft = 3090010, kPurchasesLeft = 3090030, kPassEasierFirst = 3090026, kMostRewards = 10;
    const auto row = Table2VEBattleStage::Instance().GetDataByStageID(curStageID, curDiffculty);
    // Before Open the stage is 0; without a row the page keeps what it showed.
    if (!row) {
        return;
    }
    P2VEData& coop = P2VEData::Instance();
    const int passed = coop.passDic.Get(curStageID), left = coop.GetStageBattleRestCount(curStageID);
    Ui("SP_Animal").Picture(row->bossIcon);
    Ui("LB_BossName").Text(Kit::Words(row->stageName));
    Ui("LB_Describe").Text(Kit::Words(row->des));
    Ui("LB_Power")
        .Text(Kit::Words("要求总强度：{0}", row->power))
        .Tint(PlayerUnits::Instance().PlayerHighestPower >= row->power ? "teal" : "coral");
    Ui("LB_Times").Text(left > 0 ? Kit::Words(kFightsLeft, left) : Kit::Words(kPurchasesLeft, coop.PurchasesLeft()));
    // Sweeping is offered once the hardest difficulty has been passed.
    Ui("BT_Operation").Show(passed == P2VEData::kHardest);
    Ui("SP_SelectedDetail").Show(!_showsRooms);
    Ui("SP_SelectedRoom").Show(_showsRooms);
    Ui("Detail").Show(!_showsRooms);
    Ui("Room").Show(_showsRooms);
    CoopViews::CreatReward(curStageID, Ui("Detail")["Grid"], curDiffculty, kMostRewards);
    CoopViews::ShowDifficulties(Ui(), curDiffculty, passed, [this, passed](int difficulty) {
        // With `passed` at 1, difficulties 1 and 2 can be chosen and 3 brings the message. The
        // value is the one from the last redraw, which EID_2VEInfoChanged renews.
        if (difficulty > passed + 1) {
            Kit::Say(Kit::Words(kPassEasierFirst));
            return;
        }
        curDiffculty = difficulty;
        Refresh();
    });
    ShowRooms();
    ShowRanking();
}

void CoopStagePage::ShowRooms()
{
    static constexpr int kNumber = 3090011, kMembers = 3090012;
    // Filtered in a copy, so that the list in P2VEData stays whole. Rooms without an owner and
    // private ones are left out.
    std::vector<P2VERoom> rooms = P2VEData::Instance().server2VEList;
    std::erase_if(rooms, [](const P2VERoom& room) { return room.mainUserID == 0 || !room.bPublic; });
    Kit::Fill(Ui("Room"), rooms, [this](View row, const P2VERoom& room) {
        row["LB_RoomId"].Text(Kit::Words(kNumber, room.roomID));
        row["LB_Difficulty"].Text(CoopViews::DifficultyName(room.difficultyLevel));
        row["LB_Member"].Text(Kit::Words(kMembers, room.subUserID != 0 ? 2 : 1));
        row["BT_Join"].Click([id = room.roomID] { P2VEData::Instance().JoinRoom(id); });
    });
}

void CoopStagePage::ShowRanking()
{
    static constexpr int kScore = 3090027;
    constexpr size_t kMedals = 3;
    std::vector<P2VERank> best = P2VEData::Instance().rankList;
    // The min matters: a plain resize to 3 would pad a shorter list with empty pairs. The order is
    // taken as it comes, so the first entry gets medal 1.
    best.resize(std::min(best.size(), kMedals));
    Kit::Fill(Ui("Ranking"), best, [](View row, const P2VERank& pair, int index) {
        row["SP_Rank"].Picture(Format("kit-medal-{0}", index + 1));
        row["LB_Score"].Text(Kit::Words(kScore, pair.score));
        ShowPairHead(row["Head_1"], pair.mainUserID);
        ShowPairHead(row["Head_2"], pair.subUserID);
    });
}

void CoopStagePage::Search()
{
    InputField& field = *Ui("Fr_Search/Input").Get<InputField>();
    const std::optional<int> number = ParseNumber<int>(field.Text());
    // Cleared whether or not a number was read; after a wrong entry the box stays open for another
    // try.
    field.SetText("");
    if (number) {
        Ui("Fr_Search").Hide();
        P2VEData::Instance().JoinRoom(*number);
    }
}

void CoopStagePage::Sweep()
{
    constexpr int kEnergy = 15; // whatever a fight takes
    P2VEData& coop = P2VEData::Instance();
    // Energy, fights and tickets are tested in this order, and the first that is short brings up
    // its own offer. Nothing is swept in that case: the player has to tap again after buying.
    if (PlayerHome::Instance().vitCount < kEnergy) {
        Util::CheckAndBuyVit();
    } else if (coop.GetStageBattleRestCount(curStageID) < 1) {
        coop.OfferBattle([] { });
    } else if (Kit::Owned(kSweepTicket) < 1) {
        OfferSweepTickets();
    } else {
        Send([this] { NetManager::Request2VEQuickBattle(curStageID, 1); });
    }
}
