#pragma once
// What nearly every file includes anyway; compiled once for each library.

#include <algorithm>
#include <array>
#include <cmath>
#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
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
