#pragma once

#include "base/DateTime.h"

#include <string>

/// Durations in seconds, and dates, as screens show them. The words for the units are those of the language.
namespace Util {

std::string GetTime(int seconds); // 27:03:09
std::string GetTime02Plus(int seconds); // the same
std::string GetTime01(int seconds); // 1天03:03:09
std::string GetTime02(int seconds); // 1623:09
std::string GetTime03(int seconds); // 剩余01天03时03分09秒
std::string GetTime03Simple(int seconds); // 剩余01天03时
std::string GetTime03Simple02(int seconds); // 01天03时03分
std::string GetTime03Simple03(int seconds); // 01天03时, 03时03分 or 03分09秒
std::string GetTime03Simple04(int seconds); // 01天03时
std::string GetTime03Plus03(int seconds); // " 2天03时", below two days 27时03分09秒
std::string GetTime03Plus04(int seconds); // days from 100 hours on, else 27:03:09
std::string GetTime04(int seconds); // so long ago: "just now", minutes, hours or days
std::string GetTime04_Simple(int seconds); // the same with an end after eight days
std::string GetTime05(int seconds); // 27时3分 or 3分9秒
std::string GetTime05Simple01(int seconds); // 27时3分
std::string GetTime06(int seconds); // 27时3分9秒
std::string GetTime07(int seconds); // 剩余1天3时, 剩余3时3分 or 剩余3分9秒
std::string GetTime07Simple01(int seconds); // the same without the caption
std::string GetTime07Simple(int seconds); // 1天, up to a day 24:00:00
std::string GetTime07Simple02(int seconds); // 1天, 3时 or 3分
std::string GetTime07Simple03(int seconds); // 1天, 3时, 3分 or 9秒 in the words of longer captions
std::string GetTime08(int seconds); // begun minutes or hours
std::string GetTimestr(TimeSpan span); // " 2天", up to 48 hours 27:03:09
std::string GetTimestr(int seconds);

std::string GetDateTime(DateTime time); // in words
/// The number's digits read as a date; empty when they are none.
std::string GetDateTime(int digits);
std::string GetTime03(int64_t ticks); // 2020/1/2 03:04:05

}
