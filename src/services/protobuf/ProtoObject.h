#pragma once

#include "base/Bytes.h"
#include "base/DateTime.h"

#include <string>
#include <variant>

/// A Protocol Buffers record that carries one value of a simple type, or none. Any other type doesn't compile.
class ProtoObject {
public:
    /// A number of 128 bits in decimal notation.
    struct Decimal {
        std::string digits;
        bool operator==(const Decimal&) const = default;
    };
    /// A kind's field number is its place here, from 1: add new ones at the end.
    using Variant = std::variant<std::monostate, uint8_t, bool, int16_t, int32_t, int64_t, float, Decimal, double,
        char16_t, DateTime, Bytes, std::u16string, std::string>;

    ProtoObject() = default;
    explicit ProtoObject(Variant value)
        : Value(std::move(value))
    {
    }
    template <class E>
        requires std::is_enum_v<E>
    explicit ProtoObject(E value)
        : Value(static_cast<int32_t>(value))
    {
    }

    std::string ToString() const;
    std::string ToProto() const;
    static ProtoObject FromProto(std::string_view bytes);

    Variant Value;
};
