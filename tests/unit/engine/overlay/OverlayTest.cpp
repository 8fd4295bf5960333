/*
 * Checks how the overlay, drawn above the game, shares touches and the keyboard with it. The
 * fixture adds one button whose taps are counted, and the tests that need the console window open
 * it themselves. Input is played through the player functions, and the tests then ask what the
 * game's own Input still sees.
 */
#include "engine/overlay/Overlay.h"

#include "engine/overlay/ConsoleWindow.h"
#include "engine/scene/SceneObject.h"
#include "script/Player.h"
#include "support/Allocations.h"
#include "support/EngineTest.h"

namespace engine {
namespace {

using Kind = InputEvent::Kind;

class OverlayTest : public EngineTest {
protected:
    OverlayTest() {
        Overlay::Open().Add(mOwner, [this] {
            if (Overlay::Get().Button({{100, 100}, {300, 200}}, mCaption)) {
                // If the repeated pass saw the same tap again, the count would become 2.
                ++mTaps;
                mCaption = "눌림"; // New letters make the pass repeat.
            }
        });
        Tick();
    }

    ConsoleWindow& OpenConsole() {
        ConsoleWindow& window = SceneObject::Create("console").Add<ConsoleWindow>();
        window.SetOpen(true);
        Tick();
        return window;
    }

    // The button is laid out from the top and touches count from the bottom: 1920 - 150 lies 150
    // below the top edge, between 100 and 200.
    static constexpr Vec2 kOnButton{200, 1920 - 150};
    static constexpr Vec2 kBeside{900, 1920 - 150};

    Referable mOwner;
    const char* mCaption = "Press";
    int mTaps = 0;
};

TEST_F(OverlayTest, ATouchBelongsToWhereItBegan) {
    player::Do({.kind = Kind::Press, .position = kOnButton});
    player::Do({.kind = Kind::Move, .position = kBeside});
    EXPECT_TRUE(Input::Get().Touches().empty() && Input::Get().Events().empty());
    player::Do({.kind = Kind::Release, .position = kBeside});

    // Begun beside the button, this drag stays with the game and taps nothing, even though it ends
    // on the button.
    player::Drag(kBeside, kOnButton, 0.1f);
    EXPECT_EQ(Input::Get().Touches().size(), 1);
    EXPECT_EQ(mTaps, 0);

    EXPECT_TRUE(player::TapWords("Press"));
    EXPECT_EQ(mTaps, 1);
}

TEST_F(OverlayTest, AnOpenConsoleHasTheKeyboardUntilTheBackKey) {
    ConsoleWindow& window = OpenConsole();
    int runs = 0;
    window.GetConsole().Register({.keyword = "count", .callback = [&](auto) { return fmt::format("run {}", ++runs); }});
    // Tab completes the empty line to count, Enter runs it, Up brings it back for a second run,
    // and Back closes the window.
    for (const Key key : {Key::Tab, Key::Enter, Key::Up, Key::Enter, Key::Back}) {
        EXPECT_TRUE(Input::Get().IsTyping());
        player::Do({.kind = Kind::Key, .key = key});
        EXPECT_FALSE(Input::Get().WentDown(key));
    }
    EXPECT_EQ(runs, 2);
    EXPECT_FALSE(window.IsOpen() || Input::Get().IsTyping());
    player::Do({.kind = Kind::Key, .key = Key::Back});
    EXPECT_TRUE(Input::Get().WentDown(Key::Back));
}

TEST_F(OverlayTest, AFieldOfTheGameGetsTheKeyboardBack) {
    Input::Get().SetTyping(true);
    OpenConsole().SetOpen(false);
    Tick();
    EXPECT_TRUE(Input::Get().IsTyping());
}

TEST_F(OverlayTest, AMistypedCommandIsToldTheNearest) {
    Console& console = OpenConsole().GetConsole();
    console.Register({.keyword = "count"});
    console.Execute("cuont 3");
    EXPECT_EQ(console.Lines().back().text, "There is no command \"cuont\". Did you mean \"count\"?");
}

TEST_F(OverlayTest, TheConsoleFollowsItsNewestLineAndCanBeScrolledBack) {
    Console& console = OpenConsole().GetConsole();
    for (int line = 0; line < 30; ++line) console.Print(fmt::format("line {}.", line));
    Tick();
    EXPECT_TRUE(FindWords("line 29.") && !FindWords("line 0."));
    // Dragging downwards, from 1080 to 200, brings back older lines.
    player::Drag({500, 1080}, {500, 200}, 0.2f);
    EXPECT_TRUE(FindWords("line 0.") && !FindWords("line 29."));
    player::Do({.kind = Kind::Wheel, .position = {500, 800}, .amount = -20});
    EXPECT_TRUE(FindWords("line 29."));
}

TEST_F(OverlayTest, KoreanLettersAreDrawnInTheTickInWhichTheyTurnUp) {
    const auto pictureOf = [&](const char* caption) {
        mCaption = caption;
        Tick();
        return player::TakePicture()->pixels;
    };
    // Two letters that were both missing could look alike, so the pictures have to differ.
    EXPECT_TRUE(pictureOf("가") != pictureOf("나"));
}

TEST_F(OverlayTest, ARestingFrameAllocatesNothing) {
    // Both texts are too long to be stored inside a std::string itself, so a copy made in each
    // frame would show up as an allocation.
    OpenConsole().GetConsole().Print("쉬는 중, with a line too long for a small string");
    player::Do({.kind = Kind::Text, .text = "half a command, also too long for one"});
    // Lets buffers grow before the count begins.
    ASSERT_TRUE(GetEngine().Draw());

    const size_t allocations = AllocationCount();
    Tick();
    ASSERT_TRUE(GetEngine().Draw());
    EXPECT_EQ(AllocationCount(), allocations);
}

} // namespace
} // namespace engine
