/*
 * Supplies pictures named by table rows from memory, from the device or from the server, in that
 * order. `Load` answers at once when it can; otherwise it starts a download, or stacks the request
 * while one runs, and `Update` takes up stacked requests and failed ones at their own intervals.
 * Whatever the source, bytes go through `AddCacheTexture`, which keeps the digest table and
 * `Pictures` in step. Rows that failed hold their waiting requests until a later download
 * succeeds.
 */
#include "services/pictures/TextureLoadManger.h"

#include "base/Log.h"
#include "base/Text.h"
#include "engine/object/Clock.h"
#include "engine/render/Image.h"
#include "engine/render/Pictures.h"
#include "engine/storage/Files.h"
#include "engine/storage/Zip.h"
#include "engine/web/WebRequest.h"
#include "services/MD5Utils.h"
#include "services/OutsideService.h"
#include "services/ResourceManager.h"
#include "services/URLBuilder.h"

#include <filesystem>

namespace {

constexpr float Inverval = 1, ErrorInverval = 10; // seconds
constexpr int ErrorCount = 5;
constexpr float kDownloadTimeout = 120;
// 32 MiB; it bounds the download as well as what is unpacked from it.
constexpr size_t kLargestArchive = 32 << 20;

std::string PictureName(const std::string& textureName) { return "remote-" + textureName; }

std::string PictureFolder() { return ResourceManager::Instance().FormatPathInGame(InGamePath::RemotePng); }

// Empty when the name gives no path within the folder. `Load` turns such rows away first, which is
// why later steps may dereference the result.
std::optional<std::string> PictureFile(const DataTextureMainAsset& row)
{
    return Files::Below(PictureFolder(), row.TextureName + ".png");
}

/// The archive's last file; nothing of it reaches the disk unchecked.
std::string UnpackFiles(const WebRequest& request)
{
    const auto entries
        = OutsideService::Succeeded(request) ? Zip::Read(request.Data(), { .bytes = kLargestArchive }) : std::nullopt;
    return entries && !entries->empty() ? std::string(AsText(entries->back().bytes)) : "";
}

}

void TextureLoadManger::Initiziate()
{
    // The names are taken from the cache, so the pictures have to go before it is cleared.
    for (const auto& [name, digest] : _textureCache) {
        Pictures::Instance().Remove(PictureName(name));
    }
    _textureCache.Clear();
    downloadHandlerStack.clear();
    errorDownloadHandlerQueue.Clear();
}

void TextureLoadManger::Load(const DataTextureMainAsset& MainAsset, Result result)
{
    DownLoadAssetData request { MainAsset, std::move(result) };
    if (!PictureFile(MainAsset)) {
        Log::Error("{0} is no name for a picture", MainAsset.TextureName);
    } else if (Deliver(request)) {
        return;
    } else if (HasDownloadFinished()) {
        _download = StartOnApp(this, Download(std::move(request), false));
    } else {
        downloadHandlerStack.push_back(std::move(request));
    }
}

void TextureLoadManger::UnLoad(const DataTextureMainAsset& MainAsset)
{
    if (_textureCache.Remove(MainAsset.TextureName)) {
        Pictures::Instance().Remove(PictureName(MainAsset.TextureName));
    }
}

/// From memory or from the device, if it is there.
bool TextureLoadManger::Deliver(const DownLoadAssetData& request)
{
    const DataTextureMainAsset& row = request.MainAsset;
    // A successful read from the device has filled the cache under the row's digest, so the second
    // `getTexture` below has a value.
    if (!getTexture(row) && !ReadLocalTexture(row)) {
        return false;
    }
    Guarded("Downloaded picture", [&] { request.finishedEvent(*getTexture(row)); });
    return true;
}

std::optional<std::string> TextureLoadManger::getTexture(const DataTextureMainAsset& row) const
{
    const auto digest = _textureCache.Find(row.TextureName);
    // A row whose digest has changed counts as not loaded, even if a picture of that name is in
    // memory.
    return digest && *digest == row.MD5 ? std::optional(PictureName(row.TextureName)) : std::nullopt;
}

bool TextureLoadManger::ReadLocalTexture(const DataTextureMainAsset& row)
{
    const std::optional<std::string> bytes = Files::Read(*PictureFile(row));
    return bytes && AddCacheTexture(row, *bytes);
}

bool TextureLoadManger::AddCacheTexture(const DataTextureMainAsset& row, std::string_view bytes)
{
    // The digest is checked before anything is decoded; the table may spell it in capitals.
    const bool genuine = MD5Utils::Encrypt(AsBytes(bytes)) == Text::ToLower(row.MD5);
    const std::optional<Image> picture = genuine ? Image::Decode(AsBytes(bytes)) : std::nullopt;
    if (picture) {
        Pictures::Instance().Put(PictureName(row.TextureName), *picture);
        _textureCache.Set(row.TextureName, row.MD5);
    }
    return picture.has_value();
}

// `request` is taken by value so that the routine owns it: `row` refers into it and must outlive
// the wait.
Routine TextureLoadManger::Download(DownLoadAssetData request, bool isRetry)
{
    const DataTextureMainAsset& row = request.MainAsset;
    const std::string url
        = Text::Contains(row.TextureUrl, "://") ? row.TextureUrl : URLBuilder::URL_RequestDownload(row.TextureUrl);
    const Ref<WebRequest> download
        = WebRequest::Send({ .url = url, .timeout = kDownloadTimeout, .maxSize = kLargestArchive });
    co_await Finished(download);
    const std::string bytes = UnpackFiles(*download);
    if (AddCacheTexture(row, bytes)) {
        // The unpacked picture is stored, not the archive, so `ReadLocalTexture` can check it
        // against the same digest.
        Files::Write(*PictureFile(row), bytes);
        Failure earlier = errorDownloadHandlerQueue.Get(row.Id);
        // The entry leaves the queue before anyone is told, since a listener may call `Load` again
        // and change the queue.
        errorDownloadHandlerQueue.Remove(row.Id);
        earlier.requests.push_back(request);
        std::ranges::for_each(earlier.requests, [this](const DownLoadAssetData& waiting) { Deliver(waiting); });
        co_return;
    }
    Log::Warning("图片资源下载失败 {0}", row.TextureName);
    // Only a first failure opens an entry, with five retries. A failed retry adds nothing, and an
    // entry with none left stays at 0, so the row gets no new ones until a download succeeds or
    // `Initiziate` clears the queue.
    if (!errorDownloadHandlerQueue.Contains(row.Id) && !isRetry) {
        errorDownloadHandlerQueue[row.Id].retriesLeft = ErrorCount;
    }
    if (const auto failure = errorDownloadHandlerQueue.Find(row.Id); failure && failure->retriesLeft > 0 && !isRetry) {
        failure->requests.push_back(request);
    }
}

void TextureLoadManger::RetryOne()
{
    for (auto& [id, failure] : errorDownloadHandlerQueue) {
        if (failure.retriesLeft > 0) {
            --failure.retriesLeft;
            // `back()` is valid because an entry receives its retries and its first request in the
            // same step. The routine isn't kept in `_download`, so a retry may run beside an
            // ordinary download.
            StartOnApp(this, Download({ failure.requests.back().MainAsset, nullptr }, true));
            return;
        }
    }
}

void TextureLoadManger::Update()
{
    const auto due = [](float& time, float interval) {
        time += Clock::UnscaledDelta();
        // The exchange is there to restart the timer; its comparison holds whenever the interval
        // has been reached. Time beyond the interval is dropped: 1.02 s starts again from 0.
        return time >= interval && std::exchange(time, 0.f) > 0;
    };
    // `due` has to come first: behind the other conditions its clock would stand still while they
    // fail.
    if (due(_time, Inverval) && !downloadHandlerStack.empty() && HasDownloadFinished()) {
        // The newest request goes first. It is taken off the stack before `Load`, which may push
        // onto it, and `Load` looks in memory again, so a second request for the same picture
        // needs no second download.
        const DownLoadAssetData request = std::move(downloadHandlerStack.back());
        downloadHandlerStack.pop_back();
        Load(request.MainAsset, request.finishedEvent);
    }
    if (due(_error_time, ErrorInverval)) {
        RetryOne();
    }
}

Dict<std::string, std::string> TextureLoadManger::LoadLocalTextureAsset()
{
    Dict<std::string, std::string> files;
    for (const std::string& file : Files::List(PictureFolder())) {
        const std::string bytes = Files::Read(Format("{0}/{1}", PictureFolder(), file)).value_or("");
        DataTextureMainAsset row;
        // "coin.png" gives the name "coin", matching how `PictureFile` builds the path.
        row.TextureName = std::filesystem::path(file).stem().string();
        row.MD5 = MD5Utils::Encrypt(AsBytes(bytes)); // `Load` compares it with the table's
        if (!file.ends_with(".meta") && AddCacheTexture(row, bytes)) {
            files.Set(row.TextureName, bytes);
        }
    }
    return files;
}

bool TextureLoadManger::CreateZip(std::string_view sourceFilePath, std::string_view destinationZipFilePath)
{
    namespace fs = std::filesystem;
    std::vector<Zip::Entry> entries;
    std::error_code error;
    // A failed step sets `error` and ends the walk, and the return below then reports failure
    // without writing an archive.
    for (fs::recursive_directory_iterator it(sourceFilePath, error), end; !error && it != end; it.increment(error)) {
        if (!it->is_regular_file(error)) {
            continue;
        }
        const std::optional<std::string> bytes = Files::Read(it->path().string());
        if (!bytes) {
            return false;
        }
        // Entries are named relative to the source folder, so the archive doesn't carry the
        // device's own path.
        entries.push_back({ it->path().lexically_relative(sourceFilePath).string(), { bytes->begin(), bytes->end() } });
    }
    return !error && Files::Write(destinationZipFilePath, AsText(Zip::Write(entries)));
}
