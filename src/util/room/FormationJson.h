#pragma once

#include "base/Maybe.h"

#include <string>
#include <string_view>

struct FormationData;

namespace Util {

/// A formation as the text that the server keeps, opponents receive and stage templates hold.
std::string GetFormationToJson(const FormationData& formationData);
/// Throws when the text isn't a formation.
Ptr<FormationData> GetJosnToFormationData(std::string_view text);

}
