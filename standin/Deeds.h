#pragma once

#include <string_view>

/// Something that players do and that missions, events and rankings count: see `Player::Did` and `Answers::OnDeed`.
/// A subject declares further ones in a header of its own.
struct Deed {
    std::string_view name;
};

/// What stands behind each is its `subject`, and what `times` counts where that isn't plain.
namespace Deeds {

// the stand-in's base tells of these
inline constexpr Deed kLoggedIn { "logged in" };
inline constexpr Deed kDayPlayed { "day played" }; // once for each day on which he is there
inline constexpr Deed kGained { "gained" }; // the item; its amount
inline constexpr Deed kSpent { "spent" }; // the item; its amount
inline constexpr Deed kLevelGained { "level gained" }; // the new level
inline constexpr Deed kStageWon { "stage won" }; // the stage; sweeps count
inline constexpr Deed kEliteStageWon { "elite stage won" }; // the same, beside kStageWon
inline constexpr Deed kStaminaBought { "stamina bought" };
inline constexpr Deed kChestOpened { "chest opened" }; // the chest
inline constexpr Deed kCoinsCollected { "coins collected" };
inline constexpr Deed kAnimalCaredFor { "animal cared for" }; // its type

// whoever answers the request tells of these
inline constexpr Deed kDuelFought { "duel fought" }; // the game type
inline constexpr Deed kDuelWon { "duel won" }; // the game type
inline constexpr Deed kUnitLevelled { "unit levelled" }; // its type
inline constexpr Deed kUnitStarred { "unit starred" }; // its type
inline constexpr Deed kAbilityRaised { "ability raised" }; // its unit's type
inline constexpr Deed kEquipmentStrengthened { "equipment strengthened" };
inline constexpr Deed kEquipmentWashed { "equipment washed" };
inline constexpr Deed kBought { "bought" }; // the item, in any shop
inline constexpr Deed kPaid { "paid" }; // the product; its price in yuan
inline constexpr Deed kHeroDrawn { "hero drawn" };
inline constexpr Deed kBadgeDrawn { "badge drawn" };
inline constexpr Deed kBeastDrawn { "beast drawn" };
inline constexpr Deed kTreasureHunted { "treasure hunted" };
inline constexpr Deed kTowerFought { "tower fought" }; // the floor
inline constexpr Deed kRescueFought { "rescue fought" };
inline constexpr Deed kChallengeFought { "challenge fought" };
inline constexpr Deed kCoopFought { "co-op fought" };
inline constexpr Deed kWorldBossFought { "world boss fought" };
inline constexpr Deed kGuildBossFought { "guild boss fought" };
inline constexpr Deed kGuildDonated { "guild donated" };
inline constexpr Deed kFriendGifted { "friend gifted" };
inline constexpr Deed kChatted { "chatted" }; // the channel
inline constexpr Deed kMissionDone { "mission done" }; // the mission

}
