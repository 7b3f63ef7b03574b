/*
 * Finds and masks blocked words in texts, and builds random names from three drawn parts. The
 * block list goes into a WordFilter as UTF-16, and a text is converted the same way before it is
 * scanned, so places and lengths agree. Names are drawn again until one is short enough or the
 * tries run out.
 */
#include "tables/social/WordTables.h"
#include "core/Manager.h"
#include "util/Random.h"
#include "util/text/FixedText.h"

TableBlockWord& TableBlockWord::Instance() { return Singleton<TableBlockWord>::Instance(); }

TableServerNames& TableServerNames::Instance() { return Singleton<TableServerNames>::Instance(); }

TableRandomName& TableRandomName::Instance() { return Singleton<TableRandomName>::Instance(); }

void TableBlockWord::OnInitialized()
{
    // Without this, words that a reload no longer lists would stay blocked.
    _filter.Clear();
    for (const DataBlockWord& row : Values()) {
        InitBlockWords(row.words);
    }
}

void TableBlockWord::InitBlockWords(const Strings& badwords)
{
    for (const std::string& word : badwords) {
        _filter.Add(Text::ToUtf16(word));
    }
}

bool TableBlockWord::IsBlocking(std::string_view text) const
{
    const std::u16string units = Text::ToUtf16(text);
    for (size_t i = 0; i < units.size(); ++i) {
        if (_filter.WordAt(units, i) > 0) {
            return true;
        }
    }
    return false;
}

std::string TableBlockWord::FilterWords(std::string_view text) const
{
    constexpr std::u16string_view kSpecial = u"习胡刁李彭朱毛温瘟周邓江汪林陈刘贺王";
    std::u16string units = Text::ToUtf16(text);
    if (units.find_first_of(kSpecial) != std::u16string::npos) {
        // Blanks and '&' go from the whole text, not only next to the special characters, and they
        // are not put back even if nothing gets masked.
        std::erase_if(units, [](char16_t unit) { return unit == u' ' || unit == u'&'; });
    }
    for (size_t i = 0; i < units.size();) {
        const size_t length = _filter.WordAt(units, i);
        if (length == 0) {
            ++i;
            continue;
        }
        const std::u16string word = units.substr(i, length);
        // Masks this occurrence and the later ones of the same word in one go. The mask is as long
        // as the word, so positions stay valid: with "ab" blocked, "xabyab" becomes "x**y**".
        for (size_t at = i; at != std::u16string::npos; at = units.find(word, at + length)) {
            units.replace(at, length, length, u'*');
        }
        i += length;
    }
    return Text::FromUtf16(units);
}

std::string TableRandomName::GetRandomName(bool isDefault)
{
    const auto draw = [&](std::string DataRandomName::* part, int32_t DataRandomName::* tag) {
        // A default name draws only from parts tagged 1. Otherwise any tag from 1 up will do, so a
        // part tagged 2 joins in, while one tagged 0 is left out of both.
        const auto pool = Where([=](const DataRandomName& row) { return isDefault ? row.*tag == 1 : row.*tag >= 1; });
        // An empty pool adds an empty part, as there would be no row to index.
        return Util::FixedText(pool.empty() ? "" : pool[Util::RandomRange(static_cast<int32_t>(pool.size()))]->*part);
    };
    constexpr size_t kMostCharacters = 10;
    constexpr int kTries = 100; // then the parts are too long, and the name is cut
    for (int i = 0; i < kTries; ++i) {
        _lastRandomName = draw(&DataRandomName::name_1, &DataRandomName::name_1_tag)
            + draw(&DataRandomName::name_2, &DataRandomName::name_2_tag)
            + draw(&DataRandomName::name_3, &DataRandomName::name_3_tag);
        if (Text::Utf16Length(_lastRandomName) <= kMostCharacters) {
            return _lastRandomName;
        }
    }
    return _lastRandomName = Text::Utf16Substring(_lastRandomName, 0, kMostCharacters);
}
