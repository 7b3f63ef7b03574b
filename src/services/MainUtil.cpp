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
    return Text::Contains(request.Text(), "Error") ? request.Text() : "";
}

}

namespace MainUtil {

std::string EscapeURL(std::string_view str) { return Text::EscapeUrl(str); }

std::thread StartThread(std::function<void()> action)
{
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

void Put(
    std::string_view url, const Dict<std::string, std::string>& headers, ByteView buffer, Callback<ByteView> response)
{
    constexpr float kTimeout = 5;
    const std::string address(url);
    Log::Error("{0}上传", address);
    WebRequest::Form form { .url = address, .method = "PUT", .body = std::string(AsText(buffer)), .timeout = kTimeout };
    for (const auto& [name, value] : headers) {
        form.headers.emplace_back(name, value);
    }
    Log::Error("{0}:shangchuangzhong", address);
    const Ref<WebRequest> request = WebRequest::Send(std::move(form));
    Log::Error("{0}:shangchuangzhong1", address);
    request->WhenDone([=] {
        Log::Error("{0}:shangchuangzhong2", address);
        if (!request->Error().empty()) {
            Log::Error("{0}", request->Error());
            return;
        }
        response(request->Data());
        Log::Error("{0}上传成功", address);
    });
}

}
