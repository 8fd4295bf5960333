/*
 * Plays short scripts against the test engine and checks the return value, the problems reported
 * with file and line, and the tick at which the clock then stands. With 60 ticks to the second,
 * that tick tells which steps ran. The last test records a play, plays the recording and compares
 * the input events of both runs.
 */
#include "script/Script.h"

#include "engine/scene/SceneObject.h"
#include "script/Player.h"
#include "script/Recorder.h"
#include "support/EngineTest.h"

namespace engine {
namespace {

using ScriptTest = EngineTest;

TEST_F(ScriptTest, ALineThatCannotBeReadIsNamedAndLeftOut) {
    EXPECT_FALSE(PlayScript("a.play", "# fine\nwiat 1\ntap 5\ntype \"open\nwait 1e30\nwait 1 # fine\n"));
    EXPECT_EQ(TakeProblems(), "a.play:2: \"wiat\" is no step. Did you mean \"wait\"?\n"
                              "a.play:3: write it like `tap 540 960` or `tap 540 960 0.6` or `tap \"Play\"`.\n"
                              "a.play:4: a quote is never closed.\n"
                              "a.play:5: 1e30 is too large.\n");
    // Only the `wait 1` of the last line ran, which is 60 ticks. The faulty lines cost no time.
    EXPECT_EQ(Clock::Get().Frame(), 60);
}

TEST_F(ScriptTest, AStepThatFailsEndsThePlay) {
    EXPECT_FALSE(PlayScript("a.play", "until \"Never\"\nwait 1"));
    EXPECT_EQ(TakeProblems(), "a.play:1: \"Never\" is not on the screen. It shows: no words\n");
    // `until` gave up after 600 ticks, ten seconds. Had the next line run, the clock would stand
    // at 660.
    EXPECT_EQ(Clock::Get().Frame(), 600);
}

/// Writes down each event with its tick.
struct Witness : Component {
    void Update() override {
        for (const InputEvent& event : Input::Get().Events()) {
            story += fmt::format("{}: {} {:.0f},{:.0f} {} {} {}\n", Clock::Get().Frame(), static_cast<int>(event.kind),
                                 event.position.x, event.position.y, event.amount, EnumName(event.key), event.text);
        }
    }

    std::string story;
};

TEST(RecorderTest, ARecordedPlayDoesTheSameInTheSameTicks) {
    const TemporaryFolder folder;
    const auto play = [&](std::string_view script, const Path& recording) {
        const Engine engine({.screenWidth = 540, .screenHeight = 1170});
        const Witness& witness = SceneObject::Create("witness").Add<Witness>();
        const Recorder recorder(recording, "# heading");
        EXPECT_TRUE(PlayScript("script", script));
        return witness.story;
    };
    const std::string original = play("wait 0.5\ntap 100 200\ntap 300 400 0.7\nwait 0.05\ndrag 0 0 600 1200 0.1\nback\n"
                                      "press 10 10\nkey right\nwait 1\nrelease 10 10\nwait 0.1\nwheel 8 8 -3\n"
                                      "type \"a \\\"b\\\" 한\"\n",
                                      folder / "first.play");
    // Half a second takes 30 ticks, so the tap falls in tick 31. This screen has half the script's
    // scale and counts y from below: x is 100 / 2 = 50, y is 1170 - 200 / 2 = 1070.
    EXPECT_TRUE(original.starts_with("31: 0 50,1070 ")) << original;
    const Result<std::string> recorded = ReadFile(folder / "first.play");
    ASSERT_TRUE(recorded);
    EXPECT_EQ(play(*recorded, folder / "second.play"), original) << *recorded;
}

} // namespace
} // namespace engine
