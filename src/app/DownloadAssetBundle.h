#pragma once

#include "base/Callback.h"
#include "core/Manager.h"

/// Fetches the pictures of a festival while it runs.
class DownloadAssetBundle : public SystemBasis<DownloadAssetBundle> {
public:
    bool StartDownLoadFestival(Callback<> loaded); // false: there is none
    void UnloadFestival();
};
