#pragma once

#include "engine/render/Renderer.h"
#include "game/stage/screen/FireworkPlan.h"

namespace engine {
struct Sprite;
} // namespace engine

namespace game {

/// One colour of the fireworks.
class FireworkLook final : public Component {
    COMPONENT(FireworkLook, Component);

public:
    Asset<Sprite> rocket;
    Asset<Sprite> spark;
    Asset<Sprite> face; ///< The spark in the middle.
    Color light;
    std::vector<Vec2> outline; ///< Where the other sparks come to hang, as shares of the radius.
};

/// The spare moves of a won stage leave the dial as rockets and burst over the board. All that it draws follows from
/// the time since the win: there is nothing to make, to return or to wait for, and it is gone when it is switched off.
class Fireworks final : public Renderer {
    COMPONENT(Fireworks, Renderer);

public:
    /// Begins anew. `countSeconds`: for so long the dial counts the moves down.
    void Begin(int spareMoves, float countSeconds);

    Rect LocalBounds() const override;
    void Draw(Painter& painter) override;

private:
    /// A point of a rocket's way, and where it heads.
    struct Flight {
        Vec2 place;
        Vec2 heading;
    };

    void Update() override;

    const FireworkLook& LookOf(const Firework& firework) const;
    Flight FlightOf(const Firework& firework, float time) const;
    void DrawRocket(Painter& painter, const Firework& firework) const;
    void DrawTrail(Painter& painter, const Firework& firework) const;
    void DrawLight(Painter& painter, const Firework& firework) const;
    void DrawBurst(Painter& painter, const Firework& firework) const;
    /// Sparks of all colours, around the words.
    void DrawShower(Painter& painter, const Firework& firework) const;
    void Put(Painter& painter, const Sprite& sprite, const Transform& place, Color color) const;

    std::vector<Link<FireworkLook>> mLooks; ///< One for each `FireworkShape`.
    Asset<Sprite> mGlow;
    Asset<Sprite> mStreak;
    Link<SceneObject> mDial; ///< Where the rockets come from. It swells as they leave.

    std::vector<Firework> mPlan;
    float mTime = 0;
};

} // namespace game
