/*
 * Parses the command line and runs the program with it. The exit code is 2 for invalid options, 0
 * after the help or a run that Guarded reports as successful, and 1 otherwise.
 */
#include "app/Options.h"
#include "app/Program.h"
#include "base/Log.h"

#include <cstdio>
#include <stdexcept>

int main(int count, char** words)
{
    Options options;
    try {
        options = Options::Parse(std::span(words, static_cast<size_t>(count)));
    } catch (const std::invalid_argument& error) {
        std::fprintf(stderr, "%s\nOptions:%s", error.what(), Options::Help);
        return 2;
    }
    if (options.help) {
        std::printf("Hanging Duel " CLIENT_VERSION "\n%s", Options::Help);
        return 0;
    }
    return Guarded("Program", [&] { RunProgram(options); }) ? 0 : 1;
}
