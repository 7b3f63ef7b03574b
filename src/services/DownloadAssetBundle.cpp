#include "services/DownloadAssetBundle.h"

#include "base/Log.h"
#include "base/Text.h"
#include "engine/object/Background.h"
#include "engine/render/Image.h"
#include "engine/render/Pictures.h"
#include "engine/storage/Files.h"
#include "engine/storage/Zip.h"
#include "services/ResourceManager.h"

namespace {

constexpr std::string_view kFestivalBundle = "atlas/festival", kFestivalAtlas = "Atlas_Festival/";

using Atlas_Festival = Dict<std::string, Image>;

std::vector<Zip::Entry> ReadBundle(const std::string& folder, std::string_view name)
{
    const auto path = Files::Below(folder, name);
    const auto bytes = path ? Files::Read(*path) : std::nullopt;
    auto entries = bytes ? Zip::Read(AsBytes(*bytes)) : std::nullopt;
    if (!entries) {
        Log::Error("The bundle {0} can't be read", name);
        return {};
    }
    return std::move(*entries);
}

/// The festival's bundle after those that it depends on; none without a manifest.
std::vector<std::string> FestivalBundles(const std::string& folder)
{
    const std::vector<Zip::Entry> entries = ReadBundle(folder, "ANDROID");
    const auto manifest = std::ranges::find(entries, "AssetBundleManifest", &Zip::Entry::name);
    if (manifest == entries.end()) {
        return {};
    }
    std::vector<std::string> bundles;
    for (const std::string_view line : Text::SplitViews(AsText(manifest->bytes), '\n')) {
        const std::vector<std::string> names = Text::Split(Text::Trim(line), " ", true);
        if (!names.empty() && names[0] == kFestivalBundle) {
            bundles.assign(names.begin() + 1, names.end());
        }
    }
    bundles.emplace_back(kFestivalBundle);
    return bundles;
}

Atlas_Festival ReadFestival(const std::string& folder)
{
    Atlas_Festival atlas;
    for (const std::string& bundle : FestivalBundles(folder)) {
        for (const auto& [name, bytes] : ReadBundle(folder, bundle)) {
            if (auto picture = name.starts_with(kFestivalAtlas) ? Image::Decode(bytes) : std::nullopt) {
                const std::string file = name.substr(kFestivalAtlas.size());
                atlas.Set(file.substr(0, file.rfind('.')), std::move(*picture));
            }
        }
    }
    return atlas;
}

}

void DownloadAssetBundle::StartDownLoadFestival(Callback<> loaded)
{
    USE_ASSET_DATA = true;
    UnloadFestival();
    const std::string folder = Text::Replace(ResourceManager::Instance().FormatAssetsBundlePath(""), "file://", "");
    const auto atlas = std::make_shared<Atlas_Festival>();
    Background::Run([=] { *atlas = ReadFestival(folder); }, Callback<>(this, [this, atlas, loaded, load = _load] {
        if (load != _load) {
            return;
        }
        for (const auto& [name, picture] : *atlas) {
            Pictures::Instance().Put(name, picture);
            _atlas.push_back(name);
        }
        loaded();
    }));
}

void DownloadAssetBundle::UnloadFestival()
{
    ++_load;
    for (const std::string& name : std::exchange(_atlas, {})) {
        Pictures::Instance().Remove(name);
    }
}
