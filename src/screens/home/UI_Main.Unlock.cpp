/*
 * Decides which buttons of the home screen are visible and what they say, working it out anew on
 * each pass from the player's records, the event calendar and the unlock checks. SetMainUIBtnState
 * is the full pass: the groups of Show methods set visibility first, then the audit hides its
 * share, then the grids are laid out again. Smaller methods such as RefreshQuestBtn and
 * RefreshPopPurchaseIcon settle one button and are also steps of that pass. ChangeEventSwitch
 * stores the fold state in PlayerDaily and needs the full pass done before it counts and folds the
 * strip.
 */
#include "screens/home/UI_Main.h"

#include "core/player/PlayerDaily.h"
#include "core/player/PlayerEvents.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerPurchases.h"
#include "core/player/PlayerWallet.h"
#include "engine/layout/Layout.h"
#include "engine/widget/Tween.h"
#include "features/UnLockType.h"
#include "features/collections/BadgeManager.h"
#include "features/events/EventData.h"
#include "features/events/UserTokenManager.h"
#include "features/events/activity/LimitedEvents.h"
#include "features/events/funds/SharedBenefits.h"
#include "features/events/rebates/Rebates.h"
#include "features/events/wheel/StarTickets.h"
#include "features/home/NoticeManager.h"
#include "features/home/NoticeTable.h"
#include "features/missions/Handbook.h"
#include "features/missions/NewbeeDayManager.h"
#include "features/modes/ArenaBattleManager.h"
#include "features/shops/PopGiftManager.h"
#include "platform/AdManager.h"
#include "screens/events/UI_Zillionaire.h"
#include "screens/events/hero/UI_LimitHeroActivity.h"
#include "screens/home/EventLine.h"
#include "screens/home/UI_MainAd.h"
#include "screens/home/yard/SweepLessonPage.h"
#include "screens/tips/UI_Tips.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "tables/ClientConfigTables.h"
#include "tables/events/Calendar.h"
#include "tables/events/FundTables.h"
#include "tables/missions/NewcomerTables.h"
#include "tables/shops/DailyRechargeTables.h"
#include "ui/kit/Boxes.h"
#include "ui/kit/Countdown.h"
#include "util/Progress.h"
#include "util/Time.h"
#include "util/goods/Items.h"
#include "util/text/FixedText.h"
#include "util/text/Language.h"
#include "util/text/TimeText.h"

namespace {

using M = MainWidgets;

using namespace EEventType;

// Goes from a button to the grid it stands in. The button must have a parent; a parent without a
// Layout is passed over.
void LayOutAround(const View& button)
{
    if (const Maybe<Layout> grid = button.GetNode().Parent()->Get<Layout>()) {
        grid->Reposition();
    }
}

/// Buttons of functions that open with the player's progress.
struct Function {
    // A pointer to a member, so that the tables can be constants and are applied to the screen at
    // hand with this->*.
    View M::* button;
    int unlock;
};
// Each button listed here needs a child named "Lock", for ShowFunctions toggles that child and
// leaves the button itself alone.
constexpr Function kLocks[] = {
    // always there, with a lock while closed
    { &M::tMagicStoneButton, UnLockType::MagicStone },
    { &M::tBookButton, UnLockType::Book },
    { &M::tSoulBtn, UnLockType::PVEBattle },
    { &M::tRoleButton, UnLockType::Role },
    { &M::tTreasureCallButton, UnLockType::TreasureCall },
};
// Here the whole button is toggled. A row put in this table instead of kLocks makes a closed
// function vanish rather than show a lock.
constexpr Function kFunctions[] = {
    // there once they are open
    { &M::tWorldSpeed, UnLockType::WorldSpeed },
    { &M::tBeastButton, UnLockType::Beast },
    { &M::tGuildButton, UnLockType::Guild },
    { &M::tGVGButton, UnLockType::GVG },
    { &M::tExchangeshupButton, UnLockType::ExchangeShop },
    { &M::tBoneButton, UnLockType::BoneMarket },
    { &M::tMissionButton, UnLockType::Mission },
    { &M::tHonorButton, UnLockType::HonorRank },
    { &M::tGradeButton, UnLockType::Grade },
    { &M::tUnlockButton, UnLockType::UnlockBook },
};

/// Whether any page of the rebates' screen has something to show.
bool HasRebates()
{
    // One running event of these is enough, whoever the player is.
    constexpr int kAlways[] = { XiaoFeiFanLi, MeiRiShouChong, OpenServer, EveryDayLogin, MaoGouTeDian, FestivalEvent,
        FestivalExchangeEvent };
    EventData& events = EventData::Instance();
    // An empty list counts as not paid. The test for empty has to come first, since front() needs
    // an element.
    const bool hasPaid = !events.firstPurchase.empty() && events.firstPurchase.front() > 0;
    // TianTianFanLi counts for players who have paid: if it is the one thing running and
    // firstPurchase is {0}, the answer is false; with {6} it is true.
    return std::ranges::any_of(kAlways, Calendar::Runs) || (hasPaid && Calendar::Runs(TianTianFanLi))
        || TableMeiRiChongZhi::GetEventRestTime() > 0 || Rebates::delayFirstPurchase648() || events.IsOpenLimitShop()
        || events.IsOpenFate();
}

constexpr int kTaken = 3; // the state of a fund's row

}

// --- all buttons

void UI_Main::SetMainUIBtnState()
{
    // On a visit the whole pass is skipped, so the buttons keep the state they had before.
    if (_isVisitingFrined) {
        return;
    }
    ShowFunctions();
    ShowOffers();
    ShowEvents();
    ShowPurchases();
    ShowPowerRanks();
    ShowSignIn();
    ShowLevelFund();
    UpdateLimitHeroChestView();
    UpdateSpringView();
    ShowOwnDots();
    StartCountdowns();
    UpdateTimers();
    ShowNewbeeDays();
    ShowNextUnlock();
    ShowPower();
    RefreshWaterContainer();
    RefreshFoodContainer();
    // Has to follow the Show steps, because they set visibility without regard to this list and
    // would bring hidden buttons back.
    HideForAudit();
    // Comes last, when visibility is settled. One button stands for the grid around it, so its
    // neighbours need not be named.
    for (const View& button : { tBookButton, tFriendButton, tGVGButton, tShopButton, tGradeButton }) {
        LayOutAround(button);
    }
}

void UI_Main::ShowFunctions()
{
    constexpr float kFastest = 6;
    for (const Function& function : kLocks) {
        (this->*function.button)["Lock"].Show(!Util::IsUnlockFunction(function.unlock));
    }
    for (const Function& function : kFunctions) {
        (this->*function.button).Show(Util::IsUnlockFunction(function.unlock));
    }
    tWishShopButton.Show(Util::IsUnlockFunction(UnLockType::WishShop) && !GameDefines::APPLE_AUDIT);
    // Both must hold: the player has unlocked the arena and the calendar has it running.
    tArenaButton.Show(ArenaBattleManager::Instance().IsUnlockArena() && Calendar::Runs(ArenaBattle));
    // Scales the rate so that 1 stays 1 whatever GameSpeedRate is. With a GameSpeedRate of 3, a
    // rate of 1 gives 3 - 2 = 1, a rate of 2 gives 6 - 2 = 4, and a rate of 3 gives 7, which the
    // label caps at x6.
    const float speed = GameConfige::GameTimeScalRate * GameDefines::GameSpeedRate
        - static_cast<float>(GameDefines::GameSpeedRate - 1);
    tWorldSpeed["LB_Name"].Text("x" + ToText(ToInt(std::min(kFastest, speed))));
}

/// The advert and the questionnaire.
void UI_Main::ShowOffers()
{
    constexpr int kAtHome = 3; // the place of an advert
    tAds.Show(AdManager::Instance().IsReady(kAtHome));
    // The dot needs all three: nothing spent so far, the advert not yet marked as shown, and no
    // waiting time left. It is set apart from the button, whose own visibility hangs on the advert
    // being ready.
    tAds["red_notice_obj"].Show(PlayerPurchases::Instance().TotalPurchaseRMB <= 0
        && !PlayerDaily::Instance().HasShowMainAds && UI_MainAd::GetCD() == 0);
    RefreshQuestBtn();
    ShowRedPoint();
}

void UI_Main::ShowEvents()
{
    _btn_UserToken.Show(UserTokenManager::Instance().IsTokenOpen());
    tZhanXing.Show(StarTickets::IsOpened());
    tBadgePool.Show(BadgeManager::IsOpened());
    RefreshPopPurchaseIcon();
    tCompeButton.Show(Calendar::Runs(Competition));
    tRankButton.Hide();
    // ChangeEventSwitch may hide this button again when the strip is crowded, so that decision has
    // to come after this one.
    tDragGetButton.Show(PlayerEvents::Instance().CollectMoneyType < SweepLessonPage::kRewarded);
    tWish.Show(Calendar::Runs(WishTask));
    BT_LimitActiity.Show(LimitedEvents::AnyRuns());
    BT_Forest.Show(UI_Zillionaire::IsShow());
    BT_Month.Hide();
}

void UI_Main::UpdateLimitHeroChestView() { BT_LimitheroChest.Show(UI_LimitHeroActivity::IsShow()); }

void UI_Main::UpdateSpringView() { BT_Spring.Show(Calendar::Runs(SpringFestival)); }

void UI_Main::ShowPurchases()
{
    constexpr int kDuelsLeft = 450319;
    const PlayerPurchases& player = PlayerPurchases::Instance();
    const bool audit = GameDefines::APPLE_AUDIT;
    // Also used at the end of this method, where it holds back tLeiJiChongZhi while the first
    // purchase offer is on.
    const bool firstRuns = Calendar::Runs(FirstPurchase) && !EventData::Instance().IsFirstAllGet();
    // The second condition keeps the button after firstRuns has turned false, as long as there is
    // a firstPurchaseAddUpTodayId with its state still 0.
    tFirstPayButton.Show(
        !audit && (firstRuns || (player.firstPurchaseAddUpTodayId > 0 && player.firstPurchaseAddUpState == 0)));
    tDailyFirstButton.Show(
        player.TotalPurchaseRMB > 0 && Calendar::Runs(MeiRiTeHuiNew) && !EventData::Instance().BDailyFirstGeted());
    // Either reason is enough. With award money but no times left the button shows, while its
    // progress label below is hidden.
    tPiggyButton.Show(!audit
        && (PlayerWallet::Instance().EverydayBattleBuffAwardMoney >= 1
            || PlayerEvents::Instance().PiggyRestTimes() > 0));
    tPiggyButton["LB_Progress"].Text(Kit::Words(kDuelsLeft, PlayerEvents::Instance().PiggyRestTimes()));
    tPiggyButton["LB_Progress"].Show(PlayerEvents::Instance().PiggyRestTimes() > 0);
    tPurchaseRebateParent.Show(HasRebates());
    tPurchaseRebateParent["FR_New"].Show(EventData::Instance().CanShowOpenServerNew());
    // The button goes once the list of gained awards holds four entries; with three it still
    // shows.
    constexpr size_t kAllAwards = 4;
    tLeiJiChongZhi.Show(
        Calendar::Runs(NewTotalRMB) && player.LeiJiChongZhiAwardGainList.size() < kAllAwards && !firstRuns);
}

void UI_Main::ShowPowerRanks()
{
    struct Rank {
        View M::* button;
        int activity;
    };
    // A further ranking needs a row here and nothing in the loop. The button shows while its
    // activity has more than 0 seconds left.
    static constexpr Rank kRanks[] = { { &M::tBookPower, BookPower }, { &M::tStarPower, StarPower },
        { &M::tPropPower, PropPower }, { &M::tWeaponPower, WeaponPower }, { &M::tBeastPower, BeastPower } };
    for (const Rank& rank : kRanks) {
        const View& button = this->*rank.button;
        button.Show(TableMainActivity::Instance().GetRankRestTime_Sec(rank.activity) > 0);
    }
}

void UI_Main::ShowSignIn()
{
    constexpr int kWeek = 7;
    const bool runs = Calendar::Runs(SevenSign);
    // Six days signed in still show the button; the seventh hides it, even if the event goes on.
    tSignInButton.Show(runs && PlayerDaily::Instance().CumulativeSigninDays < kWeek);
    // The data is asked for while the event runs. Without it the method leaves after visibility is
    // set, so title and icon keep what they had.
    const auto data = runs ? EventData::Instance().GetSignInData() : std::nullopt;
    if (!data) {
        return;
    }
    tSignInButton["LB_Title"].Text(Util::WordsOf(data->title));
    tSignInButton["SP_Icon/SP_Icon"].Picture(data->icon);
}

// --- the fund that pays for levels

bool UI_Main::IsShowLevelFunc()
{
    const PlayerPurchases& player = PlayerPurchases::Instance();
    const TableLevelFund& funds = TableLevelFund::Instance();
    // Needs the highest group among the purchases and every row of the table in the state kTaken;
    // one row left untaken keeps the button.
    const bool allTaken = player.LevelBuys.Contains(TableLevelFund::Instance().GetMaxGroup())
        && std::ranges::all_of(funds.Values(),
            [&](const DataLevelFund& row) { return player.LevelFunds.Get(static_cast<int>(row.ID)) == kTaken; });
    // The entries are compared for equality, so they match if they hold this same refresh time and
    // not the clock time at which something was taken.
    const DateTime today = Util::GetLogicRefreshTime(Util::GetCurrentDateTime());
    const bool takenToday
        = std::ranges::any_of(player.LevelAllGetTimes, [&](const auto& entry) { return entry.value == today; });
    // A finished fund still stays for the rest of the day on which it was taken, or while the
    // shared benefit has a notice. In those cases, as for an unfinished fund, IsLevelFundActive
    // has the last word.
    if (allTaken && !takenToday && !SharedBenefits::GetPlayerBenefitsNotice(PlayerBenefits::MaoXianZhiZheng)) {
        return false;
    }
    return Util::IsLevelFundActive();
}

void UI_Main::ShowLevelFund()
{
    BT_Event_dengjijijing.Show(IsShowLevelFunc());
    const Dict<int, int>& bought = PlayerPurchases::Instance().LevelBuys;
    // The values are tested and not just the keys: an entry of 0 does not count as bought.
    const bool any = std::ranges::any_of(bought, [](const auto& entry) { return entry.value > 0; });
    const View icon = BT_Event_dengjijijing["SP_Icon"];
    // The icon moves to draw attention until something is bought. It must carry a Tween, as the
    // result is used unchecked.
    icon.Get<Tween>()->SetEnabled(!any);
    // A tween that is switched off midway can leave the icon tilted, so the angle is set back.
    icon.GetNode().SetAngle(0);
    NoticeManager::Instance().RefreshNotice(NoticeType::LevelFund, NoticeTable::RowOf(NoticeType::LevelFund).Waits());
}

// --- the first days

/// The animal on the button tells of the goal that is nearest.
void UI_Main::RefreshNewbeeDay()
{
    constexpr int kProgress = 530068;
    // The same limit hides the button in ShowNewbeeDays, so nothing is filled in for a button that
    // is not there.
    if (_newbeeDayCurTime < 1) {
        return;
    }
    NewbeeDayManager& goals = NewbeeDayManager::Instance();
    const Maybe<const NewbeeDayMissionInfo> goal = goals.GetDesInfo();
    tNewbeeDayButton["FR_Animal/red_notice_obj"].Show(goals.GetMissionCanGetAward() || goals.GetExtraCanGetAward());
    // The bubble is open just when there is a goal, so the goal may be dereferenced inside.
    if (tNewbeeDayButton["FR_Talk"].Show(goal != nullptr).Shown()) {
        const DataNewbeeDayMission& row = *goal->NewbeeDayMission();
        // The target is the first number of the second parameter list: {{1}, {5}} gives 5, while
        // {{1}} or {{1}, {}} gives 0 instead of reading past the end.
        const int target = row.paramList.size() > 1 && !row.paramList[1].empty() ? row.paramList[1][0] : 0;
        tNewbeeDayButton["FR_Talk/LB_TargetDes"].Text(
            "[4B2D00]" + Util::WordsOf(row.missionDes) + Kit::Words(kProgress, goal->step, target));
    }
}

void UI_Main::ShowNewbeeDays()
{
    // Done before _newbeeDayCurTime is read, both here and by the guard in RefreshNewbeeDay.
    TickNewbeeDays();
    tNewbeeDayButton.Show(_newbeeDayCurTime >= 1 && Util::IsUnlockFunction(UnLockType::NewbeeTarget));
    if (!tNewbeeDayButton.Shown()) {
        return;
    }
    RefreshNewbeeDay();
    // Replays the bubble's pop on each full pass; calling RefreshNewbeeDay alone changes the text
    // without it.
    tNewbeeDayButton["FR_Talk"].Get<TweenScale>()->Restart();
}

// --- single buttons

void UI_Main::ShowNextUnlock()
{
    const auto next = TableUnlockLevel::Instance().GetNextLevelData(PlayerLevel::Instance().Level);
    // When there is no further level to unlock, the button keeps its last picture and texts.
    if (next) {
        tNextUnlockButton["SP_Function"].Picture(next->icon);
        tNextUnlockButton["LB_Name"].Text(Util::WordsOf(next->funcName));
        tNextUnlockButton["LB_Level"].Text(Kit::Words("{0}级解锁", next->unlockParam));
    }
}

void UI_Main::ShowPower()
{
    constexpr int kLong = 9999999, kWan = 10000;
    const int power = PlayerPower::Instance().GetPlayerPower();
    // Up to 9999999 the number is written in full. Above that it is cut to units of ten thousand,
    // with the remainder dropped: 12345678 becomes 1234万.
    tHowButton["LB_Power"].Text(power > kLong ? Kit::Words("{0}万", power / kWan) : ToText(power));
}

// Fills the button's content; whether it is visible is decided by its row in kFunctions.
void UI_Main::RefreshUnlockFunction()
{
    constexpr int kHandbook = 3311000;
    tUnlockButton["SP_Icon"].Picture("SP_NewSytle_Unlock_Icon_NewbeeTarget");
    tUnlockButton["LB_Title"].Text(Kit::Words(kHandbook));
    tUnlockButton["FR_New"].Show(Handbook::HasNewUnlock());
}

void UI_Main::RefreshQuestBtn()
{
    const PlayerDaily& player = PlayerDaily::Instance();
    // With a running survey, its group tells which of two questionnaires is meant. Without one,
    // the button stays just for an award that was earned by an answer and not yet taken.
    if (const auto survey = TableMainActivity::Instance().GetCurData(Quest)) {
        // A survey with fewer than two groups gives an empty string, which matches neither case
        // and leaves the button as it was.
        const std::string group = survey->Group.size() > 1 ? survey->Group[1] : std::string();
        if (group == "1") {
            BT_Question.Show(!player.HasGetQuestAward && !_isVisitingFrined);
        } else if (group == "2") {
            // The second questionnaire waits for the first one's award: a player who has not taken
            // it sees no button here.
            BT_Question.Show(player.HasGetQuestAward && !player.HasGetQuest2Award && !_isVisitingFrined);
        }
    } else if (!player.HasGetQuestAward) {
        BT_Question.Show(player.HasAnswerQuest);
    } else {
        BT_Question.Show(!player.HasGetQuest2Award && player.HasAnswerQuest2);
    }
    // Overrules all the cases above, so it has to stay at the end.
    if (GameDefines::APPLE_AUDIT || GameDefines::USE_PLATFORM_SDK) {
        BT_Question.Hide();
    }
}

void UI_Main::RefreshPopPurchaseIcon()
{
    const std::vector<Ptr<PopGiftInfo>> gifts = PopGiftManager::Instance().GetFrontFifthItems();
    // min_element gives no valid gift for an empty list, hence the test before it is dereferenced.
    if (!gifts.empty()) {
        const auto end = [](const Ptr<PopGiftInfo>& gift) { return gift->ExpireTime(); };
        // Counts down to the gift that ends first. At zero the method runs again, reads the list
        // anew and either starts the next countdown or hides the button.
        Kit::Countdown(
            _purchasePopBtn["LB_Time"], end(*std::ranges::min_element(gifts, {}, end)),
            [this] { RefreshPopPurchaseIcon(); }, [](int seconds) { return Util::GetTimestr(seconds); });
    }
    _purchasePopBtn.Show(!gifts.empty());
    ShowRedPoint();
}

void UI_Main::HideForAudit()
{
    // This method hides and does not show, so outside an audit it leaves the earlier decisions
    // alone.
    if (!GameDefines::APPLE_AUDIT) {
        return;
    }
    for (const View& button : { tFirstPayButton, BT_Month, BT_LimitActiity, tLeiJiChongZhi, _btn_UserToken,
             tPurchaseRebateParent, tEventButton, BT_Vip, tFriendButton }) {
        button.Hide();
    }
}

// --- the strip of events; it folds when there are many

void UI_Main::RefreshCollection() { ChangeEventSwitch(PlayerDaily::Instance().bMainHorizontalEventSwitchOpen); }

// The component is added to the grid's parent on first use, so this const method can change the
// node tree.
EventLine& UI_Main::Line() const { return tHorizontalGrid.GetNode().Parent()->GetOrAdd<EventLine>(); }

void UI_Main::ChangeEventSwitch(bool bOpen)
{
    // Stored first, so that RefreshCollection can later restore the same state.
    PlayerDaily::Instance().bMainHorizontalEventSwitchOpen = bOpen;
    SetMainUIBtnState();
    // Counted after the pass above, which settles the buttons and may have shown tDragGetButton
    // again. A count of exactly kMany leaves that button in place.
    if (Line().Count() > EventLine::kMany) {
        tDragGetButton.Hide(); // the lesson in sweeping makes room
    }
    Line().Unfold(bOpen);
}
