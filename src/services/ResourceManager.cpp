/*
 * Builds paths to shipped content and into the writable data folder, and loads or stores what lies
 * there. Shipped roots come from one table, while the data folders hang below `Files::DataRoot()`.
 * Templates and sounds stay in shared caches, which are emptied together. Screenshots are numbered
 * files; reading them back puts the images into `Pictures`, and callers receive only their names.
 */
#include "services/ResourceManager.h"

#include "engine/render/Image.h"
#include "engine/render/Pictures.h"
#include "engine/storage/Files.h"
#include "util/LogManager.h"

#include <chrono>
#include <filesystem>

namespace {

constexpr int kScreenShots = 10;
constexpr std::string_view kSounds = "Sound/";
constexpr std::string_view kPlatform = "/ANDROID/";

struct Root {
    ResPath type;
    std::string_view path;
};
// `FormatPath` adds the name without a separator, so a folder needs its closing slash here: `Pet`
// with "a" gives "ResUI/Pet/a".
constexpr Root kRoots[] = {
    { ResPath::RootPath, "" },
    { ResPath::UIPath, "ResUI/" },
    { ResPath::MvPath, "ResMv/" },
    { ResPath::StageBTPath, "ResStageBT/" },
    { ResPath::DataPath, "Data/" },
    { ResPath::Camera, "Camera/" },
    { ResPath::Player, "Player/" },
    { ResPath::Blood, "Effect/Bloods/" },
    { ResPath::Particle, "Effect/" },
    { ResPath::Sound, kSounds },
    { ResPath::Pet, "ResUI/Pet/" },
    { ResPath::Finger, "ResUI/FingerRun" },
    { ResPath::LightUp, "ResUI/ItemLightUpPrefab" },
    { ResPath::Role, "Skelda/" },
};

DateTime TimeOf(const std::string& file)
{
    std::error_code error;
    const auto written = std::filesystem::last_write_time(file, error);
    // The file clock may count from another epoch than the system clock, so the time is converted
    // before it is taken as Unix seconds.
    const auto system = std::chrono::file_clock::to_sys(written);
    return DateTime::FromUnixSeconds(
        std::chrono::duration_cast<std::chrono::seconds>(system.time_since_epoch()).count());
}

}

std::string ResourceManager::GetPath(ResPath type) const
{
    for (const Root& root : kRoots) {
        if (root.type == type) {
            return std::string(root.path);
        }
    }
    // A kind without a row is logged and gives an empty root, so `FormatPath` then returns the
    // bare name.
    LogManager::LogError("没找到：{0}", type == ResPath::Null ? "NULL" : std::to_string(static_cast<int>(type)));
    return {};
}

std::string ResourceManager::GetPathInGame(InGamePath type) const
{
    switch (type) {
    case InGamePath::start:
        return {};
    case InGamePath::ScreenShot:
        return "/ScreenShot";
    case InGamePath::Video:
        return "/Video";
    case InGamePath::RemotePng:
        return "/PackTexture";
    }
    return {};
}

std::string ResourceManager::FormatPathInGame(InGamePath parent) const
{
    // The folder's name brings its own leading slash and has none at the end, so callers add one
    // before a file name.
    return Files::DataRoot() + GetPathInGame(parent);
}

std::string ResourceManager::StreamingAssetsPath() { return Files::DataRoot(); }
std::string ResourceManager::ResourcePath() { return Files::ContentRoot() + "/Resources"; }

std::string ResourceManager::FormatTablePath(std::string_view file_name) const
{
    return StreamingAssetsPath() + "/Tables/" + std::string(file_name);
}

std::string ResourceManager::FormatAssetsBundlePath(std::string_view file_name) const
{
    return Format("file://{0}/AssetsBundles/{1}{2}", StreamingAssetsPath(), kPlatform, file_name);
}

std::string ResourceManager::FormatAssetsAPK() const { return StreamingAssetsPath() + "/APKDownload/"; }

Ptr<AudioClip> ResourceManager::LoadSound(std::string_view path) const
{
    // The clip loader gets the path below the sound folder: "Sound/a" is loaded as "a". Any other
    // path gives no clip and no message.
    return path.starts_with(kSounds) ? AudioClip::Load(path.substr(kSounds.size())) : Ptr<AudioClip>();
}

void ResourceManager::ClearAllCaches()
{
    TemplateLibrary::Instance().Clear();
    AudioClip::ClearCache();
}

void ResourceManager::SaveScreenShot(const Image& tex, std::string_view fileName)
{
    constexpr int kQuality = 80;
    const auto path = Files::Below(FormatPathInGame(InGamePath::ScreenShot), std::string(fileName) + ".png");
    const std::vector<uint8_t> bytes = tex.ToJpeg(kQuality);
    // A name that yields no path and a failed write end in the same log line; the caller isn't
    // told.
    if (!path || !Files::Write(*path, { reinterpret_cast<const char*>(bytes.data()), bytes.size() })) {
        LogManager::LogError("The screenshot {0} can't be saved", fileName);
    }
}

void ResourceManager::ClearScreenShots()
{
    for (int number = 1; number < kScreenShots; ++number) {
        Files::Remove(Format("{0}/{1}.png", FormatPathInGame(InGamePath::ScreenShot), number));
    }
}

std::vector<ResourceManager::CapturedTexture> ResourceManager::GetAllScreenShots()
{
    std::vector<CapturedTexture> captured;
    for (int number = 0; number < kScreenShots; ++number) {
        const std::string file = Format("{0}/{1}.png", FormatPathInGame(InGamePath::ScreenShot), number);
        const std::optional<std::string> bytes = Files::Read(file);
        // Missing files and those that can't be decoded are passed over, so numbers may have gaps:
        // with files 0 and 3 the list holds "ScreenShot/0" and "ScreenShot/3".
        const std::optional<Image> image
            = bytes ? Image::Decode({ reinterpret_cast<const uint8_t*>(bytes->data()), bytes->size() }) : std::nullopt;
        if (image) {
            captured.push_back({ Format("ScreenShot/{0}", number), TimeOf(file) });
            Pictures::Instance().Put(captured.back().tex, *image);
        }
    }
    return captured;
}
