/*
 * Names the reference lists that battle code passes around; forward declarations suffice here.
 */
#pragma once

#include "base/Ref.h"

#include <vector>

class ATKAndDamage;
class Node;

using NodeList = std::vector<Ref<Node>>;
using ATKList = std::vector<Ref<ATKAndDamage>>;
