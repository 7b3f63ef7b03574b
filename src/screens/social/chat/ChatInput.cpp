/*
 * Sends what the player types or picks in the chat to the selected channel and shows the tools
 * that this channel offers. The channel is read from ChatManager whenever it is needed, so Refresh
 * has to follow a change of it to swap the draft and the buttons. Lines in public channels go
 * through NormalTalkAttribute first, which may take them over; the rest are sent straight to the
 * server. A line that fails later returns to the channel it was written for.
 */
#include "screens/social/chat/ChatInput.h"

#include "core/events/Social.h"
#include "core/player/PlayerEnums.h"
#include "core/player/PlayerSocial.h"
#include "core/player/PlayerWallet.h"
#include "core/player/TalkRecords.h"
#include "engine/widget/Grid.h"
#include "features/NormalTalkAttribute.h"
#include "features/social/ChatManager.h"
#include "net/requests/ChatRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "screens/social/chat/EmotionPicker.h"
#include "screens/social/invitations/UI_FriendBattle.h"
#include "screens/tips/UI_Tips.h"
#include "tables/ClientConfigTables.h"
#include "tables/social/TalkTables.h"
#include "ui/framework/OpenParams.h"
#include "ui/framework/OpenScreen.h"
#include "ui/kit/Kit.h"
#include "util/Time.h"
#include "util/text/ServerText.h"
#include "util/text/TextTools.h"
#include "util/text/TimeText.h"

namespace {

EChatChannel SelectedChannel() { return ChatManager::Instance().Channel; }

bool IsPublic(EChatChannel channel) { return channel == EChatChannel::Local || channel == EChatChannel::World; }

// A channel without a config row offers no functions, which also hides the tray's button in
// RefreshBottomButtons.
Ints TrayFunctions()
{
    const auto config = TableChatConfig::Instance().GetData(static_cast<uint32_t>(SelectedChannel()));
    return config ? config->ChatButton : Ints();
}

/// When it is false, the player has been told for how long.
bool MayTalkNow()
{
    constexpr int kMuted = 20397;
    const int64_t until = PlayerSocial::Instance().canTalkTimeData;
    if (Util::GetCurrentDateTime().Ticks() >= until) {
        return true;
    }
    // The time left is raised to at least one second, so the message never names zero, and is
    // capped so that the cast to int can't overflow.
    const int64_t seconds = std::clamp<int64_t>(-Util::GetDeltaTime(until), 1, INT32_MAX);
    Kit::Say(Kit::Words(kMuted, Util::GetTime07(static_cast<int>(seconds))));
    return false;
}

void OnClickRedPacketList()
{
    QoDataAnalyticsManager::Instance().OnEvent("Chat_HongBao_Open");
    OpenScreen(UIID_RedpacketList);
}

void OnClickMyRePlay()
{
    QoDataAnalyticsManager::Instance().OnEvent("Chat_Fenxiang_Open");
    OpenScreen(UIID_Replays, MakePtr<OpenReplayUIPanel>());
}

void OnClickFreeBattle()
{
    QoDataAnalyticsManager::Instance().OnEvent("Chat_Tiaozhan_Open");
    OpenScreen(UIID_FriendBattle, MakePtr<UIOpenFriendBattle>());
}

}

void ChatInput::Initialize()
{
    Ui("BT_Send").Click([this] { SendChatMessage(); });
    Ui("BT_HornSend").Click([this] { SendWorldChatMessage(); });
    Ui("Options").Click([this] { ToggleTray(); });
    BindTray();
}

void ChatInput::BindTray()
{
    const auto bind = [this](std::string_view button, Callback<> action) {
        // The tray closes before the action runs. The other order would break the emotions,
        // because HideTray also hides the panel that ClickedEmotion has just opened.
        Ui("ChatFunctions")[button].Click([this, action] {
            HideTray();
            action();
        });
    };
    bind("Emotion", [this] { ClickedEmotion(); });
    bind("Share", OnClickMyRePlay);
    bind("RedPacket", OnClickRedPacketList);
    bind("Battle", OnClickFreeBattle);
}

void ChatInput::ClickedEmotion()
{
    Kit::PageOf<EmotionPicker>(Ui(), "FR_Emotions").Open([this](int id) { SendEmotion(id); });
}

void ChatInput::OnShow()
{
    HideTray();
    Listen(EID_SyncWorldSpeakers, EventCallBack::Of<&ChatInput::RefreshWorldSpeakerCount>(this));
}

void ChatInput::Refresh()
{
    // The field is tied to the selected channel's draft, with the channel's number as the key.
    _drafts.Address(*Ui("FR_Bottom/Label").Get<InputField>(), static_cast<int>(SelectedChannel()));
    RefreshBottomButtons();
    RefreshWorldSpeakerCount();
}

void ChatInput::RefreshBottomButtons()
{
    const EChatChannel channel = SelectedChannel();
    // The System and PVE channels are only read, so they have no input bar.
    Ui("FR_Bottom").Show(channel != EChatChannel::System && channel != EChatChannel::PVE);
    Ui("Options").Show(!TrayFunctions().empty());
    Ui("BT_HornSend").Show(channel == EChatChannel::World);
}

void ChatInput::RefreshWorldSpeakerCount() { Ui("BT_HornSend/LB_Num").Number(PlayerWallet::Instance().WorldSpeakers); }

void ChatInput::HideTray()
{
    Ui("ChatFunctions").Hide();
    Ui("FR_Emotions").Hide();
}

void ChatInput::ToggleTray()
{
    constexpr std::string_view kButtons[] = { "Emotion", "Share", "RedPacket", "Battle" }; // the functions 1 to 4
    const View tray = Ui("ChatFunctions");
    // This has to be read before HideTray, which would otherwise make the tray look closed each
    // time, and a second tap could never close it.
    const bool opens = !tray.Shown();
    HideTray();
    tray.Show(opens);
    const Ints offered = TrayFunctions();
    for (int i = 0; i < std::ssize(kButtons); ++i) {
        // The functions count from 1 and the array from 0, so a channel offering 1 and 3 shows
        // Emotion and RedPacket.
        tray[kButtons[i]].Show(std::ranges::count(offered, i + 1) > 0);
    }
    tray.GetNode().GetBelow<Grid>()->Reposition();
}

/// The line shows when the server sends it back. One that doesn't get there returns to the field.
void ChatInput::SendChatMessage()
{
    constexpr int kNothingTyped = 20027, kPlainTalk = 2;
    const Ref<InputField> field = *Ui("FR_Bottom/Label").Get<InputField>();
    std::string text;
    // Trimming serves only this test for a blank line; the trimmed text isn't what is sent.
    if (Text::Trim(field->Text()).empty()) {
        Kit::Say(Kit::Words(kNothingTyped));
        return;
    }
    // HasBBCode is handed `text`, and nothing else fills it before it is sent. The mute check
    // comes last, so its message appears only for a line that passed the other checks.
    if (Util::HasBBCode(field->Text(), text) || !MayTalkNow()) {
        return;
    }
    if (IsPublic(SelectedChannel())) {
        TalkGroup::isGuildTalkMode = WorldTalkGroupType::Wolrd;
        // True means that the line was dealt with there and must not be sent again below. The
        // field is emptied only if CanTalk agrees; otherwise the player keeps his words.
        if (NormalTalkAttribute::SendWorldTalk(text, "", kPlainTalk, "", false)) {
            if (NormalTalkAttribute::CanTalk()) { // it looks sent
                field->SetText({});
                onSent();
            }
            return;
        }
    }
    // The channel is fixed now, because the player may have switched to another one by the time
    // the failure is known.
    const auto giveBack = [this, field, text, channel = static_cast<int>(SelectedChannel())] {
        Kit::Say(Kit::Words("没能发出去，再试一次吧"));
        _drafts.GiveBack(*field, channel, text);
    };
    // When Send refuses, the player is told that his last line is still on its way, and the field
    // keeps the new one.
    if (Send([&] { NetManager::SendChatMessage(SelectedChannel(), text); }, giveBack)) {
        QoDataAnalyticsManager::Instance().OnEvent("World_Msg_Sent_Success");
        field->SetText({});
        onSent();
    } else {
        Kit::Say(Kit::Words("上一句还在路上"));
    }
}

void ChatInput::SendWorldChatMessage()
{
    constexpr int kWorldHorn = 89001, kHornPrice = 30145;
    const PlayerWallet& player = PlayerWallet::Instance();
    // With at least one speaker left this is an ordinary send. Without one, the player is offered
    // to buy some, and his typed line stays in the field.
    if (player.WorldSpeakers >= 1) {
        SendChatMessage();
        return;
    }
    const BuyItemInfo horn = { .itemId = kWorldHorn,
        .itemCount = 1,
        .onePrice = ServerText::Numbers(TableClientConfig::Instance().GetData(kHornPrice)->value).at(1),
        .coins = player.RmbDiamond,
        .coinsItemId = Kit::kDiamonds };
    // The price is copied because `horn` is gone when the box answers. The whole sum is checked
    // before anything is bought, so 3 at a price of 20 need 60 diamonds.
    const auto buy = [this, price = horn.onePrice](int count) {
        if (Kit::CanPay({ Kit::kDiamonds, price * count })) {
            NetManager::BuyWorldSpeakers(count);
            onSent();
        }
    };
    UI_Tips::Instance()->ShowItemBuyParent(horn, { this, buy });
}

/// Who is muted may still send these, but a beginner in public may not.
void ChatInput::SendEmotion(int id)
{
    // SendWorldTalk is asked only in public channels, since && stops before it elsewhere. Its true
    // keeps the emotion from being sent.
    const bool waits = IsPublic(SelectedChannel())
        && NormalTalkAttribute::SendWorldTalk("", "", static_cast<int>(EChatType::PlayerTalkEmotion), "", false);
    if (!waits && Send([id] { NetManager::SendEmotionMessage(SelectedChannel(), id); })) {
        onSent();
    }
}
