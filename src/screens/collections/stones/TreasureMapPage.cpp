/*
 * Runs the page where treasure maps are searched, by single taps or in an automatic run, and where
 * the coins for it are bought. Both ways send through `_search`; the outcome arrives as an event
 * in GetMagicStoneResult, which shows the find, redraws the page and plays a change of map. While
 * `_autoFinding` is set, finds gather in `rewards` instead of popping up, and StopAutoFinding
 * announces them together. `lastMapIndex` keeps the map before the latest result, so it may change
 * only after the find is shown.
 */
#include "screens/collections/stones/TreasureMapPage.h"

#include "core/events/Collections.h"
#include "core/events/Player.h"
#include "core/player/GradeType.h"
#include "core/player/PlayerEvents.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerWallet.h"
#include "features/HowType.h"
#include "features/collections/stones/TreasureMaps.h"
#include "net/requests/ServiceRequests.h"
#include "screens/account/UI_Get.h"
#include "screens/collections/stones/UI_Prop.h"
#include "services/AudioManager.h"
#include "tables/ClientConfigTables.h"
#include "tables/missions/ResourceTables.h"
#include "tables/ranks/GradeRightTables.h"
#include "tables/room/ItemTables.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/bases/GradeBadge.h"
#include "ui/framework/OpenHow.h"
#include "ui/framework/UI_NetMask.h"
#include "ui/kit/Kit.h"
#include "util/Shortcuts.h"
#include "util/Time.h"
#include "util/goods/Costs.h"
#include "util/text/FixedText.h"
#include "util/text/ServerText.h"

namespace {

// Maps count from 0 but their pictures from 1: index 0 gives "UI_StageChapterBg_1_bg".
std::string PictureOfTreasureMap(int index) { return Format("UI_StageChapterBg_{0}_bg", index + 1); }

// Either a golden coin or a remaining use of the grade right is enough.
bool CanSkipMaps()
{
    return Kit::Owned(TreasureMaps::kGoldenCoin) > 0 || Util::GetCanUseGradeParam(GradeType::MagicFindFreeFour) > 0;
}

bool IsMagicStone(int itemId)
{
    const auto item = TableItem::Instance().GetData(itemId);
    return item && item->itemtype == TreasureMaps::kStoneItemType;
}

// The stored count belongs to the day of the last purchase. On a later day it reads as 0, so
// nothing here has to reset it.
int GetHasBuyCount()
{
    const PlayerEvents& player = PlayerEvents::Instance();
    return player.MagicStoneCoinLastBuyTime.Date() == Util::GetCurrentDateTime().Date()
        ? player.MagicStoneCoinDailyCount
        : 0;
}

// Every count other than kFewCoins gets the second price, so pass only kFewCoins or kManyCoins.
int PriceOfMagicCoins(int count)
{
    return TreasureMaps::SettingOf(TreasureMaps::kCoinPrices, count == TreasureMaps::kFewCoins ? 0 : 1);
}

/// Which of the tutorial's two searches is due; 0 for none.
int GuidedSearch()
{
    constexpr int kFirst = 2803, kSecond = 2804;
    const int step = NewbeeGuide::Instance().CurIdx();
    return step == kFirst ? 1 : step == kSecond ? 2 : 0;
}

}

void TreasureMapPage::Initialize()
{
    Ui("BT_SkipTo").Click([this] { UseGoldenCoin(); });
    Ui("BT_Auto").Click([this] { FindTreasureAuto(); });
    const View stop = Ui("FR_AutoMask/SP_Stop").Click([this] { StopAutoFinding(); });
    stop.GetNode().Add<OnlyShows>(); // most taps come while a search is under way
}

void TreasureMapPage::OnShow()
{
    // Without this, a map reached since the last result seen here would be played as a fresh
    // change at the next reply.
    lastMapIndex = TreasureMaps::Current();
    ClearRewards();
    Ui("FR_Tween").Hide();
    RefreshOn({ EID_UpdateGoodData });
    Listen(EID_MagicStoneMapFinding, EventCallBack::Of<&TreasureMapPage::GetMagicStoneResult>(this));
    AudioManager::Instance().PlayerBGMClip(AudioFile::MagicStoneFindingBGM);
    RefreshGradeIcon();
}

void TreasureMapPage::OnHide()
{
    _autoFinding = false;
    _search.Release();
}

void TreasureMapPage::ClearRewards()
{
    rewards.clear();
    Ui("FR_FloatItem").Hide();
}

void TreasureMapPage::Refresh()
{
    RefreshFindTreasure();
    Kit::Fill(Ui("FR_AutoMask").Show(_autoFinding)["Finds"], rewards,
        [](View cell, const Find& find) { Kit::ShowItem(cell, find.itemId, find.count > 1 ? find.count : 0); });
    // The last entry is the newest stone or the newest kind of item; a repeated plain item only
    // raises the count of its older entry.
    Kit::ScrollTo(Ui("Finds"), static_cast<int>(rewards.size()) - 1);
}

void TreasureMapPage::RefreshFindTreasure()
{
    Ui("FR_Now").Picture(PictureOfTreasureMap(TreasureMaps::Current()));
    for (int index = 0; index < TreasureMaps::kCount; ++index) {
        ShowStep(Ui(Format("BT_Step_{0}", index + 1)), index);
    }
    // The tutorial points at the button of the current map, so the node is handed over anew
    // whenever the map may have moved.
    NewbeeGuide::Instance().treasureMap = Ui(Format("BT_Step_{0}", TreasureMaps::Current() + 1)).GetNode();
    Ui("BT_SkipTo").Show(!_autoFinding && TreasureMaps::Current() < TreasureMaps::kSkipGoal).Dot(CanSkipMaps());
    // Tells that the free uses of the grade right are gone, even if a golden coin still allows the
    // skip.
    Ui("BT_SkipTo")["SP_Bell"].Show(Util::GetCanUseGradeParam(GradeType::MagicFindFreeFour) <= 0);
    Kit::ShowStars(Ui("FR_Star"), TreasureMaps::Current() + 1);
    ShowPossibleRewards();
    ShowExtraGift();
}

void TreasureMapPage::ShowStep(View step, int index)
{
    constexpr int kPassedText = 530348, kAheadText = 530349, kNotYetText = 530350;
    const int current = TreasureMaps::Current();
    const bool pays = PlayerWallet::Instance().MagicCoin >= TreasureMaps::SearchPrice();
    step["SP_Map"].Tint(index == current ? "paper-light" : "lilac");
    step["SP_Now"].Show(index == current)["FR_Finger"].Show(pays && !Util::IsGuiding());
    step["LB_Price"].Number(TreasureMaps::SearchPrice()).Tint(pays ? "paper" : "coral");
    step["LB_Lock"].Show(index != current).Text(Kit::Words(index < current ? kPassedText : kAheadText));
    // The handler keeps the map of this refresh by value, so the steps must be drawn again when
    // the map moves. A tap on a passed map does nothing.
    step.Click([this, index, current] {
        if (index == current) {
            FindTreasureOnce();
        } else if (index > current) {
            Kit::Say(Kit::Words(kNotYetText));
        }
    });
}

// Table rows number the maps from 1. Only the first element of a row's reward is read, and an item
// named by several rows is listed once. Ids unknown to the item table are dropped here, because
// the sort below dereferences their data.
void TreasureMapPage::ShowPossibleRewards()
{
    const TableItem& table = TableItem::Instance();
    Ints items;
    for (const DataMagicStoneMapRewards& row : TableMagicStoneMapRewards::Instance().Values()) {
        if (row.Map == TreasureMaps::Current() + 1 && !row.Reward.empty() && table.ContainsKey(row.Reward[0])
            && std::ranges::count(items, row.Reward[0]) == 0) {
            items.push_back(row.Reward[0]);
        }
    }
    // Highest colour first; equal ones keep the table's order, so colours 3, 5, 3 become 5, 3, 3
    // with the two threes as they stood.
    std::ranges::stable_sort(items, std::greater(), [&](int id) { return table.GetData(id)->itemColor; });
    Kit::Fill(Ui("Possible"), items, [](View cell, int itemId) { Kit::ShowItem(cell, itemId); });
}

// The button's look and its tap use the same two numbers: with 7 searches done of 10 it is grey
// and only says that it is too early, with 10 it sends the request.
void TreasureMapPage::ShowExtraGift()
{
    constexpr int kTargetText = 530452, kTooEarlyText = 530451;
    const PlayerEvents& player = PlayerEvents::Instance();
    const int per = player.SumTakeGiftCount(), done = player.GetMagicStoneGiftFinishCount();
    const View gift = Ui("FR_ExtraGift");
    gift["LB_Target"].Text(Kit::Words(kTargetText, done, per));
    Kit::ShowProgress(gift["FR_Progress"], done, per);
    Kit::ShowItem(
        gift["Item"], TreasureMaps::SettingOf(TreasureMaps::kGift, 0), TreasureMaps::SettingOf(TreasureMaps::kGift, 1));
    gift["BT_ExtraGift"].Picture(done >= per ? "ui-btn-teal" : "ui-btn-grey").Dot(done >= per).Click([this, done, per] {
        if (done < per) {
            Kit::Say(Kit::Words(kTooEarlyText));
        } else {
            Send([] { NetManager::TakeMagicFindingGift(); });
        }
    });
}

// Called from OnShow alone, so the badge keeps its value until the page is shown again. A right
// without a text gets an empty one.
void TreasureMapPage::RefreshGradeIcon()
{
    constexpr int kRight = static_cast<int>(GradeType::MagicFindFreeFour);
    const float sum = PlayerLevel::Instance().GetGradeRightDic().Get(kRight);
    const Maybe<const std::string> text = TableGradeRight::Instance().GetText(Ints { kRight });
    ShowGradeBadge(Ui("FR_Right"), sum > 0, text ? Format(Util::WordsOf(*text), sum) : "");
}

bool TreasureMapPage::FindTreasureOnce()
{
    constexpr int kSound = 174;
    const bool guided = Util::IsGuiding();
    // A guided search skips the check of the wallet, so the tutorial is not interrupted by the
    // coin shop.
    if (!guided && PlayerWallet::Instance().MagicCoin < TreasureMaps::SearchPrice()) {
        ShowBuyMagicStoneCoinPanel();
        return false;
    }
    AudioManager::Instance().play(kSound);
    // Only a guided search within a numbered step passes on which search it is; all others pass 0.
    const bool inStep = guided && NewbeeGuide::Instance().CurIdx() != 0;
    return _search.Send([=] { NetManager::FindMagicMap(inStep, inStep ? GuidedSearch() : 0); });
}

bool TreasureMapPage::UseGoldenCoin()
{
    constexpr int kNoCoinText = 530390, kYes = 84, kNo = 1516;
    // KeepFinding tests the same condition before it calls this, so the question comes up only
    // after a tap on the button.
    if (!CanSkipMaps()) {
        Kit::Ask(Kit::Words(kNoCoinText), [] { OpenHow(HowType::GoldenMagicCoin); }, Kit::Words(kYes), Kit::Words(kNo));
        return false;
    }
    return _search.Send([] { NetManager::UseGoldenCoin(); });
}

void TreasureMapPage::FindTreasureAuto()
{
    // Tests and sets the flag at once, so a second tap starts no second run. A busy search leaves
    // the flag untouched.
    if (!_search.Busy() && !std::exchange(_autoFinding, true)) {
        // The old finds must go and the flag must be set before the refresh, which then shows the
        // mask over an empty list.
        ClearRewards();
        Refresh();
        _auto = Start(KeepFinding());
    }
}

/// Ends when a request fails, the coins run out, or a search reaches the map of the skip.
Routine TreasureMapPage::KeepFinding()
{
    constexpr float kPause = 0.5f; // seconds
    while (true) {
        // Both are noted before sending, since the reply changes them; the comparisons after the
        // pause need the old values.
        const int map = TreasureMaps::Current(), answers = _answers;
        // Skips are used up first while the map lies below the goal. From there on, or without
        // skips, each round is a paid search, and when the coins run out FindTreasureOnce opens
        // the shop and ends the run.
        const bool skips = map < TreasureMaps::kSkipGoal && CanSkipMaps();
        if (!(skips ? UseGoldenCoin() : FindTreasureOnce())) {
            break;
        }
        while (_search.Busy()) {
            co_await NextFrame();
        }
        co_await Seconds(kPause); // also lets the event of the reply arrive
        const bool reached = map < TreasureMaps::kSkipGoal && TreasureMaps::Current() == TreasureMaps::kSkipGoal;
        // An unchanged count means that no result came. A run that gets to the goal by a paid
        // search stops there, while one that gets there by a skip goes on with paid searches.
        if (_answers == answers || (reached && !skips)) {
            break;
        }
    }
    // Dropped first, because StopAutoFinding stops whatever the handle holds, and that would be
    // this very routine.
    _auto = {};
    StopAutoFinding();
}

// Reached from the stop button and from the end of KeepFinding. A reply that arrives afterwards
// finds the flag cleared and is shown as a single find.
void TreasureMapPage::StopAutoFinding()
{
    _auto.Stop();
    _autoFinding = false;
    UI_Get::Rewards found;
    for (const Find& find : std::exchange(rewards, {})) { // there each kind of stone is one entry
        // A new kind starts at 0 and then takes the count: two entries of one stone with counts 1
        // and 2 end as one reward of 3.
        const auto known = std::ranges::find(found, find.itemId, &PlayerStages::RewardData::item_id);
        (known == found.end() ? found.emplace_back(find.itemId, 0) : *known).num += find.count;
    }
    Refresh();
    if (!found.empty()) {
        UI_Get::Instance()->ShowReward(found);
    }
}

// Each event counts as an answer, even one without a reward, since KeepFinding takes silence for
// failure. ShowFind has to run before `lastMapIndex` is replaced, because it compares the two
// maps.
void TreasureMapPage::GetMagicStoneResult(Maybe<EventParam> param)
{
    ++_answers;
    CoinShop().Hide();
    if (const auto result = param.As<MagicFindingResult>(); result && result->RewardID != 0) {
        ShowFind(*result);
        Start(PlayFindSound());
    }
    Refresh();
    const int map = TreasureMaps::Current();
    if (const int before = std::exchange(lastMapIndex, map); before != map) {
        PlayMapChange(before, map);
    }
}

/// The island that was left floats away from the new one.
void TreasureMapPage::PlayMapChange(int from, int to)
{
    Ui("FR_Last").Picture(PictureOfTreasureMap(from));
    Kit::Pop(Ui("FR_Tween"));
    Kit::Pop(Ui("FR_Now"));
    Kit::Pop(Ui(Format("BT_Step_{0}", to + 1)));
}

/// On the last two maps each find is celebrated.
Routine TreasureMapPage::PlayFindSound()
{
    constexpr float kAfter = 0.2f; // seconds
    constexpr int kFourthMapSound = 169, kFifthMapSound = 170;
    co_await Seconds(kAfter);
    // The map is read after the pause, so a move made by the same reply is already counted. Maps
    // before the goal stay silent.
    if (const int map = TreasureMaps::Current(); map >= TreasureMaps::kSkipGoal) {
        AudioManager::Instance().play(map == TreasureMaps::kSkipGoal ? kFourthMapSound : kFifthMapSound);
    }
}

void TreasureMapPage::ShowFind(const MagicFindingResult& result)
{
    constexpr int kPlainFindSound = 173, kTimesText = 530395;
    const bool isStone = IsMagicStone(result.RewardID);
    if (!isStone) {
        AudioManager::Instance().play(kPlainFindSound);
    }
    if (_autoFinding) {
        // A stone never looks for an earlier entry, so each gets its own; other items add up.
        // Counts 2 and 3 of one plain item give a single entry of 5.
        const auto known = isStone ? rewards.end() : std::ranges::find(rewards, result.RewardID, &Find::itemId);
        (known == rewards.end() ? rewards.emplace_back(Find { result.RewardID }) : *known).count += result.count;
        return;
    }
    const View floating = Ui("FR_FloatItem");
    Kit::Pop(floating);
    Kit::ShowItem(floating["Item"], result.RewardID, result.count);
    floating["LB_Critical"].Show(result.time > 1).Text(Kit::Words(kTimesText, result.time));
    // `lastMapIndex` is still the map before this result, so the mark appears only when the search
    // led further.
    floating["FR_New"].Show(TreasureMaps::Current() > lastMapIndex);
    if (isStone) {
        UI_Get::Instance()->ShowReward(result.RewardID, result.count);
    }
}

void TreasureMapPage::ShowBuyMagicStoneCoinPanel()
{
    constexpr int kLimitText = 530355;
    const View frame = CoinShop();
    // With a limit of 50 and 40 bought today, 10 are left.
    const int limit = TreasureMaps::SettingOf(TreasureMaps::kDailyCoins), left = limit - GetHasBuyCount();
    Kit::Pop(frame);
    frame["LB_Limit"].Text(Kit::Words(kLimitText, left, limit)).Tint(left > 0 ? "plum" : "coral");
    for (const int count : { TreasureMaps::kFewCoins, TreasureMaps::kManyCoins }) {
        const View button = frame[count == TreasureMaps::kFewCoins ? "BT_Buy_1" : "BT_Buy_2"];
        Kit::ShowPrice(button, { Kit::kDiamonds, PriceOfMagicCoins(count) });
        button.Click([this, count] { BuyMagicStoneCoin(count); });
    }
}

void TreasureMapPage::BuyMagicStoneCoin(int count)
{
    constexpr int kOverLimitText = 530356;
    // The whole pack must fit: with 45 bought of 50, a pack of 10 is refused although 5 are left.
    if (GetHasBuyCount() + count > TreasureMaps::SettingOf(TreasureMaps::kDailyCoins)) {
        Kit::Say(Kit::Words(kOverLimitText));
    } else if (Kit::CanPay({ Kit::kDiamonds, PriceOfMagicCoins(count) })) {
        Send([count] { NetManager::BuyMagicCoins(count); });
    }
}

// The shop's frame hangs under the screen and not under this page, so it is looked up through the
// owner.
View TreasureMapPage::CoinShop() const { return View(Owner<UI_Prop>().GetNode())["FR_BuyMagicCoin"]; }
