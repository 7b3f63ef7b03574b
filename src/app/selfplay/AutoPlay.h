#pragma once

#include <string>

class Walker;

/// Plays the first stage without hands: logs in, walks to it, lets both sides shoot by themselves and returns to the
/// map.
namespace AutoPlay {

struct Outcome {
    int stage = 0;
    bool won = false;
    int turns = 0; // of both sides together
    int stars = 0; // that the server knows afterwards

    /// One sentence for the command line.
    std::string Text() const;
};

/// Pictures go into `shots`, unless it is empty. Throws when the game gets stuck or the server doesn't have the result.
Outcome Run(const std::string& shots);
/// A relaxed duel instead, up to its settlement. Returns one sentence about it.
std::string Duel(const std::string& shots);
/// A stage that brings something new begins with a page about it, and waits.
void ReadPage(Walker& walker);

}
