/*
 * Sizes the parts of a house to a level and keeps the moving ones in step with the camera. `Fit`
 * works out `mSize`, lays out what stands still, and then calls `ShowPhase` and `LetDayBreak` for
 * the starting state. `ShowPhase` changes only `mReach`, from which `BeforeDraw` places clouds and
 * veil around the camera's height. Night is a tween that tints the house's sprites, and
 * `LetDayBreak` ends it.
 */
#include "game/puzzle/board/view/BoardFrame.h"

#include "engine/core/Describe.h"
#include "engine/device/Screen.h"
#include "engine/motion/Tweens.h"
#include "game/frame/Motion.h"
#include "game/puzzle/board/BoardPhysics.h"
#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/view/HouseWing.h"
#include "game/puzzle/board/view/Onlookers.h"
#include "game/puzzle/board/view/PuzzleCamera.h"

namespace game {
namespace {

constexpr float kCell = kCellSize * kUIUnitsPerWorldUnit;
/// From the outermost cells to the middle of the posts.
constexpr float kPostGap = 18;
/// How far wall and posts go on behind the roof and behind the clouds.
constexpr float kTuckedUp = 30;
constexpr float kTuckedDown = 160;

constexpr float kNightfallSeconds = 0.5f;
constexpr Color kMoonlight = Color::Rgb(0x9a88dc);

/// How many columns are stone from top to bottom, counted inwards from the left (0) or right (1) end.
int ClosedColumnsAt(const Level& level, int end) {
    for (int count = 0; count < level.width; ++count) {
        const int x = end == 0 ? count : level.width - 1 - count;
        for (int y = 0; y < level.height; ++y) {
            // The first cell that is no hole, or is a slope, ends the count, so closed columns
            // further in are not included.
            if (!level.IsHole(x, y) || level.IsSlope(y * level.width + x)) return count;
        }
    }
    // A level without any open cell gets 0, and so no wings, rather than wings over its whole
    // width.
    return 0;
}

} // namespace

DESCRIBE(BoardFrame) {
    FIELD(mBack);
    FIELD(mPosts);
    FIELD(mWings);
    FIELD(mRoofMiddle);
    FIELD(mRoofEnds);
    FIELD(mRoof);
    FIELD(mVeil);
    FIELD(mDusk);
    FIELD(mClouds);
    FIELD(mNight);
    FIELD(mIndoors);
    FIELD(mOnlookers);
}

void BoardFrame::Fit(const Level& level) {
    mSize = Vec2{static_cast<float>(level.width), static_cast<float>(level.height)} * kCell;
    const Vec2 wall = mSize + Vec2{2 * kPostGap, kTuckedUp + kTuckedDown};
    // The wall reaches 30 above the cells and 160 below, so its middle lies at (30 - 160) / 2 =
    // -65.
    const float middle = (kTuckedUp - kTuckedDown) / 2;
    mBack->SetSize(wall);
    mBack->Object().SetPosition({0, middle});
    mDusk->SetSize({wall.x, kCell});
    mRoof->SetPosition({0, mSize.y / 2});

    const float betweenEnds = mSize.x - 2 * kCell;
    // On a level of two columns or fewer the two roof ends leave no room between them.
    mRoofMiddle->Object().SetActive(betweenEnds > 0);
    mRoofMiddle->SetSize({betweenEnds, mRoofMiddle->Size().y});
    for (const int end : {0, 1}) {
        const float side = end == 0 ? -1 : 1;
        mPosts[end]->SetSize({mPosts[end]->Size().x, wall.y});
        mPosts[end]->Object().SetPosition({side * wall.x / 2, middle});
        mRoofEnds[end]->SetPosition({side * (mSize.x - kCell) / 2, 0});

        const float closed = static_cast<float>(ClosedColumnsAt(level, end)) * kCell;
        mWings[end]->Object().SetActive(closed > 0);
        // The wing covers the closed columns and the post gap. Its outer edge meets the wall's
        // edge at `mSize.x / 2 + kPostGap`, which puts its middle here.
        mWings[end]->Object().SetPosition({side * (mSize.x + kPostGap - closed) / 2, mSize.y / 2});
        if (closed > 0) mWings[end]->Fit({closed + kPostGap, mSize.y}, kTuckedDown, -side);
    }
    // This must come after `mSize` is set, as the reach falls back on it. With 0 seconds the reach
    // jumps there at once.
    ShowPhase(level, 1, 0);
    LetDayBreak();
}

void BoardFrame::ShowPhase(const Level& level, int phaseNum, float seconds) {
    // Without data for the phase, the reach is half the board both ways.
    Vec2 reach{mSize.y / 2, mSize.y / 2};
    if (const LevelPhase* phase = level.GetPhaseData(phaseNum)) {
        // The half cell takes the reach from the middle of the outermost row to its edge. Rows 8
        // to 0 with the anchor at 4 reach 4.5 cells each way.
        reach = Vec2{static_cast<float>(phase->startPos - phase->anchorPos) + 0.5f,
                     static_cast<float>(phase->anchorPos - phase->endPos) + 0.5f} *
                kCell;
    }
    KillTweens(*this);
    if (seconds > 0)
        TweenValue(*this, mReach, reach, seconds, [this](Vec2 now) { mReach = now; }).With(Ease::QuadInOut);
    else mReach = reach;
}

void BoardFrame::LetNightFall() {
    mNight->SetActive(true);
    mOnlookers->LetNightFall();
    const auto darken = [this](float share) { ShineOnHouse(Lerp(kWhite, kMoonlight, share)); };
    // The tween belongs to `mNight`, so that `LetDayBreak` can stop it there without touching the
    // tween of the reach.
    Tween::Start(*mNight, kNightfallSeconds, darken).With(motion::kDim.curve);
}

void BoardFrame::LetDayBreak() {
    // Has to come before the white light, or a nightfall still running would darken the house
    // again.
    KillTweens(*mNight);
    mNight->SetActive(false);
    mOnlookers->LetDayBreak();
    ShineOnHouse(kWhite);
}

void BoardFrame::ShineOnHouse(Color light) {
    Object().ForEachBelow<SpriteRenderer>(Inactive::Include, [&](SpriteRenderer& part) {
        const SceneObject& object = part.Object();
        // The night's own parts and the onlookers keep their colours, even though they are below
        // this object.
        if (!object.IsWithin(*mNight) && !object.IsWithin(mOnlookers->Object())) part.SetColor(light);
    });
}

void BoardFrame::BeforeDraw() {
    const PuzzleCamera* camera = PuzzleCamera::Instance();
    // The camera's height in this object's own units. Without a camera the middle of the board
    // stands in for it.
    const float eye = camera ? Object().ToWorld().Inverse().Point({0, camera->PhasePosition()}).y : 0;
    mClouds->SetPosition({0, eye - mReach.x});
    mNight->SetPosition({0, eye});
    // The area is given relative to the camera's height, so it shifts against the eye and stays on
    // the back wall.
    mIndoors->SetArea(Rect::Around(mBack->Object().Position() - Vec2{0, eye}, mBack->Size()));

    const float top = eye + mReach.y;
    // What is left of the cells above the phase. A remainder of up to one unit gets no veil.
    const float veiled = mSize.y / 2 - top;
    mVeil->Object().SetActive(veiled > 1);
    mVeil->Object().SetPosition({0, top});
    mVeil->SetSize({mBack->Size().x, veiled + kTuckedUp});
}

} // namespace game
