/*
 * Carries out the looks, sounds and motions of one block. The colour picks a Felt from kFelts, and
 * Show draws its open or its squeezed sprite. Pressing, refusing and changing colour leave the
 * block in play, while Pop is final: it sets mPopping and starts a routine that ends by destroying
 * the block.
 */
#include "gallery/pages/blocks/SoftBlock.h"

#include "engine/audio/Audio.h"
#include "engine/core/Describe.h"
#include "engine/motion/Timers.h"
#include "game/frame/Motion.h"
#include "game/puzzle/board/BoardSounds.h"

namespace gallery {

using namespace game;

namespace {

struct Felt {
    std::string_view sprite;
    std::string_view squeezedSprite;
    Color crumbs;
};

// Indexed by colour, so a colour must lie between 0 and 5, in this order.
constexpr std::array<Felt, SoftBlock::kColorCount> kFelts{{
    {"block_red", "block_red_pressed", Color::Rgb(0xff7078)},
    {"block_yellow", "block_yellow_pressed", Color::Rgb(0xffde5c)},
    {"block_blue", "block_blue_pressed", Color::Rgb(0x5aa8ff)},
    {"block_green", "block_green_pressed", Color::Rgb(0x62d478)},
    {"block_orange", "block_orange_pressed", Color::Rgb(0xffac4f)},
    {"block_purple", "block_purple_pressed", Color::Rgb(0xb984fa)},
}};

constexpr float kCrumbSeconds = 0.7f;

} // namespace

DESCRIBE(SoftBlock) {
    FIELD(mBody);
    FIELD(mTop);
    FIELD(mPicture);
    FIELD(mBurst);
}

void SoftBlock::SetColor(int color) {
    mColor = color;
    Show(Eyes::Open);
}

void SoftBlock::Show(Eyes eyes) {
    mPicture->SetSprite(eyes == Eyes::Open ? kFelts[mColor].sprite : kFelts[mColor].squeezedSprite);
}

void SoftBlock::Press() {
    Show(Eyes::Squeezed);
    motion::Press(mPicture->Object());
}

void SoftBlock::Release() {
    // A finger lifted after the pop has begun must not open the eyes again or disturb the
    // swelling.
    if (mPopping) return;
    Show(Eyes::Open);
    motion::Release(mPicture->Object());
}

void SoftBlock::Refuse() {
    constexpr float kDegrees = 9;
    SceneObject& picture = mPicture->Object();
    // The curve's value scales the angle: 0.5 turns the picture by 4.5 degrees, a negative value
    // turns it the other way.
    const auto turn = [&picture](float share) { picture.SetRotation(kDegrees * share); };
    Tween::Start(picture, motion::kRefuse.seconds, turn, Tween::Channel::Rotation)
        .With(motion::kRefuse.curve)
        .Exclusive();
    Audio::Get().Play("play/nope");
}

void SoftBlock::SwellInto(int color) {
    SetColor(color);
    motion::Swell(mPicture->Object());
}

void SoftBlock::Pop(float delaySeconds, int step) {
    // Set before the routine starts, so that the block stops counting as resting during the delay
    // already.
    mPopping = true;
    Show(Eyes::Squeezed);
    StartRoutine(SwellAndBurst(delaySeconds, step));
}

Routine SoftBlock::SwellAndBurst(float delaySeconds, int step) {
    if (delaySeconds > 0) co_await Seconds(delaySeconds);
    Audio::Get().Play("play/pop", {.pitch = PopPitch(step)});
    // One step up, so that the swelling picture is drawn over neighbours of the same order.
    mPicture->SetOrder(mPicture->Order() + 1);
    co_await motion::Pop(mPicture->Object());

    // Hung from the block's parent, since a child of the block would be destroyed with it before
    // the crumbs have flown.
    SceneObject& burst = Instantiate(*mBurst, Object().Parent());
    burst.SetPosition(Object().Position());
    burst.Get<Renderer>().SetColor(kFelts[mColor].crumbs);
    DestroyLater(burst, kCrumbSeconds, Meanwhile::Shown);
    Object().Destroy();
}

bool SoftBlock::FeelLanding() {
    if (!mLanding.HasLanded(*mBody)) return false;
    motion::Land(*mTop);
    return true;
}

} // namespace gallery
