#pragma once

#include "base/Lists.h"
#include "core/player/GradeType.h"
#include "settings/Animals.h"

#include <optional>

class DataChampionConfig;

/// What things cost in the main shop. It knows no player, so both ends of the line can reckon with it.
namespace ShopPrices {

inline constexpr int kSeeds = 622001, kPrayerCoins = 622002; // the items that stand for these currencies
inline constexpr int kMoneyChest = 1002, kRareChest = 1003, kLegendChest = 1004, kEpicChest = 1008, kHeroChest = 1010;
inline constexpr int kSeveralChests = 6, kSeveralHeroes = 10;

/// A chest whose price follows the player's ranked group.
struct Chest {
    int id;
    size_t place; // in the group's prices
    bool forSeeds; // else for diamonds
    std::optional<GradeType> free;
    std::optional<GradeType> discount;
};
inline constexpr Chest kChests[] = {
    { kMoneyChest, 0, true, std::nullopt, std::nullopt }, // sold for gold too, once in a while
    { kRareChest, 1, true, GradeType::RareBoxFreeCount, std::nullopt },
    { kLegendChest, 2, false, GradeType::LagendBoxFreeCount, GradeType::LagendBoxDiscount },
    { kEpicChest, 3, false, GradeType::EpicBoxFreeCount, GradeType::EpicBoxDiscount },
};
const Chest* FindChest(int id);

/// Of one chest or six. A `discount` above 0 is the factor on the first of them.
int OfChests(const Ints& priceArr, const Chest& chest, int count, bool chestVip, float discount);
/// Of one ticket or ten, by the setting "1,price;10,price". Only a single one is discounted.
int OfTickets(std::string_view setting, int count, float discount);
inline constexpr int kTicketSetting = 30069;
/// Of the next change of the goods, after so many today.
int OfRefresh(const Ints& fees, int done, int free);
/// By how much a group multiplies the amount and the price of goods of this quality.
int Multiplier(const DataChampionConfig& group, int quality);

}

/// What a row of the random goods or of the shop's items sells. All other values are items.
namespace EShopItemType {
enum : int { start = 1, actor, board, money, diamond, pack, battle_talks, actorPieces = 18, boardPieces = 26 };

constexpr bool IsWhole(int type) { return type == actor || type == board; }
constexpr bool IsPieces(int type) { return type == actorPieces || type == boardPieces; }
constexpr bool IsAnimal(int type) { return type == actor || type == actorPieces; }
/// The item of a unit's pieces.
constexpr int PieceItem(bool isAnimal, int unit)
{
    return isAnimal ? Animals::PieceItem(Animals::Of(unit)) : unit % 10000 + 51000;
}
}
