/*
 * Opens the reward popups with set records and compares the words on screen, so that the wording,
 * order and choice of lines are checked as a player sees them. The window tests open, settle, and
 * then read the text, the sound or the diary. The last test needs no window and checks how a list
 * takes in one more reward.
 */
#include "game/assets/SoundManager.h"
#include "game/ui/rewards/Rewards.h"
#include "game/ui/rewards/UIRewardSinglePopUp.h"
#include "game/ui/rewards/UIRewardTallPopUp.h"
#include "support/WindowTest.h"

#include <fmt/ranges.h>

namespace game {
namespace {

constexpr RewardItem kGold{.itemId = 10, .quantity = 300};
constexpr RewardItem kHeart{.itemId = 5, .quantity = 1};

class RewardPopups : public WindowTest {
protected:
    /// All but the title and the button, from the top down.
    static std::string Lines() {
        std::vector<ShownWords> shown = AllShownWords();
        std::ranges::sort(shown, std::greater(), [](const ShownWords& words) { return words.middle.y; });
        std::vector<std::string> lines;
        // Index 0 is the title and the last one the button. Written as line + 1 < size(), the
        // bound also holds for an empty screen, where size() - 1 would wrap round.
        for (size_t line = 1; line + 1 < shown.size(); ++line) lines.push_back(shown[line].text);
        return fmt::to_string(fmt::join(lines, " | "));
    }
};

// One window serves all cases in turn, so a line that is left over from the last opening shows too.
TEST_F(RewardPopups, TheSingleOneShowsOnlyTheLinesOfItsRecord) {
    // Just the first reward is named, so kHeart is absent from the first case. Moss shows no count
    // for a quantity of 1, although Heart does, and the id 987654 leaves no line.
    const std::pair<UIRewardPopUpData, std::string_view> cases[] = {
        {{.mRewards = {kGold, kHeart}, .mStringKey = 1017002, .mMailbox = "By mail"},
         "Gold x300 | Welcome back! This is for you. | By mail"},
        {{.mRewards = {{.replaced = 1, .itemId = 6, .quantity = 10}}},
         "Diamond x10 | You had that one, so we swapped it."},
        {{.mRewards = {{.itemId = 4002, .quantity = 1}}}, "Moss"},
        {{.mRewards = {{.itemId = 987654, .quantity = 1}}}, ""},
        {{.mRewards = {kHeart}}, "Heart x1"},
        {{}, ""},
    };
    for (const auto& [record, lines] : cases) {
        Windows().OpenModalWindow<UIRewardSinglePopUp>(record);
        Settle();
        EXPECT_EQ(Lines(), lines);
    }
}

TEST_F(RewardPopups, TheTallOneListsAllAndShowsOneNoteAtMost) {
    // Six rewards give four lines. With both flags set, the mailbox note wins over the other.
    const std::pair<UIRewardPopUpData, std::string_view> cases[] = {
        {{.mRewards = {kGold, kHeart}, .mReciveAllItem = true}, "Gold x300 | Heart x1 | That’s everything!"},
        {{.mRewards = {kHeart}, .mIsPackage = true, .mReciveAllItem = true},
         "Heart x1 | It’s waiting in your mailbox."},
        {{.mRewards = {kHeart, kGold, kGold, kGold, kGold, kGold}}, "Heart x1 | Gold x300 | Gold x300 | Gold x300"},
        {{.mRewards = {kGold}}, "Gold x300"},
        {{}, ""},
    };
    for (const auto& [record, lines] : cases) {
        Windows().OpenModalWindow<UIRewardTallPopUp>(record);
        Settle();
        EXPECT_EQ(Lines(), lines);
    }
}

TEST_F(RewardPopups, EitherRings) {
    constexpr int kRewardSound = 23000; // One at a time.
    for (const size_t count : {1, 2}) {
        UIUtils::ShowRewards(std::vector(count, kGold));
        Tick();
        // PlaySound() refuses while the sound plays, so false proves that the popup started it.
        // The successful call below starts it again, hence the second wait.
        EXPECT_FALSE(SoundManager::PlaySound(kRewardSound)) << count;
        TickFor(1);
        EXPECT_TRUE(SoundManager::PlaySound(kRewardSound)) << count;
        TickFor(1);
    }
}

TEST_F(RewardPopups, TheCloseCallbackRunsOnceForEachOpening) {
    for (int opening = 0; opening < 2; ++opening) {
        auto* popup = Windows().OpenModalWindow<UIRewardSinglePopUp>({{kGold}, Note("closed")});
        Settle();
        // Three ways to close follow each other, and a second run of the callback would add to the
        // diary.
        Tap(*popup, "take");
        popup->Close();
        PressBack();
        Settle();
        EXPECT_EQ(TakeDiary(), "closed");
    }
}

TEST(Rewards, OneForTheSameItemIsMergedAndGoesToTheEnd) {
    std::vector<RewardItem> rewards{{.byMail = 1, .itemId = 10, .quantity = 50}, kHeart};
    EXPECT_EQ(UIUtils::GetMailSendCount(rewards), 1);
    // 50 + 100 gives 150 at the end, and the heart moves up to index 0. The merged reward is no
    // longer counted as mail.
    UIUtils::AddRewardItemItem(rewards, {.itemId = 10, .quantity = 100});
    ASSERT_EQ(rewards.size(), 2u);
    EXPECT_EQ(rewards[0].itemId, 5);
    EXPECT_EQ(rewards[1].quantity, 150);
    EXPECT_EQ(UIUtils::GetMailSendCount(rewards), 0);
}

} // namespace
} // namespace game
