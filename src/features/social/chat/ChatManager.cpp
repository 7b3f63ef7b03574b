/*
 * Takes chat lines off the wire, files them by channel and drives the overlay that shows the
 * latest talk on certain screens. Receive reads a batch line by line, hands each line to the
 * ChatCache of its channel and then sends one EID_SyncChatMessages for the whole batch; ShowUnsent
 * and Clear send the same event. The caches are the shared state, and reading one through GetChats
 * also marks it as seen. Separately, Update compares the top screen with LastResID and makes,
 * shows or hides the overlay when the screen has changed.
 */
#include "features/social/ChatManager.h"

#include "core/events/Social.h"
#include "core/player/PlayerProfile.h"
#include "engine/storage/Preferences.h"
#include "features/UnLockType.h"
#include "features/guild/GVGManager.h"
#include "features/guild/club/MyGuild.h"
#include "features/modes/P2VEData.h"
#include "features/social/FriendVisitManager.h"
#include "features/social/chat/Chat.h"
#include "features/social/chat/ChatOverlay.h"
#include "net/NetReader.h"
#include "net/requests/ChatRequests.h"
#include "settings/GameDefines.h"
#include "tables/ClientConfigTables.h"
#include "tables/social/TalkTables.h"
#include "ui/framework/UIFactory.h"
#include "ui/widgets/FloatWord.h"
#include "util/Time.h"
#include "util/goods/Items.h"
#include "util/text/FixedText.h"

namespace {

constexpr const char* CHAT_PANEL_LOCKER = "ChatPanelLocker";

struct Location {
    EUIResID ResID;
    Vec2 Position; // of the notice button
};
constexpr Location kLocations[] = {
    { UIID_Main, { 160, 270 } },
    { UIID_Guild, { 167, 69 } },
    { UIID_CoopeationBoss, { 150, 60 } },
    { UIID_CoopeationRoom, { 179, 158 } },
    { UIID_GVGMode, { 160, 36 } },
    { UIID_GVGCity, { 160, 36 } },
    { UUID_WorldPvBoss, { 179, 158 } },
    { UIID_NewMode, { 160, -140 } },
};
constexpr Vec2 kPlaceOfGuest { 520, 96 }; // in a friend's yard, beside the list of friends

bool CityWarHasBegun()
{
    GVGManager& war = GVGManager::Instance();
    const DateTime now = Util::GetCurrentDateTime();
    // Of the two times the later one decides: with unlocking at 10:00 and the first match at
    // 12:00, the war begins at 12:00.
    return Util::IsUnlockFunction(UnLockType::GVG) && now >= war.GetUnlockTime() && now >= war.GetFirstMatchTime();
}

/// Nothing for a line that can't be read. What follows it can't be found then either.
Ptr<Chat> ReadLine(NetReader& reader)
{
    const int channel = reader.getShort();
    const int type = reader.getShort();
    Ptr<Chat> chat = Chat::Make(static_cast<EChatType>(type));
    bool whole = false;
    if (chat) {
        Guarded("Chat", [&] {
            chat->Channel = static_cast<EChatChannel>(channel);
            chat->Serialize(reader);
            // Set last, so a line counts only if Serialize came to its end and the reader reports
            // no trouble.
            whole = !reader.Broken() && !reader.EndedEarly();
        });
    }
    if (!whole) {
        Log::Error("Channel: {0}, Type: {1} Error", channel, type);
    }
    return whole ? chat : nullptr;
}

// Has to derive from ChatPlayer because _content is protected. ChatID stays 0, so
// ChatCache::Release doesn't set the line aside and it is gone once the channel is emptied.
struct UnsentLine final : ChatPlayer {
    UnsentLine(EChatChannel channel, std::string_view text)
    {
        constexpr int kFemale = 1;
        const PlayerProfile& player = PlayerProfile::Instance();
        Channel = channel;
        SendTime = Util::GetCurrentDateTime();
        BlockID = GameDefines::BlockId;
        RoleID = player.ID;
        RoleName = player.Name;
        AvatarFrameID = player.Headframe_ID();
        Gender = player.Sex != kFemale;
        _content = text;
    }
};

void TellOfLines(const ChatLines& lines)
{
    if (!lines.empty()) {
        auto param = MakePtr<ChatParam>();
        param->Chats = lines;
        EventManager::Instance().SendEvent(EID_SyncChatMessages, param);
    }
}

}

Maybe<ChatCache> ChatManager::CacheOf(EChatChannel channel)
{
    // A negative channel turns into a huge number here, so the one comparison below refuses it as
    // well as one past the end.
    const auto place = static_cast<size_t>(channel);
    return place < _caches.size() ? &_caches[place] : nullptr;
}

ChatLines ChatManager::Receive(NetReader& reader)
{
    ChatLines lines;
    for (int left = reader.getInt(); left > 0; --left) {
        const Ptr<Chat> chat = ReadLine(reader);
        if (!chat) {
            // The rest of the batch is dropped, but the lines already read are kept and told: if
            // the third of five fails, two arrive.
            break;
        }
        // A line whose channel has no cache has been read in full by now, so skipping it doesn't
        // disturb the next one.
        if (const Maybe<ChatCache> cache = CacheOf(chat->Channel)) {
            lines.push_back(cache->Add(chat));
        }
    }
    TellOfLines(lines);
    return lines;
}

void ChatManager::ShowUnsent(std::string_view text)
{
    if (const Maybe<ChatCache> cache = CacheOf(Channel)) {
        const Ptr<Chat> line = MakePtr<UnsentLine>(Channel, text);
        cache->Add(line);
        TellOfLines({ line });
    }
}

void ChatManager::Clear(EChatChannel channel)
{
    if (const Maybe<ChatCache> cache = CacheOf(channel)) {
        // Emptied before the event goes out, so that a listener who asks GetChats finds no old
        // lines.
        cache->Release();
        auto param = MakePtr<ChatParam>();
        param->ClearChannel = channel;
        EventManager::Instance().SendEvent(EID_SyncChatMessages, param);
    }
}

const ChatLines& ChatManager::GetChats(EChatChannel channel)
{
    // Static, because the caller gets a reference that must outlive the call.
    static const ChatLines kNone;
    const Maybe<ChatCache> cache = CacheOf(channel);
    if (!cache) {
        return kNone;
    }
    cache->RedPoint = false;
    return cache->Chats();
}

bool ChatManager::RedPoint(EChatChannel channel)
{
    const Maybe<ChatCache> cache = CacheOf(channel);
    // While the channel is locked the point is hidden, not cleared, so unseen lines still show it
    // once the channel opens.
    return cache && cache->RedPoint && CheckChannel(channel, false);
}

bool ChatManager::CheckChannel(EChatChannel channel, bool toast) const
{
    const auto config = TableChatConfig::Instance().GetData(static_cast<uint32_t>(channel));
    if (!config) {
        return false;
    }
    const TableUnlockLevel& functions = TableUnlockLevel::Instance();
    if (functions.IsUnLock(config->Unlock)) {
        // GVG needs the war to have begun besides its unlock, and this refusal comes without a
        // toast.
        return channel != EChatChannel::GVG || CityWarHasBegun();
    }
    if (const auto function = functions.GetData(static_cast<uint32_t>(config->Unlock)); function && toast) {
        FloatWord::text(Util::FixedText(function->unlock_des));
    }
    return false;
}

EChatChannel ChatManager::SharingChannel() const
{
    const bool ofTeam = Channel == EChatChannel::Team;
    const bool ofGuild = Channel == EChatChannel::Guild || Channel == EChatChannel::GuildBattle;
    const bool hasLeft = (ofTeam && !P2VEData::Instance().my2VERoomData) || (ofGuild && !MyGuild::Exists());
    return hasLeft ? EChatChannel::Local : Channel;
}

bool ChatManager::Locked() { return Preferences::GetInt(CHAT_PANEL_LOCKER, 0) == 1; }

void ChatManager::SetLocked(bool locked)
{
    if (locked != Locked()) {
        Preferences::SetInt(CHAT_PANEL_LOCKER, locked ? 1 : 0);
    }
}

// --- the overlay

void ChatManager::MakeUI()
{
    UI = *BuildLayout("UI_WorldTalk", UIFactory::Instance().root()).Add("UI_Chat").As<ChatOverlay>();
    std::vector<Ptr<Chat>> last;
    for (const ChatCache& cache : _caches) {
        if (!cache.Chats().empty()) {
            last.push_back(cache.Chats().back());
        }
    }
    // Oldest first, so the overlay is offered the newest line last: Guild at 10:02 goes before
    // World at 10:05.
    std::ranges::stable_sort(last, {}, [](const Ptr<Chat>& chat) { return chat->SendTime; });
    std::ranges::for_each(last, [this](const Ptr<Chat>& chat) { UI->OnReceiveNewChat(chat); });
}

void ChatManager::Update()
{
    const Maybe<UIBasicPanel> top = UIFactory::Instance().GetTopPanel();
    // Leaves before LastResID is touched, so the change of screen is still noticed by a later
    // call.
    if (top && UIFactory::WaitsForBlack(*top)) {
        return;
    }
    const EUIResID screen = top ? top->ResID() : UIID_Begin;
    if (std::exchange(LastResID, screen) == screen) {
        return;
    }
    const auto location = std::ranges::find(kLocations, screen, &Location::ResID);
    if (location != std::end(kLocations) && CheckChannel(EChatChannel::System, false)) {
        if (!UI) {
            MakeUI();
        }
        const bool isGuest = screen == UIID_Main && FriendVisitManager::isVisitingFriend;
        UI->Show(top->Depth(), isGuest ? kPlaceOfGuest : location->Position);
    } else if (UI) {
        UI->Hide();
    }
}

void ChatManager::OnPanelHide(EUIResID)
{
    if (UI) {
        UI->Close();
    }
}

void ChatManager::HideUI()
{
    // Makes the next Update on a listed screen count as a change, so the overlay is shown there
    // again even if the screen is the same.
    LastResID = UIID_Begin;
    if (UI) {
        UI->GetNode().Destroy();
    }
}

/// With what others keep of the player's talks and invitations.
void ChatManager::Release()
{
    HideUI();
    NetManager::ToDeleteChatList.clear();
    Util::CdDic.Clear();
    EventManager::Instance().SendEvent(EID_CloseWaitInvitePanel);
    EventManager::Instance().SendEvent(EID_CloseWaitOthersInvitePanel);
}
