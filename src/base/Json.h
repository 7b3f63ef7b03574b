#pragma once

#include <string_view>

/// JSON that others may have written, as one of nlohmann's classes. A text that is broken, or far deeper or longer than
/// any honest one, gives a `discarded` value, which throws as soon as something is taken from it.
template <class Json> Json ReadJson(std::string_view text);
