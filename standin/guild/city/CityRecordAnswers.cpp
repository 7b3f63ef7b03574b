/*
 * Answers requests about standings and records, and changes the few things a player can set there
 * himself. Several handlers do both: with a valid id or type they first change the caller's
 * CityFighter, and in either case they return the present list, so id 0 serves as a plain query.
 * Scores come from Cities and are worked out at the moment of asking. At the end the handlers are
 * tied to their numbers, and two hooks collect unclaimed daily awards and tell a player his
 * present state.
 */
#include "families/CityRecordAnswers.h"

#include "features/guild/city/CityWarCodes.h"
#include "protocol/FieldCodec.h"
#include "protocol/ReplyWriter.h"
#include "protocol/guild/city/CityRankFields.h"
#include "standin/Rules.h"
#include "standin/account/Servers.h"
#include "standin/guild/city/Cities.h"
#include "standin/guild/club/Guilds.h"
#include "standin/ranks/Standings.h"
#include "standin/social/chat/Sayings.h"
#include "tables/guild/CityWarTables.h"
#include "util/text/ServerText.h"

// Rankings, likes, logs, enemies, missions and notices of the city war.

namespace {

ActionParam RankCityPlayers(Player& asker)
{
    ActionParam::List rows;
    for (const auto& [player, score] : StandingsBy(asker.realm, Cities::Score)) {
        rows.push_back({ { "id", player->id }, { "name", player->Name() }, { "score", score },
            { "likeCount", Cities::Of(*player).season.likes }, { "serverId", ServerOf(*player) } });
    }
    // Worked out on its own, so it doesn't depend on finding the asker among the rows.
    return { { "rows", rows }, { "ownScore", Cities::Score(asker) } };
}

ActionParam RankCityGuilds(Player& asker)
{
    ActionParam::List rows;
    for (const auto& [id, score] : Cities::GuildScores(asker.realm)) {
        // GuildScores also lists guilds with a sum of 0; they are left out here, like an id for
        // which no guild is found.
        if (const auto guild = Guilds::Find(asker.realm, id); guild && score > 0) {
            rows.push_back({ { "id", id }, { "extraparam", guild->medal }, { "name", guild->name }, { "score", score },
                { "likeCount", Cities::GuildLikes(asker.realm, id) },
                { "serverId", ServerOf(Need(asker.realm.Find(guild->OwnerId()))) } });
        }
    }
    return { { "rows", rows }, { "ownScore", Cities::GuildScore(asker) } };
}

ActionParam RankCityGroups(Realm& realm)
{
    ActionParam::List rows;
    for (const auto& [id, score] : Cities::GroupScores(realm)) {
        rows.push_back({ { "id", id }, { "score", score } });
    }
    return { { "rows", rows } };
}

ActionParam CityRanking(Call& call)
{
    Player& player = Cities::Asker(call);
    const int type = call.Int("type");
    ActionParam ranking = type == CityWarCodes::kPlayers ? RankCityPlayers(player)
        : type == CityWarCodes::kGuilds                  ? RankCityGuilds(player)
                                                         : RankCityGroups(call.realm);
    Sayings::Translate(player, ranking); // as bytes it would be passed over
    Bytes rest;
    // The fields are chosen by the same type as the rows above, so a new type needs both.
    FieldCodec::AppendReply(rest, CityRankFields::Of(type), ranking);
    return { { "type", type }, { ReplyWriter::kRest, rest } };
}

ActionParam CityLikes(const Player& player, bool added = false)
{
    return { { "result", int { added } }, { "liked", ServerText::Joined(Cities::Of(player).today.liked) } };
}

/// Each brings a ticket.
ActionParam LikeInCityRanking(Call& call)
{
    Player& player = call.Who();
    CityFighter& fighter = player.State<CityFighter>();
    const int id = call.Int("id");
    if (id > 0) {
        const bool guild = call.Int("type") == CityWarCodes::kGuilds;
        // One set serves both kinds: guild 12 is stored as -12 and player 12 as 12. The limit
        // counts for each kind apart, so likes for guilds use up none of those for players.
        const auto given = std::ranges::count_if(fighter.today.liked, [=](int liked) { return (liked < 0) == guild; });
        Require(given < CityWarCodes::kLikesADay && !fighter.today.liked.contains(guild ? -id : id));
        ++(guild ? Cities::GuildLikes(call.realm, Need(Guilds::Find(call.realm, id)).id)
                 : Need(call.realm.Find(id)).State<CityFighter>().season.likes);
        fighter.today.liked.insert(guild ? -id : id);
        ++fighter.tickets;
        player.Push(2657, Cities::Tickets(player));
    }
    return CityLikes(player, id > 0);
}

/// He is found where his best team stands that the player can reach.
ActionParam CityEnemyRecord(const Player& player, const Player& enemy)
{
    const CityFighter& fighter = Cities::Of(player);
    int wins = 0, losses = 0;
    // Both logs keep `won` from the owner's side, so they can be added up. Each holds 50 fights at
    // most, and older ones drop out of these sums.
    for (const auto* log : { &fighter.season.attacks, &fighter.season.defences }) {
        for (const CityFighter::Fight& fight : *log) {
            (fight.won ? wins : losses) += fight.other == enemy.id;
        }
    }
    // Reach counts before level: a level 1 city that he may attack is worth more than a level 5
    // city that he may not.
    const auto worth = [&](const CityTeam& team) {
        return std::pair(Cities::MayAttack(player, team.city, team.pos), Cities::Level(team.city));
    };
    CityTeam best;
    for (const auto& [id, team] : Cities::Of(enemy).teams) {
        // `best` starts with power 0, so the first team is taken whatever its worth. On equal
        // worth the earlier team stays. An enemy without teams is reported at kNowhere with power
        // 0.
        if (best.power == 0 || worth(team) > worth(best)) {
            best = team;
        }
    }
    return { { "enemyId", enemy.id }, { "winTimes", wins }, { "loseTimes", losses }, { "enemyName", enemy.Name() },
        { "power", best.power }, { "enemyCityId", best.city }, { "enemyMineId", best.pos } };
}

ActionParam ChangeCityEnemies(Call& call)
{
    constexpr size_t kMostEnemies = 30;
    CityFighter& fighter = call.Who().State<CityFighter>();
    const int id = call.Int("enemyId");
    if (call.Int("type") == CityWarCodes::kAddEnemy) {
        // A full list also refuses someone who is already on it.
        Require(call.realm.Find(id) && id != call.Who().id && fighter.enemies.size() < kMostEnemies);
        fighter.enemies.insert(id);
    } else if (call.Int("type") == CityWarCodes::kRemoveEnemy) {
        // His fights leave the logs too, so wins and losses against him start from 0 if he is
        // added again.
        fighter.enemies.erase(id);
        for (auto* log : { &fighter.season.attacks, &fighter.season.defences }) {
            std::erase_if(*log, [=](const CityFighter::Fight& fight) { return fight.other == id; });
        }
    }
    ActionParam::List enemies;
    for (const int enemy : fighter.enemies) {
        enemies.push_back(CityEnemyRecord(call.Who(), Need(call.realm.Find(enemy))));
    }
    return { { "enemies", enemies } };
}

ActionParam CityLog(Call& call)
{
    CityFighter::Season& season = call.Who().State<CityFighter>().season;
    // A look at the attacks keeps the mark; reading the defences, where the lost place is noted,
    // clears it.
    season.wasRobbed &= call.Int("type") == CityWarCodes::kAttacks;
    ActionParam::List logs;
    for (const auto& fight : call.Int("type") == CityWarCodes::kAttacks ? season.attacks : season.defences) {
        logs.push_back({ { "otherUserId", fight.other }, { "isWin", int { fight.won } }, { "time", fight.time },
            { "name", Need(call.realm.Find(fight.other)).Name() }, { "power", fight.power } });
    }
    return { { "type", call.Int("type") }, { "logs", logs } };
}

ActionParam CityMissions(Player& player)
{
    const CityFighter& fighter = Cities::Of(player);
    return { { "dailyTaken", ServerText::Joined(fighter.today.missions) },
        { "seasonTaken", ServerText::Joined(fighter.season.missions) }, { "todayBattleCount", fighter.today.battles },
        { "totalGuildScore", Cities::GuildScore(player) } };
}

ActionParam ClaimCityMission(Call& call)
{
    Player& player = call.Who();
    if (const int id = call.Int("missionId"); id != 0) {
        const DataGVGMission& mission = Need(Rules::Find<TableGVGMission>(id));
        // Marks the mission as taken before the award is given, so a second claim is refused.
        Require(Cities::TryTakeMission(player, mission));
        Rewards::Present(call, Rewards::FromTable(mission.awardList));
    }
    return CityMissions(player);
}

ActionParam NoteCityNotice(Call& call)
{
    constexpr int kLastFlag = 11;
    std::set<int>& flags = call.Who().State<CityFighter>().season.flags;
    // A number outside 1 to 11 changes nothing, and the reply then just lists the flags, such as
    // 1;4.
    if (const int flag = call.Int("flag"); flag > 0 && flag <= kLastFlag) {
        flags.insert(flag);
    }
    return { { "flags", Text::Replace(ServerText::Joined(flags), ",", ";") } };
}

}

void AddCityRecordAnswers(Answers& answers)
{
    answers.Add(2664, NoteCityNotice);
    answers.Add(2666, CityRanking);
    answers.Add(2667, LikeInCityRanking);
    answers.Add(2668, ChangeCityEnemies);
    answers.Add(2669, CityLog);
    answers.Add(2670, ClaimCityMission);
    // Only the daily missions are collected, as their counts belong to the day; those of the
    // season stay open for a claim.
    answers.onDayEnds += [](Player& player, Rewards::Items& untaken) {
        Rewards::Add(untaken, Cities::TakeMissions(player, CityWarCodes::kDaily));
    };
    answers.onTell += [](Player& player) {
        // The mark isn't cleared here, so he is told again until he reads the log of his defences.
        if (Cities::Of(player).season.wasRobbed) {
            player.Push(2673, { { "bDefeat", 1 } });
        }
        if (Guilds::Of(player)) {
            player.Push(2667, CityLikes(player));
            player.Push(2670, CityMissions(player));
        }
    };
}
