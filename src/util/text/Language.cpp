/*
 * Passes the lookup of a language id on to the table.
 */
#include "util/text/Language.h"

#include "tables/LanguageTables.h"

namespace Util {

std::string GetLanguageStr(int id) { return TableMutiLanguage::GetText(id); }

}
