/*
 * Builds the list of collections in a profile and works out how much power each of them adds. Fill
 * has each collection append its sections to _rows, then hands all of them to the list and leaves
 * _rows empty. A section carries no drawn content, only callbacks: one per cell that draws it and
 * sets its click, and others for the buttons in the heading. ShowSection tells the kinds of row
 * apart by what is missing from them, so an absent power or an empty cell list has a meaning here.
 */
#include "screens/role/profile/ProfileCollections.h"

#include "core/player/PropRecords.h"
#include "engine/widget/Sprite.h"
#include "features/BeastInfo.h"
#include "features/collections/BeastManager.h"
#include "features/role/RolePower.h"
#include "features/social/PlayerDisplayInfo.h"
#include "screens/role/RoleLook.h"
#include "screens/role/profile/ProfileDetails.h"
#include "screens/role/profile/ProfileFormation.h"
#include "screens/role/profile/ProfileUnit.h"
#include "tables/battle/WeaponTables.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/FloatGoodsItemInstance.h"
#include "util/goods/ItemLook.h"
#include "util/room/UnitPower.h"

namespace {

// Serves both as the length of a row and as the number of treasures shown before the rest move to
// a list of their own.
constexpr size_t kCellsInSection = 6;

/// A cell has a look for each kind of thing.
View LookOf(View cell, std::string_view look)
{
    // The other looks are hidden as well, so a cell that showed a stone before can take a unit.
    for (const std::string_view each : { "FR_Unit", "FR_Thing", "FR_Stone" }) {
        cell[each].Show(each == look);
    }
    return cell[look];
}

void ShowUnitIn(View cell, const NewUnitData& unit, bool isAnimal)
{
    const View look = LookOf(cell, "FR_Unit");
    Kit::ShowUnit(look, { .typeId = unit.typeId, .isAnimal = isAnimal, .level = unit.level, .star = unit.star });
    look["FR_UnitLevel"].Text(Kit::Words("{0}级", unit.level));
}

void ShowStoneIn(View cell, const PropInfo& stone)
{
    const View look = LookOf(cell, "FR_Stone");
    ProfileDetails::ShowStone(look["FR_Icon"], stone);
    // The row is read only if it exists; without one the name is hidden and the icon is left to
    // ShowStone.
    if (const auto row = TableProps::Instance()[stone.propId]; look["LB_Name"].Show(row != nullptr).Shown()) {
        look["LB_Name"].Text(Kit::Words(row->name)).Tint(Util::GetQualityColor(row->quality));
    }
}

void ShowBookBar(View bar, float percent)
{
    // The value is a percentage and the bar takes a fraction: 45 fills it to 0.45, while the label
    // gets the number undivided.
    bar["SP_Value"].Get<Sprite>()->SetFillAmount(percent / 100);
    bar["LB_Num"].Text(Format("{0}%", percent));
}

}

AttributeDic ProfileCollections::BookBonuses(const FormationData& formation)
{
    AttributeDic bonuses;
    for (const auto& [id, value] : formation.otherAttributeDic) {
        bonuses.Set(id, static_cast<float>(value));
    }
    return bonuses;
}

int ProfileCollections::GetRoomPower(const FormationData& formation)
{
    // Rounds up, so 1200.1 becomes 1201.
    return ToInt(std::ceil(Util::PowerOfUnits(formation)));
}

int ProfileCollections::GetBeastPower(const FormationData& formation)
{
    return RolePower::Share(formation, &FormationData::beastDic);
}

int ProfileCollections::GetTreasurePower(const FormationData& formation)
{
    return RolePower::Share(formation, &FormationData::treasureDic, &FormationData::treasureSkillList);
}

int ProfileCollections::GetPropPower(const FormationData& formation)
{
    return RolePower::Share(formation, &FormationData::propAttributeDic);
}

int ProfileCollections::GetBookPower(const FormationData& formation)
{
    return RolePower::Share(formation, &FormationData::otherAttributeDic);
}

int ProfileCollections::GetBeastPower(
    const FormationData& formation, const std::vector<Ptr<BeastInfo>>& beasts, int typeId)
{
    constexpr int kOnWatch = 2;
    // Adds up the attributes of the beasts of other types, then measures the gain from that sum to
    // the whole beastDic, which leaves the share of the one type. If no beast has typeId, the sum
    // covers the full list.
    AttributeDic others;
    for (const Ptr<BeastInfo>& beast : beasts) {
        if (beast->typeId != typeId) {
            // Only a beast whose status is kOnWatch passes its battleSubId on; for the others 0 is
            // passed.
            const int ward = beast->battleStatus == kOnWatch ? beast->battleSubId : 0;
            AddAttributes(
                others, BeastManager::GetBeastOneAttrValue(beast->typeId, beast->level, beast->star, ward, false));
        }
    }
    return RolePower::Gain(formation, &FormationData::beastDic, others, formation.beastDic);
}

/// More cells than fit go on in rows without a heading.
void ProfileCollections::AddRows(const Section& section)
{
    constexpr size_t kMost = 200; // nobody owns more of a kind, whatever a server tells
    // 14 cells give rows of 6, 6 and 2, and only the first carries the title, power and buttons. A
    // section without cells adds nothing at all, not even its heading.
    for (size_t i = 0; i < std::min(section.cells.size(), kMost); ++i) {
        if (i % kCellsInSection == 0) {
            _rows.push_back(i == 0 ? Section { section.title, section.power, section.more, section.all } : Section());
        }
        _rows.back().cells.push_back(section.cells[i]);
    }
}

void ProfileCollections::Fill(bool fromTop)
{
    // The order of these calls is the order of the sections on the screen.
    RefreshPlayerFormation();
    RefreshPlayerBeast();
    RefreshPlayerTreasure();
    RefreshPlayerProp();
    RefreshPlayerBooks();
    // The exchange empties _rows for the next Fill, which would otherwise append a second copy of
    // every section.
    Kit::Fill(Ui("Sections"), std::exchange(_rows, {}),
        [this](View row, const Section& section) { ShowSection(row, section); });
    if (fromTop) {
        Kit::ScrollTo(Ui("Sections"));
    }
}

void ProfileCollections::ShowSection(View row, const Section& section)
{
    row["LB_Title"].Text(Kit::Words(section.title));
    // Boards and rows that continue a section have no power, and so show neither a number nor the
    // button for more.
    row["FR_Power"].Show(section.power.has_value())["LB_PowerNum"].Number(section.power.value_or(0));
    row["BT_More"].Show(section.power.has_value()).Click(section.more);
    row["BT_All"].Show(static_cast<bool>(section.all)).Click(section.all);
    Kit::Fill(row["Grid"], section.cells, [](View cell, const Callback<View>& fill) { fill(cell); });
    // No cells means the books: AddRows never makes a row without cells, so only
    // RefreshPlayerBooks can bring one here. A new kind of section with an empty row would be
    // taken for books too.
    if (row["FR_Books"].Show(section.cells.empty()).Shown()) {
        row["FR_Books"].Click([this, power = section.power.value_or(0)] { ShowBookAttrbute(power); });
        ShowBookBar(row["FR_Animal"], Info().bookCommonRatio);
        ShowBookBar(row["FR_Hero"], Info().bookSuperRatio);
    }
}

Callback<> ProfileCollections::Bonuses(AttributeDic bonuses)
{
    // The callback owns the dictionary, so it can be clicked after the formation it came from has
    // gone.
    return [this, bonuses = std::move(bonuses)] { ShowPlayerAttributeDetail(bonuses); };
}

Callback<View> ProfileCollections::UnitCard(Ptr<NewUnitData> unit, bool isAnimal)
{
    // Drawing and clicking are two nested callbacks, and both hold the Ptr, since the click may
    // come long after the section itself is gone.
    return [=, this](View cell) {
        ShowUnitIn(cell.Click([=, this] { OnFormationItemClick(unit, isAnimal); }), *unit, isAnimal);
    };
}

void ProfileCollections::OnFormationItemClick(Ptr<NewUnitData> unit, bool isAnimal)
{
    Box<ProfileUnit>("ProfileUnit").RefreshUnitDetail(std::move(unit), isAnimal);
}

void ProfileCollections::ShowPlayerTreeDetail() { Box<ProfileFormation>("ProfileFormation").Open(); }

void ProfileCollections::RefreshPlayerFormation()
{
    // The power in the first heading is that of the whole formation, boards included if
    // PowerOfUnits counts them; the boards get a title alone.
    Section animals { "阵容", GetRoomPower(Formation()), [this] { ShowPlayerTreeDetail(); } }, boards { "木板" };
    for (const auto& [place, animal] : Formation().actorsDic) {
        animals.cells.push_back(UnitCard(animal, true));
    }
    for (const auto& [place, board] : Formation().boardsDic) {
        boards.cells.push_back(UnitCard(board, false));
    }
    AddRows(animals);
    AddRows(boards);
}

void ProfileCollections::RefreshPlayerBeast()
{
    Section section { "神兽", GetBeastPower(Formation()), Bonuses(Formation().beastDic) };
    for (const Ptr<BeastInfo>& beast : Info().beastList) {
        section.cells.push_back([this, beast](View cell) {
            ProfileDetails::ShowBeast(LookOf(cell, "FR_Thing"), *beast);
            cell.Click([this, beast] { ProfileDetails::ShowBeastDetail(Box("ProfileDetail"), *beast, Formation()); });
        });
    }
    AddRows(section);
}

std::vector<Ptr<Treasure>> ProfileCollections::SortedTreasures() const
{
    // Sorts a copy, so the order in Info() stays as it is. A negative result of SortTreasure puts
    // the first of the two in front.
    std::vector<Ptr<Treasure>> treasures = Info().treasureList;
    std::ranges::sort(treasures,
        [](const Ptr<Treasure>& a, const Ptr<Treasure>& b) { return UI_PlayerInformation::SortTreasure(*a, *b) < 0; });
    return treasures;
}

void ProfileCollections::OnTreasureClick(const Treasure& treasure)
{
    ProfileDetails::ShowTreasureDetail(Box("ProfileDetail"), treasure, Info(), Formation());
}

void ProfileCollections::RefreshPlayerTreasure()
{
    Section section { "宝物", GetTreasurePower(Formation()), Bonuses(Formation().treasureDic) };
    std::vector<Ptr<Treasure>> best = SortedTreasures();
    // With 9 treasures the first 6 are kept and the button for the full list appears; with exactly
    // 6 nothing is cut and there is no button.
    if (best.size() > kCellsInSection) {
        best.resize(kCellsInSection);
        section.all = [this] { ShowTreasureList(); };
    }
    for (const Ptr<Treasure>& treasure : best) {
        section.cells.push_back([this, treasure](View cell) {
            ProfileDetails::ShowTreasure(LookOf(cell, "FR_Thing"), *treasure);
            cell.Click([this, treasure] { OnTreasureClick(*treasure); });
        });
    }
    AddRows(section);
}

void ProfileCollections::ShowTreasureList()
{
    const View box = Box("Weapon_Page");
    RoleLook::PopWithQuit(box);
    // Sorts anew instead of using the cut list of the section, so all treasures appear.
    Kit::Fill(box["Treasures"], SortedTreasures(), [this](View cell, const Ptr<Treasure>& treasure) {
        RoleLook::ShowTreasure(cell["FR_Treasure"], *treasure);
        cell["LB_Level"].Text(Format("Lv.{0}", treasure->level));
        cell["LB_Name"].Text(Kit::ItemName(treasure->typeID));
        // GetOrAdd keeps a cell that is filled again from getting a second instance.
        cell.GetNode().GetOrAdd<FloatGoodsItemInstance>().InitGoods(treasure->typeID);
    });
    Kit::ScrollTo(box["Treasures"]);
}

void ProfileCollections::RefreshPlayerProp()
{
    Section section { "魔法石", GetPropPower(Formation()), Bonuses(Formation().propAttributeDic) };
    for (const Ptr<PropInfo>& stone : Info().propList) {
        section.cells.push_back([this, stone](View cell) {
            ShowStoneIn(cell, *stone);
            cell.Click([this, stone] { ProfileDetails::ShowPropDetail(Box("ProfileDetail"), *stone, Formation()); });
        });
    }
    AddRows(section);
}

void ProfileCollections::RefreshPlayerBooks()
{
    // Goes straight into _rows, because AddRows would drop a section that has no cells.
    _rows.push_back({ "图鉴", GetBookPower(Formation()), Bonuses(BookBonuses(Formation())) });
}

void ProfileCollections::ShowBookAttrbute(int bookPower)
{
    const View box = Box("Book_Tips");
    RoleLook::PopWithQuit(box);
    box["LB_Power/LB_Num"].Number(bookPower);
    // The bonuses are read at the time of the click, whereas bookPower was fixed when the section
    // was drawn.
    RoleLook::ShowBonuses(box["Grid"], BookBonuses(Formation()));
}
