/*
 * Checks that preferences survive a restart, when they are written, and what happens when the file
 * is damaged or cannot be written. Restart ends one engine and starts another on the same folder,
 * so whatever the new one finds has come from the disk. The file holds one line for each entry,
 * with key, type and value split by tabs, and several tests write or compare that text directly.
 */
#include "engine/device/Preferences.h"

#include "engine/core/DiskQueue.h"
#include "support/EngineTest.h"
#include "support/LogLines.h"

#include <semaphore>

namespace engine {
namespace {

class PreferencesTest : public testing::Test {
protected:
    Preferences& Restart() {
        // Ending the engine also saves what no tick has written yet; the first test relies on
        // this, as it never calls Tick.
        mEngine.reset();
        mEngine.emplace(EngineOptions{.playerFolder = mFolder / "player"});
        return Preferences::Get();
    }

    // Declared first and so destroyed last: the engine may still write into the folder when it
    // ends.
    TemporaryFolder mFolder;
    const Path mFile = mFolder / "player/preferences.txt";
    std::optional<Engine> mEngine;
};

TEST_F(PreferencesTest, EveryKindSurvivesARestart) {
    // Tabs and line ends have a meaning in the file, so a key or value that contains them has to
    // be escaped.
    const std::string awkward = " 루미\t\\n\r\n";
    Restart().Set("count", -3);
    Preferences::Get().Set("volume", 0.1f);
    Preferences::Get().Set(awkward, awkward);

    const Preferences& preferences = Restart();
    ASSERT_TRUE(preferences.Has("count") && preferences.Has("volume") && preferences.Has(awkward));
    EXPECT_EQ(*preferences.Find<int>("count"), -3);
    EXPECT_EQ(*preferences.Find<float>("volume"), 0.1f);
    EXPECT_EQ(*preferences.Find<std::string>(awkward), awkward);
    // The type must match: a float is not found as an int.
    EXPECT_EQ(preferences.Find<int>("volume"), nullptr);
}

TEST_F(PreferencesTest, AreWrittenAtTheEndOfATickThatChangedThem) {
    Restart().Set("count", 1);
    EXPECT_FALSE(exists(mFile));
    mEngine->Tick();
    // True only if there was a file, so this line checks the write and also clears the way for the
    // next check.
    EXPECT_TRUE(remove(mFile));
    // The same value again is no change, so the tick must not write.
    Preferences::Get().Set("count", 1);
    mEngine->Tick();
    EXPECT_FALSE(exists(mFile));
}

TEST_F(PreferencesTest, WaitInTheBackgroundForTheDiskAndTheLatestHold) {
    DiskQueue queue(DiskQueue::Pace::Background);
    KeyValueFile preferences(mFile, Readers::Anyone);
    std::binary_semaphore diskMayGoOn(0);
    // Holds up the queue until the semaphore is released, so the save behind it cannot have
    // reached the disk when the test looks for the file.
    queue.Add([&]() -> Result<> {
        diskMayGoOn.acquire();
        return {};
    });
    preferences.Set("count", 1);
    preferences.SaveSoon();
    // Comes after SaveSoon, but the file must end up with this value.
    preferences.Set("count", 2);
    EXPECT_FALSE(exists(mFile));
    diskMayGoOn.release(); // Never reached if the caller had to wait.
    preferences.SaveNow();
    EXPECT_EQ(*ReadFile(mFile), "count\tint\t2\n");
}

TEST_F(PreferencesTest, ADamagedFileIsNamedAndKeptAndItsGoodLinesCount) {
    for (const std::string bad : {"b\tint\tx\nc\tint\t3\n", "b\ttext\t\\\n", "\xff\x01\n", "b\tint\t12"}) {
        const ProblemCollector problems;
        const std::string text = "a\tint\t1\n" + bad;
        ASSERT_TRUE(WriteFile(mFile, text));
        Restart();
        // Started a second time, yet only one problem is expected below: the damage is reported
        // once and the good line stays.
        EXPECT_TRUE(Restart().Has("a"));
        EXPECT_FALSE(Preferences::Get().Has("b"));

        ASSERT_EQ(problems.Problems().size(), 1) << bad;
        EXPECT_TRUE(problems.ToString().starts_with(mFile.string() + ":2:"));
        EXPECT_EQ(*ReadFile(mFile.string() + ".damaged"), text);
        remove(Path(mFile.string() + ".damaged"));
    }
}

TEST_F(PreferencesTest, WithoutAWayToWriteThereIsOneMessageAndAnotherTryAtQuit) {
    // With a file in the folder's place, writing fails.
    ASSERT_TRUE(WriteFile(mFolder / "player", "a file where the folder should be"));
    Restart();
    LogLines log;
    for (int count = 0; count < 3; ++count) {
        Preferences::Get().Set("count", count);
        mEngine->Tick();
    }
    // Three ticks each had a change to save, but the failure is told once.
    EXPECT_EQ(log.Take().size(), 1);

    remove(mFolder / "player");
    // The obstacle is gone, so the save made as the old engine ends succeeds.
    EXPECT_TRUE(Restart().Has("count"));
}

} // namespace
} // namespace engine
