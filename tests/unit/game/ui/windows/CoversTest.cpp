// The three things that cover the whole screen: the fade, the loading cover and the busy indicator.

#include "engine/render/Texture.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Picture.h"
#include "engine/ui/TouchRouter.h"
#include "game/tables/rows/ConfigurationRows.h"
#include "game/ui/windows/UIIndicator.h"
#include "game/ui/windows/UIWindowFade.h"
#include "game/ui/windows/UIWindowSceneLoading.h"
#include "support/WindowTest.h"

#include <set>

namespace game {
namespace {

class Covers : public WindowTest {
protected:
    static float Darkness() {
        const auto* fade = Windows().FindUIWindow<UIWindowFade>(Inactive::Skip);
        return fade ? PartOf(*fade, "dark").Get<Widget>().GetColor().a : 0;
    }
    // The returned callback measures the darkness when it is called, so one that comes before the
    // screen is fully dark leaves a different word in the diary.
    auto NoteInTheDark(const std::string& word) {
        return [this, word] { Note(Darkness() == 1 ? word : word + "-in-the-light")(); };
    }
    static bool IsCovered() { return TouchRouter::TopmostAt({5, 5}) != nullptr; }
};

TEST_F(Covers, AFadeOutStaysDarkUntilAFadeInAlsoInAPausedGame) {
    Clock::Get().SetTimeScale(0);
    // Before a first fade both answers are those of a fade still under way; they turn once a fade
    // in has finished, as at the end of this test.
    EXPECT_TRUE(UIFade::FeadIsPlaying());
    EXPECT_FALSE(UIFade::IsFadeStateEnd(Fade::None));

    UIFade::FadeOut(NoteInTheDark("dark"), 0.5f, 0.25f);
    // A wait of 0.25 seconds comes first, so by now half of the 0.5 second darkening is done.
    TickFor(0.5f);
    EXPECT_NEAR(Darkness(), 0.5f, 0.04f);
    UIFade::FadeIn(0.1f); // Dropped.
    TickFor(2);
    EXPECT_EQ(TakeDiary(), "dark");
    EXPECT_TRUE(Darkness() == 1 && IsCovered() && UIFade::IsFadeStateEnd(Fade::Out));

    UIFade::FadeIn(0.2f);
    Settle();
    EXPECT_TRUE(!IsCovered() && !UIFade::FeadIsPlaying() && UIFade::IsFadeStateEnd(Fade::None));
}

TEST_F(Covers, AFadeMayLeaveTheScreenInSightAndOnlyTakesItsTaps) {
    UIFade::Hold(Note("held"), 0.2f);
    const auto tick = [this] {
        Tick();
        EXPECT_TRUE(IsCovered());
        EXPECT_EQ(Darkness(), 0);
    };
    // Twenty ticks of a sixtieth of a second run past the 0.2 second hold, so the cover must
    // outlast its callback. The five ticks further down stay within the 0.1 seconds, or six ticks,
    // of the fade in.
    for (int ticks = 0; ticks < 20; ++ticks) tick();
    EXPECT_EQ(TakeDiary(), "held");
    UIFade::FadeIn(0.1f);
    for (int ticks = 0; ticks < 5; ++ticks) tick();
    Settle();
    EXPECT_FALSE(IsCovered());
}

TEST_F(Covers, ALongDarkShowsThatSomethingMoves) {
    UIFade::FadeOut({}, 0.2f);
    const auto moves = [] {
        return PartOf(*Windows().FindUIWindow<UIWindowFade>(Inactive::Include), "dark/spinner").IsActive();
    };
    TickFor(0.9f);
    EXPECT_FALSE(moves());
    TickFor(0.3f);
    EXPECT_TRUE(moves());
    UIFade::FadeIn(0.2f);
    Settle();
    UIFade::FadeOut({}, 0.2f);
    TickFor(0.5f);
    // Half a second into the second fade the spinner must be off again, so its wait starts anew
    // with each of the two.
    EXPECT_FALSE(moves());
}

TEST_F(Covers, FadesWithACallbackQueueUpAndTheScreenNeverFlashes) {
    UIFade::FadeOut(NoteInTheDark("a"), 0.2f);
    UIFade::FadeInOut(NoteInTheDark("b"), 0.2f, 0, 0.1f);
    UIFade::FadeOut(
        [&] {
            NoteInTheDark("c")();
            UIFade::FadeIn(0.2f);
        },
        0.2f);
    UIFade::FadeInOut(NoteInTheDark("d"), 0.2f);

    int ticks = 0;
    for (float before = 0; UIFade::FeadIsPlaying() && ticks < 600; ++ticks) {
        Tick();
        // exchange hands back the previous darkness and stores the present one. A half of 0.2
        // seconds changes it by 1/12, about 0.083 a tick, so a jump between two queued fades
        // breaks the 0.1 limit.
        EXPECT_NEAR(Darkness(), std::exchange(before, Darkness()), 0.1f) << ticks;
    }
    EXPECT_EQ(TakeDiary(), "a b c d");
    // a and c darken once, b and d darken and clear, and the callback of c adds a clearing. Seven
    // times 12 ticks and 6 ticks of hold make 90.
    EXPECT_NEAR(ticks, 7 * 12 + 6, 4); // Seven halves and the hold.
    EXPECT_TRUE(Windows().ShownWindows().empty());
}

TEST_F(Covers, AFadeCanBeBrokenOff) {
    UIFade::FadeOut(Note("dark"), 1);
    TickFor(0.5f);
    Windows().FindUIWindow<UIWindowFade>(Inactive::Skip)->Object().Get<FadeAction>().StopOutFade(0.2f, Note("clear"));
    TickFor(0.1f);
    // The clearing starts from the 0.5 already reached, so half of its time leaves 0.25. The
    // callback of the broken-off fade never comes.
    EXPECT_NEAR(Darkness(), 0.25f, 0.05f);
    TickFor(1);
    EXPECT_EQ(TakeDiary(), "clear");
}

TEST_F(Covers, AFadesCallbackMayRemoveAllWindowsAndFadeAgain) {
    UIFade::FadeInOut(
        [this] {
            // This removes the very window whose callback is running, so the fade that follows
            // needs a new one.
            Windows().RemoveAllUI();
            UIFade::FadeInOut(NoteInTheDark("again"), 0.1f);
        },
        0.1f);
    TickFor(1);
    EXPECT_EQ(TakeDiary(), "again");
    EXPECT_FALSE(IsCovered());
}

TEST_F(Covers, TheCallbackOfTheClearingMayRemoveAllWindowsToo) {
    const auto removeAll = [this] {
        Windows().RemoveAllUI();
        Note("clear")();
    };
    Windows().OpenModalWindow<UIWindowFade>({.mFadeActionType = Fade::InOut, .mFadeInCallBack = removeAll});
    Settle();
    EXPECT_EQ(TakeDiary(), "clear");
}

TEST_F(Covers, NobodyWaitsForACoverThatIsNotThere) {
    // The replaced prefab holds no fade window. Both callbacks must then run at once, without a
    // tick, or whatever continues from them would hang.
    AddContent("builtin/templates/ui/fade.prefab", "<Object/>");
    UIFade::FadeOut(Note("fade"), 1);
    UIWindowSceneLoading::End(Note("loading"));
    EXPECT_EQ(TakeDiary(), "fade loading");
    EXPECT_NE(TakeProblems(), "");
}

TEST_F(Covers, TheLoadingCoverTellsOnceWhenItHasGoneAndANewShowingCallsThatOff) {
    UIWindowSceneLoading::Show();
    UIWindowSceneLoading::End(Note("called-off"));
    // Showing again drops the callback given to End, so called-off must not turn up in the diary.
    UIWindowSceneLoading::Show();
    Settle();
    EXPECT_TRUE(IsCovered());

    UIWindowSceneLoading::End([this] { Note(IsCovered() ? "covered" : "gone")(); });
    TickFor(0.15f);
    EXPECT_EQ(TakeDiary(), "");
    Settle();
    UIWindowSceneLoading::Show();
    UIWindowSceneLoading::End();
    Settle();
    EXPECT_EQ(TakeDiary(), "gone");
}

TEST_F(Covers, AStageThatLoadsQuicklyNeverLightsUpItsCover) {
    const struct {
        float loading;
        float mostSpinner, mostSky;
    } kCases[] = {{0.2f, 0, 0}, {0.5f, 0, 0}, {0.9f, 0.33f, 0}, {3, 1, 1}};
    for (const auto& [loading, mostSpinner, mostSky] : kCases) {
        UIWindowSceneLoading::Show();
        const auto& cover = *Windows().FindUIWindow<UIWindowSceneLoading>(Inactive::Skip);
        float spinner = 0;
        float sky = 0;
        const auto watch = [&](float seconds) {
            for (int ticks = 0; static_cast<float>(ticks) * kTickSeconds < seconds; ++ticks) {
                Tick();
                spinner = std::max(spinner, PartOf(cover, "spinner").Get<Widget>().GetColor().a);
                sky = std::max(sky, PartOf(cover, "scenery").Get<Panel>().Alpha());
            }
        };
        watch(loading);
        // From here another 1.5 seconds must add no light. Without this call the spinner would
        // begin to show by 0.9 seconds, as the third case tells.
        UIWindowSceneLoading::StayDark();
        watch(1.5f);
        EXPECT_NEAR(spinner, mostSpinner, 0.05f) << loading;
        EXPECT_EQ(sky, mostSky) << loading;
        UIWindowSceneLoading::End();
        Settle();
    }
}

TEST_F(Covers, EachTipHasItsPictureAndItsWords) {
    std::set<std::string> pictures;
    std::set<std::string> words;
    // The sets drop repeats, so their sizes count the distinct pictures and texts that a hundred
    // showings bring up, and both must reach the configured maximum.
    for (int times = 0; times < 100; ++times) {
        UIWindowSceneLoading::Show();
        const auto& cover = *Windows().FindUIWindow<UIWindowSceneLoading>(Inactive::Skip);
        const Asset<Texture> picture = PartOf(cover, "picture").Get<TexturePicture>().GetTexture();
        ASSERT_TRUE(picture);
        pictures.emplace(picture->Name());
        words.insert(PartOf(cover, "words").Get<Label>().Text());
    }
    EXPECT_EQ(pictures.size(), Tables().ContentsConf()->loadingTipMax);
    EXPECT_EQ(words.size(), pictures.size());
    EXPECT_FALSE(words.contains(""));
}

TEST_F(Covers, TheIndicatorCoversAtOnceSpinsLaterAndEndsByItself) {
    Clock::Get().SetTimeScale(0);
    const auto wait = static_cast<float>(UIIndicator::WaitSec());
    const struct {
        bool immediate;
        float timeout, spinsAt, endsAt;
    } kCases[] = {
        {false, wait + 2, wait, wait + 2},
        {true, -1, 0, static_cast<float>(Tables().PlatformWebRequestTimeOut()) + 0.1f},
        {false, wait / 2, -1, wait / 2},
    };
    for (const auto& [immediate, timeout, spinsAt, endsAt] : kCases) {
        UIIndicator::Instance()->StartIndicator(immediate, timeout, "Busy");
        float seconds = 0;
        float firstSeen = -1;
        // The first check comes before any tick, so an indicator that does not cover at once
        // leaves the loop at 0 seconds and misses endsAt. A firstSeen of -1 means that the words
        // never showed, as expected when the time-out is half the wait.
        for (; IsCovered() && seconds < 100; seconds += kTickSeconds) {
            if (firstSeen < 0 && Shows("Busy")) firstSeen = seconds;
            Tick();
        }
        EXPECT_NEAR(firstSeen, spinsAt, 0.04f);
        EXPECT_NEAR(seconds, endsAt, 0.04f);
    }
}

TEST_F(Covers, ANewStartOfTheIndicatorForgetsTheOldTimeOut) {
    UIIndicator::Instance()->StartIndicator(true, 0.1f, "Busy");
    // This start names no time-out, and the earlier 0.1 seconds must not end it.
    UIIndicator::SetIndicator(true);
    Settle();
    EXPECT_TRUE(UIIndicator::IsIndicate());
    UIIndicator::SetIndicator(false);
    EXPECT_FALSE(UIIndicator::IsIndicate() || IsCovered());
}

TEST_F(Covers, AMomentOfTheIndicatorEndsNoLaterOne) {
    const Deadline moment = UIIndicator::StartMoment();
    TickFor(0.9f);
    EXPECT_TRUE(IsCovered());
    TickFor(0.2f);
    EXPECT_FALSE(IsCovered());
    UIIndicator::SetIndicator(true);
    // The deadline belongs to the moment that has run out, so handing it in must leave the newer
    // indicator alone.
    UIIndicator::EndMoment(moment);
    EXPECT_TRUE(IsCovered());
    UIIndicator::SetIndicator(false);
}

TEST_F(Covers, AFadeTellsThatItHasClearedThoughAnotherWaits) {
    Windows().OpenModalWindow<UIWindowFade>(
        {.mFadeActionType = Fade::InOut, .mDuration = 0.1f, .mFadeInCallBack = Note("clear")});
    // Queues behind the first fade, whose clearing callback must still come before this one
    // darkens the screen.
    UIFade::FadeInOut(NoteInTheDark("second"), 0.1f);
    TickFor(1);
    EXPECT_EQ(TakeDiary(), "clear second");
    EXPECT_FALSE(IsCovered());
}

} // namespace
} // namespace game
