#pragma once

#include "base/Maybe.h"

#include <string_view>

class Label;

namespace UILabelExpand {

/// Writes a text in which <img="icon-coin"> stands for that picture. The pictures are the label's children.
void UpdateIconAndText(Maybe<Label> label, std::string_view text);

}
