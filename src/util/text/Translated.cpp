/*
 * An id without a row in the table falls back to the Chinese words, whatever the language.
 */
#include "util/text/Translated.h"

#include "settings/GameConfige.h"
#include "tables/LanguageTables.h"

std::string Util::Translated(std::string_view chinese, int id)
{
    const Maybe<const IDataMutiLanguage> row = TableMutiLanguage::GetIData(id);
    return row && GameConfige::languageType != LanguageType::中文简体 ? row->Text() : std::string(chinese);
}
