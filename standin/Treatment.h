#pragma once

/// What a test has the stand-in do with a request.
enum class Treatment { Answer, Refuse, Ignore };

inline constexpr int kEveryAction = 0;
