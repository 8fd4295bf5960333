/*
 * Adds two commands that start films through MoviePlayerManager. When a film is asked for, the
 * handler closes the console and answers with empty text. TellEnd writes the outcome later, or at
 * once if the film is refused straight away.
 */
#include "game/video/MovieConsole.h"

#include "engine/core/Text.h"
#include "game/frame/developer/ConsoleManager.h"
#include "game/video/Episodes.h"
#include "game/video/MoviePlayerManager.h"

namespace game::MovieConsole {
namespace {

void TellEnd(bool hasPlayed) {
    ConsoleManager::Instance()->Output(hasPlayed ? "The film has ended." : "The film could not be played.");
}

std::string PlayOpening(Console::Arguments /*arguments*/) {
    MoviePlayerManager::Instance()->ResourcePlayMovie(MoviePlayerManager::kOpening, TellEnd);
    ConsoleManager::Instance()->Close();
    return {};
}

// Without an argument it plays episode 1. The words are tried before the number, as anything that
// isn't a number would become 0.
std::string PlayEpisode(Console::Arguments arguments) {
    constexpr int kMostEpisodes = 999;
    const std::string word = arguments.empty() ? "1" : arguments[0];
    if (word == "forget") {
        Episodes::DeleteOvaFiles();
        return "The saved episodes are deleted.";
    }
    if (word == "stream" || word == "keep") {
        Episodes::SetUseStreaming(word == "stream");
        // Reads the setting back, so the answer follows what is stored.
        return Episodes::IsUseStreaming() ? "Episodes are fetched each time." : "Episodes are kept on the device.";
    }

    // "7" gives 88007 and "5000" gives 88999, while negative numbers and other words give 88000.
    // The clamp also keeps a huge number from overflowing the sum. Find then decides whether the
    // row exists.
    const int index = Episodes::kStartOvaIndex + std::clamp(ParseNumber<int>(word).value_or(0), 0, kMostEpisodes);
    if (!Episodes::Find(index)) return ToColorTag("There is no such episode.", kConsoleRed);
    MoviePlayerManager::Instance()->StreamingPlayMovie(index, TellEnd);
    ConsoleManager::Instance()->Close();
    return {};
}

} // namespace

void RegisterCommands() {
    Console& console = ConsoleManager::Instance()->Initialize();
    console.Register({
        .keyword = "opening",
        .description = "Plays the opening film.",
        .usage = "opening",
        .callback = PlayOpening,
    });
    console.Register({
        .keyword = "episode",
        .description = "Plays an episode, or says whether episodes are kept on the device.",
        .usage = "episode [number | keep | stream | forget]",
        .callback = PlayEpisode,
    });
}

} // namespace game::MovieConsole
