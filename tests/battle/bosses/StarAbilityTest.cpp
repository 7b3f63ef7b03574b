/*
 * Checks what sticks and starred heroes add to a battle, without a screen. A helper writes the
 * ability's values into the table row, puts the stick or hero into the left formation and begins
 * the battle; the test then asks UpStarAbilityManager directly and compares the number. The order
 * matters, because the values and types have to be in place when the battle begins. Battle, tables
 * and manager are shared, so tests that go through several kinds call Reset before each new
 * beginning.
 */
#include "battle/abilities/TurnAbilities.h"
#include "battle/abilities/UpStarAbilityManager.h"
#include "battle/rigging/FormationBuilder.h"
#include "battle/weapons/WeaponClasses.h"
#include "tables/room/UnitTables.h"
#include "tests/battle/HeadlessBattle.h"

#include <gtest/gtest.h>

namespace {

class StarAbility : public testing::Test, public HeadlessBattle {
protected:
    static constexpr int kTopRope = 115000, kTopBoard = 116000, kTopKnot = 116002, kAnimal = 105000;

    /// The first star's values.
    template <class Table> static void SetValues(int kind, const Floats& values)
    {
        // The row is changed in place, which is what the const_cast is for, and the row for 20000
        // + kind has to exist. Each value becomes a list of its own with one entry for the first
        // star: { 0.25, 2 } is stored as { { 0.25 }, { 2 } }.
        FloatLists& lists = const_cast<FloatLists&>(Table::Instance().GetData(20000 + kind)->upStarValue);
        lists.clear();
        std::ranges::transform(values, std::back_inserter(lists), [](float value) { return Floats { value }; });
    }
    /// All own sticks are of that kind; with values they are heroes of one star.
    void BeginWithSticks(int kind, const Floats& values = {})
    {
        FormationData own = Formation();
        for (const auto& [place, board] : own.boardsDic) {
            // Kind 65 with values becomes type 20065 with one star; kind 66 without values becomes
            // type 10066 with none, and its effect then has to come from the plain stick.
            board->typeId = (values.empty() ? 10000 : 20000) + kind;
            board->star = values.empty() ? 0 : 1;
        }
        SetValues<TableBoards>(kind, values);
        Begin(own, Formation());
        Step(0.4f);
    }
    void BeginWithHero(int kind, const Floats& values)
    {
        FormationData own = Formation();
        // Just the actor in place 5 becomes the hero. It is the one the tests reach as kAnimal and
        // the one Marked names as the giver, 105.
        own.actorsDic.Get(5)->typeId = 20000 + kind;
        own.actorsDic.Get(5)->star = 1;
        SetValues<TableAnimals>(kind, values);
        Begin(own, Formation());
    }
    static UpStarAbilityManager& Stars() { return UpStarAbilityManager::Instance(); }
    // Puts a buff from the left side's place 5 on the enemy part 1000 and returns that part, so
    // the call can stand inside a question. Two calls leave two records, which the case with the
    // bananas relies on.
    static ATKAndDamage& Marked(BuffType buff)
    {
        Part(1000).AddContinueDamage({ ._buffType = buff, ._damageCounts = 2, ._tFromAniPosID = 105 });
        return Part(1000);
    }
};

/// The other client's account brings its buffs along.
TEST_F(StarAbility, ARebuiltSideGetsNoSecondGift)
{
    BeginWithSticks(64);
    EXPECT_TRUE(GameManager::IsObjGetBuff(Part(kAnimal).GetNode(), BuffType::恶煞加成));
    // A value that differs from the one set at the start shows whether rebuilding the tree
    // overwrites it.
    Part(kAnimal).InitialHp = 5000; // a treasure's work
    Battle().Builder().InstantiateTree(FormationBuilder::LeftSide);
    Step(1);
    EXPECT_FALSE(GameManager::IsObjGetBuff(Part(kAnimal).GetNode(), BuffType::恶煞加成));
    EXPECT_EQ(Part(kAnimal).InitialHp, 5000);
}

TEST_F(StarAbility, HeroesGiveTheirValues)
{
    const struct {
        int kind;
        // Runs after the battle has begun, so that Part finds the nodes of the fresh battle. Where
        // a case needs a special situation, a comma expression sets it up before the question.
        float (*ask)();
        // With 0.25 as the first value a factor of 1 becomes 1.25 and 100 becomes 125. Reductions
        // multiply: two bananas leave 100 * 0.75 * 0.75 = 56.25.
        float expected;
    } cases[] = {
        { 1, [] { return Stars().CheckWeaponSpeed(Part(kAnimal)); }, 1.25f },
        { 3, [] { return Stars().CheckCangShuRecoverDebuff(100, (Marked(BuffType::香蕉), Marked(BuffType::香蕉))); },
            56.25f },
        { 4, [] { return Stars().CheckDaZuiHuaDamage(8, { BuffType::大嘴花, 0, 1, 0, 105 }, Part(1000)); }, 10 },
        { 6, [] { return Stars().CheckHuLiDamage(Part(16002), Part(kAnimal)); }, 2 },
        { 6, [] { return Stars().CheckHuLiDamage(Part(16000), Part(kAnimal)); }, 0 },
        { 7, [] { return Stars().GetQiEDamage(Marked(BuffType::冰块)); }, 0.25f },
        { 13, [] { return Stars().CheckLongMaoRate(Part(kAnimal)); }, 0 },
        { 13, [] { return ++Part(kAnimal).升星特性触发次数, Stars().CheckLongMaoRate(Part(kAnimal)); }, 0.25f },
        { 16, [] { return Stars().CheckShanYangDecreaseDamage(Marked(BuffType::山羊之力)); }, 0.25f },
        { 18, [] { return Stars().CheckUpStarBuffWhenATKInit(100, Part(kAnimal)); }, 125 },
        { 20,
            [] { return Battle()._lastAttacker = Part(kAnimal).GetNode(), 1.f * Stars().GetKaoLaRecouverObjCounts(); },
            3 },
        { 23, [] { return Stars().CheckXiongMaoDecreaseDamage(Part(kAnimal)); }, 0 },
        { 23,
            [] {
                // The reduction depends on who attacked last. The case before this one names no
                // attacker and gets 0; with an enemy as the last attacker the same animal gets
                // 0.25.
                return Battle()._lastAttacker = Part(1000).GetNode(),
                       Stars().CheckXiongMaoDecreaseDamage(Part(kAnimal));
            },
            0.25f },
        { 26, [] { return Stars().CheckLongBaoBaoATNAdd(Part(kAnimal)); }, 2 },
        { 30, [] { return Stars().CheckMianYangDecreaseDamage(Part(kAnimal)); }, 0.25f },
    };
    for (const auto& [kind, ask, expected] : cases) {
        // Clears away the buffs, trigger counts and last attacker of the case before, which would
        // change the next answer.
        Reset();
        BeginWithHero(kind, { 0.25f, 2 });
        EXPECT_FLOAT_EQ(ask(), expected) << kind;
    }
}

TEST_F(StarAbility, SticksGiveTheirValues)
{
    const struct {
        int kind;
        float value;
        float (*ask)();
        // The part asked about matters as much as the value. Kind 0 gives 0.2 to an own animal and
        // 0 to an enemy, and kind 23 with the value 1 gives 0.5 for the rope but 1 for the board.
        float expected;
    } cases[] = {
        { 0, 0.2f, [] { return Stars().Check钢甲棍DecreaseDamage(Part(kAnimal)); }, 0.2f },
        { 0, 0.2f, [] { return Stars().Check钢甲棍DecreaseDamage(Part(1000)); }, 0 },
        { 12, 30, [] { return Stars().Check火焰棍UpStar(Part(kAnimal)); }, 30 },
        { 22, 1, [] { return 1.f * Stars().Check麻绳棍DecreaseDamage(Part(kTopRope)); }, 1 },
        { 23, 1, [] { return Stars().Check铁锁棍DecreaseDamage(Part(kTopRope)); }, 0.5f },
        { 23, 1, [] { return Stars().Check铁锁棍DecreaseDamage(Part(kTopBoard)); }, 1 },
        { 24, 1, [] { return 1.f * Stars().Check岩石棍DecreaseDamage(Part(kTopBoard)); }, 1 },
        { 25, 0, [] { return Stars().Check合金棍DecreaseDamage(Part(kTopBoard)); }, 1 },
    };
    for (const auto& [kind, value, ask, expected] : cases) {
        Reset();
        BeginWithSticks(kind, { value });
        EXPECT_FLOAT_EQ(ask(), expected) << kind;
    }
}

// A hit on one rope is partly carried by the others in proportion to their Hp. The ropes with 30
// and 20 lose 9 and 6, and these 15 come off the 100, which leaves 85 for the rope that was hit.
TEST_F(StarAbility, TheBloodMoonSharesAHitAmongLivingRopes)
{
    BeginWithSticks(66);
    ATKList ropes = Battle().LeftATKList();
    std::erase_if(ropes, [](const Ref<ATKAndDamage>& part) { return part->_objType != ObjType::Rope; });
    // Read by index for each rope found, so the side may not have more than five. The last two are
    // dead and must neither give nor take a share.
    const float before[] = { 50, 30, 20, 0, 0 };
    for (size_t i = 0; i < ropes.size(); ++i) {
        ropes[i]->Hp = before[i];
    }
    EXPECT_EQ(Stars().TryDealXueYueGun(100, *ropes[3]), 100); // a dead one passes nothing on
    EXPECT_FLOAT_EQ(Stars().TryDealXueYueGun(100, *ropes[0]), 85);
    EXPECT_FLOAT_EQ(ropes[1]->Hp, 21);
    EXPECT_FLOAT_EQ(ropes[2]->Hp, 14);
    // A board isn't a rope, so it bears the whole hit.
    EXPECT_EQ(Stars().TryDealXueYueGun(100, Part(kTopBoard)), 100);
}

TEST_F(StarAbility, DragonScalesCapOnceAndBlockOneWeaponForEachCharge)
{
    BeginWithSticks(62, { 0.5f, 1, 2 });
    const float full = Part(kTopBoard).InitialHp;
    // A hit of ten times the full life comes through unchanged and doesn't use up the cap: the
    // next one, as large as the full life, is still cut to half by the value 0.5. The third shows
    // that the cap is spent.
    EXPECT_EQ(Stars().Check龙鳞棍DecreaseDamage(Part(kTopBoard), 10 * full), 10 * full);
    EXPECT_EQ(Stars().Check龙鳞棍DecreaseDamage(Part(kTopBoard), full), full / 2);
    EXPECT_EQ(Stars().Check龙鳞棍DecreaseDamage(Part(kTopBoard), full), full);
    // The last value, 2, stands for two charges: two weapons are blocked and the third gets
    // through. Each round makes a new weapon and puts it to the board and the rope, which have to
    // give the same answer.
    for (const bool blocked : { true, true, false }) {
        Weapon& weapon = MakeWeapon(dynamic_cast<AnimalATKAndDamage&>(Part(1000)), {});
        EXPECT_EQ(Stars().Check龙鳞棍Invincible(Part(kTopBoard), weapon), blocked);
        EXPECT_EQ(Stars().Check龙鳞棍Invincible(Part(kTopRope), weapon), blocked);
    }
}

TEST_F(StarAbility, ThunderAndNanoSticksCountTheirCharges)
{
    BeginWithSticks(61);
    // The attacker is from the own side here, so nothing may be recorded. The same call with the
    // enemy part 1000 leaves one entry for the board, while the knot hit right after it gets none.
    Stars().CheckKuangLeiGunDamage(Part(kAnimal), Part(kTopBoard));
    EXPECT_TRUE(Battle().Abilities().KuangLeiGunDic.Empty());
    Stars().CheckKuangLeiGunDamage(Part(1000), Part(kTopBoard));
    Stars().CheckKuangLeiGunDamage(Part(1000), Part(kTopKnot));
    EXPECT_EQ(Battle().Abilities().KuangLeiGunDic[Part(kTopBoard)].size(), 1u);
    EXPECT_EQ(Battle().Abilities().KuangLeiGunDic[Part(kTopKnot)].size(), 0u);

    Reset();
    BeginWithSticks(65, { 0.5f, 1, 0, 3 });
    Stars().CheckNaMiGunRecover(Part(kAnimal));
    Stars().CheckNaMiGunRecover(Part(kAnimal));
    // The uses are counted under key 3 on the part the animal hangs from, not on the animal. Two
    // calls make 2, but the amount recorded below stays at half of the base value and doesn't add
    // up.
    EXPECT_EQ(Part(kAnimal)._hangTrans->Get<ATKAndDamage>()->abilityTriggerDic.Get(3), 2);
    EXPECT_FLOAT_EQ(Battle().Abilities().NaMiGunDic[Part(kAnimal)], Part(kAnimal).GetJingHuaShuiYueBaseHp() / 2);
}

TEST_F(StarAbility, AnimalsBeginWithTheGiftsOfTheirSticksWithoutAScreen)
{
    BeginWithSticks(63, { 0.4f, 2, 1, 3 });
    EXPECT_EQ(GameManager::GetBuffRest(Part(kAnimal).GetNode(), BuffType::反弹), 2);
    EXPECT_EQ(GameManager::GetBuffRest(Part(kAnimal).GetNode(), BuffType::多次反弹), 2);

    Reset();
    BeginWithSticks(64, { 0.2f, 2, 1, 0.5f });
    EXPECT_FLOAT_EQ(Stars().GetEShaGunAdd(Part(kAnimal)), 0.2f);
    // A single lost point of Hp is enough to raise the bonus by the last value: 0.2 * (1 + 0.5) =
    // 0.3.
    Part(kAnimal).Hp -= 1;
    EXPECT_FLOAT_EQ(Stars().GetEShaGunAdd(Part(kAnimal)), 0.3f);
}

}
