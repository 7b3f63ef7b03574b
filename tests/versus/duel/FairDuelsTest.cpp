#include "app/MainScene.h"
#include "features/guild/GuildWarManager.h"
#include "standin/Deeds.h"
#include "standin/Player.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/room/Units.h"
#include "standin/versus/duel/DuelRecord.h"
#include "tables/ClientConfigTables.h"
#include "tests/battle/balance/CarefulPlayer.h"
#include "tests/battle/balance/Marksman.h"
#include "tests/versus/duel/DuelJourney.h"

namespace {

/// A careful player against the opponents that the program plays, from the search to the last animal. Whoever changes
/// their strength has all modes fought, each so many times:
///
///     BALANCE=20 tools/quick-test '*FairDuels*'
class FairDuels : public DuelJourney {
protected:
    void Fight(BalanceScore& score, int seed, float miss = 2)
    {
        constexpr float kLongest = 3600;
        AwaitTurn();
        CarefulPlayer player(seed, miss);
        const bool left = GameManager::IsLocalLeft();
        const GameState own = left ? GameState::WaitingForLeftInput : GameState::WaitingForRightInput;
        int turn = -1;
        WaitUntil(
            "the end of the battle",
            [&] {
                if (Battle().GameState() == own && Battle().IsLeftToMove() == left && Battle().Turns() != turn) {
                    turn = Battle().Turns();
                    player.Shoot();
                }
                return Battle().IsOver();
            },
            kLongest);
        score.Add(Battle().GameState() == GameState::Victory, Battle().Turns() / 2 + 1);
    }
    void Judge(
        const std::string& name, const Departure& departure, const std::function<void()>& begin, int leastWon = 1)
    {
        BalanceScore score;
        for (int seed = 1; seed <= BalanceScore::Times(); ++seed) {
            Departure each = departure;
            each.seed = seed;
            StartAsVeteran(each);
            if (seed % 2 == 0) { // no longer a beginner, who always has the first throw
                OnServer([](Player& him) { him.Did(Deeds::kDuelFought, 20, static_cast<int>(GameType::Relex)); });
            }
            begin();
            Fight(score, seed);
        }
        score.Judge(name, leastWon);
    }
};

TEST_F(FairDuels, OfTheBrawls)
{
    for (int day = BalanceScore::OfAll() ? 11 : 16; day <= (BalanceScore::OfAll() ? 17 : 16); ++day) {
        Judge(Format("brawl of 2027-01-{0}", day), { .clock = Format("2027-01-{0} 10:00", day) }, [this] {
            Open(UIID_ArcadeMode);
            Tap("Week/0");
        });
    }
}

TEST_F(FairDuels, OfTheMatches)
{
    Judge("ranked", {}, [this] { Search(GameType::Rank); });
    if (BalanceScore::OfAll()) {
        Judge("quick", {}, [this] { Search(GameType::Relex); });
    }
}

/// Months later his team wears gold gear and has stars; so do the others' teams.
TEST_F(FairDuels, InFullGear)
{
    std::vector<int> edges { 0 };
    if (BalanceScore::OfAll()) {
        edges = { -4, 0, 4, 8 };
    }
    for (const int edge : edges) {
        Judge(Format("ranked in full gear, {0} steps ahead", edge), { .day = 100 }, [this, edge] {
            constexpr int kStrength = 40, kStars = 5;
            DressTeam(kStrength, kStars);
            OnServer([=](Player& him) { him.State<DuelRecord>().edge = edge; });
            Search(GameType::Rank);
        });
    }
}

/// What a newcomer has by a level, and how many duels he has fought.
struct Newcomer {
    int level, ofAnimals, duels;
};

class FairDuelsOfBeginners : public FairDuels, public testing::WithParamInterface<Newcomer> { };

/// He aims less well, and has the animals of the first lessons.
TEST_P(FairDuelsOfBeginners, Quick)
{
    constexpr float kMiss = 4;
    const auto [level, ofAnimals, duels] = GetParam();
    BalanceScore score;
    for (int seed = 1; seed <= BalanceScore::Times(); ++seed) {
        StartAsNewcomer({ .seed = seed });
        OnServer([&](Player& him) {
            him.Did(Deeds::kDuelFought, duels, static_cast<int>(GameType::Relex));
            him.State<DuelRecord>().relaxedWins = duels;
            Rewards::Give(
                him, { { Rewards::kExperience, static_cast<int>(Need(Rules::Find<TableExp>(level)).upgrade_exp) } });
            for (ActionParam& animal : him.Records(Units::kAnimals)) {
                animal.Set("level", ofAnimals);
            }
        });
        Restart();
        Search(GameType::Relex);
        Fight(score, seed, kMiss);
    }
    score.Judge(Format("quick duel at level {0}", level));
}

INSTANTIATE_TEST_SUITE_P(Levels, FairDuelsOfBeginners,
    testing::Values(Newcomer { 2, 2, 1 }, Newcomer { 4, 4, 3 }, Newcomer { 6, 5, 5 }, Newcomer { 8, 7, 8 },
        Newcomer { 10, 9, 12 }));

/// One player's duels: his opponents follow how he fares.
TEST_F(FairDuels, InARow)
{
    StartAsVeteran();
    BalanceScore score;
    for (int duel = 1; duel <= BalanceScore::Times(); ++duel) {
        Search(GameType::Relex);
        Fight(score, duel);
        AwaitSettlement();
        MakePtr<MainScene>()->Load();
        AwaitHome();
        GoHome();
    }
    score.Judge("quick duels in a row");
}

/// Eight rounds are few: who spends them well takes the strongest fort now and then.
TEST_F(FairDuels, OfTheGuildWar)
{
    Judge(
        "guild war", { .clock = "2027-01-06 12:00" },
        [this] {
            Open(UIID_Guild);
            Tap("FR_Buttons/BT_Battle");
            Tap("BT_Mode_2");
            WaitFor("SP_Diamond");
            Wait(1);
            const GuildWarManager& war = GuildWarManager::Instance();
            const auto enemies = war.GetGuildWarInfo(war.guildWarGroupList.at(1));
            Tap("FR_PlayerTree/" + ToText(enemies->MemberList.at(0).userId));
            Tap("BT_Start");
        },
        BalanceScore::OfAll() ? 1 : 0);
}

}
