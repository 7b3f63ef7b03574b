#pragma once

#include <cstddef>
#include <cstdint>
#include <span>
#include <string_view>

/// What messages are made of. A message class lists its fields once; requests, replies and the stand-in server are
/// written and read by these lists.
struct Wire {
    enum Kind : uint8_t {
        Bool, // one byte in a reply; true when it isn't 0
        Byte,
        Int16,
        Int32,
        Int64,
        UInt64,
        Float,
        Double,
        String,
        RawString, // in a request: goes out without URL-encoding
        Ticks, // a `DateTime` as its ticks
        UnixTime, // a `DateTime` of local time, as seconds since 1970 UTC
        List, // a count, then records that each tell their size
        PlainList, // a count, then the entries one after another
        ShortList, // the same with an int16 count
    };

    struct Field {
        constexpr Field(std::string_view name, Kind kind)
            : name(name)
            , kind(kind)
        {
        }
        /// A list and the fields of its records.
        template <size_t N>
        constexpr Field(std::string_view name, Kind kind, const Field (&fields)[N])
            : name(name)
            , kind(kind)
            , fields(fields)
            , count(N)
        {
        }

        constexpr std::span<const Field> Fields() const { return { fields, count }; }

        std::string_view name;
        Kind kind;
        const Field* fields = nullptr;
        size_t count = 0;
    };
    using Fields = std::span<const Field>;

    /// One of the answers of a service, told apart by the function code that it begins with.
    struct Answer {
        constexpr Answer(int function)
            : function(function)
        {
        }
        template <size_t N>
        constexpr Answer(int function, const Field (&fields)[N])
            : function(function)
            , fields(fields)
            , count(N)
        {
        }

        constexpr std::span<const Field> Fields() const { return { fields, count }; }

        int function;
        const Field* fields = nullptr;
        size_t count = 0;
    };
    using Answers = std::span<const Answer>;
};
