#pragma once

#include "app/Options.h"
#include "engine/Engine.h"

namespace app {

/// One run of the game: an engine, with what the options ask for started in it.
class Session {
public:
    /// `beforeLoading` is called as soon as the start picture can be drawn.
    explicit Session(const Options& options, engine::EngineOptions::Mode mode = engine::EngineOptions::Mode::Headless,
                     const std::function<void()>& beforeLoading = {});

private:
    engine::Engine mEngine;
};

} // namespace app
