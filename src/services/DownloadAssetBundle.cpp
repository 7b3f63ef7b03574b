/*
 * Reads festival pictures out of stored zip archives in the background and then adds them to the
 * game's pictures. The background part works on a dictionary of its own and touches no member; the
 * callback moves the result into `Pictures` and notes the names in `_atlas`. `UnloadFestival`
 * needs those names to take the same pictures out again. The counter `_load` tells the callback
 * whether its result is still wanted.
 */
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

// A bundle that can't be read counts as an empty one, so the remaining bundles still load.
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

std::optional<std::string> DownloadAssetBundleManifest(const std::string& folder)
{
    const std::vector<Zip::Entry> entries = ReadBundle(folder, "ANDROID");
    const auto manifest = std::ranges::find(entries, "AssetBundleManifest", &Zip::Entry::name);
    return manifest == entries.end() ? std::nullopt : std::optional(std::string(AsText(manifest->bytes)));
}

/// Its pictures take the place of those of the same name.
void LoadAssetByName(const std::string& folder, std::string_view fileName, Atlas_Festival& atlas)
{
    for (const auto& [name, bytes] : ReadBundle(folder, fileName)) {
        if (auto picture = name.starts_with(kFestivalAtlas) ? Image::Decode(bytes) : std::nullopt) {
            // "Atlas_Festival/red.lamp.png" becomes "red.lamp": only the last extension goes. A
            // name without a dot stays whole.
            const std::string file = name.substr(kFestivalAtlas.size());
            atlas.Set(file.substr(0, file.rfind('.')), std::move(*picture));
        }
    }
}

void LoadDependenceAsset(
    const std::string& folder, std::string_view fileName, std::string_view manifest, Atlas_Festival& atlas)
{
    std::vector<std::string> needed;
    for (const std::string_view line : Text::SplitViews(manifest, '\n')) {
        const std::vector<std::string> names = Text::Split(Text::Trim(line), " ", true);
        // Only the name from the manifest is lowered, so `fileName` has to be lower case already.
        // If several lines match, the last one counts.
        if (!names.empty() && Text::ToLower(names[0]) == fileName) {
            needed.assign(names.begin() + 1, names.end());
        }
    }
    Log::Info("依赖资源的数目：{0}", needed.size());
    for (const std::string& bundle : needed) {
        LoadAssetByName(folder, bundle, atlas);
    }
}

Atlas_Festival ReadFestival(const std::string& folder)
{
    Atlas_Festival atlas;
    if (const std::optional<std::string> manifest = DownloadAssetBundleManifest(folder)) {
        // The dependencies go first, so that the festival's own pictures win where names are
        // equal.
        LoadDependenceAsset(folder, kFestivalBundle, *manifest, atlas);
        LoadAssetByName(folder, kFestivalBundle, atlas);
    }
    return atlas;
}

}

void DownloadAssetBundle::StartDownLoadFestival(Callback<> loaded)
{
    USE_ASSET_DATA = true;
    // Has to come before the callback below copies `_load`, because it raises the counter. It also
    // clears away the pictures of the load before.
    UnloadFestival();
    const std::string folder = Text::Replace(ResourceManager::Instance().FormatAssetsBundlePath(""), "file://", "");
    const auto atlas = std::make_shared<Atlas_Festival>();
    Background::Run([=] { *atlas = ReadFestival(folder); }, Callback<>(this, [this, atlas, loaded, load = _load] {
        // If this load began as number 4 and `UnloadFestival` has since made it 5, the result is
        // dropped.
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
