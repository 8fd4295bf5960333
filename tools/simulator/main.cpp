#include "app/Folders.h"
#include "app/StartContent.h"
#include "engine/Engine.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/StageRows.h"
#include "script/Player.h"
#include "simulator/Balance.h"
#include "simulator/Crowd.h"
#include "simulator/StageSheet.h"

namespace simulator {
namespace {

using namespace app;

constexpr std::string_view kUsage = R"(./test levels [PLAYS] [--stages 6,7,13] [--seed N] [--tune]

Three bots play each stage: the goal-seeker so many times (20), and far past the limit; one that takes the largest
group and one that takes any, a quarter as often. 100 plays are good for +-10 points, 400 for +-5.
--tune writes the suggested moves and star scores into content/tables/stage_normal.csv, and reports on those.
Check them with another --seed.)";

constexpr int kFarPastTheLimit = 120;

struct Wishes {
    int plays = 20;
    uint64_t seed = 1;
    bool tunes = false;
    std::vector<int> stages;
};

Result<Wishes> ReadWishes(std::span<const std::string_view> words) {
    Wishes wishes;
    for (size_t i = 0; i < words.size(); ++i) {
        const std::string_view value = i + 1 < words.size() ? words[i + 1] : "";
        if (words[i] == "--tune") {
            wishes.tunes = true;
        } else if (words[i] == "--seed" && ParseNumber<uint64_t>(value)) {
            wishes.seed = *ParseNumber<uint64_t>(words[++i]);
        } else if (words[i] == "--stages" && !value.empty()) {
            for (const std::string_view number : Split(words[++i], ',')) {
                wishes.stages.push_back(kFirstNormalStage - 1 + ParseNumber<int16_t>(number).value_or(0));
                if (!RoundPlan::ForStage(StageModeType::Normal, wishes.stages.back()).stage)
                    return Fail("There is no stage {}.", number);
            }
        } else if (ParseNumber<int>(words[i]).value_or(0) > 0) {
            wishes.plays = *ParseNumber<int>(words[i]);
        } else {
            return Failure{std::string(kUsage)};
        }
    }
    if (wishes.stages.empty()) {
        for (const auto& stage : GameTableManager::Rows<NormalStageTable>()) wishes.stages.push_back(stage->index);
    }
    return wishes;
}

struct StageReport {
    int stage = 0;
    int limit = kFarPastTheLimit;
    Balance suggested;
    std::map<Bot, Plays> plays;

    int Number() const { return stage - kFirstNormalStage + 1; }
    float PercentWon(Bot bot) const { return 100 * plays.at(bot).ShareWonWithin(limit); }
    bool HasHung() const {
        return std::ranges::any_of(
            plays, [](const auto& each) { return std::ranges::any_of(each.second.all, &Play::hasHung); });
    }
};

Result<> LetPlay(Bot bot, int count, uint64_t seed, std::span<StageReport> reports) {
    std::vector<Order> orders;
    for (const StageReport& report : reports) {
        for (int i = 0; i < count; ++i) orders.push_back({report.stage, report.limit, bot, seed * 1'000'000 + i});
    }
    const Result<std::vector<Play>> plays = PlayAll(orders);
    if (!plays) return plays.Why();
    for (size_t i = 0; i < orders.size(); ++i) reports[i / count].plays[bot].all.push_back((*plays)[i]);
    return {};
}

void Print(std::span<const StageReport> reports) {
    fmt::print("              % won by             the goal-seeker's                                       fewest   "
               "suggested\n"
               "stage  moves  seeker largest any   moves left  5%  50%  90%  blocks/move  specials  stuck  choices  "
               "moves  stars\n");
    for (const StageReport& report : reports) {
        const Plays& seeker = report.plays.at(Bot::GoalSeeker);
        fmt::print("{:5} {:6} {:7.0f} {:7.0f} {:3.0f} {:12.1f} {:3} {:4} {:4} {:12.1f} {:9.1f} {:6.2f} {:8} {:6}  {}\n",
                   report.Number(), report.limit, report.PercentWon(Bot::GoalSeeker),
                   report.PercentWon(Bot::LargestGroup), report.PercentWon(Bot::AnyGroup),
                   seeker.MovesLeft(report.limit), seeker.MovesToWin(0.05f), seeker.MovesToWin(0.5f),
                   seeker.MovesToWin(0.9f), seeker.Mean(&Play::blocksPopped) / seeker.Mean(&Play::moves),
                   seeker.Mean(&Play::specialsTapped), seeker.Mean(&Play::recolorings),
                   std::ranges::min(seeker.all, {}, &Play::firstChoices).firstChoices, report.suggested.moves,
                   fmt::join(report.suggested.starScores, " "));
    }
}

Result<> Tune(std::span<const StageReport> reports) {
    std::map<int, Balance> balances;
    for (const StageReport& report : reports) balances[report.stage] = report.suggested;
    const Path file = ProjectFolder() / "content/tables/stage_normal.csv";
    Result<std::string> table = ReadFile(file);
    if (table) table = WithBalances(*table, balances);
    if (Result<> written = table ? WriteFile(file, *table) : table.Why(); !written) return written;
    StartContent::Instance()->Reload();
    return {};
}

Result<> Draw(std::span<const StageReport> reports) {
    std::map<int, std::string> captions;
    for (const StageReport& report : reports) {
        const Plays& seeker = report.plays.at(Bot::GoalSeeker);
        captions[report.stage] =
            fmt::format("won {:.0f} / {:.0f} / {:.0f} %\n{:.1f} left, {:.2f} stuck", report.PercentWon(Bot::GoalSeeker),
                        report.PercentWon(Bot::LargestGroup), report.PercentWon(Bot::AnyGroup),
                        seeker.MovesLeft(report.limit), seeker.Mean(&Play::recolorings));
    }
    const Path file = ProjectFolder() / "build/levels.png";
    fmt::print("All stages on one picture: {}\n", file.string());
    return player::Save(DrawStageSheet(captions), file);
}

Result<> Run(std::span<const std::string_view> words) {
    const Engine engine({.screenWidth = 540, .screenHeight = 960, .contentFolders = ContentFolders()});
    StartContent::Instance()->Start();
    const Result<Wishes> wishes = ReadWishes(words);
    if (!wishes) return wishes.Why();

    std::vector<StageReport> reports;
    for (const int stage : wishes->stages) reports.push_back({stage});
    if (Result<> played = LetPlay(Bot::GoalSeeker, wishes->plays, wishes->seed, reports); !played) return played;
    for (StageReport& report : reports) {
        report.suggested = SuggestBalance(report.Number(), report.plays[Bot::GoalSeeker]);
        report.limit = wishes->tunes ? report.suggested.moves
                                     : RoundPlan::ForStage(StageModeType::Normal, report.stage).stage->limitValue;
    }
    for (const Bot bot : {Bot::LargestGroup, Bot::AnyGroup}) {
        if (Result<> played = LetPlay(bot, (wishes->plays + 3) / 4, wishes->seed, reports); !played) return played;
    }

    Print(reports);
    if (std::ranges::any_of(reports, &StageReport::HasHung)) return Fail("Some plays hung, and count as lost.");
    if (Result<> tuned = wishes->tunes ? Tune(reports) : Result<>(); !tuned) return tuned;
    return Draw(reports);
}

} // namespace
} // namespace simulator

int main(int argc, char** argv) {
    const engine::Result<> result = simulator::Run(std::vector<std::string_view>(argv + 1, argv + argc));
    if (!result) engine::Log(engine::LogLevel::Error, result.Reason());
    return result ? 0 : 1;
}
