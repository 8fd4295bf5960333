/*
 * Turns the plays of the bots into text: a table with a line for each stage, and remarks on stages
 * that miss their aims. Remarks come from two sources: WrongLimitOf speaks of what another number
 * of moves would mend, and kSymptoms lists flaws of the level, each with a test and advice. The
 * tests allow for chance, so that a few unlucky plays raise no remark. Before stage 20 the
 * careless bot sets the measure for too hard and too long, from there on the goal-seeker takes
 * over for the length.
 */
#include "simulator/StageReport.h"

#include "engine/core/Text.h"

namespace simulator {
namespace {

// The columns line up with the widths in LineOf's format string, so change both together.
constexpr std::string_view kHeading =
    "              % won by                       the goal-seeker's                                       "
    "fewest   lowest  suggested\n"
    "stage  moves  seeker careless largest any   moves left  5%  50%  90%  blocks/move  specials  stuck  "
    "choices     win  moves  stars\n";

// With a kFirstChallengeNumber of 1001, number 1003 becomes W3, while 1000 gives 0 here and keeps
// its plain number.
std::string NameOf(const StageReport& report) {
    const int challenge = report.Number() - kFirstChallengeNumber + 1;
    return challenge >= 1 ? fmt::format("W{}", challenge) : std::to_string(report.Number());
}

// A bot that was left out shows a dash, but still needs its entry in the map, as `at` throws
// without one. The goal-seeker must have plays: the least of firstChoices is read straight from
// its list. A suggestion of 0 moves shows a dash too.
std::string LineOf(const StageReport& report) {
    const Plays& seeker = report.plays.at(Bot::GoalSeeker);
    const auto won = [&report](Bot bot) {
        return report.plays.at(bot).all.empty() ? "-" : fmt::format("{:.0f}", report.PercentWon(bot));
    };
    return fmt::format(
        "{:>5} {:6} {:>7} {:>8} {:>7} {:>3} {:12.1f} {:3} {:4} {:4} {:12.1f} {:9.1f} {:6.2f} {:8} {:7} {:>6}  {}\n",
        NameOf(report), report.inForce.moves, won(Bot::GoalSeeker), won(Bot::Careless), won(Bot::LargestGroup),
        won(Bot::AnyGroup), seeker.MovesLeft(report.inForce.moves), seeker.MovesToWin(0.05f), seeker.MovesToWin(0.5f),
        seeker.MovesToWin(0.9f), seeker.Mean(&Play::blocksPopped) / seeker.Mean(&Play::moves),
        seeker.Mean(&Play::specialsTapped), seeker.Mean(&Play::recolorings),
        std::ranges::min(seeker.all, {}, &Play::firstChoices).firstChoices, report.LowestWinningScore().value_or(0),
        report.suggested.moves > 0 ? std::to_string(report.suggested.moves) : "-",
        fmt::join(report.suggested.starScores, " "));
}

/// A figure that tells of a flaw in the level itself, which other moves wouldn't mend.
struct Symptom {
    std::string_view figure;
    std::string_view meaning;
    std::string_view advice;
    // Tells whether the stage has the flaw; it must agree with the words in `figure`, which repeat
    // its limits for the reader.
    bool (*isIn)(const StageReport&);
};

/// The careless bot comes first before this one.
constexpr int kFirstForPlanners = 20;

bool IsForPlanners(const StageReport& report) {
    return report.Number() >= kFirstForPlanners;
}

const Plays& SeekerOf(const StageReport& report) {
    return report.plays.at(Bot::GoalSeeker);
}

/// How far so many plays may stray from a share by chance, but for one time in twenty-five.
float ChanceAround(float share, const Plays& plays) {
    // 1.75 standard deviations of a share: for 0.9 in 100 plays, 1.75 * 0.03 is about 0.05. With
    // no plays it would divide by zero.
    return 1.75f * std::sqrt(share * (1 - share) / static_cast<float>(plays.all.size()));
}

/// The least that `MovesToWin` could be if these plays were but lucky or unlucky.
int SurelyNeededFor(float share, const Plays& plays) {
    // Asks for a smaller share than the one wanted: for 0.9 in 100 plays, the moves in which about
    // 0.85 are won. A stage is thus blamed when even the lenient figure is too high.
    return plays.MovesToWin(share - ChanceAround(share, plays));
}

bool DragsOn(const StageReport& report) {
    constexpr float kMostMovesLeft = 15;
    const Plays& seeker = SeekerOf(report);
    const int middling = seeker.MovesToWin(0.5f);
    const int late = SurelyNeededFor(0.9f, seeker);
    // The first part is late > 1.6 * middling in whole numbers, and the margin of 8 keeps short
    // stages from being blamed for small gaps. With a middling of 10 it takes a late of 19, since
    // 18 isn't past the margin; with 20 it takes 33, where the ratio rules.
    return (5 * late > 8 * middling && late > middling + 8) ||
           (IsForPlanners(report) && seeker.MovesLeft(report.inForce.moves) > kMostMovesLeft);
}

bool IsTooHard(const StageReport& report) {
    const Plays& careless = report.plays.at(Bot::Careless);
    const float aim = CarelessAimOf(report.Number());
    // With an aim of 0.5 and 100 plays the slack is about 0.09, so the careless bot must win less
    // than about 41 % before the stage counts as too hard.
    return careless.ShareWonWithin(report.inForce.moves) < aim - ChanceAround(aim, careless);
}

bool NeedsTooLong(const StageReport& report) {
    constexpr int kMostMoves = 30;
    // The measure changes with the stage: the goal-seeker's aim for planners, the careless bot's
    // before that. More than 30 moves is too long, whatever limit is in force.
    const int needed = IsForPlanners(report)
                           ? SurelyNeededFor(SeekerAimOf(report.Number()), SeekerOf(report))
                           : SurelyNeededFor(CarelessAimOf(report.Number()), report.plays.at(Bot::Careless));
    return needed > kMostMoves;
}

/// Too seldom or too often, by more than chance, where other moves would mend that. In the challenge a week's ten
/// stages count together, easy and hard ones.
bool MissesSeekerAim(const StageReport& report) {
    if (report.Number() >= kFirstChallengeNumber) return false;
    const Plays& seeker = SeekerOf(report);
    const float excess = seeker.ShareWonWithin(report.inForce.moves) - SeekerAimOf(report.Number());
    // A wider slack than ChanceAround, and the same for each share: 0.13 for 100 plays.
    const float chance = 1.3f / std::sqrt(static_cast<float>(seeker.all.size()));
    const int spareMoves = report.inForce.moves - report.suggested.moves;
    // The direction of the miss must fit the suggestion. With an aim of 0.7, a share of 0.85 in
    // 100 plays and 24 moves in force, it is a miss if 20 are suggested, but not if 24 or more
    // are.
    return (excess > chance && spareMoves > 0) || (excess < -chance && spareMoves < 0);
}

/// On the easy stages that is fine, and a few plays can't tell.
bool IsWonWithoutAPlan(const StageReport& report) {
    constexpr size_t kEnoughPlays = 25;
    const Plays& largest = report.plays.at(Bot::LargestGroup);
    const bool isEasy = SeekerAimOf(report.Number()) > 0.9f;
    // A tie counts, as planning then gained nothing over taking the largest group.
    return IsForPlanners(report) && !isEasy && largest.all.size() >= kEnoughPlays &&
           report.PercentWon(Bot::LargestGroup) >= report.PercentWon(Bot::GoalSeeker);
}

/// What other moves would mend; empty where the level itself must change.
std::string WrongLimitOf(const StageReport& report) {
    if (NeedsTooLong(report)) return "";
    if (IsTooHard(report)) {
        if (IsForPlanners(report)) return "";
        return fmt::format(
            "Stage {} is too hard: the careless bot won {:.0f} %, and should win {:.0f} %. Try {} moves, "
            "or --tune.\n",
            NameOf(report), report.PercentWon(Bot::Careless), 100 * CarelessAimOf(report.Number()),
            report.suggested.moves);
    }
    if (!MissesSeekerAim(report)) return "";
    return fmt::format("Stage {}: the goal-seeker won {:.0f} %, and should win about {:.0f} %. Try {} moves, or "
                       "--tune.\n",
                       NameOf(report), report.PercentWon(Bot::GoalSeeker), 100 * SeekerAimOf(report.Number()),
                       report.suggested.moves);
}

// Read in two ways: MissedAims runs each test against a report, AdviceOnFigures prints the rows
// without one. The limits stand in the texts and again in the tests, so a change to one needs the
// other.
const Symptom kSymptoms[] = {
    {"the column 90 % is far above 1.6 times the column 50 %, or, from stage 20 on, more than 15 moves are left",
     "some wait for luck on the last piece",
     "carpets and crates off the roof, a wider way out for balloons, or a colour less with a greater colour goal",
     DragsOn},
    {"the careless bot before stage 20, or the goal-seeker from there on, needs more than 30 moves for its aim",
     "it takes too long", "smaller colour goals, fewer hits for a boss, or crates a row below the roof", NeedsTooLong},
    {"the careless bot wins less than 15 %, from stage 20 on",
     "that is a wall, where some lose ten times in a row and more",
     "fewer hits or less of a goal, rather than more moves; or a first colour that is a goal, since more of it comes "
     "after defeats",
     [](const StageReport& report) { return IsForPlanners(report) && IsTooHard(report); }},
    {"fewer than 3.5 blocks go in a move", "it is a slog", "a colour less, or `drops:`",
     [](const StageReport& report) {
         // Compares without dividing: 60 blocks in 20 moves is less than 70, and so a slog.
         return SeekerOf(report).Mean(&Play::blocksPopped) < 3.5f * SeekerOf(report).Mean(&Play::moves);
     }},
    {"the column 50 % is 3 or less", "one blast wins it", "a colour goal as well",
     [](const StageReport& report) { return SeekerOf(report).MovesToWin(0.5f) <= 3; }},
    {"the largest group wins as often as the goal-seeker in 100 plays, from stage 20 on and but for the easy ones",
     "the goals don't matter", "a goal that is a place", IsWonWithoutAPlan},
};

} // namespace

// Plays may run on past the limit in force, so a win counts here if it came within that limit.
float StageReport::PercentWon(Bot bot) const {
    return 100 * plays.at(bot).ShareWonWithin(inForce.moves);
}

std::optional<int> StageReport::LowestWinningScore() const {
    std::optional<int> lowest;
    for (const auto& [bot, played] : plays) {
        // The first score found is compared with itself and becomes the lowest. If no bot won
        // within the limit, the result stays empty.
        for (const int score : played.WinningScores(inForce.moves)) lowest = std::min(score, lowest.value_or(score));
    }
    return lowest;
}

bool StageReport::HasHung() const {
    return std::ranges::any_of(plays,
                               [](const auto& each) { return std::ranges::any_of(each.second.all, &Play::hasHung); });
}

std::string TableOf(std::span<const StageReport> reports) {
    std::string text(kHeading);
    for (const StageReport& report : reports) text += LineOf(report);
    return text;
}

std::string MissedAims(std::span<const StageReport> reports) {
    std::string text;
    for (const StageReport& report : reports) {
        if (report.suggested.moves == 0) {
            text +=
                fmt::format("Stage {}: even in {} moves the goal-seeker won {:.0f} %, and the careless bot {:.0f} %. "
                            "Try fewer hits for a boss, or less of a goal.\n",
                            NameOf(report), kFarPastTheLimit, 100 * SeekerOf(report).ShareWonWithin(kFarPastTheLimit),
                            100 * report.plays.at(Bot::Careless).ShareWonWithin(kFarPastTheLimit));
            // With no limit that would do, remarks about moves, stars and symptoms are left out
            // for this stage.
            continue;
        }
        text += WrongLimitOf(report);
        const std::optional<int> lowest = report.LowestWinningScore();
        const std::vector<int>& stars = report.inForce.starScores;
        // Reaching the first star score exactly is enough. A stage without star scores is reported
        // as soon as it has a win.
        if (lowest && (stars.empty() || *lowest < stars.front()))
            text += fmt::format("Stage {} was won with {} points, and without a star.\n", NameOf(report), *lowest);
        for (const Symptom& symptom : kSymptoms) {
            if (symptom.isIn(report))
                text += fmt::format("Stage {}: {}. Try {}.\n", NameOf(report), symptom.meaning, symptom.advice);
        }
    }
    return text;
}

std::string AdviceOnFigures() {
    std::string text;
    for (const auto& [figure, meaning, advice, isIn] : kSymptoms)
        text += fmt::format("- {}: {}. Try {}.\n", figure, meaning, advice);
    return text;
}

} // namespace simulator
