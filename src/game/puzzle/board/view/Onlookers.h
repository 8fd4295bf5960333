#pragma once

#include "engine/render/ParticleSystem.h"
#include "engine/render/SpriteRenderer.h"
#include "game/frame/Game.h"

namespace game {

/// A boss at his last hit.
struct BeatenBoss {
    Asset<Sprite> look;
    Vec2 position;    ///< Of his middle, in the world.
    float growth = 1; ///< How much larger he is from then on.
};

/// Who looks out of the clouds at the fireworks of a win: Bram, Pip, and the bosses that the player has beaten. Its
/// origin is the clouds' upper edge, its units are UI units.
class Onlookers final : public Component {
    COMPONENT(Onlookers, Component);

public:
    /// He leaps into the clouds: at once if the stage goes on, or else as night falls.
    void Join(BeatenBoss boss);
    void LetNightFall();
    /// By day the clouds are empty.
    void LetDayBreak();

private:
    Routine LeaveCells(Ref<SceneObject> boss, float growth);
    void SeatBosses();

    Link<SceneObject> mNight;
    Link<ParticleSystem> mSplash;
    Link<SceneObject> mBram;
    Link<SceneObject> mPip;
    // Each boss has one of both.
    std::vector<Link<SpriteRenderer>> mLeaping;
    std::vector<Link<SpriteRenderer>> mSeated;

    std::vector<BeatenBoss> mBosses;
};

} // namespace game
