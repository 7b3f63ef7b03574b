/*
 * Turns template lines into one table row per animal. The constructor reads each sheet into a
 * dictionary from field name to words and sorts the sheets by number. `RowsFor` picks the lines
 * that begin with a field and calls `Row` for every sheet; `Row` fills in the braces and passes
 * formulas to `Reckon`. The sheets don't change after construction.
 */
#include "tables/AnimalSheets.h"

#include "base/Log.h"
#include "base/Numbers.h"
#include "base/Text.h"
#include "engine/storage/Files.h"

#include <charconv>
#include <filesystem>

namespace {

/// Whether a field's name follows the `{` there. `{0}` is a place in a text.
bool NamesField(std::string_view line, size_t at)
{
    return at + 1 < line.size() && line[at] == '{' && std::isalpha(static_cast<unsigned char>(line[at + 1]));
}

/// Left to right: "20*10+5". What isn't whole gets two digits.
std::string Reckon(std::string_view sum)
{
    // There is no precedence: "2+3*4" gives 20, not 14. "3/2" gives "1.50".
    constexpr std::string_view kSigns = "*/+-";
    double result = 0;
    for (size_t at = 0; at < sum.size();) {
        // The search starts one past `at`, so the sign that opens this step isn't taken for its
        // end. This also lets the first number carry a minus.
        const size_t next = std::min(sum.find_first_of(kSigns, at + 1), sum.size());
        const char sign = sum[at];
        const size_t digits = at + (kSigns.find(sign) != std::string_view::npos ? 1 : 0);
        const auto number = NumberOr<double>(sum.substr(digits, next - digits));
        result = sign == '*' ? result * number
            : sign == '/'    ? result / number
                             : result + (sign == '-' ? -number : number);
        at = next;
    }
    std::array<char, 40> text {};
    const int places = result == std::trunc(result) ? 0 : 2;
    char* const end
        = std::to_chars(text.data(), text.data() + text.size(), result, std::chars_format::fixed, places).ptr;
    return { text.data(), end };
}

}

AnimalSheets::AnimalSheets()
{
    for (const std::string& path : Files::ListContent("animals")) {
        Sheet sheet;
        for (const std::string& line : Text::Split(Files::ReadContent(path).value_or(""), "\n", true)) {
            std::vector<std::string> cells = Text::Split(Text::Replace(line, "\r", ""), "\t");
            // Pads short lines, so that every field has three words, empty where the sheet gives
            // none, and the range below is valid.
            cells.resize(4);
            sheet.Set(cells[0], { cells.begin() + 1, cells.end() });
        }
        sheet.Set("species", { std::filesystem::path(path).stem().string() });
        _sheets.push_back(std::move(sheet));
    }
    std::ranges::sort(_sheets, {}, [](const Sheet& sheet) { return NumberOr(sheet.Get("number", { "" })[0]); });
}

std::string AnimalSheets::RowsFor(std::string_view text, FirstWords firstWords) const
{
    std::string rows;
    for (const std::string_view line : Text::SplitViews(text, '\n')) {
        // A line that doesn't begin with a field gets an empty span and so makes no rows.
        for (const Sheet& sheet : NamesField(line, 0) ? std::span(_sheets) : std::span<const Sheet>()) {
            rows += Row(line.substr(0, line.find_last_not_of('\r') + 1), sheet, firstWords);
        }
    }
    return rows;
}

std::string AnimalSheets::Row(std::string_view line, const Sheet& sheet, FirstWords firstWords)
{
    std::string row;
    size_t cell = 0;
    for (size_t at = 0; at < line.size(); ++at) {
        // Tabs are counted before anything else, so `cell` is already the column of whatever
        // follows the tab.
        cell += line[at] == '\t' ? 1 : 0;
        if (!NamesField(line, at)) {
            row += line[at];
            continue;
        }
        const size_t end = std::min(line.find('}', at), line.size());
        std::string_view formula = line.substr(at + 1, end - at - 1);
        const bool mayBeEmpty = formula.ends_with('?');
        formula.remove_suffix(mayBeEmpty ? 1 : 0);
        const std::string_view field = formula.substr(0, formula.find_first_of("*/+-"));
        const auto words = sheet.Find(std::string(field));
        if (!words) {
            Log::Error("The {0} has no \"{1}\" in its sheet", sheet.Get("species")[0], field);
        }
        // A field that the sheet lacks drops the whole row even with `?`; the mark only excuses an
        // empty one.
        if (!words || (words->front().empty() && !mayBeEmpty)) {
            return "";
        }
        // With `kTexts`, cells 1, 2 and 3 take words 0, 1 and 2. With `kTables` the first word
        // serves up to cell 1000.
        const size_t language = cell > firstWords ? cell - firstWords : 0;
        // The size check matters for "species", which is stored with a single word. A missing
        // translation falls back to the first word.
        const bool translated = language < words->size() && !(*words)[language].empty();
        const std::string& value = (*words)[translated ? language : 0];
        // For number 3, `{number*10+5}` becomes "3*10+5" and then "35".
        row += field == formula ? value : Reckon(value + std::string(formula.substr(field.size())));
        // Stops on the closing brace; the loop's increment steps past it.
        at = end;
    }
    return row + "\n";
}
