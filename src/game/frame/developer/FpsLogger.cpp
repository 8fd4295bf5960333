#include "game/frame/developer/FpsLogger.h"

#include "engine/device/Screen.h"
#include "engine/overlay/Overlay.h"

#include <fmt/format.h>

namespace game {

FpsLogger::FpsLogger() {
    Overlay::Open().Add(*this, [this] { Draw(); });
}

void FpsLogger::Update(float deltaTime) {
    // The first frame counts whole: an average that crept up from 0 would begin by claiming 600 fps.
    if (deltaTime > 0) mFpsTime = mFpsTime > 0 ? Lerp(mFpsTime, deltaTime, 0.1f) : deltaTime;
}

void FpsLogger::Draw() {
    mLogString.clear();
    fmt::format_to(std::back_inserter(mLogString), "{} fps \r\n", std::lround(FrameRate()));
    for (const Source& source : mSources) source(mLogString);
    Overlay::Get().Label({5, 0.995f * Screen::Get().Size().y}, mLogString);
}

} // namespace game
