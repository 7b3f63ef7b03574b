#pragma once

#include <optional>
#include <string>
#include <utility>
#include <vector>

/// What the command line asks for.
struct Options {
    bool headless = false;
    std::string shots; // folder
    float seconds = 0; // 0: until the player quits
    std::vector<std::pair<std::string, std::string>> variables;
    bool help = false;

    /// Nothing, and the reason in `error`, when something isn't understood.
    static std::optional<Options> Parse(int count, const char* const* words, std::string& error);
    static const char* Help();
};
