#pragma once

#include "engine/scene/Component.h"
#include "game/puzzle/board/BoardTypes.h"

#include <map>

namespace game {

class EffectPool;
struct BlockData;

/// Keeps the board's effects ready, by their rows in the effect table. Its units are UI units.
class FxPools final : public Component {
    COMPONENT(FxPools, Component);

public:
    static constexpr int BlockWDraggingFx = 119000;
    static constexpr int BlockHDraggingFx = 119001;
    static constexpr int BlockExplosionLocked = 119035;
    static constexpr int BlockExplosionDark = 119036;
    static constexpr int DarkLiftFx = 119037;
    static constexpr int MergeFx = 119201;
    static constexpr int MissileTrailFx = 119861;
    static constexpr int RainbowTrailFx = 119504;
    static constexpr int RainbowMatchFx = 119505;
    static constexpr int RainbowReadyFx = 119638;

    /// Pools for the effects above, and for those of all special blocks.
    void Initialize();
    /// Pools for what a piece shows when it is hit or breaks, so that nothing loads at a tap.
    void AddPoolsOf(const BlockData& block);
    /// Takes back all that is in use.
    void Reset();

    /// With as many as its row says. Null for a row that wants no pool, or has no template.
    EffectPool* AddPool(int effectIndex);
    /// At that place in the world. Null without a row or template.
    SceneObject* GetPoolOrInstanceObject(int effectIndex, Vec2 position);

private:
    std::map<int, Link<EffectPool>> mPools;
};

} // namespace game
