#include "screens/room/unit/UnitStats.h"

#include "battle/rigging/FormationLayout.h"
#include "core/player/FormationData.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerUnits.h"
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
        _starFactor = row ? 1 + row->starParam : 1;
    }

    std::vector<UnitStats::Line> OfAnimal(const DataWeapons& weapon) const
    {
        using namespace AttributeDefines;
        constexpr float kBaseHp = 90, kHpBar = 0.5f;
        const bool hardens = Animals::Of(_unit.typeId) != Species::Rabbit;
        UnitStats::Line health
            = Health("FR_Animal_HP", Kit::Words("动物生命"), kBaseHp, kHpBar, ActorHP, _second, hardens ? _level : 1);
        health.grows = hardens;
        return {
            Damage("FR_Rope_Damage", Kit::Words("对绳伤害"), weapon.base_atn_to_rope, weapon.display_atn_to_rope,
                AttackRopeATN),
            Damage("FR_Stick_Damage", Kit::Words("对板伤害"), weapon.base_atn_to_board, weapon.display_atn_to_board,
                AttackBoardATN),
            Damage("FR_Animal_Damage", Kit::Words("对动物伤害"), weapon.base_atn_to_animal,
                weapon.display_atn_to_aniaml, AttackAniATN),
            std::move(health),
        };
    }

    std::vector<UnitStats::Line> OfBoard(const DataBoards& board) const
    {
        using namespace AttributeDefines;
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
        const float value = (Friends(attribute) + 1) * Raised(base, worn, level);
        return { node, std::move(name), ToInt(std::nearbyint(value)), Bar(display) };
    }

    float LevelValue(int level) const { return Util::GetObjLevelValue(_unit.typeId, level, _unit.isAnimal); }
    float Friends(int attribute) const { return _shares.Get(attribute); }

    float Raised(float base, float worn, int level) const
    {
        constexpr float kPerMille = 1000;
        return std::ceil((worn / kPerMille + LevelValue(level) * _starFactor) * base);
    }

    float Bar(float display) const
    {
        constexpr float detailValueMinWidth = 60, detailValueMaxWidth = 300, kLongest = 360;
        constexpr float kHeadStart = 9, kUsualLevel = 34;
        const auto level = static_cast<float>(_level + Util::GetQualityLevelAdd(_unit.Row().quality));
        const float share = std::sqrt((level + kHeadStart) / kUsualLevel) * display;
        return std::min((detailValueMinWidth + share * (detailValueMaxWidth - detailValueMinWidth)) / kLongest, 1.f);
    }

    RoomUnit _unit;
    int _level = 1;
    float _starFactor = 1, _first = 0, _second = 0;
    AttributeDic _shares;
};

/// Asks as if the unit had that star, which also gives something to the whole team.
template <class F> auto WithStar(const RoomUnit& unit, int star, F ask)
{
    const Ptr<NewUnitData> owned = unit.Owned();
    if (!owned || owned->star == star) {
        return ask();
    }
    const Ptr<FormationData> team = PlayerUnits::Instance().GetCurrentPlayerFormation();
    std::vector<Ptr<NewUnitData>> records { owned }; // the team may keep one of its own
    const auto find = [&](const auto& units) {
        for (const auto& [place, each] : units) {
            if (each->typeId == unit.typeId && each != owned) {
                records.push_back(each);
            }
        }
    };
    unit.isAnimal ? find(team->actorsDic) : find(team->boardsDic);
    const auto give = [&](int stars) {
        for (const Ptr<NewUnitData>& record : records) {
            record->star = stars;
        }
    };
    const auto restore = [&, stars = owned->star, bonuses = *team] {
        give(stars);
        *team = bonuses;
    };
    try {
        give(star);
        team->starAttributeDic = PlayerPower::Instance().GetStarAttribute();
        const auto answer = ask();
        restore();
        return answer;
    } catch (...) {
        restore();
        throw;
    }
}

}

std::pair<float, float> UnitStats::Equipment(const RoomUnit& unit)
{
    using namespace AttributeDefines;
    const Ptr<NewUnitData> owned = unit.Owned();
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
    std::tie(extras.first, extras.second) = WithStar(unit, star, [&] { return Equipment(unit); });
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
        return board ? reckoner.OfBoard(*board) : std::vector<Line>();
    }
    const auto animal = TableAnimals::Instance()[unit.typeId];
    const auto weapon = animal ? TableWeapons::Instance()[animal->weapon_id] : nullptr;
    return weapon ? reckoner.OfAnimal(*weapon) : std::vector<Line>();
}

int UnitStats::PlayerPowerWith(const RoomUnit& unit, int star)
{
    return WithStar(unit, star, [] { return PlayerPower::Instance().GetPlayerPower(); });
}

void UnitStats::ShowPlace(View block, const RoomUnit& unit)
{
    std::string words = Kit::Words("战斗里挂得越高越结实，越低打得越重；对手越强，伤得越少");
    const Ptr<FormationData> team = PlayerUnits::Instance().GetCurrentPlayerFormation();
    for (const auto& [place, animal] : team->actorsDic) {
        const int above = FormationLayout::BoardsAbove(team->formationID, place);
        if (const float health = FormationLayout::HealthFactor(above);
            unit.isAnimal && animal->typeId == unit.typeId && health > 0) {
            words = Kit::Words("挂在现在的位置，战斗里生命x{0}，伤害x{1}；对手越强，伤得越少", health,
                FormationLayout::DamageFactor(team->formationID, above));
        }
    }
    block["FR_Intro_Animal/LB_Height"].Text(words);
}

void UnitStats::Show(
    View block, const std::vector<Line>& now, const std::vector<Line>& next, const std::string& gainFormat)
{
    block["FR_Intro_Animal"].Hide();
    block["FR_Intro_Branch"].Hide();
    const auto gainOf = [&](size_t i) { return i < next.size() ? next[i].value - now[i].value : 0; };
    bool grows = false;
    for (size_t i = 0; i < now.size(); ++i) {
        grows = grows || gainOf(i) > 0;
    }
    for (size_t i = 0; i < now.size(); ++i) {
        const Line& line = now[i];
        const View row = block[line.node];
        const int gain = gainOf(i);
        row.GetNode().Parent()->SetActive(true);
        row["LB_Title"].Text(line.name);
        row["LB_Value"].Number(line.value);
        row["LB_NextLevel"].Show(grows).Text(gain > 0 ? Format(gainFormat, gain)
                : line.grows                          ? Kit::Words("不变")
                                                      : Kit::Words("升级不加"));
        row["SP_Value"].Get<Sprite>()->SetFillAmount(line.value > 0 ? line.bar : 0);
    }
}
