#pragma once

#include "base/Maybe.h"
#include "engine/object/Node.h"

#include <string>
#include <string_view>
#include <vector>

class DataChampionConfig;
class DataUnitChest;
struct Giftpack;

/// An invitation to a guild that stands in the chat.
struct GuildCardInfo {
    std::string content; // as shown
    std::string trueStr; // as the player typed it
    int rank = 0;
    int member = 0;
    int extraParam = 0; // places that the guild's skills add
    // from the chat record
    int guildID = 0;
    std::string guildName;
    int icon = 0;
    int level = 0;
};

/// Small texts that the server and other players exchange with us.
namespace Util {

/// The content alone for a player without a guild.
std::string GetGuildCardInfoStr(std::string_view content, std::string_view trueStr);
/// Nothing when it isn't a card.
Ptr<GuildCardInfo> GetGuildCardInfo(std::string_view contents);

/// A chat line made by the game: the id of a language text and what it is filled with. `type` is a `WorldTalkType`.
std::string FormatChat(int type, std::vector<std::string> contents);
/// Gives a chat line the badge of its type.
void FormatChatPrefab(int type, Node& line);

/// Throws when an offer isn't complete.
std::vector<Ptr<Giftpack>> GetStrToGiftList(std::string_view str);
/// What a unit chest can be expected to hold.
std::string GetChestIntorText(const DataUnitChest& chestData, const DataChampionConfig& groupData, int ChestID);
/// The coins that come with it. A higher grade finds more.
int CoinsInChest(const DataUnitChest& chest, const DataChampionConfig& grade);

}
