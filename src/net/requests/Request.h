#pragma once

#include "base/Format.h"
#include "net/FunctionalSetter.h"

#include <string>
#include <string_view>
#include <vector>

/// Sends a request under the loading mask.
void Request(int actionId, const ActionParam& param = {}, ActionCallback callback = {});
/// Sends one without it.
void RequestQuietly(int actionId, const ActionParam& param = {}, ActionCallback callback = {});
/// Sends one that the way into the game hangs on, under the mask; see `LoginWatch`.
void RequestLoginStep(int actionId, const ActionParam& param = {}, ActionCallback callback = {});

/// The same callback for the reply alone. Others run again whenever the server sends news with the action of the
/// request.
ActionCallback ForReply(ActionCallback callback);

/// The items as text, one after another with `separator` between them; `part` makes of each what is written.
template <class List, class F> std::string Joined(const List& list, std::string_view separator, F&& part)
{
    std::string text;
    bool first = true;
    for (const auto& item : list) {
        text += std::exchange(first, false) ? "" : separator;
        text += ToText(part(item));
    }
    return text;
}
inline std::string Joined(const std::vector<int>& numbers, std::string_view separator)
{
    return Joined(numbers, separator, [](int number) { return number; });
}
