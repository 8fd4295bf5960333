/*
 * Reads the command line, and a script if one is named, and then takes one of five ways: a task
 * file, a sheet of windows, a sheet of the gallery, a play in a window or one without a screen.
 * The options are complete before an engine starts, since each way hands them on to it. Mistakes
 * come back as results through all functions, and only the end of the program turns them into a
 * log line and an exit code.
 */
#include "app/StartUp.h"
#include "engine/core/Log.h"
#include "engine/scene/Prefab.h"
#include "engine/ui/UIRoot.h"
#include "gallery/Pages.h"
#include "gallery/WindowSamples.h"
#include "game/packages/Folders.h"
#include "play/GallerySheet.h"
#include "play/Playthrough.h"
#include "play/StartContent.h"
#include "play/Steps.h"
#include "script/Player.h"
#include "script/Recorder.h"
#include "simulator/tasks/Batch.h"
#include "simulator/tasks/PuzzleSimulator.h"

#include <iostream>
#include <random>

#include <unistd.h>

namespace play {
namespace {

/// In place of a script's file.
constexpr std::string_view kStandardInput = "-";

Result<> PlayInWindow(Options options) {
    if (!options.seed) options.seed = std::random_device()();
    // A script begins as a new player, and so does its recording.
    const bool isOwnGame = options.IsWholeGame() && options.reached == 0 && options.record.empty();
    // Only a plain whole game gets the person's own folder. With --reached or a recording the
    // player stays empty, and the play gets a folder to throw away.
    if (options.player.empty() && isOwnGame) options.player = game::PlayerFolder();
    if (options.player.empty() && options.simulator) options.player = game::ProjectFolder() / "build/simulator/player";
    if (!options.record.empty() && !options.date) options.date = std::time(nullptr);
    // Taken only after seed and date are settled, because it heads the recording and these are
    // part of how the play began.
    const std::string heading = options.Heading();
    const Result<std::unique_ptr<Window>> window = app::OpenWindow(options);
    if (!window) return window.Why();

    Result<> shown;
    // The hook can't return the picture's result, so it is kept outside and looked at after Begin.
    // The window is declared before the playthrough and so outlives it.
    const auto playthrough =
        Playthrough::Begin(options, EngineOptions::Mode::Windowed, [&] { shown = (*window)->ShowPicture(); });
    if (!playthrough) return playthrough.Why();
    if (!shown) return shown;
    std::optional<Recorder> recorder;
    // A recording that can't be written doesn't stop a person's play here. Without a screen the
    // same failure ends the run.
    if (!options.record.empty() && !recorder.emplace(options.record, heading).CanWrite())
        LogError("can't write {}: this play is not recorded.", options.record.string());
    return (*window)->Run(simulator::PuzzleSimulator::Haste);
}

/// From a terminal or a pipe, each step is played as it comes: whoever writes it can see first what the last one did.
bool PlayStepsAsTheyCome(Playthrough& playthrough, std::string_view fileName, std::string_view firstLine) {
    std::string line(firstLine);
    // The empty lines before it give a mistake its line's number.
    for (std::string above; PlaySteps(playthrough, fileName, above + line); above += '\n') {
        if (player::HasQuit() || !std::getline(std::cin, line)) return true;
    }
    return false;
}

Result<> PlayWithoutScreen(const Options& options, std::string_view script) {
    const auto playthrough = Playthrough::Begin(options);
    if (!playthrough) return playthrough.Why();
    // A level that can't be opened doesn't make Begin fail but asks the engine to quit. Without
    // this look the script would be played on nothing.
    if (player::HasQuit()) return Fail("There is nothing to play.");
    if (!options.record.empty()) {
        if (Result<> recording = (*playthrough)->Record(options.record); !recording) return recording;
    }
    // For standard input `script` holds the first line only, and the rest is read while playing. A
    // file is played as a whole.
    const auto play = options.script == kStandardInput ? PlayStepsAsTheyCome : PlaySteps;
    if (play(**playthrough, options.script.string(), script)) return {};
    return Fail("{} did not play as written.", options.script.string());
}

Result<> SaveWindowsSheet(Options options) {
    // Here the page's text chooses windows and names no page, so it is taken out of the options
    // before the session reads them.
    const std::string words = std::exchange(options.page, "");
    options.gallery = true;
    options.width /= 2;
    options.height /= 2;
    const Session session(options);
    Instantiate("gallery/backdrop", &UIRoot::Get().Object());
    return player::Save(gallery::WindowsSheet(words), options.windows);
}

Result<> RunTasks(const Options& options) {
    if (options.tasks.empty()) return Fail("--logs wants --tasks beside it.");
    const Engine engine(options.ForEngine(EngineOptions::Mode::Headless));
    StartContent::Instance()->Start();
    const bool isWatched = isatty(STDOUT_FILENO) != 0;
    return simulator::RunTaskFile(options.tasks, options.logs, options.seed.value_or(1),
                                  [isWatched](std::string_view bar) {
                                      // On a terminal the bar is drawn over itself with a carriage
                                      // return. In a file or pipe that would pile up, so only a
                                      // bar that ends its line is printed there.
                                      if (!isWatched && !bar.ends_with('\n')) return;
                                      fmt::print("{}{}", isWatched ? "\r" : "", bar);
                                      std::fflush(stdout);
                                  });
}

Result<> Run(std::span<const std::string_view> words) {
    Options options;
    if (Result<> read = options.Read(words); !read) return read;
    if (options.help) {
        fmt::print("{}", Usage());
        return {};
    }

    std::string script;
    if (options.script == kStandardInput) {
        // Just the first line, which may be the heading. Reading to the end would wait for steps
        // that are written only after an answer to earlier ones.
        std::getline(std::cin, script);
    } else if (!options.script.empty()) {
        Result<std::string> file = ReadFile(options.script);
        if (!file) return file.Why();
        script = std::move(*file);
    }
    if (Result<> read = options.ReadHeading(script); !read)
        return Fail("{}:1: {}", options.script.string(), read.Reason());
    // Once more, since the command line overrules the script's heading.
    if (Result<> read = options.Read(words); !read) return read;

    if (!options.logs.empty()) return RunTasks(options);
    if (!options.windows.empty()) return SaveWindowsSheet(options);
    // A wrong page name ends here, before a window opens. The sheet of windows has left already,
    // since its page text needn't name a page.
    if (const auto page = gallery::FindPage(options.page); !page) return page.Why();
    if (!options.sheet.empty()) return player::Save(GallerySheet(options.seed.value_or(1)), options.sheet);
    return options.script.empty() ? PlayInWindow(options) : PlayWithoutScreen(options, script);
}

} // namespace
} // namespace play

int main(int argc, char** argv) {
    // The program's own name is left out. The views point into `argv`, which stays for the whole
    // run, so nothing is copied.
    const engine::Result<> result = play::Run(std::vector<std::string_view>(argv + 1, argv + argc));
    if (!result) engine::Log(engine::LogLevel::Error, result.Reason());
    return result ? 0 : 1;
}
