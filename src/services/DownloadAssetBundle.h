#pragma once

#include "base/Callback.h"
#include "core/Manager.h"

/// Fetches the pictures of a festival while it runs.
class DownloadAssetBundle : public SystemBasis<DownloadAssetBundle> {
public:
    static inline bool USE_ASSET_DATA = false; // the update has brought some

    void StartDownLoadFestival(Callback<> loaded);
    void UnloadFestival();
};
