/*
 * Turns the words of the command line into plays by bots on the chosen stages, and prints what
 * came of them. Run leads one StageReport per stage through the steps: LetPlay fills in the plays
 * of a bot, Weigh compares the goal-seeker with the careless bot and settles the moves in force,
 * and the other two bots then play with those moves. Tune and Draw come last, as they read the
 * finished reports. A failure in any step travels up as a Result to main, which logs it and
 * returns 1.
 */
#include "engine/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "game/packages/Folders.h"
#include "game/tables/TableStore.h"
#include "game/tables/rows/StageRows.h"
#include "play/StartContent.h"
#include "script/Player.h"
#include "simulator/Crowd.h"
#include "simulator/StageReport.h"
#include "simulator/StageSheet.h"

namespace simulator {
namespace {

constexpr std::string_view kUsage =
    R"(./test levels [PLAYS] [--stages 6,7,W1] [--seed N] [--careless PLAYS] [--alone] [--tune | --stars]

Four bots play: the goal-seeker so many times (20), and far past the limit; the careless one likewise; one that takes
the largest group and one that takes any, a quarter as often.
The columns 5 %, 50 % and 90 % say with how many moves the goal-seeker wins so many plays. Below the table stands what
can't be chance, and what to try: more plays find more.
100 plays are good for +-10 points, 400 for +-5. --careless gives that bot a number of its own;
--alone leaves out the last two, and the picture.
--tune writes the suggested moves and star scores into the stage tables, and reports on those.
Check them with another --seed. --stars leaves the moves as they are, and writes the star scores that fit them.)";

// None leaves the tables alone. Stars and MovesAndStars both end in Tune; they differ in whether
// Weigh puts the suggested moves in force or keeps those of the row.
enum class Tuning { None, Stars, MovesAndStars };

// An empty carelessPlays stands for as many plays as the goal-seeker gets. Stages left empty by
// the command line are filled in by ReadWishes, so Run doesn't have to treat that case.
struct Wishes {
    int plays = 20;
    std::optional<int> carelessPlays;
    uint64_t seed = 1;
    bool isSeekerAlone = false;
    Tuning tuning = Tuning::None;
    std::vector<int> stages;
};

/// The index of "7", or of "W7" in the weekly challenge.
Result<int> StageNamed(std::string_view name) {
    const bool isChallenge = name.starts_with('W');
    const int number = ParseNumber<int>(name.substr(isChallenge ? 1 : 0)).value_or(0);
    // A name without a readable number becomes 0 and fails here. The upper bound keeps the two
    // series apart: the plain number kFirstChallengeNumber would get the same index as W1.
    if (number < 1 || number >= kFirstChallengeNumber) return Fail("\"{}\" is no stage like 7 or W7.", name);
    // For "7" this is kFirstNormalStage + 6; "W7" lies kFirstChallengeNumber - 1 further on.
    const int stage = kFirstNormalStage - 1 + (isChallenge ? kFirstChallengeNumber - 1 : 0) + number;
    if (!RoundPlan::ForStage(stage).stage)
        return NoSuchStage(isChallenge ? StageModeType::Challenge : StageModeType::Normal, stage);
    return stage;
}

// Takes the words from left to right, so of --tune and --stars the later one holds, while several
// --stages add up. An option whose value is missing or unusable matches no branch of its own and
// ends in the usage text.
Result<Wishes> ReadWishes(std::span<const std::string_view> words) {
    Wishes wishes;
    for (size_t i = 0; i < words.size(); ++i) {
        const std::string_view value = i + 1 < words.size() ? words[i + 1] : "";
        if (words[i] == "--tune") {
            wishes.tuning = Tuning::MovesAndStars;
        } else if (words[i] == "--alone") {
            wishes.isSeekerAlone = true;
        } else if (words[i] == "--stars") {
            wishes.tuning = Tuning::Stars;
        } else if (words[i] == "--careless" && ParseNumber<int>(value).value_or(0) > 0) {
            // Stepping i on consumes the value; otherwise the next round would read it as the
            // number of plays.
            wishes.carelessPlays = *ParseNumber<int>(words[++i]);
        } else if (words[i] == "--seed" && ParseNumber<uint64_t>(value)) {
            wishes.seed = *ParseNumber<uint64_t>(words[++i]);
        } else if (words[i] == "--stages" && !value.empty()) {
            for (const std::string_view number : Split(words[++i], ',')) {
                const Result<int> stage = StageNamed(number);
                if (!stage) return stage.Why();
                wishes.stages.push_back(*stage);
            }
        } else if (ParseNumber<int>(words[i]).value_or(0) > 0) {
            wishes.plays = *ParseNumber<int>(words[i]);
        } else {
            return Failure{std::string(kUsage)};
        }
    }
    // Without --stages every row of both tables is played, the normal ones first.
    if (wishes.stages.empty()) {
        for (const auto& stage : TableStore::Rows<NormalStageTable>()) wishes.stages.push_back(stage->index);
        for (const auto& stage : TableStore::Rows<SpecialStageTable>()) wishes.stages.push_back(stage->index);
    }
    return wishes;
}

// Orders, takers and harvests run parallel to the reports: entry i of each belongs to report i.
// The moves come from inForce, so whoever calls this decides beforehand how long the bots may
// play.
Result<> LetPlay(Bot bot, int count, uint64_t seed, std::span<StageReport> reports) {
    std::vector<Order> orders;
    std::vector<Plays*> takers;
    for (StageReport& report : reports) {
        takers.push_back(&report.plays[bot]);
        RoundPlan plan = RoundPlan::ForStage(report.stage).WithMoves(report.inForce.moves);
        orders.push_back({std::move(plan), ChooserOf(bot), count, FirstSeedOf(seed)});
    }
    std::vector<Harvest> harvests = PlayAll(orders);
    for (size_t i = 0; i < orders.size(); ++i) {
        // One stage that isn't whole fails the entire call, though the reports before it have
        // their plays by then.
        if (!harvests[i].isWhole) return Fail("The bots couldn't finish stage {}.", orders[i].plan.stage->index);
        takers[i]->all = std::move(harvests[i].plays);
    }
    return {};
}

/// Once the goal-seeker and the careless bot have played.
Result<> Weigh(StageReport& report, Tuning tuning) {
    const RowRef<StageTableBase> row = RoundPlan::ForStage(report.stage).stage;
    const Result<Level> level = LoadLevelOf(*row);
    if (!level) return level.Why();

    const Plays& seeker = report.plays.at(Bot::GoalSeeker);
    const Plays& careless = report.plays.at(Bot::Careless);
    const int suggestedMoves = SuggestMoves(report.Number(), seeker, careless);
    // Such plays give nothing to build a suggestion on, so the row's own values come into force.
    // They must replace the far limit that Run put there, or the last two bots would play with
    // that.
    if (suggestedMoves > kFarPastTheLimit || !(seeker.IsEverWon() || careless.IsEverWon())) {
        report.inForce = {row->limitValue, row->starScore};
        return {};
    }
    // The star scores are drawn from wins within the moves that will hold. With --stars these are
    // the row's moves, even where the suggestion differs.
    const int moves = tuning == Tuning::MovesAndStars ? suggestedMoves : row->limitValue;
    report.suggested = {suggestedMoves,
                        SuggestStarScores(report.Number(), LeastWinningScore(*level), seeker.WinningScores(moves))};
    report.inForce = {moves, tuning == Tuning::None ? row->starScore : report.suggested.starScores};
    return {};
}

// Both files get the same balances, keyed by stage index. The first failure ends the loop; the
// reload takes place after both are written, so that Draw works with the new tables.
Result<> Tune(std::span<const StageReport> reports) {
    std::map<int, Balance> balances;
    for (const StageReport& report : reports) balances[report.stage] = report.inForce;
    for (const char* name : {"stage_normal.csv", "stage_special.csv"}) {
        const Path file = ProjectFolder() / "content/tables" / name;
        Result<std::string> table = ReadFile(file);
        // A failed read stays in `table`, and the next line passes its reason on.
        if (table) table = WithBalances(*table, balances);
        if (Result<> written = table ? WriteFile(file, *table) : table.Why(); !written) return written;
    }
    play::StartContent::Instance()->Reload();
    return {};
}

Result<> Draw(std::span<const StageReport> reports) {
    std::map<int, std::string> captions;
    for (const StageReport& report : reports) {
        if (report.Number() >= kFirstChallengeNumber) continue; // The sheet enters stages from the lobby.
        const Plays& seeker = report.plays.at(Bot::GoalSeeker);
        // The moves left are counted from the limit now in force, not from the far one that the
        // goal-seeker played with.
        captions[report.stage] =
            fmt::format("won {:.0f} / {:.0f} / {:.0f} %\n{:.1f} left, {:.2f} stuck", report.PercentWon(Bot::GoalSeeker),
                        report.PercentWon(Bot::LargestGroup), report.PercentWon(Bot::AnyGroup),
                        seeker.MovesLeft(report.inForce.moves), seeker.Mean(&Play::recolorings));
    }
    // With challenge stages alone there is nothing to draw, and that counts as success.
    if (captions.empty()) return {};
    const Path file = ProjectFolder() / "build/levels.png";
    fmt::print("All stages on one picture: {}\n", file.string());
    return player::Save(DrawStageSheet(captions), file);
}

Result<> Run(std::span<const std::string_view> words) {
    const Engine engine({.screenWidth = 540, .screenHeight = 960, .contentFolders = ContentFolders()});
    play::StartContent::Instance()->Start();
    // The content has to be started first, as ReadWishes looks the stages up in its tables.
    const Result<Wishes> wishes = ReadWishes(words);
    if (!wishes) return wishes.Why();

    std::vector<StageReport> reports;
    // The first two bots play far past the limit, so that Weigh can see how many moves a win
    // takes. Weigh then sets the real moves.
    for (const int stage : wishes->stages) reports.push_back({.stage = stage, .inForce = {kFarPastTheLimit}});
    if (Result<> played = LetPlay(Bot::GoalSeeker, wishes->plays, wishes->seed, reports); !played) return played;
    const int carelessPlays = wishes->carelessPlays.value_or(wishes->plays);
    if (Result<> played = LetPlay(Bot::Careless, carelessPlays, wishes->seed, reports); !played) return played;
    for (StageReport& report : reports) {
        if (Result<> weighed = Weigh(report, wishes->tuning); !weighed) return weighed;
    }
    for (const Bot bot : {Bot::LargestGroup, Bot::AnyGroup}) {
        // A quarter, rounded up: 20 plays give (20 + 3) / 4 = 5, and a single play still gives 1.
        const int plays = wishes->isSeekerAlone ? 0 : (wishes->plays + 3) / 4;
        if (Result<> played = LetPlay(bot, plays, wishes->seed, reports); !played) return played;
    }

    fmt::print("{}{}", TableOf(reports), MissedAims(reports));
    // The table is already printed at this point, but hung plays keep their results out of the
    // stage tables.
    if (std::ranges::any_of(reports, &StageReport::HasHung)) return Fail("Some plays hung, and count as lost.");
    if (Result<> tuned = wishes->tuning == Tuning::None ? Result<>() : Tune(reports); !tuned) return tuned;
    return wishes->isSeekerAlone ? Result<>() : Draw(reports);
}

} // namespace
} // namespace simulator

int main(int argc, char** argv) {
    const std::vector<std::string_view> words(argv + 1, argv + argc);
    // Found anywhere among the words, --help wins over the rest and is answered without starting
    // the engine.
    if (std::ranges::count(words, "--help") > 0) {
        fmt::print("{}\n\nWhere other moves don't help, change the level:\n{}", simulator::kUsage,
                   simulator::AdviceOnFigures());
        return 0;
    }
    const engine::Result<> result = simulator::Run(words);
    if (!result) engine::Log(engine::LogLevel::Error, result.Reason());
    return result ? 0 : 1;
}
