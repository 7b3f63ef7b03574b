/*
 * Makes a save, cuts the newest field from its tower array and logs in with it, to check that old
 * coins are multiplied once by a worth that depends on when the player began.
 */
#include "engine/storage/Files.h"
#include "standin/Rewards.h"
#include "tests/TempFolder.h"
#include "tests/standin/Counter.h"

#include <gtest/gtest.h>
#include <nlohmann/json.hpp>

TEST(OldTowerCoins, AreWorthWhatTheyWereOnce)
{
    constexpr int kTowerCoin = 80020, kEnterGame = 10014;
    const struct {
        DateTime begun;
        int worth;
    } players[] = { { DateTime(2026, 12, 1, 12), 10 }, { DateTime(2026, 12, 30, 12), 1 } };
    for (const auto& each : players) {
        const TempFolder folder;
        const Responder::Settings settings { .cipherKey = "", .saveFolder = folder.Path() };
        ServerTime::Set(each.begun);
        int64_t coins = 0;
        {
            // The Counter must be gone before players.json is read and rewritten, or one still
            // running would hold the uncut state.
            Counter counter(settings);
            coins = Rewards::Count(counter.Guest(1), kTowerCoin);
        }
        nlohmann::json saved = nlohmann::json::parse(Files::Read(folder / "players.json").value_or(""));
        for (nlohmann::json& player : saved.at("players")) {
            if (nlohmann::json& tower = player["states"]["tower"]; tower.is_array()) {
                tower.erase(tower.size() - 1); // the last field is younger
            }
        }
        Files::Write(folder / "players.json", saved.dump());
        // The second login loads what the first one converted: a worth of 10 must still give ten
        // times the coins, not a hundred.
        for (int login = 0; login < 2; ++login) {
            Counter counter(settings);
            Player& player = counter.Guest(1);
            EXPECT_TRUE(counter.Ask(1, kEnterGame));
            EXPECT_EQ(Rewards::Count(player, kTowerCoin), coins * each.worth);
        }
    }
}
