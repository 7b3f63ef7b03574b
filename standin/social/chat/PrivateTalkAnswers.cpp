/*
 * Carries private lines from one player to another and keeps them until the receiver has looked at
 * them. Both ways of writing, by id and by name, go through DeliverPrivateLine, which checks the
 * writer and then lets an invented reader answer, drops the line for a reader who has blocked him,
 * or hands it to PrivateTalk::Send. Send stores the line in the receiver's UnseenTalk and pushes
 * it. The store is told again at login until ForgetTalkOf removes a writer's lines.
 */
#include "families/PrivateTalkAnswers.h"
#include "standin/Answers.h"
#include "standin/account/Presence.h"
#include "standin/social/chat/Channels.h"
#include "standin/social/chat/PrivateTalk.h"
#include "standin/social/chat/Sayings.h"

namespace {

constexpr size_t kLongestPrivateLine = 600; // bytes

struct UnseenTalk {
    static constexpr auto kSavedAs = "unseenTalk";
    void Keep(Keeper& keep) { keep(lines, last); }

    std::vector<ActionParam> lines;
    // Saved with the lines, so that times go on rising even when the store has been emptied.
    DateTime last;
};

/// He accepts every challenge.
void AnswerAsInvented(Player& invented, Player& writer, PrivateTalkInfo::ChatType kind)
{
    static constexpr const char* kAnswers[] = { "好呀！", "等等，我还挂着呢。", "等我打完这一局", "哈哈，好！" };
    constexpr double kThinking = 2; // seconds
    const bool challenged = kind == PrivateTalkInfo::ChatType::Fight;
    // A challenge gets the first answer, which accepts. Otherwise the writer's count of lines
    // picks one: id 9 and a total of 6 give 15 % 4 = 3, the last answer. The line being answered
    // is counted only afterwards, in DeliverPrivateLine.
    const char* answer
        = kAnswers[challenged ? 0 : (invented.id + writer.Total(Deeds::kChatted)) % std::ssize(kAnswers)];
    writer.realm.After(kThinking, [&invented, &writer, answer] { PrivateTalk::Send(invented, writer, answer); });
}

/// Who is blocked isn't told so. An invented player who is away doesn't answer.
void DeliverPrivateLine(Player& writer, Player& reader, const std::string& content, PrivateTalkInfo::ChatType kind)
{
    // Nobody writes to himself, and a muted player has to wait until his time is over. Both are
    // checked before anything is stored or counted.
    Require(reader.id != writer.id && writer.State<Channels::Manners>().mutedUntil <= ServerTime::Now());
    if (reader.IsInvented() && Presence::IsAbout(reader)) {
        AnswerAsInvented(reader, writer, kind);
    } else if (!Channels::HasBlocked(reader, writer.id)) {
        PrivateTalk::Send(writer, reader, content, kind);
    }
    // Counted even when the line was dropped by a block, so the writer's count doesn't give the
    // block away.
    writer.Did(Deeds::kChatted);
}

ActionParam WritePrivately(Call& call)
{
    DeliverPrivateLine(call.Who(), Need(call.realm.Find(call.Int("recipient_role_id"))),
        Sayings::AsTyped(call.Text("content", kLongestPrivateLine)),
        static_cast<PrivateTalkInfo::ChatType>(call.Int("content_type")));
    return {};
}

ActionParam WriteByName(Call& call)
{
    const std::string name = Sayings::AsTyped(call.Text("str_rolename"));
    const std::string content = Sayings::AsTyped(call.Text("str_msg", kLongestPrivateLine));
    DeliverPrivateLine(call.Who(), Need(call.realm.FindByName(name)), content, PrivateTalkInfo::ChatType::Chat);
    return { { "str_rolename", name }, { "str_msg", content } };
}

ActionParam AskToWrite(Call& call)
{
    const Player& other = Need(call.realm.Find(call.Int("requested_role_id")));
    // Whether the two are friends is taken from the call. A block counts for friends as well.
    const bool shy = other.Int("is_ban_stranger_chat") > 0 && call.Int("is_friend") == 0;
    return { { "isSuccess", !shy && !Channels::HasBlocked(other, call.Who().id) } };
}

void PushUnseenTalk(Player& player)
{
    // The lines stay in the store after the push, so the next login tells them again.
    for (const ActionParam& line : player.State<UnseenTalk>().lines) {
        player.Push(2114, line);
    }
}

void ForgetTalkOf(Player& player, int writer)
{
    std::erase_if(player.State<UnseenTalk>().lines,
        [=](const ActionParam& line) { return NumberOf(line, "sender_id") == writer; });
}

}

int64_t PrivateTalk::Send(const Player& from, Player& to, const std::string& content, PrivateTalkInfo::ChatType kind)
{
    constexpr size_t kMostKept = 200;
    UnseenTalk& unseen = to.State<UnseenTalk>();
    // Two lines at tick 100 get 100 and 101. If the clock then falls back to 90, the next one gets
    // 102, so no two lines in a store share a time.
    unseen.last = std::max(unseen.last + TimeSpan(1), ServerTime::Now()); // clients tell lines apart by it
    unseen.lines.push_back({ { "content", content }, { "sender_id", from.id }, { "timeData", unseen.last.Ticks() },
        { "role_name", from.Name() }, { "content_type", kind } });
    // Pushed before the oldest line is dropped. The 201st line makes the first one go, whether it
    // was looked at or not.
    to.Push(2114, unseen.lines.back());
    if (unseen.lines.size() > kMostKept) {
        unseen.lines.erase(unseen.lines.begin());
    }
    return unseen.last.Ticks();
}

void AddPrivateTalkAnswers(Answers& answers)
{
    answers.Add(2051, WriteByName);
    answers.Add(2114, WritePrivately);
    answers.Add(2115, AskToWrite);
    answers.Add(2118, [](Call& call) -> ActionParam {
        ForgetTalkOf(call.Who(), call.Int("id"));
        return {};
    });
    answers.onAnswered[2195] += [](Call& call) { // whoever leaves the contacts unread would come back with his lines
        constexpr int kDelete = 3;
        if (call.Int("requestType") == kDelete) {
            ForgetTalkOf(call.Who(), call.Int("userid"));
        }
    };
    answers.onAnswered[2145] += [](Call& call) {
        if (call.Int("is_delete") == 0) {
            ForgetTalkOf(call.Who(), call.Int("target_role_id"));
        }
    };
    answers.onLogin += PushUnseenTalk;
    answers.onAnswered[9998] += [](Call& call) { PushUnseenTalk(call.Who()); };
}
