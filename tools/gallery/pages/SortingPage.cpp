#include "engine/core/Clock.h"
#include "engine/core/Describe.h"
#include "engine/render/ClipArea.h"
#include "engine/render/Material.h"
#include "engine/render/ParticleSystem.h"
#include "engine/scene/SceneObject.h"
#include "game/frame/Motion.h"

namespace gallery {

using namespace engine;

/// Leads its object round a tilted ellipse, whose lower half is the near one.
class Orbit : public Component {
    COMPONENT(Orbit, Component);

private:
    void OnCreated() override { Place(); }

    void Update() override {
        mAngle = std::fmod(mAngle + mSpeed * Clock::Get().Delta(Time::Game), 360.0f);
        Place();
    }

    void Place() {
        const Vec2 around = UnitVector(mAngle);
        Object().SetPosition(Transform::From({}, mTilt, mRadii).Point(around));
        Object().SetScale(1 - 0.2f * around.y);
        // Equal orders draw as the template lists them, so its parts stay together.
        const auto order = static_cast<int>(std::lround(Lerp(mOrders.x, mOrders.y, Nearness())));
        Object().ForEachBelow<Renderer>(Inactive::Include, [order](Renderer& renderer) { renderer.SetOrder(order); });
    }

    /// A whole tail has one order: it changes sides at once, while its middle rounds the ellipse's end.
    float Nearness() const {
        if (mTail == 0) return (1 - UnitVector(mAngle).y) / 2;
        return UnitVector(mAngle - mSpeed * mTail / 2).y < 0 ? 1 : 0;
    }

    Vec2 mRadii;
    float mTilt = 0;
    float mAngle = 0;
    float mSpeed = 0; ///< Degrees a second.
    Vec2 mOrders;     ///< At the farthest point, at the nearest.
    float mTail = 0;  ///< Seconds.
};

DESCRIBE(Orbit) {
    type.Field("radii", &Orbit::mRadii);
    type.Field("tilt", &Orbit::mTilt);
    type.Field("angle", &Orbit::mAngle);
    type.Field("speed", &Orbit::mSpeed);
    type.Field("orders", &Orbit::mOrders);
    type.Field("tail", &Orbit::mTail);
}

/// All kinds of renderer in one order, the shaders, and a parade behind soft edges.
class SortingPage : public Component {
    COMPONENT(SortingPage, Component);

private:
    void Update() override {
        mSeconds += Clock::Get().Delta(Time::Game);
        const float wave = 0.5f - 0.5f * std::cos(mSeconds * 1.6f);
        mGrey->OwnMaterial().Set("_EffectAmount", Clamp01(0.6f + wave));
        mBright->OwnMaterial().Set("_Intensity", Lerp(1.6f, 3.4f, wave));
        mBurning->OwnMaterial().Set("_Intensity", Lerp(0.25f, 0.6f, wave));
        for (SceneObject& marcher : mParade->Children()) March(marcher);
    }

    static void March(SceneObject& marcher) {
        constexpr float kSpeed = 90;
        constexpr float kRound = 1600;
        const float x = std::remainder(marcher.Position().x - kSpeed * Clock::Get().Delta(Time::Game), kRound);
        marcher.SetPosition({x, 12 * std::sin(x / 70)});
    }

    void Cheer() {
        game::motion::Swell(*mFriend);
        mConfetti->Play();
    }

    void SetSoftness(float units) { mClip->SetSoftness({units, 0}); }

    Link<SceneObject> mFriend;
    Link<ParticleSystem> mConfetti;
    Link<Renderer> mGrey;
    Link<Renderer> mBright;
    Link<Renderer> mBurning;
    Link<ClipArea> mClip;
    Link<SceneObject> mParade;
    float mSeconds = 0;
};

DESCRIBE(SortingPage) {
    FIELD(mFriend);
    FIELD(mConfetti);
    FIELD(mGrey);
    FIELD(mBright);
    FIELD(mBurning);
    FIELD(mClip);
    FIELD(mParade);
    OPERATION(Cheer);
    OPERATION(SetSoftness);
}

} // namespace gallery
