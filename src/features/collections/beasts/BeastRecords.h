#pragma once

#include "core/EventParam.h"

#include <vector>

/// What the client and the server both know of beasts.
namespace Beasts {

enum Status { kIdle, kInBattle, kInWard };
enum ItemType { kWholeItem = 107, kPieceItem = 108 };
enum Egg { kCommonEgg = 1, kSuperEgg = 2 };

inline constexpr int kLeadSlot = 1; // its beast attacks; the others help
inline constexpr int kFirstAttribute = 7, kAttributes = 4; // attack, body, boards, ropes
inline constexpr int kPieceOffset = 1000;
inline constexpr int kSoulBead = 85005; // an item that is worth one level
inline constexpr int kLevelByBead = 99; // in place of a number of levels

constexpr int PieceOf(int typeId) { return typeId + kPieceOffset; }
constexpr int TicketOf(int egg) { return egg == kCommonEgg ? 81151 : 81152; }

}

struct BeastPieceInfo {
    int itemId = 0;
    int totalCount = 0;
    int selectCount = 0;
};

struct BeastLotteryAwardInfo {
    int subId = 0; // its place in the reply
    int itemId = 0;
    int itemCount = 0;
    int extraParam = 0; // above 0: a beast that the player had, turned into pieces
    bool bShow = false; // its egg is open
    bool showNewAni = false; // the new beast has been presented
};

/// `EID_BeastLotteryAward`.
struct BeastLotteryParam : EventParam {
    std::vector<BeastLotteryAwardInfo> awardList;
};
