#include "base/Json.h"

#include <nlohmann/json.hpp>

namespace {

/// Told by the text, before anything is built of it: with a callback the parser looks through all siblings of each
/// object.
bool IsEndless(std::string_view text)
{
    constexpr int kDeepest = 100; // copying a very deep value ends the stack
    constexpr int kMostSigns = 200'000; // about two for each value
    int depth = 0, signs = 0;
    bool quoted = false;
    for (size_t i = 0; i < text.size(); ++i) {
        const char letter = text[i];
        if (letter == '"') {
            quoted = !quoted;
        } else if (quoted) {
            i += letter == '\\' ? 1 : 0; // the next letter ends nothing
        } else {
            const bool opens = letter == '[' || letter == '{', closes = letter == ']' || letter == '}';
            depth += opens ? 1 : closes ? -1 : 0;
            signs += opens || letter == ',' || letter == ':' ? 1 : 0;
        }
        if (depth > kDeepest || signs > kMostSigns) {
            return true;
        }
    }
    return false;
}

}

template <class Json> Json ReadJson(std::string_view text)
{
    return IsEndless(text) ? Json(Json::value_t::discarded) : Json::parse(text, nullptr, false);
}

template nlohmann::json ReadJson(std::string_view text);
template nlohmann::ordered_json ReadJson(std::string_view text);
