/*
 * A hash table with open addressing that maps hashes to positions in the entries of a Dict. Next
 * and Put both start at the slot given by the hash's low bits and step forward, so no empty slot
 * may lie between an entry and its home. Remove restores that rule, and Add keeps a quarter of the
 * slots free so that the walks end.
 */
#include "base/Dict.h"

#include <algorithm>
#include <random>

namespace {

/// The upper half: there multiplying spreads a key.
uint32_t Short(uint64_t hash) { return static_cast<uint32_t>(hash >> 32); }

}

uint32_t DictIndex::Next(uint64_t hash, uint32_t& cursor) const
{
    if (_slots.empty()) {
        return kNone;
    }
    const uint32_t wanted = Short(hash);
    while (true) {
        const Slot& slot = _slots[(wanted + cursor++) & (_slots.size() - 1)];
        if (slot.place == kNone || slot.hash == wanted) {
            return slot.place;
        }
    }
}

void DictIndex::Add(uint64_t hash, uint32_t place)
{
    // Eight slots take six entries; the seventh makes 28 > 24 and doubles the table. An empty
    // table grows at once.
    if ((_used + 1) * 4 > _slots.size() * 3) {
        Grow();
    }
    Put({ Short(hash), place });
    ++_used;
}

// The place must be stored here.
void DictIndex::Remove(uint32_t place)
{
    const size_t mask = _slots.size() - 1;
    size_t hole = 0;
    for (size_t i = 0; i < _slots.size(); ++i) {
        if (_slots[i].place == place) {
            hole = i;
        } else if (_slots[i].place != kNone && _slots[i].place > place) {
            --_slots[i].place;
        }
    }
    // close the gap, so that look-ups still reach the slots that had moved past it
    for (size_t i = (hole + 1) & mask; _slots[i].place != kNone; i = (i + 1) & mask) {
        const size_t fromHome = (i - _slots[i].hash) & mask;
        // An entry moves only if its home isn't behind the hole. With the hole at 3, an entry at 5
        // with home 3 moves; one with home 4 stays.
        if (fromHome >= ((i - hole) & mask)) {
            _slots[hole] = _slots[i];
            hole = i;
        }
    }
    _slots[hole] = {};
    --_used;
}

void DictIndex::Clear()
{
    _slots.clear();
    _used = 0;
}

uint64_t DictIndex::Seed()
{
    static const uint64_t seed = uint64_t { std::random_device()() } << 32 | std::random_device()();
    return seed;
}

void DictIndex::Grow()
{
    std::vector<Slot> old(std::max<size_t>(8, _slots.size() * 2));
    old.swap(_slots);
    // Slots keep their hash, so no keys are needed.
    for (const Slot& slot : old) {
        if (slot.place != kNone) {
            Put(slot);
        }
    }
}

void DictIndex::Put(Slot slot)
{
    size_t i = slot.hash & (_slots.size() - 1);
    while (_slots[i].place != kNone) {
        i = (i + 1) & (_slots.size() - 1);
    }
    _slots[i] = slot;
}
