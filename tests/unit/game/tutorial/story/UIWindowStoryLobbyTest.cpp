/*
 * Runs story scenes in their window, some from rows made up for the test and some from the game's
 * own table. Begin opens the window with a scene and leaves a note for its end, then taps and
 * passing time move it from line to line. The diary shows whether the end was told, and that it
 * was told once.
 */
#include "game/tutorial/story/UIWindowStoryLobby.h"

#include "game/tables/GameTableManager.h"
#include "game/tutorial/story/StoryCharacterBase.h"
#include "support/SaveTest.h"

namespace game {
namespace {

class UIWindowStoryLobbyTest : public SaveTest {
protected:
    void Begin(int group) {
        mWindow = Windows().OpenModalWindow<UIWindowStoryLobby>();
        mWindow->SetStoryIndex(group, Note("ended"));
    }

    /// The texts 22004001 to 22004003 are "Pip", "Moss" and "Tuck".
    void BeginWith(std::string_view rows) {
        AddContent("tables/story.csv",
                   fmt::format("index,group,script,leftChar,fade,fadeTime,inActing,title\n{}\n", rows));
        ReloadContent();
        Begin(1);
    }

    void TapOn() const { Tap(*mWindow, "talk"); }
    std::string Line() const { return TextOf(*mWindow, "line"); }
    // A part that can't be found counts as not shown.
    bool Shows(std::string_view part) const {
        const SceneObject* found = mWindow->Object().FindChild(part, Depth::Descendants);
        return found && found->IsActive();
    }
    Ref<StoryCharacterBase> Figure() const { return mWindow->Object().FindBelow<StoryCharacterBase>(Inactive::Skip); }

    Ref<UIWindowStoryLobby> mWindow;
};

TEST_F(UIWindowStoryLobbyTest, ATapCompletesTheLineAndTheNextGoesOn) {
    BeginWith("1,1,20410006,1,None,0,0,0\n2,1,22004002,1,None,0,0,0\n3,1,22004003,2,None,0,0,0");
    const Ref<StoryCharacterBase> lumi = Figure();
    const std::string first = Line();
    // The first line is still being written, so this tap only completes it. After a Settle the
    // lines stand complete, and one tap goes on.
    TapOn();
    Settle();
    EXPECT_EQ(Line(), first);
    TapOn();
    Settle();
    EXPECT_EQ(Line(), "Moss");
    EXPECT_TRUE(lumi);
    TapOn();
    Settle();
    EXPECT_FALSE(lumi);
    EXPECT_EQ(Figure()->Name(), "Bram");
    EXPECT_EQ(TakeDiary(), "");
    TapOn();
    EXPECT_EQ(TakeDiary(), "ended");
}

TEST_F(UIWindowStoryLobbyTest, ACaptionGoesOnByItselfUnlessATapWasFirst) {
    BeginWith("1,1,22004001,0,None,0,0,1\n2,1,22004002,0,None,0,0,1\n3,1,22004003,1,None,0,0,0");
    // The first caption is still there after 3 seconds and has given way by the fourth.
    TickFor(3);
    EXPECT_EQ(TextOf(*mWindow, "words"), "Pip");
    TickFor(1);
    EXPECT_EQ(TextOf(*mWindow, "words"), "Moss");
    TapOn();
    // The tap leaves the second caption before its time is up. If its timer still ran, it would
    // also pass over "Tuck", the last line, and end the scene.
    TickFor(5);
    EXPECT_EQ(Line(), "Tuck");
    EXPECT_EQ(TakeDiary(), "");
}

TEST_F(UIWindowStoryLobbyTest, ALineWaitsForItsFadeAndTapsDoNothingMeanwhile) {
    BeginWith("1,1,22004001,1,In,1,0,0\n2,1,22004002,1,InOut,1,0,0");
    TapOn();
    EXPECT_EQ(Line(), "");
    TickFor(1.5f);
    TapOn();
    // Seen from the second tap, with a fade of 1 second out and in: at 0.4 the old line still
    // stands, at 0.8 it is gone, and at 1.2 the fade is over and the new one is there.
    TickFor(0.4f);
    EXPECT_EQ(Line(), "Pip");
    TickFor(0.4f);
    EXPECT_EQ(Line(), "");
    TickFor(0.4f);
    EXPECT_EQ(Line(), "Moss");
}

TEST_F(UIWindowStoryLobbyTest, SkippingEndsItOnceWhateverIsGoingOn) {
    for (const std::string_view rows : {"1,1,22004001,1,None,0,0,0\n2,1,22004002,1,None,0,0,0",
                                        "1,1,22004001,1,None,0,1,0\n2,1,22004002,1,None,0,2,0",
                                        "1,1,22004001,0,InOut,4,0,1\n2,1,22004002,1,In,4,1,0"}) {
        BeginWith(rows);
        PressBack();
        // A second press of the back key comes before the window has settled, and must not tell
        // the end again.
        Windows().IsEscapeExcute();
        Settle();
        EXPECT_EQ(TakeDiary(), "ended") << rows;
        EXPECT_TRUE(Windows().ShownWindows().empty()) << rows;
    }
}

TEST_F(UIWindowStoryLobbyTest, TheClockStrikesInTheDarkAndNightStaysUntilTheEndHoweverThatComes) {
    constexpr int kTheClockStrikes = 6100011;
    constexpr int kByDay = 6076011;
    const auto goOnAfterFirstLine = [this] {
        Begin(kTheClockStrikes);
        TickFor(4.5f);
        TapOn();
    };
    goOnAfterFirstLine();
    // 4 seconds after the tap the strokes show without a line; 3 seconds later the town has
    // replaced them and stays for the three lines left.
    TickFor(4);
    EXPECT_TRUE(Shows("strokes"));
    EXPECT_EQ(Line(), "");
    TickFor(3);
    for (int line = 0; line < 3; ++line) {
        EXPECT_TRUE(Shows("town") && !Shows("strokes")) << Line();
        EXPECT_EQ(TakeDiary(), "");
        TickFor(2);
        TapOn();
    }
    Settle();
    EXPECT_EQ(TakeDiary(), "ended");

    // Breaks the scene off at various moments between the tap and the night. The day scene opened
    // next must not inherit the town or the strokes.
    for (const float seconds : {0.2f, 0.6f, 3.f, 5.f, 6.f}) {
        goOnAfterFirstLine();
        TickFor(seconds);
        PressBack();
        Settle();
        EXPECT_EQ(TakeDiary(), "ended") << seconds;
        Begin(kByDay);
        EXPECT_FALSE(Shows("town") || Shows("strokes")) << seconds;
        PressBack();
        Settle();
        EXPECT_EQ(TakeDiary(), "ended");
    }
}

TEST_F(UIWindowStoryLobbyTest, ASceneThatDoesNotExistEndsAtOnce) {
    // No group has this number, and the end is told without a tick or a tap.
    Begin(404);
    EXPECT_EQ(TakeDiary(), "ended");
}

TEST_F(UIWindowStoryLobbyTest, EachSceneOfTheGameCanBeTappedThrough) {
    for (const auto& [group, lines] : GameTableManager::Instance()->GetStoryGroupTable()) {
        Begin(group);
        for (size_t line = 0; line < lines.size(); ++line) {
            EXPECT_EQ(TakeDiary(), "") << group;
            // The wait is long enough for the line to be complete, so one tap per line suffices
            // and the scene ends after as many taps as it has lines.
            TickFor(lines[line]->inActing == 1 ? 4.5f : 2.5f);
            TapOn();
        }
        Settle();
        EXPECT_EQ(TakeDiary(), "ended") << group;
    }
}

} // namespace
} // namespace game
