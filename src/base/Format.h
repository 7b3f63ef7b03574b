#pragma once

#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>

class DateTime;

/// One value handed to `Format`.
class FormatArg {
public:
    enum class Kind { Text, Signed, Unsigned, Real, Bool, Date };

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
    requires(std::is_arithmetic_v<T> || std::is_enum_v<T>) FormatArg(T value)
    {
        if constexpr (std::is_same_v<T, bool>) {
            _kind = Kind::Bool;
            _signed = value;
        } else if constexpr (std::is_floating_point_v<T>) {
            _kind = Kind::Real;
            _real = value;
            _isFloat = std::is_same_v<T, float>;
        } else if constexpr (std::is_enum_v<T> || std::is_signed_v<T>) {
            _kind = Kind::Signed;
            _signed = static_cast<int64_t>(value);
        } else {
            _kind = Kind::Unsigned;
            _unsigned = value;
        }
    }

    /// The value written by `pattern`: N2, F0, D2, 00, 0.0, 0.00, 0.#, P0, 0%, X2, a date pattern, or empty.
    std::string Write(std::string_view pattern) const;

private:
    Kind _kind = Kind::Text;
    bool _isFloat = false;
    std::string_view _text;
    union {
        int64_t _signed = 0;
        uint64_t _unsigned;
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
