/*
 * Has each prop taken by a flying stone and looks for a sign that it worked. Take throws the
 * stone, offers the prop in its path and lets two frames pass; SignOf tells what to look for and
 * when, either some seconds later or once FinishTurn has ended the turn. Signs read the shared
 * battle state: stones in the air, losses, buff records and Hp. The tests after that cover single
 * props in special situations, such as a steal with nothing to steal, a rain that is stopped or a
 * punishment that comes late.
 */
#include "battle/BattleEvents.h"
#include "battle/flow/BattleTally.h"
#include "battle/props/FieldProps.h"
#include "battle/props/PropItem.h"
#include "battle/props/TakenProps.h"
#include "battle/weapons/LiuXingHuoYuParent.h"
#include "core/events/Battle.h"
#include "core/player/PlayerBag.h"
#include "core/player/PlayerTutorial.h"
#include "core/player/PropRecords.h"
#include "features/NewbeeFlagBit.h"
#include "services/ParticleManager.h"
#include "tests/battle/weapons/WeaponFixture.h"
#include "tutorial/Lessons.h"

using namespace Throwing;

namespace {

class PropsTest : public WeaponFixture {
protected:
    static constexpr int kLevel = 10;

    static Weapon& Current() { return *Battle().CurrentWeapon()->Get<Weapon>(); }
    /// The left side throws high over the others and takes the prop.
    void Take(PropType type)
    {
        // Aims 4.5 above the front enemy, so that the stone passes over the others and what they
        // lose comes from the prop and not from the throw.
        ThrowAt(true, FrontOf(false) + Vec2 { 0, 4.5f });
        Step(0.2f);
        OfferProp(type, kLevel);
        Step(2 * kFrame);
    }
    /// How many parts of the left side have more than half of their life.
    static int Healed()
    {
        // The comparison is strict. The test sets the left side to exactly half before the prop is
        // taken, so parts that weren't healed are left out.
        return static_cast<int>(std::ranges::count_if(
            Battle().Parts(true), [](const Ref<ATKAndDamage>& part) { return part->Hp > kLife / 2; }));
    }
    static LiuXingHuoYuParent& Sky()
    {
        return World::Instance().Find("BattleRoot/LiuXingHuoYu_R")->GetOrAdd<LiuXingHuoYuParent>();
    }

    /// What shows that a prop has worked: so many seconds after it was taken, or when the turn is over.
    struct Sign {
        float after;
        bool (*shows)();
    };
    // A marker and not a time: no real wait is negative, so it can't be mixed up with a sign that
    // shows after 0 seconds.
    static constexpr float kAtTurnEnd = -1;
    static Sign SignOf(PropType type)
    {
        using enum PropType;
        using Buff = BuffType;
        // Together 26, the number of parts on a side. Signs compare with the sum or with one of
        // the groups to show whom a prop reaches.
        constexpr int kAnimals = 6, kRopes = 5, kWood = 15;
        switch (type) {
        case 火球:
            return { 0, [] { return Current()._damageType == DamageType::火球; } };
        case 流星火雨:
            return { kAtTurnEnd, [] { return Losses(false).size() >= 4; } };
        case 隐身:
            return { kAtTurnEnd, [] { return std::abs(Battle().Taken().InvisibleDamageRate(true) - 0.4f) < 0.001f; } };
        case 治疗:
            // The front animal started at half of its life, so a quarter of the full life was
            // added.
            return { kAtTurnEnd, [] { return Front(true).Hp == kLife * 0.75f; } };
        case 冰冻:
            return { 0, [] { return Current()._damageType == DamageType::冰块; } };
        case 分身:
            return { 0, [] { return InAir() == 3; } };
        case 缩小:
            // The stone flies past everyone, so the hit that shrinks its target is dealt here by
            // hand before the buff is counted.
            return { 0, [] { return Current().TakeDamage(Front(false)), CountWith(false, Buff::缩小) == 1; } };
        case 战魂:
            return { kAtTurnEnd, [] { return CountWith(true, Buff::战魂) == kAnimals + kRopes + kWood; } };
        case 狙击:
            return { kAtTurnEnd, [] { return Battle().Taken().JuJiTimes(true) > 0; } };
        case 反弹:
            return { kAtTurnEnd, [] { return CountWith(true, Buff::反弹) == 1; } };
        case 雷电:
            return { 0.6f, [] { return Losses(false).size() == 1; } };
        case 暴雪:
            return { kAtTurnEnd, [] { return Losses(false).size() >= 3; } };
        case 双击:
            return { 0.55f, [] { return InAir() == 2; } };
        case 蓄力:
            return { kAtTurnEnd, [] { return CountWith(true, Buff::蓄力) == 1; } };
        case 爆破:
            return { 0, [] {
                        // Puts the stone close above the front enemy and sets the blast off
                        // directly, since its own path leads too high. At least two parts have to
                        // lose life, which shows that the blast reaches beyond the one it was
                        // called for.
                        Current().GetNode().SetWorldPosition(FrontOf(false) + Vec2 { 0, 0.45f });
                        Current().CheckBaoPo(Front(false).GetBodyTrans());
                        return Losses(false).size() >= 2;
                    } };
        case 愈合:
        case 修理:
        case 急救:
            // Three props share this sign: just one part of the side gets above half of its life.
            return { kAtTurnEnd, [] { return Healed() == 1; } };
        case 弹幕:
            return { kAtTurnEnd, [] { return CountWith(true, Buff::弹幕) == 1; } };
        case 护盾:
            return { kAtTurnEnd, [] { return static_cast<bool>(Battle()._chaiQuanHuDun); } };
        case 强化:
            return { 0, [] { return Current().GetQiangHuaAddATN() == 46; } };
        case 猛袭:
            return { 0.85f, [] { return InAir() == 9; } };
        case 迷幻:
            return { kAtTurnEnd, [] { return CountWith(false, Buff::迷幻) == 1; } };
        case 变大:
            return { 0, [] { return Current().GetNode().Scale().x > 0.22f; } };
        case 冰球:
            return { 0, [] { return Current()._damageType == DamageType::冰球; } };
        case 万雷:
            return { 1.1f, [] { return CountWith(false, Buff::感电) >= 2; } };
        case 神愈:
            return { kAtTurnEnd, [] { return Healed() == kAnimals + kRopes + kWood; } };
        case 偷窃:
            // The test names 爆破 as the other side's last prop, so after the steal the stone
            // carries that one and not the steal itself.
            return { 0, [] { return Current().eatPropType == 爆破 && Current().eat_baoPo == 0; } };
        case 堡垒:
            return { kAtTurnEnd, [] { return CountWith(true, Buff::反弹) == kAnimals; } };
        case 天谴:
            return { 0, [] { return CountWith(false, Buff::天谴) == kAnimals + kRopes + kWood; } };
        case 瞄准:
            return { kAtTurnEnd,
                [] { return Battle().Taken().PropParamDic.Get(PropParamString::_miaozhunLeftCounter) > 0; } };
        case 生长:
            // Just the ropes recover here, and just the wood for the next prop, so the exact count
            // also shows that nothing else was healed.
            return { kAtTurnEnd, [] { return Healed() == kRopes; } };
        case 修复:
            return { kAtTurnEnd, [] { return Healed() == kWood; } };
        case 魔化:
            return { kAtTurnEnd, [] { return Front(true).GetNode().Scale().y > 1.29f; } };
        default:
            // A type without a case of its own ends here as well, and passes just if the stone has
            // taken 剧毒.
            return { 0, [] { return Current().eatPropType == 剧毒; } };
        }
    }
};

class EveryProp : public PropsTest, public testing::WithParamInterface<int> { };

TEST_P(EveryProp, IsTakenInFlightWithItsBannerAndWorks)
{
    struct Banners : Tracked {
        std::vector<int> props;
    } banners;
    const auto type = static_cast<PropType>(GetParam());
    Start();
    EventManager::Instance().RegisterEvent(EID_PlayPropEvent,
        { &banners,
            [&](Maybe<EventParam> param) { banners.props.push_back(param.As<EventPlayPropEvent>()->propID); } });
    for (const Ref<ATKAndDamage>& part : Battle().Parts(true)) {
        // Half of the life leaves room for healing and makes Healed begin at 0.
        part->Hp = kLife / 2;
    }
    // Has to be set before the prop is taken, because a steal looks at the other side's last prop
    // at that moment.
    Battle().Props().LastPropID(false) = static_cast<int>(PropType::爆破);
    Take(type);
    const Sign sign = SignOf(type);
    // Signs with a time are read while the stone is still under way, since many of them look at it
    // through Current().
    if (sign.after != kAtTurnEnd) {
        Step(sign.after);
        EXPECT_TRUE(sign.shows());
    }
    ASSERT_TRUE(FinishTurn());
    // For a sign with a time the first half is already true, so shows isn't called again. By now
    // its stone may be gone, and some signs change the battle when they are asked.
    EXPECT_TRUE(sign.after != kAtTurnEnd || sign.shows());
    // Exactly one banner, with the prop's own id. A second one would fail the test, also for the
    // steal, which brings another prop along.
    EXPECT_EQ(banners.props, std::vector { GetParam() });
    EXPECT_EQ(Battle().Tally().TakenProps().Get(GetParam()), 1);
}
// The end of the range is left out, so + 1 makes the last kind part of it.
INSTANTIATE_TEST_SUITE_P(Props, EveryProp, testing::Range(1, kPropKinds + 1), testing::PrintToStringParamName());

TEST_F(PropsTest, AStealOfAStealAndLightningWithoutEnemiesDoNothing)
{
    Start();
    // The other side's last prop is a steal itself, so there is nothing to pass on and the tally
    // stays at one prop.
    Battle().Props().LastPropID(false) = static_cast<int>(PropType::偷窃);
    Take(PropType::偷窃);
    EXPECT_EQ(Battle().Tally().PropCount(), 1);
    for (const Ref<ATKAndDamage>& part : Battle().Parts(false)) {
        part->Hp = 0;
    }
    // With the whole right side dead both kinds of lightning find no target. They still count as
    // taken, which brings the tally from 1 to 3.
    Current().OnGetProp(PropType::雷电, false, 1);
    Current().OnGetProp(PropType::万雷, false, 1);
    EXPECT_EQ(Battle().Tally().PropCount(), 3);
}

TEST_F(PropsTest, TheSparklesOfAPropGoWithIt)
{
    Start();
    const Maybe<Node> prop = Battle().Props().InstantiateProp(static_cast<int>(PropType::治疗), true, kLevel);
    const int sparkles = prop->Get<PropItem>()->cur_eff_id;
    const Ref<Node> shown = ParticleManager::Instance().GetParticleByID(sparkles).Get();
    ASSERT_TRUE(shown && shown->Active());
    Step(0.2f);
    for (int frame = 0; frame < 2; ++frame) { // in the first one it begins
        ParticleManager::Instance().Update();
    }
    EXPECT_EQ(shown->WorldPosition(), prop->WorldPosition());
    Battle().Props().Remove();
    Step(2 * kFrame);
    // The effect may have been destroyed or just switched off; both count as gone.
    EXPECT_FALSE(shown && shown->Active());
}

TEST_F(PropsTest, ABarrageHasTheStrengthOfItsLevelAndIsUsedUp)
{
    Start();
    Take(PropType::弹幕);
    ASSERT_TRUE(FinishTurn());
    Step(5); // the first stone is gone
    ThrowAtFront(true);
    // Long enough for the barrage to add its stones to the one thrown and short enough for all
    // three to be in the list still.
    Step(0.06f);
    std::vector<float> shares;
    for (const Ref<Weapon>& shot : Battle().weaponList) {
        shares.push_back(shot->base伤害倍数);
    }
    // The middle stone keeps its full strength and the two beside it get 0.7, the share for this
    // level.
    EXPECT_EQ(shares, (std::vector { 0.7f, 1.f, 0.7f }));
    EXPECT_EQ(CountWith(true, BuffType::弹幕), 0);
}

TEST_F(PropsTest, ARainMayOutnumberItsPointsAndStaysStopped)
{
    Start();
    Node& caller = Front(true).GetNode();
    // Asks for 25 stones, and half a second later just two are in the air, so the rain has most of
    // its work before it when it is stopped.
    Sky().OnShot(1, caller, true, false, false, 25);
    Step(0.5f);
    EXPECT_EQ(InAir(), 2);
    Sky().StopShot();
    Sky().OnShot(1, caller, false, false, false, 1);
    Step(1);
    // One stone after a whole second means that the first rain didn't go on beside the second. Its
    // damage type shows that it belongs to the second call, made with false where the first had
    // true.
    ASSERT_EQ(InAir(), 1);
    EXPECT_EQ(Battle().weaponList[0]->_damageType, DamageType::暴雪);
}

TEST_F(PropsTest, AReboundRenewsEveryRecord)
{
    Start();
    for (int i = 0; i < 2; ++i) {
        // Two weak records of the same buff, 0.1 each. Taking the prop has to lift both to 1 and
        // may not add a third.
        Front(true).AddContinueDamage({ ._buffType = BuffType::反弹, ._damage = 0.1, ._damageCounts = 3 });
    }
    Take(PropType::反弹);
    Battle().Taken().CheckAnimation_GetProp_Rebound();
    ASSERT_EQ(Front(true).GetContinueDamageInfoList().size(), 2u);
    for (const ContinueDamageInfo& record : Front(true).GetContinueDamageInfoList()) {
        EXPECT_NEAR(record._damage, 1, 0.001);
    }
}

TEST_F(PropsTest, PunishmentFallsLaterOnTheFittestAnimal)
{
    Start();
    AnimalATKAndDamage& fittest = AnimalAt(false, 5);
    // Twice the life of the others makes this animal the clear choice. Hp and InitialHp are raised
    // together so that it counts as unhurt.
    fittest.Hp = fittest.InitialHp = 2 * kLife;
    Take(PropType::天谴);
    // The punishment has to wait while the turn of the taker and the next one of the other side
    // end. Each new throw goes high over the enemies, so a loss could come from nothing but the
    // punishment, which falls after the third turn's end.
    for (const bool left : { false, true }) {
        ASSERT_TRUE(FinishTurn());
        EXPECT_EQ(Lost(fittest), 0);
        ThrowAt(left, FrontOf(!left) + Vec2 { 0, 4.5f });
    }
    ASSERT_TRUE(FinishTurn());
    Step(1);
    EXPECT_GT(Lost(fittest), 0);
    // The front enemy bears the mark too but stays unhurt, as just one animal is struck.
    EXPECT_EQ(Lost(Front(false)), 0);
}

TEST_F(PropsTest, TheFirstPropOfOnesOwnIsCertainAndUsesUpNoComic)
{
    Start();
    PlayerTutorial& player = PlayerTutorial::Instance();
    player.SetNewbeeFinish(Lessons::kProps);
    PlayerBag::Instance().myPropData = MakePtr<PlayerBag::UserPropData>();
    PlayerBag::Instance().myPropData->ownPropList = { MakePtr<PropInfo>(PropInfo { .propId = 1 }) };
    PlayerBag::Instance().myPropData->Map = { { 1 } };
    // The first question gives certainty and sets the MagicShow flag, so the second, with the same
    // bag, falls below 1. The calls can't be swapped or repeated without changing the result.
    EXPECT_EQ(Battle().Props().GetPropRate(), 1);
    EXPECT_LT(Battle().Props().GetPropRate(), 1);
    EXPECT_TRUE(player.isNewbeeFlagBitDone(NewbeeFlagBit::MagicShow));
    EXPECT_FALSE(player.isNewbeeFlagBitDone(NewbeeFlagBit::StageNew_Ani3));
}

}
