/*
 * Turns the words of the command line into `Options`. `Parse` goes through them once, and options
 * with a value take the next word, which the small parsers above it check. Whatever they can't
 * accept ends in `Refuse`, so a caller gets either complete options or an exception.
 */
#include "app/Options.h"

#include "net/Endpoint.h"

#include <stdexcept>

namespace {

// Never returns, which the callers rely on: `ParsePort` reads its optional right after the check.
void Refuse(std::string_view format, std::string_view word) { throw std::invalid_argument(Format(format, word)); }

float ParseSeconds(const std::string& text)
{
    const float seconds = NumberOr<float>(text, 0);
    // Text that is no number becomes 0 and is refused with it. Written as a negation, the test
    // also refuses NaN, for which every comparison is false.
    if (!(seconds > 0 && seconds < 1e6f)) {
        Refuse("--seconds takes a number above 0, not \"{0}\"", text);
    }
    return seconds;
}

std::pair<std::string, std::string> ParseVariable(const std::string& text)
{
    // The first sign separates, so "a=b=c" sets a to "b=c". "a=" gives an empty value, while "=b"
    // has no name and is refused.
    const size_t sign = text.find('=');
    if (sign == 0 || sign == std::string::npos) {
        Refuse("--set takes NAME=VALUE, not \"{0}\"", text);
    }
    return { text.substr(0, sign), text.substr(sign + 1) };
}

uint16_t ParsePort(const std::string& text)
{
    const std::optional<uint16_t> port = ParseNumber<uint16_t>(text);
    if (!port) {
        Refuse("--serve takes a port, not \"{0}\"", text);
    }
    return *port;
}

std::pair<std::string, std::string> ParseServer(const std::string& text)
{
    if (!Endpoint::Parse(text)) {
        Refuse("--server takes HOST:PORT, not \"{0}\"", text);
    }
    // The parsed endpoint is only a check; the text itself is kept as an ordinary variable.
    return { "ServerAddress", text };
}

}

Options Options::Parse(std::span<const char* const> words)
{
    Options options;
    for (size_t i = 1; i < words.size(); ++i) {
        const std::string word = words[i];
        const auto value = [&]() -> std::string {
            // Moves the loop's own index, so the value isn't read as an option afterwards: with
            // "--seconds 30" at 1 and 2, the loop goes on at 3. A value that begins with dashes is
            // taken as it is.
            if (++i == words.size()) {
                Refuse("{0} needs a value", word);
            }
            return words[i];
        };
        if (word == "--headless") {
            options.headless = true;
        } else if (word == "--auto") {
            options.autoPlay = true;
        } else if (word == "--auto-duel") {
            options.autoPlay = options.duel = true;
        } else if (word == "--time-start") {
            options.timeStart = true;
        } else if (word == "--help") {
            options.help = true;
        } else if (word == "--shots") {
            options.shots = value();
        } else if (word == "--seconds") {
            options.seconds = ParseSeconds(value());
        } else if (word == "--server") {
            options.variables.push_back(ParseServer(value()));
        } else if (word == "--serve") {
            options.serve = ParsePort(value());
        } else if (word == "--save") {
            options.variables.emplace_back("save", value());
        } else if (word == "--set") {
            options.variables.push_back(ParseVariable(value()));
        } else {
            Refuse("there is no option \"{0}\"", word);
        }
    }
    return options;
}
