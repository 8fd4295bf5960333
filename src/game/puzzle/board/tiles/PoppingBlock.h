#pragma once

#include "engine/render/SpriteRenderer.h"
#include "game/frame/Game.h"

namespace engine {
class ParticleSystem;
}

namespace game {

/// The picture that stays when the rules have removed a block: it waits for its turn, swells, and bursts into crumbs.
class PoppingBlock final : public Component {
    COMPONENT(PoppingBlock, Component);

public:
    struct Look {
        Asset<Sprite> sprite;
        Color crumbs;
        Vec2 scale{1, 1}; ///< As the finger has left it.
        int order = 0;
        float delay = 0;
    };

    void Begin(const Look& look);

private:
    Link<SpriteRenderer> mPicture;
    Link<ParticleSystem> mBurst;
};

} // namespace game
