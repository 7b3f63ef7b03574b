#pragma once

#include "base/Bytes.h"
#include "net/ActionParam.h"
#include "protocol/ActionFactory.h"

#include <random>

/// Makes of a message what no sound server would send, by a seed.
class Spoiler {
public:
    explicit Spoiler(uint32_t seed)
        : _chance(seed)
    {
    }

    /// Well formed, with extreme values in place of some. Those that `values` lacks are made up; of a service's, all.
    Bytes WithExtremes(const ActionKind& kind, const ActionParam& values);
    /// Cut, prolonged, or with some bytes changed.
    Bytes Mutated(Bytes body);

private:
    ActionParam Spoil(Wire::Fields fields, const ActionParam& values, int depth);
    ActionParam::Value Extreme(Wire::Kind kind);
    ActionParam::Value Plausible(Wire::Kind kind);
    size_t Below(size_t count) { return _chance() % count; }
    template <class T, size_t N> T AnyOf(const T (&choices)[N]) { return choices[Below(N)]; }

    std::mt19937 _chance;
    size_t _rarity = 1; // one value in so many is spoiled
};
