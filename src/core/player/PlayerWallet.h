#pragma once

#include <cstdint>

/// Currencies. Those that lie in the bag are asked of `PlayerBag`.
class PlayerWallet {
public:
    /// Of the current `PlayerData`.
    static PlayerWallet& Instance();

    int64_t Money = 0;
    int Diamond = 0, AchieveCoin = 0, TalentCoin = 0, TrialTowerCoin = 0, JadeCoin = 0, SoulCoin = 0, MagicCoin = 0,
        PrayCoin = 0, HoodleCoin = 0, LuckyCoin1 = 0, LuckyCoin2 = 0, LuckyCoin3 = 0, festivalMoney = 0,
        festivalMoneyTotalUse = 0, Lolipop = 0, Medal = 0, Seed = 0, GVGGold = 0, ExchangeBox = 0, RmbDiamond = 0,
        Lollipop_getToday = 0, Lollipop_getTotal = 0, BadgeMoonCoins = 0, BadgeSunCoins = 0, BadgeStarCoins = 0,
        WorldSpeakers = 0, GradeCoins = 0, GuildMedalCounts = 0, EverydayBattleBuffAwardMoney = 0, MissionCoins = 0;

protected:
    ~PlayerWallet() = default;
};
