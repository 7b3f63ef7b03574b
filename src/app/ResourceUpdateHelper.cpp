/*
 * Brings the tables on the device in line with the server before the login. `Run` awaits four
 * steps in turn: version, index, tables and bulletin; a step has to set `_goesOn` or the chain
 * ends with it. Meanwhile `Update` counts `_seconds` down, and when they are used up it drops the
 * local index and asks for a new login. `Compare` fills the two lists that `LoadTables` and
 * `Store` then work off.
 */
#include "app/ResourceUpdateHelper.h"

#include "app/GameConfige.h"
#include "app/GameDefines.h"
#include "app/ILRSDKHandler.h"
#include "app/ServiceSettings.h"
#include "app/URLBuilder.h"
#include "app/VersionInfo.h"
#include "base/Log.h"
#include "core/EventManager.h"
#include "core/PlayerData.h"
#include "engine/host/Machine.h"
#include "engine/object/Background.h"
#include "engine/object/Clock.h"
#include "engine/storage/Cipher.h"
#include "engine/storage/Files.h"
#include "engine/storage/Preferences.h"
#include "engine/storage/Variables.h"
#include "engine/web/WebRequest.h"
#include "net/NetManager.h"
#include "platform/QoDataAnalyticsManager.h"
#include "tables/PackagedTables.h"
#include "util/Language.h"
#include "util/LogManager.h"
#include "util/Messages.h"

namespace {

// Only the starting budget: `Run` adds a second for each step and `Compare` five for each table to
// load. With 12 such tables, 30 + 1 + 1 + 60 + 1 = 93 seconds have been granted when the tables'
// step begins, less the time already spent.
constexpr float kStuck = 30; // seconds without an end
constexpr float kPause = 1; // before something that failed is asked for again
constexpr int kFound = 200;

Ref<WebRequest> Fetch(std::string_view address) { return WebRequest::Get(URLBuilder::URLAntiCacheRandomizer(address)); }

std::string PathOf(std::string_view file) { return Format("{0}/{1}", Files::DataRoot(), file); }
std::string IndexPath() { return PathOf(VersionInfo::kResourceServerAssetIdx); }
// The same relative path serves on the server and below the data folder: "Hero" gives
// Tables/Hero.zip.
std::string TablePath(std::string_view name) { return Format("Tables/{0}.zip", name); }
float Megabytes(size_t bytes) { return static_cast<float>(bytes) / (1 << 20); }

void MarkPoint(int leavePoint, int sdkPoint)
{
    GameDefines::_LeavePoint = leavePoint;
    ILRSDKHandler::QUILLET_SDK_MARKPOINT(sdkPoint);
}

/// Tables of this version of the program, where the device has none or older ones.
void InstallOwnTables()
{
    TableCacheConfig config;
    config.BasePath = Files::DataRoot();
    config.UseLocalTable = GameDefines::USE_LOCAL_TABLE;
    // The default in `config` stays where the variable isn't set.
    config.Shift = Variables::GetInt("table_shift", config.Shift);
    InstallPackagedTables(config);
}

/// The channel's own bulletin takes the place of the general one, whenever it comes.
void LoadChannelBulletin()
{
    const Ref<WebRequest> request = Fetch(URLBuilder::URL_Bulletin(VersionInfo::kBulletinChannelName()));
    // The callback holds the request itself, since this function returns long before the answer.
    // Any status but 200 leaves the general bulletin in place.
    request->WhenDone([request] {
        if (request->Status() == kFound) {
            PlayerData::Instance().bulletinContent = request->Text();
        }
    });
}

}

void ResourceUpdateHelper::StartUpdate()
{
    // Ends a run that may still be going and empties its lists; otherwise `Compare` would add to
    // the old entries.
    Reset();
    ILRSDKHandler::QUILLET_SDK_MARKPOINT(3);
    _seconds = kStuck;
    StartOnApp(this, Run());
}

void ResourceUpdateHelper::Reset()
{
    // Comes before the lists are cleared, because a running step may hold a reference into them.
    // The bulletin texts are kept: their getters are read after the update too.
    StopOnApp(this);
    _seconds = 0;
    _remote_asset_idx.clear();
    _file_to_update.clear();
    _file_to_delete.clear();
}

void ResourceUpdateHelper::Update()
{
    if (!Running()) {
        return;
    }
    // Divided by the game's rate so that a faster game doesn't use up the budget sooner: at a rate
    // of 2, a delta of 0.04 takes off 0.02.
    _seconds -= Clock::Delta() / GameConfige::GameTimeScalRate;
    // Running a few lines up and not any more here: this is the one frame in which the time ran
    // out, so the login is asked for once.
    if (!Running()) {
        LogManager::LogError("网络不好，重置表（在ResourceUpdateHelper.Update)");
        // Without the file, none of its digests can make the next `Compare` pass over a table.
        Files::Remove(IndexPath());
        Reset();
        NetManager::Instance().RequestRelogin();
    }
}

void ResourceUpdateHelper::Report(std::string msg, float progress)
{
    auto report = MakePtr<ResourceUpdateInfoDisplay>();
    report->_msg = std::move(msg);
    report->_progress = progress;
    EventManager::Instance().SendEvent(EID_ResourceUpdate_ProgressMSG, report);
}

/// A step that doesn't let the next one follow leaves the rest to the player, or to the time that runs out.
Routine ResourceUpdateHelper::Run()
{
    static constexpr Routine (ResourceUpdateHelper::*kSteps[])() = { &ResourceUpdateHelper::VerifyVersion,
        &ResourceUpdateHelper::LoadIndex, &ResourceUpdateHelper::LoadTables, &ResourceUpdateHelper::LoadBulletin };
    for (const auto step : kSteps) {
        // Cleared before each step, so one that fails or returns early stops the chain without
        // doing anything for it. The last step never sets it, as nothing follows.
        _goesOn = false;
        _seconds += 1;
        const RoutineHandle running = StartOnApp(this, (this->*step)());
        co_await Ended(running);
        if (!_goesOn) {
            co_return;
        }
    }
}

// --- the program's version

Routine ResourceUpdateHelper::VerifyVersion()
{
    // Each failed try is followed by a pause of a second, so eleven of them take at least 11 of
    // the 31 seconds granted by then.
    constexpr int kTries = 11;
    GameDefines::_LeavePoint = 2;
    Report("游戏程序版本验证中... ...");
    for (int i = 0; i < kTries; ++i) {
        const Ref<WebRequest> request = Fetch(URLBuilder::URL_VerifyGameVersion());
        co_await Finished(request);
        // An answer with status 200 that can't be parsed counts as a failure too and is asked for
        // again.
        const auto file = request->Status() == kFound ? VersionFile::Parse(request->Text()) : std::nullopt;
        if (file) {
            Apply(*file);
            co_return;
        }
        LogManager::LogError("可能http被劫持了");
        co_await UnscaledSeconds(kPause);
    }
    // `_goesOn` is still false here, so no further step starts and the countdown in `Update`
    // brings the new login.
    LogManager::LogError("可能http被劫持了，重复请求次数>10次");
}

void ResourceUpdateHelper::Apply(const VersionFile& file)
{
    PlayerData& player = PlayerData::Instance();
    player.ShowUpdateClientButton = false;
    player.NewVersion = VersionInfo::NextVersionString = file.version;
    // This value and the audit flag may be absent from the file; then the present setting stays.
    GameDefines::USE_PLATFORM_SDK = file.platformSdk.value_or(GameDefines::USE_PLATFORM_SDK);
    GameDefines::APPLE_AUDIT = ILRSDKHandler::APPLE_AUDIT = file.audit.value_or(GameDefines::APPLE_AUDIT);
    GameDefines::COMMENT_BUTTON_URL = VersionInfo::DownloadUrlNormal = file.downloadPage;
    // Reads the audit flag, so it has to come after the line that sets it.
    GameDefines::COMMENT_BUTTON_SHOW = file.downloadPage.size() > 9 && !GameDefines::APPLE_AUDIT;
    VersionInfo::GooglePlayDownloadUrl = file.googlePlayPage;
    VersionInfo::APKCdnUrl = file.package;
    VersionInfo::ForceUpdateString = file.forceUpdateText;
    VersionInfo::AppleStoreDownloadUrl = file.appStorePage;
    const bool redirected = !GameDefines::IS_RELEASE_BUILD && !GameDefines::_gmset_gate_url.empty();
    const std::string named = Variables::GetText("ServerAddress");
    // First choice is the gate address, which counts only outside a release build; then the
    // variable `ServerAddress`; then the list from the file.
    GameDefines::_chooseserver_url = redirected ? GameDefines::_gmset_gate_url
        : named.empty()                         ? file.serverList
                                                : named;
    _bulleting_2 = file.notes;
    // Sent before the versions are compared, so the notes are announced even when a new version
    // ends the update here.
    EventManager::Instance().SendEvent(EID_ResourceUpdate_UpdateInfo);

    const std::string running = VersionInfo::GetGameVersion();
    // Any difference counts, a lower version on the server as much as a higher one. The return
    // leaves `_goesOn` false.
    if (running != file.version) {
        OfferNewVersion(file);
        return;
    }
    // With nothing stored the running version is its own default, so a first start removes
    // nothing. With 1.2 stored and 1.3 running, the index goes.
    if (Preferences::GetString("last_app_version", running) != running) {
        Files::Remove(IndexPath()); // the former version's tables
    }
    Preferences::SetString("last_app_version", running);
    _goesOn = true;
}

void ResourceUpdateHelper::OfferNewVersion(const VersionFile& file)
{
    constexpr int kGo = 2701;
    QoDataAnalyticsManager::Instance().OnEvent("UI_ForceUpgrade_Open_" + file.version);
    Preferences::SetInt("SHOW_BULLETIN", 1);
    if (file.forceUpdate && !GameDefines::IOS_APPSTORE_OR_GOOGLEPLAY) {
        QoDataAnalyticsManager::Instance().OnEvent("UI_Update_Open");
        // The routine takes both texts by value because it goes on after `file` is gone.
        StartOnApp(this, OfferPackage(file.version, file.package));
        return;
    }
    const bool googlePlay = GameDefines::IOS_APPSTORE_OR_GOOGLEPLAY
        && VersionInfo::CurChannel() == static_cast<int>(GameDefines::Channels::GooglePlay);
    // Needs the store flag and the channel together; everyone else gets `downloadPage`. It is a
    // copy, as the button's callback runs when `file` may no longer exist.
    const std::string page = googlePlay ? file.googlePlayPage : file.downloadPage;
    Util::ShowMessageYesNo(TipType::Okay,
        Format("游戏版本需要更新\n[FF0000][[FFFF00]当前版本: {0}[FF0000]][FFFFFF]\n[FF0000][[FFFF00]最新版本: "
               "{1}[FF0000]][FFFFFF]\n请到官方指定位置下载：\n{2}",
            VersionInfo::GetGameVersion(), file.version, page),
        Util::GetLanguageStr(kGo), [version = file.version, page] {
            QoDataAnalyticsManager::Instance().OnEvent("UI_ForceUpgrade_Agree_" + version);
            Machine::OpenAddress(page);
        });
}

/// Asks how large the installation is, then lets the player decide.
Routine ResourceUpdateHelper::OfferPackage(std::string version, std::string address)
{
    // HEAD brings the headers without the package itself, and the size is among them.
    const Ref<WebRequest> request = WebRequest::Send({ .url = address, .method = "HEAD", .timeout = 5 });
    co_await Finished(request);
    const auto size = NumberOr<int64_t>(request->Header("Content-Length"));
    auto offer = MakePtr<ResourceUpdateInfoDisplay>();
    offer->_msg = Format("资源需要更新（Ver.{0}），本次需要更新[FFFF00]{1:N2}MB[FFFFFF]（建议在WIFI环境下更新）",
        version, Megabytes(static_cast<size_t>(size)));
    EventManager::Instance().SendEvent(EID_ResourceUpdate_ApplyForceDownloadApk, offer);
}

// --- the index

ResourceUpdateHelper::Index ResourceUpdateHelper::GetAssetIDX(std::string_view text)
{
    constexpr size_t kCells = 4;
    Index index;
    // A line has four cells, of which the first two are used: "Hero|AB12|x|y" gives Hero → ab12.
    // Lines with another number of cells, such as an empty last one, are passed over.
    for (const std::string& line : Text::Split(Text::Replace(text, "\r", ""), "\n")) {
        const std::vector<std::string> cells = Text::Split(line, "|");
        if (cells.size() != kCells || index.Contains(cells[0])) {
            continue;
        }
        // The names become paths that `Store` writes and deletes. "../../x" would turn into
        // Tables/../../x.zip, which lies above the data folder.
        if (cells[0].empty() || !Files::Below(Files::DataRoot(), TablePath(cells[0]))) {
            Log::Error("The table index names a file outside its folder: {0}", cells[0]);
        } else {
            // Lower case, so that digests written either way compare equal, here and with the one
            // computed in `LoadTables`.
            index.Set(cells[0], Text::ToLower(cells[1]));
        }
    }
    return index;
}

Routine ResourceUpdateHelper::LoadIndex()
{
    GameDefines::_LeavePoint = 3;
    Report(GameDefines::APPLE_AUDIT ? "获取最新公告... ..." : "游戏资源版本验证中... ...");
    const Ref<WebRequest> request = Fetch(URLBuilder::URL_AssetIDX());
    co_await Finished(request);
    // Not tried again here: the player sees the message and the countdown does the rest.
    if (request->Status() != kFound) {
        Report(Format("Fetch AssetIDX Failed {0}", request->Error()));
        co_return;
    }
    _remote_asset_idx = request->Text();
    GameDefines::_LeavePoint = 4;
    // Shared with the callback, which may still come after `Reset` has stopped this routine and
    // its locals are gone.
    const Ptr<bool> installed = MakePtr<bool>(false);
    Background::Run(InstallOwnTables, [installed] { *installed = true; });
    // `Compare` reads the index in the folder the installation works on, so it must not start
    // earlier.
    while (!*installed) {
        co_await NextFrame();
    }
    Compare();
    _goesOn = true;
}

void ResourceUpdateHelper::Compare()
{
    // A missing index reads as an empty one; then every remote table is loaded and none is
    // deleted.
    const Index local = GetAssetIDX(Files::Read(IndexPath()).value_or(""));
    const Index remote = GetAssetIDX(_remote_asset_idx);
    MarkPoint(5, 4);
    // With a:1, b:2, d:5 here and a:1, b:3, c:4 on the server, b and c are to be loaded and d is
    // to be deleted.
    for (const auto& [name, digest] : remote) {
        if (local.Get(name) != digest) {
            _file_to_update.push_back({ TablePath(name), digest });
        }
    }
    for (const auto& [name, digest] : local) {
        if (!remote.Contains(name)) {
            _file_to_delete.push_back(TablePath(name));
        }
    }
    if (!_file_to_update.empty()) {
        constexpr float kForEach = 5;
        _seconds += kForEach * static_cast<float>(_file_to_update.size());
        Preferences::SetInt("SHOW_BULLETIN", 1);
        EventManager::Instance().SendEvent(EID_ResourceUpdate_ShowResourceUpdate);
    }
}

// --- the tables

Routine ResourceUpdateHelper::LoadTables()
{
    MarkPoint(6, 5);
    const size_t count = _file_to_update.size();
    // `i` moves on only after a whole file, so a failed one is asked for again without a limit of
    // its own; the countdown sets the limit. With no file to load the loop is skipped, but `Store`
    // still writes the index and deletes what was dropped.
    for (size_t i = 0; i < count;) {
        // Stays valid across the waits, because the list doesn't change while this loop runs.
        File& file = _file_to_update[i];
        const float progress = static_cast<float>(i + 1) / static_cast<float>(count);
        const Ref<WebRequest> request = Fetch(URLBuilder::URL_RequestDownload(file.path));
        co_await Finished(request);
        const bool isWhole = request->Status() == kFound && Text::ToHex(Cipher::Md5(request->Data())) == file.digest;
        if (!isWhole) {
            const std::string why = request->Status() == kFound ? "wrong digest" : request->Error();
            Report(Format("Fetching Error: {0}, Error MSG: {1}", file.path, why), progress);
            co_await UnscaledSeconds(kPause);
            continue;
        }
        // Kept in memory until `Store`, so a broken download leaves the files on the device alone.
        file.bytes.assign(request->Data().begin(), request->Data().end());
        if (!GameDefines::APPLE_AUDIT) {
            Report(Format("更新总进度： [FFFF00]{0} / {1}[FFFFFF]       当前文件大小：[FFFF00]{2:N2}MB[FFFFFF]", i,
                       count, Megabytes(file.bytes.size())),
                progress);
        }
        ++i;
    }
    ILRSDKHandler::QUILLET_SDK_MARKPOINT(6);
    Store();
    _goesOn = true;
}

/// The index comes last: until then the next update finds out what is still missing.
void ResourceUpdateHelper::Store()
{
    for (const File& file : _file_to_update) {
        // A failed write returns with the old index in place. Its digests still differ from the
        // server's, so the next update loads these tables again.
        if (!Files::Write(PathOf(file.path), AsText(file.bytes))) {
            LogManager::LogError("{0} can't be stored", file.path);
            return;
        }
    }
    // Deletes only once the new index is stored; otherwise the old one would name tables that are
    // gone.
    if (Files::Write(IndexPath(), _remote_asset_idx)) {
        for (const std::string& file : _file_to_delete) {
            Files::Remove(PathOf(file));
        }
    }
    // Lets go of the loaded bytes as well.
    _file_to_update.clear();
}

// --- the bulletin

Routine ResourceUpdateHelper::LoadBulletin()
{
    GameDefines::_LeavePoint = 7;
    Report("资源整理中... ...");
    Report("公告请求中... ...");
    const Ref<WebRequest> request = Fetch(URLBuilder::URL_Bulletin(VersionInfo::kBulletinFileName));
    co_await Finished(request);
    // The update counts as ended whether the bulletin came or not, so `Update` can't ask for a new
    // login any more. Set before the events, whose receivers then find `Running()` false.
    _seconds = 0;
    EventManager& events = EventManager::Instance();
    events.SendEvent(EID_BulletinDisplayEnd);
    if (request->Status() == kFound) {
        events.SendEvent(EID_ResourceUpdate_Finish);
        PlayerData::Instance().bulletinContent = _bulletin = request->Text();
        ILRSDKHandler::QUILLET_SDK_MARKPOINT(7);
        // Started after the general text is in place; the other way round, that text could
        // overwrite the channel's.
        LoadChannelBulletin();
    }
}
