/*
 * Keeps the player's private conversations in memory and stores them in one text file per player.
 * A line of the file is one conversation: the partner's id, then its messages, each after an '&'
 * and with its fields parted by '|'. New messages and loaded ones pass through the same step,
 * which drops duplicates and limits the length. Loading and saving take the file name from the
 * profile's ID, so that must be set before either. Saving happens only when SavePrivateTalk is
 * called.
 */
#include "core/player/PlayerSocial.h"
#include "core/player/PlayerProfile.h"
#include "core/player/StoredText.h"
#include "core/player/TalkRecords.h"
#include "engine/storage/Files.h"
#include "features/social/FriendSystemManager.h"
#include "net/requests/ChatRequests.h"
#include "settings/PlayerSettings.h"

namespace {

constexpr size_t kMostMessages = 100;
// Names and contents are free text, so these are escaped in both. Write and Read must use the same
// set, or stored texts come back changed.
constexpr std::string_view kSeparators = "|&\n";
// The order is that of the ChatType values: Write uses the value as an index and ToType turns the
// index back. A new type needs its name at the matching place, or at() throws while saving.
constexpr std::array<std::string_view, 4> kTypeNames = { "Chat", "Emotion", "Fight", "Thank" };

std::string TalkPath(int playerId) { return Format("{0}/PrivateTalks/PrivateTalk{1}", Files::DataRoot(), playerId); }

PrivateTalkInfo::ChatType ToType(std::string_view text)
{
    const auto name = std::find(kTypeNames.begin(), kTypeNames.end(), text);
    // "Fight" gives 2, and so does a stored "2". Any other text throws, which ends the reading of
    // that conversation.
    const auto place = name != kTypeNames.end() ? name - kTypeNames.begin() : ParseNumber<int>(text).value();
    return static_cast<PrivateTalkInfo::ChatType>(place);
}

std::string Write(const PrivateTalkInfo& info)
{
    // Gives for example "17|Ann|5000|hello|1|Chat". Read relies on this order and on the last two
    // fields being free of '|'.
    return Format("{0}|{1}|{2}|{3}|{4}|{5}", info.id, StoredText::Escape(info.name, kSeparators), info.timeData,
        StoredText::Escape(info.content, kSeparators), info.isSelf ? 1 : 0,
        kTypeNames.at(static_cast<size_t>(info.content_type)));
}

/// Throws when a field is missing or wrong.
Ptr<PrivateTalkInfo> Read(std::string_view message)
{
    constexpr size_t kFields = 6;
    const auto fields = Text::SplitViews(message, '|');
    if (fields.size() < kFields) {
        throw std::invalid_argument("The message is cut off");
    }
    auto info = MakePtr<PrivateTalkInfo>();
    info->id = NumberOr(fields[0]);
    info->name = StoredText::Unescape(fields[1], kSeparators);
    // Must be a number, since AddMessage tells messages apart by it.
    info->timeData = ParseNumber<int64_t>(fields[2]).value();
    // Earlier files have the '|' of a content as it is: everything up to the last two fields belongs to it.
    const char* contentEnd = fields[fields.size() - 3].data() + fields[fields.size() - 3].size();
    // "17|Ann|5000|a|b|1|Chat" has seven fields, so the end is that of "b" and the content is
    // "a|b". This works because the views all point into the same message.
    info->content = StoredText::Unescape({ fields[3].data(), contentEnd }, kSeparators);
    info->isSelf = NumberOr(fields[fields.size() - 2]) == 1;
    info->content_type = ToType(fields.back());
    return info;
}

void AddMessage(PlayerSocial& social, int partner, const Ptr<PrivateTalkInfo>& info, bool client)
{
    if (!info) {
        return;
    }
    auto& talks = social.PrivateTalkInfoDic[partner];
    // Within a conversation the time serves as the key: a second message with the same time is
    // dropped, even if its text differs.
    if (std::any_of(talks.begin(), talks.end(), [&](const auto& t) { return t->timeData == info->timeData; })) {
        return;
    }
    talks.insert(client ? talks.begin() : talks.end(), info);
    // The front goes first. When 120 messages are loaded from the newest back, the last 100 of the
    // file stay, and each older one is removed right after it is put in front.
    if (talks.size() > kMostMessages) {
        talks.erase(talks.begin());
    }
}

}

void PrivateTalkInfo::GetFightID(int64_t& dayTicks, std::string& receiver) const
{
    // Takes apart what GetFightContent has built; without a '|' the receiver is empty.
    const auto parts = Text::SplitViews(content, '|');
    dayTicks = NumberOr<int64_t>(parts[0]);
    receiver = parts.size() > 1 ? parts[1] : std::string_view();
}

int PrivateTalkInfo::GetEmotionID() const { return NumberOr(content); }
int PrivateTalkInfo::GetThankItemId() const { return NumberOr(content); }

std::string PrivateTalkInfo::GetFightContent(std::string_view receiver)
{
    // Only the date goes in, so invitations to the same receiver on one day have equal contents.
    return Format("{0}|{1}", DateTime::LocalNow().Date().Ticks(), receiver);
}

void PlayerSocial::UpdatePrivateTalkData(int id, const Ptr<PrivateTalkInfo>& info, bool client)
{
    AddMessage(*this, id, info, client);
    if (id != GameDefines::NPC_FRIEND_ID) {
        // The NPC friend is kept out of the recent contacts, though its messages are stored like
        // others.
        FriendSystemManager::Instance().AddRecentMan(id);
    }
}

void PlayerSocial::UpdatePrivateTalkData(
    int id, const Ptr<PrivateTalkInfo>& info, bool client, Dict<int, int>& partners)
{
    AddMessage(*this, id, info, client);
    if (id != GameDefines::NPC_FRIEND_ID) {
        // Collects the partner for the caller instead of adding a recent contact at once. The id
        // is also the key, so several messages from one partner leave one entry.
        partners.Set(id, id);
    }
}

/// The server knows which of the partners are still among the recent contacts.
void PlayerSocial::InitPrivateTalk()
{
    // A file that can't be read counts as empty, so the player starts without conversations.
    const std::string text = Files::ReadText(TalkPath(PlayerProfile::Instance().ID)).value_or("");
    for (const std::string_view line : Text::SplitViews(text, '\n')) {
        const auto pieces = Text::SplitViews(line, '&');
        const auto partner = ParseNumber<int>(pieces[0]);
        // Also passes over the empty rest after the last line break.
        if (!partner) {
            continue;
        }
        Guarded("Private talk", [&] { // a damaged conversation doesn't cost the others
            // The whole line is read before anything is added, so a damaged message leaves out its
            // conversation entirely and not half of it.
            std::vector<Ptr<PrivateTalkInfo>> infos;
            std::transform(pieces.begin() + 1, pieces.end(), std::back_inserter(infos), Read);
            // Newest first, each put before the others: so the newest stay when there are too many.
            std::for_each(
                infos.rbegin(), infos.rend(), [&](const auto& info) { AddMessage(*this, *partner, info, true); });
        });
    }
    NetManager::RequestSyncRecentChatList();
}

void PlayerSocial::SavePrivateTalk() const
{
    // Without conversations nothing is written, and a file from before stays as it is.
    if (PrivateTalkInfoDic.Empty()) {
        return;
    }
    std::string text;
    for (const auto& [partner, infos] : PrivateTalkInfoDic) {
        text += ToText(partner);
        for (const auto& info : infos) {
            text += "&" + Write(*info);
        }
        text += "\n";
    }
    Files::Write(TalkPath(PlayerProfile::Instance().ID), text);
}
