/*
 * Builds small sounds from recipes and scores in a temporary folder and measures them with the
 * program sox, which must be installed. A test writes its sources below "in", Build turns them
 * into sounds and answers the problems, and Measure reads figures of a finished file below "out".
 * Measure therefore needs a Build into the default folder first.
 */
#include "content/sound/SoundStep.h"

#include "content/Process.h"
#include "engine/core/Problem.h"
#include "engine/core/Text.h"

#include <gmock/gmock.h>

namespace content {
namespace {

using engine::Path;
using testing::HasSubstr;

class SoundStepTest : public testing::Test {
protected:
    SoundStepTest() { Write("kit/wood.recipe", "length 0.4\n0 0 tone C5 2\n"); }

    // An ASSERT leaves just this function, so after a failed write the test is marked as failed
    // but runs on.
    void Write(const Path& name, std::string_view text) { ASSERT_TRUE(engine::WriteFile(folder / "in" / name, text)); }

    /// Answers the problems.
    std::string Build(const Path& output = "out") {
        // The collector must stand before BuildSound runs, or the problems would be reported with
        // nobody collecting them.
        const engine::ProblemCollector collector;
        BuildSound(folder / "in", folder / output);
        return collector.ToString();
    }

    /// A figure of sox's "stat" about a stretch of a sound that was made.
    double Measure(const Path& name, std::string_view figure, const std::string& from = "0",
                   const std::string& to = "-0") {
        const std::string report = *RunProgram({"sox", folder / "out" / name, "-n", "trim", from, to, "stat"});
        // Takes what stands between the first colon after the figure's name and the end of that
        // line. The name must match sox's label with its inner spaces, as in "RMS     amplitude".
        const size_t start = report.find(':', report.find(figure)) + 1;
        return engine::ParseNumber<double>(report.substr(start, report.find('\n', start) - start)).value();
    }

    engine::TemporaryFolder folder;
};

constexpr std::string_view kScoreHead = "X:1\nT:Test\nM:4/4\nL:1/4\nQ:1/4=120\nK:C\n";

TEST_F(SoundStepTest, ARecipeGivesItsNoteAtItsTimeLengthAndPeak) {
    Write("ui/a.recipe", "length 0.5 # seconds\npeak -12\n\n0.1 0 wood A5\n");
    ASSERT_EQ(Build(), "");
    EXPECT_NEAR(Measure("ui/a.ogg", "Length"), 0.5, 1e-4);
    // A peak of -12 dB is 10^(-12/20) = 0.251 of full scale. The wave may swing further down than
    // up, so the larger side counts.
    EXPECT_NEAR(std::max(Measure("ui/a.ogg", "Maximum amplitude"), -Measure("ui/a.ogg", "Minimum amplitude")), 0.251,
                0.002);
    EXPECT_NEAR(Measure("ui/a.ogg", "Rough"), 880, 5);
    // The layer starts at 0.1 s, so the stretch before it must be silent.
    EXPECT_LT(Measure("ui/a.ogg", "Maximum amplitude", "0", "0.09"), 0.001);
    EXPECT_FALSE(exists(folder / "out/kit"));
}

TEST_F(SoundStepTest, AScoreLastsItsBarsAndItsLastNoteRingsIntoTheFirst) {
    Write("bgm/late.abc", std::string(kScoreHead) + "z4|z3c|\n");
    Write("bgm/early.abc", std::string(kScoreHead) + "cz3|z4|\n");
    ASSERT_EQ(Build(), "");
    EXPECT_NEAR(Measure("bgm/late.ogg", "Length"), 4, 1e-4);
    EXPECT_NEAR(Measure("bgm/early.ogg", "Length"), 4, 1e-4);
    // "-0.03" counts from the end. The late note begins at 3.5 s and still sounds at 4 s, so the
    // file's first moments must be about as loud as its last.
    const double beforeSeam = Measure("bgm/late.ogg", "RMS     amplitude", "-0.03");
    EXPECT_NEAR(Measure("bgm/late.ogg", "RMS     amplitude", "0", "0.03"), beforeSeam, beforeSeam / 2);
    // Without this, two silent ends would pass the comparison above.
    EXPECT_GT(beforeSeam, 0.002);
}

TEST_F(SoundStepTest, TheSameSourcesGiveTheSameBytes) {
    Write("a.recipe", "length 0.1\n0 0 noise 0.1\n0 -3 wood C4\n");
    Write("b.abc", std::string(kScoreHead) + "cdeg|\n");
    ASSERT_EQ(Build("one") + Build("two"), "");
    // Comparing inside EXPECT_TRUE keeps the bytes of the sounds out of a failure's message.
    for (const char* name : {"a.ogg", "b.ogg"}) {
        EXPECT_TRUE(*engine::ReadFile(folder / "one" / name) == *engine::ReadFile(folder / "two" / name)) << name;
    }
}

TEST_F(SoundStepTest, MistakesAreNamedWithFileAndLine) {
    const struct {
        std::string file;
        std::string text;
        std::string complaint;
    } cases[] = {
        {"a.recipe", "lenght 1", R"(:1: a line can't begin with "lenght". Did you mean "length"?)"},
        {"b.recipe", "length 1\n\n0 0 wod C5", R"(:3: there is no source "wod". Did you mean "wood"?)"},
        {"c.recipe", "length 1\n0 0 wood F5", R"(:2: "F5" is no note of our scale)"},
        {"d.recipe", "length 1\n0 loud wood C5", ":2: a layer's loudness must be a number"},
        {"e.recipe", "length 1\n0 0", ":2: a layer needs a source"},
        {"f.recipe", "length 1\n0 0 tone C5", ":2: the seconds in which it dies away"},
        {"g.recipe", "length 1\n0 0 wood C5 lowpass $(date)", ":2: sox FAIL lowpass"},
        {"h.recipe", "length 1\n0 0 wood C5\nthen reverb much", ":3: sox FAIL reverb"},
        {"i.recipe", "0 0 wood C5", ": a recipe needs a length"},
        {"j.abc", std::string(kScoreHead) + "cdeg|\ncde|cdeg|\n", ":8: Track 0 Bar 1 has 3 time units"},
        {"k.abc", std::string(kScoreHead) + "cdeg|\nQ:1/4=60\ncdeg|\n", ": a score needs notes and one tempo"},
    };
    // The wrong sources are built together, so one mistake mustn't keep the others from being
    // reported.
    for (const auto& mistake : cases) Write(mistake.file, mistake.text);
    const std::string problems = Build();
    for (const auto& mistake : cases) EXPECT_THAT(problems, HasSubstr(mistake.file + mistake.complaint));
}

} // namespace
} // namespace content
