/*
 * Keeps unused life slots in an unlocked free list. A Tracked remembers its slot's generation, and
 * retiring raises it, so existing Refs stop matching.
 */
#include "base/Ref.h"

#include <memory>
#include <span>

namespace {

constinit LifeSlot* freeSlots = nullptr;

LifeSlot* TakeSlot()
{
    if (!freeSlots) {
        constexpr size_t kChunk = 1024;
        // never freed: a Ref may ask its slot until the process ends
        for (LifeSlot& slot : std::span(std::make_unique<LifeSlot[]>(kChunk).release(), kChunk)) {
            slot.nextFree = freeSlots;
            freeSlots = &slot;
        }
    }
    LifeSlot* slot = freeSlots;
    freeSlots = slot->nextFree;
    return slot;
}

}

Tracked::Tracked()
    : _slot(TakeSlot())
    , _generation(_slot->generation)
{
}

Tracked::~Tracked() { Retire(); }

void Tracked::Retire()
{
    // The destructor may follow an early Retire; listing the slot twice would give two objects one
    // life.
    if (!IsRetired()) {
        ++_slot->generation;
        _slot->nextFree = freeSlots;
        freeSlots = _slot;
    }
}
