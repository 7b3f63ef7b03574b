/*
 * Runs the update as a row of steps, driven by one call of Update per frame. ChangeToNext names a
 * step, EnterStep begins it and Ask sends its request; the reply reaches one of the On methods,
 * and from there ChangeToNext leads on or _asks has Ask called again in the same step. The way
 * goes from version to index, files and bulletin, with Store writing to the device before the
 * last. Meanwhile update_since_start counts down, and when it runs out the update is dropped and a
 * new login requested.
 */
#include "app/update/ResourceUpdateHelper.h"

#include "app/GameRoot.h"
#include "app/ILRSDKHandler.h"
#include "core/EventManager.h"
#include "core/events/App.h"
#include "core/events/Update.h"
#include "core/player/PlayerProfile.h"
#include "engine/host/Machine.h"
#include "engine/object/Clock.h"
#include "engine/storage/Cipher.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Variables.h"
#include "engine/web/WebRequest.h"
#include "net/NetManager.h"
#include "platform/QoDataAnalyticsManager.h"
#include "platform/QuilletSDKManager.h"
#include "services/DownloadAssetBundle.h"
#include "services/URLBuilder.h"
#include "services/URLRequest.h"
#include "settings/GameConfige.h"
#include "settings/GameDefines.h"
#include "settings/ServiceSettings.h"
#include "settings/VersionInfo.h"
#include "tables/PackagedTables.h"
#include "ui/framework/Overlays.h"
#include "util/LogManager.h"
#include "util/Messages.h"
#include "util/text/FixedText.h"
#include "util/text/Language.h"

namespace {

// seconds that an update may take
constexpr float kForAll = 30;
// Added to the time left whenever a step is entered, except for the file step, which gets kForFile
// per file instead. With three files an update has at most 30 + 3 * 1 + 3 * 5 = 48 seconds.
constexpr float kForStep = 1;
constexpr float kForFile = 5;

constexpr int kVersionRepeats = 10;
constexpr int kFound = 200;
constexpr const char* kLastVersion = "last_app_version";
constexpr const char* kShowBulletin = "SHOW_BULLETIN";

/// What the publisher is told on the way.
enum Mark : int { kStarted = 3, kCompared = 4, kDownloading = 5, kDownloaded = 6, kBulletinThere = 7 };

void MarkPoint(Mark mark) { QuilletSDKManager::getInstance().QUILLET_SDK_MARKPOINT(mark); }
void Count(std::string_view event) { QoDataAnalyticsManager::Instance().OnEvent(event); }

bool IsBundle(std::string_view name) { return name.starts_with("AssetsBundles/"); }
std::string PathOf(std::string_view file) { return Format("{0}/{1}", Files::DataRoot(), file); }
/// Where a name of the index lies below the data folder. Bundles are read from a folder of their own.
std::string PlaceOf(std::string_view name)
{
    return IsBundle(name) ? std::string(name) : GameRoot::FormatTablePath(name);
}
std::string IndexPath() { return PathOf(VersionInfo::kResourceServerAssetIdx); }
double Megabytes(int64_t bytes) { return static_cast<double>(bytes) / (1 << 20); }

void Report(std::string msg, float progress = 1, EventID event = EID_ResourceUpdate_ProgressMSG)
{
    auto report = MakePtr<ResourceUpdateInfoDisplay>();
    report->_msg = std::move(msg);
    report->_progress = progress;
    EventManager::Instance().SendEvent(event, report);
}

std::string Trouble(const WebRequest& reply) { return reply.Error().empty() ? ToText(reply.Status()) : reply.Error(); }

/// The index with what a table really is, so that the next update asks for it again.
std::string WithDigest(std::string index, std::string_view table, std::string_view digest)
{
    // The line break and the bar tie the name to a whole first cell, so hero isn't found in
    // superhero. The name must be in the index, as the search isn't checked; OnFile passes names
    // that GetAssetIDX took from this text. The line hero|aa|10|1 with the digest bb becomes
    // hero|bb|10|1.
    const std::string start = Format("\n{0}|", table);
    const size_t begin = index.find(start) + start.size();
    return index.replace(begin, index.find('|', begin) - begin, digest);
}

/// Only a developer's own choice goes before the file; this installation's setting stands in where it names none.
std::string ServerListAddress(const VersionFile& file)
{
    if (!GameDefines::IS_RELEASE_BUILD && !GameDefines::_gmset_gate_url.empty()) {
        return GameDefines::_gmset_gate_url;
    }
    return file.serverList.empty() ? Variables::GetText("ServerAddress") : file.serverList;
}

/// The channel's own bulletin takes the place of the general one whenever it comes, also after the update's end.
void LoadChannelBulletin()
{
    const Ref<WebRequest> request = WebRequest::Get(
        URLRequest::URLAntiCacheRandomizer(URLBuilder::URL_Bulletin(VersionInfo::kBulletinChannelName())));
    request->WhenDone([request] {
        if (request->Status() == kFound) {
            PlayerProfile::Instance().bulletinContent = request->Text();
        }
    });
}

}

// --- the steps

void ResourceUpdateHelper::StartUpdate()
{
    // Has to come first, since it destroys a former download tool and sets the time left to 0.
    Reset();
    MarkPoint(kStarted);
    _download_tool = Node::Make("Download Tool").Add<URLRequest>();
    update_since_start = kForAll;
    ChangeToNext(EBS_VerifyAppVersion);
}

void ResourceUpdateHelper::Reset()
{
    StopOnApp(this);
    if (_download_tool) {
        _download_tool->GetNode().Destroy();
    }
    // With both steps alike, no time left and no request pending, Update does nothing until a new
    // step is set.
    _step = _changeto = EBS_End;
    update_since_start = 0;
    _asks = false;
    _remote_asset_idx.clear();
    _file_to_update.clear();
    _file_to_update_idx = 0;
    _file_to_delete.clear();
}

void ResourceUpdateHelper::ChangeToNext(EBootstrapStep step)
{
    // Naming the step that already runs starts nothing, as Update compares the two; repeats go
    // through _asks.
    if (step == EBS_UpdateResource) {
        MarkPoint(kDownloading);
    }
    _changeto = step;
}

void ResourceUpdateHelper::Update()
{
    if (IsStuck()) {
        // As long as no index is on the device, RequestAssetIDX_Step2 judges the tables by their
        // files' own digests.
        Files::Remove(IndexPath());
        Reset();
        NetManager::RequestRelogin();
        LogManager::LogError("网络不好，重置表（在ResourceUpdateHelper.Update)");
        return;
    }
    if (_step != _changeto) {
        EnterStep();
    }
    // The flag is cleared before the call, so that a reply setting it while Ask still runs
    // wouldn't be lost.
    if (std::exchange(_asks, false)) {
        Ask();
    }
}

// Is true once, in the frame in which the time runs out. Dividing by the time scale keeps a faster
// game from using up the time sooner: at a rate of 2, a delta of 0.04 takes only 0.02.
bool ResourceUpdateHelper::IsStuck()
{
    if (update_since_start <= 0) {
        return false;
    }
    update_since_start -= Clock::Delta() / GameConfige::GameTimeScalRate;
    return update_since_start <= 0;
}

void ResourceUpdateHelper::EnterStep()
{
    _step = _changeto;
    verifyGameVersionTime = kVersionRepeats;
    // The file step got its time from RequestAssetIDX_Step2, and EBS_End has nothing to wait for.
    if (_step != EBS_UpdateResource && _step != EBS_End) {
        update_since_start += kForStep;
    }
    _asks = true;
}

// Without a tool no request goes out and no reply comes; the countdown in IsStuck then ends the
// update.
template <auto Method> void ResourceUpdateHelper::Fetch(std::string_view address)
{
    if (_download_tool) { // it goes with the scene
        _download_tool->RequestURL(address, URLRequest::URLHandle::Of<Method>(this));
    }
}

void ResourceUpdateHelper::Ask()
{
    switch (_step) {
    case EBS_VerifyAppVersion:
        GameDefines::_LeavePoint = 2;
        Report(Util::FixedText("游戏程序版本验证中... ..."));
        Fetch<&ResourceUpdateHelper::OnVersion>(URLBuilder::URL_VerifyGameVersion());
        break;
    case EBS_VerifyResVersion:
        GameDefines::_LeavePoint = 3;
        Report(GameDefines::APPLE_AUDIT ? Util::FixedText("获取最新公告... ...")
                                        : Util::FixedText("游戏资源版本验证中... ..."));
        Fetch<&ResourceUpdateHelper::OnIndex>(URLBuilder::URL_AssetIDX());
        break;
    case EBS_UpdateResource:
        GameDefines::_LeavePoint = 6;
        AskForFile();
        break;
    case EBS_Bulletin:
        DownloadAssetBundle::USE_ASSET_DATA |= hasBundles;
        GameDefines::_LeavePoint = 7;
        Report(Util::FixedText("资源整理中... ..."));
        Report(Util::FixedText("公告请求中... ..."));
        Fetch<&ResourceUpdateHelper::OnBulletin>(URLBuilder::URL_Bulletin(VersionInfo::kBulletinFileName));
        break;
    case EBS_End:
        break;
    }
}

// --- the program's version

void ResourceUpdateHelper::OnVersion(const WebRequest& reply)
{
    // A status of 200 isn't enough, since something else may have answered; the text must also
    // parse as a version file.
    if (const auto file = reply.Status() == kFound ? VersionFile::Parse(reply.Text()) : std::nullopt) {
        Apply(*file);
        return;
    }
    constexpr size_t kLogged = 200; // bytes of what came instead
    const std::string instead = reply.Status() == kFound ? "：" + reply.Text().substr(0, kLogged) : std::string();
    LogManager::LogError("可能http被劫持了{0}", instead);
    // The counter is compared before it drops, so its values from 10 to 1 each allow a repeat and
    // the eleventh failure ends the asking. No step follows then, and the countdown in Update ends
    // the update.
    if (verifyGameVersionTime-- > 0) {
        _asks = true;
    } else {
        LogManager::LogError("可能http被劫持了，重复请求次数>10次{0}", instead);
        Report(Util::FixedText("连接游戏服务器失败，请检查网络连接"));
    }
}

void ResourceUpdateHelper::Apply(const VersionFile& file)
{
    constexpr size_t kShortestAddress = 10;
    PlayerProfile& player = PlayerProfile::Instance();
    player.ShowUpdateClientButton = false;
    player.NewVersion = VersionInfo::NextVersionString = file.version;
    GameDefines::USE_PLATFORM_SDK = file.platformSdk.value_or(GameDefines::USE_PLATFORM_SDK);
    GameDefines::APPLE_AUDIT = ILRSDKHandler::APPLE_AUDIT = file.audit.value_or(GameDefines::APPLE_AUDIT);
    GameDefines::COMMENT_BUTTON_URL = VersionInfo::DownloadUrlNormal = file.downloadPage;
    // Reads APPLE_AUDIT only after the file's value has gone into it above. An address shorter
    // than 10 characters counts as none.
    GameDefines::COMMENT_BUTTON_SHOW = file.downloadPage.size() >= kShortestAddress && !GameDefines::APPLE_AUDIT;
    VersionInfo::GooglePlayDownloadUrl = file.googlePlayPage.value_or(VersionInfo::GooglePlayDownloadUrl);
    VersionInfo::APKCdnUrl = file.package.value_or(VersionInfo::APKCdnUrl);
    VersionInfo::ForceUpdateString = file.forceUpdateText.value_or(VersionInfo::ForceUpdateString);
    VersionInfo::AppleStoreDownloadUrl = file.appStorePage.value_or(VersionInfo::AppleStoreDownloadUrl);
    _bulleting_2 = file.notes;
    EventManager::Instance().SendEvent(EID_ResourceUpdate_UpdateInfo);
    GameDefines::_chooseserver_url = ServerListAddress(file);

    const std::string running = VersionInfo::GetGameVersion();
    // Any difference counts, also a lower number in the file. No next step is set, so no tables
    // are fetched for a program that is to be replaced.
    if (running != file.version) {
        OfferNewVersion(file);
        return;
    }
    // The running version is the default, so a first start with nothing stored keeps the index.
    // After a change from 1.0 to 1.1 the index goes before the new version is stored: if the
    // program ends in between, the next start removes it again.
    if (Preferences::GetString(kLastVersion, running) != running) {
        Files::Remove(IndexPath()); // the former version's tables
    }
    Preferences::SetString(kLastVersion, running);
    ChangeToNext(EBS_VerifyResVersion);
}

void ResourceUpdateHelper::OfferNewVersion(const VersionFile& file)
{
    constexpr int kGo = 2701;
    Count("UI_ForceUpgrade_Open_" + file.version);
    Preferences::SetInt(kShowBulletin, 1);
    if (file.forceUpdate && !GameDefines::IOS_APPSTORE_OR_GOOGLEPLAY) {
        Count("UI_Update_Open");
        StartOnApp(this, OfferPackage(file.version, VersionInfo::kForceUpdatePath()));
        return;
    }
    const bool googlePlay = GameDefines::IOS_APPSTORE_OR_GOOGLEPLAY
        && VersionInfo::CurChannel() == static_cast<int>(GameDefines::Channels::GooglePlay);
    const std::string page = googlePlay ? VersionInfo::GooglePlayDownloadUrl : file.downloadPage;
    const std::string text = Util::FixedText("游戏版本需要更新\n[FF0000][[FFFF00]当前版本: {0}[FF0000]][FFFFFF]\n"
                                             "[FF0000][[FFFF00]最新版本: {1}[FF0000]][FFFFFF]\n"
                                             "请到官方指定位置下载：\n{2}");
    // The button is pressed later, when the file may be gone, so the handler holds copies of the
    // version and the page.
    Util::ShowMessageYesNo(TipType::Okay, Format(text, VersionInfo::GetGameVersion(), file.version, page),
        Util::GetLanguageStr(kGo), [version = file.version, page] {
            Count("UI_ForceUpgrade_Agree_" + version);
            Machine::OpenAddress(page);
        });
    if (!googlePlay) {
        Report({});
    }
}

/// Asks how large the installation is, then lets the player decide.
Routine ResourceUpdateHelper::OfferPackage(std::string version, std::string address)
{
    // HEAD brings the headers without the package itself, and Content-Length tells its size. The
    // parameters are values because the routine goes on after its caller has returned, when
    // references could dangle.
    const Ref<WebRequest> request = WebRequest::Send({ .url = address, .method = "HEAD", .timeout = 5 });
    co_await Finished(request);
    const std::string text
        = Util::FixedText("资源需要更新（Ver.{0}），本次需要更新[FFFF00]{1:N2}MB[FFFFFF]（建议在WIFI环境下更新）");
    Report(Format(text, version, Megabytes(NumberOr<int64_t>(request->Header("Content-Length")))), 1,
        EID_ResourceUpdate_ApplyForceDownloadApk);
}

// --- the index

ResourceUpdateHelper::Index ResourceUpdateHelper::GetAssetIDX(std::string_view text)
{
    // A line holds name, digest, size and a fourth cell that isn't read: hero|AB12|2048|1 gives
    // hero the digest ab12 and 2048 bytes. Lines with another number of cells are passed over,
    // such as the empty rest after a last line break.
    constexpr size_t kCells = 4;
    Index index;
    const std::vector<std::string> lines = Text::Split(Text::Replace(text, "\r", ""), "\n");
    for (size_t i = 1; i < lines.size(); ++i) { // the first line is the index's version
        const std::vector<std::string> cells = Text::Split(lines[i], "|");
        if (cells.size() != kCells || index.Contains(cells[0])) {
            continue;
        }
        if (Files::Below(PathOf("Tables"), cells[0])) {
            index.Set(cells[0], { Text::ToLower(cells[1]), NumberOr<int64_t>(cells[2]) });
        } else {
            LogManager::LogError("The table index names a file outside its folder: {0}", cells[0]);
        }
    }
    return index;
}

void ResourceUpdateHelper::OnIndex(const WebRequest& reply)
{
    // A failed or empty index isn't asked for again; the step stays until the countdown ends the
    // update.
    const bool arrived = reply.Status() == kFound;
    if (!arrived || GetAssetIDX(reply.Text()).Empty()) { // all tables would be deleted
        Report(Format("Fetch AssetIDX Failed {0}", arrived ? "it names no table" : Trouble(reply)));
        return;
    }
    // Must be set before the tables are moved, since RequestAssetIDX_Step2 gives up when it is
    // empty. The raw text is kept because Store writes it to the device.
    _remote_asset_idx = reply.Text();
    if (!Files::Exists(IndexPath())) {
        LoginCover::Cover(true);
        LogManager::Log("move from resource to local");
    }
    GameRoot::MoveTableFromResource();
}

void ResourceUpdateHelper::RequestAssetIDX_Step2()
{
    // Comes before the check, so that the cover doesn't stay up when the update was given up.
    LoginCover::Cover(false);
    if (_changeto != EBS_VerifyResVersion || _remote_asset_idx.empty()) {
        return; // it was given up meanwhile
    }
    GameDefines::_LeavePoint = 4;
    const Index local = GetAssetIDX(Files::Read(IndexPath()).value_or(""));
    const Index remote = GetAssetIDX(_remote_asset_idx);
    MarkPoint(kCompared);
    GameDefines::_LeavePoint = 5;
    const auto lies = [](const std::string& name, const std::string& digest) { // though the index doesn't say so
        const auto bytes = Files::Read(PathOf(PlaceOf(name)));
        return bytes && Text::ToHex(Cipher::Md5(AsBytes(*bytes))) == digest;
    };
    for (const auto& [name, table] : remote) {
        hasBundles |= IsBundle(name);
        const bool isAstray = IsBundle(name) && !Files::Exists(PathOf(name)); // where older versions put it
        const std::string held = local.Get(name).digest;
        // Hashing the file is the last test, as it has to read it whole, and runs only where the
        // digests differ. If the local index says aa and the server bb, but the file already has
        // bb because an update wrote it and then failed before its index, it isn't loaded again.
        if (isAstray || (held != table.digest && !lies(name, table.digest))) {
            // With the held digest as refused, OnFile takes that same file at its first reply.
            // This matters after an update that took a file against the index and noted its real
            // digest.
            _file_to_update.push_back({ .name = name, .offered = table, .refused = held });
        }
    }
    for (const auto& [name, table] : local) {
        if (!remote.Contains(name)) {
            _file_to_delete.push_back(PlaceOf(name));
        }
    }
    if (!_file_to_update.empty()) {
        update_since_start += kForFile * static_cast<float>(_file_to_update.size());
        Preferences::SetInt(kShowBulletin, 1);
        EventManager::Instance().SendEvent(EID_ResourceUpdate_ShowResourceUpdate);
    }
    // Also taken with no file to load, as Store may still have tables to delete.
    ChangeToNext(EBS_UpdateResource);
}

// --- the tables

void ResourceUpdateHelper::AskForFile()
{
    // One file per call: OnFile moves the counter and sets _asks, which leads back here until the
    // list is through.
    if (_file_to_update_idx < _file_to_update.size()) {
        const File& file = _file_to_update[_file_to_update_idx];
        if (!GameDefines::APPLE_AUDIT) {
            const std::string text = Util::FixedText(
                "更新总进度： [FFFF00]{0} / {1}[FFFFFF]       当前文件大小：[FFFF00]{2:N2}MB[FFFFFF]");
            Report(Format(text, _file_to_update_idx, _file_to_update.size(), Megabytes(file.offered.size)), Progress());
        }
        Fetch<&ResourceUpdateHelper::OnFile>(URLBuilder::URL_RequestDownload(GameRoot::FormatTablePath(file.name)));
        return;
    }
    MarkPoint(kDownloaded);
    Store();
    ChangeToNext(EBS_Bulletin);
}

// Counts the file now loading as done: the first of four gives 0.25, the last 1. The list mustn't
// be empty, as its size is the divisor.
float ResourceUpdateHelper::Progress() const
{
    return static_cast<float>(_file_to_update_idx + 1) / static_cast<float>(_file_to_update.size());
}

void ResourceUpdateHelper::OnFile(const WebRequest& reply)
{
    File& file = _file_to_update[_file_to_update_idx];
    const bool arrived = reply.Status() == kFound;
    const std::string digest = arrived ? Text::ToHex(Cipher::Md5(reply.Data())) : std::string();
    const bool isOffered = arrived && digest == file.offered.digest;
    const bool isPage = reply.Text().starts_with('<'); // such as one on which a hotel's network asks to log in
    // Lets in a table about which the index is wrong. With aa offered, a first bb is refused and
    // noted; if the next reply is bb again, it is taken. A failed request in between notes an
    // empty digest, so the two must follow each other directly. Pages are left out because they
    // could come twice alike as well.
    if (arrived && !isOffered && !isPage && digest == file.refused) {
        Log::Warning("{0} has come twice as {1} and is taken, though the index says {2}", file.name, digest,
            file.offered.digest);
        _remote_asset_idx = WithDigest(_remote_asset_idx, file.name, digest);
    } else if (!isOffered) {
        file.refused = digest;
        Report(Format("Fetching Error: {0}, Error MSG: {1}", GameRoot::FormatTablePath(file.name),
                   arrived ? "wrong digest" : Trouble(reply)),
            Progress());
        // Nothing counts these repeats; only the time left ends them.
        _asks = true;
        return;
    }
    file.bytes = reply.Text();
    ++_file_to_update_idx;
    _asks = true;
}

/// The index comes last: until then the next update finds out what is still missing.
void ResourceUpdateHelper::Store()
{
    // A failed write ends the call before the index is touched. The next update knows the files
    // already written by their digests and loads only the rest.
    for (const File& file : std::exchange(_file_to_update, {})) {
        if (!Files::Write(PathOf(PlaceOf(file.name)), file.bytes)) {
            return;
        }
    }
    if (Files::Read(IndexPath()) == _remote_asset_idx || !Files::Write(IndexPath(), _remote_asset_idx)) {
        return;
    }
    // Deleted only after the new index is written, so that the index on the device doesn't name
    // tables already removed.
    for (const std::string& file : _file_to_delete) {
        Files::Remove(PathOf(file));
    }
    SealTables(InstalledTables(Files::DataRoot()));
}

// --- the bulletin

void ResourceUpdateHelper::OnBulletin(const WebRequest& reply)
{
    // Ends the watch whatever the reply was, so a missing bulletin doesn't send the player back to
    // the login.
    update_since_start = 0;
    EventManager& events = EventManager::Instance();
    events.SendEvent(EID_BulletinDisplayEnd);
    if (reply.Status() == kFound) {
        events.SendEvent(EID_ResourceUpdate_Finish);
        PlayerProfile::Instance().bulletinContent = _bulletin = reply.Text();
        MarkPoint(kBulletinThere);
        // Follows the general text, which would otherwise overwrite the channel's.
        LoadChannelBulletin();
    }
}
