/*
 * Keeps one table of settings as text, filled from two files when something first asks for a
 * value. Later changes go through Set and Reload. The number and truth getters convert the stored
 * text anew at each call.
 */
#include "engine/storage/Variables.h"

#include "base/Dict.h"
#include "base/Numbers.h"
#include "base/Text.h"
#include "engine/storage/Files.h"

namespace {

using Texts = Dict<std::string, std::string>;

void ReadFile(std::string_view path, Texts& values)
{
    const std::string text = Files::ReadText(path).value_or("");
    for (const std::string_view line : Text::SplitViews(text, '\n')) {
        // Only the first '=' splits, so "a = b=c" gives a the value "b=c". Without any, substr
        // takes the whole line as the name and the test below drops it.
        const size_t sign = line.find('=');
        const std::string name = Text::Trim(line.substr(0, sign));
        if (sign != std::string_view::npos && !name.starts_with('#')) {
            values.Set(name, Text::Trim(line.substr(sign + 1)));
        }
    }
}

Texts ReadFiles()
{
    Texts values;
    // The order matters: Set replaces, so the data folder's file overrides this one.
    ReadFile(Files::ContentRoot() + "/settings.txt", values);
    ReadFile(Files::DataRoot() + "/settings.txt", values);
    return values;
}

Texts& All()
{
    static Texts values = ReadFiles();
    return values;
}

}

namespace Variables {

std::string GetText(std::string_view name, std::string_view fallback) { return All().Get(name, std::string(fallback)); }
int GetInt(std::string_view name, int fallback) { return NumberOr(GetText(name), fallback); }
float GetFloat(std::string_view name, float fallback) { return NumberOr(GetText(name), fallback); }

bool GetBool(std::string_view name, bool fallback)
{
    const std::string value = Text::ToLower(GetText(name));
    // An empty value, as in "name =", gives the fallback just like a missing name.
    return value.empty() ? fallback : value == "1" || value == "true" || value == "yes" || value == "on";
}

void Set(std::string_view name, std::string_view value) { All().Set(name, std::string(value)); }
void Reload() { All() = ReadFiles(); }

}
