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
struct LoginKind {
    static constexpr const char* kKey = "login_mode";

    /// The account form forgets the name that another platform's login left there.
    static inline bool CLEAR_LOGIN_PASSPORT = false;

    /// The next login starts afresh.
    static void Clear();
    static constexpr bool IsExternal(int kind)
    {
        return kind == static_cast<int>(Platform::WEIXIN) || kind == static_cast<int>(Platform::QQ)
            || kind == static_cast<int>(Platform::FACEBOOK);
    }
};
