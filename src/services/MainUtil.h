#pragma once

#include "base/Bytes.h"
#include "base/Callback.h"
#include "base/Dict.h"
#include "engine/render/Image.h"

#include <functional>
#include <string>
#include <string_view>
#include <thread>

namespace MainUtil {

/// Calls `function` and hands on what it returns.
template <class F> decltype(auto) Delegate(F&& function) { return std::forward<F>(function)(); }

std::string EscapeURL(std::string_view str);
/// The caller joins the thread or lets it go.
[[nodiscard]] std::thread StartThread(std::function<void()> action);

/// Downloads a picture. `error_action` hears why there is none; an empty address calls nobody.
void SendWebReuqest(std::string_view url, Callback<const Image&> response, Callback<const std::string&> error_action);
/// Uploads by HTTP PUT. `response` hears once whether the other side has taken it.
void Put(std::string_view url, const Dict<std::string, std::string>& headers, ByteView buffer, Callback<bool> response);

}
