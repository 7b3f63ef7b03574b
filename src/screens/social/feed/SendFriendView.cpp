/*
 * Takes a text and up to three photos and publishes them. The steps run from onClickOkSend through
 * Check and Upload to Post, and a text without photos goes straight to Post. The draft is copied
 * at the start, so later edits don't change what is on its way. Two marks tell late answers apart:
 * the number in _discarded, raised by OnClose, and the identity of the _uploading pointer, dropped
 * by OnHide.
 */
#include "screens/social/feed/SendFriendView.h"

#include "app/GameRoot.h"
#include "app/ILRSDKHandler.h"
#include "core/player/PlayerProfile.h"
#include "engine/controls/InputField.h"
#include "engine/object/Clock.h"
#include "engine/render/Pictures.h"
#include "engine/storage/Cipher.h"
#include "engine/storage/Files.h"
#include "engine/widget/PictureWidget.h"
#include "features/social/feed/CosApi.h"
#include "net/ActionParam.h"
#include "net/requests/FriendRequests.h"
#include "platform/QuilletSDKManager.h"
#include "screens/social/feed/MomentWindows.h"
#include "ui/kit/Boxes.h"

namespace {

// The key under which a photo is put, shown and removed, so all three must use it. Slots count
// from 0 here, but from 1 in the button names.
std::string DraftPicture(size_t slot) { return "draft-photo-" + ToText(slot); }
void SayPostFailed() { Kit::Say(Kit::Words("没能发出去，再试一次吧")); }

}

void SendFriendView::Initialize()
{
    Ui("BT_Close").Click([this] { OnClose(); });
    Ui("BT_Okay").Click([this] { onClickOkSend(); });
    for (size_t slot = 0; slot < _photoList.size(); ++slot) {
        Ui("BT_LocalPhoto_" + ToText(slot + 1)).Click([this, slot] { Pick(slot); });
    }
}

// The upload's answer then no longer matches and nothing is posted. Text and photos stay for the
// next time.
void SendFriendView::OnHide() { _uploading = nullptr; }

void SendFriendView::Refresh()
{
    for (size_t slot = 0; slot < _photoList.size(); ++slot) {
        const View cell = Ui("BT_LocalPhoto_" + ToText(slot + 1));
        const bool filled = !_photoList[slot].Empty();
        cell["Texture"].Get<PictureWidget>()->SetPicture(filled ? DraftPicture(slot) : "");
        cell["SP_Add"].Show(!filled);
    }
    Ui("BT_Okay").Enable(!_uploading).Text(Kit::Words(_uploading ? "上传中" : "发布"));
}

void SendFriendView::Pick(size_t slot)
{
    // The picker answers through statics, so the callback for this slot must be in place before it
    // opens. Another Pick replaces it.
    ILRSDKHandler::s_myTexure = {};
    ILRSDKHandler::s_actionCb = { this, [this, slot] { setImagePath(slot, ILRSDKHandler::s_imgPath); } };
    QuilletSDKManager::Instance().CheckPermission([] { ILRSDKHandler::OpenImagePicker(); });
}

void SendFriendView::setImagePath(size_t slot, std::string_view url)
{
    constexpr int kSide = 256;
    constexpr std::string_view kScheme = "file://";
    if (const auto image = Image::Decode(AsBytes(Files::Read(url.substr(kScheme.size())).value_or("")))) {
        // Scaled before it is kept, so the preview, the thumbnail and the upload all start from
        // the small picture.
        _photoList[slot] = GameRoot::ScaleTexture(*image, kSide, kSide);
        Pictures::Instance().Put(DraftPicture(slot), _photoList[slot]);
        Refresh();
    }
}

void SendFriendView::onClickOkSend()
{
    constexpr double kSpacing = 10; // seconds
    constexpr int kTooSoon = 3200051;
    const std::optional<std::string> content = MomentTextIn(Ui("Bg_Content"));
    if (!content) {
        return;
    }
    Draft draft { *content, {} };
    // Drops the empty slots but keeps the order of the rest.
    std::ranges::remove_copy_if(_photoList, std::back_inserter(draft.pictures), &Image::Empty);
    const double now = Clock::UnscaledNow();
    // A press at second 100 is taken, one at 105 is refused. The refusal doesn't move the mark, so
    // 110 is taken again.
    if (cdworldTalk && now - *cdworldTalk < kSpacing) {
        Kit::Say(Kit::Words(kTooSoon));
        return;
    }
    cdworldTalk = now;
    if (!draft.pictures.empty()) {
        Check(draft);
    } else if (!draft.content.empty()) {
        Post(draft.content, {});
    } else {
        Kit::Say(Kit::Words(kNothingWritten));
    }
}

void SendFriendView::Check(const Draft& draft)
{
    constexpr int kThumbnail = 64;
    std::vector<std::string> thumbnails;
    for (const Image& picture : draft.pictures) {
        thumbnails.push_back(GameRoot::TextureToBase64(picture, kThumbnail, kThumbnail));
    }
    // Keeps the draft's number. If the window was closed meanwhile, draft 4 finds _discarded at 5
    // and goes no further; Running() covers a window that is merely hidden.
    const auto checkFinished = [this, draft, mine = _discarded](Ptr<ActionResult> reply) {
        if (reply->Get<int>("success") > 0 && Running() && mine == _discarded) {
            Upload(draft);
        }
    };
    Send([&] { NetManager::CheckPictures(PlayerProfile::Instance().ID, thumbnails, { this, checkFinished }); },
        SayPostFailed);
}

void SendFriendView::Upload(const Draft& draft)
{
    constexpr int kUploadFailed = 3080011;
    constexpr size_t kNameBytes = 16;
    std::vector<CosApiFile> files;
    std::vector<std::string> addresses;
    for (const Image& picture : draft.pictures) {
        // Sixteen random bytes make 32 hex digits, so photos of one player don't overwrite each
        // other. As the name is settled here, the address is known before the upload begins.
        files.push_back({ PlayerProfile::Instance().ID, "friendPhoto", Text::ToHex(Cipher::Random(kNameBytes)) + ".png",
            picture.ToPng() });
        addresses.push_back(CosApi::Instance().GetUrl(files.back()));
    }
    // A new pointer marks this upload, and the copy in the callback keeps the draft alive after
    // _uploading is cleared.
    _uploading = MakePtr<Draft>(draft);
    Refresh();
    const auto onPhotoFinish = [this, addresses, mine = _uploading](bool done) {
        if (mine != _uploading) {
            return;
        }
        // Cleared before Refresh, which otherwise would leave the button disabled.
        _uploading = nullptr;
        Refresh();
        done ? Post(mine->content, addresses) : Kit::Say(Kit::Words(kUploadFailed));
    };
    Start(CosApi::Upload(std::move(files), { this, onPhotoFinish }));
}

void SendFriendView::Post(const std::string& content, const std::vector<std::string>& addresses)
{
    const auto posted = [this, mine = _discarded](Ptr<ActionResult> reply) {
        if (!reply->Get<bool>("posted")) {
            SayPostFailed();
            return;
        }
        // A draft begun since then must not be wiped, yet the post did go out, so onPosted is
        // called either way.
        if (mine == _discarded) {
            OnClose();
        }
        onPosted();
    };
    Send([&] { NetManager::RequestSendFriendDy(content, addresses, { this, posted }); }, SayPostFailed);
}

void SendFriendView::OnClose()
{
    // Closing by hand and closing after success both end here; from now on answers for the old
    // draft are ignored.
    ++_discarded;
    Ui("Bg_Content").Get<InputField>()->SetText({});
    for (size_t slot = 0; slot < _photoList.size(); ++slot) {
        // Empties the slot and tells in one step whether it held a photo to remove.
        if (!std::exchange(_photoList[slot], {}).Empty()) {
            Pictures::Instance().Remove(DraftPicture(slot));
        }
    }
    Hide();
}
