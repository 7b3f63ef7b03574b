#pragma once

/// What missions of all kinds count: daily ones, those of newcomers and of the single units. The server knows the same
/// numbers.
enum class MissionType : int {
    使用动物获得胜利 = 1, // win with an animal
    获得胜利 = 2, // win
    完成绳子破坏 = 3, // break ropes
    完成棍子破坏 = 4, // … boards
    完成绳结破坏 = 5, // … knots
    完成战斗 = 6, // finish a battle
    拾取道具 = 7, // take field props
    在一局中拾取N个道具 = 8, // … so many in one battle
    打掉动物 = 9, // knock out animals
    打掉棍子 = 10, // … boards
    多杀 = 11, // several in one turn
    一局使用N种动物攻击 = 13, // attack with so many kinds of animals in one battle
    一局完成N次棍子破坏 = 14, // break so many boards in one battle
    一局完成N次绳子破坏 = 15, // … ropes
    一局完成N次绳结破坏 = 16, // … knots
    用动物完成最后一击 = 17, // deal the last blow with an animal
    使用不同的动物完成最后一击 = 30, // … with ever another one
    使用动物击杀动物 = 40, // knock out an animal with an animal
    使用动物完成多杀 = 41, // several in one turn with an animal
    使用指定动物破坏任意绳子 = 55, // break a rope with a given animal
    使用指定动物破坏任意棍子 = 56, // … a board

    // What is done outside a battle, and the places that missions lead to.
    WinBattle = 2,
    TotalRecharge = 20,
    MallPurchase = 21,
    GiveBanana = 24,
    HarvestEquip = 25,
    Evolve = 26,
    GuildWar = 28,
    GuildBuild = 29,
    SpendBanana = 31,
    AdventureMode = 33,
    OwnPetWish = 34,
    FriendPetWish = 35,
    ClearEncounter = 37,
    EndlessTrialClear = 42,
    SellItem = 45,
    SweepStage = 71,
    ChallengeRescue = 72,
    StrengthenEquip = 73,
    ChallengeTower = 74,
    SpendDiamond = 75,
    ShopLimitedGift = 76,
    CollectIdleGold = 77,
    UpgradeUnit = 78,
    LikeMoments = 79,
    Challenge2VE = 82,
    JoinWorldBoss = 84,
    JoinDailyChallenge = 85,
    WatchReplay = 86,
    BeastUpgrade = 99,
};
