#include "base/Json.h"

#include <nlohmann/json.hpp>

template <class Json> Json ReadJson(std::string_view text)
{
    constexpr int kDeepest = 100; // copying a very deep value ends the stack
    constexpr int kMostSteps = 200'000; // about two for each value
    struct Endless { };
    int steps = 0;
    const auto check
        = [&](int depth, auto, auto&) { return depth <= kDeepest && ++steps <= kMostSteps ? true : throw Endless(); };
    try {
        return Json::parse(text, check, false);
    } catch (const Endless&) {
        return Json(Json::value_t::discarded);
    }
}

template nlohmann::json ReadJson(std::string_view text);
template nlohmann::ordered_json ReadJson(std::string_view text);
