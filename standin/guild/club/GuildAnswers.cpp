/*
 * Answers the client's requests about guilds and keeps guilds peopled with invented players.
 * Handlers check their conditions with Require before they change the stored guild, then return a
 * record or push the new member list. Joining by application has two steps: AddApplicant enters
 * the player's id, and Admit turns that entry into membership, at once or after a delay. Invented
 * players go the same way when MoveInvented lets them apply, while SeatInvented and SeatVeteran
 * fill guilds directly. AddGuildAnswers ties the handlers to message numbers and events.
 */
#include "families/GuildAnswers.h"
#include "standin/Openings.h"
#include "standin/Rules.h"
#include "standin/account/NewPlayer.h"
#include "standin/account/Presence.h"
#include "standin/guild/club/Guilds.h"
#include "standin/shops/markets/BoneMarket.h"
#include "standin/social/chat/Channels.h"
#include "standin/social/chat/Sayings.h"
#include "tables/guild/GuildTables.h"

namespace {

// kMostApplicants is a number of players; the other three are passed to call.Text as the limit of
// a field.
constexpr size_t kMostApplicants = 20, kLongestGuildName = 28, kLongestNotice = 400, kLongestTitles = 80; // bytes
constexpr int kInventedDelay = 3; // seconds that invented players take to answer

// Takes the set of applicants as well as a vector of guild ids; 4 and 7 become "4,7".
template <class Ids> std::string IdsText(const Ids& ids)
{
    std::vector<std::string> texts;
    for (const int id : ids) {
        texts.push_back(ToText(id));
    }
    return Text::Join(texts, ",");
}

ActionParam MemberHead(const Player& player)
{
    return { { "user_id", player.id }, { "grade", player.Int("grade_id") }, { "user_name", player.Name() },
        { "score", player.Int("score_normal") }, { "level", player.Level() } };
}

ActionParam MemberList(Realm& realm, const Guild& guild)
{
    ActionParam::List list;
    for (const Player& player : Guilds::Members(realm, guild)) {
        const Guild::Member& member = guild.members.at(player.id);
        const int unseen = Presence::WasHereToday(player) ? 0 : member.today; // his day's work is entered ahead of him
        ActionParam& record = list.emplace_back(MemberHead(player));
        record.Set("postion_level", member.position);
        record.Set("formationPower", player.Power());
        // With a contribution of 500, 60 of it from today, a member who has not been here today
        // shows 440 and 0, and 500 and 60 once he has.
        record.Set("contribution", member.contribution - unseen);
        record.Set("todayContribution", member.today - unseen);
        record.Set("boneRatio", BoneMarket::Ratio(player));
        record.Set("boneCount", BoneMarket::Stock(player));
        record.Set("bOnline", int { Presence::IsAbout(player) });
        record.Set("lastOnlineTimedate", Presence::LastSeen(player).Ticks());
    }
    return { { "Children_1", list } };
}

void PushMemberList(Realm& realm, const Guild& guild) { Guilds::Push(realm, guild, 2165, MemberList(realm, guild)); }

// --- founding and joining

void RequireFreeGuildName(Realm& realm, const std::string& name)
{
    Require(!name.empty() && name.find_first_of("[]") == std::string::npos);
    // A guild that is being renamed is itself among those compared, so ChangeGuildSettings calls
    // this only when the name really differs.
    Require(std::ranges::none_of(
        Guilds::All(realm), [&](const auto& entry) { return Sayings::Reads(entry.second.name, name); }));
}

void AddApplicant(Player& player, Guild& guild)
{
    // Applying twice leaves a single entry, since the ids form a set.
    guild.applicants.insert(player.id);
    // The push only asks for a refresh; the ids themselves go out in the answer to 2167.
    Guilds::Push(player.realm, guild, 2166, { { "need_refresh_apply_list", 1 } });
}

void TellApplicant(const Player& player, std::string_view message)
{
    constexpr int kFloating = 1;
    player.Push(2024, { { "msg", message }, { "show_type", kFloating } });
}

// Takes an id and checks everything anew, because seconds may lie between the application and this
// call. If the guild has gone, the application has been withdrawn or the last place is taken,
// nothing happens and the player is told nothing.
void Admit(Player& player, int guildId)
{
    const Maybe<Guild> guild = Guilds::Find(player.realm, guildId);
    if (guild && guild->applicants.contains(player.id) && Guilds::HasRoom(player.realm, *guild)) {
        Guilds::Join(player, *guild);
        // Pushed after Join, so that the list already holds the new member.
        PushMemberList(player.realm, *guild);
        Channels::PushHistory(player);
        TellApplicant(player, "已加入俱乐部");
    }
}

/// An invented owner takes some seconds; the game may have ended before they were over.
void AwaitAnswers(Player& player)
{
    // Going through the guilds instead of taking one as argument lets the same function serve a
    // fresh application and a login, where answers still owed are scheduled again. Guilds led by a
    // person are passed over; there the entry waits for DecideApplication.
    for (const auto& [key, guild] : Guilds::All(player.realm)) {
        if (guild.applicants.contains(player.id) && player.realm.Find(guild.OwnerId())->IsInvented()) {
            // The guild is kept by id because it may no longer exist when the delay ends. The
            // player is held by reference and must outlive the wait.
            player.realm.After(kInventedDelay, [&player, id = guild.id] { Admit(player, id); });
        }
    }
}

void LetInventedApply(Realm& realm, Guild& guild, size_t most)
{
    // Both limits are tested again for each player, since the calls below use up applications and
    // places. If one player waits already and most is 2, a guild that does not approve by itself
    // gets one more.
    for (Player& player : realm.Players()) {
        if (player.IsInvented() && player.GuildId() == 0 && guild.applicants.size() < most
            && Guilds::HasRoom(realm, guild)) {
            AddApplicant(player, guild);
            if (guild.autoApprove) {
                Admit(player, guild.id);
            }
        }
    }
}

bool IsOfPeople(Realm& realm, const Guild& guild)
{
    // One member who is not invented is enough; a guild without members counts as not of people.
    return std::ranges::any_of(
        guild.members, [&](const auto& entry) { return !realm.Find(entry.first)->IsInvented(); });
}

/// The invented leave a guild of people when the last of these has gone, and who has none applies wherever one leads.
void MoveInvented(Realm& realm)
{
    // Leaving comes before applying, so that those set free here can apply in the same pass.
    for (Player& player : realm.Players()) {
        const Maybe<Guild> guild = Guilds::Of(player);
        // Ids from 1 to Invented::kGuilds are the ones SeatInvented fills, and the invented stay
        // there even when no person has joined.
        if (guild && guild->id > Invented::kGuilds && !IsOfPeople(realm, *guild)) {
            Guilds::Leave(player);
        }
    }
    for (auto& [id, guild] : Guilds::All(realm)) {
        if (!realm.Find(guild.OwnerId())->IsInvented()) {
            LetInventedApply(realm, guild, kMostApplicants);
        }
    }
}

ActionParam FoundGuild(Call& call)
{
    constexpr int kFee = 10111;
    Player& player = call.Who();
    Guild guild;
    guild.name = Sayings::AsTyped(call.Text("guild_name", kLongestGuildName));
    Require(!Guilds::Of(player) && HasOpened(player, UnLockType::Guild));
    RequireFreeGuildName(call.realm, guild.name);
    // The fee comes after the checks, so a name that is taken costs the player nothing.
    Rewards::Take(player, Rewards::FromTable({ { Rules::Setting(kFee), Rules::Setting(kFee, 1) } }));
    // Found returns the stored guild, and that one is pushed; the local one is only a draft.
    const Guild& founded = Guilds::Found(player, guild);
    PushMemberList(call.realm, founded);
    Channels::PushHistory(player); // without the talk of his last one
    // This runs after the answer has been given, so it captures the realm and not the call.
    call.realm.After(kInventedDelay, [&realm = call.realm] { MoveInvented(realm); });
    return {};
}

ActionParam ApplyToGuild(Call& call)
{
    Player& player = call.Who();
    const int id = call.Int("guild_id");
    const Maybe<Guild> guild = Guilds::Find(call.realm, id);
    // Gathered in a flag instead of a Require, because a refused player still gets a full answer
    // and, if asked for, a message.
    const bool applies = guild && !Guilds::Of(player) && player.Int("grade_id") >= guild->minGrade
        && guild->applicants.size() < kMostApplicants && Guilds::HasRoom(call.realm, *guild);
    if (applies) {
        AddApplicant(player, *guild);
        guild->autoApprove ? Admit(player, id) : AwaitAnswers(player);
    }
    // Admit may have found the guild full or let him in, so membership is asked for again. It
    // sends its own message on success, which is why the one below is left out then.
    const bool admitted = applies && Guilds::Of(player);
    if (call.Int("bSyncMsg") > 0 && !admitted) { // his screen leaves it to the server to tell him
        TellApplicant(player, applies ? "申请已发出" : "没能申请这个俱乐部");
    }
    // Collected last, so that an application made just now is included and one settled by Admit is
    // judged by its present state.
    std::vector<int> waiting;
    for (const auto& [otherId, other] : Guilds::All(call.realm)) {
        if (other.applicants.contains(player.id)) {
            waiting.push_back(otherId);
        }
    }
    return { { "guild_str", IdsText(waiting) }, { "applied", int { applies } }, { "guild_id", id } };
}

ActionParam DecideApplication(Call& call)
{
    Guild& guild = Guilds::Own(call);
    // An id that is no longer waiting, perhaps because another member has decided on it, changes
    // nothing; the caller simply gets the current list.
    if (const int id = call.Int("apply_user_id"); guild.applicants.contains(id)) {
        Require(guild.RightsOf(call.Who()).appvoteApply > 0);
        if (call.Int("is_allowed") > 0) {
            // Admit passes over a full guild silently, and the erase below would then lose the
            // application. Stopping here keeps it waiting.
            Require(Guilds::HasRoom(call.realm, guild));
            Admit(*call.realm.Find(id), guild.id);
        }
        // Must follow Admit, which looks for the id among the applicants.
        guild.applicants.erase(id);
    }
    ActionParam::List list;
    for (const int id : guild.applicants) {
        list.push_back(MemberHead(*call.realm.Find(id)));
    }
    return { { "Children_1", list } };
}

// --- running it

ActionParam ChangePosition(Call& call)
{
    Guild& guild = Guilds::Own(call);
    const int position = call.Int("pos_level");
    // Has to come before the lookups below, since operator[] would add an unknown id as a new
    // member.
    Require(guild.members.contains(call.Int("user_id")));
    int &own = guild.members[call.Who().id].position, &other = guild.members[call.Int("user_id")].position;
    // The strict comparison keeps a member from changing his equals, his superiors or himself.
    Require(position >= Guild::kMember && position <= guild.RightsOf(call.Who()).controlLevel && other < own);
    const DataGuildLevel& level = Need(Rules::Find<TableGuildLevel>(guild.Level()));
    // Handing over the guild makes the old owner a plain member, so there is still one owner after
    // the assignment below.
    if (position == Guild::kOwner) {
        own = Guild::kMember;
    } else if (position > Guild::kMember) {
        // Position 2 reads the first entry and position 4 the last. Plain members have no limit
        // here, and the owner's place is handled above.
        const int places[] = { level.level2Count, level.level3Count, level.level4Count };
        Require(guild.Holders(position) < places[position - 2]);
    }
    other = position;
    PushMemberList(call.realm, guild);
    return {};
}

ActionParam RemoveMember(Call& call)
{
    const Guild& guild = Guilds::Own(call);
    // Copied now, because the guild may be gone after Leave and the reference with it.
    const int guildId = guild.id, id = call.Int("user_id");
    Require(guild.members.contains(id));
    // Anyone may remove himself; removing another needs a controlLevel that reaches the other's
    // position.
    Require(id == call.Who().id || guild.members.at(id).position <= guild.RightsOf(call.Who()).controlLevel);
    Guilds::Leave(*call.realm.Find(id));
    if (const Maybe<Guild> rest = Guilds::Find(call.realm, guildId)) {
        PushMemberList(call.realm, *rest);
    }
    return {};
}

ActionParam ChangeGuildSettings(Call& call)
{
    constexpr int kRenameFee = 20052;
    Guild& guild = Guilds::Own(call);
    const DataGuildPosionPower& may = guild.RightsOf(call.Who());
    // Changes are made to a copy, so a request that fails one check leaves the stored guild as it
    // was, even if its other fields were allowed.
    Guild wanted = guild;
    // The fields are read on every call, changed or not. A text that reads like the stored one is
    // replaced by it, so that it counts as unchanged below and needs neither a right nor a fee.
    const auto text = [&](std::string_view field, size_t longest, const std::string& before) {
        const std::string sent = call.Text(field, longest);
        return Sayings::Reads(before, sent) ? before : Sayings::AsTyped(sent);
    };
    wanted.name = text("guild_name", kLongestGuildName, guild.name);
    wanted.notice = text("guild_notice", kLongestNotice, guild.notice);
    wanted.titles = text("position_name_str", kLongestTitles, guild.titles);
    wanted.medal = call.Int("madel_id");
    wanted.minGrade = call.Int("min_apply_grade");
    wanted.autoApprove = call.Int("auto_approve_apply") > 0;
    Require(wanted.notice == guild.notice || may.changeNotice > 0);
    // Positions are numbered up to kOwner, so that number is also how many titles the
    // comma-separated text must hold.
    Require(wanted.titles == guild.titles
        || (may.changePositionName > 0 && Text::Split(wanted.titles, ",").size() == Guild::kOwner));
    // A medal with a need_level of 3 is refused to a guild of level 2.
    Require(wanted.medal == guild.medal
        || (may.changeMedal > 0 && Need(Rules::Find<TableGuildMedal>(wanted.medal)).need_level <= guild.Level()));
    Require((wanted.minGrade == guild.minGrade && wanted.autoApprove == guild.autoApprove) || may.changeMinGrade > 0);
    // Renaming is checked last because it costs diamonds: no check that follows could refuse the
    // request after payment.
    if (wanted.name != guild.name) {
        Require(guild.OwnerId() == call.Who().id);
        RequireFreeGuildName(call.realm, wanted.name);
        Rewards::Take(call.Who(), { { Rewards::kPaidDiamonds, Rules::Setting(kRenameFee) } });
    }
    // Overwrites the whole guild, so whatever was written to the stored one since the copy was
    // made would be lost.
    guild = wanted;
    Guilds::TellMembers(call.realm, guild);
    return Guilds::Settings(guild);
}

ActionParam GuildRanking(Call& call)
{
    constexpr int kByBoss = 2;
    Realm& realm = call.Who().realm;
    // A multimap keeps guilds of equal standing, where a map would drop all but one; std::greater
    // puts the highest first.
    std::multimap<std::pair<int64_t, int64_t>, ActionParam, std::greater<>> ranked;
    for (const auto& [id, guild] : Guilds::All(realm)) {
        const int power = Guilds::Power(realm, guild);
        // Boss standing compares the stage first, then the life left, negated so that less is
        // better: (2, -300) comes before (2, -900), and both before (1, -50). Types other than
        // kByBoss rank by power.
        ranked.emplace(call.Int("type") == kByBoss ? std::pair<int64_t, int64_t>(guild.bossStage, -guild.bossLife)
                                                   : std::pair<int64_t, int64_t>(power, 0),
            ActionParam { { "guild_id", id }, { "guild_name", guild.name }, { "guild_notice", guild.notice },
                { "level", guild.Level() }, { "medal_id", guild.medal },
                { "memberCount", static_cast<int>(guild.members.size()) },
                { "extraMember", Guilds::ExtraPlaces(realm, guild) }, { "power", power },
                { "bossStageId", guild.bossStage }, { "hpRest", guild.bossLife },
                { "ownerName", realm.Find(guild.OwnerId())->Name() } });
    }
    ActionParam::List list;
    for (const auto& [standing, record] : ranked) {
        list.push_back(record);
    }
    return { { "type", call.Int("type") }, { "Children_1", list } };
}

// --- who is there at first

/// The strongest player of each founds it; the place of his deputy stays free.
void SeatInvented(Player& player)
{
    constexpr const char* kNotices[Invented::kGuilds] = { "每天建设，周三周日一起打俱乐部战！", "大家挂在一起。",
        "毛线管够，欢迎新人。", "先打盹，再打仗。", "南瓜熟了就开饭。", "系好绳子，我们缺人手！" };
    constexpr int kExpStep = 1400, kElders = 3, kElites = 5;
    const int id = player.GuildId();
    if (id == 0) {
        return;
    }
    // Whichever of its players is seated first finds no guild and founds it, so the order in which
    // they come decides who is owner.
    if (const Maybe<Guild> guild = Guilds::Find(player.realm, id)) {
        const auto before = guild->members.size();
        // With the founder as first member, the second and third get position 3, the fourth and
        // fifth position 2, and later ones are plain members.
        Guilds::Join(player, *guild, before < kElders ? 3 : before < kElites ? 2 : Guild::kMember);
    } else {
        Guild first;
        // The id is set here to match the players' GuildId; FoundGuild leaves it to Found.
        first.id = first.medal = id;
        first.name = Invented::kGuildNames[id - 1];
        first.notice = kNotices[id - 1];
        first.titles = "成员,精英,长老,副会长,会长";
        // The guild with the highest id starts with 1400, the one before it with 2800, and so on
        // up to guild 1.
        first.exp = (Invented::kGuilds - id + 1) * kExpStep;
        first.autoApprove = id % 2 == 0;
        first.bossStage = id <= 2 ? 2 : 1;
        Guilds::Found(player, first);
    }
    // Done after both branches, when the membership exists. Level 31 gives 961 / 4, which is 240
    // in whole numbers.
    Guilds::Of(player)->members[player.id].contribution = player.Level() * player.Level() / 4;
}

void SeatVeteran(Player& player)
{
    constexpr int kHisGuild = 1, kContribution = 880, kApplicants = 2;
    const Maybe<Guild> guild = Guilds::Find(player.realm, kHisGuild);
    if (guild && Guilds::HasRoom(player.realm, *guild)) {
        // Takes the officer's place that SeatInvented leaves open, unless somebody holds it
        // already.
        Guilds::Join(player, *guild, guild->Holders(Guild::kOfficer) == 0 ? Guild::kOfficer : Guild::kMember);
        guild->members[player.id].contribution = kContribution;
        // Guild 1 has an odd id and is founded without autoApprove, so these applications stay in
        // the list to be decided on.
        LetInventedApply(player.realm, *guild, kApplicants);
    }
}

}

void AddGuildAnswers(Answers& answers)
{
    answers.Add(2158, ChangeGuildSettings);
    answers.Add(2160, ApplyToGuild);
    answers.Add(2161, DecideApplication);
    answers.Add(2162, ChangePosition);
    answers.Add(2163, RemoveMember);
    answers.Add(2164, FoundGuild);
    answers.Add(2165, [](Call& call) { return MemberList(call.realm, Guilds::Own(call)); });
    answers.Add(2167,
        [](Call& call) -> ActionParam { return { { "guild_apply_str", IdsText(Guilds::Own(call).applicants) } }; });
    answers.Add(2168, GuildRanking);
    answers.Add(3499, ChatFunctions::SendGuildNotice, [](Call& call) -> ActionParam {
        // An empty notice is not announced, yet the call is still answered.
        if (const std::string& notice = Guilds::Own(call).notice; !notice.empty()) {
            Channels::Announce(call.realm, EChatChannel::Guild, notice, call.Who().GuildId());
        }
        return {};
    });
    // Lets rewards carry contribution like an item: its amount goes to Guilds::Contribute.
    answers.goodsOfItem[Guilds::kContribution]
        = { [](Player& player, const DataItem&, int amount) { Guilds::Contribute(player, amount); } };
    answers.onInvented += SeatInvented;
    answers.onVeteran += SeatVeteran;
    answers.onRealmDay += MoveInvented;
    // Delayed answers do not survive the end of the game, so those still owed are scheduled again
    // here.
    answers.onLogin += AwaitAnswers;
    // Before the snapshot: the client asks for the guild's affairs while it takes that in.
    answers.onSnapshot += [](Player& player, ActionParam&) {
        if (Guilds::Of(player)) {
            Guilds::Tell(player);
        }
    };
    answers.onAnswered[9998] += [](Call& call) {
        Guilds::Tell(call.Who());
        call.Push(2166, { { "need_refresh_detail", 1 }, { "need_refresh_apply_list", 1 } });
    };
}
