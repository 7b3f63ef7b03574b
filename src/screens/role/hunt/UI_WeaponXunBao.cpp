/*
 * Runs the treasure hunt: drawing for tickets or for free, showing the finds, a chest filled by
 * points, and a showcase of prizes. A draw goes from `Draw` to `PlayOpenChestAnimate`, which
 * stores the request and starts a countdown; `OnFrame` sends the request when the countdown ends.
 * The finds come back through the player's data, where `Refresh` takes them out and hands them to
 * `RefreshTreasureget`. Chest points among them are summed in `boxCoinCount` and shown when the
 * results are closed.
 */
#include "screens/role/hunt/UI_WeaponXunBao.h"

#include "core/events/Player.h"
#include "core/events/Role.h"
#include "core/player/FormationData.h"
#include "core/player/PlayerEvents.h"
#include "engine/controls/ScrollView.h"
#include "engine/effect/Animator.h"
#include "engine/object/Clock.h"
#include "engine/widget/Tween.h"
#include "features/home/MainFastShowManager.h"
#include "features/role/TreasureHunt.h"
#include "net/requests/ServiceRequests.h"
#include "net/requests/ShopRequests.h"
#include "screens/account/UI_Get.h"
#include "screens/role/RoleLook.h"
#include "screens/role/hunt/HuntTickets.h"
#include "screens/role/treasure/TreasureViews.h"
#include "screens/tips/UI_Tips.h"
#include "services/AudioManager.h"
#include "settings/ShopSettings.h"
#include "tables/events/DrawTables.h"
#include "tables/role/TreasureTables.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/UIParticleDisplay.h"
#include "util/Time.h"
#include "util/goods/ItemLook.h"
#include "util/text/ServerText.h"

namespace {

constexpr int kManyDraws = 5, kFoundSound = 431034;

/// The draws within which a main prize is certain.
int FloorConfig() { return NumberOr(HuntTickets::Setting(HuntTickets::kFloor)); }

IntLists BoxAward() { return ServerText::Entries(HuntTickets::Setting(HuntTickets::kChestAward), 2); }

// A single treasure is drawn as a treasure at its initial level, anything else as an item with its
// count. The item must have a table row, which `RefreshTreasureget` makes sure of.
void ShowFind(View cell, int item, int count)
{
    constexpr int kTreasure = 74;
    constexpr float kGlitterSize = 150;
    const DataItem& row = *TableItem::Instance()[item];
    const bool treasure = row.itemtype == kTreasure;
    if (cell["SP_Treasure"].Show(treasure && count == 1).Shown()) {
        cell["SP_Item"].Hide();
        RoleLook::ShowTreasure(
            cell["SP_Treasure"], { .typeID = item, .level = TableTreasureLevel::Instance().GetInitLevel(item) });
    } else {
        // `SP_Item` is shown explicitly, because a cell that held a treasure before has it hidden.
        Kit::ShowItem(cell["SP_Item"].Show(), item, count);
    }
    TreasureViews::ShowGlitter(cell, treasure ? item : 0, kGlitterSize);
    cell["LB_Name"].Text(Kit::ItemName(item));
    UIParticleDisplay& burst = *cell["PT_Get"].Get<UIParticleDisplay>();
    // Clears the burst of an earlier find, so that a cell now holding a plain item shows none.
    burst.ResetParticle();
    if (treasure) {
        burst.CreateEffectEntity(Format("Effect/BaowuEffects/baowu_get_{0}", row.itemColor), 1, 1);
    }
}

// Reveals the finds one by one: with five, the last appears 0.6 seconds after the first. The views
// are taken by value because the routine goes on after its caller has returned.
Routine PopFinds(std::vector<View> cells)
{
    constexpr float kBetween = 0.15f;
    for (const View& cell : cells) {
        cell.Show().Get<Tween>()->Restart();
        AudioManager::Instance().play(kFoundSound);
        co_await Seconds(kBetween);
    }
}

}

void UI_WeaponXunBao::Initialize()
{
    Ui("BT_Back").Click([this] { Close(); });
    Ui("BT_Help").Click([] { UI_Tips::Instance()->ShowIntroPanel(EIntroDes::XunBao); });
    Ui("BT_Free").Click([this] { Draw(1, true); });
    Ui("BT_One").Click([this] { Draw(1, false); });
    Ui("BT_Five").Click([this] { OnFiveClick(); });
    Ui("BT_Ok").Click([this] { CloseResults(); });
    // Hides the results without `CloseResults`, so chest points keep adding up over repeated draws
    // until the player taps `BT_Ok`.
    Ui("BT_Again").Click([this] {
        Ui("FR_Treasureget").Hide();
        OnFiveClick();
    });
    Ui("AnimationClickMask").Click([this] {
        constexpr float kShortest = 0.3f;
        // A tap shortens the digging but never lengthens it: 2.4 seconds left become 0.3, while
        // 0.1 stays. It must not set 0, as `OnFrame` sends the request only when a positive timer
        // runs out.
        _animateTimer_OpenChest = std::min(_animateTimer_OpenChest, kShortest);
    });
    Ui("BT_SecretShop").Click([] {
        constexpr int kHuntShop = 3;
        auto param = MakePtr<AllShopsParam>();
        param->ViewID = kHuntShop;
        OpenScreen(UIID_AllShops, param);
    });
    Ui("BT_ChestProgress").Click([this] {
        // The same button claims the chest when it is ready and otherwise explains what is in it.
        if (TreasureHunt::IsChestReady()) {
            Send([] { NetManager::RequestXunbaoBoxGet(); });
        } else {
            OnBoxDetail();
        }
    });
    Ui("FR_Chest/BT_Okay").Click([this] { Ui("FR_Chest").Hide(); });
    ScrollView& showcase = *Ui("FR_Award")["Scrollview"].Get<ScrollView>();
    // When a drag ends, the showcase settles on the prize that `MarkShownPrize` last marked.
    showcase.onDragFinished.Set([this, &showcase] {
        if (!_prizes.empty()) {
            showcase.CenterOn(_prizes[_shownPrize].first.GetNode());
        }
    });
}

void UI_WeaponXunBao::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    RefreshOn({ EID_WeaponXunBaoInfo });
    Listen(EID_UpdateGoodData, EventCallBack::Of<&UI_WeaponXunBao::EventRefreshGood>(this));
    // Clears what an earlier visit left. With the timer at 0, a countdown that was cut off does
    // not go on, and its stored request is not sent.
    boxCoinCount = 0;
    _animateTimer_OpenChest = 0;
    for (const char* frame : { "AnimationClickMask", "FR_Treasureget", "FR_Chest", "FR_Buy" }) {
        Ui(frame).Hide();
    }
    MainFastShowManager::Instance().SetTreasureShopFlagEnter(true);
    Ui("FR_ZhuanPan").Get<Animator>()->Play("xunbao_open");
    // The showcase is built once per opening and not in `Refresh`, which would throw it back to
    // the first prize at each update.
    RefreshRewards();
    Screen::OnPanelOpen(param);
}

void UI_WeaponXunBao::Refresh()
{
    PlayerEvents& player = PlayerEvents::Instance();
    // The free draw and the paid single draw take turns; only one button is visible.
    Ui("BT_Free").Show(TreasureHunt::HasFreeCount());
    Ui("BT_One").Show(!TreasureHunt::HasFreeCount());
    Kit::ShowPrice(Ui("BT_One"), { HuntTickets::kItem, 1 });
    Kit::ShowPrice(Ui("BT_Five"), { HuntTickets::kItem, kManyDraws });
    Kit::ShowPrice(Ui("BT_Again"), { HuntTickets::kItem, kManyDraws });
    // Counts the coming draw too: with a floor of 10 and a count of 3, the main prize is certain
    // within 8 draws.
    const int toMainPrize = FloorConfig() - player.WeaponXunBao.FloorCount + 1;
    for (const char* tips : { "FR_Point/FR_Tips", "FR_Treasureget/FR_Tips" }) {
        Ui(tips).Text(Kit::Words("再寻宝{0}次必得大奖", toMainPrize));
    }
    Ui("wealthbar").Optional("23SP_XunBaoTickets/BT_how").Click([this] { ShowAddPanel(); });
    if (Running()) { // else the finds wait until he is back
        // Taking the string out leaves it empty, so the next `Refresh` does not show the same
        // finds again. The temporary lives until the call returns, so `RefreshTreasureget` must
        // not keep the view.
        RefreshTreasureget(std::exchange(player.WeaponXunbaoAwardStr, {}));
    }
    RefreshBox();
}

void UI_WeaponXunBao::ShowAddPanel() { Kit::PageOf<HuntTickets>(Ui("an_center"), "FR_Buy").Show(); }

void UI_WeaponXunBao::EventRefreshGood() { RefreshBox(); }

void UI_WeaponXunBao::OnFiveClick() { Draw(kManyDraws, false); }

void UI_WeaponXunBao::Draw(int count, bool free)
{
    // A free draw needs a free count, a paid one enough tickets: 4 held for a draw of 5 opens the
    // ticket shop and nothing is sent.
    if (free ? !TreasureHunt::HasFreeCount() : TreasureHunt::TicketsHeld() < count) {
        ShowAddPanel();
    } else if (free) {
        PlayOpenChestAnimate(count, [] { NetManager::RequestTakeXunBaoFree(); });
    } else {
        PlayOpenChestAnimate(count, [count] { NetManager::RequestTakeXunBao(count); });
    }
}

// Nothing is sent yet: the request waits in `_openChestAct` while the animation plays, and the
// mask over the screen takes the taps meanwhile.
void UI_WeaponXunBao::PlayOpenChestAnimate(int count, Callback<> request)
{
    constexpr float kDigOne = 3.5f, kDigMany = 3;
    _talkCount = count;
    _animateTimer_OpenChest = count == 1 ? kDigOne : kDigMany;
    _openChestAct = std::move(request);
    Ui("AnimationClickMask").Show();
    Ui("FR_ZhuanPan").Get<Animator>()->Play("xunbao_play");
}

void UI_WeaponXunBao::OnFrame()
{
    Screen::OnFrame();
    MarkShownPrize();
    // The timer is lowered only while positive, so the block runs once, in the frame in which it
    // reaches 0 or passes it. With 0.01 left and a frame of 0.02 it runs; in the next frame the
    // first condition fails.
    if (_animateTimer_OpenChest > 0 && (_animateTimer_OpenChest -= Clock::Delta()) <= 0) {
        Ui("AnimationClickMask").Hide();
        Ui("FR_ZhuanPan").Get<Animator>()->Play(_talkCount == 1 ? "xunbao_end" : "xunbao_end_5");
        // Emptying `_openChestAct` ties each request to one countdown. The sound belongs to a
        // single draw whose request `Send` accepted.
        if (Send(std::exchange(_openChestAct, {})) && _talkCount == 1) {
            AudioManager::Instance().play(kFoundSound);
        }
    }
}

void UI_WeaponXunBao::RefreshTreasureget(std::string_view awardStr)
{
    constexpr float kSecondTap = 0.5f; // was meant for the digging
    if (awardStr.empty()) {
        return;
    }
    IntLists finds;
    for (const Ints& award : ServerText::Entries(awardStr, 2)) {
        // Chest points are not shown as finds but added to the sum for `CloseResults`. Items
        // without a table row are dropped, because `ShowFind` reads the row unchecked.
        if (award[0] == TreasureHunt::ChestPoints().item) {
            boxCoinCount += award[1];
        } else if (TableItem::Instance()[award[0]]) {
            finds.push_back(award);
        }
    }
    std::vector<View> cells;
    Kit::Fill(Ui("FR_Treasureget").Show()["Parent"], finds, [&](View cell, const Ints& find) {
        ShowFind(cell, find[0], find[1]);
        // Each find starts hidden, and `PopFinds` reveals it in turn.
        cells.push_back(cell["FR_Find"].Hide());
    });
    Start(PopFinds(std::move(cells)));
    _shield.HoldHere(*this, kSecondTap);
}

void UI_WeaponXunBao::CloseResults()
{
    Ui("FR_Treasureget").Hide();
    // Resets the sum while reading it, so points are announced once and do not carry over into the
    // next results.
    if (const int points = std::exchange(boxCoinCount, 0); points > 0) {
        UI_Get::Instance()->ShowReward(TreasureHunt::ChestPoints().item, points);
    }
}

void UI_WeaponXunBao::RefreshBox()
{
    const Kit::Price points = TreasureHunt::ChestPoints();
    const View chest = Ui("BT_ChestProgress").Dot(TreasureHunt::IsChestReady());
    // Shows the points held against the number that the chest needs.
    Kit::ShowProgress(chest["LB_Progress"], Kit::Owned(points.item), points.count);
}

void UI_WeaponXunBao::OnBoxDetail()
{
    const View box = Ui("FR_Chest");
    const Kit::Price points = TreasureHunt::ChestPoints();
    Kit::Pop(box);
    box["LB_Des"].Text(Kit::Words("每获得{0}{1}可领取", points.count, Kit::ItemName(points.item)));
    Kit::ShowItems(box["Grid"], BoxAward());
}

void UI_WeaponXunBao::RefreshRewards()
{
    const Ints& prizes = TableEventXunBao::Instance().ProtectedItems();
    // The list gets its full size first, since both fills below write to it by index; old views
    // are dropped as well. The first mark is shown as selected to match `_shownPrize`.
    _prizes.assign(prizes.size(), {});
    _shownPrize = 0;
    Kit::Fill(Ui("FR_Award"), prizes, [this](View cell, int item, int index) {
        Kit::ShowItem(cell["FR_Item"], item);
        cell["LB_Name"].Text(Kit::ItemName(item));
        _prizes[static_cast<size_t>(index)].first = cell;
    });
    // Must come after the prizes are filled, as each mark's click keeps a copy of the prize's cell
    // to scroll to.
    Kit::Fill(Ui("FR_Progress"), prizes, [this](View mark, int, int index) {
        auto& [cell, selected] = _prizes[static_cast<size_t>(index)];
        selected = mark["SP_Selected"].Show(index == 0);
        mark.Click([this, cell] { Ui("FR_Award")["Scrollview"].Get<ScrollView>()->CenterOn(cell.GetNode()); });
    });
    Kit::ScrollTo(Ui("FR_Award"));
}

// Called each frame to move the mark along with the scrolling; with fewer than two prizes there is
// nothing to move.
void UI_WeaponXunBao::MarkShownPrize()
{
    if (_prizes.size() < 2) {
        return;
    }
    const auto count = static_cast<int>(_prizes.size());
    const float scrolled = _prizes.front().first.GetNode().GetAbove<ScrollView>()->DragAmount().x;
    // The scrolled share is spread over the prizes: of 5, a share of 0.4 gives place 2. At the far
    // end 1.0 would give 5, so the clamp holds it at 4, and it also catches a drag beyond either
    // end.
    const auto shown = static_cast<size_t>(std::clamp(ToInt(scrolled * static_cast<float>(count)), 0, count - 1));
    // Hiding comes before showing, so that the mark stays visible when the place has not changed.
    _prizes[std::exchange(_shownPrize, shown)].second.Hide();
    _prizes[shown].second.Show();
}
