#include "screens/events/wish/WishWin.h"

#include "engine/controls/Slider.h"
#include "screens/tips/UI_Tips.h"
#include "ui/framework/UIHelp.h"
#include "util/LogManager.h"
#include "util/goods/Costs.h"

WishWin::Slots WishWin::FindSlots(std::string_view path, int count) const
{
    Slots slots;
    for (int i = 1; i <= count; ++i) {
        if (const auto slot = UIHelp::GetChild(GetNode(), Format(path, i))) {
            slots.push_back(*slot);
        }
    }
    return slots;
}

Maybe<Node> WishWin::SlotAt(const Slots& slots, int slot, std::string_view what) const
{
    if (slot < 0 || slot >= static_cast<int>(slots.size())) {
        LogManager::LogWarning("WishWin: there is no {0} {1} of {2}", what, slot, slots.size());
        return nullptr;
    }
    return slots[static_cast<size_t>(slot)].Get();
}

void WishWin::OnCreate()
{
    _selectGridItem = FindSlots("FR_WishPool/Award_Grid/FR_Grid_{0}", 8);
    _processItem = FindSlots("FR_WishPool/FR_Bar/FR_Progress/Progress_{0}", 6);
    _processAwardItem = FindSlots("FR_WishPool/FR_Bar/FR_Award/FR_Item_{0}", 5);
    for (size_t i = 0; i < _selectGridItem.size(); ++i) {
        const auto select = [this, i](Node&) { OnSelectClickCallback(static_cast<int>(i)); };
        UIHelp::RegEvent(_selectGridItem[i].Get(), "BT_Gird", select);
        UIHelp::RegEvent(_selectGridItem[i].Get(), "FR_Item/SP_Icon", select);
    }
    for (size_t i = 0; i < _processAwardItem.size(); ++i) {
        UIHelp::RegEvent(
            _processAwardItem[i].Get(), "SP_Icon", [this, i](Node&) { OnGetAwardClickCallback(static_cast<int>(i)); });
    }
    Click("BT_BigAward/Sprite", [this] { OnSelectClickCallback(0); });
    Click("FR_WishPool/BT_Change", [this] { OnSelectClickCallback(0); });
    Click("FR_WishPool/BT_One/Sprite", [this] { OnOneBtnClickCallback(); });
    Click("FR_WishPool/BT_Ten/Sprite", [this] { OnTenBtnClickCallback(); });
    Click("SP_AnimalMask", [this] { OnAnimationCloseBtnClickCallback(); });
    Click("FR_WishPool/BT_Info", [] {
        if (const auto tips = UI_Tips::Instance()) {
            tips->ShowIntroPanel(EIntroDes::WishIntro);
        }
    });
    UpdateFresco({});
}

void WishWin::UpdateFullIndex(int slot, const WishItem& item)
{
    if (const auto cell = SlotAt(_selectGridItem, slot, "slot")) {
        UIHelp::SetActive(cell, "BT_Gird", false);
        UIHelp::SetActive(cell, "FR_Item", true);
        if (const auto content = UIHelp::GetChild(cell, "FR_Item")) {
            ShowItem(*content, item);
        }
    }
}

void WishWin::UpdateEmpty(int slot)
{
    const auto cell = SlotAt(_selectGridItem, slot, "slot");
    UIHelp::SetActive(cell, "BT_Gird", true);
    UIHelp::SetActive(cell, "FR_Item", false);
}

void WishWin::UpdateHightLight(int slot, bool on)
{
    UIHelp::SetActive(SlotAt(_selectGridItem, slot, "slot"), "SP_Chosen", on);
}

void WishWin::UpdateFresco(std::string_view icon)
{
    UIHelp::SetActive(GetNode(), "SP_Animal", !icon.empty());
    UIHelp::SetActive(GetNode(), "SP_AnimalMask", icon.empty());
    if (!icon.empty()) {
        UIHelp::UpdateSprite(GetNode(), "SP_Animal", icon);
        UIHelp::UpdateSprite(GetNode(), "SP_AnimalMask", icon);
    }
}

void WishWin::UpdateOneCoin(std::string_view text) { Text("FR_WishPool/BT_One/FR_Price/LB_Price", text); }
void WishWin::UpdateTenTimeCoin(std::string_view text) { Text("FR_WishPool/BT_Ten/FR_Price/LB_Price", text); }
void WishWin::UpdateTime(std::string_view text) { Text("FR_WishPool/LB_Times", text); }

void WishWin::UpdateProcess(float value)
{
    if (const auto bar = UIHelp::GetComponent<Slider>(GetNode(), "FR_WishPool/FR_Bar/SP_BarBg")) {
        bar->SetValue(value);
    }
}

void WishWin::InitProcessContion(int slot, int num)
{
    const auto mark = SlotAt(_processItem, slot, "mark");
    for (const char* label : { "NotAchieve/LB_Num", "Achieve/LB_Num" }) {
        UIHelp::UpdateLabelText(mark, label, Util::PetMoneyConvert(num));
    }
}

void WishWin::UpdateProcessAchieved(int slot, int status)
{
    const auto mark = SlotAt(_processItem, slot, "mark");
    UIHelp::SetActive(mark, "NotAchieve", status == 0);
    UIHelp::SetActive(mark, "Achieve", status != 0);
}

void WishWin::UpdateProcessAwardItem(int slot, const WishItem& item)
{
    if (const auto award = SlotAt(_processAwardItem, slot, "reward")) {
        ShowItem(*award, item);
    }
}

void WishWin::UpdateProcessAward(int slot, int status)
{
    const auto award = SlotAt(_processAwardItem, slot, "reward");
    UIHelp::SetActive(award, "SP_Got", status == 2);
    UIHelp::SetActive(award, "SP_Notice", status == 1);
}

void WishWin::UpdateTotalNum(int value) { Text("FR_WishPool/FR_Bar/FR_Award/FR_Item_1", ToText(value)); }
