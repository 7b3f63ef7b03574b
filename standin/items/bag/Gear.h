#pragma once

#include "standin/Rewards.h"

class DataEquipBreak;
class DataEquipment;

/// A player's equipment, piece by piece. Who wears a piece stands in the text "equips" of his units, and only there.
namespace Gear {

inline constexpr int kItemType = 27, kGemType = 46, kWhetstone = 81112, kWashStone = 81113;

/// An extra attribute.
struct Roll {
    void Keep(Keeper& keep) { keep(attribute, percent, locked); }
    int attribute = 0, percent = 0;
    bool locked = false;
};

struct Piece {
    void Keep(Keeper& keep) { keep(uid, itemId, strongLevel, breakLevel, rolls, washed, gems); }
    const DataEquipment& Row() const;
    Maybe<const DataEquipBreak> BreakState() const;

    int uid = 0, itemId = 0, strongLevel = 0, breakLevel = 0;
    std::vector<Roll> rolls;
    std::vector<Roll> washed; // offered in their place
    std::vector<int> gems; // one for each slot, 0 for none
};

/// What action 2305 is asked for, and tells of a piece.
enum Change { New, Washed, WashKept, Strengthened, WashDropped, StrengthenedTo, Gems, AllStrengthened, Broken };

std::vector<Piece>& All(Player& player);
const std::vector<Piece>& All(const Player& player);
/// What he has lost since his last login, and a client that was away may still have.
std::vector<int>& Gone(Player& player);
/// Refuses one that he doesn't have.
Piece& Get(Player& player, int uid);
/// With fresh rolls; nothing is pushed.
Piece& Add(Player& player, int itemId);
/// Its gems go back into the bag.
void Remove(Player& player, int uid);
/// One that neither the piece's main attribute nor these already give.
Roll DrawRoll(Realm& realm, const DataEquipment& row, const std::vector<Roll>& beside);

std::set<int> WornUids(const Player& player);
/// What a piece gives of its main attribute, on average over all parts that his team could wear.
float WornByTeam(Player& player);
int GemItem(int gemId);

ActionParam Record(const Piece& piece, Change change);
void Push(const Player& player, const Piece& piece, Change change);

}
