/*
 * Holds one element's attributes as a list that shrinks while callers take out what they know;
 * what remains can then go to a component as its settings. A value that doesn't fit is noted in a
 * second list, to be reported later, so reading goes on. HasSetting learns a class's settings by
 * letting a new component describe itself.
 */
#include "engine/layout/LayoutAttributes.h"

#include "engine/layout/Palette.h"

namespace {

class SettingNames final : public Settings {
public:
    std::vector<std::string> names;

private:
    void Visit(std::string_view name, SettingField) override { names.emplace_back(name); }
};

}

void LayoutAttributes::Set(std::string_view name, std::string value)
{
    if ((name == "color" || name == "outline") && !value.starts_with('#')) {
        // A palette name becomes its number, such as 0x3B2245 to "#3B2245"; an unknown one is
        // noted and turns white.
        const std::optional<uint32_t> color = PaletteColor(value);
        if (!color) {
            Refuse(name, value);
        }
        value = "#" + FormatArg(color.value_or(0xFFFFFF)).Write("X6");
    }
    const auto known = std::ranges::find(_entries, name, &Entry::first);
    if (known != _entries.end()) {
        known->second = std::move(value);
    } else {
        _entries.emplace_back(name, std::move(value));
    }
}

std::optional<std::string> LayoutAttributes::Take(std::string_view name)
{
    const auto known = std::ranges::find(_entries, name, &Entry::first);
    if (known == _entries.end()) {
        return std::nullopt;
    }
    // Moved out before the erasure, which ends the entry.
    std::string value = std::move(known->second);
    _entries.erase(known);
    return value;
}

std::string LayoutAttributes::TakeLengths(std::string_view name, char between)
{
    const std::string text = Take(name, "");
    for (std::string_view length : Text::SplitViews(text, between)) {
        // "30%" is checked as "30"; "*" and empty parts pass. A refused text is still returned
        // whole.
        length.remove_suffix(length.ends_with('%') ? 1 : 0);
        if (!length.empty() && length != "*" && !ParseNumber<float>(length)) {
            Refuse(name, text);
        }
    }
    return text;
}

bool LayoutAttributes::Has(std::string_view name) const
{
    return std::ranges::find(_entries, name, &Entry::first) != _entries.end();
}

bool HasSetting(std::string_view className, std::string_view name)
{
    // A class is asked once; one that the table doesn't know keeps an empty list.
    static Dict<std::string, std::vector<std::string>> known;
    if (!known.Contains(className)) {
        SettingNames settings;
        if (const Maybe<const ComponentClass> entry = ComponentTable::Instance().Find(className)) {
            entry->make()->Describe(settings);
            settings.names.emplace_back("enabled");
        }
        known.Set(className, std::move(settings.names));
    }
    return std::ranges::find(*known.Find(className), name) != known.Find(className)->end();
}
