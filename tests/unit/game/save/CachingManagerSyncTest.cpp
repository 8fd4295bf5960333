/*
 * Tests how the save on the device and its copy of what the server holds stay in step through
 * uploads, answers, downloads and logins. The fixture logs in and has 100 gold accepted under id
 * 7. A test then changes the save and takes it through BeginUpload and AcceptUpload, or applies an
 * answer through UpdateGameCache. Standing puts both gold totals, the id and the unsent mark in
 * one line, which is compared in memory and again after RestartSave.
 */
#include "game/frame/LoginState.h"
#include "game/frame/UIEvent.h"
#include "game/protocol/AccountBodies.h"
#include "game/protocol/SaveBodies.h"
#include "game/save/files/SaveFolder.h"
#include "support/SaveTest.h"

namespace game {
namespace {

using Fault = MemoryDisk::Fault;

/// The server holds this save as id 7, with 100 gold.
class CachingManagerSyncTest : public SaveTest {
protected:
    CachingManagerSyncTest() {
        LoginState::Set({.loggedIn = true, .hasSession = true, .userKey = 4});
        Earn(100 - Save().GetGoldCount());
        Save().AcceptUpload(*Save().BeginUpload(), 7);
    }

    static void Earn(int64_t gold) { Save().AddGoldCount(gold); }
    /// A mail with 50 gold is opened, and the server stores the new total as id 8.
    static void OpenMail() {
        // The total is worked out before the effects run, so 100 gold gives 150 here, the same as
        // Earn(50) reaches later.
        const CarriedTotals carried = {.gold = GoldTabData{.gold = Save().GetGoldCount() + 50}};
        const auto effects = [] {
            Earn(50);
            // Asks for a write in the middle of the answer, before UpdateGameCache has returned.
            UIEvent::Invoke<UIWriteCacingEvent>();
        };
        Save().UpdateGameCache(8, effects, carried);
    }
    static std::string Standing() {
        return fmt::format("{} gold, server {} at {}{}", Save().GetGoldCount(),
                           Save().TableCache().inventoryCache.gold.gold, Save().GetCachingSID(),
                           Save().IsAsyncCaching() ? ", unsent" : "");
    }
    void ExpectNowAndAfterRestart(std::string_view standing) {
        EXPECT_EQ(Standing(), standing);
        RestartSave();
        EXPECT_EQ(Standing(), standing) << "after a restart";
    }
};

TEST_F(CachingManagerSyncTest, OnlyAChangeMakesTheStateUnsent) {
    Save().WriteGameCaching(SyncId::Keep);
    ExpectNowAndAfterRestart("100 gold, server 100 at 7");
    EXPECT_FALSE(Save().BeginUpload());
    EXPECT_TRUE(Save().TableCache().IsEqualUser(4));

    Earn(1);
    EXPECT_TRUE(Save().IsAsyncCaching());
    SetDate(7); // The time of the write happens to be the server's id.
    Save().WriteGameCaching(SyncId::Keep);
    ExpectNowAndAfterRestart("101 gold, server 100 at 7, unsent");
}

TEST_F(CachingManagerSyncTest, WhatChangesDuringAnUploadStaysUnsent) {
    Earn(10);
    const auto snapshot = Save().BeginUpload();
    // The snapshot holds 110, while the save goes on to 80. Accepting must store the snapshot's
    // 110 as the server's total, and the difference keeps the save unsent.
    Earn(-30);
    Save().WriteDirtyCaching(); // In the same second, so with the snapshot's own id.
    Save().AcceptUpload(*snapshot, 8);
    ExpectNowAndAfterRestart("80 gold, server 110 at 8, unsent");
}

TEST_F(CachingManagerSyncTest, AnUploadCarriesTheChestsAndTakesAlongOnlyTheRemovedBuildingsThatItHeld) {
    auto& buildings = Save().GameCache().worldCache.buildings;
    buildings = {{1, {.id = 1, .lv = 0}}, {2, {.id = 2, .lv = 1}}};
    Save().SetClearGachaStage(10015);
    // The buildings were assigned directly through the reference, so the change has to be marked
    // by hand.
    Save().DirtyCaching();
    const auto snapshot = Save().BeginUpload();
    EXPECT_EQ(snapshot->inventoryCache.pice.rewardedStage, 10015);
    // Building 2 went up with level 1. Erasing it now would lose the news of its removal, so it
    // stays at level 0 for a later upload.
    buildings[2].lv = 0;
    Save().AcceptUpload(*snapshot, 8);
    EXPECT_FALSE(buildings.contains(1));
    EXPECT_FALSE(Save().TableCache().worldCache.buildings.contains(1));
    EXPECT_TRUE(buildings.contains(2));
    EXPECT_TRUE(Save().IsAsyncCaching());
}

TEST_F(CachingManagerSyncTest, ABuildingThatIsSoldDuringItsUploadIsTakenBackByTheNext) {
    Save().AddBuilding({.id = 5, .type = 61, .lv = 1, .p = 1001});
    const auto snapshot = Save().BeginUpload();
    // Building 5 is sold when the server's copy doesn't hold it yet, but the snapshot under way
    // does. Once that is accepted the server has it at level 1, so the next upload must still list
    // it, with level 0.
    Save().GameCache().worldCache.buildings[5].lv = 0;
    EXPECT_TRUE(Save().RemoveNoneSyncRemovedBuildingDatas());
    Save().AcceptUpload(*snapshot, 8);
    const auto next = Save().BeginUpload();
    const BuildingData* sold = next->worldCache.buildings.Find(5);
    ASSERT_TRUE(sold);
    EXPECT_EQ(sold->lv, 0);
}

TEST_F(CachingManagerSyncTest, AnotherAnswersIdCoversItsOwnEffects) {
    OpenMail();
    ExpectNowAndAfterRestart("150 gold, server 150 at 8");
}

TEST_F(CachingManagerSyncTest, AnotherAnswersIdDoesNotCoverWhatWasUnsent) {
    // The answer carries gold alone, so the cleared stage has to stay out of the server's copy and
    // keep the save unsent, even though the id moves on to 8.
    ClearStages(1);
    OpenMail();
    EXPECT_EQ(Save().TableCache().stageCache.final, 0);
    ExpectNowAndAfterRestart("150 gold, server 150 at 8, unsent");
}

TEST_F(CachingManagerSyncTest, WhereverTheGameDiesAnAnswersEffectsAndItsIdStayTogether) {
    const MemoryDisk before = SaveDisk();
    std::set<std::string> outcomes;
    for (int calls = 0; calls < 20; ++calls) {
        // The counter lets that many disk calls pass and stops the next one: with 2, the third. It
        // then runs below zero, so each round has one fault at most.
        SaveDisk().faults = [left = calls](auto, auto) mutable { return left-- == 0 ? Fault::Stops : Fault::None; };
        OpenMail();
        SaveDisk().faults = nullptr;
        RestartSave();
        outcomes.insert(Standing());
        SaveDisk() = before;
        RestartSave();
    }
    EXPECT_EQ(outcomes, (std::set<std::string>{"100 gold, server 100 at 7", "150 gold, server 150 at 8"}));
}

TEST_F(CachingManagerSyncTest, ADownloadReplacesTheSaveEvenWhileItCannotBeWritten) {
    Save().GameCache().friendCache.friends.resize(2);
    Save().AddMail({.id = 1});
    Save().AddPlayLogCache({});
    RSCacheDownloadAllPacket download;
    download.gold = GoldTabData{.gold = 900};
    download.star = StarTabData{.finalStage = 10020, .rewardedStage = 10015};
    // The better grade comes first for one stage and last for the other, so the higher one must
    // win whatever the order.
    download.stage = StageClearTabData{.stages = {{10001, 3}, {10001, 2}, {10002, 1}, {10002, 2}}};
    download.collect = CollectTabData{.collects = {{.groupId = 1, .collect = "c"}, {.groupId = 2, .collect = "0120"}}};
    SaveDisk().faults = [](auto, auto) { return Fault::Fails; };
    Save().WriteDownloadCaching(download, 20);

    const GamePlayFile& play = Save().GameCache();
    EXPECT_EQ(play.stageCache.Lv(), 20);
    EXPECT_EQ(Save().GetClearGachaStage(), 10015);
    EXPECT_EQ(play.stageClearDataCache.StageClearDatas.Find(10001)->grade, 3);
    EXPECT_EQ(play.stageClearDataCache.StageClearDatas.Find(10002)->grade, 2);
    EXPECT_TRUE(play.inventoryCache.collects.Find(1)->isComplete);
    EXPECT_EQ(play.inventoryCache.collects.Find(2)->collect, (std::vector<uint8_t>{0, 1, 2, 0}));
    EXPECT_EQ(play.friendCache.friends.size(), 2);
    EXPECT_TRUE(play.mailCache.mails.empty());
    EXPECT_TRUE(Save().LogsCache().newPlays.empty());

    SaveDisk().faults = nullptr;
    Save().WriteDirtyCaching();
    ExpectNowAndAfterRestart("900 gold, server 900 at 20, unsent");
}

TEST_F(CachingManagerSyncTest, ALoginsZoneIsAdoptedOnlyByASaveWithoutOne) {
    RSLoginPacketBody login;
    login.timeZone = "Asia/Seoul";
    login.timeGap = 9 * 3600;
    login.name = "Lumi";
    Save().SetUserCaching(login);
    EXPECT_EQ(TimeManager::Instance()->GetTimeGap(), 0);
    EXPECT_FALSE(Save().IsEqualServerTimeZone());

    // The first save already has a zone, so the login left it alone. The empty download replaces
    // it by one without a zone, and the same login now sets the gap to 32400 seconds.
    Save().WriteDownloadCaching({}, 20);
    Save().SetUserCaching(login);
    EXPECT_EQ(TimeManager::Instance()->GetTimeGap(), 9 * 3600);
    EXPECT_TRUE(Save().IsEqualServerTimeZone());
    EXPECT_EQ(Save().GetUserName(), "Lumi");
}

TEST_F(CachingManagerSyncTest, LogsQueuedDuringTheirUploadSurviveIt) {
    Save().AddPlayLogCache({.stageId = 1});
    Save().AddMailFailLogCache(42);
    const GameLogFile sent = Save().LogsCache();
    // Entry 42 is gone before the sent logs are removed. Taking off as many from the front as were
    // sent would hit 43 instead.
    Save().RemoveMailFailLogCache(42);
    Save().AddMailFailLogCache(43);
    // Equal to the one already sent, so removing every equal entry would lose it too.
    Save().AddPlayLogCache({.stageId = 1});
    Save().RemoveUploadedLogs(sent);
    RestartSave();
    EXPECT_EQ(Save().LogsCache().newPlays.size(), 1);
    EXPECT_EQ(Save().LogsCache().mailfailLogs.at(0).mailId, 43);

    Save().RemoveUploadedLogs(GameLogFile(Save().LogsCache()));
    EXPECT_FALSE(SaveDisk().Get(GAME_LOG_FILE_NAME));
}

} // namespace
} // namespace game
