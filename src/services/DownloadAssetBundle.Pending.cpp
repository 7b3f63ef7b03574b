/*
 * Reports a festival as loaded at once, without loading any picture.
 */
#include "services/DownloadAssetBundle.h"

#include "core/Pending.h"

void DownloadAssetBundle::StartDownLoadFestival(Callback<> loaded)
{
    PENDING();
    loaded();
}
void DownloadAssetBundle::UnloadFestival() { PENDING(); }
