#pragma once

/// How a player logs in; the server and the device's settings know the numbers.
enum class Platform : int {
    Register = 0, // an account of the game's own
    WEIXIN = 1,
    WEIXIN_CIRCLE = 2,
    QQ = 3,
    QZONE = 4,
    FACEBOOK = 5,
    TWITTER = 6,
    Mi = 15,
    QuilletSDK = 16,
    QQGame = 17,
    GUEST = 100,
};

/// The kind of the last login, which the next start repeats by itself.
namespace LoginKind {

inline constexpr const char* kKey = "login_mode";

/// The next login starts afresh. An account of another platform leaves no name in the account form.
void Clear();
inline constexpr bool IsExternal(int kind)
{
    return kind == static_cast<int>(Platform::WEIXIN) || kind == static_cast<int>(Platform::QQ)
        || kind == static_cast<int>(Platform::FACEBOOK);
}

}

/// Offers to clear what the device can get again: downloads, pictures and hints.
void OfferClearCache();
