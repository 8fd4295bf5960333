/*
 * Tests the save on one device: what a new player starts with, what a restart brings back, and
 * what becomes of files that are damaged or can't be read or written. Changes go into the save in
 * memory, and the write event takes them to the disk; Earn does both. Many tests set faults on the
 * memory disk or put bytes in its files, then restart the save and compare. Two call Initialize
 * without a disk and work on the device's real folder.
 */
#include "engine/device/Device.h"
#include "engine/device/Preferences.h"
#include "game/frame/LoginState.h"
#include "game/frame/UIEvent.h"
#include "game/save/NewAccount.h"
#include "game/save/ProgressGate.h"
#include "game/save/files/SaveCodec.h"
#include "game/save/files/SaveFolder.h"
#include "game/tables/PlayerFacts.h"
#include "game/tables/rows/ConfigurationRows.h"
#include "game/tables/rows/ItemRows.h"
#include "support/LogLines.h"
#include "support/SaveTest.h"

#include <gtest/gtest-spi.h>

namespace game {
namespace {

using Fault = MemoryDisk::Fault;

struct FailureCounter : Referable {
    FailureCounter() { UIEvent::AddEvent<EventSaveWriteFailed, &FailureCounter::Count>(*this); }
    void Count() { ++failures; }

    int failures = 0;
};

class CachingManagerTest : public SaveTest {
protected:
    static void Earn(int gold) {
        Save().AddGoldCount(gold);
        UIEvent::Invoke<UIWriteCacingEvent>();
    }
    // Worked out anew at each call, so after a new start it tells which id the device has taken.
    static Path DeviceFolder() { return Engine::Get().PlayerFolder() / "local" / Device::Get().Facts().id; }

    const int64_t mFirstGold = Save().GetGoldCount();
};

TEST_F(CachingManagerTest, ANewPlayerGetsTheStartingGoodsAndNothingIsWritten) {
    EXPECT_EQ(Save().GetGoldCount(), Tables().AccountConf()->goldInit);
    EXPECT_EQ(Save().GetItemCount(GoodsType::Heart), Tables().AccountConf()->heartInit);
    EXPECT_EQ(Save().GetTimeZone(), "UTC");
    EXPECT_TRUE(Save().IsAsyncCaching());
    EXPECT_TRUE(Save().GameCache().Invalide());
    // Even with a write requested and the state unsent, a save that is still Invalide leaves the
    // disk empty.
    UIEvent::Invoke<UIWriteCacingEvent>();
    EXPECT_TRUE(SaveDisk().Names().empty());
}

TEST_F(CachingManagerTest, ANewAccountHasItsItemsUnderTheirBaseIdAndATownFromBeforeNow) {
    AddContent("tables/item.csv", "index,baseId\n9020,1001\n");
    Tables().LoadBundleTables().Finish();
    // Item 9020 goes under its base id 1001, the 0 entry is skipped along with its count of 5, and
    // 88 is left out for want of a count. Building 51 has no position, so two remain, with the ids
    // 998 and 999 just below the time of 1000.
    const GameTableFile state = NewAccount({.itemIdInit = {9020, 0, 77, 88},
                                            .itemCountInit = {2, 5, 4},
                                            .buildingInit = {31, 11, 51},
                                            .buildingPos = {1001, 1002}},
                                           1000);
    std::string found;
    for (const auto& [id, item] : state.inventoryCache.items) found += fmt::format("{}x{} ", item.quantity, id);
    for (const auto& [id, each] : state.worldCache.buildings) found += fmt::format("{}:{}@{} ", id, each.type, each.p);
    EXPECT_EQ(found, "2x1001 4x77 998:31@1001 999:11@1002 ");
    TakeProblems(); // Other tables miss their items.
}

TEST_F(CachingManagerTest, WhatWasWrittenComesBackFromTheDevicesFolderEvenIfItsIdWasLost) {
    Save().Initialize();
    const Path folder = DeviceFolder();
    ClearStages(3, 2);
    Save().AddMail({.id = 9});
    Save().SetAdCoolTime(7, 1234);
    Save().AddCommonItemLogCache(LogSubType::STAGE_END, 10, 7);
    Earn(7);
    const std::string written = EncodeSave(Save().GameCache());
    // This gold isn't written, so it must be gone after the next start; otherwise the comparison
    // could pass without any reading.
    Save().AddGoldCount(100);
    EXPECT_NE(ReadFile(Engine::Get().PlayerFolder() / "preferences.txt")->find(folder.filename()), std::string::npos);

    // Without its id the device takes the single folder under "local" as its own. A second folder,
    // made below, ends that.
    Preferences::Get().Remove("DEVICE_ID");
    Save().Initialize();
    EXPECT_EQ(DeviceFolder(), folder);
    EXPECT_EQ(EncodeSave(Save().GameCache()), written);
    EXPECT_EQ(Save().LogsCache().commons.size(), 1);

    std::filesystem::create_directory(folder.parent_path() / "another");
    Preferences::Get().Remove("DEVICE_ID");
    EXPECT_FALSE(std::filesystem::exists(DeviceFolder())) << "with two folders nobody knows which is ours";
}

TEST_F(CachingManagerTest, AChangeThatNobodyHasMarkedFailsTheTestOnce) {
    // Changes a building through the reference without DirtyCaching. The first write reports it,
    // and the second must pass in silence, since a further failure would count against the test.
    Save().GameCache().worldCache.buildings.begin()->second.d = 2;
    EXPECT_NONFATAL_FAILURE(Save().WriteDirtyCaching(), "changed (buildings), but isn't marked");
    Save().WriteDirtyCaching();
}

TEST_F(CachingManagerTest, TheWaitForTheNextAdvertisementOutlastsACrash) {
    Save().SetAdCoolTime(19, Now() + 60);
    UIEvent::Invoke<UIWriteCacingEvent>();
    RestartSave();
    EXPECT_EQ(Save().GetAdCoolTime(19), Now() + 60);
}

TEST_F(CachingManagerTest, AnUnreadableFileIsKeptAndTheGameGoesOn) {
    Earn(1);
    const std::string good = *SaveDisk().Get(GAME_CACHE_FILE_NAME);
    const std::string opening = "\x82\xa6syncId\x01";
    std::string noise = opening;
    for (Random random(1); noise.size() < 5000;) noise += static_cast<char>(random.Next());
    // The damage includes an empty file, half a file, zeros of the full length, and noise from a
    // fixed seed.
    const std::string damaged[] = {
        "",
        good.substr(0, good.size() / 2),
        std::string(good.size(), '\0'),
        noise,
        "\x80",
        opening + "\xa1x" + std::string(1'000'000, '\x91'),
        opening + "\xa9mailCache\x81\xa5mails\xdd\xff\xff\xff\xff",
    };
    int number = 0;
    for (const std::string& bytes : damaged) {
        SCOPED_TRACE(++number);
        // All three files are damaged together, so that none can make up for the loss of another.
        for (const auto name : {GAME_CACHE_FILE_NAME, GAME_TABLE_FILE_NAME, GAME_LOG_FILE_NAME})
            SaveDisk().Put(name, bytes);
        RestartSave();
        EXPECT_EQ(Save().GetGoldCount(), mFirstGold);
        Earn(number);
        RestartSave();
        EXPECT_EQ(Save().GetGoldCount(), mFirstGold + number);
    }
    // Each round has moved its unreadable file to the next number, 1 to 7, and no later round has
    // overwritten one.
    number = 0;
    for (const std::string& bytes : damaged)
        EXPECT_TRUE(SaveDisk().Get(fmt::format("pinfo.json.unreadable{}", ++number)) == bytes) << number;
}

TEST_F(CachingManagerTest, AFileThatCanNeitherBeReadNorMovedIsNotWrittenOver) {
    Earn(1);
    const std::string good = *SaveDisk().Get(GAME_CACHE_FILE_NAME);
    // Reading fails, and so does each call on the name to which the file would be moved. The write
    // must then hold back, or the good file on the disk would be lost.
    SaveDisk().faults = [](MemoryDisk::Call call, std::string_view name) {
        return call == MemoryDisk::Call::Read || name.ends_with("unreadable1") ? Fault::Fails : Fault::None;
    };
    RestartSave();
    Earn(5);
    EXPECT_EQ(SaveDisk().Get(GAME_CACHE_FILE_NAME), good);

    SaveDisk().faults = nullptr;
    // With the disk working again, the next write first moves the good file aside, unchanged.
    Earn(5);
    EXPECT_EQ(SaveDisk().Get("pinfo.json.unreadable1"), good);
}

TEST_F(CachingManagerTest, WithoutItsPlayFileAnAccountGoesOnFromTheTable) {
    LoginState::Set({.loggedIn = true, .hasSession = true, .userKey = 4});
    ClearStages(9);
    Save().ExpireDataRefresh(); // Today's visit counts.
    Save().AcceptUpload(*Save().BeginUpload(), 7);
    // Empties the play file alone. The accepted upload has put stage 9 into the table file, from
    // which the restart takes it, as 10009, with nothing unsent.
    SaveDisk().Put(GAME_CACHE_FILE_NAME, "");
    RestartSave();
    EXPECT_EQ(Save().GetBestClearStageNormal(), 10009);
    EXPECT_FALSE(Save().IsAsyncCaching());
}

TEST_F(CachingManagerTest, OnAFullDiskTheOldSaveStaysAndTheNewOneWaits) {
    FailureCounter counter;
    Earn(1);
    const std::string good = *SaveDisk().Get(GAME_CACHE_FILE_NAME);
    SaveDisk().faults = [](MemoryDisk::Call call, std::string_view) {
        return call == MemoryDisk::Call::Write ? Fault::Fails : Fault::None;
    };
    Save().AddPlayLogCache({});
    Earn(2);
    Tick();
    // One failure is reported for the whole attempt, though a log and the gold were waiting, and
    // no half-written file stays beside the old one.
    EXPECT_EQ(counter.failures, 1);
    EXPECT_EQ(Save().LogsCache().savefailLogs.size(), 1);
    EXPECT_EQ(SaveDisk().Names(), std::vector<std::string>{"pinfo.json"});
    EXPECT_EQ(SaveDisk().Get(GAME_CACHE_FILE_NAME), good);

    SaveDisk().faults = nullptr;
    UIEvent::Invoke<UIWriteCacingEvent>();
    RestartSave();
    EXPECT_EQ(Save().GetGoldCount(), mFirstGold + 3);
}

TEST_F(CachingManagerTest, AFolderThatCannotBeWrittenIsReportedWithoutTheDevicesSecret) {
    FailureCounter counter;
    LogLines log;
    // A file at the folder's path keeps the folder from being made, so writing fails while the
    // gold lives on in memory.
    ASSERT_TRUE(WriteFile(DeviceFolder(), "a file where the folder belongs"));
    Save().Initialize();
    Earn(1);
    EXPECT_EQ(counter.failures, 1);
    EXPECT_EQ(Save().GetGoldCount(), mFirstGold + 1);
    const std::vector<std::string> lines = log.Take();
    EXPECT_FALSE(lines.empty());
    // The id is part of the folder's path, so a message that quoted the path would give it away.
    for (const std::string& line : lines) EXPECT_EQ(line.find(Device::Get().Facts().id), std::string::npos) << line;
}

TEST_F(CachingManagerTest, TheGateOpensWithItsStageAndTheTablesKnowThePlayer) {
    const int gate = CachingManager::ConvertStageNum(Tables().ContentsConf()->noticeLobbyOpen);
    ClearStages(gate - 1);
    EXPECT_FALSE(UIUtils::IsNoticeLobbyOpen());
    ClearStages(gate);
    EXPECT_TRUE(UIUtils::IsNoticeLobbyOpen());

    Save().SetClearGachaStage(10005);
    Save().AddTutorialCache(std::array{600100});
    EXPECT_EQ(PlayerFacts::Current().GetClearGachaStage(), 10005);
    EXPECT_TRUE(PlayerFacts::Current().IsTutorialComplete(600100));
}

} // namespace
} // namespace game
