#include "server/TimeZones.h"

#include "engine/core/Files.h"

// The C library tells only of the process's own zone, and our C++ library has no zones yet. So this reads the
// system's files (RFC 8536), which list the changes of the clocks up to 2037; later times keep the last offset.

namespace server {
namespace {

constexpr std::string_view kZoneFolder = "/usr/share/zoneinfo";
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

/// Null for a zone that this machine doesn't know. Each is read once, since every request asks for one. So what the
/// machine learns about them later counts from the next start on.
const std::string* FileOf(std::string_view zone) {
    static std::map<std::string, std::string, std::less<>> known;
    const auto found = known.find(zone);
    if (found != known.end()) return &found->second;
    if (!IsZoneName(zone)) return nullptr;
    engine::Result<std::string> file = engine::ReadFile(engine::Path(kZoneFolder) / zone);
    return file && file->starts_with("TZif") ? &known.emplace(zone, std::move(*file)).first->second : nullptr;
}

} // namespace

std::optional<int64_t> TimeGapOf(std::string_view zone, int64_t time) {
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

} // namespace server
