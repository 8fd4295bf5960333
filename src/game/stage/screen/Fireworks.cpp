/*
 * Plays and draws the fireworks that PlanFireworks lays out for a win. Begin stores the plan and
 * sets the time to 0, and Update moves the time on and starts the sounds whose moment has come.
 * The draw methods keep no state: they work out each place, size and fading from mTime and the
 * plan. FlightOf gives rocket and trail the same path, and BloomOf keeps light and burst in step.
 * Places are local to this object until the vertices are written.
 */
#include "game/stage/screen/Fireworks.h"

#include "engine/core/Describe.h"
#include "engine/device/Screen.h"
#include "engine/render/Painter.h"
#include "engine/render/Sprite.h"
#include "game/assets/SoundManager.h"
#include "game/frame/Motion.h"

namespace game {
namespace {

constexpr int kLaunchSound = 10283;
constexpr int kBurstSound = 10284;

/// The drawn rockets head for the lower right.
constexpr float kDrawnHeading = -45;
constexpr float kRocketScale = 1.3f;
constexpr float kStraightSeconds = 0.5f;
constexpr float kDetour = 420; ///< UI units for each second more.
/// The radii of a burst at which its sparks, and the one in its middle, have the sizes of their drawings.
constexpr float kRadiusOfSparks = 203;
constexpr float kRadiusOfFaces = 205;

constexpr float kOpenSeconds = 0.3f;
constexpr float kHangSeconds = 0.5f;
constexpr float kSinkSeconds = 0.45f;
constexpr float kFadeSeconds = 0.25f;

/// How far a burst has come, from 0 to 1.
struct Bloom {
    // This one drives the spreading, and the other the fading and sinking.
    float open;
    float gone;
};

Bloom BloomOf(const Firework& firework, float time) {
    const float age = time - firework.burst;
    const bool isLate = firework.size == FireworkSize::Late;
    // Counted from the burst. A late one that bursts at 2.4 rests for 1.3 seconds, so that all
    // late ones begin to fade together at 3.7; any other rests for 0.8 and is gone after 1.25.
    const float restsUntil = isLate ? kWinFadeSeconds - firework.burst : kOpenSeconds + kHangSeconds;
    return {Curve(Ease::QuartOut).At(age / kOpenSeconds),
            Clamp01((age - restsUntil) / (isLate ? kFadeSeconds : kSinkSeconds))};
}

float AngleOf(Vec2 direction) {
    return ToDegrees(std::atan2(direction.y, direction.x));
}

} // namespace

DESCRIBE(FireworkLook) {
    FIELD(rocket);
    FIELD(spark);
    FIELD(face);
    FIELD(light);
    FIELD(outline);
}

DESCRIBE(Fireworks) {
    FIELD(mLooks);
    FIELD(mGlow);
    FIELD(mStreak);
    FIELD(mDial);
}

void Fireworks::Begin(int spareMoves, float countSeconds) {
    mPlan = PlanFireworks(spareMoves, countSeconds);
    mTime = 0;
    Object().SetActive(true);
}

void Fireworks::Update() {
    const float before = std::exchange(mTime, mTime + Clock::Get().Delta(Time::Game));
    // The start is left out and the end counts, so that neighbouring frames never play the same
    // moment twice, and a long frame skips none. A moment of exactly 0 would be missed, but the
    // plan has none.
    const auto isNow = [&](float moment) { return moment > before && moment <= mTime; };
    for (const Firework& each : mPlan) {
        if (each.launch && isNow(*each.launch)) {
            SoundManager::PlaySound(kLaunchSound);
            motion::Swell(*mDial);
        }
        if (each.size != FireworkSize::Small && isNow(each.burst)) SoundManager::PlaySound(kBurstSound);
    }
}

Rect Fireworks::LocalBounds() const {
    return Rect::Around({}, Screen::Get().UISize());
}

void Fireworks::Draw(Painter& painter) {
    // Layer by layer, since each takes one call of the driver then.
    for (const Firework& each : mPlan) DrawLight(painter, each);
    for (const Firework& each : mPlan) DrawTrail(painter, each);
    for (const Firework& each : mPlan) DrawBurst(painter, each);
    for (const Firework& each : mPlan) DrawRocket(painter, each);
}

const FireworkLook& Fireworks::LookOf(const Firework& firework) const {
    // The looks must stand in the order of FireworkShape.
    return *mLooks[static_cast<size_t>(firework.shape)];
}

// The firework must have a launch; the callers check that first.
Fireworks::Flight Fireworks::FlightOf(const Firework& firework, float time) const {
    const Vec2 from = Object().ToWorld().Inverse().Point(mDial->WorldPosition());
    const Vec2 way = firework.place - from;
    // The plan leaves at least 0.45 seconds between launch and burst, so the division by this is
    // sound.
    const float seconds = firework.burst - *firework.launch;
    // Past the roof, and then across the board. With more time it takes a wider turn, each colour to another side.
    const float detour = kDetour * std::max(seconds - kStraightSeconds, 0.0f);
    // Hearts turn aside at -95 degrees, stars at -70, drops at -45 and clovers at -20. A flight of
    // 1.5 seconds has a detour of 420 units, and one of half a second or less has none.
    const Vec2 aside = UnitVector(-95 + 25 * static_cast<float>(firework.shape)) * detour;
    // The two inner control points of a cubic curve from the dial to the burst. The factors apply
    // to x and y separately.
    const Vec2 first = from + way * Vec2{0.1f, 0.55f} + aside;
    const Vec2 second = firework.place - way * Vec2{0.3f, 0.1f} + aside * 0.6f;

    const float share = motion::kFly.curve.At((time - *firework.launch) / seconds);
    // Repeated interpolation gives the point on the curve. The difference of the last two points
    // has the direction of the tangent, which is all that the heading is used for.
    const Vec2 a = Lerp(from, first, share);
    const Vec2 b = Lerp(first, second, share);
    const Vec2 c = Lerp(second, firework.place, share);
    const Vec2 ab = Lerp(a, b, share);
    const Vec2 bc = Lerp(b, c, share);
    return {Lerp(ab, bc, share), bc - ab};
}

void Fireworks::DrawRocket(Painter& painter, const Firework& firework) const {
    if (!firework.launch || mTime < *firework.launch || mTime >= firework.burst) return;
    const FireworkLook& look = LookOf(firework);
    constexpr int kLostSparks = 4;
    // From the oldest spark to the newest, so that the newer ones lie on top: the oldest trails by
    // 0.36 seconds at a size of 0.18, the newest by 0.12 at 0.39.
    for (int i = kLostSparks; i > 0; --i) {
        const float time = mTime - 0.08f * static_cast<float>(i) - 0.04f;
        const float size = 0.46f - 0.07f * static_cast<float>(i);
        // Right after the start some of these times lie before the launch, where there is no path
        // yet.
        if (time > *firework.launch)
            Put(painter, *look.spark, Transform::From(FlightOf(firework, time).place, 0, {size, size}), kWhite);
    }
    const Flight flight = FlightOf(firework, mTime);
    const float scale = kRocketScale * Lerp(0.4f, 1.0f, Clamp01((mTime - *firework.launch) / 0.2f));
    // The subtraction makes up for the slant of the drawing: a rocket flying straight right, at 0
    // degrees, is turned by 45.
    Put(painter, *look.rocket, Transform::From(flight.place, AngleOf(flight.heading) - kDrawnHeading, {scale, scale}),
        kWhite);
}

void Fireworks::DrawTrail(Painter& painter, const Firework& firework) const {
    constexpr int kPieces = 12;
    constexpr float kLength = 0.3f; // In seconds.
    constexpr float kWidth = 60;
    // The trail outlives its rocket by its own length in time, so that its tail can run into the
    // burst.
    if (!firework.launch || mTime < *firework.launch || mTime - kLength >= firework.burst) return;
    const Color light = LookOf(firework).light;
    // Its two edges, ever narrower and fainter from the rocket on.
    const auto edgesAt = [&](int piece) {
        const float behind = static_cast<float>(piece) / kPieces;
        const Flight flight =
            FlightOf(firework, std::clamp(mTime - kLength * behind, *firework.launch, firework.burst));
        // The half width goes from 30 at the rocket down to 9 at the tail.
        const Vec2 side = Vec2{-flight.heading.y, flight.heading.x}.Normalized() * (kWidth / 2 * (1 - 0.7f * behind));
        const Pixel color = Premultiplied(light.WithAlpha(0.6f * (1 - behind)));
        const Transform& toWorld = Object().ToWorld();
        const Rect& uv = mStreak->uv;
        // Each edge uses the same horizontal texture coordinate, so the picture varies only across
        // the trail; the fading along it comes from the color.
        return std::array{Vertex{toWorld.Point(flight.place - side), uv.min, color},
                          Vertex{toWorld.Point(flight.place + side), {uv.min.x, uv.max.y}, color}};
    };
    auto near = edgesAt(0);
    for (int piece = 1; piece <= kPieces; ++piece) {
        const auto far = edgesAt(piece);
        const std::span<Vertex> quad = painter.Quads(1, mStreak->texture.get(), GetMaterial());
        // The corners go around the quad. The far edge then becomes the near one of the next
        // piece, which leaves no gap between them.
        std::ranges::copy(std::array{near[0], near[1], far[1], far[0]}, quad.begin());
        near = far;
    }
}

void Fireworks::DrawLight(Painter& painter, const Firework& firework) const {
    if (firework.size == FireworkSize::Small || mTime < firework.burst) return;
    const Bloom bloom = BloomOf(firework, mTime);
    // The glow opens from half its width to 2.7 times the radius.
    const float scale = firework.radius * 2.7f / mGlow->size.x * Lerp(0.5f, 1.0f, bloom.open);
    const Color light = LookOf(firework).light;
    Put(painter, *mGlow, Transform::From(firework.place, 0, {scale, scale}), light.WithAlpha(0.65f * (1 - bloom.gone)));
    // The words' burst is a shower that does not follow the outline of a shape, so it gets no
    // rays.
    if (firework.size == FireworkSize::Words) return;
    for (const Vec2 point : LookOf(firework).outline) {
        const Vec2 way = point * firework.radius * bloom.open;
        const Vec2 size{way.Length() * 0.6f / mStreak->size.x, 0.3f};
        Put(painter, *mStreak, Transform::From(firework.place + way * 0.55f, AngleOf(way), size),
            light.WithAlpha(0.4f * (1 - bloom.gone)));
    }
}

void Fireworks::DrawBurst(Painter& painter, const Firework& firework) const {
    const Bloom bloom = BloomOf(firework, mTime);
    if (mTime < firework.burst || bloom.gone >= 1) return;
    if (firework.size == FireworkSize::Words) return DrawShower(painter, firework);
    const FireworkLook& look = LookOf(firework);
    const Color color = kWhite.WithAlpha(1 - bloom.gone);
    // The sinking gathers speed: 15 units when half gone, 60 at the end.
    const Vec2 middle = firework.place - Vec2{0, 60} * bloom.gone * bloom.gone;
    const float size = firework.radius / kRadiusOfSparks * Lerp(0.5f, 1.0f, bloom.open);
    for (const Vec2 point : look.outline) {
        const Vec2 place = middle + point * firework.radius * bloom.open;
        Put(painter, *look.spark, Transform::From(place, 0, {size, size}), color);
    }
    const float face = firework.radius / kRadiusOfFaces * motion::kWindowOpen.curve.At((mTime - firework.burst) / 0.3f);
    Put(painter, *look.face, Transform::From(middle, 0, {face, face}), color);
}

void Fireworks::DrawShower(Painter& painter, const Firework& firework) const {
    constexpr int kSparks = 20;
    // As a share of the 1.25 seconds for which this burst lasts. DrawBurst stops calling at the
    // end of them, so it stays below 1.
    const float age = (mTime - firework.burst) / (kOpenSeconds + kHangSeconds + kSinkSeconds);
    const float flown = Curve(Ease::QuartOut).At(age);
    for (int i = 0; i < kSparks; ++i) {
        // The sparks stand 18 degrees apart, and every other one flies only 0.72 of the way, which
        // makes two rings.
        const Vec2 way = UnitVector(360.0f * static_cast<float>(i) / kSparks + 7) * (i % 2 == 0 ? 1.0f : 0.72f);
        const Vec2 place = firework.place + way * firework.radius * flown - Vec2{0, 160} * age * age;
        const float size = 0.4f + 0.1f * static_cast<float>(i % 3);
        Put(painter, *mLooks[static_cast<size_t>(i) % mLooks.size()]->spark, Transform::From(place, 0, {size, size}),
            kWhite.WithAlpha(Clamp01(3 * (1 - age))));
    }
}

void Fireworks::Put(Painter& painter, const Sprite& sprite, const Transform& place, Color color) const {
    // The given place is local, so the object's own transform goes on the left and is applied
    // last.
    FillQuad(painter.Quads(1, sprite.texture.get(), GetMaterial()), sprite.Bounds(sprite.size), sprite.uv,
             Premultiplied(color), Object().ToWorld() * place);
}

} // namespace game
