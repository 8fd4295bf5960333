/*
 * Checks which jobs Make runs, what it leaves in the output folder and what is reported. Each test
 * writes files to in/, calls CopyAll one or more times, and changes sources or outputs in between.
 * Since the folder lives as long as the test, a later call sees what earlier ones made.
 */
#include "content/Make.h"

#include "engine/core/Problem.h"

#include <gmock/gmock.h>

#include <mutex>

namespace content {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

class MakeTest : public testing::Test {
protected:
    void Write(const Path& name, std::string_view text) { ASSERT_TRUE(engine::WriteFile(mFolder / name, text)); }
    bool Exists(const Path& name) const { return std::filesystem::exists(mFolder / name); }

    /// Copies in/ to out/, one job for each file; a file that says "bad" fails. Answers the jobs that ran.
    std::set<std::string> CopyAll() {
        std::set<std::string> ran;
        std::mutex mutex;
        std::vector<Job> jobs;
        for (const Path& source : FilesBelow(mFolder / "in")) {
            // Only the last part of the path is kept, so sources need distinct file names: the
            // name is that of the job and of its output.
            const std::string name = source.filename();
            // The source and the name are copied, because the job runs after the loop has moved
            // on. The set and the mutex outlive Make, so references do, and the lock allows jobs
            // on several threads.
            const auto copy = [&, source, name] {
                const std::scoped_lock lock(mutex);
                ran.insert(name);
                const auto text = engine::ReadFile(source);
                // The output is written even after the report, so a test can tell that Make
                // removes what a failed job leaves.
                if (*text == "bad") engine::Report({name, 1, "is bad"});
                Write("out/" + name, *text);
                return std::vector{mFolder / "out" / name};
            };
            jobs.push_back({name, {source}, copy});
        }
        Make(mFolder / "out", jobs);
        return ran;
    }

    engine::TemporaryFolder mFolder;
    engine::ProblemCollector mCollector;
};

TEST_F(MakeTest, MakesOnlyWhatIsStale) {
    Write("in/a", "one");
    Write("in/b", "two");
    EXPECT_THAT(CopyAll(), ElementsAre("a", "b"));
    EXPECT_THAT(CopyAll(), IsEmpty());

    std::filesystem::last_write_time(mFolder / "in/b", {});
    EXPECT_THAT(CopyAll(), ElementsAre("b")) << "an older file is a change too";

    std::filesystem::remove(mFolder / "out/a");
    EXPECT_THAT(CopyAll(), ElementsAre("a"));

    // The output exists but is empty, where the job had written "two", so being there isn't enough
    // to count as made.
    Write("out/b", "");
    EXPECT_THAT(CopyAll(), ElementsAre("b")) << "after a power cut";
    EXPECT_EQ(mCollector.ToString(), "");
}

TEST_F(MakeTest, RemovesWhatHasNoSourceAnyMore) {
    Write("in/a", "one");
    Write("in/b", "two");
    CopyAll();
    std::filesystem::remove(mFolder / "in/a");
    EXPECT_THAT(CopyAll(), IsEmpty());
    EXPECT_FALSE(Exists("out/a"));
    EXPECT_TRUE(Exists("out/b"));
}

TEST_F(MakeTest, AFailedJobLeavesNothingAndFailsAgain) {
    Write("in/a", "bad");
    Write("in/b", "two");
    CopyAll();
    EXPECT_FALSE(Exists("out/a"));
    // The good job of the same run stays made. The bad one is tried again, hence the same problem
    // twice below.
    EXPECT_THAT(CopyAll(), ElementsAre("a"));
    EXPECT_EQ(mCollector.ToString(), "a:1: is bad\na:1: is bad\n");
}

} // namespace
} // namespace content
