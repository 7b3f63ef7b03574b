#include "util/room/UnitPower.h"

#include "core/player/FormationData.h"
#include "core/player/PlayerPower.h"
#include "core/player/PlayerUnits.h"
#include "tables/battle/WeaponTables.h"
#include "tables/room/UnitChestTables.h"
#include "tables/room/UnitLevelTables.h"
#include "tables/stages/TutorialStageTables.h"
#include "tests/core/PlayerFixture.h"

namespace {

/// An SSR animal of level 10 and a plain board of level 1. Expected values are worked out by hand.
class UnitPowerTest : public PlayerFixture {
protected:
    UnitPowerTest()
    {
        LoadRows(TableAnimals::Instance(), { { { 0, "10005" }, { 2, "5" }, { 12, "3" }, { 20, "505" } } });
        LoadRows(TableWeapons::Instance(), { { { 0, "3" }, { 2, "10" }, { 3, "5" }, { 5, "5" } } });
        // The quality of the animal is worth four levels.
        LoadRows(TableAccordPower::Instance(), { { { 0, "1" }, { 1, "0.125" } }, { { 0, "14" }, { 1, "2" } } });
        LoadRows(TableStarPower::Instance(), { { { 0, "1" }, { 2, "0.25" }, { 8, "100" } } });
        LoadRows(TableAttribute::Instance(), { { { 0, "23" } }, { { 0, "31" }, { 2, "23" } } });
        _animal->typeId = 10005;
        _animal->level = 10;
        _board->typeId = 10010;
        _board->level = 1;
        _formation.actorsDic.Set(2, _animal);
        _formation.boardsDic.Set(3, _board);
        // Half more damage to animals, which are half of what the weapon hurts.
        _formation.friendAttributeDic[505] = { { 1, 0.5f } };
    }

    int Power() const { return PlayerPower::Instance().GetRoleFormationPower(_formation, 1, false); }

    Ptr<NewActorData> _animal = MakePtr<NewActorData>();
    Ptr<NewBoardData> _board = MakePtr<NewBoardData>();
    FormationData _formation;
};

}

TEST_F(UnitPowerTest, FormationCountsLevelsWeaponsAndBonuses)
{
    // 2 · 36 · 1.125 · 100 - 292 and 0.125 · 36 · 100 - 292
    EXPECT_EQ(Power(), 7808 + 158);
    _animal->star = 1; // a quarter more, and 100 on top
    EXPECT_EQ(Power(), 9833 + 100 + 158);
    _animal->star = 0;
    // Percentages raise their attribute first: 0.5 · 1.5 gives 1.375 times the strength.
    _formation.gradeDic = { { 31, 0.5f }, { 23, 0.5f } };
    EXPECT_EQ(Power(), 11173); // 10845.5 and 326.75, rounded up
    _formation.actorsDic.Set(5, MakePtr<NewActorData>()); // an empty place
    EXPECT_EQ(Power(), 11173);
    _formation.boardsDic.Set(7, _board);
    _formation.boardsDic.Set(11, _board);
    EXPECT_EQ(Power(), 11826) << "their sum is rounded up, not each of them";
}

TEST_F(UnitPowerTest, TheRoomsPowerWithoutBadgesIsCutOff)
{
    _formation.abilityLinkDic = { { 23, 0.5f } };
    EXPECT_EQ(Power(), 10104); // 9833 and 270.5
    PlayerUnits::Instance().playerFormationsList = { MakePtr<FormationData>(_formation) };
    EXPECT_EQ(Util::GetRoomPowerNoBadge(), 10103);
}

TEST_F(UnitPowerTest, OpponentsTakeTheirAttributesFromAnAbility)
{
    LoadRows(TableStageAbility::Instance(), { { { 0, "1" }, { 1, "23,1" } } });
    EXPECT_EQ(Util::GetObjPower(10005, 10, true, 0, 1, 0.5f), 8708); // 2 · 36 · 1.25 · 100 - 292
    EXPECT_EQ(PlayerPower::Instance().GetPVPAIPower(_formation, 1, 1, 0.5f),
        8708 + 271); // 0.125 · 36 · 1.25 · 100 - 292 = 270.5
}
