/*
 * Cuts values off the front of a text, one per call, so calls must follow the order in which the
 * values were written. It holds only a view: the text must outlive the reader and the views that
 * `ReadText` returns.
 */
#pragma once

#include "base/Format.h"
#include "base/Numbers.h"

#include <stdexcept>
#include <string_view>

/// Reads the values of a text one after the other. A missing one, or a number that is none, throws
/// `std::invalid_argument`.
class ValueReader {
public:
    ValueReader(std::string_view text, char separator)
        : _rest(text)
        , _separator(separator)
    {
    }

    bool AtEnd() const { return _rest.empty(); }

    std::string_view ReadText()
    {
        if (AtEnd()) {
            throw std::invalid_argument("the text ends too early");
        }
        // Without another separator the value runs to the end of the text.
        const size_t end = std::min(_rest.find(_separator), _rest.size());
        const std::string_view value = _rest.substr(0, end);
        // Drops the separator too. "a;" is therefore at its end after one value, while "a;;b" has
        // an empty one in the middle.
        _rest.remove_prefix(std::min(end + 1, _rest.size()));
        return value;
    }
    template <class T> T Read()
    {
        // The piece is used up even if it turns out not to be a number.
        const std::string_view text = ReadText();
        const std::optional<T> number = ParseNumber<T>(text);
        if (!number) {
            throw std::invalid_argument(Format("not a number: {0}", text));
        }
        return *number;
    }
    int ReadInt() { return Read<int>(); }
    float ReadFloat() { return Read<float>(); }

private:
    std::string_view _rest;
    char _separator;
};
