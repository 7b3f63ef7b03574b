/*
 * Builds chat lines by kind and reads them from the network. `Make` creates an empty line of the
 * right class, then its `Serialize` fills it: each class lets its base read first and then takes
 * its own fields, so the order of the calls is the order of the data. `Content` turns the fields
 * into text at each call, so it follows later changes such as an opened packet or a new like.
 */
#include "features/social/chat/Chat.h"

#include "core/player/PlayerProfile.h"
#include "core/player/PlayerSocial.h"
#include "features/social/ChatManager.h"
#include "net/NetReader.h"
#include "util/text/Language.h"
#include "util/text/StrangerText.h"

namespace {

// Tries the classes in turn and creates only the one whose `kKind` matches. The result is null
// when none does, so a new class must also be listed in `Make`.
template <class... Classes> Ptr<Chat> MakeOneOf(EChatType type)
{
    Ptr<Chat> made;
    ((made = Classes::kKind == type ? Ptr<Chat>(MakePtr<Classes>()) : made), ...);
    return made;
}

// The whole string is read from the stream before it is cut, so the next field still starts in the
// right place.
std::string ReadWords(NetReader& reader) { return CutToBytes(reader.readString(), kMostWords); }

}

// The guild's id follows all fields of the base, whichever base that is.
template <EChatType Kind, class Base> void ChatOfGuild<Kind, Base>::Serialize(NetReader& reader)
{
    Base::Serialize(reader);
    GuildID = reader.getInt();
}
// The template's body is visible only here, so each combination in use has to be instantiated
// here.
template struct ChatOfGuild<EChatType::Guild, ChatPlayer>;
template struct ChatOfGuild<EChatType::GuildEmotion, ChatPlayerEmotion>;
template struct ChatOfGuild<EChatType::GuildSystem, ChatSystem>;

Ptr<Chat> Chat::Make(EChatType type)
{
    return MakeOneOf<ChatSystem, ChatGM, ChatPlayer, ChatPlayerEmotion, ChatCooperation, ChatP2VE, ChatP2VEEmotion,
        ChatReplay, ChatRedPacket, ChatChallenge, ChatGuild, ChatGuildEmotion, ChatGuildSystem, ChatGuildBanner,
        ChatGuildBattleResult, ChatGuildBattle, ChatGuildBattleEmotion, ChatGuildCard, ChatFriendOnlineNotice, ChatGVG,
        ChatGVGEmotion, ChatGVGSystem, ChatGVGBanner, ChatArena, ChatArenaEmotion, ChatArenaSystem, ChatArenaBanner,
        ChatSystemDianZan, ChatSystemMoWang>(type);
}

void Chat::Serialize(NetReader& reader)
{
    constexpr int64_t kLastTick = 3'155'378'975'999'999'999; // of the year 9999
    ChatID = reader.readInt64();
    const int64_t ticks = reader.readInt64();
    // Tested before a `DateTime` is made of it: ticks outside the years 1 to 9999 are no date. The
    // exception leaves the line half read.
    if (ticks < 0 || ticks > kLastTick) {
        throw MalformedReply("no time");
    }
    SendTime = DateTime(ticks);
    _content = ReadWords(reader);
    BlockID = reader.getInt();
}

void ChatPlayer::Serialize(NetReader& reader)
{
    Chat::Serialize(reader);
    RoleID = reader.getInt();
    RoleName = ReadWords(reader);
    AvatarFrameID = reader.getInt();
    // One byte, of which any value but 0 means true.
    Gender = reader.getByte() != 0;
}

bool ChatPlayer::Myself() const { return RoleID == PlayerProfile::Instance().ID; }

void ChatPlayerEmotion::Serialize(NetReader& reader)
{
    ChatPlayer::Serialize(reader);
    EmotionID = reader.getInt();
}

// The text of an emotion is its number, not the words that came with the line.
std::string ChatPlayerEmotion::Content() const { return ToText(EmotionID); }

// The face follows from the send time alone, so a line shows the same one whenever it is drawn.
int ChatPlayerEmotion::DiceFace() const
{
    constexpr int64_t kTenth = 1'000'000, kFaces = 6; // of a second
    // At 10,000,000 ticks a second, 8,000,000 ticks are 8 tenths; 8 % 6 is 2, which gives face 3.
    // `Serialize` refuses negative ticks, so the result stays within 1 to 6.
    return static_cast<int>(SendTime.Ticks() / kTenth % kFaces) + 1;
}

void ChatCooperation::Serialize(NetReader& reader)
{
    ChatPlayer::Serialize(reader);
    RoomID = reader.getInt();
    StageName = ReadWords(reader);
    LevelName = ReadWords(reader);
}

std::string ChatCooperation::Content() const
{
    constexpr int kJoinMe = 3090015;
    return Format(Util::GetLanguageStr(kJoinMe), StageName, LevelName);
}

void ChatReplay::Serialize(NetReader& reader)
{
    ChatPlayer::Serialize(reader);
    // Read in full, unlike the title: a shortened key would no longer match its battle.
    BattleKey = reader.readString();
    ReplayTitle = ReadWords(reader);
}

std::string ChatReplay::Content() const
{
    constexpr int kWatchThis = 10231;
    return Format(Util::GetLanguageStr(kWatchThis), ReplayTitle);
}

void ChatRedPacket::Serialize(NetReader& reader)
{
    ChatPlayer::Serialize(reader);
    RedPacketID = reader.getInt();
    Money = ReadWords(reader);
}

std::string ChatRedPacket::Content() const
{
    constexpr int kPacket = 10228, kUnopened = 10233, kOpened = 10234;
    // The state is a phrase of its own, put into the packet's text after the money.
    return Format(Util::GetLanguageStr(kPacket), Money, Util::GetLanguageStr(Opened() ? kOpened : kUnopened));
}

// Opened packets are remembered by the chat manager, not by the line, so all lines with the same
// packet id agree.
bool ChatRedPacket::Opened() const { return ChatManager::Instance().openedPackets.contains(RedPacketID); }

void ChatChallenge::Serialize(NetReader& reader)
{
    ChatPlayer::Serialize(reader);
    BattleKey = reader.readString();
    BattleType = reader.getInt();
}

std::string ChatChallenge::Content() const
{
    constexpr int kChallenge = 20338, kOpen = 10183, kAccepted = 10184;
    const std::string text = Format(Util::GetLanguageStr(kChallenge), BattleType);
    // The phrase for an open challenge is part of the finished text and is exchanged there; if a
    // language's text lacks it, nothing changes.
    return accepted ? Text::Replace(text, Util::GetLanguageStr(kOpen), Util::GetLanguageStr(kAccepted)) : text;
}

void ChatGuildBanner::Serialize(NetReader& reader)
{
    ChatPlayer::Serialize(reader);
    GuildID = reader.getInt();
    GuildIconID = reader.getInt();
    GuildLevel = reader.getInt();
    GuildName = ReadWords(reader);
}

void ChatGuildBattleResult::Serialize(NetReader& reader)
{
    // Reads the guild's id too, so the cloth comes after it.
    ChatGuildSystem::Serialize(reader);
    ClothID = reader.getInt();
}

void ChatArenaSystem::Serialize(NetReader& reader)
{
    // Starts from `Chat`, not `ChatPlayer`: no sender's id, name or frame is in the data.
    Chat::Serialize(reader);
    Need2Jump = reader.getInt();
}

void ChatArenaBanner::Serialize(NetReader& reader)
{
    Chat::Serialize(reader);
    BannerType = reader.getInt();
    ClothID = reader.getInt();
}

void ChatSystemDianZan::Serialize(NetReader& reader)
{
    Chat::Serialize(reader);
    RoleID = reader.getInt();
}

/// The text comes from outside, so it is no format: other braces stay as they are.
std::string ChatSystemDianZan::Content() const
{
    constexpr int kLike = 10181, kLiked = 10182;
    // Only "{0}" is replaced, by the phrase for liked or not yet liked.
    return Text::Replace(_content, "{0}", Util::GetLanguageStr(IsZan() ? kLiked : kLike));
}

// Likes are kept by the line's `ChatID`, not by the `RoleID` it carries.
bool ChatSystemDianZan::IsZan() const { return std::ranges::count(PlayerSocial::Instance()._zanList, ChatID) > 0; }
