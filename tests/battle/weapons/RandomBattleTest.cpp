/*
 * Plays each of five seeded battles twice and expects the second run to repeat the first frame by
 * frame. FramesOf reduces each frame to one number, and the test compares the two lists exactly,
 * without a tolerance. The log sink is set before play, so an error logged in either run fails the
 * test.
 */
#include "tests/battle/weapons/RandomBattle.h"
#include "settings/GameDefines.h"

#include <gtest/gtest.h>

namespace {

class RandomBattles : public testing::TestWithParam<int> { };

/// One number for each frame, of all that it holds.
std::vector<double> FramesOf(int seed)
{
    RandomBattle game;
    GameDefines::IS_RELEASE_BUILD = false; // else the game keeps its errors to itself
    Log::SetSink([](Log::Level level, std::string_view line) { EXPECT_NE(level, Log::Level::Error) << line; });
    std::vector<double> frames;
    EXPECT_TRUE(game.Play(seed,
        [&] {
            double sum = static_cast<int>(game.Battle().GameState());
            for (const bool left : { true, false }) {
                for (const Ref<ATKAndDamage>& part : game.Battle().Parts(left)) {
                    const Vec2 place = part ? part->GetBodyTrans().WorldPosition() : Vec2();
                    sum += part ? double { part->Hp } + place.x + place.y : 0;
                }
            }
            frames.push_back(sum);
        }))
        << "still at turn " << game.Battle().Turns();
    Log::SetSink({});
    return frames;
}

TEST_P(RandomBattles, EndAndRepeatBitForBit)
{
    const std::vector<double> first = FramesOf(GetParam());
    const std::vector<double> again = FramesOf(GetParam());
    // mismatch stops at the first unequal frame, so a failure prints how many frames agreed.
    EXPECT_EQ(std::ranges::mismatch(first, again).in1 - first.begin(), std::ssize(first)) << "frames that are alike";
}
INSTANTIATE_TEST_SUITE_P(Seeds, RandomBattles, testing::Range(1, 6), testing::PrintToStringParamName());

}
