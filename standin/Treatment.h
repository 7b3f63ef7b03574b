#pragma once

#include "base/Bytes.h"
#include "net/Forward.h"

#include <functional>

struct ActionKind;

/// What a test has the stand-in do with a request. It can say no in two ways: `Refuse` as for a failure, with status
/// 10000, `Decline` with a low status and no body.
enum class Treatment { Answer, Refuse, Decline, Ignore };

/// How a test has its messages arrive. Late: after 15 s. Reversed: replies only. `RepliesOnly`: nothing unasked.
enum class Delivery { Sound, Twice, Late, Reversed, RepliesOnly };

inline constexpr int kEveryAction = 0;

/// Writes the body of a reply or push in place of the stand-in.
using Tampering = std::function<Bytes(const ActionKind& kind, const ActionParam& values)>;
