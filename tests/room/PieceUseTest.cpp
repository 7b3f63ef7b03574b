/*
 * Checks that the text for an animal's pieces follows what the player owns: nothing, the plain
 * animal, or its hero form with some or all stars.
 */
#include "features/room/PieceUse.h"
#include "core/player/PlayerUnits.h"
#include "core/player/UnitData.h"
#include "settings/Animals.h"
#include "tests/tables/LoadTables.h"
#include "util/goods/Awards.h"

#include <gtest/gtest.h>

/// Whoever has the animal isn't told how to get it.
TEST(PieceUse, PiecesSayWhatTheyDoNextForThisPlayer)
{
    constexpr int kLion = 10019, kHeroLion = 20019;
    LoadTables();
    const auto pieces = [](int ownedType, int star) {
        auto& owned = PlayerUnits::Instance()._newActorDic;
        // The units are a shared singleton, so each call has to start without the animal of the
        // one before.
        owned.Clear();
        if (ownedType > 0) {
            const auto unit = MakePtr<NewActorData>();
            unit->typeId = ownedType;
            unit->star = star;
            owned[ownedType] = unit;
        }
        return Util::ConvertToTimeItemDes("how to get it", Animals::PieceItem(Animals::Of(kLion)), 1);
    };
    EXPECT_EQ(pieces(0, 0), "how to get it");
    EXPECT_EQ(pieces(kLion, 0), "60张让它变成英雄：等级上限更高，还会新技能。");
    // The text names the next star: with two stars it speaks of the third.
    EXPECT_EQ(pieces(kHeroLion, 2), "30张让它升到3星，变得更强。");
    EXPECT_EQ(pieces(kHeroLion, 5), "它已经满星，不再需要碎片。");
}
