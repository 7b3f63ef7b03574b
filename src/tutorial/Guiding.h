#pragma once

namespace Util {

/// The tutorial is at this lesson.
bool BGuidingType(int type);

}
