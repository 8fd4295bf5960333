/*
 * Checks that a former save handed over during a failed write is kept by the folder and stored
 * once the disk accepts writes again.
 */
#include "game/save/files/SaveFolder.h"
#include "support/MemoryDisk.h"

#include <gtest/gtest.h>

namespace game {
namespace {

TEST(SaveFolder, AFullDiskCostsNoneOfTheStatesThatGaveWay) {
    const auto disk = std::make_shared<MemoryDisk>();
    SaveFolder folder(disk);
    const auto replace = [&folder](std::string former) {
        return static_cast<bool>(folder.Write({.play = "syncId", .former = std::move(former)}));
    };
    EXPECT_TRUE(replace("first") && replace("second"));
    disk->faults = [](MemoryDisk::Call call, std::string_view) {
        return call == MemoryDisk::Call::Write ? MemoryDisk::Fault::Fails : MemoryDisk::Fault::None;
    };
    EXPECT_FALSE(replace("third"));
    // These tries bring no former save, so they must neither lose "third" nor shift the numbering,
    // in which former1 is the newest.
    for (int tries = 0; tries < 3; ++tries) EXPECT_FALSE(folder.Write({.play = "syncId"}));
    disk->faults = {};
    EXPECT_TRUE(folder.Write({.play = "syncId"}));
    EXPECT_EQ(disk->Get("pinfo.json.former1"), "third");
    EXPECT_EQ(disk->Get("pinfo.json.former2"), "second");
    EXPECT_EQ(disk->Get("pinfo.json.former3"), "first");
}

} // namespace
} // namespace game
