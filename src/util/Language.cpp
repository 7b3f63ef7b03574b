/*
 * Looks the text up by its id in the language table.
 */
#include "util/Language.h"

#include "tables/LanguageTables.h"

namespace Util {

std::string GetLanguageStr(int id) { return TableMutiLanguage::GetText(id); }

}
