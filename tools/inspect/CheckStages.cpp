/*
 * Checks the star scores of stages, the unbroken run of normal stages, and the weekly challenges.
 * The run is judged up to the last stage that opens, which the schedule decides if it has a row
 * that counts, and the settings otherwise. The checks don't depend on each other.
 */
#include "game/protocol/ChallengeSeason.h"
#include "game/stage/StageRewards.h"
#include "game/tables/rows/ConfigurationRows.h"
#include "game/tables/rows/StageRows.h"
#include "inspect/ContentCheck.h"
#include "inspect/References.h"

#include <algorithm>

namespace inspect {
namespace {

template <class Stage> void CheckStars(const Row& row) {
    const std::vector<int>& scores = row.As<Stage>().starScore;
    if (!std::ranges::is_sorted(scores)) row.Complain("starScore", "these must rise from star to star.");
    if (std::ssize(scores) != kMostStars)
        row.Complain("starScore", fmt::format("this needs a score for each of {} stars.", kMostStars));
}

/// Players win one stage after the other, up to the last that opens.
void CheckSequence(const Sheets& sheets) {
    const std::vector<int>& range = sheets.Settings<SystemConfiguration>().mainStageRange;
    if (range.empty()) return; // CheckBounds says so.
    int last = range.back();
    std::string_view decides = "mainStageRange in config_BE.csv";
    // Once one of these has opened, the latest counts alone.
    for (int64_t latest = 0; const Row& opening : sheets.RowsOfType("StageScheduleTable")) {
        const auto& row = opening.As<StageScheduleTable>();
        // Rows may come in any order, and of two with the same time the later row counts. With the
        // times 100, 300 and 200 opening stages 40, 80 and 60, the last stage is 80.
        if (row.openTime < latest) continue;
        latest = row.openTime;
        last = row.openStage;
        decides = "the latest row of stage_schedule.csv";
    }

    std::vector<Row> stages = sheets.RowsOfType("NormalStageTable");
    std::ranges::sort(stages, {}, &Row::Id);
    // Stages below the first number are blamed once and taken out, so they can't upset the count
    // that follows.
    std::erase_if(stages, [](const Row& stage) {
        if (stage.Id() >= kFirstNormalStage) return false;
        stage.Complain("index", fmt::format("stage 1 has the index {}, and so on.", kFirstNormalStage));
        return true;
    });
    if (std::ranges::count(stages, last, &Row::Id) == 0) return; // CheckReferences says so.
    for (int expected = kFirstNormalStage; const Row& stage : stages) {
        if (stage.Id() > last)
            stage.Complain("index", fmt::format("this stage never opens: {} ends with {}.", decides, last));
        else if (stage.Id() != expected)
            stage.Complain("index", fmt::format("there is no stage {}, so nobody gets here.", expected));
        // Counting goes on from the stage just seen, so a gap is blamed once: after 5 and 6, stage
        // 8 is told that 7 is missing, and 9 passes. This needs the stages sorted by Id.
        expected = stage.Id() + 1;
    }
}

void CheckChallenge(const Sheets& sheets) {
    const int steps = sheets.Settings<ContentsConfiguration>().maxChallengeStep;
    for (int week = 1; week <= kWeeksOfSchedule; ++week) {
        const std::optional<Row> row = sheets.Find("ChallengeSchedule", week);
        // A week without a row is reported on the file, as there is no row to blame. More stages
        // than maxChallengeStep are allowed.
        if (!row) Report({FileOfType("ChallengeSchedule"), 0, fmt::format("week {} has no challenge.", week)});
        else if (std::ssize(row->As<ChallengeSchedule>().specialStage) < steps)
            row->Complain("specialStage", fmt::format("a week has {} stages: see maxChallengeStep.", steps));
    }
}

} // namespace

void CheckStages(const Sheets& sheets) {
    std::ranges::for_each(sheets.RowsOfType("NormalStageTable"), CheckStars<NormalStageTable>);
    std::ranges::for_each(sheets.RowsOfType("SpecialStageTable"), CheckStars<SpecialStageTable>);
    CheckSequence(sheets);
    CheckChallenge(sheets);
}

} // namespace inspect
