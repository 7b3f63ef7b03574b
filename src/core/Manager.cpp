#include "core/Manager.h"

#include <utility>
#include <vector>

namespace {

std::vector<void (*)()>& Resets()
{
    static std::vector<void (*)()> resets;
    return resets;
}

}

void RememberManager(void (*reset)()) { Resets().push_back(reset); }

void ResetAllManagers()
{
    // The last made goes first; dropping one may make another.
    while (!Resets().empty()) {
        auto* reset = Resets().back();
        Resets().pop_back();
        reset();
    }
}
