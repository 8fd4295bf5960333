#include "server/TimeZones.h"

#include "engine/core/Text.h"

// The C library tells only of the process's own zone, and our C++ library has no zones yet. So this reads the
// system's files (RFC 8536), which list the changes of the clocks up to 2037; later times keep the last offset.

namespace server {
namespace {

constexpr size_t kHeaderSize = 44;
constexpr size_t kTypeSize = 6;

/// It comes from a player and becomes a path: without dots and a leading slash it can't leave the folder, and without
/// empty parts a file has one name.
bool IsZoneName(std::string_view zone) {
    const auto isAllowed = [](unsigned char c) {
        return std::isalnum(c) || c == '/' || c == '_' || c == '-' || c == '+';
    };
    return !zone.empty() && zone.size() <= 64 && !zone.starts_with('/') && zone.find("//") == zone.npos &&
           std::ranges::all_of(zone, isAllowed);
}

/// Big-endian; 0 beyond the file's end.
template <class Number> Number NumberAt(std::string_view file, size_t offset) {
    if (offset + sizeof(Number) > file.size()) return 0;
    uint64_t number = 0;
    for (const unsigned char byte : file.substr(offset, sizeof(Number))) number = number << 8 | byte;
    return static_cast<Number>(number);
}

/// Where the second header begins: the block before it has times of only 32 bits.
size_t SecondHeader(std::string_view file) {
    constexpr std::array<size_t, 6> kEntrySizes{1, 1, 8, 5, kTypeSize, 1};
    size_t offset = kHeaderSize;
    for (size_t i = 0; i < kEntrySizes.size(); ++i) offset += kEntrySizes[i] * NumberAt<uint32_t>(file, 20 + 4 * i);
    return offset;
}

} // namespace

/// Null for a zone that is unknown here.
const std::string* TimeZones::FileOf(std::string_view zone) {
    const auto found = mFiles.find(zone);
    if (found != mFiles.end()) return &found->second;
    if (!IsZoneName(zone)) return nullptr;
    for (const std::string_view name : {zone, PresentNameOf(zone)}) {
        engine::Result<std::string> file = engine::ReadFile(mFolder / name);
        if (file && file->starts_with("TZif")) return &mFiles.emplace(zone, std::move(*file)).first->second;
    }
    return nullptr;
}

/// Browsers still say "Asia/Calcutta", for which not every system has a file. Empty if it has no other name.
std::string_view TimeZones::PresentNameOf(std::string_view zone) {
    if (mPresentNames.empty()) {
        const engine::Result<std::string> all = engine::ReadFile(mFolder / "tzdata.zi");
        std::vector<std::string_view> lines = engine::Split(all ? std::string_view(*all) : "", '\n');
        if (!lines.empty()) lines.pop_back(); // Nothing stands there, unless the file was cut.
        for (const std::string_view line : lines) {
            const std::vector<std::string_view> words = engine::Split(line, ' ');
            if (words.size() == 3 && words[0] == "L") mPresentNames.emplace(words[2], words[1]);
        }
    }
    const auto found = mPresentNames.find(zone);
    return found == mPresentNames.end() ? std::string_view() : found->second;
}

std::optional<int64_t> TimeZones::GapOf(std::string_view zone, int64_t time) {
    const std::string* file = FileOf(zone);
    if (!file) return std::nullopt;

    const size_t header = SecondHeader(*file);
    const size_t changeCount = NumberAt<uint32_t>(*file, header + 32);
    const size_t changeTimes = header + kHeaderSize;
    const size_t changeTypes = changeTimes + 8 * changeCount;
    const size_t types = changeTypes + changeCount;
    if (types + kTypeSize > file->size()) return std::nullopt;

    size_t type = 0;
    for (size_t i = 0; i < changeCount && NumberAt<int64_t>(*file, changeTimes + 8 * i) <= time; ++i)
        type = NumberAt<uint8_t>(*file, changeTypes + i);
    return NumberAt<int32_t>(*file, types + kTypeSize * type);
}

std::optional<int64_t> TimeGapOf(std::string_view zone, int64_t time) {
    static TimeZones ours("/usr/share/zoneinfo");
    return ours.GapOf(zone, time);
}

} // namespace server
