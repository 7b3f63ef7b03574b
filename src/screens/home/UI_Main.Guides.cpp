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
#include "features/missions/MissionManager.h"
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
    const bool opens = unseen && PopUp(due, screen);
    unseen = unseen && !opens;
    return opens;
}

bool PopUpArenaNotice()
{
    constexpr int kArena = 70;
    ArenaBattleManager& arena = ArenaBattleManager::Instance();
    const int notice = arena.IsUnlockArena() && Calendar::Runs(kArena) ? arena.GetArenaPopupType() : 0;
    if (notice <= 0 || std::ranges::count(arena.timeFlagList, notice) > 0) {
        return false;
    }
    const auto param = MakePtr<UIArenaShowParam>();
    param->showFlag = notice;
    return PopUp(true, UIID_ArenaShow, param);
}

/// The first that the player hasn't ticked off, once a login. The others wait behind their buttons.
bool PopUpAdvert()
{
    constexpr std::pair<int, EUIResID> kAdverts[]
        = { { 56, UIID_PopAdvertisingLimitHero }, { 57, UIID_PopAdvertisingForest }, { 58, UIID_PopAdvertisingWish },
              { 59, UIID_PopAdvertisingStar }, { 68, UIID_PopAdverChristmas } };
    bool& unseen = MainFastShowManager::Instance().isEnterGame_Active;
    if (PopUpOnce(unseen, UI_EventActivityPop::IsShow(), UIID_EventActivityPop)) {
        return true;
    }
    return std::ranges::any_of(kAdverts, [&](const auto& advert) {
        const auto& [event, screen] = advert;
        const bool due
            = UI_BasePopAdvertising::IsShow(event) && (screen != UIID_PopAdvertisingStar || StarTickets::IsOpened());
        return PopUpOnce(unseen, due, screen);
    });
}

/// Today's gift for coming, after a login or when a day has begun since. Whoever misses it loses a day, so it asks for
/// itself even when something else has opened today.
bool PopUpSignIn()
{
    constexpr int kFirstSign = 27, kSignDays = 6;
    const PlayerDaily& player = PlayerDaily::Instance();
    MainFastShowManager& seen = MainFastShowManager::Instance();
    seen.isEnterGame_Sign |= seen.MayPopUp();
    return PopUpOnce(seen.isEnterGame_Sign,
        !player.IsCumulativeSigninToday && player.CumulativeSigninDays <= kSignDays && Calendar::Runs(kFirstSign),
        UIID_EventFirstSign);
}

bool PopUpOfferOfLogin()
{
    constexpr int kFirstPurchase = 13, kSpring = 69;
    constexpr double kAddUpDays = 3;
    const PlayerPurchases& player = PlayerPurchases::Instance();
    MainFastShowManager& unseen = MainFastShowManager::Instance();
    const bool paid = player.TotalPurchaseRMB >= 1;
    const bool addsUp = paid && player.firstPurchaseAddUpTodayId > 0 && player.firstPurchaseAddUpState == 0
        && (Util::GetCurrentDateTime() - player.firstPurchaseLastRefreshTime.Date()).TotalDays() < kAddUpDays;
    return PopUpOnce(unseen.isEnterGame, !paid && Calendar::Runs(kFirstPurchase), UIID_EventPurchase)
        || PopUpOnce(unseen.isEnterGame, addsUp, UIID_EventFirstPayAddUp)
        || PopUpOnce(unseen.isEnterGame_Spring, Calendar::Runs(kSpring), UIID_SpringFestival);
}

bool PopUpVideo()
{
    constexpr int kPlace = 3;
    const DateTime now = Util::GetCurrentDateTime();
    const bool due = AdManager::Instance().IsReady(kPlace)
        && PlayerPurchases::Instance().LastPurchaseTime.AddMinutes(GameDefines::MainUIAdsPurchaseRoleTimeMini) < now
        && (now - DateTime(PlayerProfile::Instance().RegisteTimeData)).TotalDays()
            > GameDefines::MainUIAdsNopayAdjustDay;
    return PopUpOnce(MainFastShowManager::Instance().isEnterGame_MainUIAds, due, UIID_MainAd);
}

/// Asked for after a victory, not on a player's first day, and not before the day of the year that the last answer
/// named (-1: never again).
bool PopUpRating()
{
    constexpr int kLongestWait = 7, kYear = 366;
    PlayerProfile& player = PlayerProfile::Instance();
    const std::vector<std::string> answer = Text::Split(player.PingJiaData(), ";");
    const int day = answer.size() > 1 ? NumberOr(answer[1]) : 0;
    const int wait = (day - DateTime::LocalNow().DayOfYear() + kYear) % kYear;
    const bool knowsGame = (Util::GetCurrentDateTime() - DateTime(player.RegisteTimeData)).TotalDays() >= 1;
    if (!GameConfige::isWin || !knowsGame || GameDefines::COMMENT_BUTTON_SHOW == 0 || day <= 0
        || (wait > 0 && wait <= kLongestWait)) {
        return false;
    }
    return PopUp(true, UIID_PingJia);
}

/// A season of the pass that he hasn't looked at yet.
bool PopUpSeason()
{
    const UserTokenManager& pass = UserTokenManager::Instance();
    if (!pass.TimeInitialized || !UserTokenManager::IsTokenOpen()) {
        return false;
    }
    UI_UserTokenTips& season = *UI_Tips::Instance()->GetUserTokenTips();
    season.CheckDate(pass.EndTime);
    return season.Shown();
}

bool PopUpContestOfDay()
{
    constexpr int kBookPower = 24, kCompetition = 30;
    MainFastShowManager& unseen = MainFastShowManager::Instance();
    if (Calendar::Runs(kBookPower) && unseen.IsTodayBookFirstEnterFlag()) {
        unseen.SetTodayBookFirstEnter(false);
        UI_Main::OnClickBookPower();
        return true;
    }
    if (unseen.IsTodayCompeFirstEnterFlag() && PopUp(Calendar::Runs(kCompetition), UIID_Competition)) {
        unseen.SetTodayCompeFirstEnter(false);
        return true;
    }
    return false;
}

/// Packs that the server offers to this player.
bool PopUpGifts()
{
    PlayerShops& player = PlayerShops::Instance();
    PopGiftManager& gifts = PopGiftManager::Instance();
    if (Util::CanShowGiftPackage() && !player.giftPackList.empty()) {
        player.ToShowNewGiftPackage = static_cast<int>(player.giftPackList.size());
        return true;
    }
    const bool waits = gifts.IsReadyShow();
    if (waits) {
        gifts.Pop();
    }
    return waits;
}

/// Another kind comes first each day, so that all have their turn.
bool PopUpOffer()
{
    constexpr bool (*kOffers[])() = { PopUpAdvert, PopUpOfferOfLogin, PopUpVideo, PopUpContestOfDay, PopUpGifts };
    const auto today = static_cast<size_t>(TimeSpan(Util::GameDay().Ticks()).TotalDays());
    for (size_t turn = 0; turn < std::size(kOffers); ++turn) {
        if (kOffers[(today + turn) % std::size(kOffers)]()) {
            return true;
        }
    }
    return false;
}

}

/// The tutorial counts as running only once the guide has begun: home must never wait for one that doesn't.
void UI_Main::TeachUnlockedFunction(int guide)
{
    constexpr int kGuild = 4100, kHonor = 5400;
    constexpr float kAtGuild = 0.851f, kAtHonorBoard = 0;
    PrepareGuide(guide);
    if (guide == kGuild || guide == kHonor) {
        _uiScrollBar->SetValue(guide == kGuild ? kAtGuild : kAtHonorBoard);
    }
    const auto begin = [guide] { NewbeeGuide::Instance().TriggerReplayGuide(guide, true); };
    for (const auto& [introduced, button] : kFunctionButtons) {
        if (introduced == guide) {
            const TableUnlockLevel& functions = TableUnlockLevel::Instance();
            const int function = DueGuides::FunctionOf(guide);
            const bool hidden = (this->*button).GetNode().IsBelow(tMore.GetNode());
            UI_Tips::Instance()->StartShowUnlockAni(functions.GetUnlockTitleName(function),
                functions.GetUnlockBigSpriteName(function), &(hidden ? tMoreButton : this->*button).GetNode(),
                { this, begin });
            return;
        }
    }
    begin();
}

/// One window a game day: today's gift, else the question after a victory or news. Offers never greet somebody who
/// comes from the login or a battle. What doesn't open waits for another day or behind its button. The setting
/// `entry_popups=0` leaves all out.
void UI_Main::PopUpOffers(bool justArrived)
{
    if (Variables::GetInt("entry_popups", 1) == 0) {
        return;
    }
    MainFastShowManager& seen = MainFastShowManager::Instance();
    const auto pops
        = [=] { return PopUpRating() || PopUpSeason() || PopUpArenaNotice() || (!justArrived && PopUpOffer()); };
    if (MissionManager::Instance().HasJustLed()) {
        return;
    }
    if (PopUpSignIn() || (seen.MayPopUp() && pops())) {
        seen.HasPoppedUp();
    } else {
        UI_NewItemTip::Show();
    }
}
