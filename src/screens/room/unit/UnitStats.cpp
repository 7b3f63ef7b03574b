/*
 * Reckons a unit's figures for a given level and star, and draws them as rows with a bar and a
 * gain. The shorter Of collects equipment and friends' shares and passes them to the longer one,
 * which finds the table row and lets StatReckoner make the lines. Show pairs two such lists by
 * position, so both should describe the same kind of unit.
 */
#include "screens/room/unit/UnitStats.h"

#include "core/player/PlayerPower.h"
#include "core/player/UnitData.h"
#include "engine/widget/Sprite.h"
#include "settings/Animals.h"
#include "tables/battle/WeaponTables.h"
#include "tables/room/UnitLevelTables.h"
#include "tables/room/UnitTables.h"
#include "ui/kit/Kit.h"
#include "util/room/AttributeDefines.h"
#include "util/room/DataUtil.h"
#include "util/room/UnitPower.h"

namespace {

/// A unit at one level and star.
class StatReckoner {
public:
    StatReckoner(const RoomUnit& unit, int level, int star, const UnitStats::Extras& extras)
        : _unit(unit)
        , _level(level)
        , _first(extras.first)
        , _second(extras.second)
        , _shares(extras.shares)
    {
        const auto row = star > 0 ? TableStarPower::Instance()[star] : nullptr;
        // Star 0, or a star without a row, leaves the level value as it is. A starParam of 0.25
        // multiplies it by 1.25.
        _starFactor = row ? 1 + row->starParam : 1;
    }

    std::vector<UnitStats::Line> OfAnimal(const DataWeapons& weapon) const
    {
        using namespace AttributeDefines;
        constexpr float kBaseHp = 90, kHpBar = 0.5f;
        const int level = Animals::Of(_unit.typeId) == Species::Rabbit ? 1 : _level; // no level makes it healthier
        return {
            Damage("FR_Rope_Damage", Kit::Words("对绳伤害"), weapon.base_atn_to_rope, weapon.display_atn_to_rope,
                AttackRopeATN),
            Damage("FR_Stick_Damage", Kit::Words("对板伤害"), weapon.base_atn_to_board, weapon.display_atn_to_board,
                AttackBoardATN),
            Damage("FR_Animal_Damage", Kit::Words("对动物伤害"), weapon.base_atn_to_animal,
                weapon.display_atn_to_aniaml, AttackAniATN),
            Health("FR_Animal_HP", Kit::Words("动物生命"), kBaseHp, kHpBar, ActorHP, _second, level),
        };
    }

    std::vector<UnitStats::Line> OfBoard(const DataBoards& board) const
    {
        using namespace AttributeDefines;
        // The rope takes the first equipment figure and the board the second, in the order in
        // which Equipment returns them.
        return {
            Health("FR_Rope_HP", Kit::Words("绳子生命"), board.rope_base_hp, board.display_rope_hp, RopeHP, _first,
                _level),
            Health("FR_Stick_HP", Kit::Words("木板生命"), board.board_base_hp, board.display_board_hp, BoardHP, _second,
                _level),
        };
    }

private:
    UnitStats::Line Damage(std::string_view node, std::string name, float base, float display, int attribute) const
    {
        constexpr float kLighter = 0.7f;
        // The order of rounding shapes the result: Raised rounds up, a squirrel then loses three
        // tenths and the fraction, and the friends' shares come last, rounded to the nearest. From
        // 101 a squirrel gets 70, and two shares of 0.05 make that 77.
        float value = Raised(base, _first, _level);
        if (Animals::Of(_unit.typeId) == Species::Squirrel) {
            value = std::trunc(value * kLighter);
        }
        const float friends = Friends(attribute) + Friends(AttributeDefines::AttackAllATN) + 1;
        return { node, std::move(name), ToInt(std::nearbyint(friends * value)), Bar(display) };
    }

    UnitStats::Line Health(
        std::string_view node, std::string name, float base, float display, int attribute, float worn, int level) const
    {
        // The level comes as an argument because a rabbit's health stays at level 1. The bar still
        // goes by the unit's own level.
        const float value = (Friends(attribute) + 1) * Raised(base, worn, level);
        return { node, std::move(name), ToInt(std::nearbyint(value)), Bar(display) };
    }

    float LevelValue(int level) const { return Util::GetObjLevelValue(_unit.typeId, level, _unit.isAnimal); }
    float Friends(int attribute) const { return _shares.Get(attribute); }

    float Raised(float base, float worn, int level) const
    {
        constexpr float kPerMille = 1000;
        // Worn equipment counts in thousandths and is added after the star factor, so stars don't
        // multiply it. With worn 250, a level value of 1.5, factor 1 and base 90, the sum is 1.75
        // and 157.5 rounds up to 158.
        return std::ceil((worn / kPerMille + LevelValue(level) * _starFactor) * base);
    }

    float Bar(float display) const
    {
        constexpr float detailValueMinWidth = 60, detailValueMaxWidth = 300, kLongest = 360;
        constexpr float kHeadStart = 9, kUsualLevel = 34;
        const auto level = static_cast<float>(_level + Util::GetQualityLevelAdd(_unit.Row().quality));
        // The root slows the bar's growth at higher levels. At level 25 with no quality bonus it
        // is 1, so a display of 0.5 gives 60 + 120 = 180 of 360, half a bar. Equipment and friends
        // don't lengthen it, and the result stops at 1.
        const float share = std::sqrt((level + kHeadStart) / kUsualLevel) * display;
        return std::min((detailValueMinWidth + share * (detailValueMaxWidth - detailValueMinWidth)) / kLongest, 1.f);
    }

    RoomUnit _unit;
    int _level = 1;
    float _starFactor = 1, _first = 0, _second = 0;
    AttributeDic _shares;
};

}

std::pair<float, float> UnitStats::Equipment(const RoomUnit& unit)
{
    using namespace AttributeDefines;
    const Ptr<NewUnitData> owned = unit.Owned();
    // A unit that isn't owned or can't be equipped gets 0 for both figures, so the reckoning needs
    // no special case.
    if (!owned || !owned->IsCanEquip()) {
        return {};
    }
    const auto total = [&](int id) { return DataUtil::GetAttrValueByAttrId(*owned->equipList, id, false, 0, true); };
    return { total(unit.isAnimal ? AnimalAtk : RopeSta), total(unit.isAnimal ? AnimalBody : StickSta) };
}

std::vector<UnitStats::Line> UnitStats::Of(const RoomUnit& unit, int level, int star)
{
    using namespace AttributeDefines;
    Extras extras;
    std::tie(extras.first, extras.second) = Equipment(unit);
    // All seven shares are fetched for animals and boards alike, and the lines pick what they
    // need. AttackAllATN is added to each kind of damage.
    for (const int id : { AttackAniATN, AttackRopeATN, AttackBoardATN, ActorHP, BoardHP, RopeHP, AttackAllATN }) {
        extras.shares.Set(id, PlayerPower::Instance().GetAttrValueByAttrID(unit.Row().itemId, id));
    }
    return Of(unit, level, star, extras);
}

std::vector<UnitStats::Line> UnitStats::Of(const RoomUnit& unit, int level, int star, const Extras& extras)
{
    const StatReckoner reckoner(unit, level, star, extras);
    if (!unit.isAnimal) {
        const auto board = TableBoards::Instance()[unit.typeId];
        // A missing table row gives an empty list, and Show then leaves both blocks hidden.
        return board ? reckoner.OfBoard(*board) : std::vector<Line>();
    }
    const auto animal = TableAnimals::Instance()[unit.typeId];
    const auto weapon = animal ? TableWeapons::Instance()[animal->weapon_id] : nullptr;
    return weapon ? reckoner.OfAnimal(*weapon) : std::vector<Line>();
}

void UnitStats::Show(
    View block, const std::vector<Line>& now, const std::vector<Line>& next, const std::string& gainFormat, bool always)
{
    // Both blocks are hidden first, and each line then switches on the parent of its own row.
    // Without this, a block used for the previous unit could stay in view.
    block["FR_Intro_Animal"].Hide();
    block["FR_Intro_Branch"].Hide();
    for (size_t i = 0; i < now.size(); ++i) {
        const Line& line = now[i];
        const View row = block[line.node];
        // A line without a partner in next gains 0. From 142 to 150 the gain is 8.
        const int gain = i < next.size() ? next[i].value - line.value : 0;
        row.GetNode().Parent()->SetActive(true);
        row["LB_Title"].Text(line.name);
        row["LB_Value"].Number(line.value);
        row["LB_NextLevel"].Show(gain > 0 || always).Text(Format(gainFormat, gain));
        // Bar gives at least a sixth, 60 of 360, even for a display of 0, so a figure of 0 has to
        // empty it here.
        row["SP_Value"].Get<Sprite>()->SetFillAmount(line.value > 0 ? line.bar : 0);
    }
}
