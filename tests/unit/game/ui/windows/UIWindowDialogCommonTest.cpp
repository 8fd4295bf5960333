/*
 * Opens dialogs, leaves them by button, background, back key or direct call, and compares what
 * their callbacks report. The callbacks write notes into a diary, and TakeDiary hands these over
 * as one string with spaces between them and starts afresh, so the order and the number of answers
 * are both checked. A check before Settle sees what was reported at once, one after it what came
 * with the closing.
 */
#include "game/ui/windows/UIWindowDialogCommon.h"

#include "engine/ui/Bounds.h"
#include "engine/ui/Widget.h"
#include "game/ui/UIServices.h"
#include "support/Allocations.h"
#include "support/WindowTest.h"

namespace game {
namespace {

using enum DialogButtonOptionType;

class UIWindowDialogCommonTest : public WindowTest {
protected:
    // The click's value is the index into kNames, so the names must keep the order of the enum:
    // with "gone:" a Cancel, value 2, is noted as "gone:Cancel". The callback holds this and must
    // not outlive the test.
    DialogCallback NoteClick(std::string when) {
        return [this, when = std::move(when)](DialogButtonClickType click) {
            constexpr std::array kNames{"None", "Confirm", "Cancel"};
            Note(when + kNames.at(static_cast<size_t>(click)))();
        };
    }

    // The first callback notes the bare answer, the second one the same answer with "gone:" once
    // the dialog has closed. Settling here matters because taps soon after an opening may be
    // ignored.
    UIWindowDialogCommon& Ask(DialogButtonOptionType option, std::string_view text = "Sure?") {
        UIWindowDialogCommon& dialog = *UIWindowDialogCommon::Open(option, text, NoteClick(""), NoteClick("gone:"));
        Settle();
        return dialog;
    }

    static constexpr Vec2 kBackground{40, 40};
};

TEST_F(UIWindowDialogCommonTest, EachWayOutIsReportedAtOnceAndAgainWhenItHasGone) {
    using Leave = std::function<void(UIWindowDialogCommon&)>;
    // Each case holds the way out, the note expected at once and the note expected after the
    // closing. Close() is no click, so it gives nothing at once and None later. A tap on the
    // description must do nothing, which leaves that dialog open, and it comes last.
    const std::tuple<Leave, std::string_view, std::string_view> kCases[] = {
        {[](auto& dialog) { Tap(dialog, "confirm"); }, "Confirm", "gone:Confirm"},
        {[](auto& dialog) { Tap(dialog, "cancel"); }, "Cancel", "gone:Cancel"},
        {[](auto& dialog) { Tap(dialog, "later"); }, "Cancel", "gone:Cancel"},
        {[](auto& dialog) { Tap(dialog, "close"); }, "Cancel", "gone:Cancel"},
        {[](auto&) { player::Tap(kBackground); }, "Cancel", "gone:Cancel"},
        {[](auto&) { PressBack(); }, "Cancel", "gone:Cancel"},
        {[](auto& dialog) { dialog.Close(); }, "", "gone:None"},
        {[](auto& dialog) { Tap(dialog, "description"); }, "", ""},
    };
    for (int index = 0; const auto& [leave, atOnce, later] : kCases) {
        SCOPED_TRACE(index++);
        leave(Ask(EdgeAndButtonThree));
        EXPECT_EQ(TakeDiary(), atOnce);
        Settle();
        EXPECT_EQ(TakeDiary(), later);
        // An empty later note marks the case in which the dialog stays, so it also tells whether
        // the text is still shown.
        EXPECT_EQ(Shows("Sure?"), later.empty());
    }
}

TEST_F(UIWindowDialogCommonTest, ShowsTheButtonsOfItsOptionInsideItsFrame) {
    const std::pair<DialogButtonOptionType, std::string_view> kCases[] = {
        {EdgeAndButtonThree, "close confirm cancel later"},
        {None, ""},
        {ButtonOne, "confirm"},
        {Edge, "close"},
        {ButtonThree, "confirm cancel later"},
        {EdgeAndButtonOne, "close confirm"},
        {ButtonTwo, "confirm cancel"},
        {EdgeAndButtonTwo, "close confirm cancel"},
    };
    for (const auto& [option, buttons] : kCases) {
        UIWindowDialogCommon& dialog = Ask(option);
        // The order of these names fixes the order of the words in the expected strings.
        for (const char* name : {"close", "confirm", "cancel", "later"}) {
            if (PartOf(dialog, name).IsActive()) Note(name)();
        }
        EXPECT_EQ(TakeDiary(), buttons);
        EXPECT_LT(WidgetBounds(PartOf(dialog, "buttons")).Size().x,
                  PartOf(dialog, "frame").Get<Widget>().Size().x - 100);
        // Option None has no button to leave by, so the dialog is put away directly before the
        // next option opens it.
        Windows().InActiveWindow(dialog);
    }
}

TEST_F(UIWindowDialogCommonTest, AHundredTapsInOneFrameAnswerOnce) {
    UIWindowDialogCommon& dialog = Ask(EdgeAndButtonThree);
    constexpr std::array kButtons{"confirm", "cancel", "later", "close"};
    // All presses are queued before all releases, with no tick between them. Finger 0 is on
    // confirm (0 % 4) and its release comes first, so Confirm is the one answer that may be
    // reported.
    for (const auto kind : {InputEvent::Kind::Press, InputEvent::Kind::Release}) {
        for (int finger = 0; finger < 100; ++finger)
            Input::Get().Push({kind, ScreenPointOf(PartOf(dialog, kButtons[finger % 4])), finger});
    }
    TickFor(4);
    EXPECT_EQ(TakeDiary(), "Confirm gone:Confirm");
}

TEST_F(UIWindowDialogCommonTest, ADoubleTapOrKeyNeitherAnswersTwiceNorReachesTheDialogBelow) {
    // Its notes begin with "below:", so an input that fell through the closing dialog would show
    // up in the diary.
    UIWindowDialogCommon::Open(ButtonTwo, "Below", NoteClick("below:"));
    UIWindowDialogCommon& dialog = Ask(ButtonTwo);
    Tap(dialog, "confirm");
    Tap(dialog, "cancel");
    PressBack();
    // This goes round the touch input, so the dialog itself has to refuse a second answer.
    dialog.OnConfirmClick();
    Settle();
    EXPECT_EQ(TakeDiary(), "Confirm gone:Confirm");
    EXPECT_TRUE(Shows("Below"));
}

TEST_F(UIWindowDialogCommonTest, AFingerThatTapsOnSinceBeforeItCameDoesNotCloseItUnread) {
    player::Tap(kBackground);
    UIWindowDialogCommon::Open(ButtonOne, "Read me", NoteClick(""));
    // Eight taps, 0.15 seconds apart, go on for 1.2 seconds without an answer, at x 60 and 20 in
    // turn. After a pause of 0.4 seconds the next tap counts.
    for (int tap = 0; tap < 8; ++tap) {
        TickFor(0.15f);
        player::Tap(kBackground + Vec2{tap % 2 == 0 ? 20.0f : -20.0f, 0});
    }
    EXPECT_EQ(TakeDiary(), "");
    TickFor(0.4f);
    player::Tap(kBackground);
    EXPECT_EQ(TakeDiary(), "Cancel");
}

TEST_F(UIWindowDialogCommonTest, DontCloseHoldsForOneOpening) {
    UIWindowDialogCommon& dialog = Ask(EdgeAndButtonOne);
    // With these values confirm reports each time but leaves the dialog open, while close still
    // closes it.
    dialog.SetDontClose(true, false);
    for (const char* button : {"confirm", "confirm", "confirm", "close"}) {
        Tap(dialog, button);
        Settle();
    }
    EXPECT_EQ(TakeDiary(), "Confirm Confirm Confirm Cancel gone:Cancel");

    // The same object comes back, so a setting that outlived its opening would keep confirm from
    // closing it below.
    ASSERT_EQ(&Ask(ButtonOne), &dialog);
    Tap(dialog, "confirm");
    EXPECT_TRUE(dialog.IsClose());
}

TEST_F(UIWindowDialogCommonTest, AnAnswerMayOpenThisVeryDialogAgain) {
    // Takes the answered dialog away and opens it anew from within its own callback. Whatever the
    // first answer still has to do afterwards must not close the second opening or replace its
    // callback.
    const auto askAgain = [this](DialogButtonClickType) {
        Windows().InActiveWindowSubTopLayer();
        UIWindowDialogCommon::Open(ButtonOne, "Again", NoteClick(""));
    };
    UIWindowDialogCommon& dialog = *UIWindowDialogCommon::Open(ButtonOne, "First", askAgain);
    dialog.OnConfirmClick();
    Settle();
    EXPECT_TRUE(Shows("Again"));
    Tap(dialog, "confirm");
    EXPECT_EQ(TakeDiary(), "Confirm");
}

TEST_F(UIWindowDialogCommonTest, WithoutItsRecordItIsNeverSeenAndTellsTheLastUserNothing) {
    Windows().InActiveWindow(Ask(ButtonOne));
    // The record handed over is of another type than the dialog's own. The window must then go
    // away by the next tick, and the callbacks left from Ask must stay silent.
    const Ref<UIBaseWindow> dialog = Windows().OpenModalWindow(UIWindowDialogCommon::StaticType(), UIIntInfoData{1});
    EXPECT_FALSE(Shows("Sure?"));
    Tick();
    EXPECT_FALSE(dialog->Object().IsActive());
    EXPECT_TRUE(Windows().ShownWindows().empty());
    EXPECT_EQ(TakeDiary(), "");
}

TEST_F(UIWindowDialogCommonTest, OnTopItIsDestroyedWhenItHasClosedAndWorksInAPausedGame) {
    // At time scale 0 the opening and the closing can only get on if they run on unscaled time.
    Clock::Get().SetTimeScale(0);
    const Ref<UIWindowDialogCommon> dialog =
        UIWindowDialogCommon::SystemMessageOpen(ButtonOne, TextId::ConnectionLost, {}, NoteClick("gone:"));
    EXPECT_TRUE(dialog->IsResendPopup());
    Settle();
    Tap(*dialog, "confirm");
    Settle();
    // The Ref turns false when the window is destroyed, whereas a dialog from Open may be kept and
    // used again.
    EXPECT_FALSE(dialog);
    EXPECT_EQ(TakeDiary(), "gone:Confirm");
}

TEST_F(UIWindowDialogCommonTest, TextsOfAHundredThousandLettersLeaveItsButtonsOnTheScreen) {
    std::string endless;
    while (endless.size() < 100'000) endless += "on and [ff0000] ";
    UIWindowDialogCommon& dialog = *UIWindowDialogCommon::Open(EdgeAndButtonOne, endless, endless, NoteClick(""));
    Settle();
    ASSERT_TRUE(player::TakePicture());
    for (const char* part : {"close", "confirm"}) {
        // The rectangle leaves 44 on each side of a screen of 1080 by 1920.
        EXPECT_TRUE((Rect{{44, 44}, {1036, 1876}}.Contains(ScreenPointOf(PartOf(dialog, part))))) << part;
    }
    Tap(dialog, "confirm");
    EXPECT_EQ(TakeDiary(), "Confirm");
}

TEST_F(UIWindowDialogCommonTest, AtRestItAllocatesNothing) {
    Ask(EdgeAndButtonTwo);
    // The first draws may still allocate, so they are done before the count is taken.
    for (int warmUp = 0; warmUp < 3; ++warmUp) ASSERT_TRUE(GetEngine().Draw());
    const size_t before = AllocationCount();
    Tick();
    ASSERT_TRUE(GetEngine().Draw());
    EXPECT_EQ(AllocationCount(), before);
}

TEST_F(UIWindowDialogCommonTest, StandsInForTheNetworkErrorOnlyOnceAtATime) {
    for (int times = 0; times < 2; ++times) UIServices::Current().ShowNetworkError();
    EXPECT_EQ(Windows().ShownWindows().size(), 1u);
}

TEST_F(UIWindowDialogCommonTest, ADoubleTapDoesNotAnswerTheQuestionThatItsFirstHalfOpens) {
    const auto ask = [](DialogCallback callback) {
        return UIWindowDialogCommon::Open(DialogButtonOptionType::ButtonOne, "Sure?", std::move(callback));
    };
    // The answer to the first question opens a second one with the same text and button, so its
    // confirm comes to lie under the same finger. The tap 0.2 seconds later must not count, but
    // one after Settle must.
    const auto* first = ask([&](DialogButtonClickType) { ask([this](DialogButtonClickType) { Note("second")(); }); });
    Settle();
    const Vec2 place = ScreenPointOf(PartOf(*first, "confirm"));
    player::Tap(place);
    TickFor(0.2f);
    player::Tap(place);
    EXPECT_EQ(TakeDiary(), "");
    Settle();
    player::Tap(place);
    EXPECT_EQ(TakeDiary(), "second");
}

} // namespace
} // namespace game
