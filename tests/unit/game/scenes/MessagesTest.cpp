/*
 * Sends commands that change the save and then restarts it, to see that the change was already on
 * the disk when Send returned. One command answers true or false, and another sends the first from
 * within itself, so that the number of writes can be counted.
 */
#include "game/scenes/Messages.h"

#include "game/save/files/SaveFolder.h"
#include "game/scenes/GameSceneManager.h"
#include "game/tables/rows/ItemRows.h"
#include "support/SaveTest.h"

namespace game {
namespace {

bool OnTipMessage(const struct TipMsg& message);
struct TipMsg {
    int gold = 0;
    bool isDone = true;
    static constexpr auto kHandler = OnTipMessage;
};

bool OnTipMessage(const TipMsg& message) {
    CachingManager::Instance()->AddItem(GoodsType::Gold, message.gold);
    return message.isDone;
}

/// Takes a price, sends another command, and only then gives the goods.
void OnTradeMessage(const struct TradeMsg& message);
struct TradeMsg {
    static constexpr auto kHandler = OnTradeMessage;
};

void OnTradeMessage(const TradeMsg& /*message*/) {
    // The price of 20 and the 5 from the inner command leave gold at 15 less.
    CachingManager::Instance()->AddItem(GoodsType::Gold, -20);
    Send(TipMsg{5});
    CachingManager::Instance()->AddItem(GoodsType::Diamond, 1);
}

class MessagesTest : public SaveTest {
protected:
    MessagesTest() { GameSceneManager::Instance(); } // Commands reach their handlers through it.
};

TEST_F(MessagesTest, WhatACommandChangesOutlastsACrash) {
    const int64_t before = Save().GetGoldCount();
    EXPECT_TRUE(Send(TipMsg{7}));
    RestartSave();
    EXPECT_EQ(Save().GetGoldCount(), before + 7);
    // A handler that answers false still has its gold saved: 7 + 7 = 14.
    EXPECT_FALSE(Send(TipMsg{7, false}));
    RestartSave();
    EXPECT_EQ(Save().GetGoldCount(), before + 14);
}

TEST_F(MessagesTest, ACommandWithinAnotherIsWrittenTogetherWithIt) {
    int writes = 0;
    SaveDisk().faults = [&](MemoryDisk::Call call, std::string_view name) {
        // A rename onto the cache file's name is counted as one finished write of the save.
        writes += call == MemoryDisk::Call::Rename && name == GAME_CACHE_FILE_NAME;
        return MemoryDisk::Fault::None;
    };
    const std::pair before(Save().GetGoldCount(), Save().GetDiamondCount());
    Send(TradeMsg{});
    EXPECT_EQ(writes, 1);
    RestartSave();
    EXPECT_EQ(std::pair(Save().GetGoldCount(), Save().GetDiamondCount()),
              std::pair(before.first - 15, before.second + 1));
    // The callback refers to the local counter, so it must be gone before the test returns.
    SaveDisk().faults = nullptr;
}

} // namespace
} // namespace game
