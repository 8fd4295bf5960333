/*
 * Stages the dusk with tweens on the shade, the moonlight and Lumi. Fall darkens the screen and
 * starts the routine that seats her; MakeRoomFor and Lift may cut in at any point, so both stop
 * that routine and kill her tweens before they start new ones. Clear reaches the daytime state
 * without motion.
 */
#include "game/stage/screen/StageDusk.h"

#include "engine/core/Describe.h"
#include "engine/device/Screen.h"
#include "engine/ui/Widget.h"
#include "game/frame/Motion.h"
#include "game/puzzle/board/view/StageEvents.h"
#include "game/stage/screen/UIExpressionAniEvent.h"

namespace game {
namespace {

constexpr float kFallSeconds = 0.5f;
constexpr float kSecondsBeforeLumiSetsOff = 0.2f;
constexpr Vec2 kCloseUp{2, 2};
constexpr Vec2 kSeatedSquash{kCloseUp.x * (1 + motion::kLandSquash), kCloseUp.y * (1 - motion::kLandSquash)};
constexpr Vec2 kBehindSheet{1.5f, 1.5f};

// UI units.
constexpr float kShadeBeforeFall = -560;
constexpr float kShadeAboveSheet = -100;
constexpr float kLumiAboveEdge = 100;
constexpr float kHopHeight = 160;

} // namespace

DESCRIBE(StageDusk) {
    FIELD(mShade);
    FIELD(mMoonlight);
    FIELD(mSeat);
    FIELD(mLumi);
    FIELD(mExpression);
    FIELD(mPause);
}

void StageDusk::OnCreated() {
    // Read before any tween moves her, since Lift and Clear send her back to this place.
    mHome = mLumi->Object().Position();
}

void StageDusk::Fall() {
    mShade->Object().SetActive(true);
    mShade->Object().SetPosition({0, kShadeBeforeFall});
    // MakeRoomFor fades the moonlight out, so a later fall has to restore it.
    mMoonlight->SetAlpha(1);
    TweenMove(mShade->Object(), {}, kFallSeconds).Exclusive();
    TweenFade(*mShade, 1, kFallSeconds).Exclusive();
    StartRoutine(SeatLumi());
}

Routine StageDusk::SeatLumi() {
    SceneObject& lumi = mLumi->Object();
    co_await Seconds(kSecondsBeforeLumiSetsOff);
    mLumi->SetDepth(1);
    // Not awaited: it lasts as long as the move below, so she reaches full size as she arrives.
    TweenScale(lumi, kCloseUp, motion::kFly.seconds).With(Ease::SineInOut);
    co_await TweenMove(lumi, mSeat->WorldPosition(), motion::kFly.seconds, Space::World).With(Ease::SineInOut);

    UIEvent::SendExpression(ExpressionAni::DEFEAT);
    const auto land = [&lumi](float share) { lumi.SetScale(Lerp(kCloseUp, kSeatedSquash, share)); };
    Tween::Start(lumi, motion::kLand.seconds, land, Tween::Channel::Scale).With(motion::kLand.curve);
}

// The sheet has stopped the game's time.
void StageDusk::MakeRoomFor(float sheetHeight) {
    // SeatLumi may still be waiting, and would otherwise go on to pull her back to the seat.
    StopAllRoutines();
    mPause->SetActive(false);
    const float seconds = motion::kWindowOpen.seconds;
    const float edge = Screen::Get().SafeArea().min.y;
    // With the edge at -600, a sheet of 500 puts the shade at -200. A sheet of 800 would give 100,
    // which is capped at 0, the height where Fall leaves it.
    const float shade = std::min(edge + sheetHeight + kShadeAboveSheet, 0.0f);
    // Tweens on game time would stand still under the sheet, hence Time::Real here and below.
    TweenMove(mShade->Object(), {0, shade}, seconds).In(Time::Real).Exclusive();
    TweenFade(*mMoonlight, 0, seconds).In(Time::Real).Exclusive();

    SceneObject& lumi = mLumi->Object();
    KillTweens(lumi);
    const Transform toWorld = Object().ToWorld();
    TweenScale(lumi, kBehindSheet, seconds).In(Time::Real);
    // Edge and hop height are in UI units but the jump runs in world space, so both are converted.
    TweenJump(lumi, toWorld.Point({0, edge + kLumiAboveEdge}), toWorld.up.y * kHopHeight, seconds, Space::World)
        .In(Time::Real)
        .Then([this] { mLumi->SetAlpha(0); });
}

void StageDusk::Lift() {
    StopAllRoutines();
    TweenFade(*mShade, 0, motion::kDim.seconds).With(motion::kDim.curve).Exclusive().Then([this] {
        mShade->Object().SetActive(false);
        mPause->SetActive(true);
    });

    SceneObject& lumi = mLumi->Object();
    KillTweens(lumi);
    // The hop behind the sheet ends with her invisible.
    mLumi->SetAlpha(1);
    mExpression->SetExpressionState(ExpressionAni::EXCELLENT);
    TweenScale(lumi, {1, 1}, motion::kFly.seconds).With(Ease::SineInOut);
    // She keeps the raised depth until she is home.
    TweenMove(lumi, mHome, motion::kFly.seconds).With(Ease::SineInOut).Then([this] { mLumi->SetDepth(0); });
}

void StageDusk::Clear() {
    StopAllRoutines();
    KillTweens(mShade->Object());
    mShade->SetAlpha(0);
    mShade->Object().SetActive(false);

    SceneObject& lumi = mLumi->Object();
    KillTweens(lumi);
    lumi.SetPosition(mHome);
    lumi.SetScale(1);
    mLumi->SetAlpha(1);
    mLumi->SetDepth(0);
}

} // namespace game
