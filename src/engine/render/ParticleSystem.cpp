/*
 * Emits particles by burst and by rate, and draws each as a quad with a sprite. A particle stores
 * only its state at birth; place, size and colour are computed from its age whenever they are
 * needed, so a tick merely advances the clock, drops the expired and emits new ones. Play resets
 * the state of a round, which EmitDue then carries forward. Stop ends emission but lets living
 * particles finish, while Clear removes them.
 */
#include "engine/render/ParticleSystem.h"

#include "engine/core/Clock.h"
#include "engine/core/Describe.h"
#include "engine/core/Random.h"
#include "engine/render/Painter.h"
#include "engine/render/Sprite.h"
#include "engine/scene/SceneObject.h"

namespace engine {
namespace {

float Between(Vec2 range) {
    return range.x == range.y ? range.x : Lerp(range.x, range.y, Chance::Get().Looks().Range(0.0f, 1.0f));
}

size_t AnyIndex(size_t count) {
    return static_cast<size_t>(Chance::Get().Looks().Range(0, static_cast<int>(count)));
}

Color Blend(const std::vector<Color>& colors, float fraction) {
    if (colors.empty()) return kWhite;
    // With three colours, a fraction of 0.75 gives place 1.5, halfway between the second and the
    // third. At 1 there is no next colour, so the index is held at the last.
    const float place = Clamp01(fraction) * static_cast<float>(colors.size() - 1);
    const auto before = static_cast<size_t>(place);
    return Lerp(colors[before], colors[std::min(before + 1, colors.size() - 1)], place - std::floor(place));
}

struct Start {
    Vec2 position;
    float heading;
};

Start DrawStart(const ParticleSettings& settings, Vec2 sector) {
    const float heading = settings.direction + settings.spread * Between({-0.5f, 0.5f});
    if (settings.shape == EmitterShape::Box)
        return {settings.area * Vec2{Between({-0.5f, 0.5f}), Between({-0.5f, 0.5f})}, heading};
    const float around = Between(sector);
    const Vec2 onRim = UnitVector(around) * settings.area / 2;
    // On a ring the heading is the angle of the place itself, so particles fly outwards, and
    // direction and spread don't count.
    if (settings.shape == EmitterShape::Ring) return {onRim, around};
    // The root spreads them evenly over the area: a quarter of a disc lies within half its radius,
    // and the root of 0.25 is 0.5.
    return {onRim * std::sqrt(Between({0, 1})), heading};
}

} // namespace

DESCRIBE(ParticleSystem) {
    FIELD(sprites);
    FIELD(colors);
    FIELD(burst);
    FIELD(rate);
    FIELD(delay);
    FIELD(duration);
    FIELD(loop);
    FIELD(limit);
    FIELD(shape);
    FIELD(area);
    FIELD(direction);
    FIELD(spread);
    FIELD(speed);
    FIELD(gravity);
    FIELD(drag);
    FIELD(angle);
    FIELD(spin);
    FIELD(life);
    FIELD(size);
    FIELD(sizeOverLife);
    FIELD(alphaOverLife);
    FIELD(colorOverLife);
    FIELD(space);
    FIELD(realTime);
    FIELD(playOnActivation);
    type.Operation("Play", &ParticleSystem::PlayAll);
    type.Operation("Stop", &ParticleSystem::StopAll);
    type.Operation("Clear", &ParticleSystem::ClearAll);
}

template <class Visit> void ParticleSystem::ForEach(Subsystems subsystems, Visit visit) {
    if (subsystems == Subsystems::Include) Object().ForEachBelow<ParticleSystem>(Inactive::Skip, visit);
    else visit(*this);
}

void ParticleSystem::Play(Subsystems subsystems) {
    ForEach(subsystems, [](ParticleSystem& system) {
        system.mPlaying = system.IsRunning();
        system.mBurstDue = true;
        // Time below zero is the delay, during which EmitDue emits nothing.
        system.mRoundTime = -system.delay;
        system.mOwed = 0;
        // Otherwise the first particles would be strewn along the way from where the object was in
        // an earlier run.
        system.mLastWorldPosition.reset();
    });
}

void ParticleSystem::Stop(Subsystems subsystems) {
    ForEach(subsystems, [](ParticleSystem& system) { system.mPlaying = false; });
}

void ParticleSystem::Clear(Subsystems subsystems) {
    ForEach(subsystems, [](ParticleSystem& system) { system.mParticles.clear(); });
}

bool ParticleSystem::IsAlive(Subsystems subsystems) const {
    bool alive = mPlaying || !mParticles.empty();
    if (alive || subsystems == Subsystems::Skip) return alive;
    Object().ForEachBelow<ParticleSystem>(
        Inactive::Skip, [&alive](const ParticleSystem& system) { alive |= system.IsAlive(Subsystems::Skip); });
    return alive;
}

void ParticleSystem::OnActivated() {
    Renderer::OnActivated();
    if (playOnActivation) Play(Subsystems::Skip);
}

void ParticleSystem::OnDeactivated() {
    Renderer::OnDeactivated();
    Stop(Subsystems::Skip);
    Clear(Subsystems::Skip);
}

void ParticleSystem::LateUpdate() {
    const float delta = Clock::Get().Delta(realTime ? Time::Real : Time::Game);
    mNow += delta;
    // Expired ones go first, so that they make room under the limit for this tick's new ones.
    std::erase_if(mParticles, [this](const Particle& particle) { return mNow - particle.birth >= particle.life; });
    if (mPlaying) EmitDue(delta);
}

void ParticleSystem::EmitDue(float delta) {
    const Vec2 position = Object().WorldPosition();
    // The way back to the last tick's position, or zero on the first tick after Play. It is
    // updated during the delay too, so it never spans more than one tick.
    const Vec2 wayBack = std::exchange(mLastWorldPosition, position).value_or(position) - position;
    mRoundTime += delta;
    if (mRoundTime < 0) return;

    // Room for the most that can live at once, so that a lucky second never allocates.
    const float longest = std::max(life.x, life.y) + kTickSeconds;
    // Counts the rounds whose bursts can overlap: with a duration of 1 and a longest life of 2
    // plus a tick shorter than that duration, these are three.
    const float rounds = loop ? std::ceil(longest / std::max(duration, kTickSeconds)) : 1;
    const float most = std::min(static_cast<float>(burst) * rounds + rate * longest + 1, static_cast<float>(limit));
    mParticles.reserve(static_cast<size_t>(std::max(most, 0.0f)));

    if (std::exchange(mBurstDue, false)) {
        // Each in its own sector of a disc or ring, or a small burst would be lopsided.
        const int count = std::min(burst, limit);
        // With a count of 4, the first particle gets 0 to 90 degrees and the next 90 to 180. A
        // count of 0 never reaches the division.
        const auto border = [count](int i) { return 360 * static_cast<float>(i) / static_cast<float>(count); };
        for (int i = 0; i < count; ++i) Emit({}, 0, {border(i), border(i + 1)});
    }
    // The fraction left over is carried to the next tick. The cap keeps a long tick from owing
    // more than could ever live.
    mOwed = std::min(mOwed + rate * delta, static_cast<float>(limit));
    // Spread over the tick and over the way that the object has come, or a fast one would leave clumps.
    while (mOwed >= 1 && rate * delta > 0) {
        // If 2 are due in a tick and 2.5 are owed, they are born 0.75 and 0.25 ticks ago, and 0.5
        // stays owed. The loop's second condition prevents a division by zero when time stands
        // still.
        const float ticksAgo = --mOwed / (rate * delta);
        Emit(wayBack * ticksAgo, ticksAgo * delta, {0, 360});
    }

    if (!loop) {
        // Without a rate, a system that doesn't loop is done right after its burst.
        mPlaying = rate > 0 && mRoundTime < duration;
    } else if (mRoundTime >= duration) {
        // The overshoot counts towards the next round, so rounds don't drift. The lower bound
        // keeps a duration of 0 from dividing by zero.
        mRoundTime = std::fmod(mRoundTime, std::max(duration, kTickSeconds));
        mBurstDue = true;
    }
}

void ParticleSystem::Emit(Vec2 worldOffset, float age, Vec2 sector) {
    if (ParticleCount() >= limit) return;
    // In world space the object's transform is applied once, at birth, so particles stay behind
    // when it moves. Otherwise the frame changes nothing, and PlaceOf applies the transform at
    // each call.
    Transform frame;
    if (space == ParticleSpace::World) {
        frame = Object().ToWorld();
        frame.origin += worldOffset;
    }
    // One factor for both axes: a frame scaled by 2 and 8 has a determinant of 16 and gives 4.
    const float scale = std::sqrt(std::abs(frame.Determinant()));
    const Start start = DrawStart(*this, sector);
    // The birth is set back by the age, so that PlaceOf has the particle already on its way. Life
    // is at least a tick, because ages are divided by it.
    mParticles.push_back({
        .birth = mNow - age,
        .life = std::max(Between(life), kTickSeconds),
        .position = frame.Point(start.position),
        .velocity = frame.Vector(UnitVector(start.heading) * Between(speed)),
        .gravity = gravity * scale,
        .angle = Between(angle) + ToDegrees(std::atan2(frame.right.y, frame.right.x)),
        .spin = Between(spin),
        .scale = Between(size) * scale,
        .color = colors.empty() ? kWhite : colors[AnyIndex(colors.size())],
        .sprite = AnyIndex(sprites.size()),
    });
}

const Sprite* ParticleSystem::SpriteOf(const Particle& particle) const {
    // The index was drawn at birth; if the list is empty or has since become shorter, the particle
    // has no sprite and isn't drawn.
    return particle.sprite < sprites.size() ? sprites[particle.sprite].get() : nullptr;
}

Transform ParticleSystem::PlaceOf(const Particle& particle) const {
    constexpr float kNoDrag = 0.01f;
    const auto age = static_cast<float>(mNow - particle.birth);
    // The way that a speed of 1, and a pull of 1, make in that time.
    const float coasted = drag > kNoDrag ? -std::expm1(-drag * age) / drag : age;
    // The pull's way is the sum of the coasted way over time. At age 1, a drag of 1 gives about
    // 0.632 coasted and 0.368 fallen, against 1 and 0.5 without drag. A tiny drag takes the plain
    // formula, as dividing by it would lose precision.
    const float fallen = drag > kNoDrag ? (age - coasted) / drag : age * age / 2;
    const Vec2 position = particle.position + particle.velocity * coasted - Vec2{0, particle.gravity * fallen};
    const float scale = particle.scale * sizeOverLife.At(age / particle.life);
    const Transform place = Transform::From(position, particle.angle + particle.spin * age, {scale, scale});
    return space == ParticleSpace::World ? place : Object().ToWorld() * place;
}

Color ParticleSystem::ColorOf(const Particle& particle) const {
    const float fraction = static_cast<float>(mNow - particle.birth) / particle.life;
    const Color color = GetColor() * particle.color * Blend(colorOverLife, fraction);
    return color.WithAlpha(color.a * alphaOverLife.At(fraction));
}

Rect ParticleSystem::LocalBounds() const {
    const Transform toLocal = Object().ToWorld().Inverse();
    // The emitter's area always counts, even with no particles alive.
    Rect bounds = Rect::Around({}, area);
    for (const Particle& particle : mParticles) {
        if (const Sprite* sprite = SpriteOf(particle))
            bounds = bounds.With((toLocal * PlaceOf(particle)).Bounds(sprite->Bounds(sprite->size)));
    }
    return bounds;
}

void ParticleSystem::Draw(Painter& painter) {
    // Particles are drawn in the order in which they were added, as removing the expired ones
    // keeps the rest in order.
    for (const Particle& particle : mParticles) {
        const Sprite* sprite = SpriteOf(particle);
        if (!sprite) continue;
        FillQuad(painter.Quads(1, sprite->texture.get(), GetMaterial()), sprite->Bounds(sprite->size), sprite->uv,
                 Premultiplied(ColorOf(particle)), PlaceOf(particle));
    }
}

} // namespace engine
