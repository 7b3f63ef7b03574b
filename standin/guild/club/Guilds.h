#pragma once

#include "standin/Rewards.h"

class DataGuildPosionPower;

struct Guild {
    static constexpr int kMember = 1, kOfficer = 4, kOwner = 5; // positions

    struct Member {
        void Keep(Keeper& keep) { keep(position, contribution, today); }
        int position = kMember;
        int contribution = 0, today = 0;
    };

    void Keep(Keeper& keep)
    {
        keep(id, name, notice, titles, medal, exp, minGrade, autoApprove, members, applicants, silver, tasks, bossStage,
            bossLife, bossDamage);
    }
    int Level() const;
    int OwnerId() const;
    int Holders(int position) const;
    /// Of a member's position.
    const DataGuildPosionPower& RightsOf(const Player& member) const;

    int id = 0;
    std::string name, notice;
    std::string titles = "Member,Elite,Elder,Deputy,Leader";
    int medal = 1, exp = 0, minGrade = 1;
    bool autoApprove = false;
    std::map<int, Member> members; // by player
    std::set<int> applicants;
    int silver = 0;
    std::map<int, int> tasks; // today's progress, by the type of task
    int bossStage = 1;
    int64_t bossLife = 0;
    std::map<int, int> bossDamage; // today's, by player
};

/// The guilds of the realm. A member's values "guildId", "guildName", "guildMedalId" and "guildLevel" follow his guild.
namespace Guilds {

inline constexpr int kCoins = 80010, kContribution = 81111; // items
inline constexpr Deed kJoined { "guild joined" }; // the guild
inline constexpr Deed kLeaves { "guild left" }; // the guild; he is still a member
inline constexpr Deed kStudied { "guild skill studied" }; // its type
inline constexpr Deed kWarFought { "guild war fought" }; // 1 for a victory
enum Task { kBattles = 1, kBuildings, kGifts };

std::map<int, Guild>& All(Realm& realm);
Maybe<Guild> Find(Realm& realm, int id);
Maybe<Guild> Of(const Player& player);
/// That of who asks; refuses when he has none.
Guild& Own(Call& call);
std::vector<std::reference_wrapper<Player>> Members(Realm& realm, const Guild& guild);
int Power(Realm& realm, const Guild& guild);
/// Places that the members' skills add: the best member's count.
int ExtraPlaces(Realm& realm, const Guild& guild);
bool HasRoom(Realm& realm, const Guild& guild);

/// Under a new id unless it brings one.
Guild& Found(Player& owner, Guild guild);
void Join(Player& player, Guild& guild, int position = Guild::kMember);
/// An owner hands over to the next in rank; the guild ends with its last member.
void Leave(Player& player);
/// Raises his contribution and the guild's experience.
void Contribute(Player& player, int amount);
/// And tells all members.
void CountTask(Player& player, Task task, int times = 1);

/// To all members.
void Push(Realm& realm, const Guild& guild, int actionId, const ActionParam& values);
ActionParam Settings(const Guild& guild);
/// Tells a player of his guild, or that he has none.
void Tell(Player& player);
/// After a change of settings, level or members.
void TellMembers(Realm& realm, const Guild& guild);

}
