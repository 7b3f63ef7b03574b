#include "ui/widgets/SyncPictureItem.h"

#include "base/DateTime.h"
#include "core/EventManager.h"
#include "engine/render/Image.h"
#include "engine/render/Pictures.h"
#include "engine/widget/PictureWidget.h"
#include "features/social/MomentRecords.h"
#include "features/social/PhotoCache.h"
#include "services/MainUtil.h"
#include "ui/widgets/InView.h"

void SyncPictureItem::OnCreate()
{
    EventManager::Instance().RegisterEvent(EID_SecondTicking, EventCallBack::Of<&SyncPictureItem::UpdateTicking>(this));
}

void SyncPictureItem::InitData(DFSItemCtrl& itemCtrl, int index, std::string child_path)
{
    Clear();
    _itemCtrl = itemCtrl;
    _index = index;
    _childPath = std::move(child_path);
}

void SyncPictureItem::Clear()
{
    _requested = false;
    _childPath.clear();
}

void SyncPictureItem::UpdateTicking()
{
    const Ptr<DFSItemData> item = _itemCtrl ? _itemCtrl->Data : nullptr;
    if (!item) {
        return;
    }
    if (std::exchange(lastId, item->Index) != item->Index) {
        _requested = false;
    }
    const std::optional<std::string> url = !_requested && IsInView(GetNode()) ? AddressIn(*item) : std::nullopt;
    if (!url) {
        return;
    }
    _requested = true;
    if (const std::string known = PhotoCache::Instance().Get(*url); !known.empty()) {
        Show(known);
    } else if (GetNode().Active() && !url->empty()) {
        SyncPhotos(*url);
    }
}

std::optional<std::string> SyncPictureItem::AddressIn(const DFSItemData& item) const
{
    if (const auto* reply = dynamic_cast<const QuicklyData*>(&item)) {
        return reply->PictureIcon;
    }
    const auto* post = dynamic_cast<const CricleOfFriendData*>(&item);
    const auto place = static_cast<size_t>(_index);
    return post && place < post->GetPictures().size() ? std::optional(post->GetPictures()[place]) : std::nullopt;
}

/// The time in the address gets it past every cache on the way. The cell may be gone, or show another item, by the time
/// the picture comes.
void SyncPictureItem::SyncPhotos(const std::string& url)
{
    const auto arrived = [cell = Ref<SyncPictureItem>(this), url, item = lastId](const Image& picture) {
        constexpr int kSide = 256;
        PhotoCache::Instance().Add(url, picture);
        if (cell && cell->lastId == item) {
            const std::string name = "small-" + PhotoCache::Instance().Get(url);
            Pictures::Instance().Put(name, picture.Scaled(kSide, kSide));
            cell->Show(name);
        }
    };
    MainUtil::SendWebReuqest(Format("{0}?{1}", url, DateTime::LocalNow().Ticks()), arrived, nullptr);
}

void SyncPictureItem::Show(std::string_view picture)
{
    const Maybe<Node> child = _childPath.empty() ? nullptr : GetNode().Find(_childPath);
    if (const Maybe<PictureWidget> widget = child ? child->Get<PictureWidget>() : nullptr) {
        widget->SetPicture(picture);
    }
}
