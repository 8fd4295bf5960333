#pragma once

#include "engine/core/Files.h"

#include <cstdint>
#include <map>
#include <optional>
#include <string_view>

namespace server {

/// A folder of the system that knows the world's clocks. Each of its files is read once, since every request asks for
/// one. So what the machine learns about them later counts from the next start on.
class TimeZones {
public:
    explicit TimeZones(engine::Path folder) : mFolder(std::move(folder)) {}

    /// Seconds east of UTC in a zone like "Europe/Lisbon" at a Unix time; empty for a zone that is unknown here.
    std::optional<int64_t> GapOf(std::string_view zone, int64_t time);

private:
    const std::string* FileOf(std::string_view zone);
    std::string_view PresentNameOf(std::string_view zone);

    engine::Path mFolder;
    std::map<std::string, std::string, std::less<>> mFiles;
    std::map<std::string, std::string, std::less<>> mPresentNames;
};

/// The same by this machine's own.
std::optional<int64_t> TimeGapOf(std::string_view zone, int64_t time);

} // namespace server
