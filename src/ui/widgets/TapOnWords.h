#pragma once

#include "engine/object/Node.h"

#include <vector>

/// Marks the words "tap to go on": floating lines keep clear of them.
class TapOnWords : public Component {
public:
    static const std::vector<Ref<TapOnWords>>& Active() { return active; }

    void OnEnable() override { active.emplace_back(*this); }
    void OnDisable() override { std::erase(active, Ref<TapOnWords>(*this)); }

private:
    static inline std::vector<Ref<TapOnWords>> active;
};
