/*
 * Passes both festival calls to PENDING; the callback is dropped uncalled.
 */
#include "app/DownloadAssetBundle.h"

#include "core/Pending.h"

bool DownloadAssetBundle::StartDownLoadFestival(Callback<>) { return PENDING(); }
void DownloadAssetBundle::UnloadFestival() { PENDING(); }
