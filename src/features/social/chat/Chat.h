#pragma once

#include "base/DateTime.h"
#include "base/Maybe.h"
#include "features/social/chat/ChatKinds.h"

#include <string>

class NetReader;

/// One line of the public chat. On the wire a line doesn't tell its length: each class reads all of its fields.
class Chat {
public:
    /// Nothing for a kind that this client doesn't know.
    static Ptr<Chat> Make(EChatType type);
    virtual ~Chat() = default;

    virtual EChatType Type() const = 0;
    /// In the player's language, and as things stand now. It holds words of strangers: draw it without markup.
    virtual std::string Content() const { return _content; }
    virtual void Serialize(NetReader& reader);
    template <class T> Maybe<const T> As() const { return dynamic_cast<const T*>(this); }

    EChatChannel Channel {};
    int64_t ChatID = 0;
    DateTime SendTime;
    int BlockID = 0; // the sender's server

protected:
    std::string _content;
};

/// A `Base` that answers to another kind.
template <EChatType Kind, class Base> struct ChatOfKind : Base {
    static constexpr EChatType kKind = Kind;
    EChatType Type() const override { return Kind; }
};

/// The same for a line that ends with its guild's id.
template <EChatType Kind, class Base> struct ChatOfGuild : ChatOfKind<Kind, Base> {
    void Serialize(NetReader& reader) override;

    int GuildID = 0;
};

// --- what players say

struct ChatPlayer : ChatOfKind<EChatType::PlayerTalk, Chat> {
    void Serialize(NetReader& reader) override;
    bool Myself() const;

    int RoleID = 0;
    std::string RoleName;
    int AvatarFrameID = 0;
    bool Gender = false; // true: male
};

struct ChatPlayerEmotion : ChatOfKind<EChatType::PlayerTalkEmotion, ChatPlayer> {
    void Serialize(NetReader& reader) override;
    std::string Content() const override;
    /// 1 to 6, the same on every client.
    int DiceFace() const;

    int EmotionID = 0;
    mutable bool animated = false; // it moves only when it is first seen
};

struct ChatCooperation final : ChatOfKind<EChatType::Cooperate, ChatPlayer> {
    void Serialize(NetReader& reader) override;
    std::string Content() const override;

    int RoomID = 0;
    std::string StageName, LevelName;
};

struct ChatReplay final : ChatOfKind<EChatType::Replay, ChatPlayer> {
    void Serialize(NetReader& reader) override;
    std::string Content() const override;

    std::string BattleKey, ReplayTitle;
};

struct ChatRedPacket final : ChatOfKind<EChatType::RedPacket, ChatPlayer> {
    void Serialize(NetReader& reader) override;
    std::string Content() const override;
    bool Opened() const;

    int RedPacketID = 0;
    std::string Money;
};

struct ChatChallenge final : ChatOfKind<EChatType::Challenge, ChatPlayer> {
    void Serialize(NetReader& reader) override;
    std::string Content() const override;

    std::string BattleKey; // "challenger;key;game type;0"
    int BattleType = 0;
    mutable bool accepted = false;
};

struct ChatGuildBanner : ChatOfKind<EChatType::GuildBanner, ChatPlayer> {
    void Serialize(NetReader& reader) override;

    int GuildID = 0, GuildIconID = 0, GuildLevel = 0;
    std::string GuildName;
};

using ChatGuildCard = ChatOfKind<EChatType::GuildCard, ChatGuildBanner>;
using ChatGuild = ChatOfGuild<EChatType::Guild, ChatPlayer>;
using ChatGuildEmotion = ChatOfGuild<EChatType::GuildEmotion, ChatPlayerEmotion>;
using ChatP2VE = ChatOfKind<EChatType::P2VE, ChatPlayer>;
using ChatP2VEEmotion = ChatOfKind<EChatType::P2VEEmotion, ChatPlayerEmotion>;
using ChatGuildBattle = ChatOfKind<EChatType::GuildBattle, ChatPlayer>;
using ChatGuildBattleEmotion = ChatOfKind<EChatType::GuildBattleEmotion, ChatPlayerEmotion>;
using ChatGVG = ChatOfKind<EChatType::GVG, ChatPlayer>;
using ChatGVGEmotion = ChatOfKind<EChatType::GVGEmotion, ChatPlayerEmotion>;
using ChatArena = ChatOfKind<EChatType::Arena, ChatPlayer>;
using ChatArenaEmotion = ChatOfKind<EChatType::ArenaEmotion, ChatPlayerEmotion>;

// --- what the game says

using ChatSystem = ChatOfKind<EChatType::System, Chat>;
using ChatGM = ChatOfKind<EChatType::GM, Chat>;
using ChatGuildSystem = ChatOfGuild<EChatType::GuildSystem, ChatSystem>;
using ChatFriendOnlineNotice = ChatOfKind<EChatType::FriendOnlineNotice, ChatSystem>;
using ChatGVGSystem = ChatOfKind<EChatType::GVGSystem, ChatSystem>;
using ChatGVGBanner = ChatOfKind<EChatType::GVGBanner, Chat>;
using ChatSystemMoWang = ChatOfKind<EChatType::SystemMoWang, ChatSystem>;

struct ChatGuildBattleResult final : ChatOfKind<EChatType::GuildBattleResult, ChatGuildSystem> {
    void Serialize(NetReader& reader) override;

    int ClothID = 0;
};

struct ChatArenaSystem final : ChatOfKind<EChatType::ArenaSystem, ChatSystem> {
    void Serialize(NetReader& reader) override;

    int Need2Jump = 0;
};

struct ChatArenaBanner final : ChatOfKind<EChatType::ArenaBanner, Chat> {
    void Serialize(NetReader& reader) override;

    int BannerType = 0, ClothID = 0;
};

/// News of a player that others can like.
struct ChatSystemDianZan final : ChatOfKind<EChatType::SystemDianZan, ChatSystem> {
    void Serialize(NetReader& reader) override;
    std::string Content() const override;
    bool IsZan() const;

    int RoleID = 0;
};
