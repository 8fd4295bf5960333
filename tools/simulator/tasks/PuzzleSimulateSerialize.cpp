/*
 * Turns the analytics of a stage into CSV text and saves it under a name not yet taken. The raw
 * format has a row for each play, the summary a single row for the stage. Both build rows of cells
 * that carry their own headers, and Append writes those headers above the first row. CheckFolder
 * belongs before a run; OnSerialize comes after the stage's last play.
 */
#include "simulator/tasks/PuzzleSimulateSerialize.h"

#include "engine/core/Log.h"

#include <fmt/chrono.h>

namespace simulator::PuzzleSimulateSerialize {
namespace {

/// All cells are numbers, so none needs quotes.
struct Column {
    // Not explicit, so that the rows below can be written as braced pairs of header and number.
    template <class Number>
    Column(std::string_view header, Number number) : name(header), text(fmt::to_string(number)) {}

    // Only a view: the header must outlive the row, as the literals used here do.
    std::string_view name;
    std::string text;
};
using Row = std::vector<Column>;

// No bot uses a helper, and the board doesn't tell which colours it draws: those columns hold 0.
Row RawData(const PuzzleSimulateAnalytics& stage, size_t number) {
    const Play& play = stage.plays[number];
    const auto matched = [&play](CountMatchType type) { return play.matches[static_cast<size_t>(type)]; };
    Row row{{"stage", stage.stage},
            {"playNumber", number + 1},
            {"success", play.isWon ? 1 : 0},
            {"phase", play.phase},
            {"limitedRegen", play.limitedRegen},
            {"allocationTurns", stage.allocationTurns},
            {"usedTurns", play.moves},
            {"usedSkills", 0},
            {"baseScore", play.score},
            {"bonusScore", play.bonusScore},
            {"normalMatched", matched(CountMatchType::Normal)},
            {"missileMatched", matched(CountMatchType::Missile)},
            {"shapeMatched", matched(CountMatchType::Specal)},
            {"rainbowMatched", matched(CountMatchType::Rainbow)}};
    for (const char* color :
         {"blueColorCount", "greenColorCount", "orangeColorCount", "purpleColorCount", "redColorCount",
          "yellowColorCount", "brownColorCount", "whiteColorCount", "blackColorCount"}) {
        row.emplace_back(color, 0);
    }
    // Counted from the phase: a play with phase 3 has 2 here.
    row.emplace_back("triggerThroughCount", play.phase - 1);
    return row;
}

// The averages of the wins divide by the won plays, not by all. The play time is in minutes, so 90
// seconds give 1.5.
Row SummeryData(const PuzzleSimulateAnalytics& stage) {
    return {{"stageIndex", stage.stage},
            {"stageAllocationTurns", stage.allocationTurns},
            {"totalPlayTime", stage.seconds.total / 60},
            {"totalPlayCount", stage.plays.size()},
            {"successPercent", stage.GetSuccPercent()},
            {"successTotalUsedTurns", stage.successTurns.total},
            {"successAvgUsedTurns", stage.PerSuccess(stage.successTurns.total)},
            {"successTotalScore", stage.successScores.total},
            {"successBaseScore", stage.mTotalSuccBaseScore},
            {"successBonusScore", stage.mTotalSuccBonusScore},
            {"successAvgTotalScore", stage.PerSuccess(stage.successScores.total)},
            {"successAvgBaseScore", stage.PerSuccess(stage.mTotalSuccBaseScore)},
            {"successAvgBonusScore", stage.PerSuccess(stage.mTotalSuccBonusScore)},
            {"failedAvgScore", stage.GetFailedAvgScore()}};
}

void Append(std::string& csv, const Row& row) {
    const auto line = [&row](auto cell) {
        std::string text;
        // `cell` points to a member, so one loop writes either the headers or the numbers. The
        // last column is known by its address, so the loop must go by reference; a copy would
        // never match.
        for (const Column& column : row) text += fmt::format("{}{}", column.*cell, &column == &row.back() ? '\n' : ',');
        return text;
    };
    // Headers come from the first row alone, so all rows of one text need the same columns in the
    // same order.
    if (csv.empty()) csv = line(&Column::name);
    csv += line(&Column::text);
}

Path FreeFileFor(int stage, const PuzzleSimulatorConfig& config) {
    // Moves the time on by a second until the name is free. If the test itself fails, `exists`
    // gives false, the loop ends and the write reports the trouble. The time has semicolons
    // because Windows allows no colon in a file name.
    for (std::time_t time = std::time(nullptr);; ++time) {
        const Path file =
            Path(config.mLogSavePath) / fmt::format("{}({}) {:%Y-%m-%d %H;%M;%S}.csv", EnumName(config.mLogFormatType),
                                                    stage, fmt::localtime(time));
        if (std::error_code missing; !std::filesystem::exists(file, missing)) return file;
    }
}

} // namespace

Result<> CheckFolder(const Path& folder) {
    const Path trial = folder / ".trial";
    if (const Result<> written = WriteFile(trial, ""); !written)
        return Fail("The log folder {} can't be written to: {}", folder.string(), written.Reason());
    std::error_code stays;
    // Whether the removal works doesn't matter: the write has already answered the question.
    std::filesystem::remove(trial, stays);
    return {};
}

std::string CsvOf(const PuzzleSimulateAnalytics& stage, LogForamtType format) {
    std::string csv;
    // A summary has its row even without plays, whereas the raw format then gives an empty text
    // without headers.
    if (format == LogForamtType::Summery) Append(csv, SummeryData(stage));
    for (size_t number = 0; format == LogForamtType::Raw && number < stage.plays.size(); ++number)
        Append(csv, RawData(stage, number));
    return csv;
}

Result<Path> OnSerialize(const PuzzleSimulateAnalytics& stage, const PuzzleSimulatorConfig& config) {
    // Made before the write, so that the same text can go to the log if the write fails.
    const std::string csv = CsvOf(stage, config.mLogFormatType);
    const Path file = FreeFileFor(stage.stage, config);
    const Result<> written = WriteFile(file, csv);
    if (written) return file;
    Log(LogLevel::Info, csv);
    return written.Why();
}

} // namespace simulator::PuzzleSimulateSerialize
