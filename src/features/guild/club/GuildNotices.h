#pragma once

namespace Util {

/// A daily task of the guild has reached its target.
bool IsGuildTaskRed();

}
