/*
 * Checks which answer each way of leaving a dialog gives, and how often. Answers go into the
 * diary, which TakeDiary returns and empties, so a repeated answer would show up as an extra word.
 */
#include "game/frame/LocalPrefKeys.h"
#include "game/frame/LocalPrefs.h"
#include "game/ui/rating/UIWindowDialogAppraise.h"
#include "game/ui/rating/UIWindowDialogReview.h"
#include "game/ui/windows/UICommonPopupTwoButton.h"
#include "support/WindowTest.h"

namespace game {
namespace {

class CommonPopups : public WindowTest {};

TEST_F(CommonPopups, OnlyTheYesButtonAnswersYesAndEachAnswerComesOnce) {
    const std::pair<std::string_view, std::string_view> cases[] = {
        {"yes", "1"}, {"no", "0"}, {"close", "0"}, {"", "0"}};
    for (const auto& [button, answer] : cases) {
        auto* popup = UICommonPopupTwoButton::Open("Title", "Shall we?", "Go", "Stay",
                                                   [this](int given) { Note(std::to_string(given))(); });
        Settle();
        if (button.empty()) PressBack();
        else Tap(*popup, button);
        // The popup has already answered and is closing. A confirmation that arrives now must add
        // nothing, or the diary would read "0 1" after a no.
        popup->OnConfirmClick();
        Settle();
        EXPECT_EQ(TakeDiary(), answer) << button;
        EXPECT_FALSE(Shows("Shall we?"));
    }
}

TEST_F(CommonPopups, TheBackKeyOnlyStopsFurtherRatingQuestions) {
    auto* question = UIWindowDialogAppraise::Open([this](DialogButtonClickType click) {
        Note(click == DialogButtonClickType::Confirm ? "confirm" : "cancel")();
    });
    Settle();
    PressBack();
    EXPECT_EQ(LocalPrefs::GetIntFromKey(LocalPrefs::PREFS_SETTING_APPRAISE, 0), 1);
    EXPECT_EQ(TakeDiary(), "");
    // The back key has stored its mark without closing the dialog or calling back, so the same
    // window can still be confirmed.
    Tap(*question, "yes");
    EXPECT_EQ(TakeDiary(), "confirm");
}

TEST_F(CommonPopups, TheReviewShowsOneVariant) {
    UIWindowDialogReview::Open(ReviewVariant::InviteToRate, {});
    Settle();
    EXPECT_TRUE(Shows("Rate"));
    // The second opening must hide what the first variant has shown.
    UIWindowDialogReview::Open(ReviewVariant::AskForFeedback, {});
    Settle();
    EXPECT_FALSE(Shows("Rate"));
    EXPECT_TRUE(Shows("do better"));
}

} // namespace
} // namespace game
