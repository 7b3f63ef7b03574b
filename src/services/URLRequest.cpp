/*
 * Runs one web fetch as a routine, with `_callback` serving both as the listener and as the sign
 * that a fetch is under way.
 */
#include "services/URLRequest.h"

#include "engine/web/WebRequest.h"
#include "util/Random.h"

void URLRequest::RequestURL(std::string_view url, URLHandle cb)
{
    if (cb && !_callback) {
        _callback = std::move(cb);
        Start(Fetch(URLAntiCacheRandomizer(url)));
    }
}

Routine URLRequest::Fetch(std::string url)
{
    const Ref<WebRequest> request = WebRequest::Get(url);
    co_await Finished(request);
    // Emptied before the call, so the listener can already request the next address.
    std::exchange(_callback, nullptr)(*request);
}

std::string URLRequest::URLAntiCacheRandomizer(std::string_view url)
{
    const auto number = [] { return Util::RandomRange(1'000'000, 8'000'000); };
    return Format("{0}?p={1}{2}", url, number(), number());
}
