/*
 * Sets what the home screen's buttons look like: which are visible, which carry a red dot and what
 * their labels say. SetMainUIBtnState is the full refresh, built from steps that read PlayerData,
 * the event calendar and the managers, with the audit filter after them. ChangeEventSwitch runs
 * that refresh and then folds the event strip, in this order, since LayOutStrip counts the buttons
 * that the refresh left active.
 */
#include "screens/main/UI_Main.h"

#include "app/GameConfige.h"
#include "app/GameDefines.h"
#include "engine/widget/Layout.h"
#include "engine/widget/Sprite.h"
#include "engine/widget/Tween.h"
#include "features/UnLockType.h"
#include "features/events/EventData.h"
#include "features/events/NoticeManager.h"
#include "features/events/PopGiftManager.h"
#include "features/events/UserTokenManager.h"
#include "features/events/WishManager.h"
#include "features/modes/ArenaBattleManager.h"
#include "features/progress/BadgeManager.h"
#include "features/progress/BonemarketManager.h"
#include "features/progress/NewbeeDayManager.h"
#include "platform/AdManager.h"
#include "screens/Calendar.h"
#include "screens/events/UI_EventActivity.h"
#include "screens/events/UI_EventZhanXing.h"
#include "screens/events/UI_LimitHeroActivity.h"
#include "screens/events/UI_SpringFestival.h"
#include "screens/events/UI_Zillionaire.h"
#include "screens/main/UI_MainAd.h"
#include "screens/role/UI_UnlockFunction.h"
#include "screens/tips/UI_Tips.h"
#include "tables/ClientConfigTables.h"
#include "tables/FundTables.h"
#include "ui/framework/UIHelp.h"
#include "util/Items.h"
#include "util/Language.h"
#include "util/RedPoints.h"
#include "util/Time.h"
#include "util/TimeText.h"

namespace {

using M = MainWidgets;

using namespace EEventType;

void Dot(const Ref<Node>& button, bool show) { UIHelp::SetActive(button.Get(), "red_notice_obj", show); }
// The layout sits on the parent, so repositioning for one button closes the gaps among all its
// siblings. A parent without a layout is left alone.
void LayOutAround(const Ref<Node>& button)
{
    if (const Maybe<Layout> grid = button->Parent()->Get<Layout>()) {
        grid->Reposition();
    }
}

/// Buttons of functions that open with the player's progress.
struct Function {
    Ref<Node> M::*button;
    int unlock;
};
constexpr Function kLocks[] = {
    // always there, with a lock while closed
    { &M::tMagicStoneButton, UnLockType::MagicStone },
    { &M::tBookButton, UnLockType::Book },
    { &M::tSoulBtn, UnLockType::PVEBattle },
    { &M::tRoleButton, UnLockType::Role },
    { &M::tTreasureCallButton, UnLockType::TreasureCall },
};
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

}

// --- all buttons

void UI_Main::SetMainUIBtnState()
{
    if (_isVisitingFrined) {
        return;
    }
    ShowFunctions();
    ShowEvents();
    ShowPurchases();
    ShowPowerRanks();
    ShowSignIn();
    ShowLevelFund();
    UpdateTimers();
    ShowNewbeeDays(true);
    ShowNextUnlock();
    ShowPower();
    RefreshWaterContainer();
    RefreshFoodContainer();
    // Must follow the steps above, as some of them switch buttons on without asking for the audit,
    // BT_LimitActiity and _btn_UserToken among them.
    HideForAudit();
    for (const Ref<Node>& button : { tBeastButton, tPiggyButton, tGVGButton, tShopButton, tMailButton }) {
        LayOutAround(button);
    }
}

void UI_Main::ShowFunctions()
{
    constexpr float kFastest = 6;
    for (const Function& function : kLocks) {
        UIHelp::SetActive((this->*function.button).Get(), "Lock", !Util::IsUnlockFunction(function.unlock));
    }
    for (const Function& function : kFunctions) {
        (this->*function.button)->SetActive(Util::IsUnlockFunction(function.unlock));
    }
    tWishShopButton->SetActive(Util::IsUnlockFunction(UnLockType::WishShop) && !GameDefines::APPLE_AUDIT);
    tArenaButton->SetActive(ArenaBattleManager::Instance().IsUnlockArena() && Calendar::Runs(ArenaBattle));
    // At scale 1 the result is 1 whatever the rate is. With a rate of 2, scale 2 gives 4 - 1 = 3
    // and shows x3, while scale 4 gives 7 and is capped to x6. The cast to int cuts fractions, so
    // 1.5 shows as x1.
    const float speed = GameConfige::GameTimeScalRate * GameDefines::GameSpeedRate
        - static_cast<float>(GameDefines::GameSpeedRate - 1);
    UIHelp::UpdateLabelText(tWorldSpeed.Get(), "LB_Name", "x" + ToText(static_cast<int>(std::min(kFastest, speed))));
    Dot(tBoneButton, BonemarketManager::Instance().BoneMarketNotice());
}

void UI_Main::ShowEvents()
{
    constexpr Vec2 kAlone { 100, 36 }, kBesideAds { 155, 36 };
    const PlayerData& player = PlayerData::Instance();
    const bool ads = AdManager::Instance().IsAdReady();
    tAds->SetActive(ads);
    // The dot is meant for players who have paid nothing; it also needs the ads not yet shown and
    // no cooldown left.
    Dot(tAds, player.TotalPurchaseRMB <= 0 && !player.HasShowMainAds && UI_MainAd::GetCD() == 0);
    RefreshQuestBtn();
    ShowRedPoint();
    // With the ads button on show the question button moves 55 units along, from 100 to 155, to
    // leave room.
    BT_Question->SetPosition(ads ? kBesideAds : kAlone);
    _btn_UserToken->SetActive(UserTokenManager::Instance().IsTokenOpen());
    tZhanXing->SetActive(UI_EventZhanXing::IsOpened());
    tBadgePool->SetActive(BadgeManager::IsOpened());
    RefreshPopPurchaseIcon();
    tCompeButton->SetActive(Calendar::Runs(Competition));
    tRankButton->SetActive(false);
    tDragGetButton->SetActive(player.CollectMoneyType < 2);
    tWish->SetActive(Calendar::Runs(WishTask));
    Dot(tWish, WishManager::Instance().EnablePickUpRewards());
    BT_LimitActiity->SetActive(UI_EventActivity::IsShow());
    Dot(BT_LimitActiity, UI_EventActivity::HasRedPoint());
    BT_Forest->SetActive(UI_Zillionaire::IsShow());
    Dot(BT_Forest, UI_Zillionaire::HasRedPoint());
    BT_Month->SetActive(false);
    BT_LimitheroChest->SetActive(UI_LimitHeroActivity::IsShow());
    Dot(BT_LimitheroChest, UI_LimitHeroActivity::HasRedPoint());
    BT_Spring->SetActive(Calendar::Runs(SpringFestival));
    Dot(BT_Spring, UI_SpringFestival::HasRedPoint());
}

void UI_Main::ShowPurchases()
{
    constexpr int kDuelsLeft = 450319;
    constexpr int kRebates[] = { XiaoFeiFanLi, MeiRiShouChong, TianTianFanLi, OpenServer, EveryDayLogin, MaoGouTeDian,
        FestivalEvent, FestivalExchangeEvent };
    const PlayerData& player = PlayerData::Instance();
    const bool audit = GameDefines::APPLE_AUDIT;
    // True while the first purchase event runs and still has awards to give. It also holds
    // tLeiJiChongZhi back further down until those awards are gone or the event ends.
    const bool firstRuns = Calendar::Runs(FirstPurchase) && !EventData::Instance().IsFirstAllGet();
    // The second part can keep the button after the first purchase event: an id of 2 with state 0
    // still shows it, state 1 doesn't.
    tFirstPayButton->SetActive(
        !audit && (firstRuns || (player.firstPurchaseAddUpTodayId > 0 && player.firstPurchaseAddUpState == 0)));
    tDailyFirstButton->SetActive(
        player.TotalPurchaseRMB > 0 && Calendar::Runs(MeiRiTeHuiNew) && !EventData::Instance().BDailyFirstGeted());
    // Money to collect or battles left are each enough. With 5 in money and 0 battles the button
    // shows but its progress label is hidden.
    tPiggyButton->SetActive(!audit && (player.EverydayBattleBuffAwardMoney >= 1 || player.PiggyRestTimes() > 0));
    UIHelp::UpdateLabelText(
        tPiggyButton.Get(), "LB_Progress", Format(Util::GetLanguageStr(kDuelsLeft), player.PiggyRestTimes()));
    UIHelp::SetActive(tPiggyButton.Get(), "LB_Progress", player.PiggyRestTimes() > 0);
    // One button serves all these events, so it stays as long as one of them runs.
    tPurchaseRebateParent->SetActive(
        std::ranges::any_of(kRebates, Calendar::Runs) || EventData::Instance().IsRebateOpen());
    UIHelp::SetActive(tPurchaseRebateParent.Get(), "FR_New", EventData::Instance().CanShowOpenServerNew());
    constexpr size_t kAllAwards = 4;
    tLeiJiChongZhi->SetActive(
        Calendar::Runs(NewTotalRMB) && player.LeiJiChongZhiAwardGainList.size() < kAllAwards && !firstRuns);
}

void UI_Main::ShowPowerRanks()
{
    struct Rank {
        Ref<Node> M::*button;
        int activity;
        bool (*notice)();
    };
    static constexpr Rank kRanks[] = {
        { &M::tBookPower, BookPower, [] { return PlayerData::Instance().HasAnyOneAward(); } },
        { &M::tStarPower, StarPower, [] { return PlayerData::Instance().HasAnyOneStarPowerAward(); } },
        { &M::tPropPower, PropPower, [] { return PlayerData::Instance().HasAnyOnePropPowerAward(); } },
        { &M::tWeaponPower, WeaponPower, [] { return PlayerData::Instance().HasAnyOneWeaponPowerAward(); } },
        { &M::tBeastPower, BeastPower, [] { return PlayerData::Instance().HasAnyOneBeastPowerAward(); } },
    };
    for (const Rank& rank : kRanks) {
        const Ref<Node>& button = this->*rank.button;
        button->SetActive(TableMainActivity::Instance().GetRankRestTime_Sec(rank.activity) > 0);
        Dot(button, button->Active() && rank.notice());
    }
}

void UI_Main::ShowSignIn()
{
    constexpr int kWeek = 7;
    const bool runs = Calendar::Runs(SevenSign);
    tSignInButton->SetActive(runs && PlayerData::Instance().CumulativeSigninDays < kWeek);
    const auto data = runs ? EventData::Instance().GetSignInData() : std::nullopt;
    // Outside the event, or without data, title and icon keep their last content.
    if (!data) {
        return;
    }
    UIHelp::UpdateLabelText(tSignInButton.Get(), "LB_Title", data->title);
    UIHelp::UpdateSprite(tSignInButton.Get(), "SP_Icon/SP_Icon", data->icon);
}

// --- the fund that pays for levels

bool UI_Main::IsShowLevelFunc()
{
    constexpr int kTaken = 3;
    const PlayerData& player = PlayerData::Instance();
    const TableLevelFund& funds = TableLevelFund::Instance();
    // All taken means that the highest group is bought and every row is in state 3; one row in
    // another state is enough to keep the fund open.
    const bool allTaken = player.LevelBuys.Contains(TableLevelFund::Instance().GetMaxGroup())
        && std::ranges::all_of(funds.Values(),
            [&](const DataLevelFund& row) { return player.LevelFunds.Get(static_cast<int>(row.ID)) == kTaken; });
    const DateTime today = Util::GetLogicRefreshTime(Util::GetCurrentDateTime());
    // Equality works only if the stored times are refresh times too, not clock times. It keeps the
    // button for the rest of the day on which the last award was taken.
    const bool takenToday
        = std::ranges::any_of(player.LevelAllGetTimes, [&](const auto& entry) { return entry.value == today; });
    if (allTaken && !takenToday && !UI_Tips::GetPlayerBenefitsNotice(3)) {
        return false;
    }
    return Calendar::Runs(EEventType::LevelFund);
}

namespace {

/// Whether a level that the player has reached still pays something.
bool HasLevelFund()
{
    constexpr int kTaken = 3;
    const PlayerData& player = PlayerData::Instance();
    for (const DataLevelFund& row : TableLevelFund::Instance().Values()) {
        // Stopping here relies on rows sorted by rising needLevel; a lower level after a higher
        // one would be missed.
        if (row.needLevel > player.Level) {
            return false;
        }
        const int id = static_cast<int>(row.ID);
        // A row without a record pays whether or not its group is bought. A recorded one pays only
        // in a bought group until it reaches state 3, so state 1 counts with the group and not
        // without it.
        if (!player.LevelFunds.Contains(id)
            || (player.LevelBuys.Contains(row.type) && player.LevelFunds.Get(id) != kTaken)) {
            return true;
        }
    }
    return false;
}

}

void UI_Main::ShowLevelFund()
{
    BT_Event_dengjijijing->SetActive(IsShowLevelFunc());
    const Dict<int, int>& bought = PlayerData::Instance().LevelBuys;
    const bool any = std::ranges::any_of(bought, [](const auto& entry) { return entry.value > 0; });
    if (const Maybe<Tween> tween = UIHelp::GetComponent<Tween>(BT_Event_dengjijijing.Get(), "SP_Icon")) {
        tween->SetEnabled(!any);
    }
    NoticeManager::Instance().RefreshNotice(NoticeType::LevelFund,
        Calendar::Runs(EEventType::LevelFund) && (HasLevelFund() || UI_Tips::GetPlayerBenefitsNotice(3)));
}

// --- the first days

void UI_Main::RefreshNewbeeDay()
{
    // The seconds from the last count decide, so once they fall below 1 this stops and only a full
    // refresh looks at the end time again. The speech bubble isn't restarted here.
    if (_newbeeDayCurTime >= 1) {
        ShowNewbeeDays(false);
    }
}

void UI_Main::ShowNewbeeDays(bool replay)
{
    // The cast cuts fractions: with 0.9 seconds left the count is 0 and the button is already
    // hidden.
    _newbeeDayCurTime = static_cast<int>((_newbeeDayEndTime - Util::GetCurrentDateTime()).TotalSeconds());
    const bool open = _newbeeDayCurTime >= 1 && Util::IsUnlockFunction(UnLockType::NewbeeTarget);
    tNewbeeDayButton->SetActive(open);
    if (!open) {
        return;
    }
    const std::string goal = NewbeeDayManager::Instance().GetNearestNewbeeGoal();
    UIHelp::SetActive(tNewbeeDayButton.Get(), "FR_Talk", !goal.empty());
    UIHelp::UpdateLabelText(tNewbeeDayButton.Get(), "FR_Talk/LB_TargetDes", "[4B2D00]" + goal);
    if (const Maybe<TweenScale> talk = UIHelp::GetComponent<TweenScale>(tNewbeeDayButton.Get(), "FR_Talk");
        talk && replay) {
        talk->Restart();
    }
    UIHelp::SetActive(
        tNewbeeDayButton.Get(), "FR_Animal/red_notice_obj", NewbeeDayManager::Instance().NewbeeDayNotice());
    TickNewbeeDays();
}

// --- single buttons

void UI_Main::ShowNextUnlock()
{
    const auto next = TableUnlockLevel::Instance().GetNextLevelData(PlayerData::Instance().Level);
    // When no further function is left to unlock, the button keeps its last icon and text.
    if (next) {
        UIHelp::UpdateSprite(tNextUnlockButton.Get(), "SP_Function", next->icon);
        UIHelp::UpdateLabelText(tNextUnlockButton.Get(), "LB_Name", next->funcName);
        UIHelp::UpdateLabelText(tNextUnlockButton.Get(), "LB_Level", Format("{0}级解锁", next->unlockParam));
    }
}

void UI_Main::ShowPower()
{
    constexpr int kLong = 9999999, kWan = 10000;
    const int power = PlayerData::Instance().GetPlayerPower();
    // Up to 9999999 the number is shown in full. Above it whole units of ten thousand are shown:
    // 12345678 / 10000 gives 1234万, the rest is dropped.
    UIHelp::UpdateLabelText(
        tHowButton.Get(), "LB_Power", power > kLong ? Format("{0}万", power / kWan) : ToText(power));
}

void UI_Main::RefreshUnlockFunction()
{
    constexpr int kFirstGoals = 3311000;
    UIHelp::UpdateSprite(tUnlockButton.Get(), "SP_Icon", "SP_NewSytle_Unlock_Icon_NewbeeTarget");
    UIHelp::UpdateLabelText(tUnlockButton.Get(), "LB_Title", Util::GetLanguageStr(kFirstGoals));
    UIHelp::SetActive(tUnlockButton.Get(), "FR_New", UI_UnlockFunction::HasNewUnlock());
}

void UI_Main::RefreshQuestBtn()
{
    const PlayerData& player = PlayerData::Instance();
    if (const auto survey = TableMainActivity::Instance().GetCurData(Quest)) {
        // The second entry names the survey: 1 shows the button until the first award is taken, 2
        // from then until the second is taken. With another value or a shorter list the button
        // keeps its state.
        const std::string group = survey->Group.size() > 1 ? survey->Group[1] : std::string();
        if (group == "1") {
            BT_Question->SetActive(!player.HasGetQuestAward && !_isVisitingFrined);
        } else if (group == "2") {
            BT_Question->SetActive(player.HasGetQuestAward && !player.HasGetQuest2Award && !_isVisitingFrined);
        }
    } else if (!player.HasGetQuestAward) {
        // Without a survey in the table the player's own flags decide, and a visit to a friend
        // isn't considered.
        BT_Question->SetActive(player.HasAnswerQuest);
    } else {
        BT_Question->SetActive(!player.HasGetQuest2Award && player.HasAnswerQuest2);
    }
    // Comes last to overrule every branch above.
    if (GameDefines::APPLE_AUDIT || GameDefines::USE_PLATFORM_SDK) {
        BT_Question->SetActive(false);
    }
}

void UI_Main::RefreshPopPurchaseIcon()
{
    const std::optional<DateTime> end = PopGiftManager::Instance().FirstPopGiftEnd();
    _purchasePopBtn->SetActive(end.has_value());
    // Without a waiting gift the old end time stays, while the button itself is hidden.
    _purchasePopEndTime = end.value_or(_purchasePopEndTime);
    LayOutAround(_purchasePopBtn);
    ShowRedPoint();
}

void UI_Main::HideForAudit()
{
    if (!GameDefines::APPLE_AUDIT) {
        return;
    }
    for (const Ref<Node>& button : { tFirstPayButton, BT_Month, BT_LimitActiity, tLeiJiChongZhi, _btn_UserToken,
             tPurchaseRebateParent, tEventButton, BT_Vip, tFriendButton }) {
        button->SetActive(false);
    }
}

// --- the strip of events; it folds when there are many

void UI_Main::RefreshCollection() { ChangeEventSwitch(PlayerData::Instance().bMainHorizontalEventSwitchOpen); }

void UI_Main::ChangeEventSwitch(bool bOpen)
{
    PlayerData::Instance().bMainHorizontalEventSwitchOpen = bOpen;
    UIHelp::UpdateLocalScale(tHorizontalSwitch.Get(), "Sprite", { bOpen ? -1.f : 1.f, 1 });
    // The refresh sets the visibility anew first. Without it LayOutStrip would take buttons folded
    // last time for closed ones, and opening the strip wouldn't bring them back.
    SetMainUIBtnState();
    LayOutStrip(bOpen);
}

void UI_Main::LayOutStrip(bool bOpen)
{
    constexpr int kAlwaysShown = 7;
    constexpr int kMost = 10;
    std::vector<Ref<Node>> shown; // from the right
    // Runs backwards, so index 0 is the last child. The switch is left out, as it must neither
    // count nor fold.
    for (size_t i = tHorizontalGrid->ChildCount(); i-- > 0;) {
        const Maybe<Node> button = tHorizontalGrid->Child(i);
        if (button->Active() && button != Maybe<Node>(tHorizontalSwitch.Get())) {
            shown.emplace_back(*button);
        }
    }
    // With 11 active buttons the collect button is dropped and 10 remain; it is also taken out of
    // the list, so that the loop below doesn't switch it on again.
    if (static_cast<int>(shown.size()) > kMost && tDragGetButton->Active()) {
        tDragGetButton->SetActive(false);
        std::erase(shown, tDragGetButton);
    }
    const int count = static_cast<int>(shown.size());
    bool foldedNews = false;
    for (int i = 0; i < count; ++i) {
        const Ref<Node>& button = shown[static_cast<size_t>(i)];
        // With 9 buttons the indexes 7 and 8 fold. The dots of folded buttons are gathered so that
        // the closed switch can show one for them.
        const bool folds = i >= kAlwaysShown;
        const Maybe<Node> dot = button->Find("red_notice_obj");
        foldedNews = foldedNews || (folds && dot && dot->Active());
        button->SetActive(!folds || bOpen);
    }
    Dot(tHorizontalSwitch, foldedNews && !bOpen);
    tHorizontalSwitch->SetActive(count > kAlwaysShown);
    if (const Maybe<Layout> grid = tHorizontalGrid->Get<Layout>()) {
        grid->Reposition();
    }
    constexpr float kTag = 102;
    const int visible = bOpen ? count : std::min(count, kAlwaysShown);
    const Maybe<Sprite> line = UIHelp::GetComponent<Sprite>(tHorizontalGrid->Parent(), "SP_ButtonBg");
    line->GetNode().SetActive(visible > 0);
    // Each place is 102 wide plus 60 in all, and the switch takes a place when there is folding.
    // With 9 buttons the line is 8 * 102 + 60 = 876 closed and 1080 open; with 5 it is 570.
    line->SetWidth(kTag * static_cast<float>(visible + (count > kAlwaysShown ? 1 : 0)) + 60);
}
