/*
 * Lets free text stand between separators by writing these as codes and turning them back. Both
 * calls need the same separators, or some codes stay in the text.
 */
#include "core/player/StoredText.h"

namespace {

std::string Code(char c) { return "%" + Text::ToHex(std::array { static_cast<uint8_t>(c) }); }

}

std::string StoredText::Escape(std::string_view text, std::string_view separators)
{
    std::string escaped;
    for (const char c : text) {
        // '%' is coded too, so "50%" is stored as "50%25" and a typed code isn't taken for a
        // separator.
        if (c == '%' || separators.find(c) != std::string_view::npos) {
            escaped += Code(c);
        } else {
            escaped += c;
        }
    }
    return escaped;
}

std::string StoredText::Unescape(std::string_view text, std::string_view separators)
{
    std::string plain(text);
    for (const char separator : separators) {
        plain = Text::Replace(plain, Code(separator), std::string_view(&separator, 1));
    }
    return Text::Replace(plain, Code('%'), "%"); // last: what it brings back must not be read again
}
