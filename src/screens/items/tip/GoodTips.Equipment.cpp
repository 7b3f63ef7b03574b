/*
 * Shows a piece of equipment in the tip and moves it between units. The card leads to a list of
 * the current formation's units, where a click passes the checks of OnWearOrChangeBtnClick and
 * ends in PutOn. A change goes to the server as the unit's list of worn uids, and the formation is
 * sent after the answer. The methods share tipParam.good, whose part decides between animals and
 * boards and whose unitTypeId leads to the present wearer.
 */
#include "screens/items/tip/GoodTips.h"

#include "core/player/FormationData.h"
#include "core/player/PlayerUnits.h"
#include "core/player/UnitData.h"
#include "features/items/GoodRules.h"
#include "net/requests/UnitRequests.h"
#include "screens/items/tip/EquipLook.h"
#include "screens/items/tip/PackItem.h"
#include "settings/EquipmentSettings.h"
#include "tables/room/UnitTables.h"
#include "ui/kit/Boxes.h"
#include "ui/kit/Lists.h"
#include "ui/kit/Units.h"
#include "util/room/DataUtil.h"

namespace {

// The two tables have rows of different types, hence the generic lambda; a typeId without a row
// gives an empty name.
std::string WearerName(int typeId, bool isAnimal)
{
    const auto name = [](const auto& row) { return row ? Kit::Words(row->name_id) : std::string(); };
    return isAnimal ? name(TableAnimals::Instance().GetData(typeId)) : name(TableBoards::Instance().GetData(typeId));
}

/// Those of the formation that the player owns, by place.
template <class Places, class Owned> std::vector<Ptr<NewUnitData>> WearersOf(const Places& places, const Owned& owned)
{
    // The map sorts by place, so the list doesn't depend on the order in which the formation is
    // walked.
    std::map<int, Ptr<NewUnitData>> byPlace;
    std::set<int> seen;
    for (const auto& [place, unit] : places) {
        // A type that stands at two places is listed once, at the place met first. The listed unit
        // is the player's own record, not the formation's.
        if (owned.Contains(unit->typeId) && seen.insert(unit->typeId).second) {
            byPlace[place] = owned.Get(unit->typeId);
        }
    }
    const auto units = std::views::values(byPlace);
    return { units.begin(), units.end() };
}

void SendWornList(int typeId, bool isAnimal, const std::vector<std::string>& uids, Callback<> then)
{
    // Each uid has a comma before it: "a" and "b" are sent as ",a,b", and a unit left bare sends
    // an empty string.
    const std::string equipStr = uids.empty() ? "" : "," + Text::Join(uids, ",");
    NetManager::RequestUpdataEquipList(typeId, equipStr, isAnimal, [then] {
        PlayerUnits::Instance().SendFormationToServer(true);
        then();
    });
}

}

// Part numbers up to kPartsPerUnit belong to animals, higher ones to boards.
bool GoodTips::ForAnimals() const { return tipParam.good->part() <= GoodRules::kPartsPerUnit; }

Ptr<NewUnitData> GoodTips::Wearer() const
{
    const PlayerUnits& player = PlayerUnits::Instance();
    if (ForAnimals()) {
        return player._newActorDic.Get(tipParam.good->unitTypeId);
    }
    return player._newBoardDic.Get(tipParam.good->unitTypeId);
}

void GoodTips::ShowEquipItem()
{
    constexpr int kWornBy = 450403;
    const View view = Switch("Equipment_Detail");
    const Ptr<NewUnitData> wearer = Wearer();
    EquipLook::ShowCard(
        view, tipParam.good, wearer ? *wearer->equipList : GoodList(), EquipLook::GetBagColorStrByPercent);
    // BtnWear appears while the piece has a wearer, BtnUnwear while it has none.
    view["BtnWear"].Show(wearer != nullptr);
    view["BtnUnwear"].Show(!wearer);
    view["LB_FromAnimal"].Text(wearer ? Kit::Words(kWornBy, WearerName(wearer->typeId, ForAnimals())) : "");
}

void GoodTips::showChooseTip()
{
    constexpr int kForAnimals = 450402, kForBoards = 450408;
    const View view = Switch("FR_ChooseUnit");
    view["LB_Title"].Text(Kit::Words(ForAnimals() ? kForAnimals : kForBoards));
    const PlayerUnits& player = PlayerUnits::Instance();
    std::vector<Ptr<NewUnitData>> units;
    // Without a current formation the list is still filled, with no rows, so none stay from an
    // earlier piece.
    if (const auto formation = player.GetCurrentPlayerFormation()) {
        units = ForAnimals() ? WearersOf(formation->actorsDic, player._newActorDic)
                             : WearersOf(formation->boardsDic, player._newBoardDic);
    }
    Kit::Fill(view["ScrollView"], units, [this](View row, const Ptr<NewUnitData>& unit) { ShowWearer(row, unit); });
}

void GoodTips::ShowWearer(View row, const Ptr<NewUnitData>& unit)
{
    const int part = tipParam.good->part();
    const Ptr<GoodData> worn = GoodRules::GetEquipByPart(*unit->equipList, part);
    const int score = worn ? DataUtil::GetIntEquipPower(*worn, true) : 0;
    const auto choose = [this, unit] { OnWearOrChangeBtnClick(unit); };
    Kit::ShowUnit(row["FR_Unit"], { unit->typeId, ForAnimals(), unit->level, unit->star });
    row["LB_UnitName"].Text(WearerName(unit->typeId, ForAnimals()));
    // An empty place is recommended whatever the score. Otherwise the new piece must be strictly
    // better: 150 over 120 is, 150 over 150 isn't.
    row["SP_Recommend"].Show(unit->IsCanEquip() && (!worn || score < tipParam.good->score));
    PackItem::Refresh(row["FR_Icon"], worn);
    const View bare = row["FR_Null"].Show(!worn), dressed = row["FR_Equip"].Show(worn != nullptr);
    bare["LB_Position"].Text(EquipLook::PartName(part));
    bare["BT_Equip"].Click(choose);
    dressed["LB_Score"].Number(score);
    // Compares the goods themselves, so a second piece of the same item can still be swapped in.
    dressed["FR_Tag"].Show(worn == tipParam.good);
    dressed["BT_Change"].Show(worn != tipParam.good).Click(choose);
}

void GoodTips::OnWearOrChangeBtnClick(const Ptr<NewUnitData>& unit)
{
    constexpr int kTooYoung = 450377, kSwapBetter = 450410;
    const Ptr<GoodData> worn = GoodRules::GetEquipByPart(*unit->equipList, tipParam.good->part());
    // The list offers its buttons for units that can't wear equipment too, so the refusal has to
    // come here.
    if (!unit->IsCanEquip()) {
        Kit::Say(Kit::Words(kTooYoung, GameDefines::equipWearLevel));
    } else if (worn && DataUtil::GetIntEquipPower(*worn, true) >= tipParam.good->score) {
        Kit::Ask(Kit::Words(kSwapBetter), { this, [this, unit] { PutOn(unit); } });
    } else {
        PutOn(unit);
    }
}

/// Only once its wearer has let go of it, so that no piece is ever worn twice.
void GoodTips::PutOn(const Ptr<NewUnitData>& unit)
{
    // Piece and kind are copied, since the tip may show another good by the time this runs. The
    // unit's equipList is read only then, after any earlier removal.
    const Callback<> wear = [unit, piece = tipParam.good, isAnimal = ForAnimals()] {
        SendWornList(unit->typeId, isAnimal, GoodRules::UidsWith(*unit->equipList, piece->part(), piece), {});
    };
    if (Wearer()) {
        ClearTipParamEquip(wear);
    } else {
        _request.Send(wear);
    }
}

// Does nothing without a wearer, and then `then` never runs; PutOn therefore sends by itself for a
// piece that nobody wears.
void GoodTips::ClearTipParamEquip(Callback<> then)
{
    if (const Ptr<NewUnitData> wearer = Wearer()) {
        const auto others = GoodRules::UidsWith(*wearer->equipList, tipParam.good->part());
        _request.Send([&] { SendWornList(wearer->typeId, ForAnimals(), others, then); });
    }
}
