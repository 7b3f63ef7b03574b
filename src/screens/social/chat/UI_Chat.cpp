/*
 * Shows the chat either as a button with the latest line or as a panel with tabs, a list and an
 * input. Events only record what came: lines of the selected channel wait in _arrived, the
 * button's line in _latest, and flags tell what is out of date. OnFrame then does the drawing.
 * _listed is the central state: while it is false the list can't be relied on, and an open panel
 * either rebuilds it through Select or waits in KeepsPlace. The lock, held by ChatManager, lets a
 * reader keep his place in the list.
 */
#include "screens/social/chat/UI_Chat.h"

#include "core/events/Player.h"
#include "core/events/Social.h"
#include "core/player/GuildRecords.h"
#include "core/player/PlayerGuild.h"
#include "engine/object/Clock.h"
#include "engine/widget/DepthGroup.h"
#include "engine/widget/Grid.h"
#include "engine/widget/Interface.h"
#include "engine/widget/Label.h"
#include "features/modes/P2VEData.h"
#include "features/social/ChatManager.h"
#include "features/social/Event_SimpleInfomation.h"
#include "features/social/chat/Chat.h"
#include "screens/social/chat/ChatInput.h"
#include "screens/social/chat/ChatLinks.h"
#include "screens/social/chat/ChatList.h"
#include "screens/tips/UI_Tips.h"
#include "tables/social/TalkTables.h"
#include "ui/framework/UIFactory.h"
#include "ui/framework/UI_NetMask.h"
#include "ui/kit/Boxes.h"
#include "ui/widgets/EdgeGrowth.h"
#include "util/text/StrangerText.h"

namespace {

// Ties a channel to its tab's node below FR_Button and to the label on the closed button.
// RefreshNotice uses the row that it finds without a check, so System and each channel whose line
// can reach the button need one.
struct ChannelTab {
    EChatChannel channel;
    std::string_view node, label;
};
constexpr ChannelTab kChannelTabs[] = {
    { EChatChannel::System, "FR_Detail", "系统" },
    { EChatChannel::Local, "FR_Local", "当前" },
    { EChatChannel::World, "FR_Cross", "世界" },
    { EChatChannel::Guild, "FR_Guild", "俱乐部" },
    { EChatChannel::Team, "FR_Team", "队伍" },
    { EChatChannel::PVE, "FR_Instance", "副本" },
    { EChatChannel::GuildBattle, "FR_GuildWar", "公会战争" },
    { EChatChannel::GVG, "FR_GVG", "varo" },
    { EChatChannel::Arena, "FR_Arena", "喵界大战" },
};

/// The channel that the screen below would rather show.
EChatChannel CheckQuickChannel(EChatChannel channel)
{
    // The screen on top outranks the channel asked for. No branch returns System: on ordinary
    // screens it turns into World, or into Local while World is locked. OnReceiveNewChat relies on
    // this too, since a line reaches the button only if its channel maps to itself.
    switch (UIFactory::Instance().GetFinalPushEUIResID()) {
    case UIID_Guild:
        return EChatChannel::Guild;
    case UIID_GuildBattle:
        return EChatChannel::GuildBattle;
    case UIID_CoopeationBoss:
        return channel == EChatChannel::Team ? EChatChannel::Team : EChatChannel::PVE;
    case UIID_CoopeationRoom:
        return EChatChannel::Team;
    case UIID_GVGMode:
    case UIID_GVGCity:
        return EChatChannel::GVG;
    default:
        if (channel != EChatChannel::System) {
            return channel;
        }
        return ChatManager::Instance().CheckChannel(EChatChannel::World, false) ? EChatChannel::World
                                                                                : EChatChannel::Local;
    }
}

/// When it is false, the player has been told why.
bool MayEnter(EChatChannel channel)
{
    const auto& guild = PlayerGuild::Instance().myGuildData;
    if (!ChatManager::Instance().CheckChannel(channel, true)) {
        return false;
    }
    // A guild record with id 0 counts as no guild.
    if (channel == EChatChannel::Guild && (!guild || guild->id == 0)) {
        Kit::Say(Kit::Words("请先加入一个俱乐部"));
        return false;
    }
    if (channel == EChatChannel::Team && !P2VEData::Instance().my2VERoomData) {
        Kit::Say(Kit::Words("请先加入一个队伍"));
        return false;
    }
    return true;
}

/// Its beginning, on one line.
std::string InBrief(const Chat& chat)
{
    // In UTF-8 this holds twelve Chinese characters of three bytes each.
    constexpr size_t kMostBytes = 36;
    std::string text = chat.Content();
    // An emotion without a table row keeps its raw content. A guild card is cut before its first
    // '&', or kept whole if it has none. Markup is taken only out of lines that no player wrote.
    if (const auto emotion = chat.As<ChatPlayerEmotion>()) {
        const auto row = TableEmotion::Instance().GetData(emotion->EmotionID);
        text = row ? Kit::Words(row->emotionName_id) : text;
    } else if (chat.Type() == EChatType::GuildCard) {
        text = text.substr(0, text.find('&'));
    } else if (!chat.As<ChatPlayer>()) {
        text = WithoutMarkup(text);
    }
    return Text::Replace(CutToBytes(text, kMostBytes), "\n", " ");
}

void WriteWhatFits(View view, std::string text)
{
    const Label& label = *view.Literal({}).Get<Label>();
    std::string shown = text;
    // Each turn takes at least one byte off the bare text and measures it again with the ellipsis,
    // so "abcd" becomes "abc…", then "ab…". The loop ends even in a label that is too narrow for
    // any letter, which then shows "…" alone.
    while (!text.empty() && MeasureText(shown, label.Style()).x > label.Width()) {
        text = CutToBytes(text, text.size() - 1);
        shown = text + "…";
    }
    view.Literal(shown);
}

}

void UI_Chat::OnCreate()
{
    const View all(GetNode());
    ViewPanel = all["AN_LEFT"].Hide();
    // _latest is read at the tap, so the chat opens on the channel of the line that the button
    // holds then.
    NoticeButton = all["BT_Talk"].Click([this] { Open(_latest ? _latest->Channel : EChatChannel::System); });
    _tabs = ViewPanel["FR_Button"];
    for (const ChannelTab& tab : kChannelTabs) {
        _tabs[tab.node].Click([this, channel = tab.channel] {
            if (MayEnter(channel)) {
                Select(channel);
            }
        });
        _tabs[tab.node].GetNode().Add<OnlyShows>();
    }
    ViewPanel["BT_Close"].Click([this] { Close(); });
    ViewPanel["FR_Mask"].Click([this] { Close(); });
    ViewPanel["BT_Lock"].Click([this] { SetLocked(!ChatManager::Locked()); });
    for (const View& button : { NoticeButton, ViewPanel["BT_Close"], ViewPanel["FR_Mask"], ViewPanel["BT_Lock"] }) {
        button.GetNode().Add<OnlyShows>();
    }

    ViewPanel.GetNode().Add<ChatLinks>();
    _input = ViewPanel.GetNode().Add<ChatInput>();
    // Sending a line ends the lock, and SetLocked then rebuilds the open list with all that came
    // meanwhile.
    _input->onSent = [this] { SetLocked(false); };
    _list = ViewPanel["Scroll View"].GetNode().Add<ChatList>();
    _list->Init(ViewPanel["FR_ChatPrefab"].GetNode(), [this] { RefreshLocker(); });

    EventManager& events = EventManager::Instance();
    events.RegisterEvent(EID_SyncChatMessages, EventCallBack::Of<&UI_Chat::RefreshChannelMessages>(this));
    events.RegisterEvent(EID_SimpleInfomation, EventCallBack::Of<&UI_Chat::EventSimpleInfomation>(this));
}

void UI_Chat::Show(int screenDepth, Vec2 buttonPlace)
{
    Close();
    // One shift for all groups keeps their order among themselves. With the own depth at 10 and a
    // screenDepth of 50 the shift is 40, so a group at 13 goes to 53.
    const int shift = screenDepth - GetNode().Get<DepthGroup>()->Depth();
    for (const Ref<DepthGroup>& group : GetNode().AllBelow<DepthGroup>()) {
        group->SetDepth(group->Depth() + shift);
    }
    _noticePlace = buttonPlace;
    PlaceNotice();
    GetNode().SetActive(true);
}

/// The yard of a narrow display has room for the bubble only, which grows with all that stands round the yard.
void UI_Chat::PlaceNotice()
{
    constexpr float kWidth = 236, kBubble = 76, kLeft = -120;
    // OnFrame compares this with the current version and places the button again when the display
    // has changed.
    _placedFor = Interface::Version();
    const bool folded = UIFactory::Instance().GetFinalPushEUIResID() == UIID_Main && EdgeGrowth::IsNarrow();
    const float growth = folded ? EdgeGrowth::Factor() : 1;
    // A negative y counts back from the interface's height: -80 on a height of 720 becomes 640.
    const float height = _noticePlace.y < 0 ? Interface::Size().y : 0;
    Node& button = NoticeButton.GetNode();
    button.SetScale(growth);
    button.Get<Widget>()->SetWidth(folded ? kBubble : kWidth);
    // Folding moves the button by kLeft and the icon inside it from kLeft to 0, so before scaling
    // the icon stays at the same spot. The position is multiplied by the same growth as the size.
    button.SetPosition(Vec2 { _noticePlace.x + (folded ? kLeft : 0), _noticePlace.y + height } * growth);
    NoticeButton["FR_Line"].Show(!folded);
    NoticeButton["SP_Icon"].GetNode().SetPosition({ folded ? 0 : kLeft, 2 });
}

void UI_Chat::Hide()
{
    Close();
    GetNode().SetActive(false);
}

/// A channel that the player can't enter leaves him in the one that he was in.
void UI_Chat::Open(EChatChannel channel)
{
    const EChatChannel selected = ChatManager::Instance().Channel;
    const EChatChannel wanted = CheckQuickChannel(channel);
    NoticeButton.Hide();
    ViewPanel.Show();
    // The list is left as it is only if the channel is the same, the list is still valid and the
    // lock is on. Without the lock each opening rebuilds it.
    if (wanted != selected || !_listed || !ChatManager::Locked()) {
        Select(MayEnter(wanted) ? wanted : ChatManager::Instance().SharingChannel());
    }
    RefreshSelections();
    RefreshLocker();
}

void UI_Chat::Close()
{
    ViewPanel.Hide();
    NoticeButton.Show();
    // While the panel was open OnFrame refreshed only the red points, so the button's text may be
    // old and must be drawn again.
    _noticeChanged = true;
}

void UI_Chat::Select(EChatChannel channel)
{
    ChatManager& chats = ChatManager::Instance();
    // The tray closes only on a real change of channel; the list below is rebuilt even for the
    // same one.
    if (std::exchange(chats.Channel, channel) != channel) {
        _input->HideTray();
    }
    // ShowAll gets all the lines of the channel, so those still waiting are dropped, or the next
    // frame would append them as well.
    _arrived.clear();
    _listed = true;
    _list->ShowAll(chats.GetChats(channel));
    ViewPanel["FR_Quiet"].Show(chats.GetChats(channel).empty());
    _input->Refresh();
    RefreshSelections();
}

void UI_Chat::RefreshSelections()
{
    enum { kAlways, kOnceUnlocked };
    const ChatManager& chats = ChatManager::Instance();
    for (const ChannelTab& each : kChannelTabs) {
        const auto config = TableChatConfig::Instance().GetData(static_cast<uint32_t>(each.channel));
        const bool unlocked = chats.CheckChannel(each.channel, false);
        const View tab = _tabs[each.node];
        // A tab without a config row is hidden. Display and lock are separate: a tab that is
        // always displayed can carry the lock, and a tap on it then ends in MayEnter.
        tab.Show(config && (config->Display == kAlways || (config->Display == kOnceUnlocked && unlocked)));
        tab["Lock"].Show(!unlocked);
        tab["SP_Selected"].Show(each.channel == chats.Channel);
        tab["SP_Unselected"].Show(each.channel != chats.Channel);
    }
    // The grid is laid out after the tabs are shown or hidden, as that changes which ones need a
    // place.
    _tabs.Get<Grid>()->Reposition();
    RefreshRedPoints();
}

void UI_Chat::RefreshRedPoints()
{
    for (const ChannelTab& tab : kChannelTabs) {
        _tabs[tab.node]["SP_Notice"].Show(ChatManager::Instance().RedPoint(tab.channel));
    }
}

void UI_Chat::RefreshLocker()
{
    ViewPanel["BT_Lock/FR_Open"].Show(ChatManager::Locked());
    ViewPanel["BT_Lock/FR_Close"].Show(!ChatManager::Locked());
}

void UI_Chat::SetLocked(bool locked)
{
    // This must be read before the lock changes. Only the step from locked to unlocked rebuilds
    // the list; unlocking twice does nothing more.
    const bool catchesUp = ChatManager::Locked() && !locked;
    ChatManager::SetLocked(locked);
    RefreshLocker();
    if (catchesUp && IsOpen()) {
        Select(ChatManager::Instance().Channel);
    }
}

// --- what arrives. However many lines come in a frame, the list and the button are drawn once

void UI_Chat::RefreshChannelMessages(Maybe<EventParam> param)
{
    const auto news = param.As<ChatParam>();
    if (!news) {
        return;
    }
    const EChatChannel selected = ChatManager::Instance().Channel;
    for (const Ptr<Chat>& chat : news->Chats) {
        OnReceiveNewChat(chat);
        if (chat->Channel != selected) {
            continue;
        }
        // A closed chat keeps its list only under the lock and while the waiting lines and this
        // one fit: with two waiting it asks for room for three. They then stay in _arrived until
        // the chat opens, since OnFrame appends only to an open panel.
        if (IsOpen() || (_listed && ChatManager::Locked() && _list->HasRoomFor(_arrived.size() + 1))) {
            _arrived.push_back(chat);
        } else { // the list is built anew when the chat opens
            _arrived.clear();
            _listed = false;
        }
    }
    OnClearChannel(news->ClearChannel);
    _noticeChanged = true;
}

void UI_Chat::OnClearChannel(EChatChannel channel)
{
    if (_latest && _latest->Channel == channel) {
        _latest = nullptr;
    }
    if (channel == ChatManager::Instance().Channel) {
        // The list itself isn't emptied here. OnFrame decides through KeepsPlace whether to
        // rebuild it or to wait for the lines to return, and _clearedAt starts that wait.
        _listed = false;
        _clearedAt = Clock::UnscaledNow();
    }
}

void UI_Chat::OnReceiveNewChat(const Ptr<Chat>& chat)
{
    // With the latest sent at 100, another line of 100 replaces it, while a retold line of 99
    // doesn't.
    const bool isLatest = !_latest || chat->SendTime >= _latest->SendTime; // a channel may be told again
    if (isLatest && ChatManager::Instance().CheckChannel(chat->Channel, false)
        && CheckQuickChannel(chat->Channel) == chat->Channel) {
        _latest = chat;
        _noticeChanged = true;
    }
}

/// Who reads older lines keeps his place when the server empties the channel only to tell it again.
bool UI_Chat::KeepsPlace()
{
    // Besides answering, this sets _listed. If the list still holds the channel's first line, it
    // counts as valid again without a rebuild. If the channel is empty, the answer is yes for less
    // than a second while _listed stays false, so the next frame asks again: emptied at 20.0, it
    // waits at 20.4 and gives up at 21.0.
    constexpr double kSoon = 1; // seconds
    ChatManager& chats = ChatManager::Instance();
    const ChatLines& lines = chats.GetChats(chats.Channel);
    _listed = ChatManager::Locked() && !lines.empty() && _list->Holds(lines.front());
    return _listed || (ChatManager::Locked() && lines.empty() && Clock::UnscaledNow() < _clearedAt + kSoon);
}

void UI_Chat::OnFrame()
{
    if (_placedFor != Interface::Version()) {
        PlaceNotice();
    }
    ChatManager& chats = ChatManager::Instance();
    // KeepsPlace changes _listed, so it is asked last, and only for an open panel with an invalid
    // list. When it says yes, waiting lines can still be appended below.
    if (!_listed && IsOpen() && !KeepsPlace()) {
        Select(chats.Channel);
    } else if (!_arrived.empty() && IsOpen()) {
        ViewPanel["FR_Quiet"].Hide();
        _list->Append(std::exchange(_arrived, {}), chats.GetChats(chats.Channel));
    }
    // The flag is reset as it is read, so many events in a frame cost one redraw.
    if (std::exchange(_noticeChanged, false)) {
        IsOpen() ? RefreshRedPoints() : RefreshNotice();
    }
}

void UI_Chat::RefreshNotice()
{
    // With no latest line the button shows the System label and an invitation.
    const auto tab
        = std::ranges::find(kChannelTabs, _latest ? _latest->Channel : EChatChannel::System, &ChannelTab::channel);
    NoticeButton["LB_Type"].Text(Kit::Words(tab->label));
    WriteWhatFits(NoticeButton["content"], _latest ? InBrief(*_latest) : Kit::Words("快来加入我们一起"));
}

void UI_Chat::EventSimpleInfomation(Maybe<EventParam> param)
{
    // An answer that comes after the chat was closed opens no tips.
    if (const auto player = param.As<Event_SimpleInfomation>(); player && IsOpen()) {
        UI_Tips::Instance()->ShowPlayerSimpleInfomation(*player, nullptr);
    }
}
