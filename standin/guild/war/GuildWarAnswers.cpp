/*
 * Answers calls about the war between guilds and tells players of its course. GuildWars holds two
 * rounds: "now" takes enrolments and fights, while "last" serves for looking back and for likes.
 * BeginWarFight opens a fight and SettleWarFight decides it and stores the answer, unless Forfeit
 * has counted it as lost before. FollowWar runs each second to move the calendar on, announce new
 * fights and end stale ones. News of a fight goes to players whose guild in that round belongs to
 * the attacker's group, so the guild they are in today doesn't matter.
 */
#include "families/GuildWarAnswers.h"
#include "standin/Rules.h"
#include "standin/guild/war/GuildWars.h"
#include "tables/guild/GuildWarTables.h"

namespace {

using WarFight = GuildWarRound::Fight;
using WarFighter = GuildWarRound::Fighter;

// An int has room for 21 of these in a sum.
constexpr int kMostWarPower = 100'000'000; // honour adds up several of these

// Below 1 he can't begin another fight.
int WarAttacksLeft(const WarFighter& fighter)
{
    constexpr int kAttacks = 10196;
    return Rules::Setting(kAttacks) - fighter.attacksMade;
}

// Likes aren't counted down anywhere: they are found by looking for the player among the lovers of
// the last round's fighters. One who has liked two fighters has 1 left.
int WarLikesLeft(const GuildWars& wars, int id)
{
    constexpr int kLikes = 3;
    return kLikes - static_cast<int>(std::ranges::count_if(wars.last.fighters, [&](const auto& entry) {
        return entry.second.lovers.contains(id);
    }));
}

template <class Ids> ActionParam::List WarIdList(const Ids& ids)
{
    ActionParam::List list;
    for (const int id : ids) {
        list.push_back({ { "id", id } });
    }
    return list;
}

// A fighter whose guild is 0 passes for not enrolled. "LikeCount" is what this player may still
// give, while "Lovers" are those who liked him.
ActionParam WarMemberRecord(const Player& player, const WarFighter& fighter)
{
    return { { "UserID", player.id }, { "RoleName", player.Name() }, { "Level", player.Level() },
        { "BattleHp", fighter.lives }, { "FightCount", WarAttacksLeft(fighter) }, { "HonorScore", fighter.honor },
        { "CEOnBegin", fighter.beginPower }, { "CEOnEndOfPreparing", fighter.endPower },
        { "Formation", fighter.formation }, { "Enrolled", fighter.guild != 0 }, { "Lovers", WarIdList(fighter.lovers) },
        { "LikeCount", WarLikesLeft(GuildWars::Of(player.realm), player.id) } };
}

/// Its fighters, and in the running war its other members too.
ActionParam WarEntry(Realm& realm, int guildId, bool running)
{
    const GuildWarRound& war = running ? GuildWars::Of(realm).now : GuildWars::Of(realm).last;
    const Maybe<Guild> guild = Guilds::Find(realm, guildId);
    // A guild may have ended since the round was fought.
    if (!guild) {
        return {};
    }
    ActionParam::List members;
    // Taken from the round and not from the guild, so one who has left since is still listed with
    // his side.
    for (const int id : war.Side(guildId)) {
        members.push_back(WarMemberRecord(*realm.Find(id), war.fighters.at(id)));
    }
    for (const Player& member : Guilds::Members(realm, *guild)) {
        // Members who don't fight get a blank record. One who fights for another guild is among
        // the fighters already and is left out.
        if (running && !war.fighters.contains(member.id)) {
            members.push_back(WarMemberRecord(member, {}));
        }
    }
    return { { "GuildID", guildId }, { "Name", guild->name }, { "OwnerID", guild->OwnerId() },
        { "Level", guild->Level() }, { "MedalID", guild->medal }, { "IsLastData", running }, { "Members", members } };
}

// Lives and honour are those of the moment, not of the time of the fight, so an old fight in the
// log shows what its fighters have now. Both must be in the round.
ActionParam WarFightRecord(const GuildWarRound& war, const WarFight& fight)
{
    return { { "battleID", fight.id }, { "time", fight.time.Ticks() }, { "attackUserId", fight.attacker },
        { "attackHonorScore", war.fighters.at(fight.attacker).honor }, { "type", static_cast<int>(fight.result) },
        { "defendUserId", fight.defender }, { "battleHp", war.fighters.at(fight.defender).lives },
        { "defendHonorScore", war.fighters.at(fight.defender).honor } };
}

ActionParam WarLog(const Player& player)
{
    const GuildWarRound& war = GuildWars::Of(player.realm).Shown();
    const std::vector<int> group = war.GroupOf(war.GuildOf(player));
    ActionParam::List list;
    for (const WarFight& fight : war.fights) {
        // The attacker's guild decides whether a fight belongs to the group; a player with an
        // empty group gets an empty log.
        if (std::ranges::count(group, war.fighters.at(fight.attacker).guild) > 0) {
            list.push_back(WarFightRecord(war, fight));
        }
    }
    return { { "Children_1", list } };
}

/// To all for whom the guilds of his group fight, wherever they have gone since.
void PushToWarGroup(Realm& realm, const GuildWarRound& war, int fighter, int actionId, const ActionParam& values)
{
    const std::vector<int> group = war.GroupOf(war.fighters.at(fighter).guild);
    for (const Player& player : realm.Players()) {
        if (std::ranges::count(group, war.GuildOf(player)) > 0) {
            player.Push(actionId, values);
        }
    }
}

// Looks the fighters up in the running round, so the fight has to come from there.
void PushWarFight(Realm& realm, const WarFight& fight)
{
    const GuildWarRound& war = GuildWars::Of(realm).now;
    PushToWarGroup(
        realm, war, fight.attacker, 2504, { { "Children_1", ActionParam::List { WarFightRecord(war, fight) } } });
}

ActionParam WarGroup(const Player& player)
{
    const GuildWarRound& war = GuildWars::Of(player.realm).Shown();
    return { { "GuildIDs", WarIdList(war.GroupOf(war.GuildOf(player))) } };
}

ActionParam WarPhase(Realm& realm) { return { { "status", static_cast<int>(GuildWars::Of(realm).Current()) } }; }

/// Its entry in the war that comes or runs, to its members but those who fight for another guild.
void PushWarEntry(Realm& realm, const Guild& guild)
{
    const ActionParam entry = WarEntry(realm, guild.id, true);
    for (const Player& member : Guilds::Members(realm, guild)) {
        if (GuildWars::Of(realm).now.GuildOf(member) == guild.id) {
            member.Push(2501, entry);
        }
    }
}

// Just shows the award; ClaimWarAward is what removes it. Without one, the values of a fresh Award
// are sent.
ActionParam WaitingWarAward(const Player& player)
{
    const auto& awards = GuildWars::Of(player.realm).awards;
    const auto award = awards.contains(player.id) ? awards.at(player.id) : GuildWars::Award();
    return { { "GuildBattleJewels", award.diamonds }, { "GuildBattlePieceType", award.piece },
        { "GuildBattlePieceCount", award.pieces } };
}

// Sends the whole picture, for when a player has opened the game or the phase has changed.
void TellWar(Player& player)
{
    GuildWars& wars = GuildWars::Of(player.realm);
    player.Push(2510, WarPhase(player.realm));
    player.Push(2505, WarGroup(player));
    for (const int guild : wars.Shown().GroupOf(wars.Shown().GuildOf(player))) {
        // While enrolling is open the group's entries come from the last round, in later phases
        // from the running one.
        player.Push(2501, WarEntry(player.realm, guild, wars.Current() != GuildWars::kEnrolling));
    }
    player.Push(2504, WarLog(player));
    player.Push(2506, WaitingWarAward(player));
    // During enrolling the entries above look back, so his own guild's state in the coming round
    // is sent in addition. Without a guild it is empty.
    if (wars.Current() == GuildWars::kEnrolling) {
        player.Push(2501, WarEntry(player.realm, player.GuildId(), true));
    }
}

// The number comes with the call, so it is held between 0 and the cap before honour is reckoned
// from it.
int WarPowerOf(const Call& call) { return std::clamp(call.Int("power"), 0, kMostWarPower); }

ActionParam EnrolForWar(Call& call)
{
    constexpr size_t kFewestMembers = 5, kMostFighters = 40;
    GuildWars& wars = GuildWars::Of(call.realm);
    const Player& player = call.Who();
    const Guild& guild = Guilds::Own(call);
    const std::vector<int> enrolled = wars.now.Side(guild.id);
    // Nobody enrols twice, or after the enrolling phase.
    Require(wars.Current() == GuildWars::kEnrolling && std::ranges::count(enrolled, player.id) == 0);
    // The guild needs 5 members, and the fortieth fighter is the last to get in.
    Require(guild.members.size() >= kFewestMembers && enrolled.size() < kMostFighters);
    // An officer or the owner has to be the first; once somebody is enrolled, plain members may
    // follow.
    Require(!enrolled.empty() || guild.members.at(player.id).position >= Guild::kOfficer);
    wars.Enrol(player, call.Text("formation", 4 * Call::kLongestText), WarPowerOf(call));
    // Follows the player's own enrolment, so the invented join a side that has somebody in it.
    wars.EnrolInvented(call.realm, guild);
    PushWarEntry(call.realm, guild);
    return { { "userId", player.id } };
}

ActionParam ChangeWarDefence(Call& call)
{
    GuildWars& wars = GuildWars::Of(call.realm);
    // Has to precede the index operator, which would add a blank fighter for a player who isn't
    // enrolled.
    Require(wars.now.fighters.contains(call.Who().id));
    WarFighter& fighter = wars.now.fighters[call.Who().id];
    fighter.formation = call.Text("formation", 4 * Call::kLongestText);
    // The formation may change in any phase, but the power just while the war is being prepared
    // and when the call asks for it.
    const bool newPower = call.Int("updatePower") > 0 && wars.Current() == GuildWars::kPreparing;
    if (newPower) {
        fighter.endPower = WarPowerOf(call);
    }
    const ActionParam defence { { "userId", call.Who().id }, { "beginPower", fighter.beginPower },
        { "endPower", fighter.endPower } };
    // A mere change of formation isn't announced; others get it when they ask with 2655.
    if (newPower) {
        PushToWarGroup(call.realm, wars.now, call.Who().id, 2507, defence);
    }
    return defence;
}

/// Fights that were walked away from are lost.
void Forfeit(Realm& realm, const std::function<bool(const WarFight&)>& isForfeited)
{
    GuildWars& wars = GuildWars::Of(realm);
    for (WarFight& fight : wars.now.fights) {
        // Fights already decided are passed over, so none is lost after it was won.
        if (fight.result == GuildWarRound::kUnderWay && isForfeited(fight)) {
            // Decided before it is pushed, so that the message carries the result.
            wars.Decide(fight, false);
            PushWarFight(realm, fight);
        }
    }
}

/// Nobody is kept from a fort by one who has gone.
void ForfeitOldFights(Realm& realm)
{
    constexpr double kLongestFight = 15; // minutes
    // At 12:20 this gives 12:05, and fights begun earlier than that are lost.
    const DateTime oldest = ServerTime::Now().AddMinutes(-kLongestFight);
    Forfeit(realm, [=](const WarFight& fight) { return fight.time < oldest; });
}

ActionParam BeginWarFight(Call& call)
{
    constexpr int kNotEnrolled = 1, kNoAttacks = 2;
    GuildWars& wars = GuildWars::Of(call.realm);
    Player& player = call.Who();
    const int enemy = call.Int("userID");
    // These two refusals are told to the player through "battleId", 1 for not enrolled and 2 for
    // no attacks left; the ones below are plain refusals. Enrolment is tested first, as the index
    // operator would create a fighter.
    if (!wars.now.fighters.contains(player.id) || WarAttacksLeft(wars.now.fighters[player.id]) < 1) {
        return { { "battleId", wars.now.fighters.contains(player.id) ? kNoAttacks : kNotEnrolled } };
    }
    Require(wars.Current() == GuildWars::kFighting && wars.now.AreEnemies(player.id, enemy));
    // A player has one attack at a time. His abandoned one must be closed before the next check,
    // or it could keep him from attacking the same enemy again.
    Forfeit(call.realm, [&](const WarFight& fight) { return fight.attacker == player.id; });
    Require(!wars.now.IsUnderAttack(enemy));
    const WarFight& fight = wars.Begin(player.id, enemy);
    PushWarFight(call.realm, fight);
    player.Push(2511, { { "fightCount", WarAttacksLeft(wars.now.fighters[player.id]) } });
    return { { "battleId", fight.id } };
}

/// One that was given up meanwhile, or that the war's end has overtaken, brings nothing. One that is told again is
/// answered again.
ActionParam SettleWarFight(Call& call)
{
    GuildWars& wars = GuildWars::Of(call.realm);
    Player& player = call.Who();
    // Searches the running round alone, so a fight of an earlier one isn't found.
    const auto fight = std::ranges::find(wars.now.fights, call.Int("battleID"), &WarFight::id);
    // The defender can't settle a fight, nor can a bystander.
    if (fight == wars.now.fights.end() || fight->attacker != player.id) {
        return {};
    }
    if (fight->result != GuildWarRound::kUnderWay) {
        // The stored answer of a fight that was settled before, without a second reward. After a
        // forfeit nothing has been stored.
        return fight->settled;
    }
    // Rewards go by the level of the defender, not of the attacker.
    const DataGuildWarDestory& row = Need(Rules::Find<TableGuildWarDestory>(call.realm.Find(fight->defender)->Level()));
    const bool won = call.Int("win") == 1;
    const double factor = wars.Decide(*fight, won);
    PushWarFight(call.realm, *fight);
    // A victory is scaled by the factor: 20 coins in the table at a factor of 1.5 make 30. A
    // defeat brings the contribution of the row unscaled, and neither coins nor gold.
    const Rewards::Items award = won ? Rewards::FromTable({ { Guilds::kCoins, ToInt(factor * row.guild_gold) },
                                           { Guilds::kContribution, ToInt(factor * row.guild_contribution) },
                                           { Rewards::kGold, ToInt(factor * row.banana) } })
                                     : Rewards::Items { { Guilds::kContribution, row.guild_contribution } };
    Rewards::Give(player, award);
    player.Did(Guilds::kWarFought, 1, won);
    // Kept with the fight so that a repeated call can be answered from it.
    return fight->settled = { { "Coins", award.Get(Guilds::kCoins) },
        { "Contribution", award.Get(Guilds::kContribution) }, { "Bananas", award.Get(Rewards::kGold) } };
}

ActionParam LikeWarFighter(Call& call)
{
    GuildWars& wars = GuildWars::Of(call.realm);
    const int own = call.Who().id, liked = call.Int("likerID");
    // The side he fought on in the last round, whatever guild he is in today.
    const std::vector<int> side = wars.last.Side(wars.last.GuildOf(call.Who()));
    // Each test guards the next: being on the side proves that the fighter exists, and the
    // insertion comes last so that a refused like leaves no trace. It yields false if he has liked
    // this fighter before, which costs him nothing.
    const bool likes = std::ranges::count(side, liked) > 0 && WarLikesLeft(wars, own) > 0
        && wars.last.fighters[liked].lovers.insert(own).second;
    if (likes) {
        PushToWarGroup(call.realm, wars.last, liked, 2502, { { "liked", liked }, { "liker", own } });
    }
    return { { "success", likes }, { "likeCount", WarLikesLeft(wars, own) } };
}

ActionParam ClaimWarAward(Call& call)
{
    // Taking the award out of the map while reading it means that a second claim finds nothing and
    // is refused.
    const auto award = GuildWars::Of(call.realm).awards.extract(call.Who().id);
    Require(award);
    Rewards::Present(
        call, { { Rewards::kPaidDiamonds, award.mapped().diamonds }, { award.mapped().piece, award.mapped().pieces } });
    return {};
}

void FollowWar(Realm& realm)
{
    const GuildWars& wars = GuildWars::Of(realm);
    // Noted before the calendar moves, since that may add fights; those with a higher count are
    // announced below. With 40 known, fights from 41 on are pushed.
    const int known = wars.lastFightId;
    // True when there is news for everyone, and then players who are online get the whole picture
    // again.
    if (GuildWars::FollowCalendar(realm)) {
        for (Player& player : realm.Players()) {
            if (player.IsOnline()) {
                TellWar(player);
            }
        }
    }
    for (const WarFight& fight : wars.now.fights) {
        if (fight.Count() > known) {
            PushWarFight(realm, fight);
        }
    }
    // Comes after the announcements, so that a fight is made known before it can be given up as
    // lost.
    ForfeitOldFights(realm);
}

/// While he can still enrol with another guild, he doesn't fight for one that he leaves.
void LeaveWar(Player& player)
{
    GuildWars& wars = GuildWars::Of(player.realm);
    // Once enrolling is over he stays in the round and goes on fighting for the guild he left.
    if (wars.Current() == GuildWars::kEnrolling && wars.now.fighters.erase(player.id) > 0) {
        // His guild can still be looked up, because Leave announces the departure before it
        // removes him.
        PushWarEntry(player.realm, *Guilds::Of(player));
    }
}

/// He is in the war that is being prepared or fought.
void EnrolVeteran(Player& player)
{
    GuildWars& wars = GuildWars::Of(player.realm);
    // A guild without a group isn't in this war, and then he isn't enrolled.
    if (!wars.now.GroupOf(player.GuildId()).empty()) {
        wars.Enrol(player, player.Formation(), player.Power());
    }
}

/// Refuses one who isn't enrolled.
const auto& OwnWarFighter(Call& call)
{
    const auto& fighters = GuildWars::Of(call.realm).now.fighters;
    Require(fighters.contains(call.Who().id));
    return fighters.at(call.Who().id);
}

}

void AddGuildWarAnswers(Answers& answers)
{
    // An "isLastWeek" of 0 asks for the running round, other values for the last one.
    answers.Add(
        2501, [](Call& call) { return WarEntry(call.Who().realm, call.Int("guildId"), call.Int("isLastWeek") == 0); });
    answers.Add(2503, EnrolForWar);
    answers.Add(2504, [](Call& call) { return WarLog(call.Who()); });
    answers.Add(2505, [](Call& call) { return WarGroup(call.Who()); });
    answers.Add(2506, [](Call& call) { return WaitingWarAward(call.Who()); });
    answers.Add(2507, ChangeWarDefence);
    answers.Add(2508, LikeWarFighter);
    answers.Add(2509, ClaimWarAward);
    answers.Add(2510, [](Call& call) { return WarPhase(call.realm); });
    answers.Add(
        2511, [](Call& call) -> ActionParam { return { { "fightCount", WarAttacksLeft(OwnWarFighter(call)) } }; });
    answers.Add(2512, [](Call& call) -> ActionParam {
        return { { "userId", call.Who().id }, { "blood", OwnWarFighter(call).lives } };
    });
    answers.Add(2520, BeginWarFight);
    answers.Add(2525, SettleWarFight);
    // The formation of any fighter in the running round; for somebody who isn't in it the text is
    // empty.
    answers.Add(2655, [](Call& call) -> ActionParam {
        const auto& fighters = GuildWars::Of(call.Who().realm).now.fighters;
        const int id = call.Int("userId");
        return { { "userId", id }, { "formation", fighters.contains(id) ? fighters.at(id).formation : "" } };
    });
    answers.Accept({ 2526 });
    // Lets a new realm catch up with the calendar at once instead of at the first second.
    answers.onNewRealm += [](Realm& realm) { GuildWars::FollowCalendar(realm); };
    answers.onSecond += FollowWar;
    answers.onAnswered[9998] += [](Call& call) { TellWar(call.Who()); }; // it may have gone on meanwhile
    answers.onVeteran += EnrolVeteran;
    answers.OnDeed(Guilds::kJoined) += [](Player& player, int, int) {
        GuildWars& wars = GuildWars::Of(player.realm);
        // The newcomer may himself be invented, and a guild that has enrolled already takes him
        // in. One that hasn't is left alone, as its first enrolment is an officer's to make.
        if (wars.Current() == GuildWars::kEnrolling && !wars.now.Side(player.GuildId()).empty()) {
            wars.EnrolInvented(player.realm, *Guilds::Of(player));
        }
        player.Push(2505, WarGroup(player));
        player.Push(2504, WarLog(player));
        // Outside enrolling, a guild that has no group has no entry worth sending.
        if (wars.Current() == GuildWars::kEnrolling || !wars.now.GroupOf(player.GuildId()).empty()) {
            PushWarEntry(player.realm, *Guilds::Of(player));
        }
    };
    answers.OnDeed(Guilds::kLeaves) += [](Player& player, int, int) { LeaveWar(player); };
}
