#include "features/social/PhotoCache.h"

#include "engine/render/Image.h"
#include "engine/render/Pictures.h"

void PhotoCache::Add(const std::string& url, const Image& picture)
{
    if (!_names.Contains(url)) {
        _names.Set(url, "photo-" + url);
        Pictures::Instance().Put(Get(url), picture);
    }
}

void PhotoCache::Release()
{
    for (const auto& [url, name] : std::exchange(_names, {})) {
        Pictures::Instance().Remove(name);
    }
}
