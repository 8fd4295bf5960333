#pragma once

#include <optional>
#include <string>
#include <vector>

namespace game {

struct ZipEntry {
    std::string name;
    std::string bytes;
    /// What the directory claims that it unpacks to.
    std::optional<uint32_t> claimedSize;
};

/// The bytes of a zip file without compression. Unlike a real tool, this writes any name and any size.
std::string MakeZip(const std::vector<ZipEntry>& entries);

} // namespace game
