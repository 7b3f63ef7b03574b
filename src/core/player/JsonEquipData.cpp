/*
 * Turns equipment properties and gem ids into compact text and back. Of a property only id and
 * value are written, so isLock and subId come back as defaults.
 */
#include "core/player/JsonEquipData.h"

#include <charconv>

// Large values get an exponent, which to_chars writes with a small e, hence the upper case:
// 1234567936 becomes 1.234568E+09. No terminator is written, so the returned end pointer sets the
// length.
std::string JsonEquipData::ToSevenDigits(float value)
{
    char text[24];
    return Text::ToUpper({ text, std::to_chars(text, std::end(text), value, std::chars_format::general, 7).ptr });
}

std::string JsonEquipData::GetPropertyListToString(const std::vector<PropertyData>& properties)
{
    std::string text;
    for (const PropertyData& property : properties) {
        text += Format("{0},{1};", property.id, ToSevenDigits(property.value));
    }
    return text;
}

std::vector<PropertyData> JsonEquipData::GetStringToProperList(std::string_view text)
{
    std::vector<PropertyData> properties;
    for (const std::string_view piece : Text::SplitViews(text, ';')) {
        // Each property ends in a semicolon, so "3,0.5;" leaves an empty last piece, which must be
        // skipped rather than parsed.
        if (!piece.empty()) {
            const auto parts = Text::SplitViews(piece, ',');
            properties.push_back(
                { .id = ParseNumber<int>(parts[0]).value(), .value = ParseNumber<float>(parts.at(1)).value() });
        }
    }
    return properties;
}

std::string JsonEquipData::GetGemListToString(const std::vector<int>& gems)
{
    std::string text;
    for (const int gem : gems) {
        text += text.empty() ? ToText(gem) : "," + ToText(gem);
    }
    return text;
}

std::vector<int> JsonEquipData::GetStringToGemList(std::string_view text)
{
    std::vector<int> gems;
    for (const std::string_view piece : Text::SplitViews(text, ',')) {
        if (!piece.empty()) {
            gems.push_back(ParseNumber<int>(piece).value());
        }
    }
    return gems;
}
