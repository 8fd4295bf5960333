/*
 * Opens dialogs, toasts, indicators, fades and a loading screen on demand, so that their behaviour
 * can be watched. The methods registered as operations below are the entry points. Dialogs and
 * fades report back through callbacks, which write to mNews with a running number from mCount, so
 * that the order and number of calls can be read off the page.
 */
#include "engine/core/Describe.h"
#include "engine/motion/Timers.h"
#include "game/frame/UIEvent.h"
#include "game/ui/util/UIExtension.h"
#include "game/ui/windows/UIFade.h"
#include "game/ui/windows/UIIndicator.h"
#include "game/ui/windows/UIWindowDialogCommon.h"
#include "game/ui/windows/UIWindowSceneLoading.h"
#include "game/ui/windows/UIWindowToast.h"
#include "game/ui/windows/WindowDebugLog.h"

namespace gallery {

using namespace game;

/// All pages of the chapter Windows. Their templates choose among these operations; one button is clicked on arrival.
class WindowsPage : public Component {
    COMPONENT(WindowsPage, Component);

private:
    using Option = DialogButtonOptionType;

    void OnFirstFrame() override {
        if (mFirst) mFirst->Click();
    }
    // AskWhilePaused stops the clock. If the page is left before its dialog is answered, this sets
    // time running again.
    void OnDeactivated() override { Clock::Get().SetTimeScale(1); }

    void Say(std::string_view news) const { SetText(mNews, news); }

    DialogCallback Counting() {
        // Holds a Ref instead of a bare this, because the dialog may be answered after the page is
        // gone; the answer is then dropped.
        return [page = Ref<WindowsPage>(this)](DialogButtonClickType click) {
            // Whatever isn't Confirm is reported as Cancel.
            const std::string_view answer = click == DialogButtonClickType::Confirm ? "Confirm" : "Cancel";
            if (page) page->Say(fmt::format("Answer {}: {}", ++page->mCount, answer));
        };
    }

    void AskOne() { UIWindowDialogCommon::Open(Option::ButtonOne, TextId::BackOnline, Counting()); }
    void AskTwo() {
        UIWindowDialogCommon::Open(Option::EdgeAndButtonTwo, TextId::OfflineTitle, TextId::OfflineQuestion, Counting());
    }
    void AskThree() { UIWindowDialogCommon::Open(Option::EdgeAndButtonThree, TextId::ServerLacksGold, Counting()); }

    void AskAtLength() {
        std::string text;
        for (int times = 0; times < 10; ++times) text.append(TextTables::GetText(TextId::ConnectionLost)) += ' ';
        UIWindowDialogCommon::Open(Option::EdgeAndButtonOne, text, Counting());
    }

    // The second dialog opens while the first is still unanswered. Both count with mCount, so the
    // one answered first gets the lower number.
    void AskOverAnother() {
        AskAtLength();
        AskOne();
    }

    void AskWhilePaused() {
        Clock::Get().SetTimeScale(0);
        // Two callbacks: the first reports the answer, the second restarts the clock. The second
        // touches nothing of the page and so needs no Ref.
        UIWindowDialogCommon::Open(Option::Edge, "Game time stands still.", Counting(),
                                   [](DialogButtonClickType) { Clock::Get().SetTimeScale(1); });
    }

    void Toast(std::string_view words) { UIWindowToast::Open(words, 1.5f); }
    // Opens the second toast without waiting for the first to go.
    void ToastTwo() {
        for (const TextId text : {TextId::StorageLow, TextId::HeartsFull}) UIWindowToast::Open(text, 4);
    }

    void Wait(int seconds) { UIIndicator::Instance()->StartIndicator(false, seconds, TextId::PleaseWait); }
    void Purchase() { UIIndicator::Instance()->StartIndicator(true, 3, TextId::Purchasing); }

    void FadeInOut(float seconds) {
        const auto dark = [page = Ref<WindowsPage>(this)] {
            if (page) page->Say(fmt::format("Fade {} has reached the dark.", ++page->mCount));
        };
        UIFade::FadeInOut(dark, seconds, 0, 0.2f);
    }
    // Asks for the second fade at once, while the first is under way; the news shows which of them
    // reached the dark.
    void FadeTwice() {
        FadeInOut(0.3f);
        FadeInOut(0.3f);
    }

    void Load() {
        UIWindowSceneLoading::Show();
        // Counted in real time, so that the loading screen ends even while game time stands still.
        CallLater(*this, 3, Time::Real, [] { UIWindowSceneLoading::End(); });
    }

    // Numbers run on from mCount: on a fresh page, two calls with 5 lines write 1 to 5 and then 6
    // to 10.
    void Log(int lines) {
        for (int line = 0; line < lines; ++line)
            WindowDebugLog::AddLogText(fmt::format("Line {}: all is well in the loft.", ++mCount));
        // Comes after the lines are added, so that the window opens on a log that already holds
        // them.
        if (mLog) mLog->OnOpen();
    }

    void PressBack() { UIEvent::Invoke<EventEscape>(); }

    Link<Button> mFirst;
    Link<Label> mNews;
    Link<WindowDebugLog> mLog;
    int mCount = 0; ///< Of answers, fades or lines.
};

DESCRIBE(WindowsPage) {
    // Templates may leave out this button and the log, which is why both are tested before use.
    FIELD(mFirst).Optional();
    FIELD(mNews);
    FIELD(mLog).Optional();
    OPERATION(AskOne);
    OPERATION(AskTwo);
    OPERATION(AskThree);
    OPERATION(AskAtLength);
    OPERATION(AskOverAnother);
    OPERATION(AskWhilePaused);
    OPERATION(Toast);
    OPERATION(ToastTwo);
    OPERATION(Wait);
    OPERATION(Purchase);
    OPERATION(FadeInOut);
    OPERATION(FadeTwice);
    OPERATION(Load);
    OPERATION(Log);
    OPERATION(PressBack);
}

} // namespace gallery
