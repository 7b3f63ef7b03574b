/*
 * Looks up a table row by `ID` and has the texture loader pass the finished picture to the widget
 * on the same node. The fetch starts with each enabling and reads `ID` one frame later.
 */
#include "services/pictures/SyncDownloadTexture.h"

#include "base/Log.h"
#include "engine/widget/PictureWidget.h"
#include "services/pictures/TextureLoadManger.h"

SyncDownloadTexture& SyncDownloadTexture::ILAddComponent(Node& obj, int ID)
{
    SyncDownloadTexture& added = obj.GetOrAdd<SyncDownloadTexture>();
    added.ID = ID;
    return added;
}

Routine SyncDownloadTexture::Fetch()
{
    co_await NextFrame(); // code that adds the component names the row afterwards
    const auto row = TableTextureMainAsset::Instance().GetData(ID);
    const Maybe<PictureWidget> widget = GetNode().Get<PictureWidget>();
    if (!row) {
        Log::Error(" 没有改图片id {0}", ID);
    } else if (widget) {
        // A node without a picture widget is passed over silently.
        TextureLoadManger::Instance().Load(
            *row, TextureLoadManger::Result::Of<&PictureWidget::SetPicture>(widget.Get()));
    }
}
