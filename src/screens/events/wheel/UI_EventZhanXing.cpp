/*
 * Runs a prize wheel whose result comes from the server and is only played out here. A reply with
 * a row's ID goes to StartSpin, OnFrame then turns the wheel through Turn until WheelSpin stops,
 * and OnLoopingEnd hands the prize to ShowDrawPrizes. RewardID is non-zero from that reply until
 * TakeOffPrize, and meanwhile OnActionCallback leaves the wheel as it is. RefreshRewardsPool lays
 * out the prizes not yet won and stores the angle of each in tAngles, so it has to run before
 * StartSpin can find a target.
 */
#include "screens/events/wheel/UI_EventZhanXing.h"

#include "core/Ticking.h"
#include "core/events/Account.h"
#include "core/events/Events.h"
#include "core/player/PlayerEvents.h"
#include "core/player/PlayerWallet.h"
#include "engine/object/Clock.h"
#include "engine/widget/Tween.h"
#include "features/events/wheel/StarTickets.h"
#include "net/ActionParam.h"
#include "net/requests/ServiceRequests.h"
#include "screens/account/UI_Get.h"
#include "screens/events/wheel/DrawPrizes.h"
#include "screens/tips/UI_Tips.h"
#include "services/AudioManager.h"
#include "services/QoMath.h"
#include "services/ResourceManager.h"
#include "tables/ClientConfigTables.h"
#include "tables/events/Calendar.h"
#include "tables/events/DrawTables.h"
#include "tables/events/EEventType.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/OpenScreen.h"
#include "ui/framework/UIHelp.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/UIParticleDisplay.h"
#include "util/Time.h"
#include "util/text/ServerText.h"

namespace {

constexpr int kGrandPrize = 1; // a row's type
constexpr int kTicketsText = 3308004, kOnlyMondayText = 3308005, kNoTicketText = 3308006;
constexpr int kPegSound = 431039;

/// All prizes of the week. The calendar's entry may have ended before its Monday.
std::vector<const DataZhanXing*> GetGroup()
{
    // An event that runs now goes before the one of the previous game day; with neither, group 0
    // is looked up.
    const auto running = StarTickets::StarEventAt(Util::GetCurrentDateTime());
    const auto event = running ? running : StarTickets::StarEventAt(Util::GameDay().AddDays(-1));
    return TableZhanXing::Instance().GetGroup(event ? NumberOr(EditionOf(event->Group)) : 0);
}

bool IsWon(const DataZhanXing* prize)
{
    return std::ranges::count(PlayerEvents::Instance().ZhanXingExitsItems, static_cast<int>(prize->ID)) > 0;
}

// Keeps the order of the group, because a prize's place in this list decides its angle on the
// wheel.
std::vector<const DataZhanXing*> GetValidItems()
{
    auto prizes = GetGroup();
    std::erase_if(prizes, IsWon);
    return prizes;
}

void ShowStarPrize(View cell, const DataZhanXing& prize)
{
    // Rewards starts with an item and its count. A row with fewer than two numbers is drawn as
    // item 0, count 0, so nothing is read past its end.
    const bool whole = prize.Rewards.size() > 1;
    Kit::ShowItem(cell, whole ? prize.Rewards[0] : 0, whole ? prize.Rewards[1] : 0);
}

}

bool UI_EventZhanXing::IsOpened() { return StarTickets::IsOpened(); }

void UI_EventZhanXing::Initialize()
{
    RewardPanel = Ui("FR_Right/SP_Circle/SP_Circle");
    lastTime = Util::GameDay();
    Ui("BT_Lottery/Sprite").Click([this] { Take(); });
    Ui("BT_Preview").Click([this] { DisplayRewards(); });
    for (const char* button : { "FR_Preview/BT_Close/Sprite", "FR_Preview/SP_Mask" }) {
        Ui(button).Click([this] { Ui("FR_Preview").Hide(); });
    }
    Ui("BT_Back/SP_BackIcon").Click([this] { Close(); });
    Ui("BT_Help").Click([] { UI_Tips::Instance()->ShowIntroPanel(EIntroDes::ZhanXing); });
    Ui("BT_Goto").Click([] {
        const auto dailyMissions = MakePtr<MissionOrAndAchievePram>();
        dailyMissions->type = 1;
        OpenScreen(UIID_MissionAndAchieve, dailyMissions);
    });
}

void UI_EventZhanXing::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    Screen::OnPanelOpen(param);
    Listen<&UI_EventZhanXing::OnActionCallback>(EID_EventZhanXing);
    // An OK in mid-turn is ignored, since TakeOffPrize would drop the spin and set the wheel back
    // to angle 0.
    Listen(EID_GetUIOkButtonBeClicked, [this](Maybe<EventParam>) {
        if (!_spin.Turning()) {
            TakeOffPrize();
        }
    });
}

void UI_EventZhanXing::OnShow()
{
    RewardID = 0; // a turn that was left ends without a word
    Ui("FR_Preview").Hide();
    RefreshDays();
    // With RewardID at 0 this also rebuilds the wheel, which ends a spin left over from the last
    // time.
    OnActionCallback();
}

void UI_EventZhanXing::OnFrame()
{
    if (_spin.Turning()) {
        Turn();
    }
    if (!IsOpened()) {
        Close();
    } else if (Util::GameDay() != lastTime) {
        // Stored before the request, so that one change of day sends one request and not one a
        // frame.
        lastTime = Util::GameDay();
        RefreshDays();
        // Lives to the end of this block, so the request below is made while it exists.
        const Ticking now;
        NetManager::RequestZhanXingInfo();
    }
}

void UI_EventZhanXing::OnActionCallback()
{
    RefreshCoinsProgress();
    RefreshTakeBtn();
    // While a won row is waiting to be put away, a rebuild would stop its spin and could remove it
    // from view.
    if (RewardID == 0) {
        RefreshRewardsPool();
    }
}

// --- what the player does

void UI_EventZhanXing::RechargeTickets()
{
    const ActionCallback onReply(this, [this](auto&&) { OnActionCallback(); });
    // CanGetTickets is asked first, so nothing is sent without tickets to collect; the sound and
    // the pop need both to succeed.
    if (StarTickets::CanGetTickets() && Send([&] { NetManager::RechargeZhanXingTickets(onReply); })) {
        AudioManager::Instance().play(AudioFile::Coins_drop);
        Pop(Ui("FR_UseUp").GetNode());
    }
}

void UI_EventZhanXing::Take()
{
    // On a Monday the event must have been running 24 hours earlier; otherwise the tap does
    // nothing and gives no message.
    if (StarTickets::IsStarMonday() && !StarTickets::StarEventAt(Util::GetCurrentDateTime().AddDays(-1))) {
        return;
    }
    if (!StarTickets::IsStarMonday() || PlayerEvents::Instance().ZhanXingTickets <= 0) {
        Kit::Say(Kit::Words(StarTickets::IsStarMonday() ? kNoTicketText : kOnlyMondayText));
        return;
    }
    // A null reply reads as 0, just like one without a prize, and doesn't start the wheel.
    const ActionCallback onReply(this, [this](Maybe<ActionResult> reply) {
        // The service's later pushes come here too; they name no prize.
        if (const int rewardId = reply ? reply->Get<int>("item") : 0; rewardId != 0) {
            StartSpin(rewardId);
        }
    });
    Send([&] { NetManager::RequestZhanXing(onReply); });
}

void UI_EventZhanXing::StartSpin(int rewardId)
{
    RewardID = rewardId;
    // A row that has no angle isn't on the wheel as last drawn, so its prize is shown without a
    // turn.
    if (tAngles.Contains(rewardId)) {
        _spin.Start(tAngles.Get(rewardId));
    } else {
        OnLoopingEnd();
    }
}

void UI_EventZhanXing::TakeOffPrize()
{
    RewardID = 0;
    RefreshRewardsPool();
}

/// The pointer clicks over the pegs between the prizes.
void UI_EventZhanXing::Turn()
{
    // The wheel has one sector for each prize on it; the minimum of 1 avoids a division by zero
    // when it is empty.
    const float sector = 360.f / static_cast<float>(std::max<size_t>(tAngles.Size(), 1));
    // Half a sector is added because the pegs stand midway between prizes: with 8 prizes a sector
    // is 45 degrees and the pegs are at 22.5, 67.5 and so on.
    const auto pegsPassed = [&] { return ToInt(_spin.Angle() / sector + 0.5f); };
    const int before = pegsPassed();
    _spin.Update(Clock::Delta());
    RewardPanel.GetNode().SetAngle(_spin.Angle());
    // The angle falls as the wheel turns, so a smaller number means a peg went by. The jump from 0
    // back up to 360 raises the number and makes no click. Several pegs in one frame click once.
    if (pegsPassed() < before) {
        AudioManager::Instance().play(kPegSound);
        RestartTweensBelow(Ui("SP_Pointer").GetNode());
    }
    if (!_spin.Turning()) {
        OnLoopingEnd();
    }
}

/// The prize stays on the wheel until the player has put it away.
void UI_EventZhanXing::OnLoopingEnd()
{
    const auto prize = TableZhanXing::Instance().GetData(static_cast<uint32_t>(RewardID));
    // An unknown row gives an empty list, which ShowDrawPrizes skips.
    ShowDrawPrizes({ prize ? prize->Rewards : Ints() });
    // If the rewards were queued or there were none, no OK for this prize is waited for, so it
    // leaves the wheel at once. Otherwise the OK listener in OnPanelOpen takes it off.
    if (const auto display = UI_Get::Instance(); !display || !display->Shows()) {
        TakeOffPrize();
    }
}

void UI_EventZhanXing::DisplayRewards()
{
    Ui("FR_Preview").Show();
    // Fills two grids from the same group, first with the grand prizes and then with the rest. Won
    // rows stay in the list and are marked.
    for (const bool grand : { true, false }) {
        auto prizes = GetGroup();
        std::erase_if(prizes, [grand](const DataZhanXing* prize) { return (prize->Type == kGrandPrize) != grand; });
        Kit::Fill(Ui(grand ? "FR_UltimateAward/Grid" : "FR_OtherAward/Grid"), prizes,
            [](View cell, const DataZhanXing* prize) {
                ShowStarPrize(cell, *prize);
                cell["BT_finish"].Show(IsWon(prize));
            });
    }
}

// --- drawing

void UI_EventZhanXing::RefreshDays()
{
    Ui("FR_Time/FR_Weekend/FR_InActive").Show(!StarTickets::IsStarWeekend());
    Ui("FR_Time/FR_Monday/FR_InActive").Show(!StarTickets::IsStarMonday());
    Ui("BT_Goto").Show(!StarTickets::IsStarMonday());
    Ui("LB_Today").Show(StarTickets::IsStarMonday());
    Ui("BT_Lottery/Sprite").Picture(StarTickets::IsStarMonday() ? "ui-btn-round" : "ui-btn-round-grey");
}

void UI_EventZhanXing::RefreshCoinsProgress()
{
    const PlayerWallet& player = PlayerWallet::Instance();
    const std::vector<int> thresholds = StarTickets::Thresholds();
    // The last threshold is the full length of the bar, so the list has to be in rising order.
    const int last = thresholds.empty() ? 0 : thresholds.back();
    const View bar = Ui("FR_Progress/FR_Bar");
    Kit::ShowProgress(bar, player.MissionCoins, last);
    Ui("LB_Coins").Number(player.MissionCoins);

    Node& cells = Ui("FR_Progress/FR_Award").GetNode();
    int place = 0;
    for (const int threshold : thresholds) {
        // Compared before place is raised: with a value of 2, the cells at places 0 and 1 count as
        // got.
        const bool got = place < PlayerEvents::Instance().ZhanXingMaxTickets;
        const View cell = UIHelp::GridItem(cells, place++);
        // Each cell stands at its threshold's share of the bar: with a last threshold of 400 and a
        // width of 800, the one for 100 is at 200.
        cell.Show().GetNode().SetPosition({ QoMath::Ratio(threshold, last) * bar.Get<Widget>()->Width(), 0 });
        cell["LB_Num"].Number(threshold);
        cell["SP_Notice"].Show(!got && player.MissionCoins >= threshold);
        cell["FR_Got"].Show(got);
        // Every award makes the same request, whichever threshold it stands for.
        cell["SP_Award"].Click([this] { RechargeTickets(); });
    }
    UIHelp::SetGridElementActive(cells, place);
}

void UI_EventZhanXing::RefreshTakeBtn()
{
    Ui("FR_UseUp/LB_Num").Text(Kit::Words(kTicketsText, PlayerEvents::Instance().ZhanXingTickets));
}

void UI_EventZhanXing::RefreshRewardsPool()
{
    // Drops any spin and starts from angle 0, because the angles stored below hold only for the
    // new layout.
    _spin = {};
    RewardPanel.GetNode().SetAngle(0);
    tAngles.Clear();
    const auto prizes = GetValidItems();
    const float sector = 360.f / static_cast<float>(std::max<size_t>(prizes.size(), 1));
    Node& cells = RewardPanel["FR_RewardPool"].GetNode();
    int place = 0;
    for (const DataZhanXing* prize : prizes) {
        const float angle = sector * static_cast<float>(place);
        const View cell = UIHelp::GridItem(cells, place++);
        cell.Show().GetNode().SetAngle(angle);
        // Set within a cell that is itself turned, so the spoke falls midway between this prize
        // and the next.
        cell["FR_Spoke"].GetNode().SetAngle(sector / 2);
        // The wheel has to turn back by the cell's own angle to bring it to the pointer. With 8
        // prizes, the third is at 90 and needs 270; the first gets 360, which WheelSpin treats as
        // 0.
        tAngles[static_cast<int>(prize->ID)] = 360 - angle;
        ShowStarPrize(cell["Award"], *prize);
        // The test for empty Rewards guards the read of Rewards[0] below.
        if (const View light = cell["Award/ItemLight"];
            light.Show(prize->Type == kGrandPrize && !prize->Rewards.empty()).Shown()) {
            light.Get<UIParticleDisplay>()->CreateItemLightParticle(
                prize->Rewards[0], ResourceManager::Instance().FormatPath(ResPath::LightUp, ""), 1, 1);
        }
    }
    UIHelp::SetGridElementActive(cells, place);
}
