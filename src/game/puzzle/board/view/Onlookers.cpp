/*
 * Takes beaten bosses from their last hit into the clouds and seats them there for the night.
 * `Join` gives each a figure from `mLeaping` and starts `LeaveCells`, which may wait for `mNight`
 * to become active before the leap. `LetNightFall` seats the bosses listed in `mBosses` on the
 * separate figures of `mSeated`. `LetDayBreak` stops everything and empties the list, which frees
 * the figures for the next round.
 */
#include "game/puzzle/board/view/Onlookers.h"

#include "engine/core/Describe.h"
#include "engine/motion/Tweens.h"
#include "engine/render/Sprite.h"
#include "game/assets/SoundManager.h"
#include "game/puzzle/board/PuzzleBoard.h"

namespace game {
namespace {

constexpr int kSplashSound = 21690;

// He sways in his cells, and rocks in the air. He never turns further, or the light on him would turn too.
constexpr float kSwayDegrees = 4;
constexpr float kSwaySeconds = 0.5f;
constexpr float kRockDegrees = 14;
constexpr float kRockSeconds = 0.5f;

constexpr float kSwellSeconds = 0.1f;
constexpr float kSwellScale = 1.12f;
constexpr float kGrowthSeconds = 0.25f;
constexpr float kFallSeconds = 0.6f; ///< Until his feet touch the clouds.
constexpr float kDiveSeconds = 0.15f;

constexpr float kBetweenSeats = 273;
constexpr float kSeatDepth = 300; ///< His feet hang at least as low.

/// The way from a place over the clouds to one behind them. He is thrown up, and falls.
class Leap {
public:
    // The top is at least 60 above the start, so both roots in `HeightAt` are taken of positive
    // numbers.
    explicit Leap(Vec2 from) : mFrom(from), mTop(std::max(from.y + kLeastRise, kLeastTop)) {}

    Vec2 At(float seconds) const {
        const float share = seconds / (kFallSeconds + kDiveSeconds);
        // The detour leads towards the middle and is 0 at both ends of the way.
        const float aside = (mFrom.x > 0 ? -kDetour : kDetour) * std::sin(kPi * share);
        const float toX = std::clamp(mFrom.x, -kBetweenSeats / 2, kBetweenSeats / 2);
        return {Lerp(mFrom.x, toX, share) + aside, std::max(HeightAt(seconds), kDepth)};
    }

private:
    static constexpr float kLeastRise = 60;
    static constexpr float kLeastTop = 640;
    static constexpr float kDetour = 110;
    static constexpr float kMiddleAboveFeet = 130;
    static constexpr float kDepth = -320;

    float HeightAt(float seconds) const {
        const float rise = std::sqrt(mTop - mFrom.y);
        const float fall = std::sqrt(mTop - kMiddleAboveFeet);
        // Time is scaled so that the parabola starts at `mFrom.y` and is down at
        // `kMiddleAboveFeet` after `kFallSeconds`. From 540 the top is 640: the value runs from
        // -10 to about 22.6, and the height from 640 - 100 to 640 - 510 = 130.
        const float sinceTop = (rise + fall) * seconds / kFallSeconds - rise;
        return mTop - sinceTop * sinceTop;
    }

    Vec2 mFrom;
    float mTop;
};

} // namespace

DESCRIBE(Onlookers) {
    FIELD(mNight);
    FIELD(mSplash);
    FIELD(mBram);
    FIELD(mPip);
    FIELD(mLeaping);
    FIELD(mSeated);
}

void Onlookers::Join(BeatenBoss boss) {
    // Once all figures are taken, further bosses are left out. Until then the number of bosses is
    // also the index of the next free figure.
    if (mBosses.size() == mLeaping.size()) return;
    SpriteRenderer& figure = *mLeaping[mBosses.size()];
    figure.SetSprite(boss.look);
    figure.Object().SetWorldPosition(boss.position);
    figure.Object().SetScale(1);
    figure.Object().SetActive(true);
    StartRoutine(LeaveCells(figure.Object(), boss.growth));
    mBosses.push_back(std::move(boss));
}

Routine Onlookers::LeaveCells(Ref<SceneObject> boss, float growth) {
    boss->SetRotation(-kSwayDegrees);
    const Tween sway =
        TweenRotate(*boss, kSwayDegrees, kSwaySeconds).With(Ease::SineInOut).Loop(kForever, Looping::PingPong);
    co_await NextFrame(); // The same blow may meet the other goals.
    const PuzzleBoard& board = *Object().FindAbove<PuzzleBoard>(Inactive::Include);
    // Passes at once while the stage goes on. After its end it holds the boss until `LetNightFall`
    // activates `mNight`.
    co_await While([&] { return board.IsStageEnd() && !mNight->IsActive(); });
    // The sway loops forever and would fight the leap over the rotation.
    sway.Kill();
    co_await TweenScale(*boss, Vec2{1, 1} * kSwellScale, kSwellSeconds);

    TweenScale(*boss, Vec2{1, 1} * growth, kGrowthSeconds);
    const auto show = [boss, leap = Leap(boss->Position()), sway = boss->Rotation()](float share) {
        const float seconds = share * (kFallSeconds + kDiveSeconds);
        boss->SetPosition(leap.At(seconds));
        const float rock = kRockDegrees * std::sin(2 * kPi * seconds / kRockSeconds);
        // Blends from the angle where the sway stopped into the rocking during the first third of
        // the leap, so he does not jerk.
        boss->SetRotation(Lerp(sway, rock, Clamp01(3 * share)));
    };
    // Linear, because `Leap` already shapes the motion and needs plain seconds.
    const Tween leaping = Tween::Start(*boss, kFallSeconds + kDiveSeconds, show).With(Ease::Linear);
    // The splash comes when the fall reaches the clouds; the dive of 0.15 seconds is still to
    // follow.
    co_await Seconds(kFallSeconds);
    SoundManager::PlaySound(kSplashSound);
    mSplash->Object().SetPosition({boss->Position().x, 0});
    mSplash->Play();
    co_await leaping;
    boss->SetActive(false);
}

void Onlookers::LetNightFall() {
    SeatBosses();
    mNight->SetActive(true);
}

void Onlookers::SeatBosses() {
    // Sorted from left to right, the bosses sit in the order in which they stood on the board.
    std::ranges::stable_sort(mBosses, {}, [](const BeatenBoss& boss) { return boss.position.x; });
    const float apart = mBosses.empty() ? 2 * kBetweenSeats : kBetweenSeats;
    // Bram and Pip take the outer places. Two bosses give -409.5 and 409.5 for them, with the
    // bosses at -136.5 and 136.5; without bosses the two stand at -273 and 273.
    float place = -apart * static_cast<float>(mBosses.size() + 1) / 2;
    mBram->SetPosition({place, mBram->Position().y});
    mPip->SetPosition({-place, mPip->Position().y});
    for (size_t i = 0; i < mSeated.size(); ++i) {
        SceneObject& seat = mSeated[i]->Object();
        seat.SetActive(i < mBosses.size());
        if (!seat.IsActiveSelf()) continue;
        const auto& [look, position, growth] = mBosses[i];
        mSeated[i]->SetSprite(look);
        seat.SetScale(growth);
        // However tall he is, he shows the same of himself, but never his feet.
        const Rect body = look->Bounds(look->size);
        // The lower of two heights wins: head at 0, or feet at -300. A body from -200 to 200 at
        // growth 1 gets -200, with its feet at -400; one from -100 to 100 also gets -200, with its
        // feet at -300.
        seat.SetPosition({place += apart, std::min(-body.max.y * growth, -body.min.y * growth - kSeatDepth)});
    }
}

void Onlookers::LetDayBreak() {
    // Routines go first, so that none starts another tween on a figure; the tweens already running
    // are then ended one by one.
    StopAllRoutines();
    for (const Link<SpriteRenderer>& each : mLeaping) {
        KillTweens(each->Object());
        each->Object().SetActive(false);
    }
    mBosses.clear();
    mNight->SetActive(false);
}

} // namespace game
