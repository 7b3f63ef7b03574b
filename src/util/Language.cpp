#include "util/Language.h"

#include "base/Format.h"

namespace Util {

std::string GetLanguageStr(int id) { return ToText(id); }

}
