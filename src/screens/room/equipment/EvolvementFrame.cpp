/*
 * Works on one worn piece in tabs for strengthening, washing and inlaying, and gives the pages of
 * such tabs their way to the host and their price texts. `_selectEquip` and `_type` are the state:
 * choosing a piece or a tab changes them and ends in Refresh, which redraws the list, the tabs and
 * the page of the current tab. RefreshEquipEvolvement has to come first, since the other methods
 * read `_selectEquip` without a check.
 */
#include "screens/room/equipment/EvolvementFrame.h"

#include "core/EventManager.h"
#include "core/events/Tutorial.h"
#include "features/UnLockType.h"
#include "features/items/GoodRules.h"
#include "features/missions/Unlocking.h"
#include "screens/items/tip/EquipLook.h"
#include "screens/items/tip/PackItem.h"
#include "screens/room/UI_MyroomNew.h"
#include "screens/room/equipment/EquipmentPage.h"
#include "screens/room/equipment/InlayPage.h"
#include "screens/room/equipment/StrengthPage.h"
#include "screens/room/equipment/WashPage.h"
#include "screens/tips/UI_Tips.h"
#include "settings/EquipmentSettings.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/PlayerWealthBarWidget.h"
#include "util/Shortcuts.h"
#include "util/goods/Costs.h"
#include "util/goods/Items.h"

namespace {

constexpr int kLowestWashedQuality = 4;

}

EquipmentPage& EvolvementPage::Host() const { return Owner<EquipmentPage>(); }

View EvolvementPage::Over(std::string_view name) const { return View(Host().GetNode())[name]; }

// Only the owned amount is coloured, green when it covers the price and red when not; an equal
// amount covers it. 120 owned at a price of 50, not in gold, gives "[80FF00FF]120[-]/50".
std::string EvolvementPage::Price(int64_t owned, int64_t price, bool isGold)
{
    const auto write = [isGold](int64_t amount) { return isGold ? Util::PetMoneyConvert(amount) : ToText(amount); };
    return Format("[{0}]{1}[-]/{2}", owned >= price ? "80FF00FF" : "FF0000FF", write(owned), write(price));
}

void EvolvementFrame::Initialize()
{
    Ui("BT_Back").Click([this] { Owner<EquipmentPage>().EquipUIExchange(); });
    Ui("BT_Info").Click([] { UI_Tips::Instance()->ShowIntroPanel(EIntroDes::equip_des); });
    for (int type = 0; type < TypeCount; ++type) {
        Ui("TypeList")[ToText(type)].Click([this, type] { OnEvolvementTypeClick(type); });
    }
}

void EvolvementFrame::OnEvolvementTypeClick(int type)
{
    // MayWash comes last because it speaks to the player: it runs only when the wash tab is tapped
    // from another tab.
    if (type != _type && (type != Wash || MayWash())) {
        RefreshEvolvementUIByType(type);
    }
}

void EvolvementFrame::RefreshEquipEvolvement(const Ptr<GoodData>& piece)
{
    _selectEquip = piece;
    Show();
    RefreshEvolvementUIByType(Strong);
    if (Util::IsGuiding()) {
        Start(SendTweenEnd());
    }
}

Routine EvolvementFrame::SendTweenEnd()
{
    co_await Seconds(0.6f);
    EventManager::Instance().SendEvent(EID_NewbeeGuidance_ComicPlayEnd);
}

/// Tells the player why not.
bool EvolvementFrame::MayWash() const
{
    if (!Util::IsUnlockFunctionAndTips(UnLockType::EquipWash, false)) {
        return false;
    }
    if (_selectEquip->Quality() < kLowestWashedQuality) {
        Kit::Say(Kit::Words("只有紫色以上品质的装备才能进行洗练"));
    }
    return _selectEquip->Quality() >= kLowestWashedQuality;
}

void EvolvementFrame::RefreshEvolvementUIByType(int type)
{
    constexpr int kWhetstones = 10, kWashStones = 11; // on the currency bar
    // Has to be set before Refresh, which chooses the page by it.
    _type = type;
    Owner<EquipmentPage>().Room().Wealth().SetShowState(type == Wash ? kWashStones : kWhetstones);
    Refresh();
}

void EvolvementFrame::Refresh()
{
    EquipmentPage& page = Owner<EquipmentPage>();
    // The check goes by uid. If another piece has taken the part, the frame goes on with that one;
    // if the part is empty, it closes, and the return keeps the code below from reading a null
    // piece.
    if (!page.GetSelectDataByUid(_selectEquip->uid)) { // the unit has changed it in the bag
        _selectEquip = page.GetSelectEquipData(_selectEquip->part());
        if (!_selectEquip) {
            page.EquipUIExchange();
            return;
        }
    }
    RefreshStrongEquipList();
    if (const View strength = Ui("Pg_Strength").Show(_type == Strong); strength.Shown()) {
        strength.GetNode().GetOrAdd<StrengthPage>().ShowEvolvementStrong();
    }
    if (const View wash = Ui("Pg_Wash").Show(_type == Wash); wash.Shown()) {
        wash.GetNode().GetOrAdd<WashPage>().ShowEvolvementWash();
    }
    if (const View inlay = Ui("Pg_Iniay").Show(_type == Inlay); inlay.Shown()) {
        inlay.GetNode().GetOrAdd<InlayPage>().ShowEvolvementInlay();
    }
}

bool EvolvementFrame::HasRedPoint(int type, const Ptr<GoodData>& piece) const
{
    return piece
        && (type == Strong     ? EquipmentPage::CheckEquipStrongRedPoint(piece)
                : type == Wash ? !piece->isEquipWash
                               : InlayPage::CheckGemInlayRedPoint(*piece));
}

void EvolvementFrame::RefreshStrongEquipList()
{
    const EquipmentPage& page = Owner<EquipmentPage>();
    const GoodList worn = page.Worn();
    for (int slot = 0; slot < GoodRules::kPartsPerUnit; ++slot) {
        const Ptr<GoodData> piece = page.GetSelectEquipData(page.PartOf(slot));
        const View cell = Ui("EquipList")[ToText(slot + 1)];
        PackItem::Refresh(cell, piece);
        cell["LB_EX"].Text(piece && piece->strongLevel > 0 ? Format("+{0}", piece->strongLevel) : "");
        cell["LB_Level"].Text(piece ? EquipLook::GearLevelText(piece->Level()) : "");
        cell["In_Equipment"].Hide();
        cell["SP_Select"].Show(piece && piece == _selectEquip);
        cell["RedPoint"].Show(HasRedPoint(_type, piece));
        // Set anew at each redraw, as the handler holds the piece just drawn; for an empty slot
        // that is null, which the click answers with a message.
        cell.Click([this, piece] { OnEvolvementItemClick(piece); });
    }
    for (int type = 0; type < TypeCount; ++type) {
        const View tab = Ui("TypeList")[ToText(type)];
        tab["Select"].Show(type == _type);
        // The current tab needs no dot of its own, since the cells above show it piece by piece.
        tab["RedPoint"].Show(
            type != _type && std::ranges::any_of(worn, [&](const auto& piece) { return HasRedPoint(type, piece); }));
        // The same two conditions as in MayWash, but without a message, because this runs at each
        // redraw.
        tab["SpriteLock"].Show(type == Wash
            && (_selectEquip->Quality() < kLowestWashedQuality || !Util::IsUnlockFunction(UnLockType::EquipWash)));
    }
}

/// A piece that can't hold gems yet is shown for strengthening.
void EvolvementFrame::OnEvolvementItemClick(const Ptr<GoodData>& piece)
{
    constexpr int kEmptySlot = 450386;
    if (!piece) {
        Kit::Say(Kit::Words(kEmptySlot));
        return;
    }
    if (piece == _selectEquip) {
        return;
    }
    _selectEquip = piece;
    // Only inlaying falls back: a piece whose gem slot 0 is closed goes to strengthening, while
    // the other tabs stay as they are.
    RefreshEvolvementUIByType(_type == Inlay && !InlayPage::IsSlotOpen(*piece, 0) ? Strong : _type);
}
