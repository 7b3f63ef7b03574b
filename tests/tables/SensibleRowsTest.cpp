/*
 * Holds the loaded table data to rules of balance between rows: pay that must not fall, prices
 * that must not rise, and fixed bounds for single rows. The fixture calls LoadTables before each
 * test, and a broken rule prints the ids of the rows concerned. Goods are lists with the item
 * first and its count second.
 */
#include "features/shops/stores/ShopPrices.h"
#include "settings/EquipmentSettings.h"
#include "tables/modes/CoopBossTables.h"
#include "tables/modes/DailyChallengeTables.h"
#include "tables/ranks/GradeTables.h"
#include "tables/room/EquipmentTables.h"
#include "tables/stages/StageTables.h"
#include "tests/TempFolder.h"
#include "tests/tables/LoadTables.h"

#include <gtest/gtest.h>

namespace {

constexpr int kExperience = 100001;

/// Who gets on never finds that the step before it paid more.
class SensibleRows : public testing::Test {
protected:
    SensibleRows() { LoadTables(); }

    // Takes the first entry for the item and gives 0 when there is none, so a missing good counts
    // as less than any positive amount. An entry without a count throws from at(1).
    static int CountOf(const IntLists& goods, int item)
    {
        const auto found = std::ranges::find(goods, item, [](const Ints& some) { return some.at(0); });
        return found == goods.end() ? 0 : found->at(1);
    }

private:
    TempFolder _device;
};

/// Looking at the elite stages moves the team there.
TEST_F(SensibleRows, ATeamGathersNoLessOnAnEliteStage)
{
    constexpr int kElite = 2;
    constexpr size_t kChance = 2;
    const auto& stages = TableStage::Instance().Values();
    for (const DataStage& elite : stages) {
        for (const DataStage& stage : stages) {
            for (const Ints& find : stage.hang_up_stage_award) {
                // Finds with a zero chance or from stages without a chapter set no bar. An elite
                // stage is held against all the others, whatever their chapters.
                if (elite.stageType == kElite && stage.stageType != kElite && stage.chapter > 0
                    && find.at(kChance) > 0) {
                    EXPECT_GE(CountOf(elite.hang_up_stage_award, find[0]), find[1]) << elite.id << " and " << stage.id;
                }
            }
        }
    }
}

TEST_F(SensibleRows, AHarderCoopBossPaysNoLess)
{
    constexpr int kFirstCard = 50000, kLastCard = 59999; // each boss has its own
    const auto& bosses = Table2VEBattleStage::Instance().Values();
    for (const auto& boss : bosses) {
        for (const auto& easier : bosses) {
            for (const Ints& good : easier.reward) {
                const bool card = good.at(0) >= kFirstCard && good[0] <= kLastCard;
                // Bosses are compared only when one is no higher in both respects; stage 2 at
                // difficulty 1 and stage 1 at difficulty 2 say nothing about each other.
                if (!card && easier.stageID <= boss.stageID && easier.difficulty <= boss.difficulty) {
                    EXPECT_GE(CountOf(boss.reward, good[0]), good[1]) << boss.id << " and " << easier.id;
                }
            }
        }
    }
}

TEST_F(SensibleRows, ADailyChallengeIsWorthASweepOnTheLastLevelToo)
{
    for (const DataStageDailyChallenge& stage : TableStageDailyChallenge::Instance().Values()) {
        EXPECT_TRUE(std::ranges::any_of(stage.award, [](const Ints& good) { return good.at(0) != kExperience; }))
            << stage.stageId;
    }
}

/// A failure costs one of the two.
TEST_F(SensibleRows, CompoundedGemsAreWorthNoLessThanTheTwoBefore)
{
    for (const DataGemProperty& gem : TableGemProperty::Instance().Values()) {
        const auto next = TableGemProperty::Instance().First([&](const DataGemProperty& row) {
            return row.property_type == gem.property_type && row.grade == gem.grade + 1;
        });
        // Without an entry for the next grade the chance stays 1.
        double chance = 1;
        for (const Floats& odds : GameDefines::GemMakeList) {
            chance = next && odds.at(0) == static_cast<float>(next->grade) ? odds.at(1) : chance;
        }
        if (next) {
            // With property 100, next 250 and chance 0.8 the mean is 0.8 * 250 + 0.2 * 100 = 220,
            // above the 200 of two gems. The 0.001 allows for rounding.
            EXPECT_GE(chance * next->property + (1 - chance) * gem.property, 2 * gem.property - 0.001) << gem.id;
        }
    }
}

TEST_F(SensibleRows, APromotionMakesNoChestDearer)
{
    const auto& leagues = TableChampionConfig::Instance().Values();
    for (size_t i = 1; i < leagues.size(); ++i) {
        for (size_t price = 0; price < leagues[i].priceArr.size(); ++price) {
            // The row before is taken as the lower league, so the order of the rows matters.
            EXPECT_LE(leagues[i].priceArr[price], leagues[i - 1].priceArr.at(price)) << leagues[i].id;
        }
    }
}

/// The forge shows what the next strengthening brings up to twice a piece's level, and the bag's colours choose pieces
/// up to level 5.
TEST_F(SensibleRows, PlainGearShowsTheGainOfItsFirstTenStrengthenings)
{
    constexpr int kHighestPlainQuality = 4, kLevel = 5;
    for (const DataEquipment& piece : TableEquipment::Instance().Values()) {
        EXPECT_TRUE(piece.quality > kHighestPlainQuality || piece.level == kLevel) << piece.equipId;
    }
}

}
