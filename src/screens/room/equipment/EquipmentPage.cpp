/*
 * Shows what the chosen unit wears and sends changes of it to the server. Tapping a slot leads to
 * a card of the worn piece or to a list of free ones, and from there, as from the buttons for all
 * slots, to SendEquipUpdate, which sends the complete list of uids to wear. Events lead to
 * Refresh, which redraws either the slots or, while `Cast` is shown, the frame for one piece.
 * `_replaceEquipList` and `_equipLockChangeList` outlive single requests and are emptied by
 * OnOpenEquip for another unit.
 */
#include "screens/room/equipment/EquipmentPage.h"

#include "core/EventManager.h"
#include "core/events/Player.h"
#include "core/events/Room.h"
#include "core/player/FormationData.h"
#include "core/player/PlayerBag.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerTutorial.h"
#include "core/player/PlayerUnits.h"
#include "core/player/RolePowerChangeManager.h"
#include "core/player/UnitData.h"
#include "features/UnLockType.h"
#include "features/items/GoodRules.h"
#include "net/requests/ProfileRequests.h"
#include "net/requests/UnitRequests.h"
#include "screens/items/tip/EquipLook.h"
#include "screens/items/tip/PackItem.h"
#include "screens/room/RoomGuide.h"
#include "screens/room/RoomLook.h"
#include "screens/room/UI_MyroomNew.h"
#include "screens/room/equipment/EquipSlots.h"
#include "screens/room/equipment/EvolvementFrame.h"
#include "screens/room/equipment/StrongCost.h"
#include "screens/room/equipment/TotalAttributes.h"
#include "screens/room/unit/UnitDetail.h"
#include "services/AudioManager.h"
#include "tutorial/NewBeeFingerManager.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/PlayerWealthBarWidget.h"
#include "util/Shortcuts.h"
#include "util/goods/Items.h"
#include "util/room/DataUtil.h"

namespace {

/// The first free piece of the bag, which keeps the strongest first, if it would be better than what is worn.
Ptr<GoodData> BetterPiece(int part, const GoodList& wearList)
{
    const PlayerBag& player = PlayerBag::Instance();
    const auto free = std::ranges::find_if(
        player.goodList, [=](const Ptr<GoodData>& good) { return good->unitTypeId < 1 && good->part() == part; });
    if (free == player.goodList.end()) {
        return nullptr;
    }
    const Ptr<GoodData> worn = GoodRules::GetEquipByPart(wearList, part);
    if (!worn) {
        return *free;
    }
    // The candidate is valued on a copy, at the higher of both strengthening levels, so a fresh
    // piece isn't turned down for its low level alone. Against a worn piece of level 20 and score
    // 900, a free one of level 5 is valued at 20: 950 makes it better, 900 doesn't. The piece in
    // the bag stays as it is.
    GoodData inItsPlace = **free;
    inItsPlace.strongLevel = std::max(inItsPlace.strongLevel, worn->strongLevel);
    return DataUtil::GetIntEquipPower(inItsPlace, true) > worn->score ? *free : nullptr;
}

void SkipWearLesson()
{
    constexpr int kWearLesson = 4400;
    if (!PlayerTutorial::Instance().isNewbeeFinished(kWearLesson)) {
        NetManager::RequestCancelNeeBee(kWearLesson);
    }
}

void ShowPieceOnOffer(View row, const Ptr<GoodData>& piece, const Ptr<GoodData>& worn)
{
    PackItem::Refresh(row["Equip"], piece);
    // These follow PackItem::Refresh, so that the texts set here are the ones that stay.
    row["Equip"]["LB_Level"].Text("");
    row["Equip"]["LB_EX"].Text(piece->strongLevel > 0 ? Format("+{0}", piece->strongLevel) : "");
    row["LB_Name"].Text(EquipLook::Name(*PackItem::Sample(piece->itemId)));
    row["LB_Level"].Text(EquipLook::BreakLevelText(*piece));
    row["LB_Score"].Number(DataUtil::GetIntEquipPower(*piece, true));
    row["FR_EquipedTag"].Show(piece == worn);
    // `worn` is null for an empty slot; then no row gets this mark and none is tagged as worn.
    row["SelectFlag"].Show(worn && piece->score > worn->score);
    std::vector<std::string> lines { EquipLook::MainLine(*piece) };
    for (const PropertyData& extra : piece->baseProperty | std::views::take(3)) {
        lines.push_back(EquipLook::ExtraLine(*piece, extra));
    }
    Kit::Fill(row["LabelList"], lines, [](View label, const std::string& line) { label.Text(line); });
}

}

bool EquipmentPage::CheckEquipWearRedPoint(int part, const GoodList& wearList)
{
    return BetterPiece(part, wearList) != nullptr;
}

bool EquipmentPage::CheckEquipStrongRedPoint(const Ptr<GoodData>& equip)
{
    return PlayerBag::Instance().CanStrongEquip(equip);
}

bool EquipmentPage::ForAnimal() const { return Unit().isAnimal; }

GoodList EquipmentPage::Worn() const
{
    // A unit the player doesn't own wears nothing. The list is returned by value, so callers may
    // sort or shorten it.
    const Ptr<NewUnitData> owned = Unit().Owned();
    return owned ? *owned->equipList : GoodList();
}

Ptr<GoodData> EquipmentPage::GetSelectEquipData(int part) const { return GoodRules::GetEquipByPart(Worn(), part); }

Ptr<GoodData> EquipmentPage::GetSelectDataByUid(int uid) const
{
    const GoodList worn = Worn();
    const auto found = std::ranges::find(worn, uid, [](const Ptr<GoodData>& piece) { return piece->uid; });
    return found == worn.end() ? nullptr : *found;
}

// With four slots, animals have parts 1 to 4 and the others 5 to 8: slot 2 is part 3 or part 7.
int EquipmentPage::PartOf(int slot) const { return slot + 1 + (ForAnimal() ? 0 : GoodRules::kPartsPerUnit); }

void EquipmentPage::Initialize()
{
    _slots = Ui("Animal_Equip/EquipList").GetNode().GetOrAdd<EquipSlots>();
    Ui("BT_Carry").Click([this] { OnOneKeyButtonWearClick(); });
    Ui("BT_UpgradeAll").Click([this] { OnOneKeyButtonStrongClick(); });
    Ui("BT_TotalValue").Click([this] { OnEquipAttrShowClick(); });
    Ui("BT_ValueDetail").Click([this] { Room().Detail().ShowUnitAttrList(); });
    Ui("BT_Unload").Click([this] { OnOneKeyButtonOffClick(); });
}

void EquipmentPage::OnOpenEquip()
{
    // Both lists belong to the unit shown before. An old `_replaceEquipList` would make the gem
    // methods compare its pieces with those of the new unit.
    _equipLockChangeList.Clear();
    _replaceEquipList.clear();
    washesForMoney = true;
    Show();
}

void EquipmentPage::OnShow()
{
    RefreshOn({ EID_PlayerBaseDataChanged });
    Listen(EID_UpdateGoodData, EventCallBack::Of<&EquipmentPage::EventUpEquipAttr>(this));
    Listen(EID_EquipWearUpdate, EventCallBack::Of<&EquipmentPage::EventUpEquipRedPoint>(this));
    Listen(EID_EquipBreak, EventCallBack::Of<&EquipmentPage::EventRefreshEquipBreak>(this));
    // Goes straight to the slots, which play the tween themselves, and relies on Initialize having
    // set `_slots`.
    Listen(EID_EquipStrongUid, EventCallBack::Of<&EquipSlots::EventRefreshStrongTween>(&*_slots));
}

void EquipmentPage::OnOpen()
{
    // Hides what an earlier visit may have left open. `Cast` matters most, as Refresh takes its
    // being shown to mean that one piece is worked on.
    for (const std::string_view over : { "Cast", "Equipment_Detail", "Equipment_Choose", "General_Attributes",
             "Fr_OkayCancel", "FR_Break", "Gem_Choose", "GemCombinationExplain", "Tips_GemMake" }) {
        Ui().Optional(over).Hide();
    }
    Ui("Total").Show();
}

/// The plans carry what the units wear: others meet a new wash or gem at once.
void EquipmentPage::EventUpEquipAttr()
{
    Room().SendFormation();
    Refresh();
}

void EquipmentPage::EventUpEquipRedPoint()
{
    Room().Detail().Redraw();
    Refresh();
}

void EquipmentPage::EquipUIExchange(const Ptr<GoodData>& piece)
{
    constexpr int kWhetstones = 10; // on the currency bar
    Ui("Total").Show(!piece);
    Room().Detail().ShowArrows(!piece);
    if (piece) {
        // The frame sets the currency bar by its tab, so this branch leaves the bar alone. The way
        // back has to set it to whetstones again, since the wash tab shows another currency.
        Kit::PageOf<EvolvementFrame>(Ui(), "Cast").RefreshEquipEvolvement(piece);
        return;
    }
    Ui("Cast").Hide();
    Room().Wealth().SetShowState(kWhetstones);
    RefreshEquipTotal();
}

void EquipmentPage::Refresh()
{
    if (Ui("Cast").Shown()) {
        Ui("Cast").Get<EvolvementFrame>()->Refresh();
    } else {
        RefreshEquipTotal();
    }
}

void EquipmentPage::RefreshEquipTotal()
{
    ShowEquipLeftUI();
    ShowEquipPower();
    _slots->ShowEquipRightUI();
}

void EquipmentPage::ShowEquipLeftUI()
{
    constexpr int kLevelOf = 530461;
    const RoomUnit unit = Unit();
    const GoodList worn = Worn();
    const View left = Ui("FR_LeftInfo");
    RoomLook::ShowPicture(left["SP_Item"], unit);
    Kit::ShowUnitStars(left["parent"], unit.Star());
    left["LB_Name"].Text(unit.Name());
    left["LB_Level"].Text(Kit::Words(kLevelOf, unit.Level(), unit.MaxLevel()));
    // The same test as for the red points of the slots, so the button has its dot whenever one of
    // them has.
    const bool hasBetter = std::ranges::any_of(std::views::iota(0, GoodRules::kPartsPerUnit),
        [&](int slot) { return CheckEquipWearRedPoint(PartOf(slot), worn); });
    left["BT_Carry"].Picture(hasBetter ? "ui-btn" : "ui-btn-grey").Dot(hasBetter);
    const std::string_view face = worn.empty() ? "ui-btn-grey" : "ui-btn-teal"; // of what needs worn pieces
    left["BT_Unload"].Picture(face);
    left["BT_UpgradeAll"]
        .Show(Util::IsUnlockFunction(UnLockType::OneKeyStrong))
        .Picture(face)
        .Dot(std::ranges::any_of(worn, CheckEquipStrongRedPoint));
}

// The share of the unit's power that comes from its equipment: 5000 in all and 4200 undressed
// shows 800.
void EquipmentPage::ShowEquipPower() { Ui("FR_Power/LB_Des").Number(Unit().Power() - Unit().PowerUndressed()); }

void EquipmentPage::OnEquipAttrShowClick()
{
    Kit::PageOf<TotalAttributes>(Ui(), "General_Attributes").OnEquipAttrShowPress(Worn());
}

void EquipmentPage::OnTotalItemClick(int part)
{
    if (const Ptr<GoodData> piece = GetSelectEquipData(part)) {
        ShowEquipItem(piece);
    } else {
        ShowEquipList(part);
    }
}

void EquipmentPage::ShowEquipItem(const Ptr<GoodData>& piece)
{
    const View tip = Ui("Equipment_Detail");
    Kit::Pop(tip);
    EquipLook::ShowCard(tip, piece, Worn(), EquipLook::GetColorStrByPercent);
    tip["SP_Close"].Click([tip] { tip.Hide(); });
    tip["BT_Off"].Click([this, tip, piece] {
        tip.Hide();
        // Worn() is read at the tap, not when the card opens, so a change in between isn't undone.
        SendEquipUpdate(GoodRules::UidsWith(Worn(), piece->part()));
    });
    tip["BT_Exchange"].Click([this, tip, piece] {
        tip.Hide();
        ShowEquipList(piece->part());
    });
    tip["BT_Strength"].Click([this, tip, piece] {
        tip.Hide();
        EquipUIExchange(piece);
    });
}

void EquipmentPage::ShowEquipList(int part)
{
    const Ptr<GoodData> worn = GetSelectEquipData(part);
    GoodList offered = PlayerBag::Instance().goodList;
    // Works on a copy of the bag. What stays is the piece worn here and the pieces of the same
    // part that no unit wears; one worn by another unit isn't offered.
    std::erase_if(
        offered, [&](const auto& good) { return good != worn && (good->unitTypeId > 0 || good->part() != part); });
    const View chooser = Ui("Equipment_Choose");
    Kit::Pop(chooser);
    Kit::FillLong(chooser["ScrollView"], offered, [this, worn](View row, const Ptr<GoodData>& piece) {
        row.GetNode().SetName(ToText(piece->uid));
        ShowPieceOnOffer(row, piece, worn);
        row["BT_Choose"].Show(piece != worn).Click([this, piece] { OnEquipSelectButtonClick(piece); });
    });
    Kit::ScrollTo(chooser["ScrollView"]);
    // The piece for the guide is looked up in the grid, so the list has to be filled first.
    if (Util::IsGuiding()) {
        NewbeeGuide::Instance().equipCanWear = RoomGuide::NewBeeCanWearEquipChoose(chooser["grid"]).Get();
    }
}

void EquipmentPage::OnEquipSelectButtonClick(const Ptr<GoodData>& piece)
{
    SkipWearLesson();
    Ui("Equipment_Choose").Hide();
    SendEquipUpdate(GoodRules::UidsWith(Worn(), piece->part(), piece));
}

void EquipmentPage::OnOneKeyButtonOffClick()
{
    // An empty list takes everything off, since the server is told all that is to be worn.
    Worn().empty() ? Kit::Say(Kit::Words("还没有穿装备")) : SendEquipUpdate({});
}

void EquipmentPage::OnOneKeyButtonWearClick()
{
    SkipWearLesson();
    const GoodList worn = Worn();
    std::vector<std::string> uids;
    bool changes = false;
    // The request names the whole set, so a part without a better piece has to name the one
    // already worn, or it would be taken off.
    for (int slot = 0; slot < GoodRules::kPartsPerUnit; ++slot) {
        const Ptr<GoodData> better = BetterPiece(PartOf(slot), worn);
        changes |= better != nullptr;
        if (const Ptr<GoodData> piece = better ? better : GoodRules::GetEquipByPart(worn, PartOf(slot))) {
            uids.push_back(ToText(piece->uid));
        }
    }
    if (!changes) {
        Kit::Say(Kit::Words("背包里没有更好的装备"));
    }
    SendEquipUpdate(uids);
}

void EquipmentPage::SendEquipUpdate(const std::vector<std::string>& uids)
{
    constexpr int kWearSound = 167, kWearHint = 500000;
    const Callback<> onWorn(this, [this, oldPower = PlayerPower::Instance().GetPlayerPower()] {
        AudioManager::Instance().play(kWearSound);
        ShowPowerChange(PowerChangeType::EquipChange, oldPower);
        NewBeeFingerManager::Instance().CloseFingerTrigger(kWearHint);
    });
    const bool sent = Send([&] {
        // Noted just before the request, because the answer changes what Worn() gives and the gem
        // methods need the old pieces.
        _replaceEquipList = Worn();
        NetManager::RequestUpdataEquipList(Unit().typeId, Text::Join(uids, ","), ForAnimal(), [onWorn] { onWorn(); });
    });
    if (sent && !_equipLockChangeList.Empty()) {
        std::string lockStr;
        // The exchange empties the record, so each entry goes out once; when nothing was sent, it
        // waits for the next change. Uid 71 with flags 1 and 0 becomes "71;1,0%".
        for (const auto& [uid, flags] : std::exchange(_equipLockChangeList, {})) {
            lockStr += Format("{0};{1}%", uid, flags);
        }
        NetManager::RequestUpDateEquipLock(lockStr);
    }
}

void EquipmentPage::RecordLockInfo(const GoodData& piece)
{
    // One flag for each extra property, in their order: locked, free, locked gives "1,0,1". A
    // later record for the same uid replaces the earlier one.
    std::vector<std::string> flags;
    for (const PropertyData& extra : piece.baseProperty) {
        flags.emplace_back(extra.isLock ? "1" : "0");
    }
    _equipLockChangeList[piece.uid] = Text::Join(flags, ",");
}

void EquipmentPage::ShowPowerChange(PowerChangeType type, int oldPower)
{
    // After strengthening the plans go out with the news of the piece.
    PlayerUnits::Instance().SendFormationToServer(type != PowerChangeType::EquipStrong);
    Room().UnitsChanged(type, oldPower);
    // Only a gain from strengthening or breaking is reported: from 5000 to 5200 it sends 5200 and
    // 200. A loss, an equal power or a change of pieces sends nothing here.
    if (const int power = PlayerPower::Instance().GetPlayerPower();
        power > oldPower && type != PowerChangeType::EquipChange) {
        NetManager::RequestEquipPowerAdd(power, power - oldPower);
    }
}
