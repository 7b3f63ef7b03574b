#pragma once

#include <span>
#include <string>
#include <utility>
#include <vector>

/// What the command line asks for.
struct Options {
    bool headless = false;
    std::string shots; // folder; empty: none
    bool demo = false; // the engine's scene instead of the game
    float seconds = 0; // 0: until the player quits
    std::vector<std::pair<std::string, std::string>> variables;
    bool help = false;

    static constexpr const char* Help = R"(
  --headless         without a window and without sound
  --shots FOLDER     writes a PNG picture of the screen every second; without a window and an end, the program
                     walks through the game by itself and writes one of every screen on its way
  --demo             two hanging formations to play with instead of the game
  --seconds NUMBER   ends after so much time; without a window as fast as it can
  --server HOST:PORT the server that lists the game servers, instead of the one inside the program
  --save FOLDER      where the server inside the program keeps its players
  --set NAME=VALUE   any setting of content/settings.txt
  --help             this text
)";

    /// Throws `std::invalid_argument`, which says what isn't understood. The first word is the program's name.
    static Options Parse(std::span<const char* const> words);
};
