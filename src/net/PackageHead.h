#pragma once

#include <cstdint>
#include <string>

/// What every reply begins with, and what is known of a request before it goes out.
struct PackageHead {
    static constexpr int kUnreadable = 10000; // the status of a reply without a readable head

    int StatusCode = 0; // 0: success
    std::string Description;
    int ActionId = 0;
    int MsgId = 0;
    std::string StrTime;
};
