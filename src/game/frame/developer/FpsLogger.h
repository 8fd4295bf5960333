#pragma once

#include "engine/core/Ref.h"
#include "game/frame/Game.h"

#include <functional>
#include <string>
#include <vector>

namespace game {

/// The status line in the lower left corner: the frame rate, and whatever its sources add.
class FpsLogger : public Referable {
public:
    /// Appends its words, such as "connect:Close ", and allocates nothing else: it is asked in every tick.
    using Source = std::function<void(std::string& line)>;

    /// It shows for as long as it lives.
    FpsLogger();

    void AddSource(Source source) { mSources.push_back(std::move(source)); }
    /// For each picture, with the seconds since the one before.
    void Update(float deltaTime);
    /// Smoothed; 0 before the first picture.
    float FrameRate() const { return mFpsTime > 0 ? 1 / mFpsTime : 0; }

private:
    void Draw();

    float mFpsTime = 0;
    std::vector<Source> mSources;
    std::string mLogString;
};

} // namespace game
