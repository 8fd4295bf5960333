/*
 * Turns the words of the command line into `Options`, and those into the engine's own options.
 * `ReadOne` takes one option at a time from the front of the words: a switch sets a flag, while
 * any other known name gets its value from `TakeValue` and passes it to a reader that checks and
 * stores it. Failures travel back as a `Result` with the text to show. `SaveFolder` and
 * `ForEngine` work from the finished fields, so they belong after the last word.
 */
#include "app/Options.h"

#include "app/standins/AdStandIn.h"
#include "engine/core/Problem.h"
#include "engine/core/Text.h"
#include "engine/device/Device.h"
#include "engine/net/Address.h"
#include "game/events/EventKinds.h"
#include "game/packages/Folders.h"
#include "game/protocol/LimitedEvent.h"

namespace app {

using namespace engine;

namespace {

Result<> ReadSize(std::string_view text, Options& options) {
    constexpr int kSmallest = 64;
    constexpr int kLargest = 4096;
    const std::vector<std::string_view> sides = Split(text, 'x');
    // Any count of parts but two, or a part that is no number, becomes 0 and so fails the range
    // check below. "1080x2340" gives 1080 and 2340, but "1080" gives 0 and 0.
    const auto side = [&](size_t index) { return sides.size() == 2 ? ParseNumber<int>(sides[index]).value_or(0) : 0; };
    if (std::min(side(0), side(1)) < kSmallest || std::max(side(0), side(1)) > kLargest) {
        return Fail("--size wants two numbers from {} to {}, like 1080x2340.", kSmallest, kLargest);
    }
    options.width = side(0);
    options.height = side(1);
    return {};
}

Result<> ReadDeviceFact(std::string_view text, Options& options) {
    // Only the first equals sign divides, so a value may hold more of them: "a=b=c" sets a to
    // "b=c". Whether the device knows the name shows only when the fact is applied.
    const size_t equals = text.find('=');
    if (equals == text.npos) return Fail("--device wants a name and a value, like language=ko-KR.");
    options.deviceFacts[std::string(text.substr(0, equals))] = text.substr(equals + 1);
    return {};
}

Result<> ReadServer(std::string_view text, Options& options) {
    const Address address = Address::Of(text);
    // A host in brackets is an IPv6 address, which needs colons. Other hosts may have dots and
    // hyphens besides letters and digits.
    const std::string_view signs = address.host.starts_with('[') ? "[:.]" : ".-";
    const auto isOfAHost = [signs](char letter) {
        // The mask keeps the argument from being negative, for which `isalnum` is undefined.
        return std::isalnum(letter & 0xff) || signs.find(letter) != signs.npos;
    };
    // A slash would bring in a scheme or a path, and the text later becomes part of a folder's
    // name. A port that doesn't parse counts as 0 and is refused like it.
    if (text.find('/') != text.npos || address.host.empty() || !std::ranges::all_of(address.host, isOfAHost) ||
        ParseNumber<uint16_t>(address.port).value_or(0) == 0) {
        return Fail("--server wants a host and a port, like 127.0.0.1:8080.");
    }
    options.server = text;
    options.zips = true; // Only they can be patched, and its owner may have done so.
    return {};
}

Path FolderOfServer(const Path& player, std::string address) {
    std::ranges::replace(address, ':', '_');
    return player / ("server_" + address);
}

/// When the save in that folder was last written.
std::filesystem::file_time_type LastPlayed(const Path& folder) {
    namespace fs = std::filesystem;
    // The least possible time, so a folder that is missing or has no files loses against any that
    // was played in. The error code keeps the walk from throwing when the folder isn't there.
    auto latest = fs::file_time_type::min();
    std::error_code missing;
    for (const fs::directory_entry& file : fs::recursive_directory_iterator(folder / Device::kLocalFolder, missing)) {
        if (file.is_regular_file(missing)) latest = std::max(latest, file.last_write_time(missing));
    }
    return latest;
}

Result<> ReadSeed(std::string_view text, Options& options) {
    options.seed = ParseNumber<uint64_t>(text);
    if (!options.seed) return Fail("--seed wants a whole number, not \"{}\".", text);
    return {};
}

Result<> ReadAds(std::string_view text, Options& options) {
    const std::optional<game::AdStandInMode> mode = ParseEnum<game::AdStandInMode>(text);
    if (!mode) return Fail("--ads knows no \"{}\"; see ./play --help.", text);
    options.ads = *mode;
    return {};
}

Result<> ReadEvent(std::string_view text, Options& options) {
    const auto kind = ParseEnum<game::LimitedEvent>(text);
    if (!kind)
        return Fail("--event knows no \"{}\"; see LimitedEvent.h.{}", text,
                    DidYouMean(text, EnumOf<game::LimitedEvent>().Names()));
    // A name may be in the enum and still have no kind that could run, so it is looked up a second
    // time.
    if (!game::FindEventKind(*kind)) return Fail("--event: {} has no line in src/game/events/EventKinds.cpp.", text);
    // An event that is named twice is listed once.
    if (std::ranges::count(options.events, text) == 0) options.events.emplace_back(text);
    return {};
}

Result<> ReadPlayer(std::string_view text, Options& options) {
    options.player = text;
    return {};
}

} // namespace

Result<std::string_view> TakeValue(std::span<const std::string_view>& words) {
    // An empty value is refused like a missing one, and `words` stays as it was.
    if (words.size() < 2 || words[1].empty()) return Fail("{} wants a value; see ./play --help.", words[0]);
    // `exchange` moves `words` past both name and value and returns the old span, whose second
    // word is the value.
    return std::exchange(words, words.subspan(2))[1];
}

// `words` must not be empty. Name and value are used up even if the reader then refuses the value.
Result<> Options::ReadOne(std::span<const std::string_view>& words) {
    static const std::map<std::string_view, bool Options::*> kSwitches{{"--help", &Options::help},
                                                                       {"-h", &Options::help},
                                                                       {"--offline", &Options::offline},
                                                                       {"--zips", &Options::zips},
                                                                       {"--developer", &Options::developer}};
    static const std::map<std::string_view, Result<> (*)(std::string_view, Options&)> kReaders{
        {"--player", ReadPlayer}, {"--server", ReadServer},     {"--size", ReadSize},  {"--seed", ReadSeed},
        {"--ads", ReadAds},       {"--device", ReadDeviceFact}, {"--event", ReadEvent}};

    const std::string_view name = words.front();
    if (const auto known = kSwitches.find(name); known != kSwitches.end()) {
        this->*known->second = true;
        words = words.subspan(1);
        return {};
    }
    if (const auto known = kReaders.find(name); known != kReaders.end()) {
        const Result<std::string_view> value = TakeValue(words);
        return value ? known->second(*value, *this) : value.Why();
    }
    if (name.starts_with('-')) return Fail("There is no option {}; see ./play --help.", name);
    return Fail("\"{}\" means nothing to me; see ./play --help.", name);
}

Path Options::SaveFolder() const {
    // The bundled server's data lies directly in the player's folder. An unset player folder stays
    // unset, and doesn't become a relative path.
    if (server.empty() || player.empty()) return player;
    constexpr std::array<std::string_view, 3> kNamesOfThisMachine{"127.0.0.1", "localhost", "[::1]"};
    const Address address = Address::Of(server);
    if (std::ranges::count(kNamesOfThisMachine, address.host) == 0) return FolderOfServer(player, server);
    // Former versions had a folder for each name.
    std::vector<Path> folders;
    for (const std::string_view name : kNamesOfThisMachine)
        folders.push_back(FolderOfServer(player, fmt::format("{}:{}", name, address.port)));
    // The folder played in last wins. If none has a save, all times are equal and the first one is
    // taken, that of 127.0.0.1.
    return *std::ranges::max_element(folders, {}, LastPlayed);
}

// Without a seed the engine gets 1, so a caller who wants chance to vary between runs has to set
// one first.
EngineOptions Options::ForEngine(EngineOptions::Mode mode) const {
    return {.mode = mode,
            .screenWidth = width,
            .screenHeight = height,
            .seed = seed.value_or(1),
            .contentFolders = game::ContentFolders(),
            .packedFolders = zips ? game::PackedFolders() : std::vector<std::string>(),
            .playerFolder = SaveFolder()};
}

} // namespace app
