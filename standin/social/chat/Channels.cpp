/*
 * Stores the chat's lines by channel and group, and sends each reader those that concern him. Say
 * and Post complete a line with its speaker and pass it to Announce, which numbers it, keeps it in
 * ChatHistory and pushes it to the online members of its group. PushHistory later replays the kept
 * lines through the same PushLines, which drops blocked speakers and translates for the reader.
 * GroupOf decides who belongs together, so storing and reading both depend on it.
 */
#include "standin/social/chat/Channels.h"

#include "protocol/FieldCodec.h"
#include "protocol/ReplyWriter.h"
#include "standin/Answers.h"
#include "standin/account/Servers.h"
#include "standin/social/chat/Sayings.h"

namespace {

using enum Wire::Kind;

constexpr Wire::Field kHead[] = { { "channel", Int16 }, { "type", Int16 }, { "ChatID", Int64 }, { "SendTime", Int64 },
    { "Content", String }, { "BlockID", Int32 } };
constexpr Wire::Field kSpeaker[]
    = { { "RoleID", Int32 }, { "RoleName", String }, { "AvatarFrameID", Int32 }, { "Gender", Bool } };
constexpr Wire::Field kEmotion[] = { { "EmotionID", Int32 } };
constexpr Wire::Field kRoom[] = { { "RoomID", Int32 }, { "StageName", String }, { "LevelName", String } };
constexpr Wire::Field kReplay[] = { { "BattleKey", String }, { "ReplayTitle", String } };
constexpr Wire::Field kPacket[] = { { "RedPacketID", Int32 }, { "Money", String } };
constexpr Wire::Field kChallenge[] = { { "BattleKey", String }, { "BattleType", Int32 } };
constexpr Wire::Field kGuild[] = { { "GuildID", Int32 } };
constexpr Wire::Field kGuildEmotion[] = { { "EmotionID", Int32 }, { "GuildID", Int32 } };
constexpr Wire::Field kGuildCard[]
    = { { "GuildID", Int32 }, { "GuildIconID", Int32 }, { "GuildLevel", Int32 }, { "GuildName", String } };
constexpr Wire::Field kGuildResult[] = { { "GuildID", Int32 }, { "ClothID", Int32 } };
constexpr Wire::Field kJump[] = { { "Need2Jump", Int32 } };
constexpr Wire::Field kBanner[] = { { "BannerType", Int32 }, { "ClothID", Int32 } };
constexpr Wire::Field kLikeable[] = { { "RoleID", Int32 } };

/// What follows the head. A type that isn't listed has nothing more.
struct LineShape {
    EChatType type;
    bool spoken;
    Wire::Fields own {};
};
// Says what PushLines writes after kHead: the speaker's fields if spoken, then the type's own. A
// GuildSystem line, for example, is the head and a GuildID, with no speaker. A new type with
// fields of its own needs an entry here, or they aren't sent.
constexpr LineShape kShapes[] = {
    { EChatType::PlayerTalk, true },
    { EChatType::PlayerTalkEmotion, true, kEmotion },
    { EChatType::Cooperate, true, kRoom },
    { EChatType::P2VE, true },
    { EChatType::P2VEEmotion, true, kEmotion },
    { EChatType::Replay, true, kReplay },
    { EChatType::RedPacket, true, kPacket },
    { EChatType::Challenge, true, kChallenge },
    { EChatType::Guild, true, kGuild },
    { EChatType::GuildEmotion, true, kGuildEmotion },
    { EChatType::GuildSystem, false, kGuild },
    { EChatType::GuildBanner, true, kGuildCard },
    { EChatType::GuildBattleResult, false, kGuildResult },
    { EChatType::GuildBattle, true },
    { EChatType::GuildBattleEmotion, true, kEmotion },
    { EChatType::GuildCard, true, kGuildCard },
    { EChatType::GVG, true },
    { EChatType::GVGEmotion, true, kEmotion },
    { EChatType::Arena, true },
    { EChatType::ArenaEmotion, true, kEmotion },
    { EChatType::ArenaSystem, false, kJump },
    { EChatType::ArenaBanner, false, kBanner },
    { EChatType::SystemDianZan, false, kLikeable },
};

struct ChannelKinds {
    EChatChannel channel;
    EChatType talk, emotion, notice;
};
constexpr ChannelKinds kKinds[] = {
    { EChatChannel::Guild, EChatType::Guild, EChatType::GuildEmotion, EChatType::GuildSystem },
    { EChatChannel::Team, EChatType::P2VE, EChatType::P2VEEmotion, EChatType::System },
    { EChatChannel::GuildBattle, EChatType::GuildBattle, EChatType::GuildBattleEmotion, EChatType::GuildSystem },
    { EChatChannel::GVG, EChatType::GVG, EChatType::GVGEmotion, EChatType::GVGSystem },
    { EChatChannel::Arena, EChatType::Arena, EChatType::ArenaEmotion, EChatType::ArenaSystem },
};

// Returned by value, because the fallback for a channel that isn't listed, such as World, is a
// temporary.
ChannelKinds KindsOf(EChatChannel channel)
{
    const auto found = std::ranges::find(kKinds, channel, &ChannelKinds::channel);
    return found != std::end(kKinds)
        ? *found
        : ChannelKinds { channel, EChatType::PlayerTalk, EChatType::PlayerTalkEmotion, EChatType::System };
}

// Differs from 0, which means no group. It can't clash with a guild or team of id 1, since lines
// are kept by channel as well as group.
constexpr int kEverybody = 1;

struct ChatHistory {
    static constexpr auto kSavedAs = "chatHistory";
    void Keep(Keeper& keep) { keep(lines, lastId); }

    std::map<std::pair<EChatChannel, int>, std::vector<ActionParam>> lines; // by channel and group
    int64_t lastId = 0;
};

// Has no name to be saved under and is fetched with Passing, unlike ChatHistory. A player who
// isn't in the map reads as 0, no team.
struct ChatTeams {
    std::map<int, int> ofPlayer;
};

void PushLines(const Player& player, std::span<const ActionParam> lines)
{
    static constexpr Wire::Field kCount[] = { { "count", Int32 } };
    // The records are gathered apart, because the count that goes before them is known only after
    // the blocked lines are skipped.
    Bytes records;
    int count = 0;
    // A copy for each line: the translation and BlockID suit this one reader and mustn't get into
    // the kept history.
    for (ActionParam line : lines) {
        if (Channels::HasBlocked(player, NumberOf(line, "RoleID"))) {
            continue;
        }
        Sayings::Translate(player, line);
        const Maybe<const Player> speaker = player.realm.Find(NumberOf(line, "RoleID"));
        line.Set("BlockID", speaker ? ServerOf(*speaker) : 1);
        ++count;
        FieldCodec::AppendReply(records, kHead, line);
        const auto shape = std::ranges::find(kShapes, static_cast<EChatType>(NumberOf(line, "type")), &LineShape::type);
        if (shape != std::end(kShapes)) {
            FieldCodec::AppendReply(records, shape->spoken ? Wire::Fields(kSpeaker) : Wire::Fields(), line);
            FieldCodec::AppendReply(records, shape->own, line);
        }
    }
    Bytes rest;
    FieldCodec::AppendReply(rest, kCount, { { "count", count } });
    rest.insert(rest.end(), records.begin(), records.end());
    if (count > 0) {
        player.Push(3499, { { "function", int(ChatFunctions::SyncMessages) }, { ReplyWriter::kRest, rest } });
    }
}

/// The invented talk day and night, and push out only each other: what people say waits for those who come later.
void DropOldest(Realm& realm, std::vector<ActionParam>& lines)
{
    // The new line must already be at the back, as its kind decides which lines are counted. With
    // 30 invented lines and 12 from players, one more invented line makes 31, so the oldest
    // invented one goes and the 12 stay. A line without a known speaker, such as a notice, counts
    // as invented. One removal is enough, since this runs after each addition.
    constexpr ptrdiff_t kLinesKept = 30;
    const auto isInvented = [&realm](const ActionParam& line) {
        const Maybe<const Player> speaker = realm.Find(NumberOf(line, "RoleID"));
        return !speaker || speaker->IsInvented();
    };
    const auto alike = [&, newest = isInvented(lines.back())](const auto& line) { return isInvented(line) == newest; };
    if (std::ranges::count_if(lines, alike) > kLinesKept) {
        lines.erase(std::ranges::find_if(lines, alike));
    }
}

// GroupOf and Announce must both go by this, or a line's group wouldn't match its readers'.
bool IsForGroups(EChatChannel channel)
{
    return channel == EChatChannel::Guild || channel == EChatChannel::GuildBattle || channel == EChatChannel::Team;
}

}

int Channels::GroupOf(const Player& player, EChatChannel channel)
{
    if (channel == EChatChannel::Team) {
        return player.realm.Passing<ChatTeams>().ofPlayer[player.id];
    }
    return IsForGroups(channel) ? player.GuildId() : kEverybody;
}

bool Channels::HasBlocked(const Player& player, int other) { return player.State<Manners>().blocked.contains(other); }

ActionParam Channels::BlackListOf(const Player& player)
{
    const auto& manners = player.State<Manners>();
    ActionParam::List blocked;
    for (const int id : manners.blocked) {
        // Need requires that each blocked id belongs to a known player; ChangeBlackList checks
        // that before it adds one.
        blocked.push_back({ { "user_id", ToText(id) }, { "user_name", Need(player.realm.Find(id)).Name() } });
    }
    return { { "canTalkTimeData", manners.mutedUntil }, { "Children_1", blocked } };
}

void Channels::Unblock(Player& player, int other)
{
    if (player.State<Manners>().blocked.erase(other) > 0) {
        player.Push(2145, BlackListOf(player));
    }
}

EChatType Channels::EmotionKind(EChatChannel channel) { return KindsOf(channel).emotion; }

void Channels::Announce(Realm& realm, const Line& line, int group)
{
    // For a channel of everybody the caller's group is ignored. For the others 0 means that the
    // speaker has no guild or team, and the line is dropped without an error.
    group = IsForGroups(line.channel) ? group : kEverybody;
    if (group == 0) {
        return;
    }
    ChatHistory& history = realm.State<ChatHistory>();
    ActionParam record = line.fields;
    record.Set("channel", line.channel);
    record.Set("type", line.type);
    record.Set("ChatID", ++history.lastId);
    record.Set("Content", line.text);
    // A time already given is kept, which lets MakeSmallTalk date its remarks back.
    if (!record.Contains("SendTime")) {
        record.Set("SendTime", ServerTime::Now().Ticks());
    }
    // Likewise a guild card in the World channel keeps its own guild's id, where the group would
    // be just kEverybody.
    if (!record.Contains("GuildID")) {
        record.Set("GuildID", group);
    }
    std::vector<ActionParam>& kept = history.lines[{ line.channel, group }];
    kept.push_back(record);
    DropOldest(realm, kept);
    for (const Player& each : realm.Players()) {
        if (each.IsOnline() && GroupOf(each, line.channel) == group) {
            PushLines(each, { &record, 1 });
        }
    }
}

void Channels::Announce(Realm& realm, EChatChannel channel, std::string text, int group)
{
    Announce(realm, { channel, KindsOf(channel).notice, std::move(text) }, group);
}

void Channels::Post(Player& speaker, const Line& line)
{
    constexpr int kFemale = 1;
    Line spoken = line;
    if (!speaker.IsInvented()) {
        spoken.text = Sayings::AsTyped(line.text);
    }
    // Set after the caller's fields are copied, so these values replace any of the same names.
    spoken.fields.Set("RoleID", speaker.id);
    spoken.fields.Set("RoleName", speaker.Name());
    spoken.fields.Set("AvatarFrameID", speaker.Frame());
    spoken.fields.Set("Gender", speaker.Int("sex") != kFemale);
    Announce(speaker.realm, spoken, GroupOf(speaker, line.channel));
}

void Channels::Say(Player& speaker, EChatChannel channel, std::string text)
{
    Post(speaker, { channel, KindsOf(channel).talk, std::move(text) });
}

void Channels::JoinTeam(Player& player, int team)
{
    std::map<int, int>& teams = player.realm.Passing<ChatTeams>().ofPlayer;
    // The player is moved first, so that he no longer counts as a member of the team he left. If
    // players 1 and 2 are in team 7 and 1 leaves, 2 still holds it and the lines stay. When 2
    // leaves as well they are erased, and a later team 7 starts empty. Joining the same team again
    // erases nothing.
    const int left = std::exchange(teams[player.id], team);
    if (std::ranges::none_of(teams, [=](const auto& each) { return each.second == left; })) {
        player.realm.State<ChatHistory>().lines.erase({ EChatChannel::Team, left });
    }
    player.Push(3499, { { "function", int(ChatFunctions::ClearChannel) }, { "channel", EChatChannel::Team } });
}

void Channels::PushHistory(Player& player)
{
    const ChatHistory& history = player.realm.State<ChatHistory>();
    // Walks the channels by number, so a new one must lie between System and Arena to be replayed.
    // Each is cleared first, which keeps a repeated call from doubling the lines.
    for (EChatChannel channel = EChatChannel::System; channel <= EChatChannel::Arena;
        channel = static_cast<EChatChannel>(static_cast<int>(channel) + 1)) {
        player.Push(3499, { { "function", int(ChatFunctions::ClearChannel) }, { "channel", channel } });
        if (const auto kept = history.lines.find({ channel, GroupOf(player, channel) }); kept != history.lines.end()) {
            PushLines(player, kept->second);
        }
    }
}
