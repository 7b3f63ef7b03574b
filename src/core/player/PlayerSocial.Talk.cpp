/*
 * Merges incoming talk lines into one list, _worldTalkList, which world, guild and city war talk
 * share, and then tells the views by event. TalkGroup::isGuildTalkMode decides whose lines are
 * taken; those of another group are dropped, not kept for later. After a merge the list runs from
 * the oldest line to the newest. The remaining methods keep the black list that GetWorldTalkList
 * filters by, the ignore list that is stored in Preferences, and the chat rooms by section.
 */
#include "core/player/PlayerSocial.h"
#include "core/EventManager.h"
#include "core/events/Social.h"
#include "core/player/PlayerEnums.h"
#include "core/player/PlayerProfile.h"
#include "core/player/SocialRecords.h"
#include "core/player/TalkRecords.h"
#include "engine/storage/Preferences.h"
#include "settings/PlayerSettings.h"

namespace {

using Talks = std::vector<Ptr<WorldTalkInfo>>;

bool sortWorldTalkList(const Ptr<WorldTalkInfo>& a, const Ptr<WorldTalkInfo>& b) { return a->timeData < b->timeData; }

// Skips an entry that the list already holds, so handing in the same one twice adds it once. The
// sort is stable: lines with equal timeData stay in the order in which they came.
void Merge(Talks& talks, const Talks& more)
{
    for (const auto& info : more) {
        if (std::find(talks.begin(), talks.end(), info) == talks.end()) {
            talks.push_back(info);
        }
    }
    std::ranges::stable_sort(talks, sortWorldTalkList);
}

/// Tells the talk views; they jump to the newest line when it is the first one or the player's own.
void Announce(EventID id, bool isFirst, bool isOwn, size_t count)
{
    auto param = MakePtr<Event_GetAWorldTalk>();
    param->goToButton = isFirst || (isOwn && count == 1);
    EventManager::Instance().SendEvent(id, param);
}

/// For the guild's and the city war's talk, which merge alike.
void MergeGroupTalk(PlayerSocial& social, WorldTalkGroupType group, const Talks& infos, EventID id)
{
    if (TalkGroup::isGuildTalkMode != group) {
        return;
    }
    // Has to be read before the merge, which fills the list.
    const bool isFirst = social._worldTalkList.empty();
    Merge(social._worldTalkList, infos);
    const bool isOwn = std::any_of(infos.begin(), infos.end(), [&](const auto& info) {
        return info->type == WorldTalkType::NormalTalk_self
            || Text::Contains(info->roleName, PlayerProfile::Instance().Name);
    });
    // An own line among several doesn't make the views jump: three infos with one of the player's
    // own give goToButton false, unless the list was empty before.
    Announce(id, isFirst, isOwn, infos.size());
}

}

void PlayerSocial::GetNewWorldTalk(const std::vector<Ptr<WorldTalkInfo>>& infos)
{
    if (TalkGroup::isGuildTalkMode != WorldTalkGroupType::Wolrd) {
        return;
    }
    const bool isFirst = _worldTalkList.empty();
    Merge(_worldTalkList, infos);
    // Judges the newest line of the sorted list and wants the exact name, whereas the group talks
    // search infos for a name that contains the player's.
    const bool isOwn = !_worldTalkList.empty()
        && (_worldTalkList.back()->type == WorldTalkType::NormalTalk_self
            || _worldTalkList.back()->roleName == PlayerProfile::Instance().Name);
    Announce(EID_GetAWorldTalk, isFirst, isOwn, infos.size());
}

void PlayerSocial::GetNewGuildTalk(const std::vector<Ptr<WorldTalkInfo>>& infos)
{
    MergeGroupTalk(*this, WorldTalkGroupType::Guild, infos, EID_GetAGuildTalk);
}

void PlayerSocial::GetNewGVGTalk(const std::vector<Ptr<WorldTalkInfo>>& infos)
{
    MergeGroupTalk(*this, WorldTalkGroupType::GVG, infos, EID_GetGVGTalk);
}

std::vector<Ptr<WorldTalkInfo>> PlayerSocial::GetWorldTalkList() const
{
    Talks shown;
    std::copy_if(_worldTalkList.begin(), _worldTalkList.end(), std::back_inserter(shown), [this](const auto& info) {
        // The keys of blackDic are text, so the number is converted first. Lines of other types
        // pass even if their role is listed.
        return info->type != WorldTalkType::NormalTalk_other || !blackDic.Contains(ToText(info->roleID));
    });
    return shown;
}

void PlayerSocial::AddZanList(int64_t talkID)
{
    if (std::find(_zanList.begin(), _zanList.end(), talkID) == _zanList.end()) {
        _zanList.push_back(talkID);
    }
}

void PlayerSocial::UpdataBlackDic(const std::string& id, const std::string& name)
{
    // An id that is already listed keeps its first name.
    if (!blackDic.Contains(id)) {
        blackDic.Set(id, name);
    }
}

void PlayerSocial::SetWorldTalkIgnoreList(const std::string& id)
{
    if (_ignoreTalkList.size() > GameDefines::MAX_WORLD_TALK_COUNTS) {
        // New ids go to the end, so the front one is the oldest.
        _ignoreTalkList.erase(_ignoreTalkList.begin());
    }
    _ignoreTalkList.push_back(id);
}

void PlayerSocial::SaveIngnoreList() const
{
    // InitIngnoreList splits at the same comma, so an id must not contain one.
    Preferences::SetString("WorldTalkIgnore", Text::Join(_ignoreTalkList, ","));
}

void PlayerSocial::UpdateRoom(int sectionID, int channelID, int count, const std::string& name)
{
    auto& rooms = _dicChatRooms[sectionID];
    auto room = std::find_if(rooms.begin(), rooms.end(), [=](const auto& r) { return r->channelID == channelID; });
    if (room == rooms.end()) {
        // Inserting can move the rooms in memory, so the iterator is taken anew from the result.
        room = rooms.insert(rooms.end(), MakePtr<ChatRoom>());
    }
    **room = { .sectionID = sectionID, .channelID = channelID, .name = name, .count = count };
}

std::vector<Ptr<PlayerSocial::ChatRoom>> PlayerSocial::getLocalChatChannels() const
{
    return _dicChatRooms.Get(my_server_section);
}

std::vector<Ptr<PlayerSocial::ChatRoom>> PlayerSocial::getOtherChatChannels() const
{
    std::vector<Ptr<ChatRoom>> others;
    for (const auto& [section, rooms] : _dicChatRooms) {
        if (section != my_server_section) {
            others.insert(others.end(), rooms.begin(), rooms.end());
        }
    }
    return others;
}

void PlayerSocial::InitIngnoreList()
{
    // Cleared before the key is looked up, so that without a saved value no earlier ids remain.
    _ignoreTalkList.clear();
    if (Preferences::HasKey("WorldTalkIgnore")) {
        _ignoreTalkList = Text::Split(Preferences::GetString("WorldTalkIgnore"), ",", true);
    }
}
