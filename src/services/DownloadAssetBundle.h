#pragma once

#include "base/Callback.h"
#include "core/Manager.h"

#include <string>
#include <vector>

/// Loads the pictures of a festival from the bundles that the update has stored on the device.
///
/// A bundle is a zip archive. The one named "ANDROID" holds "AssetBundleManifest", with a line for each bundle: its
/// name, then those it depends on, separated by spaces. The pictures are the entries below "Atlas_Festival/"; while
/// they are loaded they go before the game's own of the same name.
class DownloadAssetBundle : public SystemBasis<DownloadAssetBundle> {
public:
    static inline bool USE_ASSET_DATA = false; // the update has brought some

    /// `loaded` is called whatever is missing or broken, unless a newer load or `UnloadFestival` comes first.
    void StartDownLoadFestival(Callback<> loaded);
    void UnloadFestival();
    /// The names of the loaded pictures.
    const std::vector<std::string>& GetFestivalAtlas() const { return _atlas; }

private:
    std::vector<std::string> _atlas;
    int _load = 0; // the one that counts
};
