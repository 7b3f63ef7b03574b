/*
 * Shows a post's picture from the cache, and has it fetched if it is lacking.
 */
#include "ui/widgets/SyncPictureItem.h"

#include "engine/widget/PictureWidget.h"
#include "features/social/PhotoCache.h"
#include "ui/widgets/InView.h"

void SyncPictureItem::InitData(std::string url)
{
    _url = std::move(url);
    GetNode().Get<PictureWidget>()->SetPicture(PhotoCache::Instance().Get(_url));
}

void SyncPictureItem::OnFrame()
{
    PictureWidget& widget = *GetNode().Get<PictureWidget>();
    // This is tried again each frame while the picture is empty, so one that arrives later still
    // appears.
    if (!_url.empty() && widget.Picture().empty() && IsInView(GetNode())) {
        PhotoCache::Instance().Fetch(_url);
        widget.SetPicture(PhotoCache::Instance().Get(_url));
    }
}
