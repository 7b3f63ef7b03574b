#pragma once

#include "core/PlayerManager.h"

#include <string>
#include <string_view>

struct Image;

/// The pictures of the friends' moments that were downloaded.
class PhotoCache : public PlayerManager<PhotoCache> {
public:
    /// The name under which widgets can show it; empty when it isn't there.
    std::string Get(std::string_view url) const { return _names.Get(url); }
    /// One that is there stays.
    void Add(const std::string& url, const Image& picture);
    void Release() override;

private:
    Dict<std::string, std::string> _names; // by address
};
