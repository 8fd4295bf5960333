#pragma once

#include "game/assets/pools/ObjectPool.h"

namespace game {

/// A pool of one row of the effect table.
class EffectPool : public ObjectPoolBase {
    COMPONENT(EffectPool, ObjectPoolBase);

public:
    using ObjectPoolBase::Initialize;
    bool Initialize(int size, int index);
    int EffectIndex() const { return mEffectIndex; }

private:
    int mEffectIndex = 0;
};

/// The same, for a template: `<EffectObjectPool mIndex="119504" mInitialSize="4"/>`. Its owner calls `Initialize`.
class EffectObjectPool : public ObjectPoolBase {
    COMPONENT(EffectObjectPool, ObjectPoolBase);

public:
    int GetIndex() const { return mIndex; }
    void OnCreated() override;

private:
    int mIndex = 0;
};

} // namespace game
