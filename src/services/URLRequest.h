#pragma once

#include "engine/object/Node.h"

class WebRequest;

/// Fetches one address at a time from the content server. A fetch ends without a word when the node goes.
class URLRequest final : public Component {
public:
    /// Gets the finished request, whatever became of it, and may start the next one.
    using URLHandle = Callback<const WebRequest&>;

    /// Dropped while another fetch runs, or when nobody waits for it.
    void RequestURL(std::string_view url, URLHandle cb);
    /// The address with a random query, so that no cache on the way answers for the server.
    static std::string URLAntiCacheRandomizer(std::string_view url);

private:
    Routine Fetch(std::string url);

    URLHandle _callback; // while a fetch runs
};
