#pragma once

#include <cstdint>
#include <optional>
#include <span>
#include <string>
#include <utility>
#include <vector>

/// What the command line asks for.
struct Options {
    bool headless = false;
    std::string shots; // folder; empty: none
    bool autoPlay = false; // the first stage, without hands
    bool duel = false; // instead of that stage
    bool timeStart = false;
    float seconds = 0; // 0: until the player quits
    std::vector<std::pair<std::string, std::string>> variables;
    std::optional<uint16_t> serve; // the port of the stand-in server, which then runs instead of the game
    bool help = false;

    /// Without a window and without an end nobody else would play.
    bool Walks() const { return headless && !timeStart && seconds == 0; }
    bool PlaysItself() const { return !serve && (autoPlay || timeStart || Walks()); }

    static constexpr const char* Help = R"(
  --headless         without a window and without sound; without an end, the program walks through the game by itself
  --developer        builds the developers' panel in (only with ./play); the whole log with "--set verbose=1" too
  --shots FOLDER     writes a PNG picture of the screen every second; on the walk, one of every screen
  --auto             a new player logs in and plays the first stage by itself; tells who won in how many turns
  --auto-duel        the same for a duel with whoever searches on the server too, or else a robot; in real time
  --seconds NUMBER   ends after so much time; without a window as fast as it can
  --time-start       prints a line at the first frame and one when the login screen can be used, then ends
  --server HOST:PORT the server that lists the game servers, instead of the one inside the program
  --serve PORT       only the server inside the program, for clients on this machine that know its CipherKey, on this
                     port and the next one; 0 takes free ones
  --save FOLDER      where players are kept, instead of in the data folder. On another server you stay the same
                     player with it when the server's address changes; without it each address has a player of its own
  --set NAME=VALUE   any setting of content/settings.txt; data=FOLDER is the data folder, instead of
                     ~/.local/share/hanging-duel
  --help             this text
)";

    /// Throws `std::invalid_argument`, which says what isn't understood. The first word is the program's name.
    static Options Parse(std::span<const char* const> words);
};
