/*
 * Plays the stages of a task file one after the other and writes a CSV file for each. Trouble with
 * the task file, its configuration or the log folder ends the run before the first play. After
 * that PlayStage hands one order to the crowd, adds the harvest up and saves it, while RunTaskFile
 * counts the failures and goes on.
 */
#include "simulator/tasks/Batch.h"

#include "engine/core/Log.h"
#include "simulator/Crowd.h"
#include "simulator/tasks/PuzzleSimulateSerialize.h"
#include "simulator/tasks/TaskFile.h"

namespace simulator {
namespace {

// The bar is padded to 40 cells: 25 of 100 plays draw 10 marks. `plays` must not be 0, as it
// divides.
std::string BarOf(int stage, int played, int plays) {
    constexpr int64_t kWidth = 40;
    return fmt::format("{} [{:{}}] {}/{}", stage, std::string(kWidth * played / plays, '#'), kWidth, played, plays);
}

Result<> PlayStage(const PuzzleSimulateProperty& task, int stage, const PuzzleSimulatorConfig& config, uint64_t seed,
                   const std::function<void(std::string_view)>& showProgress) {
    const Result<RoundPlan> plan = task.PlanFor(stage, config);
    if (!plan) return plan.Why();
    const Order order{*plan, task.MakeChooser(), task.PlaysPerStage(), FirstSeedOf(seed)};
    const Harvest harvest =
        PlayAll({&order, 1}, [&](int played) { showProgress(BarOf(stage, played, order.count)); }).front();
    if (harvest.plays.empty()) return Fail("Stage {} can't be played.", stage);

    PuzzleSimulateAnalytics analytics{.stage = stage, .allocationTurns = plan->stage->limitValue};
    for (const Play& play : harvest.plays) analytics.OnGameResult(play);
    // The file is written before the two checks below, so an incomplete or hung stage keeps the
    // plays it has, though it is reported as failed.
    const Result<Path> file = PuzzleSimulateSerialize::OnSerialize(analytics, config);
    if (!file) return file.Why();
    showProgress(fmt::format("{}  {} % won  {}\n", BarOf(stage, order.count, order.count), analytics.GetSuccPercent(),
                             file->string()));
    if (!harvest.isWhole) return Fail("Only {} plays of stage {} were finished.", harvest.plays.size(), stage);
    const auto hung = std::ranges::count(harvest.plays, true, &Play::hasHung);
    return hung == 0 ? Result<>() : Fail("{} plays of stage {} hung; its file counts them as lost.", hung, stage);
}

} // namespace

Result<> RunTaskFile(const Path& tasks, const Path& logs, uint64_t seed,
                     const std::function<void(std::string_view)>& showProgress) {
    const Result<std::vector<PuzzleSimulateProperty>> all = ReadTaskFile(tasks);
    if (!all) return all.Why();
    PuzzleSimulatorConfig config;
    if (Result<> read = ReadConfigBeside(tasks, config); !read) return read;
    // Set after the read, so that the caller's folder wins over the one in the configuration.
    config.mLogSavePath = logs.string();
    if (Result<> checked = PuzzleSimulateSerialize::CheckFolder(logs); !checked) return checked;

    int failures = 0;
    for (const PuzzleSimulateProperty& task : *all) {
        for (const int stage : task.Stages()) {
            // Each stage gets the same seed, so its plays don't depend on the stages before it.
            const Result<> played = PlayStage(task, stage, config, seed, showProgress);
            if (!played) LogError("{}", played.Reason());
            failures += played ? 0 : 1;
        }
    }
    return failures == 0 ? Result<>() : Fail("{} of the stages failed.", failures);
}

} // namespace simulator
