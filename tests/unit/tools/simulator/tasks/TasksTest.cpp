/*
 * Follows simulation tasks from their JSON file to the CSV files that a run leaves. The tests
 * check which stages a range stands for, the way of a task into its file and back, the refusal of
 * broken files, whole runs with a seed, and the text of both tables. What they write goes to the
 * player folder of the test's engine.
 */
#include "engine/Engine.h"
#include "engine/core/Log.h"
#include "simulator/tasks/Batch.h"
#include "simulator/tasks/PuzzleSimulateSerialize.h"
#include "simulator/tasks/TaskFile.h"
#include "support/GameTest.h"

#include <gmock/gmock.h>

namespace simulator {
namespace {

using testing::HasSubstr;

class TasksTest : public GameTest {
protected:
    static Path Folder() { return Engine::Get().PlayerFolder(); }
    static Path TaskFile(std::string_view text) {
        EXPECT_TRUE(WriteFile(Folder() / "a_task.json", text));
        return Folder() / "a_task.json";
    }
    static std::vector<std::string> FilesIn(const Path& folder) {
        std::vector<std::string> texts;
        // The set sorts the paths. A directory is listed in no certain order, and the files are
        // compared by index.
        for (const Path& file : std::set<Path>(std::filesystem::directory_iterator(folder), {}))
            texts.push_back(*ReadFile(file));
        return texts;
    }
};

TEST_F(TasksTest, TheStepTypeReadsTheRange) {
    using enum StageStepType;
    const auto stages = [](StageStepType step, std::vector<int> range) {
        return PuzzleSimulateProperty{.mStageStepType = step, .mStageStepRange = std::move(range)}.Stages();
    };
    EXPECT_EQ(stages(Single, {5, 7}), (std::vector{5}));
    EXPECT_EQ(stages(Sequence, {5, 7}), (std::vector{5, 6, 7}));
    // A sequence includes its last stage, but one that runs backwards holds just its first.
    EXPECT_EQ(stages(Sequence, {7, 5}), (std::vector{7}));
    // Here the numbers are a list: their order stays, and the second 7 falls away.
    EXPECT_EQ(stages(Assignment, {7, 5, 7, 6}), (std::vector{7, 5, 6}));
    EXPECT_TRUE(stages(Sequence, {}).empty());
}

TEST_F(TasksTest, PatternsKeepTheirKindsThroughTheFileAndRankGroupsBySize) {
    const AIPatternMatchingData matching{
        .matchDatas = {{.priority = 1, .count = {2, 3}}, {.priority = 2, .count = {4, 6}}}};
    const PuzzleSimulateProperty task{.mAIPatternSetData = {AIPatternPerformSkillData(), matching},
                                      .mBot = Bot::Careless};
    ASSERT_TRUE(WriteTaskFile(Folder() / "tasks.json", {&task, 1}));
    const auto read = ReadTaskFile(Folder() / "tasks.json");
    ASSERT_TRUE(read) << read.Reason();
    EXPECT_EQ(read->at(0).mBot, Bot::Careless);
    // std::get throws if the second pattern has come back as another kind.
    const auto& pattern = std::get<AIPatternMatchingData>(read->at(0).mAIPatternSetData.at(1));
    Random whim(1);
    // A group of five lies within 4 to 6, the second entry. Seven lies in neither, which gives
    // null.
    EXPECT_EQ(pattern.GetMatchData(5, whim)->priority, 2);
    EXPECT_EQ(pattern.GetMatchData(7, whim), nullptr);
}

TEST_F(TasksTest, ABrokenFileOrAFolderThatCannotBeWrittenIsNamedBeforeAnyPlay) {
    const std::pair<std::string, std::string> cases[] = {
        {"[{", "a_task.json: this is no JSON list"},
        {"[7]", "task 1: it has no \"CurrentProperty\""},
        {R"([{"CurrentProperty": {"mBot": "Genius"}}])", "Genius"},
        {R"([{"CurrentProperty": {"mAIPatternSetData": [{"$type": "Cheating"}]}}])", "\"Cheating\" is no \"$type\""},
        {R"([{"$type": "Chore", "CurrentProperty": {}}])", "\"Chore\" is no \"$type\""},
        {R"([{"CurrentProperty": {"mStageStepRange": []}}])", "names no stage"},
        {"[]", "can't be written to"},
    };
    for (const auto& [text, reason] : cases) {
        const Path file = TaskFile(text);
        // The log folder would lie below a regular file, so it can't be made. Only the empty list
        // fails for that reason; the others are refused for their text, which is therefore checked
        // first.
        const Result<> ran = RunTaskFile(file, file / "logs", 1, {});
        EXPECT_THAT(ran ? "it ran" : ran.Reason(), HasSubstr(reason));
    }
}

TEST_F(TasksTest, TheSameSeedGivesTheSameFilesAndAMissingStageIsPassedOver) {
    const LogListener quiet([](LogLevel, std::string_view) {}, LogListener::Terminal::Silenced);
    const Path file = TaskFile(R"([{"CurrentProperty": {"mStageStepType": "Assignment", "mStageStepRange": [9, 10006],
        "mStageLoopType": "Custom", "mStageLoopCount": 10, "mStageLimitTurnType": "Limit"}}])");
    // Each run answers false because stage 9 is missing, and still writes a file of its own.
    for (const uint64_t seed : {1, 1, 2})
        EXPECT_FALSE(RunTaskFile(file, Folder() / "logs", seed, [](std::string_view) {}));
    const std::vector<std::string> files = FilesIn(Folder() / "logs");
    ASSERT_EQ(files.size(), 3U);
    // A heading and the ten plays of stage 10006.
    EXPECT_EQ(std::ranges::count(files[0], '\n'), 11);
    // Sorted by name the files follow the runs, so the first two have seed 1.
    EXPECT_EQ(files[0], files[1]);
    EXPECT_NE(files[0], files[2]);
}

TEST_F(TasksTest, TheFilesHoldWholeScoresAndAveragesRoundedDown) {
    PuzzleSimulateAnalytics stage{.stage = 10001, .allocationTurns = 20};
    stage.OnGameResult(
        {.isWon = true, .moves = 7, .score = 70'000, .bonusScore = 500, .phase = 2, .matches = {4, 2, 1, 0}});
    stage.OnGameResult({.moves = 20, .score = 100});
    stage.OnGameResult({.moves = 3, .score = 201, .limitedRegen = 4});
    // The raw table has a line for each play: the stage, the play's number from 1, then 1 for a
    // win or 0, and further figures.
    EXPECT_THAT(
        PuzzleSimulateSerialize::CsvOf(stage, LogForamtType::Raw),
        HasSubstr("triggerThroughCount\n10001,1,1,2,0,20,7,0,70000,500,4,2,1,0,0,0,0,0,0,0,0,0,0,1\n10001,2,0,"));
    // One win in three plays gives 33 %. The lost scores 100 and 201 average 150.5, which becomes
    // 150. The won score with its bonus is 70000 + 500 = 70500.
    EXPECT_THAT(PuzzleSimulateSerialize::CsvOf(stage, LogForamtType::Summery),
                testing::EndsWith("failedAvgScore\n10001,20,0,3,33,7,7,70500,70000,500,70500,70000,500,150\n"));
}

} // namespace
} // namespace simulator
