#pragma once

#include "base/Ref.h"

#include <string>
#include <string_view>

class WebRequest;

/// What the clients of other people's web services share. Their addresses are settings, see content/settings.txt.
namespace OutsideService {

inline constexpr float kTimeout = 15;
inline constexpr size_t kLargestReply = 1 << 20;

/// `page` below the address that the setting names. Empty, and then nothing may be sent, when it names none, or one
/// on which keys and players' data would leave this machine without TLS.
std::string Address(std::string_view setting, std::string_view page = {});
Ref<WebRequest> Get(std::string_view url, size_t maxSize = kLargestReply);
bool Succeeded(const WebRequest& request);
/// The text or number at a JSON pointer ("/result/0/name") of a successful reply; else empty.
std::string TextAt(const WebRequest& request, const char* pointer);

}
