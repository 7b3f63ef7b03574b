#pragma once
// What nearly every file includes anyway; compiled once.

#include <algorithm>
#include <array>
#include <cmath>
#include <coroutine>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <numeric>
#include <optional>
#include <ranges>
#include <set>
#include <span>
#include <string>
#include <string_view>
#include <unordered_map>
#include <utility>
#include <variant>
#include <vector>

#include "base/Callback.h"
#include "base/Dict.h"
#include "base/Format.h"
#include "base/Geometry.h"
#include "base/Log.h"
#include "base/Maybe.h"
#include "base/Numbers.h"
#include "base/Ref.h"
#include "base/Text.h"
