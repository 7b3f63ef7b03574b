#pragma once

namespace Util {

bool IsEnglish(); // the player's language

}
