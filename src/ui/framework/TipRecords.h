#pragma once

#include <cstdint>
#include <string>

/// The goods of the dialog in which the player chooses how many to buy.
struct BuyItemInfo {
    int itemId = 0;
    int itemCount = 0; // that one purchase gives
    int onePrice = 0;
    int64_t coins = 0; // what the player has of the price's currency
    int residueCount = 0; // purchases left; below 1 without a limit
    int coinsItemId = 0;
};

/// An invitation into a co-op room.
struct InvitationInfo {
    int RoomID = 0, StageID = 0;
    int Difficult = 0; // 1 to 3
    int InviterID = 0;
    std::string InviterName;
};

/// Rows of the help texts.
enum class EIntroDes : int {
    start = 0,
    rank_panel = 10000,
    room_panel = 10001,
    prop = 10002,
    stage = 10003,
    equip_des = 10004,
    shop_des = 10005,
    recruit_des = 10006,
    luck_chest_des = 10007,
    mission_des = 10008,
    other_rank = 10009,
    guild = 10010,
    guildBattle = 10011,
    petdetail = 10013,
    chest_des = 10014,
    trial_des = 10015,
    rescue_des = 10016,
    newbeeDay_des = 10017,
    friendVisit_des = 10018,
    boneMarket_des = 10019,
    jadetoken_des = 10020,
    soultoken_des = 10021,
    p2ve_room = 10026,
    p2ve_rank = 10027,
    retroactive = 10028,
    BookPower = 10029,
    Competition = 10030,
    EventActivity = 10031,
    LimitHeroChest = 10033,
    Treasure = 10034,
    XunBao = 10035,
    Wish = 10036,
    WishIntro = 10037,
    WorldPvBoss = 10038,
    DailyChallenge = 10039,
    Zillionaire = 10040,
    GVGBattle = 10041,
    ZhanXing = 10042,
    Badge = 10043,
    BadgePool = 10044,
    BadgeShop = 10045,
    StarPower = 10045,
    PropPower = 10046,
    WeaponPower = 10047,
    Beast = 10048,
    SpringToken = 10049,
    SpringPlay = 10050,
    SpringMonster = 10051,
    ArenaBattleSame = 10052,
    ArenaBattleOther = 10053,
    RoleTitle = 10054,
    WishShop = 10055,
    Grade = 10056,
};
