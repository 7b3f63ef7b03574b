/*
 * Keeps the hero souls that a player collects piece by piece from won stages, then unlocks, levels
 * up and takes gifts from. A won stage reaches FindSoulPiece, which adds the piece to SoulShelf
 * and tells the client only if it is new. HandleSoul serves the requests on a soul that he has
 * begun; levels and gifts need it unlocked first.
 */
#include "families/HeroSoulAnswers.h"
#include "settings/ItemSettings.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "tables/collections/MajorPowerTables.h"
#include "tables/stages/StageTables.h"

namespace {

struct SoulShelf {
    struct Soul {
        void Keep(Keeper& keep) { keep(stages, level, unlocked, gifts); }
        std::set<int> stages; // whose pieces he has
        int level = 0, unlocked = 0;
        int gifts = 0; // taken
    };
    static constexpr auto kSavedAs = "heroSouls";
    void Keep(Keeper& keep) { keep(souls); }
    std::map<int, Soul> souls;
};

const DataMajorPowerMain& SoulRow(int id)
{
    return Need(Rules::First<TableMajorPowerMain>([=](const auto& row) { return static_cast<int>(row.Id) == id; }));
}

void PushSouls(Player& player, bool newPiece)
{
    ActionParam::List chips;
    std::string awards;
    for (const auto& [id, soul] : player.State<SoulShelf>().souls) {
        chips.push_back({ { "Id", id }, { "Count", static_cast<int>(soul.stages.size()) }, { "Level", soul.level },
            { "State", soul.unlocked } });
        if (soul.gifts > 0) {
            // Pairs the item of the soul's first gift with the number of gifts taken; souls
            // without a taken gift are left out.
            awards += Format("{0},{1};", SoulRow(id).Reward.at(0).at(1), soul.gifts);
        }
    }
    player.Push(2705, { { "chips", chips }, { "awards", awards }, { "isShow", newPiece ? 1 : 0 } });
}

bool AddSoulPiece(Player& player, const DataMajorPowerMain& row, int stage)
{
    SoulShelf::Soul& soul = player.State<SoulShelf>().souls[static_cast<int>(row.Id)];
    // A new soul starts at the table's lowest level, and a later piece does not pull down a level
    // already raised.
    soul.level = std::max(soul.level, row.minLevel);
    // False for a stage that he has won before, which keeps FindSoulPiece from announcing the
    // piece again.
    return soul.stages.insert(stage).second;
}

void FindSoulPiece(Player& player, int wins, int stage)
{
    const auto row = Rules::First<TableMajorPowerMain>(
        [=](const DataMajorPowerMain& each) { return std::ranges::count(each.From_Stage, stage) > 0; });
    if (row && wins > 0 && AddSoulPiece(player, *row, stage)) {
        PushSouls(player, true);
    }
}

ActionParam HandleSoul(Call& call)
{
    enum Handling { Unlock, LevelUp, TakeGift };
    Player& player = call.Who();
    const int id = call.Int("id"), handling = call.Int("handleType");
    const DataMajorPowerMain& row = SoulRow(id);
    Require(player.State<SoulShelf>().souls.contains(id));
    SoulShelf::Soul& soul = player.State<SoulShelf>().souls[id];
    if (handling == Unlock) {
        Require(!soul.unlocked && soul.stages.size() >= row.From_Stage.size());
        soul.unlocked = 1;
    } else if (handling == LevelUp) {
        // The highest level has no next row, so Need refuses it before the cost is taken.
        const DataMajorPower& next = Need(Rules::First<TableMajorPower>(
            [&](const DataMajorPower& each) { return each.Type == id && each.Level == soul.level + 1; }));
        // The soul may catch up with the player but not pass him: for a player at level 10 it
        // stops at 10.
        Require(soul.unlocked && soul.level < player.Level());
        Rewards::Take(player, { { GameDefines::SoulItemId, next.Cost } });
        ++soul.level;
    } else {
        // The request names the gift it expects: with one taken, awardCount must be 2. Sending the
        // same request twice thus fails instead of paying out the next gift.
        Require(handling == TakeGift && soul.unlocked && call.Int("awardCount") == soul.gifts + 1
            && soul.gifts < std::ssize(row.Reward));
        const Ints& gift = row.Reward[soul.gifts];
        // A gift row holds the soul level it needs, then the item and its count.
        Require(soul.level >= gift.at(0));
        ++soul.gifts;
        Rewards::Present(call, Rewards::FromTable({ { gift.at(1), gift.at(2) } }));
    }
    PushSouls(player, false);
    return { { "1", true }, { "2", true }, { "3", true } };
}

/// He has won all elite stages but the last, and so all pieces but one; the first soul is awake.
void GiveVeteranSouls(Player& player)
{
    constexpr int kLevel = 6;
    for (const DataMajorPowerMain& row : Rules::Rows<TableMajorPowerMain>()) {
        for (const int stage : row.From_Stage) {
            if (Need(Rules::Find<TableStage>(stage)).nextid > 0) {
                AddSoulPiece(player, row, stage);
            }
        }
    }
    if (auto& souls = player.State<SoulShelf>().souls; !souls.empty()) {
        souls.begin()->second.unlocked = 1;
        souls.begin()->second.level = kLevel;
    }
}

}

void AddHeroSoulAnswers(Answers& answers)
{
    answers.Add(2706, HandleSoul);
    answers.OnDeed(Deeds::kStageWon) += FindSoulPiece;
    answers.onTell += [](Player& player) { PushSouls(player, false); };
    answers.onVeteran += GiveVeteranSouls;
}
