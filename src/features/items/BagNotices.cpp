/*
 * Answers whether something in the bag asks for attention, reading the player's goods, daily
 * state, level and tutorial flags.
 */
#include "features/items/BagNotices.h"

#include "core/player/PlayerBag.h"
#include "core/player/PlayerDaily.h"
#include "core/player/PlayerLevel.h"
#include "core/player/PlayerTutorial.h"
#include "features/NewbeeFlagBit.h"
#include "features/items/BreakSets.h"
#include "settings/EquipmentSettings.h"
#include "settings/GameDefines.h"
#include "settings/ItemSettings.h"
#include "tables/room/EquipmentTables.h"
#include "util/DataCache.h"
#include "util/room/Bag.h"

bool Util::GetBagGemIsComposition()
{
    return DataCache::Ask(RedPointType::BagGemIsComposition, [] {
        const IntLists types = GameDefines::PackTypeSetting();
        // Both gems must lie in one entry of the bag, since the test looks at each good's own
        // count.
        return Witness::Any(PlayerBag::Instance().goodList, [&](const Ptr<GoodData>& good) {
            const bool isGem = std::ranges::count(types[1], good->type()) > 0;
            const auto gem = isGem && good->count >= 2 ? good->GemPropertyData() : nullptr;
            return gem && gem->grade >= 5 && gem->grade <= 9;
        });
    });
}

bool Util::HasNewUsables()
{
    // The predicate accepts every entry, so it only matters that the list isn't empty.
    return GetPackCurNum(static_cast<int>(PackType::Consumption)) > 0
        && Witness::Any(PlayerDaily::Instance().ShowCostRedPoint, [](int) { return true; });
}

bool Util::IsMaterialTabFull() { return GetPackFullState(static_cast<int>(PackType::Material)); }

bool Util::KnowsBreaking()
{
    // Either is enough: with the flag done, a player below the unlock level passes too.
    return PlayerTutorial::Instance().isNewbeeFlagBitDone(NewbeeFlagBit::EquipBeakRedPoint)
        || PlayerLevel::Instance().Level >= GameDefines::EquipBreakUnlockLevel;
}

bool Util::CanShowBagBreakRedPoint()
{
    // The part 0 stands for none and fails the test. The bag is sorted into sets only if breaking
    // is known.
    return KnowsBreaking()
        && Witness::Any(std::array { BreakSets::OfBag().FirstReachablePart() }, [](int part) { return part > 0; });
}
