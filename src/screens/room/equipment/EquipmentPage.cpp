#include "screens/room/equipment/EquipmentPage.h"

#include "core/EventManager.h"
#include "core/player/FormationData.h"
#include "core/player/PlayerData.h"
#include "core/player/RolePowerChangeManager.h"
#include "core/player/UnitData.h"
#include "features/UnLockType.h"
#include "features/items/GoodRules.h"
#include "net/NetManager.h"
#include "screens/items/tip/EquipLook.h"
#include "screens/items/tip/PackItem.h"
#include "screens/room/RoomGuide.h"
#include "screens/room/UI_MyroomNew.h"
#include "screens/room/equipment/EquipSlots.h"
#include "screens/room/equipment/EvolvementFrame.h"
#include "screens/room/equipment/StrongCost.h"
#include "services/AudioManager.h"
#include "tables/room/EquipmentTables.h"
#include "tutorial/NewBeeFingerManager.h"
#include "tutorial/NewbeeGuide.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/PlayerWealthBarWidget.h"
#include "util/Shortcuts.h"
#include "util/goods/Items.h"
#include "util/room/DataUtil.h"
#include "util/room/UnitPower.h"

namespace {

/// The first free piece of the bag, which keeps the strongest first, if it would be better than what is worn.
Ptr<GoodData> BetterPiece(int part, const GoodList& wearList)
{
    const PlayerData& player = PlayerData::Instance();
    const auto free = std::ranges::find_if(
        player.goodList, [=](const Ptr<GoodData>& good) { return good->unitTypeId < 1 && good->part() == part; });
    if (free == player.goodList.end()) {
        return nullptr;
    }
    const Ptr<GoodData> worn = GoodRules::GetEquipByPart(wearList, part);
    if (!worn) {
        return *free;
    }
    GoodData inItsPlace = **free;
    inItsPlace.strongLevel = std::max(inItsPlace.strongLevel, worn->strongLevel);
    return DataUtil::GetIntEquipPower(inItsPlace, true) > worn->score ? *free : nullptr;
}

void SkipWearLesson()
{
    constexpr int kWearLesson = 4400;
    if (!PlayerData::Instance().isNewbeeFinished(kWearLesson)) {
        NetManager::Instance().RequestCancelNeeBee(kWearLesson);
    }
}

void ShowPieceOnOffer(View row, const Ptr<GoodData>& piece, const Ptr<GoodData>& worn)
{
    PackItem::Refresh(row["Equip"], piece);
    row["LB_Name"].Text(EquipLook::Name(*piece));
    row["LB_Score"].Number(DataUtil::GetIntEquipPower(*piece, true));
    row["FR_EquipedTag"].Show(piece == worn);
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
    return PlayerData::Instance().CanStrongEquip(equip);
}

bool EquipmentPage::ForAnimal() const { return Unit().isAnimal; }

GoodList EquipmentPage::Worn() const
{
    const Ptr<NewUnitData> owned = Unit().Owned();
    return owned ? *owned->equipList : GoodList();
}

int EquipmentPage::PartOf(int slot) const { return slot + 1 + (ForAnimal() ? 0 : GoodRules::kPartsPerUnit); }

void EquipmentPage::Initialize()
{
    _slots = Ui("Animal_Equip/EquipList").GetNode().GetOrAdd<EquipSlots>();
    Ui("BT_Carry").Click([this] { OnOneKeyButtonWearClick(); });
    Ui("BT_UpgradeAll").Click([this] { OnOneKeyButtonStrongClick(); });
    Ui("BT_TotalValue").Click([this] { ShowTotalAttributes(); });
    Ui("BT_Unload").Click([this] {
        if (!Worn().empty()) {
            SendEquipUpdate({});
        }
    });
}

void EquipmentPage::OnShow()
{
    _equipLockChangeList.clear();
    RefreshOn({ EID_UpdateGoodData, EID_EquipWearUpdate, EID_PlayerBaseDataChanged });
    Listen(EID_EquipBreak, EventCallBack::Of<&EquipmentPage::EventRefreshEquipBreak>(this));
    Listen(EID_EquipStrongUid, EventCallBack::Of<&EquipSlots::EventRefreshStrongTween>(&*_slots));
}

void EquipmentPage::OnHide()
{
    for (const std::string_view over : { "Cast", "Equipment_Detail", "Equipment_Choose", "General_Attributes",
             "Fr_OkayCancel", "Gem_Choose", "GemCombinationExplain", "Tips_GemMake" }) {
        Ui().Optional(over).Hide();
    }
    Ui("Total").Show();
}

void EquipmentPage::ShowTotal()
{
    constexpr int kWhetstones = 10; // on the currency bar
    Ui("Cast").Hide();
    Ui("Total").Show();
    Room().Wealth().SetShowState(kWhetstones);
    Refresh();
}

void EquipmentPage::Refresh()
{
    if (Ui("Cast").Shown()) {
        Ui("Cast").Get<EvolvementFrame>()->Refresh();
    } else {
        ShowEquipLeftUI();
        _slots->Draw();
    }
}

void EquipmentPage::ShowEquipLeftUI()
{
    constexpr int kLevelOf = 530461;
    const RoomUnit unit = Unit();
    const GoodList worn = Worn();
    const View left = Ui("FR_LeftInfo");
    Kit::ShowUnit(left["SP_Item"], { unit.typeId, unit.isAnimal, 0, unit.Star() });
    left["LB_Name"].Text(unit.Name());
    left["LB_Level"].Text(Kit::Words(kLevelOf, unit.Level(), unit.MaxLevel()));
    left["LB_Des"].Text(Format("+{0}", EquipPower()));
    left["BT_Carry"].Dot(std::ranges::any_of(std::views::iota(0, GoodRules::kPartsPerUnit),
        [&](int slot) { return CheckEquipWearRedPoint(PartOf(slot), worn); }));
    left["BT_UpgradeAll"]
        .Show(Util::IsUnlockFunction(UnLockType::OneKeyStrong))
        .Dot(std::ranges::any_of(worn, CheckEquipStrongRedPoint));
}

int EquipmentPage::EquipPower() const
{
    const RoomUnit unit = Unit();
    FormationData bonuses;
    bonuses.friendAttributeDic = PlayerData::Instance().friendAttributeDic;
    bonuses.abilityUnitLevelDic = PlayerData::Instance().abilityLevelTotalDic;
    NewUnitData bare;
    bare.typeId = unit.typeId;
    bare.level = unit.Level();
    bare.star = unit.Star();
    return unit.Power() - Util::GetObjPower_Int(bare, unit.isAnimal, false, bonuses);
}

void EquipmentPage::ShowTotalAttributes()
{
    constexpr int kFraction = 99; // a `relevanceId`
    std::vector<std::pair<int, float>> totals;
    for (const auto& [id, value] : DataUtil::GetAllAttributeDic(Worn())) {
        totals.emplace_back(id, value);
    }
    const View panel = Ui("General_Attributes");
    Kit::Pop(panel);
    panel["LB_Info"].Text("");
    Kit::Fill(panel["ScrollView"], totals, [panel](View row, const std::pair<int, float>& total) {
        const auto attribute = TableAttribute::Instance().GetData(total.first);
        const bool percent = attribute && attribute->relevanceId == kFraction;
        Kit::ShowAttribute(row, EquipLook::AttributeName(total.first),
            percent ? Format("{0}%", total.second * 100) : Format("{0}", total.second));
        row.Click([panel, about = attribute ? attribute->attrDes : ""] { panel["LB_Info"].Text(Kit::Words(about)); });
    });
}

void EquipmentPage::OnTotalItemClick(int part)
{
    if (const Ptr<GoodData> piece = GoodRules::GetEquipByPart(Worn(), part)) {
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
        SendEquipUpdate(GoodRules::UidsWith(Worn(), piece->part()));
    });
    tip["BT_Exchange"].Click([this, tip, piece] {
        tip.Hide();
        ShowEquipList(piece->part());
    });
    tip["BT_Strength"].Click([this, tip, piece] {
        tip.Hide();
        Ui("Total").Hide();
        Kit::PageOf<EvolvementFrame>(Ui(), "Cast").Open(piece);
    });
}

void EquipmentPage::ShowEquipList(int part)
{
    const Ptr<GoodData> worn = GoodRules::GetEquipByPart(Worn(), part);
    GoodList offered = PlayerData::Instance().goodList;
    std::erase_if(
        offered, [&](const auto& good) { return good != worn && (good->unitTypeId > 0 || good->part() != part); });
    const View chooser = Ui("Equipment_Choose");
    Kit::Pop(chooser);
    Kit::Fill(chooser["ScrollView"], offered, [this, chooser, worn, part](View row, const Ptr<GoodData>& piece) {
        row.GetNode().SetName(ToText(piece->uid));
        ShowPieceOnOffer(row, piece, worn);
        row["BT_Choose"].Show(piece != worn).Click([this, chooser, piece, part] {
            SkipWearLesson();
            chooser.Hide();
            SendEquipUpdate(GoodRules::UidsWith(Worn(), part, piece));
        });
    });
    Kit::ScrollTo(chooser["ScrollView"]);
    if (Util::IsGuiding()) {
        NewbeeGuide::Instance().equipCanWear = RoomGuide::NewBeeCanWearEquipChoose(chooser["grid"]).Get();
    }
}

void EquipmentPage::OnOneKeyButtonWearClick()
{
    SkipWearLesson();
    const GoodList worn = Worn();
    std::vector<std::string> uids;
    for (int slot = 0; slot < GoodRules::kPartsPerUnit; ++slot) {
        const Ptr<GoodData> better = BetterPiece(PartOf(slot), worn);
        if (const Ptr<GoodData> piece = better ? better : GoodRules::GetEquipByPart(worn, PartOf(slot))) {
            uids.push_back(ToText(piece->uid));
        }
    }
    SendEquipUpdate(uids);
}

void EquipmentPage::SendEquipUpdate(const std::vector<std::string>& uids)
{
    constexpr int kWearSound = 167, kWearHint = 500000;
    const Callback<> onWorn(this, [this, oldPower = PlayerData::Instance().GetPlayerPower()] {
        AudioManager::Instance().play(kWearSound);
        ShowPowerChange(PowerChangeType::EquipChange, oldPower);
        NewBeeFingerManager::Instance().CloseFingerTrigger(kWearHint);
    });
    const bool sent = Send([&] {
        NetManager::Instance().RequestUpdataEquipList(
            Unit().typeId, Text::Join(uids, ","), ForAnimal(), [onWorn] { onWorn(); });
    });
    if (sent && !_equipLockChangeList.empty()) {
        std::string lockStr;
        for (const auto& [uid, flags] : std::exchange(_equipLockChangeList, {})) {
            lockStr += Format("{0};{1}%", uid, flags);
        }
        NetManager::Instance().RequestUpDateEquipLock(lockStr);
    }
}

void EquipmentPage::RecordLockInfo(const GoodData& piece)
{
    std::vector<std::string> flags;
    for (const PropertyData& extra : piece.baseProperty) {
        flags.emplace_back(extra.isLock ? "1" : "0");
    }
    _equipLockChangeList[piece.uid] = Text::Join(flags, ",");
}

void EquipmentPage::ShowPowerChange(PowerChangeType type, int oldPower)
{
    PlayerData& player = PlayerData::Instance();
    player.SendFormationToServer(true);
    Room().UnitsChanged(type, oldPower);
    if (const int power = player.GetPlayerPower(); power > oldPower && type != PowerChangeType::EquipChange) {
        NetManager::Instance().RequestEquipPowerAdd(power, power - oldPower);
    }
}
