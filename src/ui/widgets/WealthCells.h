#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <string_view>

/// The cells of the currency bar. A cell's number is also the beginning of its name in the bar's layout.
enum class WealthCell : int8_t {
    TokenCoin = 0,
    Medal,
    Candy,
    Seed,
    GuildB,
    Banana,
    Diamond,
    Tower,
    Bone,
    LevelStone,
    Strong,
    Wash,
    Power,
    MagicCoin,
    SoulStone,
    GoldCur,
    HeroTicket,
    HoodleCoin,
    MoFaYuanShi,
    ZiJingShi,
    LanJingShi,
    SummonSSR,
    SummonXR,
    XunBaoTickets,
    Wish,
    Operation,
    LeadWeapon,
    GVGPoint,
    Dice,
    GoldenCat,
    SilverCat,
    CopperCat,
    GVGGold,
    GVGCristal,
    GVGDreamStar,
    DiaoYuShao,
    AchievementPoint,
    BeastPurple,
    BeastGold,
    RunnesMoon,
    RunneSun,
    RunneStar,
    Festival1,
    Festival2,
    Festival3,
    Festival4,
    Grade,
    PVPTicket,
    PVPCoin,
    WishStone,
    ShenDuan,
    Count,
};

namespace WealthCells {

/// Which refresh writes a cell.
enum Refresh : uint8_t { kNone = 0, kMain = 1, kGoods = 2 };

struct Cell {
    const char* name;
    Refresh refresh;
    std::string (*text)();
};

const Cell& Get(WealthCell cell);
inline std::string NodePath(WealthCell cell) { return std::string("grid/") + Get(cell).name; }

}
