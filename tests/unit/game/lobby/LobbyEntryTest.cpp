/*
 * Checks which greetings meet a player who enters the lobby, in what order, and when they must
 * stay away. A test prepares the save and the device, EnterAfter opens the lobby and backs out of
 * one popup after another, and TopGreeting turns the words on screen into names. The names gather
 * in the diary, so one string holds both the choice and the order.
 */
#include "game/lobby/LobbyEntry.h"

#include "engine/device/Device.h"
#include "game/save/SaveFiles.h"
#include "game/shop/purchase/MailBadge.h"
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

    static std::string TopGreeting() {
        if (Windows().GetTopUI()->Type().name == "UIWindowStoryLobby") return "missed-scene";
        if (Shows("Diamond x10")) return "welcome-back";
        if (Shows("Gold x100")) return "gift";
        if (Shows("Daily gift")) return "calendar";
        return Shows("almost full") ? "disk" : "something";
    }

    /// Closes whatever greets the player, and tells what it was.
    std::string EnterAfter(int clearedStage) {
        const UIWindowLobby& lobby = OpenLobbyAfter(clearedStage);
        LobbyEnterShowUI();
        constexpr float kUntilTheGiftIsShown = 2;
        // The wait comes before each look, the first included, so a popup that needs a moment to
        // follow the last one is not missed.
        for (TickFor(kUntilTheGiftIsShown); Windows().GetTopUI() != &lobby; TickFor(kUntilTheGiftIsShown)) {
            Note(TopGreeting())();
            PressBack();
        }
        return TakeDiary();
    }
};

TEST_F(LobbyEntryTest, PopupsComeOneAfterTheOtherBehindTheGateAndOnlyOnce) {
    HaveAGiftAndAFullDisk();
    EXPECT_EQ(EnterAfter(10006), "");
    EXPECT_EQ(EnterAfter(10007), "missed-scene welcome-back gift disk") << "The calendar goes with its gift.";
    EXPECT_TRUE(MailBadge::IsShown()) << "The gift waits in the mailbox.";
    EXPECT_EQ(EnterAfter(10009), "");
}

TEST_F(LobbyEntryTest, ADiskThatTellsNothingGivesNoWarning) {
    ASSERT_TRUE(Device::Get().Override("freeDiskMegabytes", "-1"));
    // No gift was prepared here, so the welcome-back popup is missing as well as the disk warning.
    EXPECT_EQ(EnterAfter(10007), "missed-scene gift");
}

TEST_F(LobbyEntryTest, NoGreetingFollowsAPlayerWhoHasLeft) {
    ASSERT_TRUE(Device::Get().Override("freeDiskMegabytes", "1"));
    OpenLobbyAfter(10007);
    LobbyEnterShowUI();
    // The lobby goes before the test lets any time pass, so greetings that are still due must
    // notice it and stay away.
    Windows().RemoveUISubTopLayer();
    Settle();
    EXPECT_TRUE(Windows().ShownWindows().empty());
}

} // namespace
} // namespace game
