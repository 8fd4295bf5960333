/*
 * Gives each `Referable` a place in the handle table, reusing the one freed last before taking a
 * fresh one, and doubles the table when it is full.
 */
#include "engine/core/Ref.h"

#include <algorithm>

namespace engine {
namespace {

constexpr uint32_t kFirstCapacity = 4096;

// Plain data that is never torn down, so that handles work before and after everything else.
constinit detail::Slot gFirstSlots[kFirstCapacity];
uint32_t gCapacity = kFirstCapacity;
uint32_t gUsed = 1;
uint32_t gFirstFree = 0;

void Grow() {
    auto* larger = new detail::Slot[size_t{gCapacity} * 2];
    std::copy_n(detail::gSlots, gCapacity, larger);
    // The first table is static storage and must not be deleted.
    if (detail::gSlots != gFirstSlots) delete[] detail::gSlots;
    detail::gSlots = larger;
    gCapacity *= 2;
}

} // namespace

constinit detail::Slot* detail::gSlots = gFirstSlots;

Referable::Referable() : mSlot(gFirstFree) {
    if (mSlot != 0) {
        gFirstFree = detail::gSlots[mSlot].nextFree;
    } else {
        if (gUsed == gCapacity) Grow();
        mSlot = gUsed++;
    }
    detail::gSlots[mSlot].target = this;
}

Referable::~Referable() {
    Withdraw();
    detail::Slot& slot = detail::gSlots[mSlot];
    // `Link`s to the old occupant stop matching before the place goes to another.
    ++slot.occupant;
    slot.nextFree = gFirstFree;
    gFirstFree = mSlot;
}

} // namespace engine
