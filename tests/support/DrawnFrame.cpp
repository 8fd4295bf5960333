/*
 * Runs the given ticks and draws one frame, and measures both in milliseconds of this thread. It
 * also notes whether the scene was free of fades, loading windows and scene changes both before
 * and after.
 */
#include "support/DrawnFrame.h"

#include "engine/Engine.h"
#include "engine/core/DiskQueue.h"
#include "engine/core/ThreadTime.h"
#include "engine/render/Graphics.h"
#include "game/patch/UIWindowLoading.h"
#include "game/scenes/GameSceneManager.h"
#include "game/ui/windows/UIFade.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIWindowSceneLoading.h"

#include <GLES3/gl31.h>

namespace game {
namespace {

bool IsCovered() {
    return !UIFade::IsFadeStateEnd(Fade::None) || GameSceneManager::Instance()->IsChangingScene() ||
           UIManager::Instance()->FindUIWindow<UIWindowSceneLoading>(Inactive::Skip) ||
           UIManager::Instance()->FindUIWindow<UIWindowLoading>(Inactive::Skip);
}

} // namespace

DrawnFrame DrawFrame(const std::function<void()>& ticks) {
    ASSERT(Graphics::Get().StartDriverEarly());
    DiskQueue::Get().SetPace(DiskQueue::Pace::Background);
    const bool wasCovered = IsCovered();
    const double before = ThreadMilliseconds();
    ticks();
    const double after = ThreadMilliseconds();
    glEnable(GL_SCISSOR_TEST);
    // Drawing is cut down to one pixel, so that the time is that of preparing and issuing the
    // calls, with hardly any pixels to fill.
    glScissor(0, 0, 1, 1);
    ASSERT(Engine::Get().Draw());
    const double drawn = ThreadMilliseconds();
    // If the ticks take 3 ms and the drawing 5, the first number is 8 and the second 5.
    const DrawnFrame frame{drawn - before, drawn - after, !wasCovered && !IsCovered()};
    glDisable(GL_SCISSOR_TEST);
    // Waits for the graphics work only after the last reading, so the wait isn't counted and
    // doesn't run into the next frame's time.
    glFinish();
    return frame;
}

} // namespace game
