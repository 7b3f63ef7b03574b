/*
 * Fetches pictures by address, shrinks them in the background and registers them under a name that
 * widgets can use. `_asked` holds the addresses requested and `_names` those that can be shown; an
 * address enters the first before the second, and `Remove` and `Clear` take it out of both.
 */
#include "features/social/PhotoCache.h"

#include "engine/object/Background.h"
#include "engine/render/Image.h"
#include "engine/render/Pictures.h"
#include "engine/web/WebRequest.h"
#include "features/social/feed/CosApi.h"
#include "services/OutsideService.h"

void PhotoCache::Fetch(const std::string& url)
{
    const std::string address = CosApi::Instance().Locate(url);
    // The address is tested first, so one that can't be located isn't noted as asked. A failed
    // download stays noted and isn't tried again until `Remove` or `Clear`.
    if (address.empty() || !_asked.insert(url).second) {
        return;
    }
    const std::string fresh = Format("{0}?{1}", address, DateTime::LocalNow().Ticks()); // no cache on the way answers
    const Ref<WebRequest> request = OutsideService::Get(fresh, OutsideService::kLargestReply);
    request->WhenDone({ this, [this, request, url] {
                           if (OutsideService::Succeeded(*request)) {
                               Read(url, request->Text());
                           }
                       } });
}

/// Beside the frames.
void PhotoCache::Read(const std::string& url, const std::string& file)
{
    constexpr int kLargestSide = 1024, kSide = 256;
    // Shared by both steps, so it outlives this call; the background step touches only this image
    // and the file's bytes, no member of the cache.
    const auto picture = std::make_shared<Image>();
    const auto read = [picture, file] {
        if (const auto photo = Image::Decode(AsBytes(file), kLargestSide)) {
            *picture = photo->Scaled(kSide, kSide);
        }
    };
    Background::Run(read, Callback<>(this, [this, picture, url] {
        // The address may have been removed while the picture was being read; then the result is
        // dropped. An image that couldn't be decoded is still empty and gets no name.
        if (_asked.contains(url) && !picture->Empty()) {
            // The name has to be set first, since `Get` on the next line looks it up.
            _names.Set(url, "photo-" + url);
            Pictures::Instance().Put(Get(url), *picture);
        }
    }));
}

void PhotoCache::Remove(const std::string& url)
{
    _asked.erase(url);
    if (_names.Contains(url)) {
        // The picture goes before its name, because the name is needed to find it.
        Pictures::Instance().Remove(Get(url));
        _names.Remove(url);
    }
}

void PhotoCache::Clear()
{
    _asked.clear();
    // `_names` is emptied before the first picture is removed, and the loop runs over the old
    // entries.
    for (const auto& [url, name] : std::exchange(_names, {})) {
        Pictures::Instance().Remove(name);
    }
}
