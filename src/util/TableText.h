#pragma once

#include "base/Dict.h"
#include "tables/TableCells.h"

/// Lists inside texts: values separated by ',', groups by ';'. A value that isn't of the asked kind throws
/// `std::invalid_argument`.
namespace Util {

/// Empty pieces are skipped.
Ints GetArticle_Int(std::string_view text);
Floats GetArticle_Float(std::string_view text);
/// Each piece with its line feeds.
Strings GetArticle_String(std::string_view text);

/// An empty group gives an empty list.
IntLists GetArticle_Int_List(std::string_view text);
FloatLists GetArticle_Float_List(std::string_view text);
StringLists GetArticle_String_List(std::string_view text);

/// "key,value;key,value": groups that aren't pairs are skipped, the last value of a key counts.
Dict<int32_t, int32_t> GetDic_IntType(std::string_view text);

}
