/*
 * Turns messages into bytes and back, guided by the field lists that they declare. `Read` takes
 * the values in the order of the fields and calls itself through `ReadList` for the entries of a
 * list; `AppendReply` is its mirror and does the same through `AppendList`. Replies carry neither
 * names nor kinds, so both sides must agree on the order and width of each field. Requests differ:
 * `WriteRequest` and `WriteAll` write each value under its name to a `NetWriter`.
 */
#include "protocol/FieldCodec.h"

#include "net/NetReader.h"
#include "net/NetWriter.h"
#include "util/text/ServerText.h"
#include "util/text/StrangerText.h"

namespace {

using Value = ActionParam::Value;

/// The fewest bytes that a value takes.
size_t SmallestSize(const Wire::Field& field)
{
    switch (field.kind) {
    case Wire::Bool:
    case Wire::Byte:
        return 1;
    case Wire::Int16:
    case Wire::ShortList:
        return 2;
    case Wire::Int64:
    case Wire::UInt64:
    case Wire::Double:
    case Wire::Ticks:
    case Wire::UnixTime:
        return 8;
    default:
        return 4; // of texts and lists the length
    }
}

// Adds up the least that one entry can take, for the check of a list's count. A plain entry of an
// `Int32` and a `String` needs at least 4 + 4 = 8 bytes, as an empty text still has its length.
size_t SmallestEntry(const Wire::Field& list)
{
    size_t size = 0;
    for (const Wire::Field& field : list.Fields()) {
        size += SmallestSize(field);
    }
    return list.kind == Wire::List ? 4 : size; // a record may know fewer fields
}

ActionParam::List ReadList(NetReader& reader, const Wire::Field& field)
{
    ActionParam::List list;
    const int told = field.kind == Wire::ShortList ? reader.getShort() : reader.getInt();
    // The count comes from the wire, so it goes through `CheckCount` with the smallest entry size
    // before memory is reserved for it.
    const int count = reader.CheckCount(told, SmallestEntry(field), field.count);
    list.reserve(static_cast<size_t>(count));
    for (int i = 0; i < count && !reader.Broken(); ++i) {
        // Only entries of a `List` carry their own size, which `AppendList` writes in front of
        // them. The other two kinds follow one another without a frame.
        if (field.kind == Wire::List) {
            reader.recordBegin();
        }
        list.push_back(FieldCodec::Read(reader, field.Fields()));
        if (field.kind == Wire::List) {
            reader.recordEnd();
        }
    }
    return list;
}

/// What players write is cut on arrival: names, places, posts and notices, which their fields' names tell. Letters of
/// the server's are longer.
std::string ReadText(NetReader& reader, std::string_view field)
{
    std::string text = reader.readString();
    constexpr std::string_view kShort[] = { "name", "Name", "region", "province" };
    // Compares endings, so "guild_name" and "userName" both count as names. "ontent" leaves out
    // the first letter to fit "content" and "Content" alike. Names are cut to `kMostWords` bytes,
    // the other texts matched below to four times that.
    const bool isName = std::ranges::any_of(kShort, [=](std::string_view end) { return field.ends_with(end); });
    if (isName || field.ends_with("ontent") || field.ends_with("notice") || field.ends_with("name_str")) {
        text = CutToBytes(text, isName ? kMostWords : 4 * kMostWords);
    }
    return text;
}

template <class T> void Add(std::vector<Value>& values, T value)
{
    // Names the stored type outright, so the type that the reader returns decides the alternative
    // and no conversion picks another.
    values.emplace_back(std::in_place_type<T>, std::move(value));
}

// Each kind adds exactly one value. `Read` pairs values with fields by position, so a kind that
// added none would shift all that follow.
void ReadValue(NetReader& reader, const Wire::Field& field, std::vector<Value>& values)
{
    switch (field.kind) {
    case Wire::Bool:
        return Add(values, reader.getByte() != 0);
    case Wire::Byte:
        return Add(values, reader.getByte());
    case Wire::Int16:
        return Add(values, reader.getShort());
    case Wire::Int32:
        return Add(values, reader.getInt());
    case Wire::Int64:
        return Add(values, reader.readInt64());
    case Wire::UInt64:
        return Add(values, reader.getULong());
    case Wire::Float:
        return Add(values, reader.getFloat());
    case Wire::Double:
        return Add(values, reader.getDouble());
    case Wire::String:
    case Wire::RawString:
        return Add(values, ReadText(reader, field.name));
    case Wire::Ticks:
        // Both time kinds take 8 bytes but count differently: this one holds ticks, the next goes
        // through the reader's own conversion.
        return Add(values, DateTime(reader.readInt64()));
    case Wire::UnixTime:
        return Add(values, reader.getDateTime());
    case Wire::List:
    case Wire::PlainList:
    case Wire::ShortList:
        return Add(values, ReadList(reader, field));
    }
}

/// The decimal form of a number, or the text itself.
std::string TextOf(const Value& value)
{
    return std::visit(
        [](const auto& stored) -> std::string {
            using S = std::decay_t<decltype(stored)>;
            if constexpr (std::is_same_v<S, std::string>) {
                return stored;
            } else if constexpr (std::is_same_v<S, bool>) {
                return stored ? "1" : "0";
            } else if constexpr (std::is_integral_v<S>) {
                return std::to_string(stored);
            } else if constexpr (std::is_floating_point_v<S>) {
                return Format("{0}", stored);
            } else {
                // Reached by times, lists and values that were never set.
                throw WrongType("a service takes texts and numbers only");
            }
        },
        value);
}

template <class T> void Append(Bytes& bytes, T value)
{
    // Copies the bytes as they lie in memory. On a little-endian machine the `int32_t` 258 becomes
    // 2, 1, 0, 0. The width follows from `T`, which is why callers cast first.
    const auto* raw = reinterpret_cast<const uint8_t*>(&value);
    bytes.insert(bytes.end(), raw, raw + sizeof(value));
}

void AppendText(Bytes& bytes, std::string_view text)
{
    // The length counts bytes, not letters: "é" in UTF-8 counts as 2.
    Append(bytes, static_cast<int32_t>(text.size()));
    bytes.insert(bytes.end(), text.begin(), text.end());
}

void AppendList(Bytes& body, const Wire::Field& field, const ActionParam::List& list)
{
    // The count's width has to match what `ReadList` takes for the same kind: 2 bytes here, 4 for
    // the others.
    if (field.kind == Wire::ShortList) {
        Append(body, static_cast<int16_t>(list.size()));
    } else {
        Append(body, static_cast<int32_t>(list.size()));
    }
    for (const ActionParam& entry : list) {
        // The entry is built on its own first, because its size stands in front of it and is known
        // only afterwards. Two `Int32` fields make 8 bytes, so the size written is 12.
        Bytes record;
        FieldCodec::AppendReply(record, field.Fields(), entry);
        if (field.kind == Wire::List) {
            Append(body, static_cast<int32_t>(record.size() + sizeof(int32_t))); // the size counts itself
        }
        body.insert(body.end(), record.begin(), record.end());
    }
}

void AppendValue(Bytes& body, const Wire::Field& field, const ActionParam& values)
{
    const Value* value = values.Find(field.name);
    switch (field.kind) {
    case Wire::Bool:
        // Any number other than 0 is written as 1.
        return Append(body, static_cast<uint8_t>(FieldCodec::ToNumber<int64_t>(value) != 0));
    case Wire::Byte:
        return Append(body, FieldCodec::ToNumber<uint8_t>(value));
    case Wire::Int16:
        return Append(body, FieldCodec::ToNumber<int16_t>(value));
    case Wire::Int32:
        return Append(body, FieldCodec::ToNumber<int32_t>(value));
    case Wire::Int64:
    case Wire::Ticks:
        return Append(body, FieldCodec::ToNumber<int64_t>(value));
    case Wire::UInt64:
        return Append(body, FieldCodec::ToNumber<uint64_t>(value));
    case Wire::Float:
        return Append(body, FieldCodec::ToNumber<float>(value));
    case Wire::Double:
        return Append(body, FieldCodec::ToNumber<double>(value));
    case Wire::String:
    case Wire::RawString:
        return AppendText(body, values.Get<std::string>(field.name));
    case Wire::UnixTime:
        // The stored number is taken as ticks, moved to UTC and written in seconds since 1970.
        return Append(body, DateTime(FieldCodec::ToNumber<int64_t>(value)).ToUtc().UnixSeconds());
    case Wire::List:
    case Wire::PlainList:
    case Wire::ShortList:
        return AppendList(body, field, values.GetList(field.name));
    }
}

}

ActionParam FieldCodec::Read(NetReader& reader, Wire::Fields fields)
{
    std::vector<Value> values;
    values.reserve(fields.size());
    for (const Wire::Field& field : fields) {
        ReadValue(reader, field, values);
    }
    return ActionParam(fields, std::move(values));
}

void FieldCodec::WriteRequest(NetWriter& writer, Wire::Fields fields, const ActionParam& values)
{
    for (const Wire::Field& field : fields) {
        const Value* value = values.Find(field.name);
        if (field.kind == Wire::String || field.kind == Wire::RawString) {
            // A text that is missing or unset is left out of the request altogether, while an
            // empty one is still written. Numbers have no such test and are written in any case.
            if (value && !std::holds_alternative<std::monostate>(*value)) {
                // The last argument is the one place in this code where `String` and `RawString`
                // are treated differently.
                writer.writeString(field.name, values.Get<std::string>(field.name), field.kind == Wire::String);
            }
        } else if (field.kind == Wire::UInt64) {
            // Kept apart from the signed kinds, so that values above the signed range aren't read
            // as `int64_t` on the way.
            writer.writeInt64(field.name, FieldCodec::ToNumber<uint64_t>(value));
        } else if (field.kind == Wire::Int64 || field.kind == Wire::Ticks) {
            // The cast keeps the bits: -1 goes out as the highest unsigned number and turns back
            // into -1 when read as signed.
            writer.writeInt64(field.name, static_cast<uint64_t>(FieldCodec::ToNumber<int64_t>(value)));
        } else {
            // Smaller whole numbers are widened, so a `Byte` of 7 is sent as a 32-bit 7.
            writer.writeInt32(field.name, FieldCodec::ToNumber<int32_t>(value));
        }
    }
}

void FieldCodec::AppendReply(Bytes& body, Wire::Fields fields, const ActionParam& values)
{
    for (const Wire::Field& field : fields) {
        AppendValue(body, field, values);
    }
}

void FieldCodec::WriteAll(NetWriter& writer, const ActionParam& values)
{
    // Works without a field list: each row goes out as text under its own name, in the order of
    // `ToArray`. A row that `TextOf` can't express throws, with the rows before it already
    // written.
    for (const ActionParam::Row& row : values.ToArray()) {
        writer.writeString(row.name.Text(), TextOf(row.value));
    }
}

std::vector<int> FieldCodec::Numbers(std::string_view text, std::string_view separator)
{
    // Only the first character of `separator` counts, so ", " splits at the comma. It must not be
    // empty, as `front` needs a character.
    return ServerText::Numbers(text, separator.front());
}
