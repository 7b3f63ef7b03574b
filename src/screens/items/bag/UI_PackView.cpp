/*
 * Runs the bag screen: its tabs, the buttons around the cells, the decomposing mode, and the gem
 * and soul pages that open on top. The cells, their order and the picked goods belong to
 * ItemsPanle, and this screen asks it for the tab and mode each time it redraws the buttons.
 * ShowButtons must therefore come after any call that changes the panel. The two sub-pages open
 * through events, which are registered when the panel opens and unregistered when it closes.
 */
#include "screens/items/bag/UI_PackView.h"

#include "core/EventManager.h"
#include "core/events/Items.h"
#include "core/events/Player.h"
#include "core/events/Room.h"
#include "core/player/PlayerDaily.h"
#include "engine/controls/Toggle.h"
#include "features/NewbeeFlagBit.h"
#include "features/items/BagEvents.h"
#include "features/items/BagNotices.h"
#include "features/items/BreakSets.h"
#include "features/items/GoodRules.h"
#include "net/requests/UnitRequests.h"
#include "screens/items/UI_NewItemTip.h"
#include "screens/items/bag/GemMake.h"
#include "screens/items/bag/ItemsPanle.h"
#include "screens/items/bag/SoulUsePanel.h"
#include "screens/tips/UI_Tips.h"
#include "settings/EquipmentSettings.h"
#include "tables/room/EquipmentUpgradeTables.h"
#include "ui/framework/OpenParams.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/PlayerLook.h"

namespace {

// The order matters: the first name stands for PackType 1, the second for 2 and so on.
constexpr std::string_view kBagTabs[] = { "BT_Equipment", "BT_Stone", "BT_Consumption", "BT_Material" };

constexpr struct {
    std::string_view name;
    int quality;
} kQualityToggles[] = { { "BT_Green", 2 }, { "BT_Blue", 3 }, { "BT_Purple", 4 } };

}

void UI_PackView::Initialize()
{
    _equipPanle = Ui("ItemsPanle").GetNode().GetOrAdd<ItemsPanle>();
    _equipPanle->Initialize(Ui("Quality_Choose"));
    // The capture takes the number as each handler is made, so every tab keeps its own type
    // although the counter moves on.
    for (int tab = 1; const std::string_view name : kBagTabs) {
        Tabs::On(Ui("Bag")).Add(Ui(name), [this, type = static_cast<PackType>(tab++)] { ShowTab(type); });
    }
    for (const auto& toggle : kQualityToggles) {
        Ui(toggle.name).Get<Toggle>()->onChange.Set([this, quality = toggle.quality](bool on) {
            _equipPanle->setChooseList(quality, on);
        });
    }
    Ui("SP_BackIcon").Click([this] { Close(); });
    Ui("BT_AddGrid").Click([this] { onClickAddGrid(); });
    Ui("BT_BreakUp").Click([] { UI_Tips::Instance()->RefreshBreakSet(); });
    Ui("BT_BreakDown").Click([this] { onClickBatchAnalyz(); });
    Ui("BT_BreakDown2").Click([this] { onClickAnalyz(); });
    Ui("Page_01/BT_Back").Click([this] { onClickBackToEquip(); });
}

void UI_PackView::OnShow()
{
    Screen::OnShow();
    UI_NewItemTip::Close();
}

void UI_PackView::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    constexpr int kAsksMaterials = 2, kAsksConsumables = 3;
    const auto asked = param.As<PackEventParam>();
    // Without a parameter the bag opens on equipment. A parameter of some other type keeps the tab
    // that the panel was last on.
    const PackType tab = !asked           ? PackType::Equipment
        : asked->type == kAsksConsumables ? PackType::Consumption
        : asked->type == kAsksMaterials   ? PackType::Material
                                          : _equipPanle->Tab();
    RefreshOn({ EID_UpdateGoodData, EID_RefreshShow, EID_EquipWearUpdate, EID_EquipBreakNew });
    EventManager::Instance().RegisterEvent(EID_GemMakeOpen, EventCallBack::Of<&UI_PackView::EventOpenGem>(this));
    EventManager::Instance().RegisterEvent(EID_SoulUseOpen, EventCallBack::Of<&UI_PackView::EventOpenSoul>(this));
    // Tabs count from 0 and PackType from 1, so type 3 selects index 2.
    Tabs::On(Ui("Bag")).Select(static_cast<int>(tab) - 1);
    Screen::OnPanelOpen(param);
}

void UI_PackView::OnPanelClose()
{
    Screen::OnPanelClose();
    // These must name the same methods and object as in OnPanelOpen, so a handler added there
    // needs its counterpart here.
    EventManager::Instance().UnregisterEvent(EID_GemMakeOpen, EventCallBack::Of<&UI_PackView::EventOpenGem>(this));
    EventManager::Instance().UnregisterEvent(EID_SoulUseOpen, EventCallBack::Of<&UI_PackView::EventOpenSoul>(this));
    // Either page may not exist yet, hence the optional lookup. Hiding them keeps them from still
    // being open the next time the bag is.
    Ui("panel").Optional("Tips_GemMake").Hide();
    Ui("panel").Optional("FR_SoulUse").Hide();
}

void UI_PackView::Refresh()
{
    _equipPanle->RefreshShow();
    // The count of goods shown beside the cells comes from the list that RefreshShow has just
    // rebuilt.
    ShowButtons();
    Util::SetExpUI(Ui("FR_Level"));
}

void UI_PackView::ShowTab(PackType tab)
{
    if (tab == PackType::Consumption) {
        // Opening the tab counts as having seen its news. The list is cleared before ShowButtons,
        // which draws the dot from it.
        PlayerDaily::Instance().ShowCostRedPoint.clear();
    }
    _equipPanle->Refresh(tab);
    ShowButtons();
}

void UI_PackView::ShowButtons()
{
    // Three looks are possible: decomposing, equipment with its two buttons, and any other tab
    // with the keeper.
    const bool decomposing = _equipPanle->IsAnalyzing();
    const bool equipment = _equipPanle->Tab() == PackType::Equipment && !decomposing;
    const bool canBreak = Util::CanShowBagBreakRedPoint();
    setEquipBtnState(equipment, canBreak);
    setAnalyzBtnState(decomposing);
    Ui("SP_Keeper").Show(!equipment && !decomposing);
    Ui("BT_Equipment").Dot(canBreak);
    Ui("BT_Stone").Dot(Util::GetBagGemIsComposition());
    Ui("BT_Consumption").Dot(!PlayerDaily::Instance().ShowCostRedPoint.empty());
    Ui("BT_Material").Dot(Util::IsMaterialTabFull());
    refreshGridInfo();
}

void UI_PackView::setEquipBtnState(bool show, bool canBreak)
{
    Ui("BT_BreakDown").Show(show);
    // Dismantling by sets has a condition of its own, so on the equipment tab this button can be
    // missing while BT_BreakDown shows.
    Ui("BT_BreakUp").Show(show && Util::KnowsBreaking()).Dot(canBreak);
}

void UI_PackView::setAnalyzBtnState(bool show)
{
    Ui("Grid_Num").Show(!show);
    // These controls replace the grid count for as long as the decomposing mode lasts.
    for (const std::string_view name : { "BT_BreakDown2", "Page_01/BT_Back", "FR_Qualities" }) {
        Ui(name).Show(show);
    }
}

void UI_PackView::refreshGridInfo()
{
    const auto tab = static_cast<int>(_equipPanle->Tab());
    const int owned = Util::GetPackGridNum(tab);
    Ui("LB_GridNum")
        .Text(Format(
            _equipPanle->GetCurNum() < owned ? "{0}/{1}" : "[C93A52]{0}/{1}[-]", _equipPanle->GetCurNum(), owned));
    Ui("BT_AddGrid").Show(owned < TableEquipmentTable_Bag::Instance().GetMaxNum(tab));
}

void UI_PackView::onClickAddGrid()
{
    const auto tab = static_cast<int>(_equipPanle->Tab());
    const int owned = Util::GetPackGridNum(tab);
    int target = 0, price = 0;
    // The call fills in target and price, and nothing is asked when it finds no further step.
    if (!TableEquipmentTable_Bag::Instance().GetTargetNum(tab, owned, target, price)) {
        return;
    }
    const std::string question = _equipPanle->Tab() == PackType::Material
        ? Kit::Words("是否花费{0}钻石解锁{1}个材料栏空间", price, target - owned)
        : Kit::Words("是否花费{0}钻石解锁{1}个装备栏空间", price, target - owned);
    // The target is the new total, not the increase: going from 40 cells to 50, the question names
    // 10 and the request sends 50. The values are copied because the answer comes after this
    // method has returned.
    Kit::Ask(question, { this, [=, this] { Send([=] { NetManager::RequestOpenPackGrid(target, tab); }); } });
}

void UI_PackView::onClickBatchAnalyz()
{
    for (const auto& toggle : kQualityToggles) {
        // The quality toggles start switched off, to match a mode in which nothing has been picked
        // yet.
        Ui(toggle.name).Get<Toggle>()->SetOn(false, false);
    }
    _equipPanle->SetAnalyze();
    ShowButtons();
}

void UI_PackView::onClickBackToEquip()
{
    // Leaving the mode also drops the picked goods, and only then can ShowButtons bring the
    // equipment buttons back.
    _equipPanle->ResetAnalyze();
    ShowButtons();
}

void UI_PackView::onClickAnalyz()
{
    // Worn goods and those no longer in the bag are already filtered out, so the list can be empty
    // even after something was picked.
    if (const GoodList chosen = _equipPanle->AnalyzeDatas(); chosen.empty()) {
        Kit::Say(Kit::Words("没有可分解的物品"));
    } else {
        UI_Tips::Instance()->ShowBreakDown(chosen, _equipPanle->GetSortIndex());
    }
}

void UI_PackView::EventOpenGem(Maybe<EventParam> param)
{
    // An event without a good is ignored. Otherwise Init starts the page anew, even if it is
    // already open for another gem.
    if (const auto asked = param.As<EventGemMakeOpenParam>(); asked && asked->good) {
        Kit::PageOf<GemMake>(Ui("panel"), "Tips_GemMake").Init(*asked->good, asked->openType);
    }
}

void UI_PackView::EventOpenSoul(Maybe<EventParam> param)
{
    // Only the item id is passed on; the soul page counts the owned items itself.
    if (const auto asked = param.As<EventSoulUseOpenParam>(); asked && asked->good) {
        Kit::PageOf<SoulUsePanel>(Ui("panel"), "FR_SoulUse").RefreshSoulUseUI(asked->good->itemId);
    }
}
