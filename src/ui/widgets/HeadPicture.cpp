/*
 * Shows a photo under a name made from its own text, so equal photos share one picture.
 * HeadPicture asks for it in each frame in which it is in view and missing from Pictures;
 * ReadHeads decodes it in the background, shrinks it and puts it there under that name.
 */
#include "ui/widgets/HeadPicture.h"

#include "core/PlayerManager.h"
#include "engine/object/Background.h"
#include "engine/render/Pictures.h"
#include "engine/storage/Cipher.h"
#include "engine/widget/PictureWidget.h"
#include "platform/AlbumCamera.h"
#include "ui/widgets/InView.h"

#include <deque>
#include <set>

namespace {

/// The photos that `Pictures` holds, by name.
class ReadHeads : public PlayerManager<ReadHeads> {
public:
    void Read(const std::string& name, const std::string& base64)
    {
        // The requests repeat until the photo is there, so a name that is being read must not
        // start a second reading.
        if (!_reading.insert(name).second) {
            return;
        }
        const auto photo = std::make_shared<Image>(Image::Blank(1, 1)); // also for one that can't be read
        Background::Run([photo, base64] { *photo = Shrunk(IOSAlbumCamera::Base64StringToTexture2D(base64)); },
            Callback<>(this, [this, photo, name] { Keep(name, *photo); }));
    }

    void Release() override
    {
        // Takes out only what Keep has put in.
        for (const std::string& name : _names) {
            Pictures::Instance().Remove(name);
        }
    }

private:
    static Image Shrunk(const Image& photo)
    {
        constexpr int kSide = 128; // the largest head on any screen
        // Each side is capped by itself: 600 by 100 becomes 128 by 100.
        const int width = std::min(photo.width, kSide), height = std::min(photo.height, kSide);
        return width == photo.width && height == photo.height ? photo : photo.Scaled(width, height);
    }

    void Keep(const std::string& name, const Image& photo)
    {
        constexpr size_t kMost = 200;
        // Lets a photo that is dropped later be read again.
        _reading.erase(name);
        Pictures::Instance().Put(name, photo);
        _names.push_back(name);
        if (_names.size() > kMost) {
            Pictures::Instance().Remove(_names.front());
            _names.pop_front();
        }
    }

    std::set<std::string> _reading;
    std::deque<std::string> _names; // the oldest first
};

}

void HeadPicture::Show(std::string_view base64)
{
    // Kept for OnFrame, which needs the text again if the photo has been dropped.
    _base64 = base64;
    GetNode().Get<PictureWidget>()->SetPicture("head-" + Text::ToHex(Cipher::Md5(AsBytes(base64))));
}

void HeadPicture::OnFrame()
{
    const std::string& name = GetNode().Get<PictureWidget>()->Picture();
    if (!name.empty() && !Pictures::Instance().Exists(name) && IsInView(GetNode())) {
        ReadHeads::Instance().Read(name, _base64);
    }
}
