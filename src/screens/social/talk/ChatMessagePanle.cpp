/*
 * Runs the private talk with one partner, whom Show sets and the other methods read from ownData.
 * Typed text passes the word filter and reaches sendAndRefresh, where emotions arrive directly;
 * the line is stored and drawn without waiting for the server, and TakeBack undoes this if sending
 * fails. The built-in friend never goes through the server for his messages: his answer is made
 * here. Drafts are kept by partner, so switching talks mustn't mix them.
 */
#include "screens/social/talk/ChatMessagePanle.h"

#include "core/events/Social.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerSocial.h"
#include "core/player/SocialRecords.h"
#include "engine/controls/ScrollView.h"
#include "features/social/FriendSystemManager.h"
#include "net/requests/ChatRequests.h"
#include "net/requests/FriendRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/social/chat/EmotionPicker.h"
#include "screens/social/invitations/UI_FriendBattle.h"
#include "screens/social/talk/ChatItem.h"
#include "settings/GameDefines.h"
#include "settings/PlayerSettings.h"
#include "ui/kit/Boxes.h"
#include "util/Shortcuts.h"
#include "util/Time.h"
#include "util/text/TextTools.h"

namespace {

using TalkKind = PrivateTalkInfo::ChatType;

/// Lines of one talk are told apart by their time, so no two get the same.
Ptr<PrivateTalkInfo> AddTalkLine(PrivateTalkInfo line)
{
    PlayerSocial& player = PlayerSocial::Instance();
    const auto& lines = player.PrivateTalkInfoDic[line.id];
    line.timeData = Util::GetCurrentDateTime().Ticks();
    // If times 1000 and 1001 are taken, a line written at 1000 gets 1002.
    while (std::ranges::any_of(lines, [&](const auto& other) { return other->timeData == line.timeData; })) {
        ++line.timeData;
    }
    auto added = MakePtr<PrivateTalkInfo>(std::move(line));
    player.UpdatePrivateTalkData(added->id, added, false);
    player.SavePrivateTalk();
    // The caller gets the stored line itself, so that it can later remove exactly this one.
    return added;
}

void AnswerAsBuiltInFriend(std::string_view question)
{
    constexpr int kHisName = 20283;
    AddTalkLine({ .id = GameDefines::NPC_FRIEND_ID,
        .name = Kit::Words(kHisName),
        .content = Text::Replace(Util::GetNPCAnswer(question), "{0}", GameDefines::ChannelQQ) });
    FriendSystemManager& manager = FriendSystemManager::Instance();
    if (!manager.AddRecentManTemp(GameDefines::NPC_FRIEND_ID)) {
        manager.RecentMans.insert(manager.RecentMans.begin(), FriendSystemManager::BuiltInFriend());
    }
}

}

void ChatMessagePanle::Initialize()
{
    Ui("Bt_Send").Click([this] { sendMsgOnClick(); });
    Ui("Bt_Battle").Click([this] { friendFightOnClick(); });
    Ui("Bt_Expression").Click([this] {
        Kit::PageOf<EmotionPicker>(Ui(), "EmotionPanle").Open([this](int id) {
            sendAndRefresh(ToText(id), TalkKind::Emotion);
        });
    });
}

void ChatMessagePanle::OnShow()
{
    // Forgets the last position, so that the first drawing after opening scrolls to the newest
    // line.
    _newest = {};
    RefreshOn({ EID_GetNewPrivateTalk });
}

// The partner must not be null, as his id is read at once. A page already running is redrawn in
// place; otherwise Page::Show starts it.
void ChatMessagePanle::Show(Ptr<PlayerSocial::FriendData> partner)
{
    ownData = std::move(partner);
    _drafts.Address(*Ui("InputMsg").Get<InputField>(), ownData->id);
    if (Running()) {
        Refresh();
    } else {
        Page::Show();
    }
}

void ChatMessagePanle::Refresh()
{
    // There may be no partner yet when a refresh comes.
    if (!ownData) {
        return;
    }
    const PlayerSocial& player = PlayerSocial::Instance();
    const int id = ownData->id;
    NetManager::RequestDeleteAllOutlineChat(id);
    Ui("LB_Partner").Literal(ownData->name);
    const bool isFriend = player.IsFriend(id);
    // One button has two uses: a battle for a friend, hidden while he can't be challenged because
    // a fight is on, and a friend request for anyone else, which stays visible.
    Ui("Bt_Battle").Show(!isFriend || !Util::IsFighting()).Text(Kit::Words(isFriend ? "好友对战" : "添加好友"));
    ShowLines(player.PrivateTalkInfoDic.Get(id));
}

void ChatMessagePanle::ShowLines(const std::vector<Ptr<PrivateTalkInfo>>& lines)
{
    constexpr float kGap = 12;
    const View list = Ui("scrollview");
    // Copies are added but never removed: after a talk of 30 lines, one of 12 hides the other 18
    // for later use.
    while (chatItems.size() < lines.size()) {
        chatItems.emplace_back(Ui("ChatItem").GetNode().Copy(&list.GetNode()));
    }
    float top = 0;
    for (size_t i = 0; i < chatItems.size(); ++i) {
        if (chatItems[i].Show(i < lines.size()).Shown()) {
            chatItems[i].GetNode().SetName(ToText(i));
            chatItems[i].GetNode().SetPosition({ 0, top });
            top -= ChatItem::Refresh(chatItems[i], *lines[i]) + kGap;
        }
    }
    Ui("FR_None").Show(lines.empty());
    ScrollView& view = *list.Get<ScrollView>();
    // The items have just moved, so the old bounds must go before the view is scrolled.
    view.InvalidateBounds();
    // The partner's id is part of the mark, so changing talks scrolls to the end even if the times
    // agree. An empty talk counts as time 0.
    const std::pair newest(ownData->id, lines.empty() ? int64_t {} : lines.back()->timeData);
    if (std::exchange(_newest, newest) != newest) { // who reads older lines stays there
        view.SetDragAmount(0, 1);
    }
}

void ChatMessagePanle::sendMsgOnClick()
{
    constexpr int kNothingTyped = 20027;
    InputField& field = *Ui("InputMsg").Get<InputField>();
    if (Text::Trim(field.Text()).empty()) {
        field.SetText({});
        Kit::Say(Kit::Words(kNothingTyped));
        return;
    }
    const auto send = [this](const std::string& filtered) {
        // Text with BB codes isn't sent. It stays in the field, which is emptied only in
        // sendAndRefresh.
        if (std::string text; !Util::HasBBCode(filtered, text)) {
            sendAndRefresh(text, TalkKind::Chat);
        }
    };
    Util::WordsFilter(std::string(field.Text()), { this, send });
}

void ChatMessagePanle::sendAndRefresh(const std::string& content, TalkKind chatType)
{
    if (!ownData) {
        return;
    }
    const int id = ownData->id;
    // A box for a line that doesn't exist yet: the failure callback is handed over before
    // AddTalkLine runs, and reads the line from the box when it is called.
    const auto line = MakePtr<Ptr<PrivateTalkInfo>>();
    const bool builtIn = id == GameDefines::NPC_FRIEND_ID;
    // If Send refuses at once, no line is stored and the typed text stays.
    if (!builtIn
        && !Send([&] { NetManager::SendPrivateChat(id, content, chatType); }, [this, line] { TakeBack(*line); })) {
        return;
    }
    QoDataAnalyticsManager::Instance().OnEvent("Friend_Msg_Sent_Success");
    *line = AddTalkLine({ .id = id,
        .name = PlayerProfile::Instance().Name,
        .content = content,
        .isSelf = true,
        .content_type = chatType });
    // Answered after the question is stored, so that his line gets the later time and stands below
    // it.
    if (builtIn) {
        AnswerAsBuiltInFriend(content);
    }
    // An emotion leaves a half-written message in the field.
    if (chatType == TalkKind::Chat) {
        Ui("InputMsg").Get<InputField>()->SetText({});
    }
    Refresh();
}

/// A line that the server didn't take leaves the talk and returns to the field.
void ChatMessagePanle::TakeBack(const Ptr<PrivateTalkInfo>& line)
{
    PlayerSocial& player = PlayerSocial::Instance();
    // Compared by pointer, so another line with the same words stays.
    std::erase(player.PrivateTalkInfoDic[line->id], line);
    player.SavePrivateTalk();
    if (line->content_type == TalkKind::Chat) {
        // Returned under the line's own partner, since the player may have moved on to another
        // talk by now.
        _drafts.GiveBack(*Ui("InputMsg").Get<InputField>(), line->id, line->content);
    }
    Kit::Say(Kit::Words("没能发出去，再试一次吧"));
    Refresh();
}

void ChatMessagePanle::friendFightOnClick()
{
    PlayerSocial& player = PlayerSocial::Instance();
    // Friendship is asked again at the click, with the same test that chose the button's words in
    // Refresh.
    if (player.IsFriend(ownData->id)) {
        UI_FriendBattle::OpenFor(ownData->id);
    } else {
        player.addFriendType = AddFriendType::好友;
        NetManager::RequestAddFriend(ToText(ownData->id));
    }
}
