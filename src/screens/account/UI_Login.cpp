#include "screens/account/UI_Login.h"

#include "core/EventManager.h"
#include "core/player/PlayerData.h"
#include "engine/controls/ScrollView.h"
#include "engine/controls/Toggle.h"
#include "engine/input/ClickListener.h"
#include "engine/storage/Preferences.h"
#include "engine/widget/Sprite.h"
#include "net/Net.h"
#include "net/NetManager.h"
#include "platform/QoDataAnalyticsManager.h"
#include "platform/QoNotificationManager.h"
#include "platform/QuilletSDKManager.h"
#include "screens/account/LoginKind.h"
#include "screens/account/RecentLogin.h"
#include "screens/account/ResourceUpdateCabinet.h"
#include "screens/account/VersionLabel.h"
#include "services/AudioManager.h"
#include "settings/GameDefines.h"
#include "settings/ServiceSettings.h"
#include "settings/VersionInfo.h"
#include "tables/HelpTables.h"
#include "ui/framework/UIFactory.h"
#include "ui/framework/UIHelp.h"
#include "util/LogManager.h"
#include "util/Messages.h"
#include "util/Random.h"
#include "util/RedPoints.h"
#include "util/text/Language.h"

namespace {

constexpr const char* kAgreed = "user_privacy_agreed";
constexpr const char* kChangesServer = "relogin_changeserver";
constexpr const char* kRecommended = "recomand";
constexpr const char* kNoTermsChannel = "12004486"; // asks for them itself

enum BlockState : int { kSmooth = 1, kBusy = 2, kClosed = 3 };

Color getColorByState(int state)
{
    switch (state) {
    case kSmooth:
        return Color::Hex(0x12B88A);
    case kBusy:
        return { 1, 0, 0 };
    case kClosed:
        return Color::Hex(0xA94CFB);
    default:
        return { 0.5f, 0.5f, 0.5f };
    }
}

/// The place of an element that is drawn by its share of all weights; the first while nothing weighs anything.
template <class T, class Weight> size_t PickByWeight(const std::vector<T>& list, Weight T::*weight)
{
    double sum = 0;
    for (const T& each : list) {
        sum += each.*weight;
    }
    const int drawn = Util::RandomRange(static_cast<int>(sum));
    double reached = 0;
    for (size_t i = 0; i < list.size(); ++i) {
        reached += list[i].*weight;
        if (reached > drawn) {
            return i;
        }
    }
    return 0;
}

/// Of children that are named by numbers.
void ShowOnly(Node& parent, int number)
{
    UIHelp::SetAllChildActive(parent, false);
    if (const Maybe<Node> child = parent.Find(ToText(number))) {
        child->SetActive(true);
    }
}

bool MayEnter(const BlockData& block) { return block.block_state == kSmooth || block.block_state == kBusy; }

}

// --- life

void UI_Login::Initialize()
{
    From("");
    BindServices();
    BindTerms();
    Click("server_list/BT_Close", [this] { CloseSelectServerPanel(); });
    Click("main/BT_Start", [this] { ClickStartGame(); });
    Click("main/cur_server", [this] { OpenServerList(); });
    Click("AN_BOTTOM_LEFT/BT_OldPlayer", [this] { ClickOldPlayer(); });
    QoNotificationManager::Instance().RequestCancelAllNotification();
}

void UI_Login::BindServices()
{
    const bool publisher = !GameDefines::APPLE_AUDIT;
    Child("AN_TOP_RIGHT/grid/BT_ServiceCenter").SetActive(publisher && GameDefines::QUILLET_SHOW_COSTOMERCENTER);
    Child("AN_TOP_RIGHT/grid/BT_UserCenter").SetActive(publisher && GameDefines::QUILLET_SHOW_USERCENTER);
    Click("AN_TOP_RIGHT/grid/BT_ServiceCenter",
        [] { QuilletSDKManager::getInstance().QUILLET_SDK_SHOWCOSTOMERCENTER(); });
    Click("AN_TOP_RIGHT/grid/BT_UserCenter", [] { QuilletSDKManager::getInstance().QUILLET_SDK_SHOWUSERCENTER(); });
    Click("AN_TOP_RIGHT/grid/BT_Type", [this] { ClickChangeAutoLogin(); });
    Click("AN_TOP_RIGHT/grid/BT_ClearCache", OfferClearCache);
    Click("AN_TOP_RIGHT/grid/BT_Notice", [] { ResourceUpdateCabinet::ShowNotices(); });
}

void UI_Login::BindTerms()
{
    if (VersionInfo::QuilletCurChannelID == kNoTermsChannel) {
        Preferences::SetInt(kAgreed, 1);
        Child("AN_BOTTOM/BT_Toggle").SetActive(false);
    }
    Toggle& agreed = Get<Toggle>("AN_BOTTOM/BT_Toggle/Toggle");
    agreed.SetOn(Preferences::GetInt(kAgreed) == 1, false);
    agreed.onChange.Set([](bool on) { Preferences::SetInt(kAgreed, on ? 1 : 0); });
    Click("AN_BOTTOM/BT_Toggle/UserAgreements", [] { QuilletSDKManager::getInstance().QUILLET_SDK_SHOWPRIVACY(1); });
    Click("AN_BOTTOM/BT_Toggle/UserPrivacy", [] { QuilletSDKManager::getInstance().QUILLET_SDK_SHOWPRIVACY(2); });
}

void UI_Login::OnPanelOpen(Maybe<UIPanelOpenParamter> param)
{
    UIBasicPanel::OnPanelOpen(param);
    _isShowedNotice = false;
    QuilletSDKManager::getInstance().QUILLET_SDK_MARKPOINT(9);
    Net::Instance().ResetGameServerSocket();
    NetManager::Instance().InitChooseServer();
    NetManager::Instance().InitCallBacks();
    PlayerData::Instance().InitStageInfo();
    Listen<&UI_Login::UpdateServerList>(EID_UpdateServerList);
    AudioManager::Instance().PlayMainSceneBGM();
    ShowVersion();
}

void UI_Login::ShowVersion()
{
    UIHelp::UpdateLabelText(GetNode(), "AN_TOP_RIGHT/LB_Version", VersionLabel());
    Child("AN_BOTTOM/Labels").SetActive(!GameDefines::APPLE_AUDIT && !GameDefines::USE_PLATFORM_SDK);
    Child("AN_TOP_LEFT/title_cn").SetActive(!GameDefines::USE_PLATFORM_SDK);
}

void UI_Login::OnPanelClose()
{
    UIBasicPanel::OnPanelClose();
    _isShowedNotice = false;
}

void UI_Login::AddToRecentLogin(int block_logic_id_current, int login_state)
{
    RecentLogin::Add(block_logic_id_current, login_state);
}

// --- the list of servers

void UI_Login::UpdateServerList(Maybe<EventParam> param)
{
    const Maybe<EventParamServerListUpdate> update = param.As<EventParamServerListUpdate>();
    if (!update) {
        return;
    }
    _servers = update->servers;
    selected_server.reset();
    if (!getRecentBlock()) {
        getDefaultBlock();
    }
    BuildSections();
    RefreshMain();
    RefreshAutoLogin();
    Child("AN_BOTTOM_LEFT/BT_OldPlayer").SetActive(GameDefines::SHOW_PELKO1_PLAYER_ENTER_BUTTON);
    const bool changesServer = Preferences::HasKey(kChangesServer);
    Preferences::DeleteKey(kChangesServer);
    if (std::exchange(_isShowedNotice, true)) {
        return;
    }
    if (!CheckNotice() && !changesServer && Preferences::GetInt(kAgreed) == 1) {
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
    if (const Maybe<const BlockData> block = getBlockById(recent.front().key)) {
        SelectBlock(*block);
        return true;
    }
    RecentLogin::Forget();
    ShowServerList();
    return false;
}

/// Groups and blocks with more weight are offered to more players.
void UI_Login::getDefaultBlock()
{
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

Maybe<const BlockData> UI_Login::getBlockById(int id) const
{
    for (const ServerData& server : _servers) {
        const auto block = std::ranges::find(server.blocks, id, &BlockData::id);
        if (block != server.blocks.end()) {
            return *block;
        }
    }
    return nullptr;
}

void UI_Login::SelectBlock(const BlockData& block)
{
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
        if (notice->Type == kAlways || (notice->Type == kOnce && !Util::IsRedNotcie(static_cast<int>(notice->ID)))) {
            ResourceUpdateCabinet::ShowNotices();
            return true;
        }
    }
    return false;
}

// --- choosing a server

void UI_Login::BuildSections()
{
    constexpr int kBest = 20472;
    constexpr float kHeight = 70;
    Node& grid = Child("server_list/FR_List/grid");
    UIHelp::SetAllChildActive(grid, false);
    const auto show = [&](size_t place, std::string_view name, std::string_view label) {
        Node& button = UIHelp::GridItem(grid, static_cast<int>(place), Child("prefab_section"));
        button.SetName(name);
        button.SetPosition({ 0, -kHeight * static_cast<float>(place) });
        button.SetActive(true);
        UIHelp::UpdateLabelText(button, "LB_Name", label);
        ClickListener::On(button).onClick.Set(Callback<Node&>::Of<&UI_Login::ClickSection>(this));
    };
    show(0, kRecommended, Util::GetLanguageStr(kBest));
    for (size_t i = 0; i < _servers.size(); ++i) {
        show(i + 1, ToText(_servers[i].id), _servers[i].name);
    }
    ClickSection(*grid.Child(0));
    Get<ScrollView>("server_list/FR_List").ResetPosition();
}

void UI_Login::ClickSection(Node& button)
{
    constexpr int kRecommendedTitle = 20470, kAllTitle = 20471, kHint = 5203;
    constexpr std::string_view kPioneers = "先锋体验区";
    const Ref<ScrollView> scroll = Get<ScrollView>("server_list/FR_Server");
    SeletedSprite(button, _refSprite);
    curOffsetY = 0;
    const bool recommended = button.Name() == kRecommended;
    Child("server_list/FR_Server/grid/FR_Recent").SetActive(recommended);
    if (recommended) {
        UpdateRecent();
        UpdateServer(Recommended());
    } else {
        const auto server
            = std::ranges::find_if(_servers, [&](const ServerData& each) { return ToText(each.id) == button.Name(); });
        UpdateServer(server != _servers.end() ? server->blocks : std::vector<BlockData>());
    }
    UIHelp::UpdateLabelText(GetNode(), "server_list/FR_Server/grid/FR_Common/SP_TitleBg/LB_Title",
        Util::GetLanguageStr(recommended ? kRecommendedTitle : kAllTitle));
    UIHelp::UpdateLabelText(GetNode(), "server_list/FR_Bg/LB_Tip",
        UIHelp::GetLabelText(button, "LB_Name") == kPioneers ? "先锋体验区数据与首个安卓大区互通"
                                                             : Util::GetLanguageStr(kHint));
    scroll->ResetPosition();
}

/// The block with the most weight of each group, in an order that is drawn anew each time.
std::vector<BlockData> UI_Login::Recommended() const
{
    std::vector<BlockData> best;
    for (const ServerData& server : _servers) {
        const auto heaviest = std::ranges::max_element(server.blocks, {}, &BlockData::block_weight);
        if (heaviest != server.blocks.end() && heaviest->section_weight > 0) {
            best.push_back(*heaviest);
        }
    }
    return sortRecommandBySectionWeight(std::move(best));
}

std::vector<BlockData> UI_Login::sortRecommandBySectionWeight(std::vector<BlockData> best)
{
    std::vector<BlockData> ordered;
    while (!best.empty()) {
        const size_t next = PickByWeight(best, &BlockData::section_weight);
        ordered.push_back(best[next]);
        best.erase(best.begin() + static_cast<ptrdiff_t>(next));
    }
    return ordered;
}

void UI_Login::UpdateServer(const std::vector<BlockData>& blocks)
{
    constexpr float kGap = 50;
    Child("server_list/FR_Server/grid/FR_Common").SetPosition({ 0, curOffsetY < 0 ? curOffsetY - kGap : 0 });
    Node& parent = Child("server_list/FR_Server/grid/FR_Common/common_parent");
    UIHelp::SetAllChildActive(parent, false);
    for (size_t i = 0; i < blocks.size(); ++i) {
        FillBlock(UIHelp::GridItem(parent, static_cast<int>(i), Child("prefab_block")), static_cast<int>(i), blocks[i]);
    }
}

void UI_Login::UpdateRecent()
{
    constexpr float kEntryHeight = 100;
    Node& parent = Child("server_list/FR_Server/grid/FR_Recent/recent_parent");
    UIHelp::SetAllChildActive(parent, false);
    const std::vector<RecentLoginBase> recent = RecentLogin::Read(_servers);
    for (size_t i = 0; i < recent.size(); ++i) {
        const Maybe<const BlockData> block = getBlockById(recent[i].key);
        if (!block) {
            continue;
        }
        Node& entry = UIHelp::GridItem(parent, static_cast<int>(i), Child("prefab_block"));
        FillBlock(entry, static_cast<int>(i), *block);
        curOffsetY = entry.Position().y;
        ShowOnly(*entry.Find("FR_LastLoginType"), recent[i].login_platform_id);
    }
    Child("server_list/FR_Server/grid/FR_Recent/LB_None").SetActive(recent.empty());
    curOffsetY -= kEntryHeight;
}

void UI_Login::FillBlock(Node& entry, int place, const BlockData& block)
{
    constexpr Vec2 kStep { 335, -100 };
    constexpr float kRim = 112;
    const Vec2 cell { static_cast<float>(place % 2), static_cast<float>(place / 2) };
    entry.SetName(Format("{0},{1},{2}", block.ip, block.block_id, block.id));
    entry.SetPosition(cell * kStep);
    entry.SetActive(true);
    UIHelp::UpdateLabelText(entry, "LB_Name", block.block_name);
    UIHelp::UpdateSpriteColor(entry, "SP_StateColor", getColorByState(block.block_state));
    UIHelp::UpdateLabelText(entry, "LB_IP", block.ip);
    UIHelp::SetActive(entry, "LB_New", block.isNew > 0);
    if (const Maybe<Sprite> area = UIHelp::GetComponent<Sprite>(entry.Parent()->Parent(), "SP_AreaColor")) {
        area->SetHeight(kRim - cell.y * kStep.y);
    }
    ClickListener::On(entry).onClick.Set(Callback<Node&>(this, [this, id = block.id] { ClickServer(id); }));
}

void UI_Login::ClickServer(int blockId)
{
    if (const Maybe<const BlockData> block = getBlockById(blockId)) {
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
    LoginKind::Clear();
    Child("main").SetActive(false);
    Child("server_list").SetActive(true);
}

void UI_Login::CloseSelectServerPanel()
{
    Child("main").SetActive(true);
    Child("server_list").SetActive(false);
    RefreshMain();
}

// --- the way in

void UI_Login::RefreshMain()
{
    if (!selected_block) {
        return;
    }
    const Maybe<Node> current = UIHelp::GetChild(GetNode(), "main/cur_server");
    UIHelp::UpdateLabelText(current, "LB_Name", selected_block->block_name);
    UIHelp::UpdateSpriteColor(current, "SP_StateColor", getColorByState(selected_block->block_state));
    ShowOnly(Child("main/cur_server/SP_StateColor"), selected_block->block_state);
}

void UI_Login::RefreshAutoLogin()
{
    Child("AN_TOP_RIGHT/grid/BT_Type").SetActive(Preferences::HasKey(LoginKind::kKey));
    ShowOnly(Child("AN_TOP_RIGHT/grid/BT_Type/FR_LastLoginType"), Preferences::GetInt(LoginKind::kKey));
    Get<Grid>("AN_TOP_RIGHT/grid").Reposition();
}

void UI_Login::ClickChangeAutoLogin()
{
    LoginKind::Clear();
    ClickStartGame();
}

void UI_Login::ClickStartGame()
{
    constexpr int kAgreeFirst = 530415;
    if (Preferences::GetInt(kAgreed) == 0) {
        Util::ShowMessageYesNo(TipType::Okay, Util::GetLanguageStr(kAgreeFirst));
        return;
    }
    GameDefines::_LeavePoint = 10;
    if (!selected_block || !selected_server) {
        constexpr int kNoNetwork = 20142;
        Util::ShowMessageYesNo(TipType::Okay, Util::GetLanguageStr(kNoNetwork));
        return;
    }
    if (!MayEnter(*selected_block)) {
        Util::ShowMessageYesNo(TipType::Okay, selected_server->maintain_str);
        return;
    }
    PlayerData& player = PlayerData::Instance();
    player.curSectionName = selected_server->name;
    player.curServerName = selected_block->block_name;
    Enter(*selected_block, selected_server->id);
}

void UI_Login::Enter(const BlockData& block, int section)
{
    Net::Instance().ResetGameServerSocket();
    GameDefines::_gameserver_url = block.ip;
    GameDefines::BlockId = block.block_id;
    GameDefines::BlockId_logic = block.id;
    GameDefines::SectionId = section;
    NetManager::Instance().InitNetSetting();
    UIFactory::Instance().PushGamePanel(UIID_Register);
}

/// Players of the former game have a block of their own.
void UI_Login::ClickOldPlayer()
{
    QoDataAnalyticsManager::Instance().OnEvent("LoginOldPlayer");
    GameDefines::_LeavePoint = 10;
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
