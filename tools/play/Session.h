#pragma once

#include "play/Options.h"

namespace play {

/// One run of the program: an engine, with what the options ask for started in it.
class Session {
public:
    struct Hooks {
        /// The engine stands, and nothing of the game has begun.
        std::function<void()> beforeStart;
        /// The first picture can be drawn, and nothing else is loaded yet.
        std::function<void()> beforeLoading;
    };

    explicit Session(const Options& options, EngineOptions::Mode mode = EngineOptions::Mode::Headless,
                     const Hooks& hooks = {});

private:
    Engine mEngine;
};

/// Where a play without a screen begins unless it names a date: Monday 4 January 2027, 10:00 UTC.
constexpr int64_t kFixedDate = 1799056800;

} // namespace play
