/*
 * Moves a glow back and forth over a strip, with position and direction kept in one record per
 * object name. Creation works out the range and centres the glow. The first update in a frame
 * advances the record, and each one places its own glow there.
 */
#include "game/ui/spare/UIThemeWindowGlow.h"

#include "engine/core/Describe.h"
#include "engine/ui/Bounds.h"
#include "game/frame/Singleton.h"

namespace game {
namespace {

struct Glows : Singleton<Glows> {
    std::map<std::string, UIThemeWindowGlow::GlowInfo> byName;
};

} // namespace

DESCRIBE(UIThemeWindowGlow) {
    FIELD(mWindowGlow);
    FIELD(mWindowGlowBG);
    OPERATION(UpdateGlow);
}

UIThemeWindowGlow::GlowInfo& UIThemeWindowGlow::CurInfo() const {
    return Glows::Instance()->byName[Object().Name()];
}

void UIThemeWindowGlow::OnCreated() {
    if (!mWindowGlow || !mWindowGlowBG) return;
    const Rect glow = WidgetBounds(*mWindowGlow);
    // A glow of 40 on a strip of 200 can move 160: from 80 left of the middle to 80 right of it.
    mGlowMoveLimit = mWindowGlowBG->Size().x - glow.Size().x;
    mGlowStart = -mGlowMoveLimit / 2 - glow.Center().x;
    CurInfo().x = -glow.Center().x;
}

void UIThemeWindowGlow::UpdateGlow(float move) {
    if (!mWindowGlow || !mWindowGlowBG) return;
    GlowInfo& info = CurInfo();
    const int64_t frame = Clock::Get().Frame();
    if (std::exchange(info.updateFrame, frame) != frame) Move(info, move);
    mWindowGlow->SetPosition({info.x, 0});
}

void UIThemeWindowGlow::Move(GlowInfo& info, float move) const {
    if (mGlowMoveLimit <= 0) return;
    // There and back, unrolled into one round.
    const float round = 2 * mGlowMoveLimit;
    const float fromStart = info.x - mGlowStart;
    // With a range of 160 from -80, a glow at 70 going right by 30 has gone 180 of 320. That is
    // past the turn, so it heads back and stands at 60.
    const float way = std::fmod((info.dir > 0 ? fromStart : round - fromStart) + move, round);
    info.dir = way <= mGlowMoveLimit ? 1 : -1;
    info.x = mGlowStart + (info.dir > 0 ? way : round - way);
}

} // namespace game
