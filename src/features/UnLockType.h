/*
 * Gives names to the row ids that are passed to the unlock table, as in
 * IsUnLock(UnLockType::Badge).
 */
#pragma once

/// Functions that open step by step: their rows in the unlock table.
namespace UnLockType {

// Unscoped, so the names convert to int without a cast, while the namespace still has to be
// written. The values are explicit because the ids have gaps, such as 10002 and 20010.
enum : int {
    Mission = 10001,
    TriangleFormation = 10003,
    Melee = 10004,
    Guild = 10005,
    Wave = 10006,
    MagicStone = 10007,
    PVEBattle = 10008,
    Equip = 10009,
    Change = 10010,
    Matching = 10011,
    Rank = 10012,
    TrialTower = 10013,
    ExchangeShop = 10014,
    Passivity = 10015,
    RescueMode = 10016,
    BoneMarket = 10017,
    HonorRank = 10018,
    EquipWash = 10019,
    EquipStrong = 10020,
    Book = 10021,
    WorldBattle = 10023,
    WorldSpeed = 10024,
    EquipBreak = 10026,
    HeroCall = 10027,
    JointBattle = 10028,
    ActorMission = 10029,
    Treasure = 10031,
    TreasureCall = 10032,
    Role = 10033,
    OneKeyStrong = 20001,
    WorldBoss = 20002,
    DailyChallenge = 20003,
    Beast = 20004,
    Badge = 20005,
    NewbeeTarget = 20006,
    GVG = 20007,
    Arena = 20008,
    WishShop = 20009,
    Grade = 20012,
    UnlockBook = 20013,
};

}
