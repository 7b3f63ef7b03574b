/*
 * Converts the one value of a ProtoObject to a Protocol Buffers field, back again and to text. The
 * place of the held kind in the variant gives the field number, so reading finds the kind from the
 * number alone. The code for each kind is chosen at compile time by its type. WriteMember and
 * ReadMember must agree on the wire type of each kind, or what one writes the other refuses.
 */
#include "services/protobuf/ProtoObject.h"

#include "base/Format.h"
#include "base/Text.h"

#include <protozero/pbf_reader.hpp>
#include <protozero/pbf_writer.hpp>

namespace {

using protozero::pbf_wire_type;

template <class T, class... Others> constexpr bool kOneOf = (std::is_same_v<T, Others> || ...);

template <class T> void WriteMember(protozero::pbf_writer& writer, uint32_t field, const T& value)
{
    // The empty kind still writes a field, whose content ReadMember skips.
    if constexpr (kOneOf<T, std::monostate>) {
        writer.add_bool(field, true);
    } else if constexpr (std::is_integral_v<T>) {
        writer.add_int64(field, value);
    } else if constexpr (std::is_floating_point_v<T>) {
        // A double holds each float exactly, so casting back in ReadMember restores it.
        writer.add_double(field, value);
    } else if constexpr (kOneOf<T, DateTime>) {
        writer.add_int64(field, value.Ticks());
    } else if constexpr (kOneOf<T, ProtoObject::Decimal>) {
        writer.add_string(field, value.digits);
    } else if constexpr (kOneOf<T, std::u16string>) {
        writer.add_string(field, Text::FromUtf16(value));
    } else {
        // Bytes and std::string end up here; the copy lets both share one call.
        writer.add_bytes(field, std::string(value.begin(), value.end()));
    }
}

template <class T> T ReadMember(protozero::pbf_reader& reader)
{
    constexpr bool isWhole = std::is_integral_v<T> || kOneOf<T, std::monostate, DateTime>;
    constexpr pbf_wire_type expected = isWhole ? pbf_wire_type::varint
        : std::is_floating_point_v<T>          ? pbf_wire_type::fixed64
                                               : pbf_wire_type::length_delimited;
    // Checked before any getter runs, because protozero's getters merely assert the wire type.
    // Input of another type for a known field thus ends in an exception.
    if (reader.wire_type() != expected) {
        throw std::runtime_error("A field has the wrong wire type");
    }
    if constexpr (kOneOf<T, std::monostate>) {
        reader.skip();
        return {};
    } else if constexpr (isWhole) {
        return static_cast<T>(reader.get_int64());
    } else if constexpr (std::is_floating_point_v<T>) {
        return static_cast<T>(reader.get_double());
    } else if constexpr (kOneOf<T, ProtoObject::Decimal>) {
        return { reader.get_string() };
    } else if constexpr (kOneOf<T, std::u16string>) {
        return Text::ToUtf16(reader.get_string());
    } else {
        const std::string bytes = reader.get_bytes();
        return T(bytes.begin(), bytes.end());
    }
}

// Tries the kinds in turn until one matches the tag: tag 5 stops at Kind 4, which is int32_t. A
// tag that fits none reaches the end of the recursion and is skipped, for the reader must consume
// each field before it moves on.
template <size_t Kind = 0> void ReadField(protozero::pbf_reader& reader, ProtoObject::Variant& value)
{
    if constexpr (Kind == std::variant_size_v<ProtoObject::Variant>) {
        reader.skip();
    } else if (reader.tag() == Kind + 1) {
        value.emplace<Kind>(ReadMember<std::variant_alternative_t<Kind, ProtoObject::Variant>>(reader));
    } else {
        ReadField<Kind + 1>(reader, value);
    }
}

template <class T> std::string TextOfMember(const T& value)
{
    if constexpr (kOneOf<T, std::monostate>) {
        return {};
    } else if constexpr (kOneOf<T, DateTime>) {
        return value.ToString();
    } else if constexpr (kOneOf<T, ProtoObject::Decimal>) {
        return value.digits;
    } else if constexpr (kOneOf<T, char16_t, std::u16string>) {
        // The braces make a string of one unit from a char16_t and copy a u16string.
        return Text::FromUtf16(std::u16string { value });
    } else if constexpr (kOneOf<T, Bytes>) {
        return Text::ToHex(value);
    } else {
        return ToText(value);
    }
}

}

std::string ProtoObject::ToString() const
{
    return std::visit([](const auto& value) { return TextOfMember(value); }, Value);
}

std::string ProtoObject::ToProto() const
{
    std::string bytes;
    protozero::pbf_writer writer(bytes);
    // The index counts from 0 but field numbers start at 1: a std::string, at index 13, becomes
    // field 14.
    std::visit([&](const auto& value) { WriteMember(writer, static_cast<uint32_t>(Value.index() + 1), value); }, Value);
    return bytes;
}

ProtoObject ProtoObject::FromProto(std::string_view bytes)
{
    ProtoObject object;
    // Empty input never enters the loop and gives an object without a value. If several known
    // fields come, each replaces the one before, so the last stays.
    for (protozero::pbf_reader reader(bytes.data(), bytes.size()); reader.next();) {
        ReadField(reader, object.Value);
    }
    return object;
}
