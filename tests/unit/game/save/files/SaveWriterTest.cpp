/*
 * Checks that saves are written in the background in the order given, and that a failure is
 * reported once without stopping later writes.
 */
#include "game/save/files/SaveWriter.h"

#include "engine/core/DiskQueue.h"
#include "support/MemoryDisk.h"

#include <gtest/gtest.h>

#include <atomic>
#include <semaphore>

namespace game {
namespace {

TEST(SaveWriterTest, WritesInTheBackgroundInOrderAndTellsOfFailures) {
    const DiskQueue queue(DiskQueue::Pace::Background);
    const auto disk = std::make_shared<MemoryDisk>();
    std::binary_semaphore diskMayGoOn(0);
    int writes = 0;
    std::vector<std::string> stored;
    disk->faults = [&](MemoryDisk::Call call, std::string_view) {
        if (call != MemoryDisk::Call::Write) return MemoryDisk::Fault::None;
        // Holds the first write back, so "b", "c" and "d" pile up behind it.
        if (++writes == 1) diskMayGoOn.acquire();
        stored.push_back(disk->Get(GAME_CACHE_FILE_NAME).value_or("nothing"));
        return writes == 3 ? MemoryDisk::Fault::Fails : MemoryDisk::Fault::None;
    };
    std::atomic<int> failures = 0;
    SaveWriter writer(SaveFolder(disk), [&] { ++failures; });

    for (const char* play : {"a", "b", "c", "d"}) writer.WriteSoon({.play = play});
    diskMayGoOn.release(); // Never reached if the caller had to wait.
    writer.WriteNow({.play = "e"});

    // Each entry is the file's content just before a write. Writing "c" fails, so "b" is seen
    // twice, before "c" and before "d".
    EXPECT_EQ(stored, (std::vector<std::string>{"nothing", "a", "b", "b", "d"}));
    EXPECT_EQ(disk->Get(GAME_CACHE_FILE_NAME), "e");
    EXPECT_EQ(failures, 1);
    EXPECT_EQ(writer.TakeFailures().size(), 1);
    EXPECT_TRUE(writer.TakeFailures().empty());
}

} // namespace
} // namespace game
