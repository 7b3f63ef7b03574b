#pragma once

#include <cstdint>
#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>
#include <type_traits>

class DateTime;

/// One value handed to `Format`.
class FormatArg {
public:
    enum class Kind { Text, Character, Signed, Unsigned, Real, Bool, Date };

    FormatArg(std::string_view text)
        : _text(text)
    {
    }
    FormatArg(const std::string& text)
        : _text(text)
    {
    }
    FormatArg(const char* text)
        : _text(text ? text : "")
    {
    }
    FormatArg(const DateTime& date)
        : _kind(Kind::Date)
        , _date(&date)
    {
    }
    template <class T>
        requires(std::is_arithmetic_v<T> || std::is_enum_v<T>)
    FormatArg(T value)
        : _size(sizeof(T))
    {
        if constexpr (std::is_same_v<T, bool>) {
            _kind = Kind::Bool;
            _bits = value;
        } else if constexpr (std::is_same_v<T, char> || std::is_same_v<T, char16_t> || std::is_same_v<T, char32_t>) {
            _kind = Kind::Character;
            _bits = static_cast<std::make_unsigned_t<T>>(value);
        } else if constexpr (std::is_floating_point_v<T>) {
            _kind = Kind::Real;
            _real = value;
        } else if constexpr (std::is_enum_v<T> || std::is_signed_v<T>) {
            _kind = Kind::Signed;
            _bits = static_cast<uint64_t>(value);
        } else {
            _kind = Kind::Unsigned;
            _bits = value;
        }
    }

    /// The value written by `pattern`: N2, F0, D2, 00, 0.0, 0.00, 0.#, P0, 0%, X2, a date pattern, or empty. Halves are
    /// rounded away from zero, as the digits show them. Nothing when the pattern doesn't fit the value.
    std::optional<std::string> TryWrite(std::string_view pattern) const;
    /// The same; a pattern that doesn't fit gives the plain value and a log line.
    std::string Write(std::string_view pattern) const;

private:
    std::optional<std::string> WriteInteger(std::string_view pattern) const;
    std::string WriteHex(std::string_view pattern, size_t width) const;

    Kind _kind = Kind::Text;
    uint8_t _size = 0; // bytes of the number
    std::string_view _text;
    union {
        uint64_t _bits = 0; // any number that isn't real
        double _real;
        const DateTime* _date;
    };
};

/// Fills "{0}", "{1:N2}" …; "{{" is a brace. A missing argument or a broken format gives the text as it is and a log
/// line, because formats come from the language table.
std::string FormatList(std::string_view format, std::initializer_list<FormatArg> args);

template <class... Args> std::string Format(std::string_view format, const Args&... args)
{
    return FormatList(format, { FormatArg(args)... });
}

/// A value as text without a pattern: 3.5, -12, True.
template <class T> std::string ToText(const T& value) { return FormatArg(value).Write({}); }
