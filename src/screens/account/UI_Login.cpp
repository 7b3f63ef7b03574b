/*
 * Lets the player pick a server block and carries the choice over to the login form. The list
 * arrives as an event: UpdateServerList stores it, preselects the block of the last login or else
 * one drawn by weight, and fills the page. With the first list after opening it may also show the
 * notices or press start by itself. ClickStartGame checks terms, selection and block state, then
 * Enter writes the block's address and numbers to GameDefines and pushes the next panel.
 */
#include "screens/account/UI_Login.h"

#include "core/EventManager.h"
#include "core/events/Account.h"
#include "core/player/PlayerProfile.h"
#include "core/player/PlayerStages.h"
#include "engine/controls/Toggle.h"
#include "engine/input/ClickListener.h"
#include "engine/storage/Preferences.h"
#include "engine/widget/Grid.h"
#include "engine/widget/Sprite.h"
#include "features/home/Announcements.h"
#include "net/LoginKind.h"
#include "net/Net.h"
#include "net/NetManager.h"
#include "net/requests/LoginRequests.h"
#include "platform/QoDataAnalyticsManager.h"
#include "platform/QoNotificationManager.h"
#include "platform/QuilletSDKManager.h"
#include "protocol/account/RecentLogin.h"
#include "screens/account/ClearCache.h"
#include "screens/account/ResourceUpdateCabinet.h"
#include "screens/account/VersionLabel.h"
#include "screens/account/servers/ServerBlocks.h"
#include "screens/account/servers/ServerListPage.h"
#include "services/AudioManager.h"
#include "settings/GameDefines.h"
#include "settings/ServiceSettings.h"
#include "settings/VersionInfo.h"
#include "tables/HelpTables.h"
#include "ui/framework/UIFactory.h"
#include "ui/kit/Boxes.h"
#include "util/LogManager.h"
#include "util/Messages.h"
#include "util/text/FixedText.h"

using namespace ServerBlocks;

namespace {

constexpr const char* kAgreed = "user_privacy_agreed";
// A one-time mark, written by the account and settings screens before they lead back here.
// UpdateServerList reads and deletes it.
constexpr const char* kChangesServer = "relogin_changeserver";
constexpr const char* kNoTermsChannel = "12004486"; // asks for them itself

bool MayEnter(const BlockData& block) { return block.block_state == kSmooth || block.block_state == kBusy; }

}

// --- life

void UI_Login::Initialize()
{
    BindServices();
    BindTerms();
    Ui("server_list/BT_Close").Click([this] { CloseSelectServerPanel(); });
    Ui("main/BT_Start").Click([this] { ClickStartGame(); });
    Ui("main/cur_server").Click([this] { OpenServerList(); });
    Ui("AN_BOTTOM_LEFT/BT_OldPlayer").Click([this] { ClickOldPlayer(); });
    QoNotificationManager::Instance().RequestCancelAllNotification();
}

void UI_Login::BindServices()
{
    const bool publisher = !GameDefines::APPLE_AUDIT;
    Ui("AN_TOP_RIGHT/grid/BT_ServiceCenter").Show(publisher && GameDefines::QUILLET_SHOW_COSTOMERCENTER);
    Ui("AN_TOP_RIGHT/grid/BT_UserCenter").Show(publisher && GameDefines::QUILLET_SHOW_USERCENTER);
    Ui("AN_TOP_RIGHT/grid/BT_ServiceCenter").Click([] {
        QuilletSDKManager::getInstance().QUILLET_SDK_SHOWCOSTOMERCENTER();
    });
    Ui("AN_TOP_RIGHT/grid/BT_UserCenter").Click([] { QuilletSDKManager::getInstance().QUILLET_SDK_SHOWUSERCENTER(); });
    Ui("AN_TOP_RIGHT/grid/BT_Type").Click([this] { ClickChangeAutoLogin(); });
    Ui("AN_TOP_RIGHT/grid/BT_ClearCache").Click(OfferClearCache);
    Ui("AN_TOP_RIGHT/grid/BT_Notice").Click([] { ResourceUpdateCabinet::ShowNotices(); });
}

void UI_Login::BindTerms()
{
    // On this channel the consent is stored before the toggle is read below. With the toggle
    // hidden the player has no way to give it, and ClickStartGame asks for it.
    if (VersionInfo::QuilletCurChannelID == kNoTermsChannel) {
        Preferences::SetInt(kAgreed, 1);
        Ui("AN_BOTTOM/BT_Toggle").Hide();
    }
    Toggle& agreed = *Ui("AN_BOTTOM/BT_Toggle/Toggle").Get<Toggle>();
    agreed.SetOn(Preferences::GetInt(kAgreed) == 1, false);
    agreed.onChange.Set([](bool on) { Preferences::SetInt(kAgreed, on ? 1 : 0); });
    Ui("AN_BOTTOM/BT_Toggle/UserAgreements").Click([] { QuilletSDKManager::getInstance().QUILLET_SDK_SHOWPRIVACY(1); });
    Ui("AN_BOTTOM/BT_Toggle/UserPrivacy").Click([] { QuilletSDKManager::getInstance().QUILLET_SDK_SHOWPRIVACY(2); });
}

void UI_Login::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    Screen::OnPanelOpen(param);
    // Reset on opening as well as on closing, so the first list of a new visit may show the
    // notices or go on by itself again.
    _isShowedNotice = false;
    QuilletSDKManager::getInstance().QUILLET_SDK_MARKPOINT(9);
    Net::Instance().ResetGameServerSocket();
    NetManager::InitChooseServer();
    NetManager::InitCallBacks();
    PlayerStages::Instance().InitStageInfo();
    Listen<&UI_Login::UpdateServerList>(EID_UpdateServerList);
    AudioManager::Instance().PlayMainSceneBGM();
    ShowVersion();
}

void UI_Login::ShowVersion()
{
    Ui("AN_TOP_RIGHT/LB_Version").Text(VersionLabel());
    Ui("AN_BOTTOM/Labels").Show(!GameDefines::APPLE_AUDIT && !GameDefines::USE_PLATFORM_SDK);
    Ui("AN_TOP_LEFT/title_cn").Show(!GameDefines::USE_PLATFORM_SDK);
}

void UI_Login::OnPanelClose()
{
    Screen::OnPanelClose();
    _isShowedNotice = false;
}

void UI_Login::AddToRecentLogin(int block_logic_id_current, int login_state)
{
    RecentLogin::Add(block_logic_id_current, login_state);
}

// --- the list of servers

void UI_Login::UpdateServerList(Maybe<EventParam> param)
{
    // A parameter of another type ends here, with the old list and selection untouched.
    const Maybe<EventParamServerListUpdate> update = param.As<EventParamServerListUpdate>();
    if (!update) {
        return;
    }
    _servers = update->servers;
    // With no group selected ClickStartGame refuses to go on, until a new one has been found below
    // or clicked in the list.
    selected_server.reset();
    if (!getRecentBlock()) {
        getDefaultBlock();
    }
    Kit::PageOf<ServerListPage>(Ui(), "server_list").BuildSections(_servers, { this, [this](int id) {
                                                                                  ClickServer(id);
                                                                              } });
    RefreshMain();
    RefreshAutoLogin();
    Ui("AN_BOTTOM_LEFT/BT_OldPlayer").Show(GameDefines::SHOW_PELKO1_PLAYER_ENTER_BUTTON);
    // Read and deleted before the early return, so the mark counts for one list and can't hold
    // back a later start.
    const bool changesServer = Preferences::HasKey(kChangesServer);
    Preferences::DeleteKey(kChangesServer);
    // The first list gets past this line and sets the flag. Later lists on the same visit have
    // refreshed the page above and stop here, so a player who is reading or choosing isn't sent
    // on.
    if (std::exchange(_isShowedNotice, true)) {
        return;
    }
    const bool chooses = Ui("server_list").Shown();
    // CheckNotice stands first because it opens the notices as a side effect: they have to appear
    // even when another condition stops the start. The list counts as open also when
    // getRecentBlock has just shown it.
    if (!CheckNotice() && !changesServer && !chooses && Preferences::GetInt(kAgreed) == 1) {
        ClickStartGame();
    }
}

/// The block of the last login. When it is gone the player chooses anew.
bool UI_Login::getRecentBlock()
{
    const std::vector<RecentLoginBase> recent = RecentLogin::Read(_servers);
    if (recent.empty()) {
        return false;
    }
    if (const Maybe<const BlockData> block = getBlockById(_servers, recent.front().key)) {
        SelectBlock(*block);
        return true;
    }
    // Forgotten so that the next list doesn't run into the same missing block. The page opened
    // here stops the automatic start, although getDefaultBlock still preselects a block after the
    // false below.
    RecentLogin::Forget();
    ShowServerList();
    return false;
}

/// Groups and blocks with more weight are offered to more players.
void UI_Login::getDefaultBlock()
{
    // An index at or past the end means that nothing was picked. Both members are set together in
    // the innermost branch, so a group whose blocks yield no pick leaves selected_server empty.
    const size_t server = PickByWeight(_servers, &ServerData::sectionWeight);
    if (server >= _servers.size()) {
        return;
    }
    const std::vector<BlockData>& blocks = _servers[server].blocks;
    const size_t block = PickByWeight(blocks, &BlockData::block_weight);
    if (block < blocks.size()) {
        selected_server = _servers[server];
        selected_block = blocks[block];
    }
}

void UI_Login::SelectBlock(const BlockData& block)
{
    // Copies, not references: the selection has to outlive _servers, which the next list replaces.
    // The group is then found by the block's id, since the callers know just the block.
    selected_block = block;
    for (const ServerData& server : _servers) {
        if (std::ranges::count(server.blocks, block.id, &BlockData::id) > 0) {
            selected_server = server;
            return;
        }
    }
}

/// Opens the notices when there is one that everybody or this player still has to read.
bool UI_Login::CheckNotice()
{
    enum Kind : int { kOnce = 1, kAlways = 2 };
    if (GameDefines::APPLE_AUDIT) {
        return false;
    }
    for (const DataResourceUpdateNotice* notice :
        TableResourceUpdateNotice::Instance().GetNoticeList(DateTime::LocalNow())) {
        // Kind 2 counts at every check, kind 1 only as long as Util::IsRedNotcie says no for its
        // ID. The first hit ends the loop, so the page is opened once.
        if (notice->Type == kAlways || (notice->Type == kOnce && !Util::IsRedNotcie(static_cast<int>(notice->ID)))) {
            ResourceUpdateCabinet::ShowNotices();
            return true;
        }
    }
    return false;
}

// --- choosing a server

void UI_Login::ClickServer(int blockId)
{
    if (const Maybe<const BlockData> block = getBlockById(_servers, blockId)) {
        SelectBlock(*block);
        CloseSelectServerPanel();
        QoDataAnalyticsManager::Instance().OnEvent("LoginChooseServer");
    }
}

void UI_Login::OpenServerList()
{
    QoDataAnalyticsManager::Instance().OnEvent("LoginSwithZone");
    ShowServerList();
}

void UI_Login::ShowServerList()
{
    // Done on opening the list, so the login kind is cleared even if the player closes it without
    // choosing another server.
    LoginKind::Clear();
    Ui("main").Hide();
    Ui("server_list").Show();
}

void UI_Login::CloseSelectServerPanel()
{
    Ui("main").Show();
    Ui("server_list").Hide();
    RefreshMain();
}

// --- the way in

void UI_Login::RefreshMain()
{
    if (!selected_block) {
        return;
    }
    const View current = Ui("main/cur_server");
    current["LB_Name"].Text(Util::FixedText(selected_block->block_name));
    current["SP_StateColor"].Tint(getColorByState(selected_block->block_state));
    ShowOnly(Ui("main/cur_server/SP_StateColor"), selected_block->block_state);
}

void UI_Login::RefreshAutoLogin()
{
    Ui("AN_TOP_RIGHT/grid/BT_Type").Show(Preferences::HasKey(LoginKind::kKey));
    ShowOnly(Ui("AN_TOP_RIGHT/grid/BT_Type/FR_LastLoginType"), Preferences::GetInt(LoginKind::kKey));
    // Comes last, because the lines above may have hidden BT_Type or brought it back.
    Ui("AN_TOP_RIGHT/grid").Get<Grid>()->Reposition();
}

void UI_Login::ClickChangeAutoLogin()
{
    // Cleared before the start, because the account screen looks at the stored kind as soon as it
    // opens and would log in by it again.
    LoginKind::Clear();
    ClickStartGame();
}

void UI_Login::ClickStartGame()
{
    constexpr int kAgreeFirst = 530415;
    if (Preferences::GetInt(kAgreed) == 0) {
        Kit::Tell(Kit::Words(kAgreeFirst));
        return;
    }
    GameDefines::_LeavePoint = 10;
    // Either may be missing: before the first list has come, or when no block could be picked from
    // it. Both cases are told to the player with the same words.
    if (!selected_block || !selected_server) {
        constexpr int kNoNetwork = 20142;
        Kit::Tell(Kit::Words(kNoNetwork));
        return;
    }
    if (!MayEnter(*selected_block)) {
        // The text belongs to the group, so all blocks of a group share it.
        Kit::Tell(Util::FixedText(selected_server->maintain_str));
        return;
    }
    PlayerProfile& player = PlayerProfile::Instance();
    player.curSectionName = selected_server->name;
    player.curServerName = selected_block->block_name;
    Enter(*selected_block, selected_server->id);
}

void UI_Login::Enter(const BlockData& block, int section)
{
    Net::Instance().ResetGameServerSocket();
    // Everything about the block is written before InitNetSetting and before the panel opens: the
    // account screen puts BlockId at the end of account names and sends it with a guest login.
    // block_id and id are separate fields of a block; recent and clicked blocks are looked up by
    // id.
    GameDefines::_gameserver_url = block.ip;
    GameDefines::BlockId = block.block_id;
    GameDefines::BlockId_logic = block.id;
    GameDefines::SectionId = section;
    NetManager::InitNetSetting();
    UIFactory::Instance().PushGamePanel(UIID_Register);
}

/// Players of the former game have a block of their own.
void UI_Login::ClickOldPlayer()
{
    QoDataAnalyticsManager::Instance().OnEvent("LoginOldPlayer");
    GameDefines::_LeavePoint = 10;
    // Wants the group with id 1 and in it the block with block_id 1. If either is missing, before
    // the first list for example, just a log line follows.
    const auto server = std::ranges::find(_servers, 1, &ServerData::id);
    if (server != _servers.end()) {
        const auto block = std::ranges::find(server->blocks, 1, &BlockData::block_id);
        if (block != server->blocks.end()) {
            LoginKind::Clear();
            Enter(*block, block->section_id);
            return;
        }
    }
    LogManager::Log("老玩家区尚未准备好");
}
