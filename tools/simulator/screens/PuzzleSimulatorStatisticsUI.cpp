/*
 * Turns the running task's analytics into two blocks of text over the board, one for the last
 * finished play and one for the whole stage. LateUpdate fetches the task from the driver, has two
 * helpers build a list of lines each, and joins each list into one label. The lines carry no
 * captions, so their number and order must agree with the template. Play figures come from
 * finished plays; the phase is read from the live board. The buttons act on the driver and its
 * task.
 */
#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "simulator/screens/ChoiceList.h"
#include "simulator/tasks/PuzzleSimulator.h"

namespace simulator {
namespace {

enum class StatisticsViewType { NONE, SHOW };

using Lines = std::vector<std::string>;

// The brackets name what the two numbers are: 턴수 turns, 사용턴 used, 할당턴 given, 성공턴 in wins, 이동턴 moves,
// 폭탄턴 bomb turns (which nothing counts); 점수 score, 기본 base, 보너스 bonus, 합계 sum; 시간단위 unit of time.

std::string ResultOf(const Play& play, int regenLimit) {
    // A loss without limited regens is the bare word. With 3 of them and a limit of 5 it ends in
    // "(연속리젠:3/5)".
    if (play.isWon) return "성공";
    return play.limitedRegen == 0 ? "실패" : fmt::format("실패 (연속리젠:{}/{})", play.limitedRegen, regenLimit);
}

Lines CurrentPlayLines(const PuzzleSimulateTask& task) {
    const PuzzleSimulateAnalytics& stage = task.CurrentAnalytics();
    // Until the first play of a stage ends, a default Play fills the lines. The number in the
    // first line is the play's index, so it is 0 after one play and 4 after five.
    const Play last = stage.plays.empty() ? Play() : stage.plays.back();
    const int score = last.score + last.bonusScore;
    return {
        fmt::format("{} (페이즈:{}/1)", std::max<ptrdiff_t>(std::ssize(stage.plays) - 1, 0), task.CurrentPhaseNum()),
        ResultOf(last, task.Config().mRegenLimitCount),
        fmt::format("{}/{} [턴수: 사용턴/할당턴]", last.moves, stage.allocationTurns),
        std::to_string(last.recolorings),
        "0",
        fmt::format("{0}/{0} [턴수: 이동턴/사용턴]", last.moves),
        fmt::format("0/{} [턴수: 폭탄턴/사용턴]", last.moves),
        fmt::format("{}/{} [점수: 기본/합계]", last.score, score),
        fmt::format("{}/{} [점수: 보너스/합계]", last.bonusScore, score),
        fmt::format("{:.2f} [시간단위: 초]", PuzzleSimulateAnalytics::SecondsOf(last))};
}

// Days appear only from 24 hours on: 93784 seconds give "1.02:03:04", 3725 give "01:02:05".
std::string TimeSpanOf(int seconds) {
    constexpr int kDay = 24 * 3600;
    const std::string days = seconds >= kDay ? fmt::format("{}.", seconds / kDay) : "";
    return fmt::format("{}{:02}:{:02}:{:02}", days, seconds % kDay / 3600, seconds % 3600 / 60, seconds % 60);
}

Lines TotalLines(const PuzzleSimulateTask& task) {
    const PuzzleSimulateAnalytics& stage = task.CurrentAnalytics();
    // At least 1, since the average time at the end divides by it, also before the first play has
    // ended.
    const int64_t plays = std::max<int64_t>(std::ssize(stage.plays), 1);
    // The turns given to all finished plays: 30 plays of 25 turns make 750. The turns of the wins
    // are set against this same number, so lost plays count in it too.
    const int64_t given = plays * stage.allocationTurns;
    const auto turns = [](const Spread<int64_t>& spread, int64_t whole, int64_t average, std::string_view names) {
        return fmt::format("{}/{} (min:{} max:{} avg:{}) [턴수: {}]", spread.total, whole, spread.min, spread.max,
                           average, names);
    };
    const Spread<int64_t>& scores = stage.successScores;
    // The share of wins is rounded down and losses get the rest, so that both add up to 100: 2
    // wins in 3 plays show 66 and 34. As in CurrentPlayLines, a new line needs a caption at the
    // same place.
    return {fmt::format("{}/{}", stage.plays.size(), task.CurrentProperty().PlaysPerStage()),
            fmt::format("성공:{} ({}%)  실패:{} ({}%)", stage.mTotalSuccCount, stage.GetSuccPercent(),
                        stage.mTotalFailedCount, 100 - stage.GetSuccPercent()),
            turns(stage.turns, given, stage.PerPlay(stage.turns.total), "사용턴/할당턴"),
            turns(stage.successTurns, given, stage.PerSuccess(stage.successTurns.total), "성공턴/할당턴"),
            turns(stage.turns, stage.turns.total, stage.PerPlay(stage.turns.total), "이동턴/사용턴"),
            turns({}, stage.turns.total, 0, "폭탄턴/사용턴"),
            fmt::format("{} (기본:{} 보너스:{} min:{} max:{} avg:{})", scores.total, stage.mTotalSuccBaseScore,
                        stage.mTotalSuccBonusScore, scores.min, scores.max, stage.PerSuccess(scores.total)),
            fmt::format("{} (avg:{})", stage.mTotalFailedScore, stage.GetFailedAvgScore()),
            fmt::format("{} (min:{} max:{})", stage.regens.total, stage.regens.min, stage.regens.max),
            fmt::format("{} (min:{:.2f} max:{:.2f} avg:{:.3f}) [시간단위: 시:분:초]",
                        TimeSpanOf(static_cast<int>(stage.seconds.total)), stage.seconds.min, stage.seconds.max,
                        stage.seconds.total / static_cast<float>(plays))};
}

} // namespace

/// Over the board while a task runs: its last play, and the sums of its stage. The template has the lines' captions.
class PuzzleSimulatorStatisticsUI : public Component {
    COMPONENT(PuzzleSimulatorStatisticsUI, Component);

public:
    void OnCreated() override {
        StatisticsType->onChange.Add(*this, [this] {
            // This only switches the panels. LateUpdate doesn't look at the choice.
            mPanels->SetActive(StatisticsType->Value<StatisticsViewType>() == StatisticsViewType::SHOW);
        });
        StatisticsType->Fill<StatisticsViewType>(
            {{"통계보기", StatisticsViewType::SHOW}, {"통계끄기", StatisticsViewType::NONE}});
    }

    void LateUpdate() override {
        PuzzleSimulator& driver = *PuzzleSimulator::Instance();
        // Null before a start and after a stop; the labels then keep their last text.
        const PuzzleSimulateTask* task = driver.GetRunningTask();
        // Once for each picture is enough.
        if (!task || Clock::Get().Frame() % kHaste != 0) return;
        const PuzzleSimulateAnalytics& stage = task->CurrentAnalytics();
        const ptrdiff_t lastPlay = std::max<ptrdiff_t>(std::ssize(stage.plays) - 1, 0);
        // The task counts from 1 but the play from 0: the first task, at stage 10041 with five
        // plays finished, shows "[1]-10041(4)".
        mTitle->SetText(fmt::format("[{}]-{}({})", driver.RunningTaskNum() + 1, stage.stage, lastPlay));
        CurrentStatistics->SetText(fmt::to_string(fmt::join(CurrentPlayLines(*task), "\n")));
        TotalStatistics->SetText(fmt::to_string(fmt::join(TotalLines(*task), "\n")));
    }

private:
    void OnClickPause() {
        // The button can be pressed when no task runs, so the pointer is tested first.
        if (PuzzleSimulateTask* task = PuzzleSimulator::Instance()->GetRunningTask()) task->TogglePause();
    }

    // StopSimulator tells no one, unlike the end of the last task, so the listeners are told here.
    // The stop comes first, so that they find no running task.
    void OnClickStop() {
        PuzzleSimulator::Instance()->StopSimulator();
        PuzzleSimulator::Instance()->TaskTerminatedListener.Tell();
    }

    Link<Label> mTitle;
    Link<SceneObject> mPanels;
    Link<Label> CurrentStatistics;
    Link<Label> TotalStatistics;
    Link<ChoiceList> StatisticsType;
};

// Nothing in this class assigns the links or calls the two click methods; they are reached through
// this list, so a new one has to be added here.
DESCRIBE(PuzzleSimulatorStatisticsUI) {
    FIELD(mTitle);
    FIELD(mPanels);
    FIELD(CurrentStatistics);
    FIELD(TotalStatistics);
    FIELD(StatisticsType);
    OPERATION(OnClickPause);
    OPERATION(OnClickStop);
}

} // namespace simulator
