/*
 * Turns photos from two sources into images. A file name that the phone reports is checked, read
 * and decoded through `Background`, and the picture goes to `selected_texture_callback`; a text in
 * base64 is decoded at once and returned.
 */
#include "platform/AlbumCamera.h"

#include "base/Bytes.h"
#include "base/Log.h"
#include "base/Text.h"
#include "engine/host/Phone.h"
#include "engine/object/Background.h"
#include "engine/storage/Files.h"

AndroidAlbumCamera::AndroidAlbumCamera()
{
    Phone::Instance().Listen("OnPhotoPick", Callback<const std::string&>::Of<&AndroidAlbumCamera::LoadTexture>(this));
}

void AndroidAlbumCamera::LoadTexture(const std::string& name)
{
    // Both callables share this slot: `load` fills it, the second one reads it. It stays empty
    // when the name is refused, the file can't be read or it holds no picture.
    const auto photo = std::make_shared<std::optional<Image>>();
    const auto load = [photo, path = Files::Below(Files::DataRoot(), name)] {
        if (const auto bytes = path ? Files::Read(*path) : std::nullopt) {
            *photo = Image::Decode(AsBytes(*bytes));
        }
    };
    Background::Run(load, Callback<>(this, [this, photo, name] {
        if (*photo) {
            selected_texture_callback(**photo);
        } else {
            Log::Error("The photo {0} can't be read", name);
        }
    }));
}

Image IOSAlbumCamera::Base64StringToTexture2D(std::string_view base64)
{
    constexpr int kBlankSide = 4, kLargestSide = 256;
    // 131072 characters of base64, about 96 KB of picture. Longer texts aren't even decoded.
    constexpr size_t kLongest = 128 << 10; // the server takes no more either
    const std::optional<Image> photo
        = base64.size() <= kLongest ? Image::Decode(Text::FromBase64(base64), kLargestSide) : std::nullopt;
    if (!photo) {
        Log::Error("A photo that came as text can't be read");
    }
    return photo.value_or(Image::Blank(kBlankSide, kBlankSide));
}
