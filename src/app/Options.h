#pragma once

#include "engine/Engine.h"

#include <map>
#include <optional>
#include <span>

namespace game {
enum class AdStandInMode;
}

namespace app {

/// What the command line asks of the players' program. `kUsage` explains each; our tools add more in tools/play.
struct Options {
    bool help = false;
    engine::Path player;
    /// HOST:PORT. Empty: the bundled server.
    std::string server;
    /// Kinds of timed events that the bundled server lets run now.
    std::vector<std::string> events;
    bool offline = false;
    std::optional<uint64_t> seed;
    int width = 1080;
    int height = 1920;
    std::map<std::string, std::string> deviceFacts;
    game::AdStandInMode ads{};
    bool zips = false;
    bool developer = false;

    /// Takes one option, with its value, from the front of `words`.
    engine::Result<> ReadOne(std::span<const std::string_view>& words);

    /// Where save, preferences and downloads lie: each server has its own below the player's folder, since another
    /// server's "new account" would start the save over.
    engine::Path SaveFolder() const;
    engine::EngineOptions ForEngine(engine::EngineOptions::Mode mode) const;
};

/// Takes an option's name and value from the front of `words`, and answers the value.
engine::Result<std::string_view> TakeValue(std::span<const std::string_view>& words);

constexpr std::string_view kUsage =
    R"(  --player FOLDER    where progress, settings, downloads and the bundled server's data are kept
  --server HOST:PORT plays on that server (see ./serve) instead of the bundled one
  --event NAME       the bundled server lets that timed event run now: MARBLE, ROULETTE ... (see LimitedEvent.h)
  --offline          plays without any server
  --size 1080x2340   the screen
  --device NAME=X    pretends a fact of the device: language=ko-KR, freeDiskMegabytes=3 (see Device.h)
  --ads MODE         how the stand-in for advertisements answers: Fills, NoAds, Throttled, PlayFails, Expires, NeverAnswers
  --seed N           fixes all chance
  --zips             reads the zip packages instead of their folders, and patches them, as the released game does;
                     --server means this too
  --developer        shows the frame rate, the console's button and the debug lines
)";

} // namespace app
