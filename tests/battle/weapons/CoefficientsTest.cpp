/*
 * Checks the numbers that turn a weapon's hit into damage: factors from mode, turn and buffs, flat
 * gifts from other animals, and the special rules for bosses and the last animal. A test starts a
 * battle, throws a weapon at the front animal and then changes the global state before it asks the
 * weapon. This works because the coefficients are worked out when asked and not at the throw. The
 * battle, the mode and the GameDefines arrays are shared by everything that runs.
 */
#include "battle/props/TakenProps.h"
#include "core/player/PlayerScores.h"
#include "features/modes/RescueModeManager.h"
#include "settings/BattleSettings.h"
#include "settings/ModeSettings.h"
#include "tests/battle/weapons/WeaponFixture.h"
#include "util/room/UnitPower.h"

using namespace Throwing;

namespace {

class CoefficientsTest : public WeaponFixture {
protected:
    // The buff lies on the left front animal and names the one behind it as the giver, which is
    // how gifts find whose strength counts. A count of 0 makes a record that is used up but still
    // in the list.
    static void Give(BuffType buff, double strength, int counts = 2)
    {
        Front(true).AddContinueDamage(
            { ._buffType = buff, ._damage = strength, ._damageCounts = counts, ._tFromAniPosID = 100 + kBehindFront });
    }
};

TEST_F(CoefficientsTest, ModeTurnAndBuffsScaleAHit)
{
    using enum GameType;
    const auto nothing = [] { };
    const auto newcomer = [] { PlayerScores::Instance().relaxWinCountFromBeginning = 0; };
    const auto sniper = [] { Battle().Taken().JuJiTimes(true) = 1, Battle().Taken().JuJiLevel(true) = 5; };
    // The counter is a template argument, so a call has to spell out operator(). At turn 0 a
    // counter of 4 already gives 1.2, while 6 gives nothing yet.
    const auto aims = []<int turns>() {
        Battle().Taken().PropParamDic.Set(PropParamString::_miaozhunLeftCounter, turns);
        Battle().Taken().PropParamDic.Set(PropParamString::_miaozhunLeftLevel, 5);
    };
    const auto fiercer = [] {
        GameConfige::battleSpecialType = BattleSpecialType::每回合敌人伤害增加;
        GameConfige::battleSpecialParam = 10;
    };
    const struct {
        const char* name;
        GameType mode;
        // The weapon is thrown by the left side in each case, so the turn number alone stands for
        // whose hit it is: even for the left, odd for the right. That is why the newcomer gains at
        // turn 8 but not at turn 9.
        int turn;
        std::function<void()> change;
        // The product of three coefficients. In the tower 10 percent are added for each full
        // round: turn 7 has three behind it, 7 / 2 = 3, which makes 1.3. Of two treasures the last
        // one counts, so 0.5 followed by 0.2 gives 1.2 and not 1.7.
        float factor;
    } cases[] = {
        { "not yet a long battle", Rank, 10, nothing, 1 },
        { "a long battle", Rank, 16, nothing, 2 },
        { "stages are never long", Stage_tree, 16, nothing, 1 },
        { "a first battle, early", Rank, 4, newcomer, 1 },
        { "a first battle", Rank, 8, newcomer, 1.5f },
        { "a first battle, the other side", Rank, 9, newcomer, 1 },
        { "a first battle that is long", Rank, 20, newcomer, 10 * 2 },
        { "a fair battle", FairBattle, 0, nothing, 0.7905138f },
        { "a sniper", Rank, 0, sniper, 1.4f },
        { "a sniper in a stage", Stage_tree, 0, sniper, 1 },
        { "shrunk", Rank, 0, [] { Give(BuffType::缩小, 5); }, 0.6f },
        { "no longer shrunk", Rank, 0, [] { Give(BuffType::缩小, 5, 0); }, 1 },
        { "aiming", Rank, 0, [&] { aims.operator()<4>(); }, 1.2f },
        { "aiming from the next turn", Rank, 0, [&] { aims.operator()<6>(); }, 1 },
        { "a guild's boss", Stage_Boss, 7, nothing, 0.8f },
        { "the tower's enemies", Stage_Trial_Tower, 7, fiercer, 1.3f },
        { "the tower's climber", Stage_Trial_Tower, 6, fiercer, 1 },
        { "a hurt rescuer", Stage_Rescue, 0, [] { RescueModeManager::Instance().hurtList = { 10001 }; }, 0.5f },
        { "a rescuer with pager and training", Stage_Rescue, 0,
            [] {
                RescueModeManager::Instance().buffList = { 0, 108, 110, 111 };
                RescueModeManager::Instance().pagerUseCount = 2;
            },
            1 + 0.4f + 0.1f + 0.3f },
        { "the last treasure", Rank, 0, [] { Give(BuffType::攻击加成, 0.5), Give(BuffType::攻击加成, 0.2); }, 1.2f },
    };
    for (const auto& each : cases) {
        Start();
        Weapon& weapon = ThrowAtFront(true);
        // Mode and turn are set after the throw, so that each weapon starts under the same
        // conditions and just the question sees the change.
        GameConfige::_gameType = each.mode;
        Battle().SetTurns(each.turn);
        each.change();
        ATKAndDamage& target = Front(false);
        // The three are multiplied, so a case needn't say which of them its rule belongs to.
        EXPECT_NEAR(
            weapon.Get伤害倍数(target) * weapon.Get伤害系数(target) * weapon.Get伤害增幅(target), each.factor, 1e-4f)
            << each.name;
    }
}

TEST_F(CoefficientsTest, GiftsGrowWithTheTablesDamageAndTheGiversStrength)
{
    FormationData formation = WithFront(10018);
    formation.actorsDic.Get(kBehindFront)->typeId = 10017;
    Start(formation);
    Weapon& weapon = ThrowAtFront(true);
    AnimalATKAndDamage& rabbit = AnimalAt(true, kBehindFront);
    // The giver's strength is the table's damage for its level plus a thousandth of its attack. A
    // gift is a share of that, cut to a whole number by worth.
    const float strength = Util::GetObjLevelValue(10017, rabbit.Level, true) + rabbit.Get动物攻击() / 1000;
    const auto worth = [&](float share) { return std::trunc(share * strength); };
    GameDefines::ShanYangArr = GameDefines::MianYangArr = GameDefines::TuZiArr = GameDefines::ChaiQuanArr = { 10, 40 };
    // No one has given anything yet, so even a base of 55 adds nothing.
    EXPECT_EQ(weapon.GetShanYangAddATN(55) + weapon.GetMianYangAddATN(55) + weapon.GetTuZiAddATN(55), 0);

    Give(BuffType::山羊之力, 0);
    Give(BuffType::绵羊之力, 0);
    // The gifts have to outlast their giver: the rabbit is dead for all the questions that follow.
    rabbit.Hp = 0;
    weapon.HuDunAttacker = weapon.WuGuiFanTanFrom = rabbit.GetNode();
    // 9 lies just below the first entry, 10, and gives nothing; 10 itself gives the full first
    // share.
    EXPECT_EQ(weapon.GetShanYangAddATN(9), 0);
    EXPECT_EQ(weapon.GetShanYangAddATN(10), worth(10));
    EXPECT_EQ(weapon.GetMianYangAddATN(55), worth(25));
    EXPECT_EQ(weapon.GetTuZiAddATN(500), worth(40));
    EXPECT_EQ(weapon.CheckHuDunDecrease(1), -worth(10));
    EXPECT_EQ(weapon.CheckWuGuiATN(55), worth(45));

    // Takes the earlier gifts away, so that the next factor comes from its own record alone.
    Front(true).GetContinueDamageInfoList().clear();
    Give(BuffType::猩猩之力, 0, 3);
    EXPECT_EQ(weapon.GetXingXingDamageCOE(), 1.5f);
}

TEST_F(CoefficientsTest, BossesAndTheLastAnimalHaveRulesOfTheirOwn)
{
    FormationData formation = Formation();
    formation.boardsDic.Get(11)->typeId = 10011;
    Start(formation);
    Weapon& weapon = ThrowAtFront(false);
    EXPECT_EQ(weapon.GetWuShiDaoCOE(), 0);
    // The rule needs a side reduced to its last animal. The weapon belongs to the right, so the
    // right side's count is lowered, and the factor goes from 0 to 0.25.
    Battle().RightAliveAnimalCount = 1;
    EXPECT_EQ(weapon.GetWuShiDaoCOE(), 0.25f);

    GameConfige::_gameType = GameType::Stage_Boss;
    // The order of these three lines matters. DamageOn includes the fifth of the life without
    // using it up, the first direct call still gets it and spends it, and the second gets 0.
    EXPECT_GE(weapon.DamageOn(Front(true)), kLife / 5) << "asked";
    EXPECT_EQ(weapon.GetBossPercentageDamage(Front(true)), kLife / 5);
    EXPECT_EQ(weapon.GetBossPercentageDamage(Front(true)), 0) << "once in a turn";

    GameConfige::_gameType = GameType::World_Boss;
    GameDefines::WorldBossTurnAttackRate = { 1, 2, 3 };
    // The rate moves on every two turns and stays at the last entry: turn 1 reads entry 0, turn 3
    // entry 1, and turn 41 would be far past the end and gets 3.
    for (const auto& [turn, rate] : { std::pair(1, 1.f), { 3, 2 }, { 41, 3 } }) {
        Battle().SetTurns(turn);
        EXPECT_EQ(weapon.GetWorldBossTurnCOE(), rate);
    }
}

}
