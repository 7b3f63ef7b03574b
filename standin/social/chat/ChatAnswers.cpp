/*
 * Handles what players send to the chat, and keeps the invented players talking. Requests under
 * 3499 are told apart by their function; each is checked for channel and, where words are
 * concerned, for muting, then handed to Channels, which stores and spreads the line. Horns are a
 * counter on the player, presented as an item so that Rewards can give and take them. SmallTalk
 * holds the turn of the invented talk, which starts with a new realm and goes on from the onSecond
 * event.
 */
#include "families/ChatAnswers.h"
#include "core/player/TalkRecords.h"
#include "standin/Rewards.h"
#include "standin/Rules.h"
#include "standin/account/NewPlayer.h"
#include "standin/account/Presence.h"
#include "standin/social/chat/Channels.h"
#include "standin/social/chat/Sayings.h"
#include "standin/social/chat/Speaking.h"
#include "tables/social/TalkTables.h"
#include "util/text/StrangerText.h"

namespace {

constexpr int kWorldHorn = 89001;
constexpr size_t kLongestLine = 600; // bytes

void PushHorns(Player& player)
{
    player.Push(3499, { { "function", int(ChatFunctions::SyncSpeakers) }, { "count", player.Int("worldSpeakers") } });
}

// The counter worldSpeakers is the only store of horns. Each change pushes the new count, so
// BuyHorns and SubmitText send none themselves.
GoodsKind Horns()
{
    const auto change = [](Player& player, const DataItem&, int amount) {
        player.Add("worldSpeakers", amount);
        PushHorns(player);
    };
    return { change, [](Player& player, const DataItem&) { return player.Number("worldSpeakers"); } };
}

ActionParam BuyHorns(Call& call)
{
    constexpr int kHornPrice = 30145;
    const int count = call.Value(2);
    // A count below zero would turn payment and purchase round.
    Require(count > 0);
    Rewards::Take(call.Who(), Rewards::FromTable({ { Rewards::kPaidDiamonds, Rules::Setting(kHornPrice, 1) } }, count));
    Rewards::Give(call.Who(), { { kWorldHorn, count } });
    return {};
}

/// The channel that a request names, if he is in it.
EChatChannel ChannelOf(Call& call)
{
    // The number comes from the client, so its range is tested before GroupOf uses it. A guild or
    // team channel is refused to a player who has no such group.
    const auto channel = static_cast<EChatChannel>(call.Value(2));
    Require(channel >= EChatChannel::System && channel <= EChatChannel::Arena);
    Require(Channels::GroupOf(call.Who(), channel) != 0);
    return channel;
}

/// In public, beginners only listen.
void RequireTalkLevel(const Player& player, EChatChannel channel)
{
    constexpr int kTalkLevel = 10117; // a setting
    const bool isPublic = channel == EChatChannel::Local || channel == EChatChannel::World;
    Require(!isPublic || player.Level() >= Rules::Setting(kTalkLevel));
}

/// It runs across the screens of all who are online.
void Shout(const Player& speaker, const std::string& text)
{
    // Name and text are joined first, so that both pass through Defused. Line breaks become spaces
    // to keep the shout on one line.
    const std::string line = Text::Replace(Defused(speaker.Name() + ": " + text), "\n", " ");
    const ActionParam::List lines { { { "content", line }, { "type", WorldTalkType::WorldOrGuildSpeaker },
        { "RoleId", speaker.id } } };
    for (const Player& each : speaker.realm.Players()) {
        if (each.IsOnline() && !Channels::HasBlocked(each, speaker.id)) {
            each.Push(5023, { { "Children_1", lines } });
        }
    }
}

/// A line to the world uses a horn up, as long as he has one, and is shouted with it.
ActionParam SubmitText(Call& call)
{
    // All checks come before TryTake, so a refused line costs no horn. Without a horn a line to
    // the world is still said in the channel, just not shouted. In other channels no horn is used.
    const EChatChannel channel = ChannelToSpeakIn(call);
    const std::string text = call.Text("v_3", kLongestLine);
    RequireTalkLevel(call.Who(), channel);
    Require(!text.empty());
    if (channel == EChatChannel::World && Rewards::TryTake(call.Who(), { { kWorldHorn, 1 } })) {
        Shout(call.Who(), text);
    }
    Channels::Say(call.Who(), channel, text);
    call.Who().Did(Deeds::kChatted, 1, static_cast<int>(channel));
    return {};
}

/// Muted players too: that concerns words.
ActionParam SubmitEmotion(Call& call)
{
    const EChatChannel channel = ChannelOf(call);
    RequireTalkLevel(call.Who(), channel);
    Require(Rules::Find<TableEmotion>(call.Value(3)));
    Channels::Post(call.Who(), { channel, Channels::EmotionKind(channel), "", { { "EmotionID", call.Value(3) } } });
    call.Who().Did(Deeds::kChatted, 1, static_cast<int>(channel));
    return {};
}

ActionParam ShareRoom(Call& call)
{
    // The second value is the room here and not a channel, so the channel is fixed.
    Channels::Post(call.Who(),
        { EChatChannel::PVE, EChatType::Cooperate, "",
            { { "RoomID", call.Value(2) }, { "StageName", call.Text("v_3", kLongestLine) },
                { "LevelName", call.Text("v_4", kLongestLine) } } });
    return {};
}

ActionParam ShareReplay(Call& call)
{
    Channels::Post(call.Who(),
        { ChannelToSpeakIn(call), EChatType::Replay, "",
            { { "BattleKey", call.Text("v_3", kLongestLine) }, { "ReplayTitle", call.Text("v_4", kLongestLine) } } });
    return {};
}

Answers::Answer ShareNews(EChatType type)
{
    // The type is captured by value, because the answer is called long after ShareNews has
    // returned.
    return [type](Call& call) -> ActionParam {
        Channels::Post(call.Who(), { ChannelToSpeakIn(call), type, call.Text("v_3", kLongestLine) });
        return {};
    };
}

ActionParam ShareGuildCard(Call& call)
{
    constexpr size_t kLongestCard = 1000; // it holds the guild's notice twice
    Player& player = call.Who();
    Require(player.GuildId() > 0);
    Channels::Post(player,
        { EChatChannel::World, EChatType::GuildCard, call.Text("contents", kLongestCard),
            { { "GuildID", player.GuildId() }, { "GuildIconID", player.Int("guildMedalId") },
                { "GuildLevel", player.Int("guildLevel") }, { "GuildName", player.Text("guildName") } } });
    return {};
}

/// There is one room, and all are in it.
ActionParam ListChatRooms(Call& call)
{
    constexpr int kOnly = 1;
    int online = 0;
    for (const Player& each : call.realm.Players()) {
        online += Presence::IsAbout(each);
    }
    const ActionParam::List rooms { { { "sectionID", kOnly }, { "channelID", kOnly }, { "name", ToText(kOnly) },
        { "count", online } } };
    return { { "cur_chat_channel", kOnly }, { "cur_chat_section", kOnly }, { "my_server_section", kOnly },
        { "Children_1", rooms } };
}

ActionParam ChangeBlackList(Call& call)
{
    std::set<int>& blocked = call.Who().State<Channels::Manners>().blocked;
    const int other = call.Int("target_role_id");
    if (call.Int("is_delete") > 0) {
        blocked.erase(other);
    } else {
        // Needed because BlackListOf looks up each blocked player by id and can't do without one.
        // Removal needs no such check: erasing an id that isn't there changes nothing.
        Require(other != call.Who().id && call.realm.Find(other));
        blocked.insert(other);
    }
    return Channels::BlackListOf(call.Who());
}

// --- the invented players' small talk

constexpr int kTalkPause = 45; // seconds

struct SmallTalk {
    static constexpr auto kSavedAs = "smallTalk"; // a new start doesn't begin it again
    void Keep(Keeper& keep) { keep(said); }
    DateTime next {};
    // Starts at the number of pauses that the clock has counted, cut to 0 to 9999, so realms begun
    // at different times open with different remarks. 450045 seconds make 10001 pauses, hence turn
    // 1. Once saved, the kept value takes its place.
    int said = static_cast<int>(ServerTime::Now().Ticks() / TimeSpan::kTicksPerSecond / kTalkPause % 10000);
};

void ChatNowAndThen(Realm& realm)
{
    DateTime& next = realm.State<SmallTalk>().next;
    next = ServerTime::NotLater(next, kTalkPause);
    if (ServerTime::Now() >= next) {
        // Counted from now and not from the missed moment, so after a long stop there is one
        // remark and no burst to catch up.
        next = ServerTime::Now().AddSeconds(kTalkPause);
        MakeSmallTalk(realm);
    }
}

void OpenChannels(Realm& realm)
{
    constexpr int kFirstRemarks = 6;
    Channels::Announce(realm, { EChatChannel::System, EChatType::GM, "请友善聊天，别剪别人的绳子。" });
    Player& best = Need(realm.Find(Invented::kFirstId));
    Channels::Post(best, { EChatChannel::System, EChatType::SystemDianZan, best.Name() + Sayings::kPraise });
    // Runs from the oldest remark to the newest, 270 seconds ago down to 45, so that the lines are
    // stored in order of time. The six turns are used up, and the running talk goes on with the
    // seventh.
    for (int i = kFirstRemarks; i > 0; --i) {
        MakeSmallTalk(realm, ServerTime::Now().AddSeconds(-i * kTalkPause));
    }
}

}

/// In turn and not by lot, so that it changes nobody else's draws.
void MakeSmallTalk(Realm& realm, DateTime time)
{
    // An odd number, so that both channels hear them all.
    static constexpr const char* kRemarks[] = { "有人一起打首领吗？", "我的狮子又松手了", "先剪绳子还是先打板子？",
        "剪绳子，永远先剪绳子。", "今天的云好软", "终于三颗星了！", "我的乌龟挂了一整局，一下都没动",
        "谁把河马放在最上面的？", "谁有多的小绵羊卡片？", "刚升级，手还在抖", "下一局一定赢", "又差一根绳子……",
        "小猪真会扔！", "varo记得来！", "我先去吃饭，别剪我的绳子" };
    constexpr int kStride = 7, kEmotionEvery = 4, kEmotions = 8;
    // One number decides speaker, channel, remark and emotion. With 15 remarks, turn 0 says the
    // first in World and turn 15 says it in Local; after 30 turns both channels have had them all.
    // An even number of remarks would tie each to one channel.
    const int turn = realm.State<SmallTalk>().said++;
    Player& speaker = Presence::Somebody(realm, turn * kStride);
    const EChatChannel channel = turn % 2 == 0 ? EChatChannel::World : EChatChannel::Local;
    Channels::Post(speaker,
        { channel, EChatType::PlayerTalk, kRemarks[turn % std::ssize(kRemarks)], { { "SendTime", time.Ticks() } } });
    if (turn % kEmotionEvery == 0) {
        // Runs from 1 to 8 and round again: turn 8 gives 1 + 2 = 3, turn 32 gives 1 once more.
        // Multiples of 4 are even, so these emotions appear in World.
        const int emotion = 1 + turn / kEmotionEvery % kEmotions;
        Channels::Post(speaker,
            { channel, EChatType::PlayerTalkEmotion, "", { { "EmotionID", emotion }, { "SendTime", time.Ticks() } } });
    }
}

// For requests that carry words. SubmitEmotion calls ChannelOf directly and so passes by the mute.
EChatChannel ChannelToSpeakIn(Call& call)
{
    Require(call.Who().State<Channels::Manners>().mutedUntil <= ServerTime::Now());
    return ChannelOf(call);
}

void AddChatAnswers(Answers& answers)
{
    answers.Add(3499, ChatFunctions::SubmitMessage, SubmitText);
    answers.Add(3499, ChatFunctions::SubmitEmotion, SubmitEmotion);
    answers.Add(3499, ChatFunctions::SendCooperateInvite, ShareRoom);
    answers.Add(3499, ChatFunctions::SendReplay, ShareReplay);
    answers.Add(3499, ChatFunctions::SendSystem, ShareNews(EChatType::System));
    answers.Add(3499, ChatFunctions::SendSystemDianZan, ShareNews(EChatType::SystemDianZan));
    answers.Add(3499, ChatFunctions::BuySpeakers, BuyHorns);
    answers.Add(2145, ChangeBlackList);
    answers.Add(2060, [](Call& call) -> ActionParam {
        return { { "Children_1", ActionParam::List { { { "id", call.Long("talk_id") } } } } };
    });
    answers.Add(6018, ShareGuildCard);
    answers.Add(2144, [](Call&) -> ActionParam { return { { "hasMore", 0 } }; }); // the old talk board stays empty
    answers.Add(2206, ListChatRooms);
    answers.Accept({ 2214 });
    // Ties the item to the counter, so that the horn can be named in Rewards like other goods.
    answers.goodsOfItem[kWorldHorn] = Horns();
    answers.onNewRealm += OpenChannels;
    answers.onSecond += ChatNowAndThen;
    answers.onVeteran += [](Player& player) { player.Set("worldSpeakers", 5); };
    answers.onTell += [](Player& player) {
        player.Push(2145, Channels::BlackListOf(player));
        PushHorns(player);
    };
    answers.onLogin += Channels::PushHistory;
    // The history may thus be sent more than once in a session; PushHistory clears each channel
    // before it fills it.
    answers.onAnswered[9998] += [](Call& call) { Channels::PushHistory(call.Who()); };
}
