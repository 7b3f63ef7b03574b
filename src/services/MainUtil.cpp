/*
 * Helpers for threads, addresses and web transfers. Both transfers return at once and report
 * through callbacks when their request is done. A download passes through `PictureError` before it
 * is decoded, while an upload is judged by its status alone.
 */
#include "services/MainUtil.h"

#include "engine/web/WebRequest.h"

namespace {

/// Why the reply is no picture; empty when it may be one.
std::string PictureError(const WebRequest& request)
{
    if (!request.Error().empty()) {
        return request.Error();
    }
    if (request.Status() >= 400) {
        return Format("HTTP status {0}", request.Status());
    }
    // A server may send an error text with a good status, so a reply containing "Error" is taken
    // as the reason itself.
    return Text::Contains(request.Text(), "Error") ? request.Text() : "";
}

}

namespace MainUtil {

std::string EscapeURL(std::string_view str) { return Text::EscapeUrl(str); }

std::thread StartThread(std::function<void()> action)
{
    // The action moves into the thread, so it needn't outlive this call.
    return std::thread([action = std::move(action)] { Guarded("StartThread", action); });
}

void SendWebReuqest(std::string_view url, Callback<const Image&> response, Callback<const std::string&> error_action)
{
    if (url.empty()) {
        return;
    }
    const Ref<WebRequest> request = WebRequest::Get(url);
    request->WhenDone([=] {
        std::string error = PictureError(*request);
        // Decoding is tried only without an error. Afterwards exactly one of the two callbacks is
        // called.
        const std::optional<Image> picture = error.empty() ? Image::Decode(request->Data()) : std::nullopt;
        if (picture) {
            response(*picture);
            return;
        }
        if (error.empty()) {
            error = "not a picture";
        }
        Log::Error("{0}", error);
        error_action(error);
    });
}

void Put(std::string_view url, const Dict<std::string, std::string>& headers, ByteView buffer, Callback<bool> response)
{
    constexpr float kTimeout = 5;
    // 65536 bytes; the reply's text isn't used, only its status.
    constexpr size_t kLongestReply = 64 << 10;
    WebRequest::Form form { .url = std::string(url),
        .method = "PUT",
        .body = std::string(AsText(buffer)),
        .timeout = kTimeout,
        .maxSize = kLongestReply };
    for (const auto& [name, value] : headers) {
        form.headers.emplace_back(name, value);
    }
    const Ref<WebRequest> request = WebRequest::Send(std::move(form));
    request->WhenDone([=] {
        // Whole-number division accepts 200 to 299: 204 gives 2, 304 gives 3.
        const bool taken = request->Status() / 100 == 2;
        if (!taken) {
            Log::Warning("An upload has failed: {0} {1}", request->Status(), request->Error());
        }
        response(taken);
    });
}

}
