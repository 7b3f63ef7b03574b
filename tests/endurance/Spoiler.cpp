/*
 * Makes bad messages in two ways. One walks the fields of a message and swaps some values for
 * extreme ones before the writer encodes it, so the form stays right and the content doesn't. The
 * other works on the finished bytes and knows nothing of fields. Both draw from the same
 * generator, so the result depends on the seed and on the order of the calls.
 */
#include "tests/endurance/Spoiler.h"

#include "protocol/ReplyWriter.h"

#include <limits>

Bytes Spoiler::WithExtremes(const ActionKind& kind, const ActionParam& values)
{
    constexpr size_t kRarities[] = { 1, 3, 10 };
    // Drawn once per message: 1 spoils every value, 10 about a tenth of them, which lets a message
    // get further before something odd turns up.
    _rarity = AnyOf(kRarities);
    if (kind.replies.empty()) {
        return ReplyWriter::Body(kind, Spoil(kind.reply, values, 0));
    }
    const Wire::Answer& answer = kind.replies[Below(kind.replies.size())];
    ActionParam spoiled = Spoil(answer.Fields(), {}, 0);
    // Set after the spoiling, so that the answer keeps the name of its function whatever happened
    // to the fields.
    spoiled.Set("function", answer.function);
    return ReplyWriter::Body(kind, spoiled);
}

ActionParam Spoiler::Spoil(Wire::Fields fields, const ActionParam& values, int depth)
{
    constexpr size_t kLengths[] = { 0, 1, 3, 12 };
    std::vector<ActionParam::Value> spoiled;
    for (const Wire::Field& field : fields) {
        const ActionParam::Value* sound = values.Find(field.name);
        const bool spoils = Below(_rarity) == 0;
        // Each field adds exactly one value, a plain one here or a list below, because the result
        // pairs values with fields by position.
        if (field.Fields().empty()) {
            spoiled.push_back(spoils ? Extreme(field.kind) : sound ? *sound : Plausible(field.kind));
            continue;
        }
        ActionParam::List records = values.GetList(field.name);
        if (spoils || !sound) {
            // Deeper lists get shorter, which keeps nested ones from multiplying: 12 stays 12 at
            // depth 0, and becomes 6 at depth 1 and 3 at depth 2. Added records are copies of the
            // first, or empty ones whose values are then made up.
            records.resize(AnyOf(kLengths) >> depth, records.empty() ? ActionParam() : records.front());
        }
        for (ActionParam& record : records) {
            record = Spoil(field.Fields(), record, depth + 1);
        }
        spoiled.emplace_back(std::move(records));
    }
    return { fields, std::move(spoiled) };
}

ActionParam::Value Spoiler::Extreme(Wire::Kind kind)
{
    using Wide = std::numeric_limits<int64_t>;
    constexpr int64_t kWhole[] = { 0, -1, INT32_MAX, INT32_MIN, INT32_MAX - 1, 1'000'000, -1000, 255 };
    constexpr int64_t kWide[] = { 0, -1, Wide::max(), Wide::min(), int64_t { 1 } << 40, 3'155'378'975'999'999'999 };
    constexpr double kReal[] = { 0, -1, 1e30, -1e30, std::numeric_limits<double>::infinity(), NAN };
    constexpr std::string_view kTexts[]
        = { "", ",", ";;,,|", "0", "-1", "2147483647", "2147483647,2147483647", "-2147483648,-2147483648,-2147483648;",
              "80001,-5;0,0;", "1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1,1;1;1;1", "99999999999999999999", "{0}{9}{",
              "[ff0000][url=][-][", "../../x", "{}", "[]", "{\"actorList\":[{}]}", "\xff\xfe\xe4\xb8", "喵\n\n\n\n喵" };
    constexpr size_t kLongText = 5000;
    switch (kind) {
    case Wire::String:
    case Wire::RawString:
        // One text in nineteen is the long one, as the draw runs over the number of entries in the
        // table.
        return Below(std::size(kTexts)) == 0 ? std::string(kLongText, 'W') : std::string(AnyOf(kTexts));
    case Wire::Float:
    case Wire::Double:
        return AnyOf(kReal);
    case Wire::UnixTime:
        return Below(2) == 0 ? DateTime() : DateTime(9999, 12, 30);
    case Wire::Int64:
    case Wire::UInt64:
    case Wire::Ticks:
        return AnyOf(kWide);
    default:
        return AnyOf(kWhole);
    }
}

/// What has a chance to pass for a flag, a kind, a row, an animal, an item or a player.
ActionParam::Value Spoiler::Plausible(Wire::Kind kind)
{
    // The 1 stands three times among twelve, so it comes up in a quarter of the draws.
    constexpr int kNumbers[] = { 0, 1, 1, 1, 2, 3, 5, 30, 501, 1001, 10001, 80001 };
    constexpr std::string_view kTexts[] = { "", "1", "1,1", "80001,5;80004,2", "1,2,3", "喵" };
    switch (kind) {
    case Wire::String:
    case Wire::RawString:
        return std::string(AnyOf(kTexts));
    case Wire::Ticks:
    case Wire::UnixTime:
        return DateTime::UtcNow();
    default:
        return AnyOf(kNumbers);
    }
}

Bytes Spoiler::Mutated(Bytes body)
{
    constexpr uint8_t kBytes[] = { 0, 1, 0x7F, 0x80, 0xFF, ',', ';', '9' };
    constexpr size_t kMostChanges = 4, kMostAdded = 16;
    // An empty body has to go this way, since a place below 0 bytes would mean a division by zero.
    // The new length runs from 0 to 15 above the old: 100 bytes become 0 to 115, and added bytes
    // are all alike.
    if (body.empty() || Below(4) == 0) {
        body.resize(Below(body.size() + kMostAdded), AnyOf(kBytes));
        return body;
    }
    // One to four changes. They may hit the same place or write the byte that was there, so now
    // and then a body comes out as it was.
    for (size_t changes = 1 + Below(kMostChanges); changes > 0; --changes) {
        const size_t place = Below(body.size());
        body[place] = AnyOf(kBytes);
    }
    return body;
}
