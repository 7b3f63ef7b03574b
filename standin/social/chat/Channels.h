#pragma once

#include "features/social/chat/ChatKinds.h"
#include "standin/Realm.h"

/// The public chat. A guild's channels reach its members, the team's channel those of one `JoinTeam`, all others
/// everybody. Each keeps its last lines for those who come later.
namespace Channels {

struct Line {
    EChatChannel channel = EChatChannel::World;
    EChatType type = EChatType::System;
    std::string text {};
    ActionParam fields {}; // those of the type's own, by their names in features/social/chat/Chat.h
};

/// Any line. It goes to the speaker's guild or team; a notice has a speaker only for that.
void Post(Player& speaker, const Line& line);
/// A player's words, as the kind of line that the channel has for them.
void Say(Player& speaker, EChatChannel channel, std::string text);
/// A notice. `group` is the guild or team, for their channels.
void Announce(Realm& realm, EChatChannel channel, std::string text, int group = 0);
/// A notice of another kind.
void Announce(Realm& realm, const Line& line, int group = 0);

/// Empties his team's channel. With 0 he is in no team.
void JoinTeam(Player& player, int team);
/// What was said lately in the channels that reach him.
void PushHistory(Player& player);

EChatType EmotionKind(EChatChannel channel);
/// 0 when the channel needs a guild or team and he has none; 1 for a channel of everybody.
int GroupOf(const Player& player, EChatChannel channel);

/// Whom a player doesn't want to hear, and until when he may not speak himself.
struct Manners {
    static constexpr auto kSavedAs = "chatManners";
    void Keep(Keeper& keep) { keep(blocked, keep.Ahead(mutedUntil)); }

    std::set<int> blocked;
    DateTime mutedUntil;
};
bool HasBlocked(const Player& player, int other);
/// As his client is told of it.
ActionParam BlackListOf(const Player& player);
void Unblock(Player& player, int other);

}
