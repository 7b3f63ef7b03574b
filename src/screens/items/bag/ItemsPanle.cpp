/*
 * Fills the cells of one bag tab in the chosen order and keeps track of the goods picked for
 * decomposing. The goods are sorted first and then drawn cell by cell, so whatever changes the
 * tab, the order or the mode must end in refreshAllItems. A tap picks the good while analyzing;
 * otherwise it opens the tips or, for a gem that can still rise, sends EID_GemMakeOpen. During a
 * lesson, one particular item is brought to the front and its cell is handed to the guide.
 */
#include "screens/items/bag/ItemsPanle.h"

#include "core/EventManager.h"
#include "core/events/Items.h"
#include "core/events/Tutorial.h"
#include "engine/widget/Sprite.h"
#include "features/items/BagEvents.h"
#include "features/items/GoodRules.h"
#include "screens/items/GoodTipParam.h"
#include "screens/items/tip/PackItem.h"
#include "screens/tips/UI_Tips.h"
#include "settings/EquipmentSettings.h"
#include "tables/room/EquipmentTables.h"
#include "tutorial/Guiding.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/kit/Boxes.h"
#include "ui/kit/Lists.h"
#include "util/Shortcuts.h"

namespace {

constexpr int kGuidedItem = 2291564;

bool LessonWantsItem()
{
    constexpr int kPassivityGuide = 2700, kPassivityGuideHero = 2750;
    return Util::IsGuiding() && (Util::BGuidingType(kPassivityGuide) || Util::BGuidingType(kPassivityGuideHero));
}

}

void ItemsPanle::Initialize(View sortPopup)
{
    _sortPopup = sortPopup;
    _sortPopup["BT_Choose"].Click([this] { ShowSortList(); });
    _sortPopup["SP_Beside"].Click([this] { _sortPopup["FR_SortList"].Hide(); });
}

void ItemsPanle::Refresh(PackType tab)
{
    type = tab;
    // The mode and the choice are cleared before the sort order is set, because setting it already
    // draws the cells.
    _analyzing = false;
    _chosen.clear();
    // Tabs have different numbers of orders: index 2 exists for equipment only, so a change of tab
    // must start again at 0.
    onChangeSortPopup(0);
    if (Util::IsGuiding() && Running()) {
        Start(PointAtGuidedItem());
    }
}

void ItemsPanle::RefreshShow()
{
    // The mode and the order stay as they are; only the choice is dropped.
    _chosen.clear();
    ShowSorted();
}

void ItemsPanle::ShowSorted()
{
    goods = GoodRules::SortedGoods(type, _sortIndex);
    if (LessonWantsItem()) {
        const auto guided = std::ranges::find_if(goods, [](const auto& good) { return good->itemId == kGuidedItem; });
        if (guided != goods.end()) {
            // The guided item trades places with the first good. That puts it in the first cell,
            // where findTargetItemById can find it without scrolling.
            std::iter_swap(guided, goods.begin());
        }
    }
    _sortPopup["LB_CurQuality"].Text(SortEntries()[static_cast<size_t>(_sortIndex)]);
    refreshAllItems();
}

std::vector<std::string> ItemsPanle::SortEntries() const
{
    switch (type) {
    case PackType::Equipment:
        return { Kit::Words("  品 质  "), Kit::Words("  强 化  "), Kit::Words("  强 度  ") };
    case PackType::Stone:
        return { Kit::Words("  种 类  "), Kit::Words("  等 级  ") };
    default:
        return { Kit::Words("  品 质  "), Kit::Words("  种 类  ") };
    }
}

void ItemsPanle::ShowSortList()
{
    constexpr float kRow = 80, kRim = 10;
    const std::vector<std::string> entries = SortEntries();
    // The ground grows with the number of entries: three make 3 * 80 + 10 = 250.
    _sortPopup["SP_Ground"].Get<Sprite>()->SetHeight(kRow * static_cast<float>(entries.size()) + kRim);
    Kit::Fill(_sortPopup["FR_SortList"].Show(), entries, [this](View row, const std::string& entry, int index) {
        row.Text(entry).Click([this, index] { onChangeSortPopup(index); });
    });
}

void ItemsPanle::onChangeSortPopup(int index)
{
    _sortPopup["FR_SortList"].Hide();
    _sortIndex = index;
    ShowSorted();
    Kit::ScrollTo(GetNode());
}

/// Goods beyond the cells that the player owns wait in the list.
void ItemsPanle::refreshAllItems()
{
    Kit::FillLongRows(GetNode(), Util::GetPackGridNum(static_cast<int>(type)),
        [this](View cell, int index) { itemUpdateCallBack(cell, static_cast<size_t>(index)); });
}

void ItemsPanle::itemUpdateCallBack(View cell, size_t index)
{
    // Cells that the player owns but hasn't filled get no good and do nothing when tapped.
    const Ptr<GoodData> good = index < goods.size() ? goods[index] : nullptr;
    // The item id becomes the node's name, which is how findTargetItemById finds the cell. Empty
    // cells are named 0.
    cell.GetNode().SetName(ToText(good ? good->itemId : 0));
    PackItem::Refresh(cell, good);
    if (good && _analyzing) {
        checkSetAnalyzeCheckBox(cell, *good);
    }
    cell.Click([this, cell, good] {
        if (good) {
            onclickPackItem(cell, good);
        }
    });
}

void ItemsPanle::onclickPackItem(View cell, const Ptr<GoodData>& good)
{
    // Only goods of the gem type are asked for gem data. A gem without a row is treated like any
    // other good and shows its tips.
    const auto gem = good->type() == GameDefines::GemItemType ? good->GemPropertyData() : nullptr;
    if (_analyzing) {
        // A tap reverses the choice, and only the tapped cell needs its box redrawn.
        setChooseAnalyzeGood(*good, !_chosen.contains(good->uid));
        checkSetAnalyzeCheckBox(cell, *good);
    } else if (!gem) {
        UI_Tips::Instance()->ShowGoodTips({ good });
    } else if (gem->grade >= GoodRules::kTopGemGrade) {
        Kit::Say(Kit::Words("宝石已经达到最大等级，无法继续合成"));
    } else {
        auto param = MakePtr<EventGemMakeOpenParam>();
        param->good = good;
        EventManager::Instance().SendEvent(EID_GemMakeOpen, param);
    }
}

void ItemsPanle::checkSetAnalyzeCheckBox(View cell, const GoodData& good) const
{
    // Worn goods get no box, in line with setChooseAnalyzeGood, which refuses them.
    PackItem::SetShowCheckBox(cell, good.unitTypeId < 1);
    PackItem::SetChooseCheckBox(cell, _chosen.contains(good.uid));
}

void ItemsPanle::SetAnalyze()
{
    _analyzing = true;
    refreshAllItems();
}

void ItemsPanle::ResetAnalyze()
{
    _analyzing = false;
    _chosen.clear();
    refreshAllItems();
}

/// What is worn can't be chosen.
void ItemsPanle::setChooseAnalyzeGood(const GoodData& good, bool setChoose)
{
    if (setChoose && good.unitTypeId < 1) {
        _chosen.insert(good.uid);
    } else {
        // A request to choose something worn also ends here, so its uid can't linger in the set.
        _chosen.erase(good.uid);
    }
}

void ItemsPanle::setChooseList(int quality, bool setChoose)
{
    constexpr int kHighestPlainLevel = 5;
    for (const Ptr<GoodData>& good : goods) {
        // Level 5 is still taken, level 6 isn't. The limit holds for unchoosing too: a level 6
        // piece tapped by hand stays chosen when its quality is switched off.
        if (good->Quality() == quality && good->Level() <= kHighestPlainLevel) {
            setChooseAnalyzeGood(*good, setChoose);
        }
    }
    refreshAllItems();
}

GoodList ItemsPanle::AnalyzeDatas() const
{
    // Starting from the sorted list keeps its order, and uids whose goods have gone drop out by
    // themselves.
    GoodList chosen = goods;
    std::erase_if(chosen, [this](const auto& good) { return good->unitTypeId > 0 || !_chosen.contains(good->uid); });
    return chosen;
}

View ItemsPanle::findTargetItemById(int itemId) const { return View(GetNode()).Optional(ToText(itemId)); }

Routine ItemsPanle::PointAtGuidedItem()
{
    constexpr float kSettles = 0.5f; // seconds
    _block.Hold(*this, kSettles);
    co_await Seconds(kSettles);
    // Half a second has passed, so both the cell and the lesson are checked again.
    if (const View cell = findTargetItemById(kGuidedItem); cell && LessonWantsItem()) {
        NewbeeGuide::Instance().packViewCost = cell.GetNode();
    }
    // This is sent even when no cell was found. If one was, packViewCost has to be set before the
    // event goes out.
    EventManager::Instance().SendEvent(EID_NewbeeGuidance_ComicPlayEnd);
}
