#include "simulator/StageReport.h"

#include "engine/core/Text.h"

namespace simulator {
namespace {

constexpr std::string_view kHeading =
    "              % won by                       the goal-seeker's                                       "
    "fewest   lowest  suggested\n"
    "stage  moves  seeker careless largest any   moves left  5%  50%  90%  blocks/move  specials  stuck  "
    "choices     win  moves  stars\n";

std::string NameOf(const StageReport& report) {
    const int challenge = report.Number() - kFirstChallengeNumber + 1;
    return challenge >= 1 ? fmt::format("W{}", challenge) : std::to_string(report.Number());
}

std::string LineOf(const StageReport& report) {
    const Plays& seeker = report.plays.at(Bot::GoalSeeker);
    const auto won = [&report](Bot bot) {
        return report.plays.at(bot).all.empty() ? "-" : fmt::format("{:.0f}", report.PercentWon(bot));
    };
    return fmt::format(
        "{:>5} {:6} {:>7} {:>8} {:>7} {:>3} {:12.1f} {:3} {:4} {:4} {:12.1f} {:9.1f} {:6.2f} {:8} {:7} {:6}  {}\n",
        NameOf(report), report.inForce.moves, won(Bot::GoalSeeker), won(Bot::Careless), won(Bot::LargestGroup),
        won(Bot::AnyGroup), seeker.MovesLeft(report.inForce.moves), seeker.MovesToWin(0.05f), seeker.MovesToWin(0.5f),
        seeker.MovesToWin(0.9f), seeker.Mean(&Play::blocksPopped) / seeker.Mean(&Play::moves),
        seeker.Mean(&Play::specialsTapped), seeker.Mean(&Play::recolorings),
        std::ranges::min(seeker.all, {}, &Play::firstChoices).firstChoices, report.LowestWinningScore().value_or(0),
        report.suggested.moves, fmt::join(report.suggested.starScores, " "));
}

} // namespace

float StageReport::PercentWon(Bot bot) const {
    return 100 * plays.at(bot).ShareWonWithin(inForce.moves);
}

std::optional<int> StageReport::LowestWinningScore() const {
    std::optional<int> lowest;
    for (const auto& [bot, played] : plays) {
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
        const float aim = CarelessAimOf(report.Number());
        if (report.PercentWon(Bot::Careless) < 100 * aim) {
            text += fmt::format("Stage {} is too hard: the careless bot won {:.1f} %, and should win {:.0f} %.\n",
                                NameOf(report), report.PercentWon(Bot::Careless), 100 * aim);
        }
        const std::optional<int> lowest = report.LowestWinningScore();
        const std::vector<int>& stars = report.inForce.starScores;
        if (lowest && (stars.empty() || *lowest < stars.front()))
            text += fmt::format("Stage {} was won with {} points, and without a star.\n", NameOf(report), *lowest);
    }
    return text;
}

} // namespace simulator
