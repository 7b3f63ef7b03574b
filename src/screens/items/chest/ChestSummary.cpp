/*
 * Shows a whole result in one window, either as a grid with amounts or as recruit cards page by
 * page. Begin opens the window and calls ShowResult, where the two kinds of summary differ; both
 * fill their cells through FillCell and start the clicks with ClickAlong. The pops and the clicks
 * share one interval, which keeps them in step. The button quits through the owner, though a
 * recruit summary first uses it to turn the pages.
 */
#include "screens/items/chest/ChestPages.h"

#include "core/events/Events.h"
#include "core/player/PlayerVip.h"
#include "engine/widget/Grid.h"
#include "engine/widget/Tween.h"
#include "platform/PurchaseManager.h"
#include "platform/QoDataAnalyticsManager.h"
#include "platform/ThirdPlatformSDKManager.h"
#include "screens/items/UI_ChestGet.h"
#include "services/AudioFile.h"
#include "services/AudioManager.h"
#include "settings/GameDefines.h"
#include "tables/events/Calendar.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/FloatGoodsItemInstance.h"
#include "util/Random.h"
#include "util/Shortcuts.h"
#include "util/goods/Costs.h"
#include "util/goods/ItemLook.h"

namespace {

constexpr float kCellInterval = 0.1f; // seconds
constexpr size_t kCellsInView = 10;
constexpr int kBattleCard = 20098; // product

/// A few cells fill the window's width too.
float ScaleForCells(size_t count)
{
    // Four cells give 5 / 4 = 1.25, five or more stay at 1, and one or two are held at 1.7. An
    // empty list counts as one cell, which avoids a division by zero.
    constexpr float kColumns = 5, kLargest = 1.7f;
    return std::clamp(kColumns / static_cast<float>(std::max<size_t>(count, 1)), 1.f, kLargest);
}

/// The cell of a hero shines.
void SetItemFrame(View cell, const ChestCard& card)
{
    Kit::ShowIcon(cell["Item"], card.icon, card.quality);
    const std::string grade = Util::GetQualitySpriteName(card.quality);
    // A typeId of 0 marks the money card, which gets no grade.
    if (const View mark = cell["SP_ItemRare"].Show(card.typeId && !grade.empty()); mark.Shown()) {
        mark.Picture(grade);
    }
    cell["SP_Glow"].Show(card.IsHero());
    cell["SP_Light"].Show(card.IsHero());
}

void OnClickShare()
{
    QoDataAnalyticsManager::Instance().OnEvent("Shop_Chest_Share");
    ThirdPlatformSDKManager::Instance().ShardScreenPng({}, {}, {});
}

Routine CellClicks(size_t cells)
{
    for (size_t i = 0; i < cells; ++i) {
        AudioManager::Instance().play(AudioFile::leg03);
        co_await Seconds(kCellInterval);
    }
}

}

void ChestSummary::Initialize()
{
    Ui("BT_Button").Click([this] { OnClickButton(); });
    Ui("BT_BattleVip").Click([] { PurchaseManager::Instance().Purchase(kBattleCard); });
    Ui("BT_Share").Click(&OnClickShare);
}

void ChestSummary::Begin()
{
    Show();
    // During the tutorial the window appears without its pop animation.
    if (!Util::IsGuiding()) {
        Pop(GetNode());
    }
    ShowResult();
}

void ChestSummary::OnShow() { RefreshOn({ EID_RefreshEvent }); }

void ChestSummary::Refresh()
{
    Ui("BT_Share").Show(!GameDefines::APPLE_AUDIT && GameDefines::OPEN_SHARE && !Util::IsGuiding());
    Ui("BT_BattleVip").Show(!PlayerVip::Instance().IsBattleVip() && Calendar::Runs(EEventType::bigCard));
    // Comes last, so that the grid is laid out by the buttons just shown or hidden.
    Ui("FR_Buttons").Get<Grid>()->Reposition();
}

void ChestSummary::OnClickButton() { Owner<UI_ChestGet>().OnClickQuit(); }

void ChestSummary::FillCell(View cell, const ChestCard& card, size_t turn)
{
    SetItemFrame(cell, card);
    // The money card has no name id and takes its name from its item.
    cell["LB_Name"].Text(card.typeId ? Kit::Words(card.nameId) : Kit::ItemName(card.itemId));
    cell["LB_Hero"].Show(card.IsHero());
    cell["LB_New"].Show(card.typeId && card.IsNew());
    TweenScale& pop = *cell["FR_Pop"].Get<TweenScale>();
    pop.SetDelay(static_cast<float>(turn) * kCellInterval);
    pop.Restart();
}

void ChestSummary::ClickAlong(size_t cells)
{
    // Turning the page while the clicks still run would otherwise let two series sound at once.
    _clicking.Stop();
    _clicking = Start(CellClicks(cells));
}

void ChestItemGrid::ShowResult()
{
    constexpr int kSuperChest = 1003, kKingChest = 1004, kMoneyQuality = 2;
    const OpenUIChestGetParam& result = Owner<UI_ChestGet>().Result();
    if (result.is6Times == OpenUIChestGetParam::kSixChests) {
        Ui("FR_KingChest").Show(result.chestID == kKingChest);
        Ui("FR_SuperChest").Show(result.chestID == kSuperChest);
    }
    std::vector<ChestCard> cards = ChestCards::ForGrid(result);
    // One message for hero animals and one for hero boards, however many of each there are.
    for (const bool boards : { false, true }) {
        if (std::ranges::any_of(
                cards, [=](const ChestCard& card) { return card.IsHero() && card.isBoard == boards; })) {
            Kit::Say(Kit::Words(boards ? "完整宝物已自动转化为碎片" : "完整英雄已自动转化为碎片"));
        }
    }
    if (result.money > 0) {
        // Added after ForGrid, so the money comes last. Its typeId stays 0, by which the cell code
        // tells it from a unit.
        cards.push_back({ .count = result.money, .quality = kMoneyQuality, .itemId = Kit::kGold, .icon = "icon-coin" });
    }
    showAllItems(std::move(cards));
}

void ChestItemGrid::showAllItems(std::vector<ChestCard> cards)
{
    // Taken before the cards are moved away. Ten cards still go into FR_Few, while eleven switch
    // to FR_Many.
    const size_t count = cards.size();
    const bool scrolls = count > kCellsInView;
    Ui("FR_Few").Show(!scrolls).GetNode().SetScale(ScaleForCells(count));
    Ui("FR_Many").Show(scrolls);
    Kit::Fill(Ui(scrolls ? "FR_Many" : "FR_Few"), std::move(cards), [](View cell, const ChestCard& card, int index) {
        FillCell(cell, card, static_cast<size_t>(index));
        cell["Item"].GetNode().GetOrAdd<FloatGoodsItemInstance>().InitGoods(card.itemId);
        cell["LB_Num"].Text("x" + Util::PetMoneyConvert(card.count));
    });
    Kit::ScrollTo(Ui("FR_Many"));
    ClickAlong(count);
}

void ChestRecruits::ShowResult()
{
    const OpenUIChestGetParam& result = Owner<UI_ChestGet>().Result();
    _recruits = ChestCards::initAllItemVip(result);
    // The title needs the complete list, so it is chosen before showAllItemVip takes the first
    // page out.
    Ui("LB_Title").Text(Kit::Words(ChestCards::RecruitTitle(result.is6Times, _recruits)));
    showAllItemVip();
}

void ChestRecruits::OnClickButton() { _recruits.empty() ? ChestSummary::OnClickButton() : showAllItemVip(); }

void ChestRecruits::showAllItemVip()
{
    const size_t count = std::min(_recruits.size(), kCellsInView);
    const bool shuffled = Owner<UI_ChestGet>().Result().is6Times != OpenUIChestGetParam::kPagedRecruits;
    const std::vector<size_t> turns = shuffled ? Util::ShuffleOrder(1, count) : std::vector<size_t>();
    Ui("FR_Few").GetNode().SetScale(ScaleForCells(count));
    Kit::FillRows(Ui("FR_Few"), static_cast<int>(count), [&](View cell, int place) {
        // The turn picks both the card and its delay, so cards pop up in list order but in
        // scattered places. If the first place draws turn 7, it holds card 7 of this page and pops
        // after 0.7 seconds. Each drawn turn must be a valid index into _recruits.
        const size_t turn = shuffled ? turns[static_cast<size_t>(place)] : static_cast<size_t>(place);
        const ChestCard& card = _recruits[turn];
        FillCell(cell, card, turn);
        cell["Item"].GetNode().GetOrAdd<FloatGoodsItemInstance>().InitGoods(
            card.IsHero() || card.isPieces ? 0 : card.itemId);
    });
    // Removed after the cells are filled, since they read from this list. With 23 copies the pages
    // hold 10, 10 and 3, and the button's text changes once nothing is left.
    _recruits.erase(_recruits.begin(), _recruits.begin() + static_cast<ptrdiff_t>(count));
    Ui("BT_Button").Text(Kit::Words(_recruits.empty() ? "收下" : "下一页"));
    ClickAlong(count);
}
