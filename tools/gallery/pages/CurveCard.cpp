/*
 * Shows one of the game's moves twice over: as a curve drawn from small pieces, and as a block
 * that performs it. The template names the move and the colour; OnCreated looks the move up in a
 * table and draws the curve. Play stops whatever still runs and starts Perform, which moves the
 * block and a bead along the curve together and then brings the block back for the next time.
 */
#include "gallery/pages/CurveCard.h"

#include "engine/core/Describe.h"
#include "engine/render/ParticleSystem.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Clone.h"
#include "engine/text/TextRenderer.h"
#include "game/frame/Motion.h"

namespace gallery {

using namespace engine;
namespace motion = game::motion;

namespace {

enum class Ending { Stays, Bursts, Fades };

// `move` supplies the curve and length for the plot, while `play` starts the real animation.
// `from` is the block's scale before it.
struct Demo {
    std::string_view name;
    const motion::Move& move;
    Tween (*play)(SceneObject& block);
    Vec2 from{1, 1};
    Ending ending = Ending::Stays;
};

Tween Open(SceneObject& block) {
    return TweenScale(block, {1, 1}, motion::kWindowOpen.seconds).With(motion::kWindowOpen.curve);
}

Tween Close(SceneObject& block) {
    const Vec2 closed = Vec2{1, 1} * motion::kWindowClosedScale;
    return TweenScale(block, closed, motion::kWindowClose.seconds).With(motion::kWindowClose.curve);
}

// Perform waits for the tween to finish, so the hint plays a single round here.
Tween HintOnce(SceneObject& block) {
    return motion::Hint(*block.FindChild("patch", Depth::Children)).Loop(1);
}

const Demo kDemos[] = {
    {"Press", motion::kPress, motion::Press},
    {"Release", motion::kRelease, motion::Release, motion::kPressedScale},
    {"Pop", motion::kPop, motion::Pop, {1, 1}, Ending::Bursts},
    {"Land", motion::kLand, motion::Land},
    {"Open", motion::kWindowOpen, Open, Vec2{1, 1} * motion::kWindowOpenScale},
    {"Close", motion::kWindowClose, Close, {1, 1}, Ending::Fades},
    {"Swell", motion::kSwell, motion::Swell},
    {"Hint", motion::kHint, HintOnce},
};

// An unknown name gets the first demo, Press, so callers never face null. CheckTemplate finds such
// a name by comparing it with the one that came back.
const Demo& DemoCalled(std::string_view name) {
    const Demo* found = std::ranges::find(kDemos, name, &Demo::name);
    return found == std::end(kDemos) ? kDemos[0] : *found;
}

} // namespace

DESCRIBE(CurveCard) {
    FIELD(mBlock);
    FIELD(mCushion);
    FIELD(mPatch);
    FIELD(mThread);
    FIELD(mBead);
    FIELD(mName);
    FIELD(mCrumbs);
    type.Field("move", &CurveCard::mMove);
    type.Field("colour", &CurveCard::mColour);
}

void CurveCard::CheckTemplate(std::vector<std::string>& complaints) const {
    if (DemoCalled(mMove).name != mMove) complaints.push_back(fmt::format("there is no move \"{}\".", mMove));
}

void CurveCard::OnCreated() {
    constexpr int kPieces = 32;
    constexpr float kThickness = 11;
    const Demo& demo = DemoCalled(mMove);
    mCushion->SetSprite("cushion_" + mColour);
    mPatch->SetSprite("patch_" + mColour);
    mName->SetText(fmt::format("{} {}s", demo.name, demo.move.seconds));

    // Must come before any PlotPoint, which divides by this peak. A curve that overshoots to 1.25
    // is thus squeezed until its top fits the plot.
    for (float i = 0; i < kPieces; ++i) mHighest = std::max(mHighest, demo.move.curve.At(i / kPieces));
    for (float i = 0; i < kPieces; ++i) {
        const Vec2 from = PlotPoint(i / kPieces);
        const Vec2 way = PlotPoint((i + 1) / kPieces) - from;
        SceneObject& piece = Clone(*mThread, mThread->Parent());
        // A piece is placed by its middle, halfway between its two points, and turned along the
        // line. The extra 0.3 of length lets neighbours overlap, so no gaps show at the bends.
        piece.SetPosition(from + way / 2);
        piece.SetRotation(ToDegrees(std::atan2(way.y, way.x)));
        piece.Get<SpriteRenderer>().SetSize({way.Length() + 0.3f, kThickness});
        piece.SetActive(true);
    }
    mBead->SetPosition(PlotPoint(1));
}

Vec2 CurveCard::PlotPoint(float share) const {
    constexpr Vec2 kPlotSize{148, 60};
    // Centres the plot on zero: x runs from -74 to 74 and the peak lies at y = 30. A share of 0.25
    // gives x = -0.25 * 148 = -37.
    return Vec2{share - 0.5f, DemoCalled(mMove).move.curve.At(share) / mHighest - 0.5f} * kPlotSize;
}

void CurveCard::Play() {
    StopAllRoutines();
    // Stopping the routine doesn't end the tweens it started, so each object that one may run on
    // is named here: the card for the bead, the block, and its two sprites.
    for (const SceneObject* part : {&Object(), mBlock.Get(), &mCushion->Object(), &mPatch->Object()}) KillTweens(*part);
    StartRoutine(Perform());
}

Routine CurveCard::Perform() {
    const Demo& demo = DemoCalled(mMove);
    mBlock->SetScale(demo.from);
    for (const Link<SpriteRenderer> part : {mCushion, mPatch}) {
        // A fade that was cut short may have left the sprite half clear.
        part->SetAlpha(1);
        if (demo.ending == Ending::Fades) TweenFade(*part, 0, demo.move.seconds).With(demo.move.curve);
    }
    // The bead goes through time evenly, since PlotPoint already applies the curve to its height.
    Tween::Start(*this, demo.move.seconds, [this](float share) {
        mBead->SetPosition(PlotPoint(share));
    }).With(Ease::Linear);
    co_await demo.play(*mBlock);

    if (demo.ending == Ending::Bursts) {
        // The block vanishes at once and the crumbs take its place.
        mBlock->SetScale(0);
        mCrumbs->Play();
    }
    co_await Seconds(0.45f);
    // Undoes every kind of ending alike: the sprites fade in again and the block grows or shrinks
    // from its last scale to full size.
    for (const Link<SpriteRenderer> part : {mCushion, mPatch}) TweenFade(*part, 1, motion::kDim.seconds);
    Open(*mBlock);
}

} // namespace gallery
