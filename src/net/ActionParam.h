#pragma once

#include "base/DateTime.h"
#include "net/Forward.h"
#include "net/Wire.h"

#include <any>
#include <cstdint>
#include <functional>
#include <initializer_list>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <variant>
#include <vector>

/// A value of a bag was asked for as another type than it was stored with.
struct WrongType : std::runtime_error {
    using std::runtime_error::runtime_error;
};

/// Named values: the fields of a request, or of a reply. They keep the order in which they were first set; names are
/// compared without regard to case.
///
///     ActionParam { { "stageId", id }, { "sweepAll", true } }
///     result->Get<int>("diamond")
///
/// A value is read as exactly the type it was stored with; an enumeration is stored as its number, a literal as text.
/// A missing one reads as the type's default.
class ActionParam {
public:
    using List = std::vector<ActionParam>;
    using Value = std::variant<std::monostate, bool, uint8_t, int16_t, uint16_t, int32_t, uint32_t, int64_t, uint64_t,
        float, double, DateTime, std::string, List, std::any>;

    /// What a value is called: a literal, or a text made at run time such as "item_3".
    class Name {
    public:
        template <size_t N>
        consteval Name(const char (&literal)[N])
            : _text(literal, N - 1)
        {
        }
        Name(std::string made)
            : _made(std::make_shared<const std::string>(std::move(made)))
            , _text(*_made)
        {
        }
        /// Of a text that lasts as long as the program.
        static Name Lasting(std::string_view text) { return Name(nullptr, text); }
        std::string_view Text() const { return _text; }

    private:
        Name(std::nullptr_t, std::string_view text)
            : _text(text)
        {
        }

        std::shared_ptr<const std::string> _made;
        std::string_view _text;
    };

    struct Row {
        template <class T>
        Row(Name name, T value)
            : name(std::move(name))
            , value(Store(std::move(value)))
        {
        }
        Row(Name name, Value value)
            : name(std::move(name))
            , value(std::move(value))
        {
        }

        Name name;
        Value value;
    };

    ActionParam() = default;
    ActionParam(std::initializer_list<Row> rows);
    /// One value for each field. The list of fields lends its names, and must last as long as the program.
    ActionParam(Wire::Fields fields, std::vector<Value> values)
        : _fields(fields)
        , _values(std::move(values))
    {
    }
    /// A bag around one value without a name. Named ones aren't kept in it.
    template <class T> static ActionParam Of(T value)
    {
        ActionParam made;
        made._single = made.HasValue = true;
        made.SetValue(std::move(value));
        return made;
    }

    template <class T> void Set(Name name, T value) { Put(std::move(name), Store(std::move(value))); }
    template <class T> T Get(std::string_view name) const { return Read<T>(Find(name)); }
    bool Contains(std::string_view name) const { return Find(name) != nullptr; }
    /// The records of a list; none when it is missing.
    const List& GetList(std::string_view name = "Children_1") const;

    template <class T> T GetValue() const { return Read<T>(_value.get()); }
    template <class T> void SetValue(T value) { _value = std::make_shared<const Value>(Store(std::move(value))); }

    std::vector<Row> ToArray() const;
    /// Stops at the first row for which `visit` returns false.
    void Foreach(const std::function<bool(std::string_view, const Value&)>& visit) const;
    /// Null when there is no such value.
    const Value* Find(std::string_view name) const;

    bool HasValue = false;

private:
    template <class T> static Value Store(T value);
    template <class T> static T Read(const Value* value);
    [[noreturn]] static void ThrowWrongType();
    void Put(Name name, Value value);

    bool _single = false;
    Wire::Fields _fields; // the names of `_values`: thousands of records of a reply share them
    std::vector<Value> _values;
    std::vector<Row> _rows; // what was set beside them
    std::shared_ptr<const Value> _value;
};

namespace detail {
template <class T, class V> inline constexpr bool kIsAlternative = false;
template <class T, class... A>
inline constexpr bool kIsAlternative<T, std::variant<A...>> = (std::is_same_v<T, A> || ...);
}

template <class T> ActionParam::Value ActionParam::Store(T value)
{
    if constexpr (std::is_enum_v<T>) {
        return Store(static_cast<std::underlying_type_t<T>>(value));
    } else if constexpr (detail::kIsAlternative<T, Value>) {
        return Value(std::in_place_type<T>, std::move(value));
    } else if constexpr (std::is_same_v<T, long long>) {
        return Value(std::in_place_type<int64_t>, value);
    } else if constexpr (std::is_convertible_v<T, std::string_view>) {
        return Value(std::in_place_type<std::string>, std::string_view(value));
    } else {
        static_assert(!std::is_arithmetic_v<T>, "store a type that the wire knows");
        return Value(std::in_place_type<std::any>, std::in_place_type<T>, std::move(value));
    }
}

template <class T> T ActionParam::Read(const Value* value)
{
    if constexpr (std::is_enum_v<T>) {
        return static_cast<T>(Read<std::underlying_type_t<T>>(value));
    } else {
        if (!value || std::holds_alternative<std::monostate>(*value)) {
            return T();
        }
        const T* found = nullptr;
        if constexpr (detail::kIsAlternative<T, Value>) {
            found = std::get_if<T>(value);
        } else if (const std::any* any = std::get_if<std::any>(value)) {
            found = std::any_cast<T>(any);
        }
        if (!found) {
            ThrowWrongType();
        }
        return *found;
    }
}
