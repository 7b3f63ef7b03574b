#pragma once

#include "base/DateTime.h"
#include "ui/kit/View.h"

namespace Kit {

/// Seconds as a text: one of `Util::GetTime…`, or a function that puts a caption round it.
using TimeFormat = std::function<std::string(int seconds)>;

/// Lets a label or <Countdown> count down to a moment of the server's clock, in place of what it counted before.
/// `onEnd` runs once, in a frame in which it shows, and not for a moment that has passed already. Without a format it
/// shows its two largest units.
void Countdown(View label, DateTime end, Callback<> onEnd = {}, TimeFormat format = {});
void Countdown(View label, int seconds, Callback<> onEnd = {}, TimeFormat format = {});
void StopCountdown(View label);

}
