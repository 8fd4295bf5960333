/*
 * Drives the loading window through its static calls and reads the value of the bar back from the
 * window that is showing, then checks how the update question words a size.
 */
#include "game/patch/UIWindowLoading.h"

#include "engine/ui/ProgressBar.h"
#include "game/patch/spare/UIWindowDialogUpdate.h"
#include "support/WindowTest.h"

namespace game {
namespace {

class UIWindowLoadingTest : public WindowTest {
protected:
    static float Bar() {
        const auto& window = *Windows().FindUIWindow<UIWindowLoading>(Inactive::Skip);
        return window.Object().FindBelow<ProgressBar>(Inactive::Skip)->Value();
    }
};

TEST_F(UIWindowLoadingTest, TheBarCountsWhileCheckingAndFollowsWhileDownloading) {
    UIWindowLoading::SetProgress(1);
    UIWindowLoading::End();
    UIWindowLoading::Show();
    UIWindowLoading::SetProgressGroupShow();
    // No files out of none must give 0, not a division by zero.
    UIWindowLoading::SetDownloadProgress(0, 0, 0.9f);
    EXPECT_EQ(Bar(), 0);
    UIWindowLoading::SetDownloadProgress(3, 12, 0.9f);
    EXPECT_EQ(Bar(), 0.25f);
    // Half of a file is added to the three that are done: 3.5 / 12. While checking, the 0.9 passed
    // above has no effect.
    UIWindowLoading::SetSyncProgress(0.5f);
    EXPECT_FLOAT_EQ(Bar(), 3.5f / 12);
    EXPECT_TRUE(Shows("Checking files"));

    UIWindowLoading::SetIsDownloading(true);
    // With downloading on, the same call puts its third argument on the bar and the file count
    // goes to the text.
    UIWindowLoading::SetDownloadProgress(3, 12, 0.9f);
    EXPECT_EQ(Bar(), 0.9f);
    EXPECT_TRUE(Shows("Downloading(3/12)"));

    UIWindowLoading::End();
    EXPECT_TRUE(UIWindowLoading::IsEnded());
}

TEST_F(UIWindowLoadingTest, TheUpdateQuestionRoundsItsSize) {
    // Two decimals at most, with no trailing zeros.
    for (const auto& [size, words] : {std::pair{12.3456f, "is 12.35 MB"}, {40.0f, "is 40 MB"}}) {
        Windows().OpenModalWindow<UIWindowDialogUpdate>({.mMbSize = size});
        Settle();
        EXPECT_TRUE(Shows(words));
    }
}

} // namespace
} // namespace game
