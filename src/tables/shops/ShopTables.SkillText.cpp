/*
 * Fills a unit's skill description with the numbers it has at a given level and star.
 * Getdetails2Str gathers level, star factor and equipment into a Strength, fetches the text and
 * hands both to AnimalText or BoardText, depending on the row's type. Those combine the strength
 * with settings and with weapon or board rows. A missing setting or row counts as 0 there, and a
 * unit without a formula gets its text back unchanged.
 */
#include "tables/shops/ShopTables.h"
#include "settings/Animals.h"
#include "settings/BattleSettings.h"
#include "settings/UnitSettings.h"
#include "tables/battle/WeaponTables.h"
#include "tables/room/UnitChestTables.h"
#include "tables/room/UnitLevelTables.h"
#include "tables/room/UnitTables.h"
#include "util/room/UnitPower.h"
#include "util/text/Language.h"

namespace {

constexpr int kAnimalKind = 2;
constexpr int kBoardKind = 3;
constexpr float kBaseHp = 90; // what shares of an animal's hit points refer to

/// What the numbers of a skill are made of. All of it is single precision, as in a battle.
struct Strength {
    int itemId = 0;
    bool isAnimal = false;
    int level = 0; // as given
    int raisedLevel = 0; // heroes fight above their level
    // A factor, not the number of stars: 1 without a star row, otherwise starParam + 1.
    float star = 1;
    float attack = 0, body = 0; // from equipment

    // The level is a parameter because some skills go by the given level and others by the raised
    // one.
    float Value(int atLevel) const { return Util::GetObjLevelValue(itemId, atLevel, isAnimal); }
};

// A settings array that is too short gives 0 instead of a read past its end.
float At(const Floats& settings, size_t place) { return place < settings.size() ? settings[place] : 0; }

float LevelPower(int level)
{
    const auto row = TableAccordPower::Instance()[level];
    return row ? row->value : 0;
}

// Goes from the animal's row to its weapon's row. Either may be missing, so callers test the
// result before using it.
Maybe<const DataWeapons> WeaponOf(Species animal)
{
    const auto row = TableAnimals::Instance()[Animals::Type(animal)];
    return row ? TableWeapons::Instance()[row->weapon_id] : nullptr;
}

/// Two numbers, each so many times the same strength.
std::string Twice(const std::string& text, float strength, const Floats& times)
{
    // The setting goes through ToInt before it multiplies and the product goes through it again:
    // strength 10.5 and setting 2 give ToInt(21).
    const auto number = [&](size_t place) { return ToInt(strength * static_cast<float>(ToInt(At(times, place)))); };
    return Format(text, number(0), number(1));
}

std::string AnimalText(const std::string& text, Species animal, const Strength& s)
{
    using namespace GameDefines;
    // Shared by the plain cases below. Koala and Piglet leave it aside and work from the given
    // level.
    const float raised = s.Value(s.raisedLevel) * s.star;
    switch (animal) {
    case Species::Penguin: {
        const auto weapon = WeaponOf(Species::Penguin);
        const float hurt = weapon ? weapon->base_atn_to_animal : 0;
        // The level's share comes from LevelPower here, not from Value. With hurt 2, attack 3,
        // star 1.5 and level power 10 the text shows 2 * (3 + 15) = 36.
        return Format(text, ToInt(hurt * (s.attack + s.star * LevelPower(s.raisedLevel))));
    }
    case Species::Turtle:
        return Twice(text, s.attack + raised, WuGuiArr);
    case Species::Wolf:
        // Looks the level value up by species instead of itemId, and passes the product to Format
        // as a float, without ToInt.
        return Format(text,
            (s.body + s.star * Util::GetObjLevelValue(Animals::Type(Species::Wolf), s.raisedLevel, true)) * kBaseHp);
    case Species::Giraffe: {
        const auto weapon = WeaponOf(Species::Giraffe);
        const float hurt = weapon ? weapon->base_atn_to_rope : 0;
        // The setting is a fraction shown as a percentage: 0.25 is multiplied to 25 before
        // formatting.
        return Format(text, Format("{0:F1}%", At(ChangeJingLuArr, 0) * 100),
            ToInt(hurt * 4 * (s.attack + LevelPower(s.raisedLevel))));
    }
    case Species::Goat:
        return Twice(text, s.attack + raised, ShanYangArr);
    case Species::Rabbit:
        return Twice(text, s.attack + raised, TuZiArr);
    case Species::Koala:
        // Keep the brackets as they are: in single precision another grouping can round
        // differently and change the number shown.
        return Format(text, ToInt((s.attack + s.Value(s.level) * s.star) * (At(KaoLaArr, 0) * kBaseHp)));
    case Species::Piglet:
        return Format(text, ToInt(s.star * (s.Value(s.level) * (At(XiaoZhuArr, 0) * kBaseHp))));
    case Species::Shiba:
        return Twice(text, s.body + raised, ChaiQuanArr);
    case Species::Cow:
        return Format(text, ToInt(At(NaiNiuArr, 0) * (s.body + raised)));
    case Species::Lamb:
        return Twice(text, s.attack + raised, MianYangArr);
    default:
        return text;
    }
}

std::string BoardText(const std::string& text, int board, const Strength& s)
{
    // Pairs a board's number with the setting that holds its share of the board's hit points.
    // Another board with the same formula needs only an entry here.
    const std::pair<int, const Floats&> shares[] = {
        { 6, GameDefines::RouGuGunArr },
        { 61, GameDefines::KuangLeiGunArr },
        { 65, GameDefines::NaMiGunArr },
    };
    for (const auto& [number, share] : shares) {
        if (number == board) {
            // Board rows are keyed by 10000 plus the number, so board 61 is row 10061.
            const auto row = TableBoards::Instance()[10000 + number];
            // Half of each equipment value counts: body 10, attack 6, level value 20 and star 1.5
            // give 5 + 3 + 30 = 38.
            const float strength = s.body / 2 + (s.attack / 2 + s.Value(s.level) * s.star);
            return Format(text, ToInt(strength * (At(share, 0) * (row ? row->board_base_hp : 0))));
        }
    }
    return text;
}

}

std::string TableShopItem::Getdetails2Str(
    const DataShopItem& item, int level, int star, float atkOrRopeSta, float bodyOrStickSta)
{
    const bool isHero = item.item_id > GameDefines::_infiniteID;
    // Star 0 skips the lookup. Like a star without a row, it leaves the factor at 1.
    const auto starRow = star == 0 ? nullptr : TableStarPower::Instance()[star];
    // Equipment values arrive in thousandths, so 2500 becomes 2.5. Only heroes get a raisedLevel
    // that differs from level.
    const Strength strength {
        .itemId = item.item_id,
        .isAnimal = item.type_id == kAnimalKind,
        .level = level,
        .raisedLevel = level + (isHero ? GameDefines::HeroComperAniHigherLevel : 0),
        .star = starRow ? starRow->starParam + 1 : 1,
        .attack = atkOrRopeSta / 1000,
        .body = bodyOrStickSta / 1000,
    };
    const std::string text = Util::GetLanguageStr(item.details2_id);
    const int unit = item.item_id % 10000; // heroes share the skill of their ordinary form
    switch (item.type_id) {
    case kAnimalKind:
        return AnimalText(text, Animals::Of(unit), strength);
    case kBoardKind:
        return BoardText(text, unit, strength);
    default:
        return text;
    }
}
