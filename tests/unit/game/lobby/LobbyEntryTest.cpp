#include "game/lobby/LobbyEntry.h"

#include "engine/device/Device.h"
#include "game/save/SaveFiles.h"
#include "support/LobbyTest.h"

namespace game {
namespace {

class LobbyEntryTest : public LobbyTest {
protected:
    static void HaveAGiftAndAFullDisk() {
        Save().GameCache().userCache.attend.giftItem = 6;
        Save().GameCache().userCache.attend.giftCount = 10;
        ASSERT_TRUE(Device::Get().Override("freeDiskMegabytes", "1"));
    }

    /// Closes whatever greets the player, and tells what it was.
    std::string EnterAfter(int clearedStage) {
        const UIWindowLobby& lobby = OpenLobbyAfter(clearedStage);
        LobbyEnterShowUI();
        for (Settle(); Windows().GetTopUI() != &lobby; TickFor(1)) {
            const bool isGift = Shows("Diamond x10");
            EXPECT_NE(isGift, Shows("almost full")) << "one popup at a time";
            Note(isGift ? "gift" : "disk")();
            PressBack();
        }
        return TakeDiary();
    }
};

TEST_F(LobbyEntryTest, PopupsComeOneAfterTheOtherBehindTheGateAndOnlyOnce) {
    HaveAGiftAndAFullDisk();
    EXPECT_EQ(EnterAfter(10006), "");
    EXPECT_EQ(EnterAfter(10007), "gift disk");
    EXPECT_EQ(EnterAfter(10008), "");
}

TEST_F(LobbyEntryTest, ADiskThatTellsNothingGivesNoWarning) {
    ASSERT_TRUE(Device::Get().Override("freeDiskMegabytes", "-1"));
    EXPECT_EQ(EnterAfter(10007), "");
}

TEST_F(LobbyEntryTest, NoGreetingFollowsAPlayerWhoHasLeft) {
    ASSERT_TRUE(Device::Get().Override("freeDiskMegabytes", "1"));
    OpenLobbyAfter(10007);
    LobbyEnterShowUI();
    Windows().RemoveUISubTopLayer();
    Settle();
    EXPECT_TRUE(Windows().ShownWindows().empty());
}

} // namespace
} // namespace game
