/*
 * Lays the shop's sections side by side in one scrolling strip and keeps tabs and scroll position
 * in step. Refresh measures the sections and records in _starts where each tab's section begins,
 * and AmountOf turns such a start into a scroll fraction from 0 to 1. A tapped tab sets
 * targetAmount, towards which OnFrame glides; a drag goes the other way, with UpdateTag picking
 * the tab from the fraction. A fraction holds only for the layout it was taken from, so Refresh
 * corrects it after laying out. lastState is the lit tab, and also the section whose place is kept
 * when widths change.
 */
#include "screens/shops/main/UI_ShopNew.h"

#include "core/events/Shops.h"
#include "core/events/Tutorial.h"
#include "core/player/PlayerDaily.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerScores.h"
#include "core/player/PlayerShops.h"
#include "engine/controls/ScrollView.h"
#include "engine/object/Clock.h"
#include "engine/storage/Preferences.h"
#include "engine/widget/DepthGroup.h"
#include "engine/widget/Widget.h"
#include "features/home/MainFastShowManager.h"
#include "features/shops/stores/MainShop.h"
#include "platform/QoDataAnalyticsManager.h"
#include "protocol/MessageEvents.h"
#include "screens/shops/main/ShopDetails.h"
#include "screens/shops/main/ShopSections.h"
#include "screens/shops/main/ShopViews.h"
#include "screens/shops/offers/HubDoor.h"
#include "screens/tips/UI_Tips.h"
#include "settings/GameDefines.h"
#include "settings/ShopSettings.h"
#include "settings/UnitSettings.h"
#include "tables/ranks/GradeRightTables.h"
#include "tables/room/UnitChestTables.h"
#include "tutorial/Guiding.h"
#include "ui/bases/GradeBadge.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/ClickBlock.h"
#include "ui/kit/Kit.h"
#include "ui/kit/SpanDisplay.h"
#include "ui/widgets/PlayerLook.h"
#include "ui/widgets/PlayerWealthBar.h"
#include "ui/widgets/PlayerWealthBarWidget.h"
#include "ui/widgets/ShowTheway.h"
#include "util/Jumps.h"
#include "util/Time.h"
#include "util/goods/Vip.h"
#include "util/text/TimeText.h"

#include <cmath>

namespace {

constexpr float kSectionGap = 28;

View TagButton(const View& screen, int tag) { return screen["SP_Bottom"][ToText(tag)]; }

void MoveTo(const View& view, float x) { view.GetNode().SetPosition({ x, view.GetNode().Position().y }); }

/// Stretches a section's ground from `left` to `right`, and returns where the next section begins.
float SpanGround(const View& ground, float left, float right)
{
    // The ground is placed by its centre: from 100 to 500 it becomes 400 wide at x = 300, and the
    // next section begins at 528.
    ground.Get<Widget>()->SetWidth(right - left);
    MoveTo(ground, (left + right) / 2);
    return right + kSectionGap;
}

// Used when the opener names no tab. The hero section wins once unlocked; otherwise chests come
// first if one can be opened and no gift is waiting, and goods in the remaining cases.
int DefaultShopTag()
{
    if (Util::IsUnLockHeroCall()) {
        return UI_ShopNew::kHeroCall;
    }
    return !MainShop::WaitingGift() && MainShop::CanOpenAChest() ? UI_ShopNew::kChests : UI_ShopNew::kGoods;
}

}

ShopDetails& UI_ShopNew::Details() const { return Kit::PageOf<ShopDetails>(Ui("an_center"), "Details"); }

void UI_ShopNew::Initialize()
{
    Ui("SP_BackIcon").Click([this] { Close(); });
    Ui("BT_Help").Click([] {
        QoDataAnalyticsManager::Instance().OnEvent("Shop_Shuoming");
        UI_Tips::Instance()->ShowIntroPanel(EIntroDes::shop_des, {});
    });
    Ui("BT_ToRecharge").Click([] { OpenScreen(UIID_Vip); });
    Ui("LB_Cut").Click([] { OpenHubAt(HubPage::SmallCard); });
    Ui("BT_BackTop").Click([this] { OnClickTag(kHeroCall); });
    for (int tag = kHeroCall; tag <= kBananas; ++tag) {
        TagButton(Ui(), tag).Click([this, tag] { OnClickTag(tag); });
    }
    Kit::PageOf<HeroCallSection>(Ui(), "FR_GiftPerfab");
    Kit::PageOf<GoodsShelf>(Ui(), "GoodsParent");
    Kit::PageOf<GoodsRefresher>(Ui(), "FR_Flag_Item");
    Kit::PageOf<ChestShelf>(Ui(), "Others");
}

void UI_ShopNew::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    constexpr int kBattlesOfBeginner = 3, kChestLesson = 1200, kHeroLesson = 6600;
    if (PlayerScores::Instance().SumBattleTimesFromBeginning() > kBattlesOfBeginner) {
        Preferences::SetInt("HasClickedShop", 1);
    }
    QoDataAnalyticsManager::Instance().OnEvent("Shop_Open");
    PlayerDaily::Instance().NeedOpenShop = false;
    MainFastShowManager::Instance().SetHeroCallFlagEnter(true);
    Details().Hide();
    Ui("FR_Buy").Hide();
    ListenToShop();
    Screen::OnPanelOpen(param);

    const auto* wish = dynamic_cast<const OpenUIShopNewParam*>(param.Get());
    // Has to follow the hiding of FR_Buy above, which would otherwise close the frame again.
    if (wish && wish->isOpenHeroCallBuy) {
        OpenHeroCallBuy();
    }
    // OnClickTag clamps the opener's tag, so a wish for the hero section while that is locked
    // lands on goods.
    OnClickTag(wish ? wish->tag : DefaultShopTag());
    if (Util::BGuidingType(wish ? kChestLesson : kHeroLesson)) {
        StartRoutine(WaitForFinger(wish ? 1.2f : 1));
    }
}

void UI_ShopNew::ListenToShop()
{
    RefreshOn({ EID_GiftPackageChanged, EID_ShopBuySucc, EID_CoinFirstBuyNumberChanged, EID_RefreshShopTimesChanged,
        EID_RefreshGiftUI, EID_HeroCallBuyCountUpdate, EID_PurchaseVIPInfoChanged });
    for (const auto& [event, tag] :
        { std::pair(EID_RechargeSwitchToDiamond, kDiamonds), std::pair(EID_RechargeSwitchToMoney, kBananas) }) {
        Listen(event, [this, tag](Maybe<EventParam>) {
            Details().Hide();
            OnClickTag(tag);
        });
    }
    Listen(EID_ChestLevelUP, [this](Maybe<EventParam> param) {
        if (const auto* risen = dynamic_cast<const ChestLevelUpParam*>(param.Get())) {
            ShowChestLevelUp(risen->chestID);
        }
    });
    // The same event is in the refresh list above. This listener acts only if the event carries a
    // HeroCallBuyParam with isOpen set.
    Listen(EID_HeroCallBuyCountUpdate, [this](Maybe<EventParam> param) {
        if (const auto* wish = dynamic_cast<const HeroCallBuyParam*>(param.Get()); wish && wish->isOpen) {
            OpenHeroCallBuy();
        }
    });
}

void UI_ShopNew::OnShow()
{
    PlayerWealthBarWidget& purses = *Ui("WealthParent").Get<PlayerWealthBarWidget>();
    if (Util::IsUnLockHeroCall()) {
        purses.SetShowState(static_cast<int>(ShowTheway::ShopNew));
    }
    if (const auto bar = purses.Bar()) {
        bar->GetNode().Get<DepthGroup>()->SetDepth(
            purses.GetNode().GetAbove<DepthGroup>()->Depth()); // over the details
    }
    Refresh();
}

void UI_ShopNew::OnPanelPrevBack() { Details().ShowChestAgain(); }

void UI_ShopNew::Refresh()
{
    Util::SetExpUI(Ui("FR_Level"));
    ShowGradeRights();
    ShowButtom();
    // Both values must be read before LayOutStrip, which overwrites _starts and moves the
    // sections. The scrolled way is kept as a distance, because the same fraction means another
    // place once the hidden width differs. Before a first tab is chosen, lastState is 0 and its
    // start is 0 before and after, so nothing is shifted.
    const float former = _starts[static_cast<size_t>(lastState)], scrolled = Strip().DragAmount().x * HiddenWidth();
    LayOutStrip();
    // A glide under way gets its target anew from the fresh layout. Otherwise the strip is shifted
    // by as much as the current section: scrolled 400, with its start going from 300 to 500 and a
    // new hidden width of 1200, gives (400 + 200) / 1200 = 0.5.
    if (const float moved = _starts[static_cast<size_t>(lastState)] - former; targetAmount) {
        targetAmount = AmountOf(lastState);
    } else if (moved != 0 && HiddenWidth() > 0) { // a section before it has grown; what one looks at stays in place
        Strip().SetDragAmount((scrolled + moved) / HiddenWidth(), 0);
    }
}

// Works from left to right, each place following from the widths before it. The hero section takes
// the beginning of the strip, so _starts[kHeroCall] keeps its initial 0. The bounds are
// invalidated last, after everything has moved, since HiddenWidth depends on them.
void UI_ShopNew::LayOutStrip()
{
    const View heroes = Ui("FR_GiftPerfab").Show(Util::IsUnLockHeroCall());
    const float goods = heroes.Shown() ? heroes.Get<Widget>()->Width() + kSectionGap : 0;
    const float refresher = goods + Kit::PageOf<GoodsShelf>(Ui(), "GoodsParent").Width();
    const float refresherWidth = Ui("FR_Flag_Item").Get<Widget>()->Width();
    _starts[kGoods] = goods;
    MoveTo(Ui("GoodsParent"), goods);
    MoveTo(Ui("FR_Flag_Item"), refresher + refresherWidth / 2 - ShopCells::kRim);
    LayOutOthers(SpanGround(Ui("SP_FlagBg"), goods, refresher + refresherWidth));
    Strip().InvalidateBounds();
}

// Places inside Others are relative to it, and `left` is its own place in the strip. The tabs'
// starts therefore add `left`: with Others at 900 and diamonds at 600 inside it, the diamond tab
// leads to 1500.
void UI_ShopNew::LayOutOthers(float left)
{
    const View others = Ui("Others");
    MoveTo(others, left);
    const float chestsEnd = others["FR_Flag_Chest"].Get<Widget>()->Width() + kSectionGap;
    const View vip = others["FR_MyVIP"].Show(!GameDefines::APPLE_AUDIT && !GameDefines::SHIELD_VIP);
    const float vipWidth = vip.Get<Widget>()->Width();
    MoveTo(vip, chestsEnd + vipWidth / 2);
    // A hidden VIP panel takes up neither its width nor a gap.
    const float diamonds = chestsEnd + (vip.Shown() ? vipWidth + kSectionGap : 0);
    const float bananas
        = SpanGround(others["FR_Flag_Diamond"], diamonds, RechargeShelf::LayOutDiamonds(others, diamonds));
    float end = RechargeShelf::LayOutBananas(others, bananas, [this](int product) { Details().ShowBanana(product); });
    if (GameDefines::APPLE_AUDIT) {
        end = RechargeShelf::LayOutStoreList(others, end);
    }
    // Spanned only now, so that the ground also reaches under the store list when that has moved
    // `end` further right.
    end = SpanGround(others["FR_Flag_Banana"], bananas, end);
    const View back = others["BT_BackTop"].Show(!GameDefines::APPLE_AUDIT);
    MoveTo(back, end + back.Get<Widget>()->Width() / 2);
    _starts[kChests] = left;
    _starts[kDiamonds] = left + diamonds;
    _starts[kBananas] = left + bananas;
}

void UI_ShopNew::ShowButtom()
{
    constexpr float kTabStep = 224;
    static constexpr int kLeftToday = 20538;
    const int first = Util::IsUnLockHeroCall() ? kHeroCall : kGoods;
    for (int tag = kHeroCall; tag <= kBananas; ++tag) {
        // Centres the visible tabs around x = 0, 224 apart. With all five shown they stand at
        // -448, -224, 0, 224 and 448; without the hero tab the other four run from -336 to 336.
        // The cast comes before the halving, so that half steps are not lost.
        MoveTo(TagButton(Ui(), tag).Show(tag >= first), static_cast<float>(2 * tag - first - kBananas) / 2 * kTabStep);
    }
    TagButton(Ui(), kHeroCall).Dot(Kit::Owned(GameDefines::HeroCallItemId) > 0);
    TagButton(Ui(), kGoods).Dot(PlayerShops::Instance().CurrtenGiftID > 0);
    TagButton(Ui(), kChests).Dot(MainShop::CanOpenAChest());
    // Counts towards the start of the next day. The callback runs ShowButtom again, which takes a
    // new end from the date of that moment and renews the dots.
    Kit::Countdown(
        TagButton(Ui(), kGoods)["LB_GoodsTime"], Util::GetCurrentDateTime().Date().AddDays(1), [this] { ShowButtom(); },
        [](int seconds) { return Kit::Words(kLeftToday, Util::GetTime05(seconds)); });
}

// Adds up the player's grade parameter over the chests that have a free kind. The badge appears
// only if the sum is above 0 and the table has a text for these kinds; the sum is put into that
// text.
void UI_ShopNew::ShowGradeRights()
{
    std::vector<int> types;
    float boxes = 0;
    for (const ShopPrices::Chest& chest : ShopPrices::kChests) {
        if (chest.free) {
            types.push_back(static_cast<int>(*chest.free));
            boxes += PlayerLevel::Instance().GetGradeParamByType(types.back());
        }
    }
    const auto text = TableGradeRight::Instance().GetText(types);
    ShowGradeBadge(Ui("FR_Right"), boxes > 0 && text, text ? Kit::Words(*text, boxes) : "");
}

// The level row is found by the chest's entry in ChestCountDic. If either the chest or the level
// has no row, nothing pops up.
void UI_ShopNew::ShowChestLevelUp(int chestID)
{
    const auto chest = TableUnitChest::Instance().GetData(chestID);
    const auto level
        = TableUnitChestUp::Instance().GetLevelData(chestID, PlayerShops::Instance().ChestCountDic.Get(chestID));
    if (chest && level) {
        Ui("FR_ChestUp/SP_Chest").Picture(chest->icon);
        Ui("FR_ChestUp/LB_Des").Text(Kit::Words(level->des));
        Kit::Pop(Ui("FR_ChestUp"));
    }
}

void UI_ShopNew::OpenHeroCallBuy() { Kit::PageOf<HeroTicketFrame>(Ui(), "FR_Buy").Show(); }

/// The tutorial's finger comes when the strip has arrived.
Routine UI_ShopNew::WaitForFinger(float seconds)
{
    // Lives in the coroutine's frame, so it outlasts the wait and is destroyed only once the event
    // has been sent.
    ClickBlock block;
    block.Hold(*this);
    co_await Seconds(seconds);
    EventManager::Instance().SendEvent(EID_NewbeeGuidance_ComicPlayEnd);
}

// Starts a glide rather than jumping. The strip's own motion is stopped first so that it does not
// compete with the glide, which sets out from the present position; the clamp drops any overshoot,
// so -0.05 starts from 0.
void UI_ShopNew::OnClickTag(int tag)
{
    tag = std::clamp<int>(tag, Util::IsUnLockHeroCall() ? kHeroCall : kGoods, kBananas);
    ChangeTag(tag);
    Strip().Stop();
    curAmount = std::clamp(Strip().DragAmount().x, 0.f, 1.f);
    targetAmount = AmountOf(tag);
}

void UI_ShopNew::ChangeTag(int tag)
{
    // UpdateTag comes here in each frame of a scroll, so the buttons are touched only on a change.
    // The initial lastState of 0 matches no tab, which makes the first call light one.
    if (std::exchange(lastState, tag) != tag) {
        for (int each = kHeroCall; each <= kBananas; ++each) {
            TagButton(Ui(), each)["FR_Selected"].Show(each == tag);
        }
    }
}

void UI_ShopNew::OnFrame()
{
    constexpr float kSlowest = 0.3f, kPull = 4;
    Kit::SpanDisplay(Strip());
    // A finger on the strip ends the glide, and from then on the tabs follow the scrolling.
    if (Strip().Held()) {
        targetAmount.reset();
    }
    if (targetAmount) {
        const float way = *targetAmount - curAmount;
        // The speed is four times the remaining way per second, but at least 0.3. With 0.5 to go
        // it is 2; below 0.075 the minimum takes over, so the glide arrives instead of creeping
        // ever more slowly.
        const float step = std::max(kSlowest, std::abs(way) * kPull) * Clock::Delta();
        curAmount += std::clamp(way, -step, step);
        Strip().SetDragAmount(curAmount, 0);
        // `way` was measured before this step, so here the clamp has already landed exactly on the
        // target.
        if (std::abs(way) <= step) {
            targetAmount.reset();
        }
    } else if (Strip().Held() || Strip().Moving()) {
        UpdateTag(Strip().DragAmount().x);
    }
}

// Searches from the last tab down for the first whose start is reached, looking slightly ahead so
// that a section counts just before it arrives. With starts at 0, 0.3, 0.5, 0.8 and 1, an amount
// of 0.42 becomes 0.52 and lights the chests. The last tab has a narrower margin of 0.01.
void UI_ShopNew::UpdateTag(float amount)
{
    const float lookAhead = GameDefines::APPLE_AUDIT ? 0.02f : 0.1f;
    int tag = kBananas;
    while (tag > kHeroCall && amount + (tag == kBananas ? 0.01f : lookAhead) < AmountOf(tag)) {
        --tag;
    }
    ChangeTag(std::max<int>(tag, Util::IsUnLockHeroCall() ? kHeroCall : kGoods));
}

// Sections near the end cannot reach the window's left edge, hence the cap: with 1000 hidden, a
// start of 900 gives 0.9 and one of 1300 gives 1. A strip that fits its window gives 0, which also
// avoids dividing by zero.
float UI_ShopNew::AmountOf(int tag) const
{
    const float room = HiddenWidth();
    return room > 0 ? std::min(_starts[static_cast<size_t>(tag)] / room, 1.f) : 0;
}

// Zero or negative when everything fits into the window, so check it before dividing.
float UI_ShopNew::HiddenWidth() const { return Strip().ContentBounds().Size().x - Strip().Window().Size().x; }

ScrollView& UI_ShopNew::Strip() const { return *Ui("FR_1_Item").Get<ScrollView>(); }
