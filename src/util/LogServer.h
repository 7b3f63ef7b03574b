#pragma once

#include "base/Dict.h"

#include <string>
#include <string_view>

/// The remote log. There is no service behind it: records may be built and handed over freely, nothing leaves the
/// device.
namespace LogServer {

enum class DataType : int { Exception = 0, UserLog = 1, PayLog = 2, Feedback = 3, LeavePoint = 4, MD5Compare = 5 };
using Record = Dict<std::string, std::string>;

inline void Put(std::string_view /*key*/, std::string_view /*value*/, DataType) { }
inline void Put(const Record&, DataType) { }

}
