#pragma once

#include "engine/motion/Curve.h"
#include "engine/render/Renderer.h"

#include <vector>

namespace engine {

struct Sprite;

/// Where in its `area` a particle is born. On a `Ring` it flies outwards, whatever the direction says.
NAMED_ENUM(EmitterShape, Box, Disc, Ring);

/// In `World` space a particle stays behind when its object moves on; in `Local` space it moves along.
NAMED_ENUM(ParticleSpace, World, Local);

/// Whether a call also concerns the particle systems on the objects below.
enum class Subsystems { Include, Skip };

/// The fields of a `ParticleSystem`. Lengths are in its object's units, angles in degrees, times in seconds.
/// Where a `Vec2` says "from, to", each particle draws its own number; content may write one number for both.
struct ParticleSettings {
    std::vector<Asset<Sprite>> sprites; ///< Each particle takes one.
    std::vector<Color> colors;          ///< Each particle takes one. The renderer's colour tints them all.

    int burst = 0;  ///< So many at the start of each round.
    float rate = 0; ///< So many each second.
    float delay = 0;
    float duration = 1; ///< Of a round.
    bool loop = false;
    int limit = 500; ///< No more live at once.

    EmitterShape shape = EmitterShape::Box;
    Vec2 area;            ///< The shape's width and height.
    float direction = 90; ///< Upwards.
    float spread = 360;   ///< The whole fan around the direction.
    Vec2 speed;           ///< From, to.
    float gravity = 0;    ///< Downwards, in units/s².
    float drag = 0;       ///< Speed fades as e^(-drag × time).
    Vec2 angle;           ///< From, to.
    Vec2 spin;            ///< From, to; each second.
    Vec2 life{1, 1};      ///< From, to.
    Vec2 size{1, 1};      ///< From, to; times the sprite's size.

    // Factors, from birth (0) to death (1).
    Curve sizeOverLife = Curve::Constant(1);
    Curve alphaOverLife = Curve::Constant(1);
    std::vector<Color> colorOverLife; ///< Evenly spaced.

    ParticleSpace space = ParticleSpace::World;
    bool realTime = false;
    bool playOnActivation = true;
};

/// Throws sprites about. A particle's whole way is settled at its birth and worked out only when it is drawn,
/// so that it costs next to nothing in play without a screen.
class ParticleSystem : public Renderer, public ParticleSettings {
    COMPONENT(ParticleSystem, Renderer); // Operations: Play, Stop, Clear.

public:
    /// Begins a round. The first particles come late in this tick, so the object may still be put in place.
    void Play(Subsystems subsystems = Subsystems::Include);
    /// No more are born; the others live on.
    void Stop(Subsystems subsystems = Subsystems::Include);
    /// Removes the living ones.
    void Clear(Subsystems subsystems = Subsystems::Include);
    /// Whether particles live or are yet to be born.
    bool IsAlive(Subsystems subsystems = Subsystems::Include) const;
    bool IsPlaying() const { return mPlaying; }
    int ParticleCount() const { return static_cast<int>(mParticles.size()); }

    Rect LocalBounds() const override;
    void Draw(Painter& painter) override;

protected:
    void OnActivated() override;
    void OnDeactivated() override;
    void LateUpdate() override;

private:
    /// One particle as it was at its birth, in the system's space.
    struct Particle {
        double birth;
        float life;
        Vec2 position;
        Vec2 velocity;
        float gravity;
        float angle;
        float spin;
        float scale;
        Color color;
        size_t sprite;
    };

    void PlayAll() { Play(); }
    void StopAll() { Stop(); }
    void ClearAll() { Clear(); }
    template <class Visit> void ForEach(Subsystems subsystems, Visit visit);

    void EmitDue(float delta);
    void Emit(Vec2 worldOffset, float age, Vec2 sector);
    const Sprite* SpriteOf(const Particle& particle) const;
    Transform PlaceOf(const Particle& particle) const;
    Color ColorOf(const Particle& particle) const;

    std::vector<Particle> mParticles;
    double mNow = 0;
    bool mPlaying = false;
    bool mBurstDue = false;
    float mRoundTime = 0;
    float mOwed = 0; ///< The part of a particle that `rate` has earned.
    std::optional<Vec2> mLastWorldPosition;
};

} // namespace engine
