/*
 * Connects the bar's buttons with what they do and runs the fold-out list of functions. Two
 * constant tables drive it: kAddButtons pairs a currency's cell with the place to get more, and
 * kFunctions pairs a list button with its unlock, screen and notice. BindButtons goes through the
 * first, while the second is bound once by RefreshFunctionList. `_functionListStatus` holds
 * whether the list is unfolded and PlayFunctionList alone changes it here, so that the tween and
 * the status stay together.
 */
#include "ui/widgets/PlayerWealthBar.h"

#include "core/EventManager.h"
#include "core/events/Collections.h"
#include "core/events/Events.h"
#include "core/events/Shops.h"
#include "core/events/Tutorial.h"
#include "core/player/EventRecords.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerWallet.h"
#include "engine/input/ClickListener.h"
#include "engine/layout/Layout.h"
#include "engine/storage/Preferences.h"
#include "engine/widget/Sprite.h"
#include "engine/widget/Tween.h"
#include "features/HowType.h"
#include "features/UnLockType.h"
#include "features/events/EventData.h"
#include "features/guild/GVGManager.h"
#include "features/home/NoticeTable.h"
#include "features/items/BagNotices.h"
#include "features/missions/Unlocking.h"
#include "features/room/EquipNotices.h"
#include "features/room/UnitNotices.h"
#include "net/requests/CoopRequests.h"
#include "protocol/MessageEvents.h"
#include "settings/GameDefines.h"
#include "settings/ModeSettings.h"
#include "tables/events/Calendar.h"
#include "tutorial/Guiding.h"
#include "ui/framework/OpenHow.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/OpenScreen.h"
#include "ui/framework/Overlays.h"
#include "ui/framework/TipRecords.h"
#include "ui/framework/UIEvents.h"
#include "ui/framework/UIFactory.h"
#include "ui/framework/UIHelp.h"
#include "ui/widgets/FloatWord.h"
#include "util/goods/Costs.h"
#include "util/goods/Items.h"
#include "util/room/UnitPower.h"
#include "util/text/FixedText.h"

namespace {

using enum WealthCell;

// With no panel open this gives UIID_End, which none of the comparisons below ask for, so callers
// need no test for null.
EUIResID TopScreen()
{
    const Maybe<UIBasicPanel> top = UIFactory::Instance().GetTopPanel();
    return top ? top->ResID() : UIID_End;
}

// The type is a template argument because the table holds plain function pointers without
// arguments, which could not carry it along.
template <int Type> void LeadToMore() { OpenHow(Type); }

template <int Tab> void SelectActivityTab()
{
    // The event is only sent while the activity screen is on top. On other screens a tap does
    // nothing.
    if (TopScreen() == UIID_EventActivity) {
        auto choice = MakePtr<SelectParam>();
        choice->target_frame = Tab;
        EventManager::Instance().SendEvent(EID_SelectEventActivity, choice);
    }
}

// --- where currencies come from

void AddToken()
{
    // When the token screen is already on top, it is not opened a second time but told to show its
    // rewards.
    if (TopScreen() != UIID_UserToken) {
        OpenScreen(UIID_UserToken);
    } else if (const auto pass = UIFactory::Instance().GetTopPanel().As<TokenScreen>()) {
        pass->DisplayRewards();
    }
}

void AddCandy()
{
    auto param = MakePtr<OpenParamEventCandy>();
    param->openShare = true;
    OpenScreen(UIID_EventCandy, param);
}

void AddMoney()
{
    if (!GameDefines::APPLE_AUDIT) {
        PurchaseFrames::Instance()->ShowResources(1);
    }
}

void AddDiamonds()
{
    if (GameDefines::APPLE_AUDIT) {
        return;
    }
    constexpr int kRecharge = 19, kDiamonds = 4; // a page of the events and its tab
    auto param = MakePtr<OpenParamEventPanel>();
    param->target_frame = kRecharge;
    param->subParam = kDiamonds;
    OpenScreen(UIID_Event, param);
}

void AddStrongStone() { OpenScreen(UIID_AllShops, MakePtr<AllShopsParam>()); }

void AddVit()
{
    if (!GameDefines::APPLE_AUDIT) {
        Util::CheckAndBuyVit();
    }
}

void AddMagicCoin()
{
    // With the screen already open an event switches it over; otherwise it is opened with the type
    // it should start with.
    if (TopScreen() == UIID_Prop) {
        EventManager::Instance().SendEvent(EID_MagicStoneSwitch, MakePtr<OpenSwitchParam>());
        return;
    }
    auto param = MakePtr<HowOpenParam>();
    param->type = HowType::MagicCrystal;
    OpenScreen(UIID_Prop, param);
}

void AddHeroTicket()
{
    auto param = MakePtr<HeroCallBuyParam>();
    param->isOpen = true;
    EventManager::Instance().SendEvent(EID_HeroCallBuyCountUpdate, param);
}

void AddSummonCoins() { EventData::Instance().SkipToLimitShop(EEventType::LimitHeroChest); }

void AddSummonCoinsWhileOpen()
{
    // The SSR coins lead on only while the event runs. The XR coins' button calls AddSummonCoins
    // directly, without this test.
    if (Calendar::Runs(EEventType::LimitHeroChest)) {
        AddSummonCoins();
    }
}

void AddSweepTickets()
{
    constexpr int kTicket = 81141;
    constexpr int kPaidDiamonds = 80004;
    const int price = GameDefines::P2VEBuySweepTicketFeeArr.at(1);
    const BuyItemInfo ticket = { .itemId = kTicket,
        .itemCount = 1,
        .onePrice = price,
        .coins = PlayerWallet::Instance().RmbDiamond,
        .coinsItemId = kPaidDiamonds };
    // The price is captured by value because the answer may come after this function has returned.
    // The cost is checked for the chosen count, so 3 tickets at 50 need 150 before the request
    // goes out.
    PurchaseFrames::Instance()->ShowItemBuyParent(ticket, [price](int count) {
        if (Util::RMBDiamondEnough(count * price)) {
            NetManager::RequestBuy2VESweepTicket(count);
        }
    });
}

void AddCityWarTickets()
{
    // The length of the price list is also the day's limit. With 5 prices the dialog opens for
    // counts 0 to 4, and at 5 the player gets the message.
    if (GVGManager::Instance().todayBuyCount < static_cast<int>(GameDefines::GVGBattlePriceList.size())) {
        PurchaseFrames::Instance()->RefreshBattleBuy();
    } else {
        FloatWord::text(Util::FixedText("今日购买次数已达上限"));
    }
}

// `click` is a plain function pointer, so a lambda fits here only if it captures nothing.
struct AddButton {
    WealthCell cell;
    void (*click)();
};
// Cells without a row get no handler for BT_how. Each cell listed must exist in the bar, since
// BindButtons goes through the whole table.
constexpr AddButton kAddButtons[] = {
    { TokenCoin, AddToken },
    { Candy, AddCandy },
    { Banana, AddMoney },
    { Diamond, AddDiamonds },
    { LevelStone, LeadToMore<HowType::BreakStone> },
    { Strong, AddStrongStone },
    { Power, AddVit },
    { MagicCoin, AddMagicCoin },
    { GoldCur, LeadToMore<HowType::GoldenMagicCoin> },
    { HeroTicket, AddHeroTicket },
    { HoodleCoin, SelectActivityTab<0> },
    { MoFaYuanShi, SelectActivityTab<2> },
    { ZiJingShi, SelectActivityTab<2> },
    { LanJingShi, SelectActivityTab<5> },
    { SummonSSR, AddSummonCoinsWhileOpen },
    { SummonXR, AddSummonCoins },
    { Wish, LeadToMore<HowType::CatCoin> },
    { Operation, AddSweepTickets },
    { LeadWeapon, LeadToMore<HowType::XunbaoShopCoin> },
    { GVGPoint, AddCityWarTickets },
    { Grade, LeadToMore<HowType::Grade> },
    { WishStone, LeadToMore<HowType::WishShopStone> },
    { ShenDuan, [] { PurchaseFrames::Instance()->ShowResources(2); } },
};

// --- the functions' list

void Jump2AllShop()
{
    // The page depends on the screen pushed last, such as page 2 from the guild. From other
    // screens the shop opens without a parameter.
    constexpr std::pair<EUIResID, int> kPages[]
        = { { UIID_Achievement, 5 }, { UIID_Guild, 2 }, { UIID_TrialTower, 1 } };
    const EUIResID below = UIFactory::Instance().GetLastPushEUIResID();
    for (const auto& [screen, page] : kPages) {
        if (below == screen) {
            auto param = MakePtr<AllShopsParam>();
            param->ViewID = page;
            OpenScreen(UIID_AllShops, param);
            return;
        }
    }
    OpenScreen(UIID_AllShops);
}

struct Function {
    const char* button;
    int unlock; // an `UnLockType`; 0: always open
    EUIResID screen;
    bool (*notice)();
};

// Makes one plain function per notice type, so that the table can hold it beside BagNotice and
// RoomNotice.
template <NoticeType Type> bool Waits() { return NoticeTable::RowOf(Type).Waits(); }

/// The list's dots for bag and room leave the equipment's break-throughs to the buttons at home.
bool BagNotice() { return Util::GetBagGemIsComposition() || Util::HasNewUsables() || Util::IsMaterialTabFull(); }

bool RoomNotice()
{
    return Util::FormationNullWearRedPoint() || Util::IsUnitLevelUp() || Util::IsUnitAbility()
        || Util::IsTeamPowerRedpoint() || Util::IsUnitStarOrChange() || Util::IsUnitEquipStrong()
        || Util::IsActorBadge();
}

constexpr Function kFunctions[] = {
    { "BT_Bag", 0, PackView, BagNotice },
    { "BT_Room", 0, UIID_MyRoomNew, RoomNotice },
    { "BT_Lead", UnLockType::Role, UIID_Role, Waits<NoticeType::role> },
    { "BT_Book", UnLockType::Book, UIID_Book, Waits<NoticeType::book> },
    { "BT_Beast", UnLockType::Beast, UIID_Beast, Waits<NoticeType::beast> },
    { "BT_MagicStone", UnLockType::MagicStone, UIID_Prop, Waits<NoticeType::Prop> },
};

// For showing the lock only. The tap uses IsUnlockFunctionAndTips instead, so a change to the
// unlock rule has to cover both.
bool IsOpen(const Function& function) { return function.unlock == 0 || Util::IsUnlockFunction(function.unlock); }

}

void PlayerWealthBar::BindButtons()
{
    for (const AddButton& button : kAddButtons) {
        UIHelp::RegEvent(CellNode(button.cell), "BT_how", Callback<Node&>(button.click));
    }
    // Counting begins at 1, so the cell with value 0 gets no tap for its info. Every value from
    // there up to Count needs a node, because the result of CellNode is used without a test.
    for (int i = 1; i < static_cast<int>(Count); ++i) {
        const auto cell = static_cast<WealthCell>(i);
        const Maybe<Node> ground = CellNode(cell)->Find("bg/SP_blank");
        // A cell without this ground is passed over, and RunneStar is left out on purpose even if
        // it has one.
        if (ground && cell != RunneStar) {
            ClickListener::On(*ground).onClick.Set(Callback<Node&>::Of<&PlayerWealthBar::CheckInfo>(this));
        }
    }
    UIHelp::RegEvent(GetNode(), "grid/0BT_how", Callback<Node&>([](Node& button) {
        // The tap is noted in the preferences, and the arrow on the button goes away at once.
        Preferences::SetInt("show_wealthbar_finger", 1);
        UIHelp::SetActive(button, "arrow_chest", false);
        auto param = MakePtr<OpenUIShopNewParam>();
        param->tag = 3;
        OpenScreen(UIID_ShopNew, param);
    }));
    UIHelp::RegEvent(GetNode(), "FR_ListFunction/FR_List/grid/BT_Shop", Callback<Node&>(Jump2AllShop));
}

// --- what a currency is for

void PlayerWealthBar::CheckInfo(Node& ground)
{
    // The ground lies at bg/SP_blank within its cell, so two parents up is the cell itself, which
    // holds FR_Info.
    if (const Maybe<TweenScale> info = UIHelp::GetComponent<TweenScale>(ground.Parent()->Parent(), "FR_Info")) {
        info->GetNode().SetActive(true);
        info->Restart();
    }
}

void PlayerWealthBar::CloseInfos()
{
    for (const Ref<TweenScale>& info : GetNode().AllBelow<TweenScale>()) {
        if (info->GetNode().Name() == "FR_Info") {
            // Stopping the tween first keeps it from running on after its progress is set back to
            // the start. The nodes stay active.
            info->SetEnabled(false);
            info->SetProgress(0);
        }
    }
}

// --- the functions' list

void PlayerWealthBar::RefreshFunctionList()
{
    constexpr Vec2 kRoomForList { -80, 0 };
    constexpr float kHeight = 255, kHeightWithBeasts = 335;
    // The position must be noted before the first shift, and only once. Taken anew on each call,
    // the shift would add up: -80, then -160. The same flag keeps the handlers from being bound
    // again.
    if (!std::exchange(_recorded, true)) {
        _defaultPosition = GetNode().Position();
        BindFunctions();
    }
    const Maybe<Node> list = UIHelp::GetChild(GetNode(), "FR_ListFunction");
    const bool beasts = Util::IsUnlockFunction(UnLockType::Beast);
    UIHelp::SetActive(list, "FR_List/grid/BT_Beast", beasts);
    UIHelp::GetComponent<Sprite>(list, "FR_List/SP_ListBg")->SetHeight(beasts ? kHeightWithBeasts : kHeight);
    // Comes after the beast button has been switched on or off, so that the places are worked out
    // for the buttons now shown.
    UIHelp::GetComponent<Layout>(list, "FR_List/grid")->Reposition();
    UIHelp::SetActive(list, FunctionList);
    // Always counted from the noted position, so calling this repeatedly or switching FunctionList
    // back and forth leaves the bar in the right place.
    GetNode().SetPosition(FunctionList ? _defaultPosition + kRoomForList : _defaultPosition);
}

void PlayerWealthBar::BindFunctions()
{
    const Maybe<Node> list = UIHelp::GetChild(GetNode(), "FR_ListFunction");
    const Maybe<Tween> fold = UIHelp::GetComponent<Tween>(list, "FR_List");
    // Puts the list into its folded state without playing the tween, since progress 0 is where
    // Play(false) leads.
    fold->SetEnabled(false);
    fold->SetProgress(0);
    UIHelp::RegEvent(list, "BT_List", Callback<Node&>(this, [this] { PlayFunctionList(!_functionListStatus); }));
    for (const Function& function : kFunctions) {
        const Maybe<Node> button = UIHelp::GetChild(list, std::string("FR_List/grid/") + function.button);
        // Holding a reference is fine here because kFunctions lives as long as the program. The
        // unlock is asked at the tap, so a function opened since then works without being bound
        // again.
        UIHelp::RegEvent(button, {}, Callback<Node&>([&function] {
            if (function.unlock == 0 || Util::IsUnlockFunctionAndTips(function.unlock, false)) {
                OpenScreen(function.screen);
            }
        }));
    }
    CheckShowRedPoint();
}

void PlayerWealthBar::PlayFunctionList(bool toShow)
{
    constexpr int kTutorialSteps[] = { 3600, 3650, 4400 };
    // A repeated request changes nothing, so neither the tween nor the tutorial's event is started
    // twice.
    if (toShow == _functionListStatus) {
        return;
    }
    _functionListStatus = toShow;
    if (const Maybe<Tween> tween = UIHelp::GetComponent<Tween>(GetNode(), "FR_ListFunction/FR_List")) {
        tween->Play(toShow);
    }
    // Only unfolding during one of these three steps tells the tutorial; folding never does.
    if (toShow && std::ranges::any_of(kTutorialSteps, Util::BGuidingType)) {
        Start(TellListOpen());
    }
}

/// The tutorial goes on to a button of the list.
Routine PlayerWealthBar::TellListOpen()
{
    co_await Seconds(0.2f);
    EventManager::Instance().SendEvent(EID_NewbeeGuidance_ComicPlayEnd);
}

void PlayerWealthBar::CheckShowRedPoint()
{
    // The notices ask about the player's belongings, so they wait for a login. BindFunctions may
    // call this earlier, and then the dots stay as they are.
    if (!FunctionList || PlayerProfile::Instance().ID == 0) { // nobody has logged in
        return;
    }
    const Maybe<Node> list = UIHelp::GetChild(GetNode(), "FR_ListFunction");
    bool any = false;
    for (const Function& function : kFunctions) {
        const Maybe<Node> button = UIHelp::GetChild(list, std::string("FR_List/grid/") + function.button);
        // Buttons without a Lock child are passed over; the others show it while their function is
        // closed.
        if (const Maybe<Node> lock = button->Find("Lock")) {
            lock->SetActive(!IsOpen(function));
        }
        const bool notice = function.notice();
        UIHelp::SetActive(button, "red_notice_obj", notice);
        // The notice is asked before this line, so every button gets its dot updated even after
        // one has already been found. The sum of them marks the list's own button, which shows it
        // while the list is folded.
        any = any || notice;
    }
    UIHelp::SetActive(list, "BT_List/SP_Notice", any);
}
