#include "app/Options.h"

#include "engine/core/Text.h"
#include "script/Script.h"

namespace app {

using namespace engine;

namespace {

Result<> ReadSize(std::string_view text, Options& options) {
    constexpr int kSmallest = 64;
    constexpr int kLargest = 4096;
    const std::vector<std::string_view> sides = Split(text, 'x');
    const auto side = [&](size_t index) { return sides.size() == 2 ? ParseNumber<int>(sides[index]).value_or(0) : 0; };
    if (std::min(side(0), side(1)) < kSmallest || std::max(side(0), side(1)) > kLargest) {
        return Fail("--size wants two numbers from {} to {}, like 1080x2340.", kSmallest, kLargest);
    }
    options.width = side(0);
    options.height = side(1);
    return {};
}

Result<> ReadDeviceFact(std::string_view text, Options& options) {
    const size_t equals = text.find('=');
    if (equals == text.npos) return Fail("--device wants a name and a value, like language=ko-KR.");
    options.deviceFacts[std::string(text.substr(0, equals))] = text.substr(equals + 1);
    return {};
}

Result<> ReadOption(std::string_view name, std::string_view value, Options& options) {
    if (name == "--size") return ReadSize(value, options);
    if (name == "--device") return ReadDeviceFact(value, options);
    if (name == "--seed") options.seed = ParseNumber<uint64_t>(value);
    else if (name == "--level") options.level = value;
    else if (name == "--script") options.script = value;
    else if (name == "--record") options.record = value;
    else if (name == "--sheet") options.sheet = value;
    else if (name == "--player") options.player = value;
    else return Fail("There is no option {}; see ./play --help.", name);

    if (value.empty()) return Fail("{} wants a value; see ./play --help.", name);
    if (name == "--seed" && !options.seed) return Fail("--seed wants a whole number, not \"{}\".", value);
    return {};
}

} // namespace

Result<> Options::Read(std::span<const std::string_view> words) {
    for (size_t i = 0; i < words.size(); ++i) {
        const std::string_view word = words[i];
        if (word == "--help" || word == "-h") {
            help = true;
        } else if (word == "--zips") {
            zips = true;
        } else if (word.starts_with("--")) {
            if (Result<> read = ReadOption(word, ++i < words.size() ? words[i] : "", *this); !read) return read;
        } else if (word == "gallery") {
            gallery = true;
        } else if (gallery) {
            page = word;
        } else {
            return Fail("\"{}\" means nothing to me; see ./play --help.", word);
        }
    }
    return {};
}

Result<> Options::ReadHeading(std::string_view script) {
    if (!script.starts_with("#! ")) return {};
    std::vector<std::string_view> words = Split(Trim(script.substr(2, script.find('\n') - 2)), ' ');
    std::erase(words, "");
    return Read(words);
}

std::string Options::Heading() const {
    std::string heading = gallery ? "#! gallery" : "#!";
    if (!page.empty()) heading += ' ' + page.substr(0, page.find(' '));
    if (!level.empty()) heading += " --level " + level.string();
    for (const auto& [fact, value] : deviceFacts) heading += fmt::format(" --device {}={}", fact, value);
    if (zips) heading += " --zips";
    return fmt::format("{} --seed {} --size {}x{}", heading, seed.value_or(1), width, height);
}

std::string Usage() {
    return R"(./play                       the game
./play --level FILE          one round on a level: a drawing like content/levels/7.level, or a .json
./play gallery [PAGE]        one page for each thing that the game is made of
./play gallery --sheet PNG   all pages on one picture, in three screen shapes

  --script FILE      plays these steps without a screen ("-" reads them from the terminal or a pipe)
  --record FILE      writes what you do as such a script
  --seed N           fixes all chance; a script without one takes 1
  --size 1080x2340   the screen
  --device NAME=X    pretends a fact of the device: language=ko-KR, freeDiskMegabytes=3 (see Device.h)
  --player FOLDER    where settings and progress are kept; a script without one is a new player
  --zips             reads the zip packages instead of their folders, as the released game does

A script may begin with a line like "#! gallery Blocks --seed 7". After that, each line is one step:
)" + ScriptHelp();
}

} // namespace app
