/*
 * Gives object pools their template by effect index, one through Initialize and the other when it
 * is created; the base Initialize fails without a template.
 */
#include "game/assets/pools/EffectPool.h"

#include "engine/core/Describe.h"
#include "game/assets/EffectManager.h"

namespace game {

DESCRIBE(EffectPool) {}

bool EffectPool::Initialize(int size, int index) {
    mInitialSize = size;
    mEffectIndex = index;
    mPoolTemplate = EffectManager::GetResource(index);
    return Initialize();
}

DESCRIBE(EffectObjectPool) {
    FIELD(mIndex);
}

void EffectObjectPool::OnCreated() {
    mPoolTemplate = EffectManager::GetResource(mIndex);
}

} // namespace game
