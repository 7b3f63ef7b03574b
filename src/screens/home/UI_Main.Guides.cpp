/*
 * Introduces a newly unlocked function on the home screen or, when no lesson is due, opens notices
 * and offers. CheckNewFigerGuide calls TeachUnlockedFunction for the first and PopUpOffers for the
 * second. A lesson first gets what it needs, then its icon flies to a button, and then the guide
 * begins. The offers are small functions that test their own conditions, act, and report whether
 * they took the turn, so the search can stop at the first that did. Flags in MainFastShowManager
 * keep many of them from opening twice in a login or a game day.
 */
#include "screens/home/UI_Main.h"

#include "core/player/PlayerDaily.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerPurchases.h"
#include "core/player/PlayerShops.h"
#include "core/player/PlayerWallet.h"
#include "engine/controls/ScrollBar.h"
#include "engine/storage/Variables.h"
#include "features/events/UserTokenManager.h"
#include "features/events/wheel/StarTickets.h"
#include "features/home/MainFastShowManager.h"
#include "features/modes/ArenaBattleManager.h"
#include "features/modes/arena/ArenaRecords.h"
#include "features/room/UnitNotices.h"
#include "features/shops/PopGiftManager.h"
#include "net/requests/ProfileRequests.h"
#include "net/requests/StageRequests.h"
#include "platform/AdManager.h"
#include "screens/events/adverts/PopAdverts.h"
#include "screens/events/pass/UI_UserTokenTips.h"
#include "screens/items/UI_NewItemTip.h"
#include "screens/tips/UI_Tips.h"
#include "settings/GameConfige.h"
#include "settings/ServiceSettings.h"
#include "settings/ShopSettings.h"
#include "tables/ClientConfigTables.h"
#include "tables/events/Calendar.h"
#include "tutorial/DueGuides.h"
#include "tutorial/Lessons.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/framework/OpenScreen.h"
#include "ui/framework/UIFactory.h"
#include "util/Time.h"
#include "util/battle/BattleStart.h"
#include "util/goods/Costs.h"

namespace {

/// The button to which a new function flies before its guide begins. Other guides begin at once.
constexpr std::pair<int, View MainWidgets::*> kFunctionButtons[] = {
    { 2800, &MainWidgets::tMagicStoneButton },
    { 2900, &MainWidgets::tMissionButton },
    { 3000, &MainWidgets::tBattleButton },
    { 4000, &MainWidgets::tBattleButton },
    { 4100, &MainWidgets::tGuildButton },
    { 4200, &MainWidgets::tBattleButton },
    { 4300, &MainWidgets::tBattleButton },
    { 5200, &MainWidgets::tBoneButton },
    { 5300, &MainWidgets::tBattleButton },
    { 5400, &MainWidgets::tHonorButton },
    { 5500, &MainWidgets::tBookButton },
    { 6100, &MainWidgets::tBattleButton },
    { 6200, &MainWidgets::tWorldSpeed },
    { 6600, &MainWidgets::tShopButton },
    { 6700, &MainWidgets::tBattleButton },
    { 7000, &MainWidgets::tTreasureCallButton },
    { 7100, &MainWidgets::tBattleButton },
    { 7500, &MainWidgets::tBeastButton },
    { 7800, &MainWidgets::tMyRoomButton },
    { 7900, &MainWidgets::tWishShopButton },
};

/// What a guide needs the player to have.
void PrepareGuide(int guide)
{
    constexpr int kSummons = 6600, kSouls = 6800, kBeasts = 7500, kBadges = 7800, kCoinsOfDraw = 10;
    // The props guide asks only when coins are short: with 9 the request goes out, with 10 it
    // doesn't. The other three named here ask without a check.
    if (guide == kSummons || guide == kBeasts || guide == kBadges
        || (guide == Lessons::kProps && PlayerWallet::Instance().MagicCoin < kCoinsOfDraw)) {
        NetManager::RequestNewbeeGuideAddItem(guide);
    } else if (guide == Lessons::kAdventure) {
        NetManager::RequestStageLevelBit(1);
        NetManager::RequestStageLevelBit(4);
    } else if (guide == kSouls) {
        NewbeeGuide::Instance().tempSoulUnitId = Util::GetCanSoulUseUnitId();
        UIFactory::Instance().RewardPanel->SetActive(false);
    }
}

// Returns due unchanged, so a caller opens a screen and learns whether it did in one expression.
bool PopUp(bool due, EUIResID screen, Ptr<UIPanelOpenParamter> param = nullptr)
{
    if (due) {
        OpenScreen(screen, param);
    }
    return due;
}

/// The same for one that shows once after a login.
bool PopUpOnce(bool& unseen, bool due, EUIResID screen)
{
    // The flag drops only when the screen opens, so one that isn't due now keeps its chance for a
    // later call.
    const bool opens = unseen && PopUp(due, screen);
    unseen = unseen && !opens;
    return opens;
}

void PopUpArenaNotice()
{
    constexpr int kArena = 70;
    ArenaBattleManager& arena = ArenaBattleManager::Instance();
    // 0 means nothing to announce, also while the arena is locked or its event isn't running.
    const int notice = arena.IsUnlockArena() && Calendar::Runs(kArena) ? arena.GetArenaPopupType() : 0;
    if (notice > 0 && std::ranges::count(arena.timeFlagList, notice) == 0) {
        const auto param = MakePtr<UIArenaShowParam>();
        param->showFlag = notice;
        OpenScreen(UIID_ArenaShow, param);
    }
}

/// Once after a login, all that the player hasn't ticked off, each on top of the ones before.
void PopUpAdverts()
{
    constexpr std::pair<int, EUIResID> kAdverts[]
        = { { 56, UIID_PopAdvertisingLimitHero }, { 57, UIID_PopAdvertisingForest }, { 58, UIID_PopAdvertisingWish },
              { 59, UIID_PopAdvertisingStar }, { 68, UIID_PopAdverChristmas } };
    // Unlike PopUpOnce, this uses up the flag at once, whether or not a poster is due.
    if (!std::exchange(MainFastShowManager::Instance().isEnterGame_Active, false)) {
        return;
    }
    PopUp(UI_EventActivityPop::IsShow(), UIID_EventActivityPop);
    for (const auto& [event, screen] : kAdverts) {
        PopUp(UI_BasePopAdvertising::IsShow(event) && (screen != UIID_PopAdvertisingStar || StarTickets::IsOpened()),
            screen);
    }
}

bool PopUpFirstPurchase()
{
    constexpr int kFirstPurchase = 13;
    constexpr double kAddUpDays = 3;
    const PlayerPurchases& player = PlayerPurchases::Instance();
    // Both branches share this flag, so a login brings either the first-purchase screen or the one
    // after it, not both.
    bool& unseen = MainFastShowManager::Instance().isEnterGame;
    if (player.TotalPurchaseRMB < 1) {
        return PopUpOnce(unseen, Calendar::Runs(kFirstPurchase), UIID_EventPurchase);
    }
    // Days count from midnight of the last refresh: one at 20:00 on the 1st stays due until 00:00
    // on the 4th, when the difference reaches 3.
    const bool addsUp = player.firstPurchaseAddUpTodayId > 0 && player.firstPurchaseAddUpState == 0
        && (Util::GetCurrentDateTime() - player.firstPurchaseLastRefreshTime.Date()).TotalDays() < kAddUpDays;
    return PopUpOnce(unseen, addsUp, UIID_EventFirstPayAddUp);
}

bool PopUpSignIn()
{
    constexpr int kFirstSign = 27, kSignDays = 6;
    const PlayerDaily& player = PlayerDaily::Instance();
    // With six signed days it still opens, with seven it doesn't.
    return PopUpOnce(MainFastShowManager::Instance().isEnterGame_Sign,
        !player.IsCumulativeSigninToday && player.CumulativeSigninDays <= kSignDays && Calendar::Runs(kFirstSign),
        UIID_EventFirstSign);
}

bool PopUpFestival()
{
    constexpr int kSpring = 69;
    return PopUpOnce(MainFastShowManager::Instance().isEnterGame_Spring, Calendar::Runs(kSpring), UIID_SpringFestival);
}

/// Packs that the server offers to this player.
bool PopUpGiftPacks()
{
    PlayerShops& player = PlayerShops::Instance();
    if (!Util::CanShowGiftPackage() || player.giftPackList.empty()) {
        return false;
    }
    // Opens nothing itself: the number of packs is left in ToShowNewGiftPackage, and true still
    // ends the search for an offer.
    player.ToShowNewGiftPackage = static_cast<int>(player.giftPackList.size());
    return true;
}

bool PopUpVideo()
{
    constexpr int kPlace = 3;
    const DateTime now = Util::GetCurrentDateTime();
    // The purchase limit is in minutes and the account's age in days; both must be exceeded, and
    // the advert must be ready.
    const bool due = AdManager::Instance().IsReady(kPlace)
        && PlayerPurchases::Instance().LastPurchaseTime.AddMinutes(GameDefines::MainUIAdsPurchaseRoleTimeMini) < now
        && (now - DateTime(PlayerProfile::Instance().RegisteTimeData)).TotalDays()
            > GameDefines::MainUIAdsNopayAdjustDay;
    return PopUpOnce(MainFastShowManager::Instance().isEnterGame_MainUIAds, due, UIID_MainAd);
}

/// Once a game day.
bool PopUpBookPower()
{
    constexpr int kBookPower = 24;
    MainFastShowManager& unseen = MainFastShowManager::Instance();
    // The flag is cleared only after opening, so a check made before the event runs doesn't use up
    // the day.
    if (!Calendar::Runs(kBookPower) || !unseen.IsTodayBookFirstEnterFlag()) {
        return false;
    }
    UI_Main::OnClickBookPower();
    unseen.SetTodayBookFirstEnter(false);
    return true;
}

/// Once a game day.
bool PopUpCompetition()
{
    constexpr int kCompetition = 30;
    MainFastShowManager& unseen = MainFastShowManager::Instance();
    // Opening is part of this test: once the flag allows it, PopUp opens the screen if the event
    // runs, and a false result leaves the flag alone.
    if (!unseen.IsTodayCompeFirstEnterFlag() || !PopUp(Calendar::Runs(kCompetition), UIID_Competition)) {
        return false;
    }
    unseen.SetTodayCompeFirstEnter(false);
    return true;
}

bool PopUpOffer()
{
    PopGiftManager& gifts = PopGiftManager::Instance();
    if (!gifts.CanPop()) {
        return false;
    }
    gifts.Pop();
    // The tip is shown here because returning true keeps PopUpOffers from reaching its own call to
    // it.
    if (!gifts.IsReadyShow()) {
        UI_NewItemTip::Show();
    }
    return true;
}

/// Asked for after a victory, once a game day, not on a player's first day, and not before the day of the year that the
/// last answer named (-1: never again).
void PopUpRating()
{
    constexpr int kLongestWait = 7, kYear = 366;
    PlayerProfile& player = PlayerProfile::Instance();
    MainFastShowManager& seen = MainFastShowManager::Instance();
    const std::vector<std::string> answer = Text::Split(player.PingJiaData(), ";");
    // A missing second field gives 0, which like -1 fails the test for a day above 0, so nothing
    // is asked.
    const int day = answer.size() > 1 ? NumberOr(answer[1]) : 0;
    // Days until the named day, wrapped around the year. If day 3 was named, day 364 gives 5, so
    // the question waits; day 3 gives 0 and allows it; day 13 gives 356, above 7, and counts as
    // past.
    const int wait = (day - DateTime::LocalNow().DayOfYear() + kYear) % kYear;
    const bool knowsGame = (Util::GetCurrentDateTime() - DateTime(player.RegisteTimeData)).TotalDays() >= 1;
    if (GameConfige::isWin && knowsGame && GameDefines::COMMENT_BUTTON_SHOW != 0 && day > 0
        && (wait == 0 || wait > kLongestWait) && !seen.HasAskedForRating()) {
        seen.SetAskedForRating();
        OpenScreen(UIID_PingJia);
    }
}

/// A season of the pass that he hasn't looked at yet.
bool PopUpSeason()
{
    const UserTokenManager& pass = UserTokenManager::Instance();
    if (!pass.TimeInitialized || !UserTokenManager::IsTokenOpen()) {
        return false;
    }
    UI_UserTokenTips& season = *UI_Tips::Instance()->GetUserTokenTips();
    // CheckDate comes first, because Shown is then read to learn whether it put the season on the
    // screen.
    season.CheckDate(pass.EndTime);
    return season.Shown();
}

}

/// The tutorial counts as running only once the guide has begun: home must never wait for one that doesn't.
void UI_Main::TeachUnlockedFunction(int guide)
{
    constexpr int kGuild = 4100, kHonor = 5400;
    constexpr float kAtGuild = 0.851f, kAtHonorBoard = 0;
    PrepareGuide(guide);
    if (guide == kGuild || guide == kHonor) {
        // Scrolled before the flight is handed its target button.
        _uiScrollBar->SetValue(guide == kGuild ? kAtGuild : kAtHonorBoard);
    }
    const auto begin = [guide] { NewbeeGuide::Instance().TriggerReplayGuide(guide, true); };
    for (const auto& [introduced, button] : kFunctionButtons) {
        if (introduced == guide) {
            const TableUnlockLevel& functions = TableUnlockLevel::Instance();
            const int function = DueGuides::FunctionOf(guide);
            // A button below tMore counts as tucked away, so the flight goes to tMoreButton
            // instead.
            const bool hidden = (this->*button).GetNode().IsBelow(tMore.GetNode());
            UI_Tips::Instance()->StartShowUnlockAni(functions.GetUnlockTitleName(function),
                functions.GetUnlockBigSpriteName(function), &(hidden ? tMoreButton : this->*button).GetNode(),
                { this, begin });
            // Leaves begin to the flight; going on would start the guide twice.
            return;
        }
    }
    begin();
}

/// The arena's news and the posters, then the first of the others that is due. The setting `entry_popups=0` leaves all
/// out.
void UI_Main::PopUpOffers()
{
    // The order is the priority. Each function acts while being tested, so a new one must return
    // true only when it has taken the turn.
    constexpr bool (*kOneOf[])() = { PopUpFirstPurchase, PopUpSignIn, PopUpFestival, PopUpGiftPacks, PopUpVideo,
        PopUpBookPower, PopUpCompetition, PopUpOffer };
    if (Variables::GetInt("entry_popups", 1) == 0) {
        return;
    }
    PopUpArenaNotice();
    PopUpAdverts();
    // Stops at the first true, so later functions don't run and keep their flags. If all decline,
    // the item tip is called for, and the rating is tried only without a season.
    if (std::ranges::none_of(kOneOf, [](bool (*popUp)()) { return popUp(); })) {
        UI_NewItemTip::Show();
        if (!PopUpSeason()) {
            PopUpRating();
        }
    }
}
