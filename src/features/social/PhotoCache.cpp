#include "features/social/PhotoCache.h"

#include "engine/render/Image.h"
#include "engine/render/Pictures.h"
#include "engine/web/WebRequest.h"
#include "features/social/feed/CosApi.h"
#include "services/OutsideService.h"

namespace {

/// Told by its head, before anything is unpacked.
bool IsSmallPng(ByteView bytes)
{
    constexpr size_t kWidthAt = 16, kHeightAt = 20, kHeadSize = 24;
    constexpr uint32_t kLongestSide = 1024;
    const auto word = [&](size_t at) {
        return uint32_t { bytes[at] } << 24 | bytes[at + 1] << 16 | bytes[at + 2] << 8 | bytes[at + 3];
    };
    return bytes.size() >= kHeadSize && AsText(bytes).starts_with("\x89PNG") && word(kWidthAt) <= kLongestSide
        && word(kHeightAt) <= kLongestSide;
}

}

void PhotoCache::Fetch(const std::string& url)
{
    const std::string address = CosApi::Instance().Locate(url);
    if (address.empty() || !_asked.insert(url).second) {
        return;
    }
    const Ref<WebRequest> request = OutsideService::Get(address, OutsideService::kLargestReply);
    request->WhenDone(
        { this, [this, request, url] {
             if (!_asked.contains(url) || !OutsideService::Succeeded(*request) || !IsSmallPng(request->Data())) {
                 return;
             }
             if (const std::optional<Image> picture = Image::Decode(request->Data())) {
                 Add(url, *picture);
             }
         } });
}

void PhotoCache::Add(const std::string& url, const Image& picture)
{
    constexpr int kSide = 256;
    _names.Set(url, "photo-" + url);
    Pictures::Instance().Put(Get(url), picture.Scaled(kSide, kSide));
}

void PhotoCache::Remove(const std::string& url)
{
    _asked.erase(url);
    if (_names.Contains(url)) {
        Pictures::Instance().Remove(Get(url));
        _names.Remove(url);
    }
}

void PhotoCache::Clear()
{
    _asked.clear();
    for (const auto& [url, name] : std::exchange(_names, {})) {
        Pictures::Instance().Remove(name);
    }
}
