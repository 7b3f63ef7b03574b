#pragma once

#include "standin/Rewards.h"

class Data2VEBattleStage;

/// What a player has done against the bosses for two.
struct CoopProgress {
    static constexpr auto kSavedAs = "coop";
    static constexpr int kHardest = 3; // difficulty
    void Keep(Keeper& keep) { keep(passed, fights, awards, bought, extra, gifted); }

    static const Data2VEBattleStage& Stage(int stageID, int difficulty); // refuses an unknown one
    static int Energy(); // of one fight
    static void Push(Player& player);
    static int FightsLeft(const Player& player, int stageID);
    /// The day's own first, then those of his grade, then those bought.
    static void Spend(Player& player, int stageID);
    int Passed(int stageID) const;

    std::map<int, int> passed; // by stage, the highest difficulty; a locked one is missing
    std::map<int, int> fights; // today's, without those bought
    std::set<int> awards;
    int bought = 0; // today
    int extra = 0; // bought and not yet fought, also on earlier days
    int gifted = 0; // by a festival, today, for each stage
};

/// For each stage the pairs that have needed the fewest rounds on the hardest difficulty.
struct CoopRecords {
    static constexpr auto kSavedAs = "coopRecords";
    void Keep(Keeper& keep) { keep(best); }
    void Enter(int stageID, int owner, int guest, int rounds);

    std::map<int, std::vector<std::vector<int>>> best; // rounds, owner, guest
};
