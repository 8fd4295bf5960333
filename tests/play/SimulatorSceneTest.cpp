/*
 * Puts a simulation task together by taps in the simulator's window, then removes, loads, stops
 * and finally runs it, counting the log files.
 */
#include "engine/Engine.h"
#include "simulator/tasks/PuzzleSimulator.h"
#include "support/PlayTest.h"

namespace game {
namespace {

using SimulatorSceneTest = PlayTest;

TEST_F(SimulatorSceneTest, ATaskIsAddedByTapsAndWritesItsFileUnlessItIsStopped) {
    const TemporaryFolder folder;
    Begin("simulator --player " + (folder / "player").string());
    simulator::PuzzleSimulator& driver = *simulator::PuzzleSimulator::Instance();
    // Walks the folder from its first entry to the default iterator, which is the end.
    const auto files = [] {
        return std::distance(std::filesystem::directory_iterator(simulator::PuzzleSimulator::DefaultLogFolder()), {});
    };
    Play("tap @add; wait 0.5");
    for (int choice = 0; choice < 4; ++choice) Play("tap @plays; wait 0.5");
    Play(R"-(tap @count; type "2"; tap @keep; until "10001번 스테이지 반복(2))"; wait 0.5)-");

    // The stopped run keeps its task but writes nothing, so the one file counted later comes from
    // the run that ended by itself.
    Play("tap @remove; wait 0.5; tap @load; wait 0.5; tap @start; wait 1; tap @stop; wait 0.5");
    EXPECT_EQ(driver.mPSimulateTasks.size(), 1U);
    EXPECT_EQ(files(), 0);

    Play("tap @start");
    WaitUntil([&driver] { return !driver.GetRunningTask(); }, 200);
    EXPECT_EQ(files(), 1);
    EXPECT_TRUE(Shows("Add task"));
}

} // namespace
} // namespace game
