/*
 * Draws one chat line into a pooled row. Show picks a layout by the line's class, and since the
 * row may have held quite another line before, each path sets anew what it uses. Texts are set
 * before the bubble is fitted, because its size follows from the printed text, and taps come from
 * ChatLinks. New emotions pop up once, and a new dice is then rolled by OnFrame from the state
 * that ShowEmotion left behind.
 */
#include "screens/social/chat/ChatRow.h"

#include "core/player/GuildRecords.h"
#include "core/player/PlayerGuild.h"
#include "core/player/PlayerSocial.h"
#include "engine/object/Clock.h"
#include "engine/widget/Label.h"
#include "engine/widget/Tween.h"
#include "net/requests/FriendRequests.h"
#include "screens/social/chat/Bubble.h"
#include "screens/social/chat/ChatLinks.h"
#include "tables/guild/GuildTables.h"
#include "tables/social/TalkTables.h"
#include "ui/kit/Kit.h"
#include "ui/widgets/PlayerLook.h"
#include "util/Time.h"
#include "util/text/FixedText.h"
#include "util/text/StrangerText.h"

namespace {

// Minutes and hours are rounded up: 90 seconds give 2 minutes and 5400 seconds give 2 hours. From
// one day on, the age is counted in days without that rounding up.
std::string AgeOfLine(DateTime sent)
{
    constexpr int kMinutes = 3316200, kHours = 3316201, kDays = 3316202;
    constexpr double kMinute = 60, kHour = 3600, kDay = 86400;
    const double age = (Util::GetCurrentDateTime() - sent).TotalSeconds();
    if (age < kHour) {
        return Kit::Words(kMinutes, ToInt(std::ceil(age / kMinute)));
    }
    return age < kDay ? Kit::Words(kHours, ToInt(std::ceil(age / kHour))) : Kit::Words(kDays, ToInt(age / kDay));
}

/// With his server where players of several meet, and in the guild with his position.
std::string SpeakersName(const ChatPlayer& line)
{
    const auto& guild = PlayerGuild::Instance().myGuildData;
    const bool inGuild = line.Channel == EChatChannel::Guild;
    // In the guild channel the name stands alone until the guild's data is there. This return also
    // makes the loop below safe from a null guild.
    if (line.Channel == EChatChannel::Local || (inGuild && !guild)) {
        return line.RoleName;
    }
    const std::string name = Format("[S{0}]{1}", line.BlockID, line.RoleName);
    for (size_t i = 0; inGuild && i < guild->members.size(); ++i) {
        // Levels count from 1. A level of 0 becomes a huge number in size_t, so the bounds check
        // rejects it and the name goes without a position.
        const auto position = static_cast<size_t>(guild->members[i]->PositionLevel - 1);
        if (guild->members[i]->UserID == line.RoleID && position < guild->positionNameList.size()) {
            return Format("[{0}]{1}", Util::FixedText(guild->positionNameList[position]), name);
        }
    }
    return name;
}

void SetAvatar(View block, const ChatPlayer& line)
{
    constexpr int kForCard = 2;
    const View head = block["HeadIconRoot"];
    Kit::ShowHead(head, line.Myself() ? Kit::OwnHead() : Kit::Head { .id = line.RoleID, .frame = line.AvatarFrameID });
    // The player's own head isn't clickable. For others the server is asked for the info, and the
    // way of meeting is set beforehand.
    if (!line.Myself()) {
        head.Click([id = line.RoleID] {
            PlayerSocial::Instance().addFriendType = AddFriendType::聊天;
            NetManager::RequestWatchOtherPlayerInfo(id, "", kForCard);
        });
    }
    block["SP_Sex"].Picture(line.Gender ? "icon_male" : "icon_female");
    block["LB_Name"].Literal(SpeakersName(line));
}

/// Empty for a line that is only words.
std::string_view EmblemOf(EChatType type)
{
    switch (type) {
    case EChatType::Replay:
        return "UI_NewStyle_Chat_Button_Share";
    case EChatType::RedPacket:
        return "UI_NewStyle_Chat_Button_RedPack";
    case EChatType::Challenge:
        return "UI_NewStyle_Chat_Button_Battle";
    case EChatType::Cooperate:
        return "icon-boss";
    default:
        return {};
    }
}

/// Empty for an emotion that is no dice.
std::string_view FacesOfDice(int emotion)
{
    constexpr int kWhite = 17, kGolden = 18, kDiamond = 24;
    return emotion == kWhite  ? "Emotion_BaiTouZi{0}"
        : emotion == kGolden  ? "Emotion_JinTouZi{0}"
        : emotion == kDiamond ? "Emotion_ZuanTouZi{0}"
                              : "";
}

}

View ChatRow::Use(std::string_view layout)
{
    // A layout that fits already is kept; otherwise the old one is hidden first, so that two never
    // lie over each other in a reused row.
    if (!_layout || _layout.GetNode().Name() != layout) {
        _layout.Hide();
        _layout = View(GetNode())[layout].Show();
    }
    return _layout;
}

void ChatRow::Show(const Ptr<Chat>& chat)
{
    constexpr int kArenaBanners = 3;
    _chat = chat;
    // Stops a roll that the row's previous line may have left running.
    _dice = {};
    if (const auto line = chat->As<ChatPlayer>()) {
        ShowPlayer(*line);
    } else if (const auto result = chat->As<ChatGuildBattleResult>()) {
        ShowBanner(Use("GuildPrefab"), result->ClothID);
    } else if (const auto arena = chat->As<ChatArenaBanner>()) {
        // Only looks 1 to 3 have a picture name here, so a type of 0 becomes 1 and one of 7
        // becomes 3.
        const int look = std::clamp(arena->BannerType, 1, kArenaBanners);
        Use("ArenaPrefab")["SP_Bg"].Picture(Format("UI_NewStyle_NewChat_Special{0}", look));
        ShowBanner(_layout, arena->ClothID);
    } else if (chat->Type() == EChatType::GVGBanner) {
        ShowBanner(Use("GVGPrefab"));
    } else {
        ShowNotice(Use(chat->Type() == EChatType::GM ? "GMPrefab" : "TalkPrefab"));
    }
}

/// Clients can post notices too, so their markup is left out.
void ChatRow::ShowNotice(View layout)
{
    layout["time"].Text(AgeOfLine(_chat->SendTime));
    // Both arguments are ready before FitBubble runs, so it measures the new text and not the
    // previous line's.
    FitBubble(layout["bg"].Click(ChatLinks::Of(_chat, *this)),
        layout["content"].Literal(WithoutMarkup(_chat->Content())), false);
}

void ChatRow::ShowBanner(View layout, int clothes)
{
    constexpr float kFigureAt = -200, kFigureSize = 100;
    layout["LB_Detail"].Literal(WithoutMarkup(_chat->Content()));
    // Clothes of 0 or less mean that there is no figure to draw.
    if (layout["SP_Lead"].Show(clothes > 0).Shown()) {
        Util::SetPlayerSkelda(layout["SP_Lead"].GetNode(), clothes, 0, kFigureAt, kFigureSize, kFigureSize);
    }
}

void ChatRow::ShowPlayer(const ChatPlayer& line)
{
    constexpr Vec2 kEmblemRoom { 70, 60 };
    const bool own = line.Myself();
    const View side = Use(own ? "ChatRightPrefab" : "ChatLeftPrefab");
    const View context = side["FR_Context"];
    SetAvatar(side["ChatItem"], line);
    side["time"].Text(AgeOfLine(line.SendTime));

    const auto emotion = line.As<ChatPlayerEmotion>();
    const auto card = line.As<ChatGuildBanner>();
    // All three blocks are switched on or off each time, because a reused row still has the state
    // of its last line.
    const View picture = context["FR_Emotion"].Show(emotion != nullptr);
    const View normal = context["FR_Normal"].Show(!emotion && !card);
    context["guildCard"].Show(card != nullptr);
    if (emotion) {
        ShowEmotion(picture, *emotion);
    } else if (card) {
        ShowGuildCard(context["guildCard"], *card);
    } else {
        const std::string_view emblem = EmblemOf(line.Type());
        // The emblem's room widens the bubble and sets a least height. A text of 100 by 20 with an
        // emblem gives 210 by 86, and the emblem then sits at a height of 2 - 43 = -41, level with
        // the text.
        const Vec2 size = FitBubble(normal["bg"].Click(ChatLinks::Of(_chat, *this)),
            normal["content"].Literal(line.Content()), own, emblem.empty() ? Vec2 {} : kEmblemRoom);
        if (const View sign = normal["SP_Interactive"].Show(!emblem.empty()); sign.Shown()) {
            constexpr float kFromLeft = 48;
            sign.Picture(emblem).GetNode().SetPosition({ kFromLeft, 2 - size.y / 2 });
        }
    }
}

void ChatRow::ShowGuildCard(View card, const ChatGuildBanner& line)
{
    const std::string content = line.Content();
    const auto medal = TableGuildMedal::Instance().GetData(line.GuildIconID);
    const bool invites = line.Type() == EChatType::GuildCard;
    // A medal that isn't in the table gets the common guild icon.
    card["SP_UnionIcon"].Picture(medal ? medal->icon : "icon-guild");
    card["LB_UnionName"].Literal(line.GuildName);
    card["LB_UnionLevel"].Text(Kit::Words("{0}级", line.GuildLevel));
    // An invitation shows only what stands before the first '&', so "Join us&5" reads "Join us".
    // Without an '&' the whole content stays, as substr then runs to the end.
    card["LB_Words"].Literal(invites ? content.substr(0, content.find('&')) : content);
    card.Click(ChatLinks::Of(_chat, *this));
}

void ChatRow::ShowEmotion(View picture, const ChatPlayerEmotion& line)
{
    // The mark is kept on the line and not in the row, so scrolling back or redrawing doesn't play
    // the animation again.
    const bool isNew = !std::exchange(line.animated, true);
    const auto row = TableEmotion::Instance().GetData(line.EmotionID);
    _diceFaces = FacesOfDice(line.EmotionID);
    if (_diceFaces.empty()) {
        // An emotion that isn't in the table shows the help icon.
        picture.Picture(row ? row->icon : "ui-help");
    } else {
        picture.Picture(Format(_diceFaces, line.DiceFace()));
    }
    if (isNew) {
        Pop(picture.GetNode());
        // Only a dice is handed to OnFrame; an empty view leaves it idle.
        _dice = _diceFaces.empty() ? View() : picture;
        _rollBegan = Clock::UnscaledNow();
        // No real count is -1, so the first frame draws a face in any case.
        _tumbles = -1;
    }
}

/// A dice shows ten other faces before its own.
void ChatRow::OnFrame()
{
    constexpr int kTumbles = 10, kFaces = 6, kStride = 5;
    constexpr double kTumble = 0.1; // seconds
    if (!_dice) {
        return;
    }
    // The count follows the time passed, one per tenth of a second and at most ten, so a slow
    // frame skips faces and doesn't lengthen the roll.
    const int tumbles = ToInt(std::min<double>((Clock::UnscaledNow() - _rollBegan) / kTumble, kTumbles));
    // The picture changes only when the count does, not on each frame.
    if (std::exchange(_tumbles, tumbles) != tumbles) {
        const int face = _chat->As<ChatPlayerEmotion>()->DiceFace();
        // The formula is built to end on the dice's own face, as the added part is 0 at ten
        // tumbles. For a 3 it starts with (2 + 50) % 6 + 1 = 5, goes on with 6 and 1, shows 2 at
        // the ninth and 3 at the tenth. Each step is one face further because taking away 5 equals
        // adding 1 within six.
        _dice.Picture(Format(_diceFaces, (face - 1 + (kTumbles - tumbles) * kStride) % kFaces + 1));
    }
    // Dropping the view ends the roll, and later frames return at the top.
    if (tumbles == kTumbles) {
        _dice = {};
    }
}
