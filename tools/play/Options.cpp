/*
 * Turns command lines and the first lines of scripts into options, and options back into such a
 * line. `Read` consumes its words from the front, keeps what belongs to the tools and hands the
 * rest to the players' `ReadOne`. `ReadHeading` feeds a script's first line through the same path,
 * and `Heading` writes one that it can read. An option that changes how a play runs therefore has
 * to be known to both directions, or a recorded script won't repeat it.
 */
#include "play/Options.h"

#include "engine/core/Text.h"
#include "play/Steps.h"

#include <fmt/chrono.h>

#include <ctime>

namespace play {
namespace {

// Those that take a value. A name added here also needs its line in `ReadOneOfOurs`, or its value
// is dropped without a word. `--lessons` and `--as-page` stand alone, so `Read` handles them
// itself.
constexpr std::array<std::string_view, 9> kOurs{"--tasks", "--logs",    "--level",   "--script", "--record",
                                                "--sheet", "--windows", "--reached", "--date"};

/// From 2027-03-01T10:00, with seconds or without, or from the day alone.
std::optional<int64_t> ParseDate(const std::string& text) {
    for (const char* format : {"%Y-%m-%dT%H:%M:%S", "%Y-%m-%dT%H:%M", "%Y-%m-%d"}) {
        // Cleared for each format, so a failed attempt leaves nothing behind and parts that aren't
        // given are zero.
        std::tm parts{};
        const char* rest = strptime(text.c_str(), format, &parts);
        // The whole text must match: the format for a day alone stops at the "T" of
        // 2027-03-01T10:00 and is refused.
        if (!rest || *rest) continue;
        // `timegm` turns a day that doesn't exist into a later one: 2027-02-30 becomes March 2.
        // The changed day, 2 instead of 30, gives it away.
        const int day = parts.tm_mday;
        const int64_t seconds = timegm(&parts);
        if (seconds >= 0 && parts.tm_mday == day) return seconds;
    }
    return std::nullopt;
}

} // namespace

Options Options::ForGallery(std::string_view page, int width, int height) {
    Options options;
    options.gallery = true;
    options.page = page;
    options.width = width;
    options.height = height;
    return options;
}

Result<> Options::ReadOneOfOurs(std::string_view name, std::string_view value) {
    if (name == "--level") level = value;
    if (name == "--tasks") tasks = value;
    if (name == "--logs") logs = value;
    if (name == "--script") script = value;
    if (name == "--record") record = value;
    if (name == "--sheet") sheet = value;
    if (name == "--windows") windows = value;
    if (name == "--reached") {
        // What isn't a number becomes 0 and fails the same test as a 0 that was typed, which
        // stands for no stage.
        reached = ParseNumber<int16_t>(value).value_or(0);
        if (reached < 1) return Fail("--reached wants the number of a stage, not \"{}\".", value);
    }
    if (name == "--date") {
        date = ParseDate(std::string(value));
        if (!date) return Fail("--date wants a moment like 2027-03-01T10:00, not \"{}\".", value);
    }
    return {};
}

Result<> Options::Read(std::span<const std::string_view> words) {
    while (!words.empty()) {
        const std::string_view word = words.front();
        if (std::ranges::count(kOurs, word) > 0) {
            // Has to move `words` past the option and its value, since nothing else in this branch
            // does and the loop would not end.
            const Result<std::string_view> value = app::TakeValue(words);
            if (Result<> read = value ? ReadOneOfOurs(word, *value) : value.Why(); !read) return read;
        } else if (word == "--lessons" || word == "simulator") {
            (word == "simulator" ? simulator : lessons) = true;
            words = words.subspan(1);
        } else if (word == "--as-page") {
            asPage = zips = true;
            words = words.subspan(1);
        } else if (word == "gallery" || (gallery && !word.starts_with('-'))) {
            // After "gallery", a word without a dash is the page, and a later one replaces an
            // earlier one. Before "gallery" it would go to `ReadOne`.
            if (word != "gallery") page = word;
            gallery = true;
            words = words.subspan(1);
        } else if (Result<> read = ReadOne(words); !read) {
            return read;
        }
    }
    return {};
}

Result<> Options::ReadHeading(std::string_view scriptText) {
    // A script needs no such line, so its absence is a success that changes nothing.
    if (!scriptText.starts_with("#! ")) return {};
    // Takes what lies between "#!" and the line's end. In "#! gallery" with a line break at 10,
    // that is 8 characters from 2 on. Without a line break the count is huge, and `substr` stops
    // at the end of the text.
    std::vector<std::string_view> words = Split(Trim(scriptText.substr(2, scriptText.find('\n') - 2)), ' ');
    // Several spaces in a row leave empty words, which `Read` would take for options.
    std::erase(words, "");
    return Read(words);
}

std::string Options::Heading() const {
    // Comes first, because `Read` takes a page only once it has seen "gallery".
    std::string heading = gallery ? "#! gallery" : "#!";
    if (simulator) heading += " simulator";
    // Keeps the first word alone, as `ReadHeading` splits at spaces.
    if (!page.empty()) heading += ' ' + page.substr(0, page.find(' '));
    if (!level.empty()) heading += " --level " + level.string();
    if (reached > 0) heading += fmt::format(" --reached {}", reached);
    if (lessons) heading += " --lessons";
    if (date) heading += fmt::format(" --date {:%Y-%m-%dT%H:%M:%S}", fmt::gmtime(static_cast<std::time_t>(*date)));
    for (const auto& [fact, value] : deviceFacts) heading += fmt::format(" --device {}={}", fact, value);
    for (const std::string& event : events) heading += " --event " + event;
    if (offline) heading += " --offline";
    // `--as-page` turns on `zips` when read, so one of the two is enough.
    if (asPage) heading += " --as-page";
    else if (zips) heading += " --zips";
    if (developer) heading += " --developer";
    // Seed and size are written even if nobody asked for them, so the script doesn't depend on
    // defaults.
    return fmt::format("{} --seed {} --size {}x{}", heading, seed.value_or(1), width, height);
}

std::string Usage() {
    return R"(./play                       the game
./play --level FILE          one stage on a level: a drawing like content/levels/7.level, or a .json
./play simulator             bots play stages over and over: tasks, statistics and log; --tasks FILE starts at once
./play simulator --tasks FILE --logs FOLDER  the same without a screen, on all cores: tools/simulator/README.md
./play gallery [PAGE]        one page for each thing that the game is made of
./play gallery --sheet PNG   all pages on one picture, in three screen shapes
./play gallery --windows PNG all windows on one picture; "gallery Stage --windows PNG" takes only some

)" + std::string(app::kUsage) +
           R"(
Tools of ours, which the players' program doesn't have:
  --script FILE      plays these steps without a screen ("-" plays those from the terminal or a pipe, as they come);
                     without --player, --seed and --date it is a new player, with seed 1, on a fixed day
  --record FILE      writes what you do as such a script
  --reached N        a new player who has won all stages before the one with this number, and needs no lessons;
                     from 13 on, the town stands that their stars pay for
  --lessons          with --reached: lessons, help pages and scenes show from that stage on
  --as-page          fetches the packages from the bundled server, the first stages' before all others, as a browser does
  --date 2027-03-01T10:00  the clocks of the device and of the bundled server start there (UTC)

A script may begin with a line like "#! --reached 8 --seed 7". After that, each line is one step:
)" + StepsHelp();
}

} // namespace play
