/*
 * Writes the entries one after another into one string and their directory records into a second,
 * then joins the two with the closing record.
 */
#include "support/Zip.h"

#include <boost/crc.hpp>

namespace game {
namespace {

// The lowest byte comes first, and what doesn't fit is cut off: 258 in two bytes gives 2 and 1.
std::string Number(size_t value, int bytes) {
    std::string text;
    for (int i = 0; i < bytes; ++i) text += static_cast<char>(value >> (8 * i));
    return text;
}

std::string Zeros(size_t count) {
    return std::string(count, '\0');
}

} // namespace

std::string MakeZip(const std::vector<ZipEntry>& entries) {
    std::string files;
    std::string directory;
    for (const ZipEntry& entry : entries) {
        boost::crc_32_type crc;
        crc.process_bytes(entry.bytes.data(), entry.bytes.size());
        const std::string facts = Number(10, 2) + Zeros(8) + Number(crc.checksum(), 4) + Number(entry.bytes.size(), 4) +
                                  Number(entry.claimedSize.value_or(entry.bytes.size()), 4) +
                                  Number(entry.name.size(), 2) + Zeros(2);
        // Must come before `files` grows, as its size is the offset of this entry's header.
        directory += "PK\1\2" + Number(10, 2) + facts + Zeros(10) + Number(files.size(), 4) + entry.name;
        files += "PK\3\4" + facts + entry.name + entry.bytes;
    }
    return files + directory + "PK\5\6" + Zeros(4) + Number(entries.size(), 2) + Number(entries.size(), 2) +
           Number(directory.size(), 4) + Number(files.size(), 4) + Zeros(2);
}

} // namespace game
