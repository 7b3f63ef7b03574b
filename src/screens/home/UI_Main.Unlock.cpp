#include "screens/home/UI_Main.h"

#include "engine/layout/Layout.h"
#include "engine/widget/Sprite.h"
#include "engine/widget/Tween.h"
#include "features/UnLockType.h"
#include "features/collections/BadgeManager.h"
#include "features/events/EventData.h"
#include "features/events/SpringFestivalManager.h"
#include "features/events/UserTokenManager.h"
#include "features/events/WishManager.h"
#include "features/home/NoticeManager.h"
#include "features/missions/NewbeeDayManager.h"
#include "features/modes/ArenaBattleManager.h"
#include "features/shops/BonemarketManager.h"
#include "features/shops/PopGiftManager.h"
#include "platform/AdManager.h"
#include "screens/Calendar.h"
#include "screens/events/UI_EventActivity.h"
#include "screens/events/UI_EventPurchaseRebate.h"
#include "screens/events/UI_EventZhanXing.h"
#include "screens/events/UI_Zillionaire.h"
#include "screens/events/activity/views/TaskViews.h"
#include "screens/events/hero/UI_LimitHeroActivity.h"
#include "screens/home/UI_MainAd.h"
#include "screens/missions/UI_UnlockFunction.h"
#include "screens/tips/UI_Tips.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "tables/ClientConfigTables.h"
#include "tables/events/FundTables.h"
#include "tables/missions/NewcomerTables.h"
#include "tables/shops/DailyRechargeTables.h"
#include "ui/framework/UIHelp.h"
#include "util/Progress.h"
#include "util/RedPoints.h"
#include "util/Time.h"
#include "util/goods/Items.h"
#include "util/text/FixedText.h"
#include "util/text/Language.h"
#include "util/text/TimeText.h"

namespace {

using M = MainWidgets;

using namespace EEventType;

void Dot(const Ref<Node>& button, bool show) { UIHelp::SetActive(button.Get(), "red_notice_obj", show); }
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

/// Whether any page of the rebates' screen has something to show.
bool HasRebates()
{
    constexpr int kAlways[] = { XiaoFeiFanLi, MeiRiShouChong, OpenServer, EveryDayLogin, MaoGouTeDian, FestivalEvent,
        FestivalExchangeEvent };
    EventData& events = EventData::Instance();
    const bool hasPaid = !events.firstPurchase.empty() && events.firstPurchase.front() > 0;
    return std::ranges::any_of(kAlways, Calendar::Runs) || (hasPaid && Calendar::Runs(TianTianFanLi))
        || TableMeiRiChongZhi::GetEventRestTime() > 0 || UI_EventPurchaseRebate::delayFirstPurchase648()
        || events.IsOpenLimitShop() || events.IsOpenFate();
}

constexpr size_t kUnfoldedTags = 7; // stay on the line when it is folded
constexpr size_t kMostTags = 10; // with more the lesson in sweeping makes room

/// What hangs on the line of events, from the right.
std::vector<Node*> Tags(const Node& line, const Node& foldSwitch)
{
    std::vector<Node*> tags;
    for (size_t i = line.ChildCount(); i-- > 0;) {
        if (Node& tag = *line.Child(i); tag.Active() && &tag != &foldSwitch) {
            tags.push_back(&tag);
        }
    }
    return tags;
}

constexpr int kTaken = 3; // the state of a fund's row
constexpr int kFundBenefits = 3;

/// Whether a level that the player has reached still pays something.
bool HasLevelFund()
{
    const PlayerData& player = PlayerData::Instance();
    for (const DataLevelFund& row : TableLevelFund::Instance().Values()) {
        if (row.needLevel > player.Level) {
            return false;
        }
        const int id = static_cast<int>(row.ID);
        if (!player.LevelFunds.Contains(id)
            || (player.LevelBuys.Contains(row.type) && player.LevelFunds.Get(id) != kTaken)) {
            return true;
        }
    }
    return false;
}

}

// --- all buttons

void UI_Main::SetMainUIBtnState()
{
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
    UpdateTimers();
    ShowNewbeeDays();
    ShowNextUnlock();
    ShowPower();
    RefreshWaterContainer();
    RefreshFoodContainer();
    HideForAudit();
    for (const Ref<Node>& button : { tBeastButton, tPiggyButton, tGVGButton, tShopButton }) {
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
    const float speed = GameConfige::GameTimeScalRate * GameDefines::GameSpeedRate
        - static_cast<float>(GameDefines::GameSpeedRate - 1);
    UIHelp::UpdateLabelText(tWorldSpeed.Get(), "LB_Name", "x" + ToText(static_cast<int>(std::min(kFastest, speed))));
    BonemarketManager& market = BonemarketManager::Instance();
    Dot(tBoneButton, market.IsFirstLoginToday() || market.IsCanBuildMarket());
}

/// The advert and the questionnaire.
void UI_Main::ShowOffers()
{
    constexpr int kAtHome = 3; // the place of an advert
    constexpr Vec2 kAlone { 100, 36 }, kBesideAds { 155, 36 };
    const PlayerData& player = PlayerData::Instance();
    const bool ads = AdManager::Instance().IsReady(kAtHome);
    tAds->SetActive(ads);
    Dot(tAds, player.TotalPurchaseRMB <= 0 && !player.HasShowMainAds && UI_MainAd::GetCD() == 0);
    RefreshQuestBtn();
    ShowRedPoint();
    BT_Question->SetPosition(ads ? kBesideAds : kAlone);
}

void UI_Main::ShowEvents()
{
    constexpr int kRewarded = 2; // for the lesson in sweeping
    _btn_UserToken->SetActive(UserTokenManager::Instance().IsTokenOpen());
    tZhanXing->SetActive(UI_EventZhanXing::IsOpened());
    tBadgePool->SetActive(BadgeManager::IsOpened());
    RefreshPopPurchaseIcon();
    tCompeButton->SetActive(Calendar::Runs(Competition));
    tRankButton->SetActive(false);
    tDragGetButton->SetActive(PlayerData::Instance().CollectMoneyType < kRewarded);
    tWish->SetActive(Calendar::Runs(WishTask));
    Dot(tWish, WishManager::EnablePickUpRewards());
    BT_LimitActiity->SetActive(UI_EventActivity::IsShow());
    Dot(BT_LimitActiity, UI_EventActivity::HasRedPoint());
    BT_Forest->SetActive(UI_Zillionaire::IsShow());
    Dot(BT_Forest, UI_Zillionaire::HasRedPoint());
    BT_Month->SetActive(false);
}

void UI_Main::UpdateLimitHeroChestView()
{
    BT_LimitheroChest->SetActive(UI_LimitHeroActivity::IsShow());
    Dot(BT_LimitheroChest, BT_LimitheroChest->Active() && UI_LimitHeroActivity::HasRedPoint());
}

void UI_Main::UpdateSpringView()
{
    BT_Spring->SetActive(Calendar::Runs(SpringFestival));
    Dot(BT_Spring, BT_Spring->Active() && SpringFestivalManager::Instance().Notice());
}

void UI_Main::ShowPurchases()
{
    constexpr int kDuelsLeft = 450319;
    const PlayerData& player = PlayerData::Instance();
    const bool audit = GameDefines::APPLE_AUDIT;
    const bool firstRuns = Calendar::Runs(FirstPurchase) && !EventData::Instance().IsFirstAllGet();
    tFirstPayButton->SetActive(
        !audit && (firstRuns || (player.firstPurchaseAddUpTodayId > 0 && player.firstPurchaseAddUpState == 0)));
    tDailyFirstButton->SetActive(
        player.TotalPurchaseRMB > 0 && Calendar::Runs(MeiRiTeHuiNew) && !EventData::Instance().BDailyFirstGeted());
    tPiggyButton->SetActive(!audit && (player.EverydayBattleBuffAwardMoney >= 1 || player.PiggyRestTimes() > 0));
    UIHelp::UpdateLabelText(
        tPiggyButton.Get(), "LB_Progress", Format(Util::GetLanguageStr(kDuelsLeft), player.PiggyRestTimes()));
    UIHelp::SetActive(tPiggyButton.Get(), "LB_Progress", player.PiggyRestTimes() > 0);
    tPurchaseRebateParent->SetActive(HasRebates());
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
    if (!data) {
        return;
    }
    UIHelp::UpdateLabelText(tSignInButton.Get(), "LB_Title", data->title);
    UIHelp::UpdateSprite(tSignInButton.Get(), "SP_Icon/SP_Icon", data->icon);
}

// --- the fund that pays for levels

bool UI_Main::IsShowLevelFunc()
{
    const PlayerData& player = PlayerData::Instance();
    const TableLevelFund& funds = TableLevelFund::Instance();
    const bool allTaken = player.LevelBuys.Contains(TableLevelFund::Instance().GetMaxGroup())
        && std::ranges::all_of(funds.Values(),
            [&](const DataLevelFund& row) { return player.LevelFunds.Get(static_cast<int>(row.ID)) == kTaken; });
    const DateTime today = Util::GetLogicRefreshTime(Util::GetCurrentDateTime());
    const bool takenToday
        = std::ranges::any_of(player.LevelAllGetTimes, [&](const auto& entry) { return entry.value == today; });
    if (allTaken && !takenToday && !UI_Tips::GetPlayerBenefitsNotice(kFundBenefits)) {
        return false;
    }
    return Util::IsLevelFundActive();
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
        Util::IsLevelFundActive() && (HasLevelFund() || UI_Tips::GetPlayerBenefitsNotice(kFundBenefits)));
}

// --- the first days

/// The animal on the button tells of the goal that is nearest.
void UI_Main::RefreshNewbeeDay()
{
    constexpr int kProgress = 530068;
    if (_newbeeDayCurTime < 1) {
        return;
    }
    const Maybe<const NewbeeDayMissionInfo> goal = NewbeeDayManager::Instance().GetDesInfo();
    UIHelp::SetActive(tNewbeeDayButton.Get(), "FR_Talk", goal != nullptr);
    if (goal) {
        const DataNewbeeDayMission& row = *goal->NewbeeDayMission();
        const int target = row.paramList.size() > 1 && !row.paramList[1].empty() ? row.paramList[1][0] : 0;
        UIHelp::UpdateLabelText(tNewbeeDayButton.Get(), "FR_Talk/LB_TargetDes",
            "[4B2D00]" + Util::WordsOf(row.missionDes) + Format(Util::GetLanguageStr(kProgress), goal->step, target));
    }
}

void UI_Main::ShowNewbeeDays()
{
    TickNewbeeDays();
    tNewbeeDayButton->SetActive(_newbeeDayCurTime >= 1 && Util::IsUnlockFunction(UnLockType::NewbeeTarget));
    if (!tNewbeeDayButton->Active()) {
        return;
    }
    RefreshNewbeeDay();
    UIHelp::GetComponent<TweenScale>(tNewbeeDayButton.Get(), "FR_Talk")->Restart();
    NewbeeDayManager& goals = NewbeeDayManager::Instance();
    UIHelp::SetActive(tNewbeeDayButton.Get(), "FR_Animal/red_notice_obj",
        goals.GetMissionCanGetAward() || goals.GetExtraCanGetAward());
}

// --- single buttons

void UI_Main::ShowNextUnlock()
{
    const auto next = TableUnlockLevel::Instance().GetNextLevelData(PlayerData::Instance().Level);
    if (next) {
        UIHelp::UpdateSprite(tNextUnlockButton.Get(), "SP_Function", next->icon);
        UIHelp::UpdateLabelText(tNextUnlockButton.Get(), "LB_Name", Util::WordsOf(next->funcName));
        UIHelp::UpdateLabelText(
            tNextUnlockButton.Get(), "LB_Level", Format(Util::FixedText("{0}级解锁"), next->unlockParam));
    }
}

void UI_Main::ShowPower()
{
    constexpr int kLong = 9999999, kWan = 10000;
    const int power = PlayerData::Instance().GetPlayerPower();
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
        const std::string group = survey->Group.size() > 1 ? survey->Group[1] : std::string();
        if (group == "1") {
            BT_Question->SetActive(!player.HasGetQuestAward && !_isVisitingFrined);
        } else if (group == "2") {
            BT_Question->SetActive(player.HasGetQuestAward && !player.HasGetQuest2Award && !_isVisitingFrined);
        }
    } else if (!player.HasGetQuestAward) {
        BT_Question->SetActive(player.HasAnswerQuest);
    } else {
        BT_Question->SetActive(!player.HasGetQuest2Award && player.HasAnswerQuest2);
    }
    if (GameDefines::APPLE_AUDIT || GameDefines::USE_PLATFORM_SDK) {
        BT_Question->SetActive(false);
    }
}

void UI_Main::RefreshPopPurchaseIcon()
{
    const std::vector<Ptr<PopGiftInfo>> gifts = PopGiftManager::Instance().GetFrontFifthItems();
    if (!gifts.empty()) {
        const auto end = [](const Ptr<PopGiftInfo>& gift) { return gift->ExpireTime(); };
        _purchasePopEndTime = end(*std::ranges::min_element(gifts, {}, end));
    }
    if (_purchasePopBtn->Active() == gifts.empty()) {
        _purchasePopBtn->SetActive(!gifts.empty());
        LayOutStrip(PlayerData::Instance().bMainHorizontalEventSwitchOpen);
    }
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
    SetMainUIBtnState();
    if (Tags(*tHorizontalGrid, *tHorizontalSwitch).size() > kMostTags) {
        tDragGetButton->SetActive(false);
    }
    LayOutStrip(bOpen);
}

/// Folded tags keep their places, and the switch takes that of the first one.
void UI_Main::LayOutStrip(bool bOpen)
{
    constexpr float kTag = 85, kEnds = 25, kSwitch = 55; // widths
    const std::vector<Node*> tags = Tags(*tHorizontalGrid, *tHorizontalSwitch);
    const bool folds = tags.size() > kUnfoldedTags;
    const size_t shown = bOpen ? tags.size() : std::min(tags.size(), kUnfoldedTags);
    bool foldedNews = false;
    for (size_t i = 0; i < tags.size(); ++i) {
        tags[i]->SetScale(i < shown ? 1.f : 0.f);
        foldedNews = foldedNews || (i >= shown && UIHelp::GetChild(*tags[i], "red_notice_obj")->Active());
    }
    Dot(tHorizontalSwitch, foldedNews);
    tHorizontalSwitch->SetActive(folds);
    tHorizontalGrid->Get<Layout>()->Reposition();
    if (shown < tags.size()) {
        tHorizontalSwitch->SetPosition(tags[shown]->Position());
    }
    const Maybe<Sprite> line = UIHelp::GetComponent<Sprite>(tHorizontalGrid->Parent(), "SP_ButtonBg");
    line->GetNode().SetActive(!tags.empty());
    line->SetWidth(kTag * static_cast<float>(shown) + kEnds + (folds ? kSwitch : 0));
    FitStrip();
}

/// A line that would reach the player's band is made smaller.
void UI_Main::FitStrip()
{
    constexpr float kBand = 340;
    const Maybe<Node> strip = tHorizontalGrid->Parent();
    const float width = UIHelp::GetComponent<Sprite>(strip, "SP_ButtonBg")->Width();
    const float room = strip->WorldPosition().x - tPlayerHead->WorldPosition().x - kBand;
    strip->SetScale(std::clamp(room / width, 0.f, 1.f));
}
