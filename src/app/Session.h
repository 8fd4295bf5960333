#pragma once

#include "app/Options.h"
#include "engine/Engine.h"

namespace app {

/// One run of the game: an engine, with what the options ask for started in it.
class Session {
public:
    explicit Session(const Options& options, engine::EngineOptions::Mode mode = engine::EngineOptions::Mode::Headless);

private:
    engine::Engine mEngine;
};

} // namespace app
