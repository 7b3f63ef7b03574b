#pragma once

#include <string>
#include <string_view>

/// The identities that this installation gave itself.
namespace NetHelper {

/// A guest id was made just now: the player should write it down.
inline bool SHOW_GUEST_ID_BACKUP_SCREENSHOT = false;

/// "GUE" and 29 letters and digits. It is all that a guest logs in with. Empty when there is one that can't be read, or
/// when a new one can't be kept.
std::string GenerateGUID();
/// The next guest id is a new one; the one that can't be read stays on the device.
void SetGuestAside();
std::string getMacAddress();
/// Digits and upper-case letters.
std::string getString(int count);

}

namespace IPV6Converter {

inline constexpr int kIPv4 = 2;
inline constexpr int kIPv6 = 23;

std::string GetIPv6(std::string_view host, std::string_view port);
/// The address to connect to, and its kind.
void getIPType(std::string_view serverIp, std::string_view serverPorts, std::string& newServerIp, int& mIPType);

}
