#pragma once

#include "base/Bytes.h"
#include "protocol/Forward.h"

#include <functional>

struct ActionKind;

/// What a test has the stand-in do with a request.
enum class Treatment { Answer, Refuse, Ignore };

inline constexpr int kEveryAction = 0;

/// Writes the body of a reply or push in place of the stand-in.
using Tampering = std::function<Bytes(const ActionKind& kind, const ActionParam& values)>;
