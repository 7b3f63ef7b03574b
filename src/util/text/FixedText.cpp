/*
 * Translates words written in the code through a catalogue keyed by the Chinese words themselves.
 * The first lookup reads all files of the catalogue, and later ones share the result. Lookups that
 * find no translation fall back to the Chinese, except `FixedEnglish`, which returns nothing.
 */
#include "util/text/FixedText.h"

#include "engine/storage/Files.h"
#include "settings/GameConfige.h"
#include "tables/AnimalSheets.h"
#include "tables/LanguageTables.h"
#include "util/text/Language.h"

namespace {

struct FixedWording {
    std::string english, traditional;
};

/// Of several rows for the same words the first one counts.
Dict<std::string, FixedWording> ReadFixedTexts()
{
    const AnimalSheets animals;
    Dict<std::string, FixedWording> catalogue;
    for (const std::string& path : Files::ListContent("languages/fixed")) {
        std::string text = Text::Replace(Files::ReadContent(path).value_or(""), "\r", "");
        // Added after the file's own rows, so these win over a row for the same words.
        text += "\n" + animals.RowsFor(text, AnimalSheets::kFixedTexts);
        for (const std::string_view line : Text::SplitViews(text, '\n')) {
            std::vector<std::string> cells = Text::Split(Text::Replace(line, "\\n", "\n"), "\t");
            if (cells.size() > 1 && !catalogue.Contains(cells[0])) {
                // A row may lack the traditional wording, which then is empty; cells after the
                // third are dropped.
                cells.resize(3);
                catalogue.Set(cells[0], { cells[1], cells[2] });
            }
        }
    }
    return catalogue;
}

Maybe<const FixedWording> FindWording(std::string_view chinese)
{
    // Never changed after it is read, so the views that `FixedEnglish` and `FixedTraditional` take
    // from it stay valid.
    static const Dict<std::string, FixedWording> catalogue = ReadFixedTexts();
    return catalogue.Find(chinese);
}

}

std::string Util::FixedText(std::string_view chinese)
{
    const Maybe<const FixedWording> wording = FindWording(chinese);
    std::string_view words;
    if (wording && GameConfige::languageType == LanguageType::ENGLISH) {
        words = wording->english;
    } else if (wording && GameConfige::languageType == LanguageType::中文正體) {
        words = wording->traditional;
    }
    return std::string(words.empty() ? chinese : words);
}

std::string_view Util::FixedEnglish(std::string_view chinese)
{
    const Maybe<const FixedWording> wording = FindWording(chinese);
    return wording ? std::string_view(wording->english) : std::string_view();
}

std::string_view Util::FixedTraditional(std::string_view chinese)
{
    const Maybe<const FixedWording> wording = FindWording(chinese);
    // The fallback is the caller's own view and lives only as long as the caller's text.
    return wording && !wording->traditional.empty() ? std::string_view(wording->traditional) : chinese;
}

std::string Util::WordsOf(std::string_view cell)
{
    // A cell that reads as a number is always taken as an id.
    const std::optional<int> id = ParseNumber<int>(cell);
    return id ? GetLanguageStr(*id) : FixedText(cell);
}

std::string Util::WordsOf(std::string_view cell, int id)
{
    const Maybe<const IDataMutiLanguage> row = TableMutiLanguage::GetIData(id);
    return row && GameConfige::languageType != LanguageType::中文简体 ? row->Text() : FixedText(cell);
}
