/*
 * Asks for the boss rankings at a limited rate and finds the player's and his guild's places in
 * them. Ranks are read from the stored lists, so they are only as fresh as the last push.
 */
#include "features/modes/boss/WorldBossData.h"

#include "core/player/PlayerProfile.h"
#include "features/guild/club/MyGuild.h"
#include "net/requests/ChallengeRequests.h"
#include "util/Time.h"

namespace {

template <class Row> int RankIn(const std::vector<Row>& rows, int Row::* key, int id)
{
    // The place in the list is the rank, so the lists must stay sorted with the best first.
    const auto found = std::ranges::find(rows, id, key);
    return found == rows.end() ? 0 : static_cast<int>(found - rows.begin()) + 1;
}

}

void WorldBossData::AskForNews()
{
    constexpr double kInterval = 3;
    const DateTime now = Util::GetCurrentDateTime();
    if (std::abs((now - _lastAsked).TotalSeconds()) > kInterval) { // the clock may have been put back
        _lastAsked = now;
        NetManager::RequestDevilInfo();
    }
}

int WorldBossData::OwnRank() const
{
    return RankIn(PersonRankList, &DevileBattlePerson::UserID, PlayerProfile::Instance().ID);
}

int WorldBossData::OwnGuildRank() const
{
    return MyGuild::Exists() ? RankIn(ClubRankList, &DevileBattleGuild::GuildID, MyGuild::Id()) : 0;
}
