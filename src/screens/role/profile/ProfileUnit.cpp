/*
 * Shows one unit of a profile's formation, either an animal or a board, on three tabbed pages for
 * its figures, equipment and badges. RefreshUnitDetail stores the unit and its kind, opens the
 * page and picks the first tab. Refresh fills all three pages at once, so the tabs merely switch
 * which is visible. Equipment and badges are worked out from the unit's worn goods and the
 * profile's data, with the helpers above the class turning them into lines and cells.
 */
#include "screens/role/profile/ProfileUnit.h"

#include "engine/widget/Sprite.h"
#include "features/collections/BadgeManager.h"
#include "features/social/PlayerDisplayInfo.h"
#include "screens/collections/badges/BadgeLook.h"
#include "screens/role/RoleLook.h"
#include "screens/room/RoomLook.h"
#include "screens/room/unit/UnitStats.h"
#include "settings/EquipmentSettings.h"
#include "tables/collections/BadgeTables.h"
#include "tables/room/EquipmentTables.h"
#include "tables/shops/ShopTables.h"
#include "ui/kit/Kit.h"
#include "util/goods/ItemLook.h"
#include "util/room/AttributeDefines.h"
#include "util/room/DataUtil.h"
#include "util/room/UnitPower.h"

namespace {

// Parts are numbered from 1: an animal wears 1 to 4, a board 5 to 8.
constexpr int kEquipParts = 4;
// A card's name and the id of the attribute it shows.
constexpr std::pair<std::string_view, int> kBadgeValues[]
    = { { "LB_AnimalAttack", 14 }, { "LB_AnimalHP", 11 }, { "LB_BranchDefense", 12 }, { "LB_BranchHP", 13 } };
// In the order of `UnitStats::Of`.
constexpr std::string_view kAnimalFigures[]
    = { "FR_Rope_Damage", "FR_Stick_Damage", "FR_Animal_Damage", "FR_Animal_HP" };
constexpr std::string_view kBoardFigures[] = { "FR_Rope_HP", "FR_Stick_HP" };

/// What so many pieces of a suit bring.
struct EquipSuitInfo {
    int count = 0;
    // A table row that isn't owned here.
    const DataEquipSuit* data = nullptr;
};

// Gives empty text for an attribute the table doesn't know.
std::string OwnBonus(int attribute, float value)
{
    const auto row = TableAttribute::Instance()[attribute];
    return row ? Kit::Words(row->name) + " " + RoleLook::BonusValue(attribute, value, {}) : std::string();
}

// Fills one place for equipment, worn or empty. The part number starts at 1 and the name array at
// 0, hence the subtraction. A piece whose table row is missing is shown as an empty place.
void ShowWornPiece(View cell, const GoodList& worn, int part)
{
    const auto found = std::ranges::find_if(worn, [=](const Ptr<GoodData>& piece) { return piece->part() == part; });
    const auto row = found == worn.end() ? nullptr : (*found)->Equipment();
    cell["LB_Position"].Text(Kit::Words(GameDefines::EquipPartNameArr[static_cast<size_t>(part - 1)]));
    cell["EquipNull"].Show(!row);
    if (!cell["EquipFull"].Show(row != nullptr).Shown()) {
        return;
    }
    // Valid because a missing piece has no row and has already returned.
    const GoodData& piece = **found;
    AttributeDic main;
    DataUtil::GetEquipMainAttrDic(piece, main);
    const int attribute = row->main_Base.empty() ? 0 : row->main_Base.front();
    Kit::ShowIcon(cell["FR_Item"], row->icon, row->quality);
    cell["EquipStrongLevel"].Text(piece.strongLevel > 0 ? Kit::Words("强化 {0}", piece.strongLevel) : "");
    cell["LB_Name"].Text(Kit::Words(row->name)).Tint(Util::GetQualityColor(row->quality));
    cell["LB_Break"].Show(piece.breakLevel > 0).Text(Format("+{0}", piece.breakLevel));
    // The first main attribute is the one shown; a value of zero or less leaves the label blank.
    cell["LB_Power"].Text(main.Get(attribute) > 0 ? OwnBonus(attribute, main.Get(attribute)) : "");
}

/// A line for two pieces of a suit, and one for each further piece that brings something.
std::vector<EquipSuitInfo> GetEquipSuitInfoList(const GoodList& worn)
{
    std::vector<int> seen;
    std::vector<EquipSuitInfo> lines;
    for (const Ptr<GoodData>& piece : worn) {
        // Each suit is handled at its first piece and skipped at the others. For pieces of suits
        // A, A, B, A, suit A is tried with counts 2 and 3, while B has one piece and yields no
        // line.
        const auto suit = TableEquipSuit::Instance()[piece->suitId()];
        if (!suit || std::ranges::count(seen, piece->suitId()) > 0) {
            continue;
        }
        seen.push_back(piece->suitId());
        for (int count = 2; count <= std::ssize(DataUtil::GetSuitIdList(worn, *suit)); ++count) {
            // The step must name this very count, so one meant for another count adds no line.
            // Requiring more than two numbers lets ShowEquipSuit read the attribute and its value
            // without checking.
            if (const Floats& step = TableEquipSuit::GetFloatListByCount(*suit, count);
                step.size() > 2 && ToInt(step[0]) == count) {
                lines.push_back({ count, &*suit });
            }
        }
    }
    return lines;
}

void ShowEquipSuit(View line, const EquipSuitInfo& suit)
{
    constexpr int kQualityDigit = 100;
    const Floats& step = TableEquipSuit::GetFloatListByCount(*suit.data, suit.count);
    // The quality is the suit's id without its last two digits: 412 gives 4.
    line["LB_Title"]
        .Text(Format("{0}({1})", Kit::Words(suit.data->name), suit.count))
        .Tint(Util::GetQualityColor(static_cast<int>(suit.data->id) / kQualityDigit));
    line["LB_GroupValue"].Text(OwnBonus(ToInt(step[1]), step[2]));
}

// Names and lines are paired by position, so the name arrays must keep the order of the figures.
// The shorter of the two sets the limit.
void ShowFigures(View block, std::span<const std::string_view> names, const std::vector<UnitStats::Line>& lines)
{
    for (size_t i = 0; i < std::min(names.size(), lines.size()); ++i) {
        const View card = block[names[i]];
        card["LB_Title"].Text(lines[i].name);
        card["LB_Value"].Number(lines[i].value);
        card["SP_Value"].Get<Sprite>()->SetFillAmount(lines[i].bar);
    }
}

}

void ProfileUnit::Initialize()
{
    Tabs& tabs = Tabs::On(Ui("FR_Button"));
    tabs.Add(Ui("BT_Value"), [this] { ShowUnitSelect("FR_Information"); });
    tabs.Add(Ui("BT_Equip"), [this] { ShowUnitSelect("FR_Equip"); });
    tabs.Add(Ui("BT_Runes"), [this] { ShowUnitSelect("FR_Runes"); });
}

void ProfileUnit::RefreshUnitDetail(Ptr<NewUnitData> unit, bool isAnimal)
{
    // Both fields are set before opening, because Refresh dereferences the unit without a check.
    _selectUnitDetailData = std::move(unit);
    _selectUnitDetailActor = isAnimal;
    Open();
    // Going back to the first tab also leaves the badge page, whose button is hidden for boards.
    Tabs::On(Ui("FR_Button")).Select(0);
}

void ProfileUnit::ShowUnitSelect(std::string_view page)
{
    for (const std::string_view each : { "FR_Information", "FR_Equip", "FR_Runes" }) {
        Ui(each).Show(each == page);
    }
}

void ProfileUnit::Refresh()
{
    const NewUnitData& unit = *_selectUnitDetailData;
    // Carries just these two sets of bonuses into the power calculation, leaving the rest of the
    // formation at its defaults. Badge power is added separately, and for boards it is 0.
    FormationData bonuses;
    bonuses.friendAttributeDic = Formation().friendAttributeDic;
    bonuses.abilityUnitLevelDic = Formation().abilityUnitLevelDic;
    const int badgePower = _selectUnitDetailActor ? GetAttributeInfo().GetPower(Formation()) : 0;
    Kit::ShowUnit(Ui("FR_Animal"),
        { .typeId = unit.typeId, .isAnimal = _selectUnitDetailActor, .level = unit.level, .star = unit.star });
    Ui("FR_Animal/FR_UnitLevel").Text(Kit::Words("{0}级", unit.level));
    Ui("LB_Title").Text(RoomUnit { unit.typeId, _selectUnitDetailActor }.Name());
    Ui("FR_Power/LB_Num").Number(Util::GetObjPower_Int(unit, _selectUnitDetailActor, false, bonuses) + badgePower);
    Ui("BT_Runes").Show(_selectUnitDetailActor);
    ShowUnitDetailAttr();
    ShowUnitDetailEquip();
    ShowUnitDetailBadge();
}

// Collects what the unit gains from equipment and from the two per-unit bonus sets, then lets
// UnitStats work out the figures. The first and second extras mean attack and body for an animal,
// but rope and stick for a board; the skill text uses the same two values.
void ProfileUnit::ShowUnitDetailAttr()
{
    using namespace AttributeDefines;
    const NewUnitData& unit = *_selectUnitDetailData;
    const RoomUnit kind { unit.typeId, _selectUnitDetailActor };
    const auto total = [&](int id) { return DataUtil::GetAttrValueByAttrId(*unit.equipList, id, Formation(), 0); };
    UnitStats::Extras extras { .first = total(kind.isAnimal ? AnimalAtk : RopeSta),
        .second = total(kind.isAnimal ? AnimalBody : StickSta) };
    const auto shop = kind.ShopRow();
    for (const UnitAttributeDic* byUnit : { &Formation().friendAttributeDic, &Formation().abilityUnitLevelDic }) {
        AddAttributes(extras.shares, byUnit->Get(kind.Row().itemId));
    }
    const auto figures = UnitStats::Of(kind, unit.level, unit.star, extras);
    Ui(kind.isAnimal ? "FR_Intro_Branch" : "FR_Intro_Animal").Hide();
    if (kind.isAnimal) {
        ShowFigures(Ui("FR_Intro_Animal").Show(), kAnimalFigures, figures);
    } else {
        ShowFigures(Ui("FR_Intro_Branch").Show(), kBoardFigures, figures);
    }

    const std::string special = shop ? Kit::Words(shop->details1_id) : std::string();
    // The table may hold the word "null" for no skill. A missing shop row gives empty text, so the
    // row is not dereferenced below unless it exists.
    if (const View skill = Ui("FR_Special").Show(!special.empty() && special != "null"); skill.Shown()) {
        skill["LB_SkillName"].Text(special);
        skill["LB_SkillDes"].Text(
            TableShopItem::Getdetails2Str(*shop, unit.level, unit.star, extras.first, extras.second));
    }
    if (Ui("FR_StarSkill").Show(kind.IsHero()).Shown()) {
        RoomLook::ShowHeroSkill(Ui("FR_StarSkill"), kind, unit.star);
    }
}

void ProfileUnit::ShowUnitDetailEquip()
{
    const GoodList& worn = *_selectUnitDetailData->equipList;
    // For a board the first part is 5, so the cell at index 2 shows part 7.
    const int firstPart = _selectUnitDetailActor ? 1 : kEquipParts + 1;
    Kit::FillRows(Ui("FR_Equip")["Grid"], kEquipParts,
        [&](View cell, int index) { ShowWornPiece(cell, worn, firstPart + index); });
    Kit::Fill(Ui("EquipGroupList"), GetEquipSuitInfoList(worn),
        [](View line, const EquipSuitInfo& suit) { ShowEquipSuit(line, suit); });
}

// Gathers the badges that count for this unit from all those of the player. A board passes type 0
// in place of an animal's id.
BadgeAttributeBundleInfo ProfileUnit::GetAttributeInfo() const
{
    NewActorData animal;
    animal.typeId = _selectUnitDetailActor ? _selectUnitDetailData->typeId : 0;
    return BadgeManager::GetAttributeInfo(animal, Info().Badges, Info().WornBadges);
}

void ProfileUnit::ShowUnitDetailBadge()
{
    const BadgeAttributeBundleInfo bundle = GetAttributeInfo();
    Kit::FillRows(Ui("FR_Runes")["Grid"], Badge::kTypes, [&](View slot, int index) {
        // Badge types start at 1 and slots at 0, so slot 0 looks for type 1. A slot without a
        // badge shows that type's picture instead.
        const auto worn = std::ranges::find_if(
            bundle.Badges, [=](const Ptr<Badge>& badge) { return badge->Data().Type == index + 1; });
        slot["SP_RuneIcon"].Show(worn == bundle.Badges.end()).Picture(Format("badge-{0}-5", index + 1));
        if (slot["FR_Badge"].Show(worn != bundle.Badges.end()).Shown()) {
            BadgeLook::SetBadgeItem(slot["FR_Badge"], **worn);
        }
    });
    bool any = false;
    for (const auto& [name, id] : kBadgeValues) {
        const auto attribute = TableAttribute::Instance()[id];
        // A card appears for a known attribute with a value above zero; if none does, the "none"
        // label is shown. One decimal is kept, so 12.34 reads +12.3.
        if (const View card = Ui(name).Show(attribute && bundle.Attributes.Get(id) > 0); card.Shown()) {
            card["LB_Name"].Text(Kit::Words(attribute->name));
            card["LB_Value"].Text(Format("+{0:F1}", bundle.Attributes.Get(id)));
            any = true;
        }
    }
    Ui("LB_None").Show(!any);
    Kit::Fill(Ui("SuitGrid"), bundle.Suits(), [](View card, const BadgeSuitInfo& suit) {
        card["SP_Suit"].Picture(TableBadgeSeries::Instance().GetData(suit.suitId)->icon);
        card["LB_SuitNum"].Text(BadgeLook::SuitTitle(suit)).Tint(Util::GetQualityColor(suit.quality));
    });
}
