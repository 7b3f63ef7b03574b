/*
 * Decides whether a chat line can be tapped and carries out the tap. A row gets its callback from
 * Of when it is drawn; the tap then finds the ChatLinks above the row, and Follow picks the action
 * by the line's class. Some actions open a screen at once, while likes, red packets and challenges
 * share one request guard and redraw the row when the server has answered. A challenge takes two
 * steps: the challenger is asked first, and his answer arrives as an event that leads to the
 * acceptance.
 */
#include "screens/social/chat/ChatLinks.h"

#include "core/events/Social.h"
#include "core/player/PlayerProfile.h"
#include "features/UnLockType.h"
#include "features/modes/ArenaBattleManager.h"
#include "features/modes/P2VEData.h"
#include "features/social/ChatManager.h"
#include "features/social/chat/SocialEvents.h"
#include "net/ActionParam.h"
#include "net/requests/ChatRequests.h"
#include "net/requests/FriendRequests.h"
#include "net/requests/MatchingRequests.h"
#include "net/requests/ReplayRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/modes/UI_WorldPvBoss.h"
#include "screens/social/chat/ChatRow.h"
#include "screens/tips/UI_Tips.h"
#include "settings/GameConfige.h"
#include "tables/events/Calendar.h"
#include "tables/events/EEventType.h"
#include "ui/framework/OpenScreen.h"
#include "ui/framework/UIFactory.h"
#include "ui/kit/Boxes.h"
#include "util/goods/Items.h"
#include "util/text/ChatText.h"

namespace {

// What is needed to accept a challenge, put together by KeyOf from the line and its key.
struct ChallengeKey {
    int challenger = 0;
    std::string key;
    int type = 0;
};

/// The challenger is who posted the line, whatever its key says.
ChallengeKey KeyOf(const ChatChallenge& line)
{
    // Resizing to three parts makes the indexes below valid for a short key, whose missing parts
    // become empty. The key "9;abc;2" in a line by player 7 gives challenger 7, key "abc" and type
    // 2.
    std::vector<std::string> parts = Text::Split(line.BattleKey, ";");
    parts.resize(3);
    return { line.RoleID, parts[1], NumberOr(parts[2]) };
}

void GoToArena()
{
    ArenaBattleManager& arena = ArenaBattleManager::Instance();
    if (arena.IsUnlockArena() && Calendar::Runs(EEventType::ArenaBattle)) {
        auto param = MakePtr<UIArenaOpenParam>();
        param->dataType = arena.curBattleType;
        OpenScreen(UIID_ArenaDetail, param);
    }
}

void GoToWorldBoss()
{
    // The screen isn't opened a second time when it was the last one pushed.
    if (UI_WorldPvBoss::IsShow() && UIFactory::Instance().GetFinalPushEUIResID() != UUID_WorldPvBoss) {
        OpenScreen(UUID_WorldPvBoss);
    }
}

void JoinSharedRoom(int roomId)
{
    constexpr int kInThatRoom = 3200050;
    const auto& room = P2VEData::Instance().my2VERoomData;
    // The lock is checked first, so a player without the function hears of that even when the room
    // is his own. Joining is left for a room he isn't in.
    if (!Util::IsUnlockFunction(UnLockType::JointBattle)) {
        Kit::Say(Kit::Words("功能尚未解锁，先去提升自己吧"));
    } else if (room && room->roomID == roomId) {
        Kit::Say(Kit::Words(kInThatRoom));
    } else {
        P2VEData::Instance().JoinRoom(roomId);
    }
}

void WatchSharedReplay(const std::string& key)
{
    constexpr int kOfTheWorld = 1;
    // The player's own replay key is emptied and the shared one set before the request goes out.
    GameConfige::myReplayBattleKey.clear();
    GameConfige::worldReplayBattleKey = key;
    GameConfige::worldReplayType = kOfTheWorld;
    GameConfige::Need_Load_ReplayType = 0; // it leads home
    NetManager::RequestWatchReplay(kOfTheWorld, key);
}

void OpenSharedCard(const ChatGuildBanner& line)
{
    // Content that yields no card opens nothing. The guild's id, name, icon and level are taken
    // from the line's own fields and replace whatever the content said.
    if (const Ptr<GuildCardInfo> card = Util::GetGuildCardInfo(line.Content())) {
        card->guildID = line.GuildID;
        card->guildName = line.GuildName;
        card->icon = line.GuildIconID;
        card->level = line.GuildLevel;
        UI_Tips::Instance()->OpenGuildCard(*card);
    }
}

// Some lines lose their link over time: a like can be given once, and a challenge is closed after
// it was accepted. The player's own challenge never leads anywhere for himself.
bool LeadsSomewhere(const Chat& chat)
{
    switch (chat.Type()) {
    case EChatType::ArenaSystem:
        return chat.As<ChatArenaSystem>()->Need2Jump >= 1;
    case EChatType::SystemDianZan:
        return !chat.As<ChatSystemDianZan>()->IsZan();
    case EChatType::Challenge:
        return !chat.As<ChatChallenge>()->Myself() && !chat.As<ChatChallenge>()->accepted;
    case EChatType::SystemMoWang:
    case EChatType::Cooperate:
    case EChatType::GuildCard:
    case EChatType::Replay:
    case EChatType::RedPacket:
        return true;
    default:
        return false;
    }
}

/// The row may show another line by now; then it draws that one again.
void RedrawRow(const Ref<ChatRow>& row)
{
    if (row) {
        row->Redraw();
    }
}

}

Callback<> ChatLinks::Of(const Ptr<Chat>& chat, ChatRow& row)
{
    // This is judged when the row is drawn, not when it is tapped, so a line whose state changes
    // needs a redraw to lose its link.
    if (!LeadsSomewhere(*chat)) {
        return {};
    }
    return [chat, row = Ref<ChatRow>(row)] { row->GetNode().GetAbove<ChatLinks>()->Follow(chat, row); };
}

void ChatLinks::OnEnable()
{
    EventManager::Instance().RegisterEvent(
        EID_BeInvitedResponse, EventCallBack::Of<&ChatLinks::RefreshInvitedResponse>(this));
}

void ChatLinks::OnDisable()
{
    // Without a remembered challenge, an answer that arrives after closing is ignored by
    // RefreshInvitedResponse.
    TempChallenge = nullptr;
    _request.Release();
}

void ChatLinks::Follow(const Ptr<Chat>& chat, Ref<ChatRow> row)
{
    // The first matching class wins, and a line that matches none of them goes to the world boss.
    if (const auto news = chat->As<ChatSystemDianZan>()) {
        Like(*news, row);
    } else if (const auto packet = chat->As<ChatRedPacket>()) {
        OpenPacket(*packet, row);
    } else if (chat->As<ChatChallenge>()) {
        AskChallenger(chat, row);
    } else if (const auto room = chat->As<ChatCooperation>()) {
        JoinSharedRoom(room->RoomID);
    } else if (const auto replay = chat->As<ChatReplay>()) {
        WatchSharedReplay(replay->BattleKey);
    } else if (const auto card = chat->As<ChatGuildBanner>()) {
        OpenSharedCard(*card);
    } else if (chat->As<ChatArenaSystem>()) {
        GoToArena();
    } else {
        GoToWorldBoss();
    }
}

void ChatLinks::Like(const ChatSystemDianZan& line, Ref<ChatRow> row)
{
    // The channel and the player are copied, because `line` is only a reference and the reply
    // comes after this method has returned.
    const auto liked = [row, channel = line.Channel, player = line.RoleID](Ptr<ActionResult>) {
        RedrawRow(row);
        QoDataAnalyticsManager::Instance().OnTAEvent(
            "give_like", { { "like_type", channel }, { "target_id", player } });
    };
    _request.Send([&] { NetManager::RequestAddZan(line.ChatID, line.RoleID, { this, liked }); });
}

void ChatLinks::OpenPacket(const ChatRedPacket& line, Ref<ChatRow> row)
{
    const auto opened = [this, row, id = line.RedPacketID](Ptr<ActionResult> reply) {
        // Without a positive id in the reply no packet was opened, so the line stays as it was.
        if (reply->Get<int>("packet_logic_id") <= 0) {
            return;
        }
        // The packet is noted before the redraw, and even if the chat has closed meanwhile. Only
        // the screen with the result depends on the chat still running.
        ChatManager::Instance().openedPackets.insert(id);
        RedrawRow(row);
        if (Running()) {
            OpenScreen(UIID_RedpacketGet);
        }
    };
    _request.Send([&] {
        NetManager::RequestGetRedPacket(line.RedPacketID, line.Channel == EChatChannel::World, { this, opened });
    });
}

void ChatLinks::AskChallenger(const Ptr<Chat>& chat, Ref<ChatRow> row)
{
    // Line and row are stored together because the answer comes as an event and not through a
    // callback of this request. Another tap on a challenge replaces both.
    TempChallenge = chat;
    _challengeRow = row;
    _request.Send(
        [&] { NetManager::RequestAskBeInvitedState(PlayerProfile::Instance().ID, chat->As<ChatChallenge>()->RoleID); });
}

void ChatLinks::RefreshInvitedResponse(Maybe<EventParam> param)
{
    constexpr int kNotFree = 20008;
    const auto answer = param.As<EventBeInvitedResponse>();
    if (!answer || !TempChallenge) {
        return;
    }
    // This copy keeps the line alive once TempChallenge is cleared, and the callback below needs
    // it too.
    const Ptr<Chat> chat = TempChallenge;
    const ChallengeKey challenge = KeyOf(*chat->As<ChatChallenge>());
    if (answer->beInvitedId == challenge.challenger) { // else it is about one that was touched before
        TempChallenge = nullptr;
    }
    if (!answer->Frees(PlayerProfile::Instance().ID, challenge.challenger)) {
        Kit::Say(Kit::Words(kNotFree));
        return;
    }
    const auto accepted = [chat, row = _challengeRow](Ptr<ActionResult>) {
        // The mark comes before the redraw, so that LeadsSomewhere now says no and the row loses
        // its link.
        chat->As<ChatChallenge>()->accepted = true;
        RedrawRow(row);
    };
    // The question to the challenger went through the same guard and was answered by an event, so
    // the guard is released here before it takes the acceptance.
    _request.Release();
    _request.Send([&] { NetManager::RequestAcceptIntoFight(1, challenge.key, challenge.type, accepted); },
        [] { Kit::Say(Kit::Words(kNotFree)); });
}
