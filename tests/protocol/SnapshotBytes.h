#pragma once

#include "tests/net/WireBytes.h"

#include <string>
#include <string_view>
#include <vector>

/// A login snapshot put together by hand: the kinds of its 201 values in their order, ten to a row. s text, i int32,
/// l int64, d double, f float, b one byte; a capital is a list of that letter's records.
struct SnapshotBytes {
    static constexpr std::string_view kLayout = "sssiiiiABC"
                                                "lisslsssli"
                                                "iidissiiis"
                                                "iiiiiiiiii"
                                                "iiiiiiiiii"
                                                "ilsDiiisii"
                                                "slsisiisii"
                                                "iisiliisss"
                                                "ilsiisisss"
                                                "iiiiiiiiii"
                                                "ssiiiliill"
                                                "lliiibisii"
                                                "EiEiFisiss"
                                                "ssssfiiiii"
                                                "iiiiisiiss"
                                                "liliiiiiil"
                                                "llEiiiiiii"
                                                "isssssssss"
                                                "ssssGissss"
                                                "siEHEHsssi"
                                                "i";

    static constexpr const char* kNothing = "(nothing)"; // stands for the empty text

    /// A number holds its place, counted from 1; a text or an int64 is that number too, unless it is given.
    std::vector<std::string> texts = std::vector<std::string>(kLayout.size() + 1);
    std::vector<WireBytes> units, boards, seasons; // records, without their size

    WireBytes Write() const
    {
        WireBytes body;
        for (size_t i = 0; i < kLayout.size(); ++i) {
            Put(body, kLayout[i], static_cast<int>(i + 1));
        }
        return body;
    }

private:
    void Put(WireBytes& body, char kind, int place) const
    {
        switch (kind) {
        case 's':
            body.Text(texts[place] == kNothing ? "" : texts[place].empty() ? std::to_string(place) : texts[place]);
            break;
        case 'i':
            body.Int(place);
            break;
        case 'l':
            body.Long(texts[place].empty() ? place : std::stoll(texts[place]));
            break;
        case 'd':
            body.Double(place);
            break;
        case 'f':
            body.Float(static_cast<float>(place));
            break;
        case 'b':
            body.Byte(1);
            break;
        default:
            PutList(body,
                kind == 'A'       ? units
                    : kind == 'B' ? boards
                    : kind == 'D' ? seasons
                                  : std::vector<WireBytes>());
        }
    }
    static void PutList(WireBytes& body, const std::vector<WireBytes>& records)
    {
        body.Int(static_cast<int32_t>(records.size()));
        for (const WireBytes& record : records) {
            body.Record(record);
        }
    }
};
