/*
 * Fills one line of a private talk and returns the height it needs, which the caller uses to place
 * the next line. Refresh picks the side and the head, then branches on the kind of line: emotion,
 * thanks, invitation or plain text. Items are used again for other lines, so whatever an earlier
 * line left behind has to be reset here.
 */
#include "screens/social/talk/ChatItem.h"

#include "core/player/GuildRecords.h"
#include "core/player/PlayerGuild.h"
#include "core/player/SocialRecords.h"
#include "core/player/TalkRecords.h"
#include "features/social/FriendSystemManager.h"
#include "net/requests/FriendRequests.h"
#include "screens/social/chat/Bubble.h"
#include "settings/PlayerSettings.h"
#include "tables/social/TalkTables.h"
#include "ui/kit/Kit.h"
#include "util/Time.h"
#include "util/text/StrangerText.h"
#include "util/text/TimeText.h"

namespace {

std::string InvitationWords(const PrivateTalkInfo& line)
{
    // A time ahead of the clock counts as 0 seconds ago, and the upper bound keeps the cast to int
    // from overflowing.
    const auto age = static_cast<int>(std::clamp<int64_t>(Util::GetDeltaTime(line.timeData), 0, INT32_MAX));
    return Kit::Words(line.isSelf ? "[000000][78FD00]{0}[-] 你对[78FD00]{1}[-]发起好友对战[-]"
                                  : "[000000][78FD00]{0} {1}[-]对你发起好友对战[-]",
        Util::GetTime04(age), Defused(line.name));
}

bool HasReturnGift(const PrivateTalkInfo& line)
{
    // A thanks record belongs to a line when their times agree to the tick, so a line's time must
    // be kept exactly. Gifts already taken don't count, and the player's own lines have none.
    return !line.isSelf && std::ranges::any_of(PlayerGuild::Instance().PlayerBeThankedList, [&](const auto& thanks) {
        return thanks->time.Ticks() == line.timeData && !thanks->bGet;
    });
}

void ShowThanks(View words, View bubble, const PrivateTalkInfo& line)
{
    const bool gift = HasReturnGift(line);
    words.Text(
        Kit::Words(gift ? "[000000]感谢您满足我[78FD00]{0}[-]的祈愿，以下是我给你准备的小回礼，祝我们的友谊长青！[-][u]"
                          "[ff0000]点击领取回礼[/u][-][-]"
                        : "[000000]感谢您满足我[78FD00]{0}[-]的祈愿，以下是我给你准备的小回礼，祝我们的友谊长青！[-]",
            ""));
    // Only a waiting gift makes the bubble clickable. The line's time goes along with the id,
    // since it is what ties the line to its record.
    if (gift) {
        bubble.Click(
            [id = line.id, time = static_cast<uint64_t>(line.timeData)] { NetManager::RequestBeThanked(id, time); });
    }
}

}

float ChatItem::Refresh(View item, const PrivateTalkInfo& line)
{
    using Kind = PrivateTalkInfo::ChatType;
    constexpr float kHeadHeight = 72, kEmotionHeight = 100;
    item[line.isSelf ? "Left" : "Right"].Hide();
    const View side = item[line.isSelf ? "Right" : "Left"].Show();
    const bool builtIn = line.id == GameDefines::NPC_FRIEND_ID;
    // Only the built-in friend brings his own icon; for other partners it stays empty and the id
    // goes along.
    const std::string icon = builtIn ? FriendSystemManager::BuiltInFriend()->Icon : "";
    Kit::ShowHead(side["HeadIconRoot"], line.isSelf ? Kit::OwnHead() : Kit::Head { .id = line.id, .icon = icon });

    const bool isEmotion = line.content_type == Kind::Emotion;
    const View picture = side["SP_Emotion"].Show(isEmotion);
    const View words = side["LB_Context"];
    // The empty click removes a handler left by an earlier line, such as a gift's, before
    // ShowThanks may set a new one.
    const View bubble = side["SP_Bg"].Show(!isEmotion).Click({});
    if (isEmotion) {
        const auto emotion = TableEmotion::Instance().GetData(line.GetEmotionID());
        // An emotion missing from the table gets the help picture, so the line isn't blank.
        picture.Picture(emotion ? emotion->icon : "ui-help");
        return kEmotionHeight;
    }
    if (line.content_type == Kind::Thank) {
        ShowThanks(words, bubble, line);
    } else if (line.content_type == Kind::Fight) {
        words.Text(InvitationWords(line));
    } else {
        // Typed words are set with Literal, unlike the sentences above, whose colour codes have to
        // work.
        words.Literal(line.content);
    }
    // A bubble 40 high still takes 72, so that the next line clears the head; one 130 high takes
    // 130.
    return std::max(FitBubble(bubble, words, line.isSelf).y, kHeadHeight);
}
