#include "screens/role/profile/ProfileCollections.h"

#include "core/player/PropRecords.h"
#include "engine/widget/Sprite.h"
#include "features/BeastInfo.h"
#include "features/role/RolePower.h"
#include "features/social/PlayerDisplayInfo.h"
#include "screens/role/RoleLook.h"
#include "screens/role/profile/ProfileDetails.h"
#include "screens/role/profile/ProfileFormation.h"
#include "screens/role/profile/ProfileUnit.h"
#include "ui/kit/Kit.h"
#include "util/room/UnitPower.h"

namespace {

constexpr size_t kCellsInSection = 6;

View ThingOf(View cell)
{
    cell["FR_Unit"].Hide();
    return cell["FR_Thing"].Show();
}

void ShowUnitIn(View cell, const NewUnitData& unit, bool isAnimal)
{
    cell["FR_Thing"].Hide();
    Kit::ShowUnit(
        cell["FR_Unit"], { .typeId = unit.typeId, .isAnimal = isAnimal, .level = unit.level, .star = unit.star });
}

void ShowBookBar(View bar, float percent)
{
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
    FormationData bonuses;
    bonuses.friendAttributeDic = formation.friendAttributeDic;
    bonuses.abilityUnitLevelDic = formation.abilityUnitLevelDic;
    bonuses.starAttributeDic = formation.starAttributeDic;
    bonuses.badgeShowDic = formation.badgeShowDic;
    bonuses.abilityLinkDic = formation.abilityLinkDic;
    float sum = 0;
    for (const auto& [place, animal] : formation.actorsDic) {
        sum += animal->typeId > 0 ? Util::GetObjPower(*animal, true, false, bonuses) : 0;
    }
    for (const auto& [place, board] : formation.boardsDic) {
        sum += Util::GetObjPower(*board, false, false, bonuses);
    }
    return ToInt(std::ceil(sum));
}

void ProfileCollections::Fill(bool fromTop)
{
    std::vector<Section> rows;
    for (const Section& section : { Animals(), Boards(), Beasts(), Treasures(), Stones() }) {
        for (size_t i = 0; i < section.cells.size(); ++i) {
            if (i % kCellsInSection == 0) { // more than fit go on in a row without a heading
                rows.push_back(i == 0 ? Section { section.name, section.title, section.power, section.more }
                                      : Section { section.name, {} });
            }
            rows.back().cells.push_back(section.cells[i]);
        }
    }
    rows.push_back(Books());
    Kit::Fill(Ui("Sections"), std::move(rows), [this](View row, const Section& section) { ShowSection(row, section); });
    if (fromTop) {
        Kit::ScrollTo(Ui("Sections"));
    }
}

void ProfileCollections::ShowSection(View row, const Section& section)
{
    row["LB_Title"].Text(Kit::Words(section.title));
    row["FR_Power"].Show(section.power.has_value())["LB_PowerNum"].Number(section.power.value_or(0));
    row["BT_More"].Show(section.power.has_value()).Click(section.more);
    Kit::Fill(row["Grid"], section.cells, [](View cell, const Callback<View>& fill) { fill(cell); });
    if (row["FR_Books"].Show(section.cells.empty()).Shown()) {
        ShowBookBar(row["FR_Animal"], Info().bookCommonRatio);
        ShowBookBar(row["FR_Hero"], Info().bookSuperRatio);
    }
}

Callback<> ProfileCollections::Bonuses(AttributeDic bonuses)
{
    return [this, bonuses = std::move(bonuses)] { RoleLook::PopBonuses(Box("RoleBonusBox"), bonuses); };
}

ProfileCollections::Section ProfileCollections::Animals()
{
    Section section { "MyRoom", "阵容", GetRoomPower(Formation()),
        [this] { Box<ProfileFormation>("ProfileFormation").Open(); } };
    for (const auto& [place, animal] : Formation().actorsDic) {
        section.cells.push_back([this, animal](View cell) {
            ShowUnitIn(
                cell.Click([this, animal] { Box<ProfileUnit>("ProfileUnit").OpenFor(animal, true); }), *animal, true);
        });
    }
    return section;
}

ProfileCollections::Section ProfileCollections::Boards()
{
    Section section { "Boards", "木板" };
    for (const auto& [place, board] : Formation().boardsDic) {
        section.cells.push_back([this, board](View cell) {
            ShowUnitIn(
                cell.Click([this, board] { Box<ProfileUnit>("ProfileUnit").OpenFor(board, false); }), *board, false);
        });
    }
    return section;
}

ProfileCollections::Section ProfileCollections::Beasts()
{
    Section section { "Beast", "神兽", RolePower::Share(Formation(), &FormationData::beastDic),
        Bonuses(Formation().beastDic) };
    for (const Ptr<BeastInfo>& beast : Info().beastList) {
        section.cells.push_back([this, beast](View cell) {
            ProfileDetails::ShowBeast(ThingOf(cell), *beast);
            cell.Click([this, beast] { ProfileDetails::ShowBeastDetail(Box("ProfileDetail"), *beast, Formation()); });
        });
    }
    return section;
}

ProfileCollections::Section ProfileCollections::Treasures()
{
    Section section { "Weapon", "宝物",
        RolePower::Share(Formation(), &FormationData::treasureDic, &FormationData::treasureSkillList),
        Bonuses(Formation().treasureDic) };
    std::vector<Ptr<Treasure>> best = Info().treasureList;
    std::ranges::sort(best,
        [](const Ptr<Treasure>& a, const Ptr<Treasure>& b) { return UI_PlayerInformation::SortTreasure(*a, *b) < 0; });
    best.resize(std::min(best.size(), kCellsInSection));
    for (const Ptr<Treasure>& treasure : best) {
        section.cells.push_back([this, treasure](View cell) {
            RoleLook::ShowTreasure(ThingOf(cell), *treasure);
            cell.Click([this, treasure] {
                ProfileDetails::ShowTreasureDetail(Box("ProfileDetail"), *treasure, Info(), Formation());
            });
        });
    }
    return section;
}

ProfileCollections::Section ProfileCollections::Stones()
{
    Section section { "MagicStone", "魔法石", RolePower::Share(Formation(), &FormationData::propAttributeDic),
        Bonuses(Formation().propAttributeDic) };
    for (const Ptr<PropInfo>& stone : Info().propList) {
        section.cells.push_back([this, stone](View cell) {
            ProfileDetails::ShowStone(ThingOf(cell), *stone);
            cell.Click([this, stone] { ProfileDetails::ShowPropDetail(Box("ProfileDetail"), *stone, Formation()); });
        });
    }
    return section;
}

ProfileCollections::Section ProfileCollections::Books()
{
    return { "Book", "图鉴", RolePower::Share(Formation(), &FormationData::otherAttributeDic),
        Bonuses(BookBonuses(Formation())) };
}
