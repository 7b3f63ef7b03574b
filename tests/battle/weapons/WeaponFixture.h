#pragma once

#include "settings/BattleSettings.h"
#include "settings/GameDefines.h"
#include "tests/battle/BattleFixture.h"
#include "tests/battle/weapons/Throwing.h"
#include "util/Random.h"

#include <map>

/// A battle at rest whose parts all have much life, and in which nothing may go wrong.
class WeaponFixture : public BattleFixture {
protected:
    WeaponFixture()
    {
        GameDefines::IS_RELEASE_BUILD = false; // else the game keeps its errors to itself
        Log::SetSink([](Log::Level level, std::string_view line) { EXPECT_NE(level, Log::Level::Error) << line; });
    }
    ~WeaponFixture() override { Log::SetSink({}); }

    /// Both sides have this animal in front.
    void Start(int type = 10001, int stars = 0) { Start(Throwing::WithFront(type, stars)); }
    void Start(const FormationData& formation)
    {
        Reset();
        Begin(formation);
        ASSERT_TRUE(StepUntil(GameState::WaitingForLeftInput));
        Step(3);
        GameDefines::minDamageRate = 0; // with so much life every hit would be the least one
        Battle()._myPower = Battle()._enemyPower = 1; // neither side has the edge
        for (const bool left : { true, false }) { // stages scale each side by itself
            for (const Ref<ATKAndDamage>& part : Battle().Parts(left)) {
                part->Hp = part->InitialHp = kLife;
            }
        }
    }
    /// False when the turn doesn't end.
    bool FinishTurn()
    {
        const int turn = Battle().Turns();
        for (float time = 0; time < 30 && Battle().Turns() == turn; time += kFrame) {
            Step(kFrame);
        }
        return Battle().Turns() == turn + 1;
    }
    /// What the parts of a side have lost, by their ids on the right side.
    static std::map<int, float> Losses(bool left)
    {
        std::map<int, float> losses;
        for (const Ref<ATKAndDamage>& part : Battle().Parts(left)) {
            if (part->Hp < part->InitialHp) {
                losses[part->ATKID % 100000] = part->InitialHp - part->Hp;
            }
        }
        return losses;
    }
    static ContinueDamageInfo RecordOf(ATKAndDamage& part, BuffType buff)
    {
        const auto& records = part.GetContinueDamageInfoList();
        const auto record = std::ranges::find(records, buff, &ContinueDamageInfo::_buffType);
        return record == records.end() ? ContinueDamageInfo() : *record;
    }
    static int CountWith(bool left, BuffType buff)
    {
        return static_cast<int>(std::ranges::count_if(Battle().Parts(left),
            [&](const Ref<ATKAndDamage>& part) { return RecordOf(*part, buff)._damageCounts > 0; }));
    }
    static int InAir() { return static_cast<int>(Battle().weaponList.size()); }
    static AnimalATKAndDamage& Front(bool left) { return Throwing::AnimalAt(left, Throwing::kFront); }
    static float Lost(const ATKAndDamage& part) { return part.InitialHp - part.Hp; }

    static constexpr float kLife = 1000;
};
