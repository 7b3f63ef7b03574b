#pragma once

#include "base/Ref.h"

#include <string>
#include <vector>

class Node;

/// What lies where it shouldn't: a dot or badge on a word, a passing notice on a word or button.
namespace Covers {

/// One line for each word and button of these layers that something small lies on.
std::vector<std::string> Find(const std::vector<Ref<Node>>& layers);

}
