#pragma once

#include "core/PlayerManager.h"

#include <set>
#include <string>
#include <string_view>

/// The pictures of the friends' moments. Their addresses come from strangers: only the storage is asked, and only for
/// small pictures.
class PhotoCache : public PlayerManager<PhotoCache> {
public:
    /// The name under which widgets can show it; empty when it isn't there.
    std::string Get(std::string_view url) const { return _names.Get(url); }
    /// Asks for it, once until `Clear`.
    void Fetch(const std::string& url);
    void Remove(const std::string& url);
    void Clear();
    void Release() override { Clear(); }

private:
    void Read(const std::string& url, const std::string& file);

    Dict<std::string, std::string> _names; // by address
    std::set<std::string> _asked;
};
