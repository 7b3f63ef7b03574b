#pragma once

#include "engine/object/Template.h"

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

/// The attributes of one element, with all that "{…}" stands for filled in and colours by number.
class LayoutAttributes {
public:
    using Entry = std::pair<std::string, std::string>;

    void Set(std::string_view name, std::string value);
    std::optional<std::string> Take(std::string_view name);
    std::string Take(std::string_view name, std::string_view fallback)
    {
        return Take(name).value_or(std::string(fallback));
    }
    template <class T> T TakeNumber(std::string_view name, T fallback)
    {
        const std::string text = Take(name, "");
        const std::optional<T> number = ParseNumber<T>(text);
        if (!text.empty() && !number) {
            Refuse(name, text);
        }
        return number.value_or(fallback);
    }
    /// One of `names`, which stand in order of value.
    template <class E> E TakeNamed(std::string_view name, std::span<const std::string_view> names, E fallback)
    {
        const std::optional<std::string> text = Take(name);
        const auto found = text ? std::find(names.begin(), names.end(), *text) : names.end();
        if (text && found == names.end()) {
            Refuse(name, *text);
        }
        return found == names.end() ? fallback : static_cast<E>(found - names.begin());
    }
    bool TakeFlag(std::string_view name)
    {
        constexpr std::string_view kFlags[] = { "0", "1" };
        return TakeNamed(name, kFlags, false);
    }
    /// The text of lengths such as "12", "30%", "*" or none.
    std::string TakeLengths(std::string_view name, char between);
    bool Has(std::string_view name) const;
    /// What nobody took.
    const std::vector<Entry>& Left() const { return _entries; }
    /// Values that their attributes don't know.
    const std::vector<Entry>& Wrong() const { return _wrong; }
    void Refuse(std::string_view name, std::string_view value) { _wrong.emplace_back(name, value); }

private:
    std::vector<Entry> _entries;
    std::vector<Entry> _wrong;
};

/// Whether a component class has a setting of that name.
bool HasSetting(std::string_view className, std::string_view name);
