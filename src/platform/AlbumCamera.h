#pragma once

#include "base/Callback.h"
#include "core/Manager.h"
#include "engine/render/Image.h"

#include <string>

/// Takes the photo that the phone has copied from its album into the data folder.
class AndroidAlbumCamera : public Singleton<AndroidAlbumCamera> {
public:
    AndroidAlbumCamera();
    /// At the phone's message "OnPhotoPick". A name that leads out of the data folder is refused.
    void LoadTexture(const std::string& name);

    Callback<const Image&> selected_texture_callback;
};

/// Photos that come as text: from the album of the other family of phones, and in profiles.
namespace IOSAlbumCamera {

/// A blank one of 4 by 4 when the text holds no picture, or one with a side beyond 256. For any thread.
Image Base64StringToTexture2D(std::string_view base64);

}
