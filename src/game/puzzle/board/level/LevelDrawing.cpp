/*
 * Turns a level drawn in text into a `Level`, and picks between that form and JSON when reading
 * from disk. The reader first goes through all lines and keeps rows, capitals and keywords. Only
 * then does it place the figures, finish them and read the keywords, so explanations may stand
 * above or below the drawing. Spawner, pillars and phases are derived at the end from the finished
 * board. The steps share one draft and the current line number, which goes into the message if one
 * fails.
 */
#include "game/puzzle/board/level/LevelDrawing.h"

#include "engine/core/Problem.h"
#include "engine/core/Text.h"
#include "engine/text/Decode.h"
#include "engine/text/Unicode.h"
#include "game/frame/Collections.h"
#include "game/puzzle/board/Flow.h"
#include "game/puzzle/board/level/LevelFile.h"
#include "game/puzzle/board/level/drawing/Legend.h"

namespace game {
namespace {

using namespace drawing;

constexpr int kWeight = 20;
// Skipped only in drawings beside the first; in the first one the dot is looked up like other
// letters.
constexpr char kNothingBeside = '.';

/// For a word that none of these signs or keywords has.
std::string HintFor(std::string_view word, const auto& signs, std::vector<std::string_view> others = {}) {
    for (const auto& sign : signs) others.push_back(sign.word);
    return DidYouMean(word, others);
}

Failure NoLetter(std::string_view letter) {
    return Fail("\"{}\" is no letter of a drawing: content/levels/README.md has them all.", letter);
}

/// Its views are into the text that it reads.
class Draughtsman {
public:
    Result<Level> Read(std::string_view text, int id) {
        for (const std::string_view line : Split(text, '\n')) {
            ++mLine;
            // What follows "//" is cut off first. Without one, `find` gives `npos` and the whole
            // line stays.
            if (const Result<> read = ReadLine(Trim(line.substr(0, line.find("//")))); !read) return read.Why();
        }
        // The order matters: capitals are checked against the placed figures, figures are finished
        // when all of them stand, and keywords come last because a goal without an amount takes
        // the number of drawn pieces.
        for (const auto step : {&Draughtsman::PlaceFigures, &Draughtsman::CheckCapitals, &Draughtsman::FinishFigures,
                                &Draughtsman::ReadKeywords}) {
            if (const Result<> done = (this->*step)(); !done) return done.Why();
        }
        mLevel.id = id;
        // Gives the center layer an entry for each cell even if little was drawn into it, since
        // range checks and `SetTile` go by its size.
        mLevel.tileLayers[TileLayer::Center].resize(mLevel.GetTotalCount());
        // Waits until all lines are read, so a "colors" line anywhere replaces these. Blue comes
        // first and gets the higher weight.
        if (mLevel.availableColors.empty()) (void)ReadColors("blue green red yellow");
        AddSpawnerAndPillars();
        AddPhases();
        // `mLevel` is a member, so without the move it would be copied. The reader is used up
        // afterwards: one object reads one text.
        return std::move(mLevel);
    }

    /// The one that was being read when `Read` failed.
    int Line() const { return mLine; }

private:
    struct Row {
        Words drawings;
        int line = 0;
    };
    struct KeywordLine {
        std::string_view word;
        std::string_view text;
        int line = 0;
    };

    Result<> ReadLine(std::string_view line) {
        if (line.empty()) return {};
        if (line.starts_with('=')) {
            // The height so far is the number of the next row, so this is the top of the part
            // below the line. A "=" after five rows stores 5.
            mPhaseTops.push_back(mLevel.height);
            return {};
        }
        const size_t colon = line.find(':');
        if (colon == line.npos) return ReadRow(WordsOf(line));
        const std::string_view word = line.substr(0, colon);
        const std::string_view text = line.substr(colon + 1);
        if (word == "colors") return ReadColors(text);
        // A single character before the colon explains a capital; longer words wait as keywords
        // until the figures are placed.
        if (word.size() == 1) return ReadCapital(word.front(), Trim(text));
        mKeywordLines.push_back({word, text, mLine});
        return {};
    }

    Result<> ReadColors(std::string_view text) {
        for (const std::string_view word : WordsOf(text)) {
            const std::optional<BlockColor> color = ColorNamed(word);
            if (!color) {
                const std::vector<std::string_view> known{"red", "orange", "yellow", "green", "blue", "purple"};
                return Fail("\"{}\" is no colour.{}", word, DidYouMean(word, known));
            }
            // Help after defeats goes to the colours that share the first weight.
            mLevel.availableProbs[*color] = mLevel.availableColors.empty() ? kWeight + 1 : kWeight;
            mLevel.availableColors.push_back(*color);
        }
        return {};
    }

    Result<> ReadCapital(char letter, std::string_view text) {
        if (letter < 'A' || letter > 'Z' || Legend::Get().FindLetter(letter) || mCapitals.contains(letter))
            return Fail("\"{}\" is no capital that is still free.", letter);
        // The piece's name ends at the first space or comma. "crate, 8 hits" gives "crate", and ",
        // 8 hits" is left for the settings.
        const std::string_view word = text.substr(0, text.find_first_of(" ,"));
        const Sign* sign = Legend::Get().FindWord(word);
        if (!sign) return Fail("\"{}\" is no piece.{}", word, HintFor(word, Legend::Get().signs));
        mCapitals[letter] = {
            .sign = sign, .letter = letter, .settings = Settings(text.substr(word.size())), .line = mLine};
        return {};
    }

    Result<> ReadRow(const Words& drawings) {
        // The words of a line are rows of separate drawings side by side. The first word of the
        // first row sets the width for all of them.
        if (mLevel.height++ == 0) mLevel.width = static_cast<int>(drawings.front().size());
        for (const std::string_view drawing : drawings) {
            // Such as the "…" that some editors make of three dots.
            const auto foreign = std::ranges::find_if(drawing, [](char letter) { return (letter & 0x80) != 0; });
            // Checked before the width, which counts bytes: "…" has three in UTF-8 and would pass
            // for three cells.
            if (foreign != drawing.end()) return NoLetter(FirstLetters({foreign, drawing.end()}, 1));
            if (std::ssize(drawing) != mLevel.width)
                return Fail("\"{}\" must be {} cells wide, like the first row.", drawing, mLevel.width);
        }
        mRows.push_back({drawings, mLine});
        return {};
    }

    /// 0 outside the drawing, and for a cell that a figure has claimed.
    char LetterAt(size_t drawing, Cell cell) const {
        const int index = mDraft.IndexOf(cell);
        // The board test comes first, because `cell.y` is then used as an index. A row may have
        // fewer drawings than others, which reads as nothing there.
        if (index < 0 || drawing >= mRows[cell.y].drawings.size() || mClaimed.contains({drawing, index})) return 0;
        return mRows[cell.y].drawings[drawing][cell.x];
    }

    // Goes through each drawing from top to bottom and left to right, so the first cell met of a
    // figure is the leftmost of its top row. `RectangleOf` relies on this.
    Result<> PlaceFigures() {
        for (int y = 0; y < mLevel.height; ++y) {
            for (size_t drawing = 0; drawing < mRows[y].drawings.size(); ++drawing) {
                for (int x = 0; x < mLevel.width; ++x) {
                    mLine = mRows[y].line;
                    if (const Result<> placed = PlaceFigure(drawing, {x, y}); !placed) return placed;
                }
            }
        }
        return {};
    }

    Result<> PlaceFigure(size_t drawing, Cell cell) {
        const char letter = LetterAt(drawing, cell);
        if (letter == 0 || (drawing > 0 && letter == kNothingBeside)) return {};
        Figure figure{.sign = Legend::Get().FindLetter(letter), .letter = letter, .line = mLine};
        // Each figure gets its own copy of the capital's settings, so that each can take them in
        // full. The copy also brings the line of the explanation, which later failures then name
        // instead of the row.
        if (const auto capital = mCapitals.find(letter); capital != mCapitals.end()) figure = capital->second;
        const Sign* sign = figure.sign;
        if (!sign && letter >= 'A' && letter <= 'Z')
            return Fail("\"{0}\" needs a line that explains it, like \"{0}: crate, 8 hits\".", letter);
        if (!sign) return NoLetter({&letter, 1});
        if (drawing > 0 && sign->layer == TileLayer::Center)
            return Fail("\"{}\" belongs into the first drawing, not beside it.", letter);
        if (drawing == 0 && sign->layer != TileLayer::Center)
            return Fail("\"{}\" belongs into a drawing beside the first.", letter);

        // Pieces of a fixed size take just that rectangle; the others take all cells of the letter
        // that touch.
        figure.cells = sign->size == kAsDrawn ? TouchingCells(drawing, cell) : RectangleOf(drawing, cell, sign->size);
        if (figure.cells.empty()) return Fail("a {} is drawn {} x {}.", sign->word, sign->size.x, sign->size.y);
        // Claimed cells read as 0 from here on, so the scan passes over them. With a piece 2 wide
        // and 1 high, four equal letters in a row become two figures.
        for (const Cell each : figure.cells) mClaimed.emplace(drawing, mDraft.IndexOf(each));
        if (!sign->record.empty()) {
            // Drawings beside the first aren't tied to one layer each, so two of them can put a
            // piece of the same layer on a cell.
            if (mLevel.GetTile(sign->layer, cell.x, cell.y))
                return Fail("\"{}\" lies on another of its layer.", letter);
            figure.tile = mDraft.Put(*sign, cell);
        }
        mDraft.figures.push_back(std::move(figure));
        return {};
    }

    Result<> CheckCapitals() {
        for (const auto& [letter, capital] : mCapitals) {
            mLine = capital.line;
            // An explained capital that appears in no figure is refused, rather than ignored.
            if (std::ranges::count(mDraft.figures, letter, &Figure::letter) == 0)
                return Fail("no \"{}\" is drawn.", letter);
        }
        return {};
    }

    /// Empty unless the first cell's letter fills it.
    std::vector<Cell> RectangleOf(size_t drawing, Cell first, Cell size) const {
        std::vector<Cell> cells;
        // Counts through the rectangle row by row: for 2 x 2, i = 0 to 3 gives the offsets (0,0),
        // (1,0), (0,1) and (1,1). A cell outside the board or already claimed reads as 0 and so
        // ends the attempt.
        for (int i = 0; i < size.x * size.y; ++i) {
            cells.push_back({first.x + i % size.x, first.y + i / size.x});
            if (LetterAt(drawing, cells.back()) != LetterAt(drawing, first)) return {};
        }
        return cells;
    }

    std::vector<Cell> TouchingCells(size_t drawing, Cell first) const {
        std::vector<Cell> cells{first};
        for (size_t i = 0; i < cells.size(); ++i) { // NOLINT(modernize-loop-convert): the list grows
            // A copy, not a reference: adding to the list below may move its cells in memory.
            const auto [x, y] = cells[i];
            // Only sides connect, not corners. The list doubles as the queue of the search, and
            // the test for duplicates lets it end.
            for (const Cell next : {Cell{x - 1, y}, Cell{x + 1, y}, Cell{x, y - 1}, Cell{x, y + 1}}) {
                if (LetterAt(drawing, next) == LetterAt(drawing, first)) AddIfNotContains(cells, next);
            }
        }
        // The search finds cells by their distance from the first one; sorting brings them into
        // reading order.
        std::ranges::sort(cells, {}, [this](Cell cell) { return mDraft.IndexOf(cell); });
        return cells;
    }

    Result<> FinishFigures() {
        for (Figure& figure : mDraft.figures) {
            mLine = figure.line;
            // Hits are taken only for a figure with a tile. Otherwise the setting stays behind for
            // `CheckAllTaken`.
            if (const std::optional<int> hits = figure.tile ? figure.settings.TakeNumber("hits") : std::nullopt) {
                if (*hits < 1) return Fail("a piece takes at least one hit.");
                // The shield counts the hits beyond the last one: "8 hits" gives 7, and "1 hits"
                // gives 0.
                figure.tile->shield = *hits - 1;
            }
            if (figure.sign->finish) {
                if (const Result<> finished = figure.sign->finish(mDraft, figure); !finished) return finished;
            }
            // Has to follow `finish`, which gets the figure with its settings and may take some of
            // them.
            if (const Result<> taken = figure.settings.CheckAllTaken(); !taken) return taken;
        }
        return {};
    }

    Result<> ReadKeywords() {
        for (const auto& [word, text, line] : mKeywordLines) {
            mLine = line;
            // Lines are handled in the order of the file. "goals" has no entry among the legend's
            // keywords and needs its own reader.
            if (const Result<> read = word == "goals" ? ReadGoals(text) : ReadKeyword(word, text); !read) return read;
        }
        return {};
    }

    Result<> ReadKeyword(std::string_view word, std::string_view text) {
        const std::vector<Keyword>& keywords = Legend::Get().keywords;
        const auto keyword = std::ranges::find(keywords, word, &Keyword::word);
        // "colors" and "goals" are handled in this class, so they are added to the suggestions by
        // hand.
        if (keyword == keywords.end())
            return Fail("\"{}:\" means nothing here.{}", word, HintFor(word, keywords, {"colors", "goals"}));
        Settings settings(text);
        const Result<> read = keyword->read(mDraft, settings);
        // Leftover settings are checked only after a successful read, so that the keyword's own
        // failure is the one reported.
        return read ? settings.CheckAllTaken() : read;
    }

    Result<> ReadGoals(std::string_view text) {
        for (const std::string_view goal : Split(text, ',')) {
            const Words words = WordsOf(goal);
            // Two words are an amount and a name, like "20 red"; one word is a name alone. If the
            // first of two is no number, the amount stays empty and the length test below refuses
            // the goal.
            const std::optional<int> amount = words.size() == 2 ? ParseNumber<int>(words[0]) : std::nullopt;
            // A goal without an amount wants as many as are drawn, which would be 0 here and is
            // refused with a message of its own.
            if (const Sign* sign = words.size() == 1 ? Legend::Get().FindWord(words.front()) : nullptr;
                sign && mDraft.counts[sign->word] == 0)
                return Fail("no {} is drawn. If they come later, say how many the goal wants.", sign->word);
            if (words.size() != (amount ? 2 : 1) || !AddGoal(words.back(), amount)) {
                std::string_view word = words.empty() ? "" : words.back();
                // Drops a plural's "s", so that the suggestion compares with the singular words of
                // the legend.
                if (word.ends_with('s')) word.remove_suffix(1);
                return Fail("\"{}\" is no goal like \"20 red\", \"crates\" or \"5000 points\".{}", Trim(goal),
                            HintFor(word, Legend::Get().signs));
            }
        }
        return {};
    }

    bool AddGoal(std::string_view word, std::optional<int> amount) {
        if (const Sign* sign = Legend::Get().FindWord(word)) {
            // The cast isn't checked at run time: a sign's `goalRecord` has to name a
            // `CollectBlockGoal` or a type derived from it.
            const auto goal = std::static_pointer_cast<CollectBlockGoal>(MakeLevelRecord(sign->goalRecord));
            goal->collect = sign->block;
            goal->amount = amount.value_or(mDraft.counts[sign->word]);
            mLevel.goals.push_back(goal);
        } else if (const std::optional<BlockColor> color = ColorNamed(word); color && amount) {
            CollectBlockGoal& goal = Draft::Add<CollectColorBlockGoal>(mLevel.goals);
            goal.collect = BlockOf(*color);
            goal.amount = *amount;
        } else if (word == "points" && amount) {
            Draft::Add<ReachScoreGoal>(mLevel.goals).score = *amount;
        } else {
            return false;
        }
        return true;
    }

    void AddSpawnerAndPillars() {
        // Splits the bottom row: its holes become pillars, its open cells the spawner's group.
        // This needs the center layer to be complete.
        for (int x = 0; x < mLevel.width; ++x) {
            const int cell = mLevel.GetCoord(x, mLevel.height - 1);
            if (mLevel.IsHole(cell)) mLevel.SetPillarTile(Draft::kBottomGroup, cell);
            else mLevel.SetTileSpawnerGroup(cell, Draft::kBottomGroup);
        }
        LevelSpawner& spawner = Draft::Add<ColorLevelSpawner>(mLevel.spawners);
        spawner.groupID = Draft::kBottomGroup;
        spawner.availableCount = BlocksToKeep(mLevel);
    }

    /// From the bottom up. The top row of each but the last is its trigger.
    void AddPhases() {
        // With 12 rows and a "=" after the fifth, the tops are 0 and 5. Step 1 gets rows 11 to 5,
        // anchor 8 and a trigger in row 5; step 2 gets rows 4 to 0 and anchor 2. Without a "=",
        // one normal phase spans the board.
        int bottom = mLevel.height - 1;
        for (int step = 1; !mPhaseTops.empty(); ++step, mPhaseTops.pop_back()) {
            const int top = mPhaseTops.back();
            if (mPhaseTops.size() == 1) {
                Draft::Add<NormalLevelPhase>(mLevel.phases);
            } else {
                Draft::Add<TriggerLevelPhase>(mLevel.phases).triggerGroup = step;
                for (int x = 0; x < mLevel.width; ++x) {
                    if (!mLevel.IsHole(x, top)) mLevel.SetTileTriggerGroup(mLevel.GetCoord(x, top), step);
                }
            }
            LevelPhase& phase = *mLevel.phases.back();
            phase.stepID = step;
            // Takes the current bottom and at once sets the next one to the row above this phase.
            phase.startPos = std::exchange(bottom, top - 1);
            phase.endPos = top;
            phase.anchorPos = (phase.startPos + phase.endPos) / 2;
        }
    }

    Draft mDraft;
    // Refers into `mDraft`, so it has to be declared after it.
    Level& mLevel = mDraft.level;
    int mLine = 0;
    std::vector<Row> mRows;
    // Starts with row 0, the top of the uppermost phase, and grows downwards. `AddPhases` empties
    // it from the back.
    std::vector<int> mPhaseTops{0};
    std::vector<KeywordLine> mKeywordLines;
    std::map<char, Figure> mCapitals;
    std::set<std::pair<size_t, int>> mClaimed; ///< By drawing and cell.
};

} // namespace

Result<Level> ReadLevelDrawing(std::string_view text, const Path& file) {
    // The reader keeps views into this string, so it has to live until the reading and the message
    // are done.
    const std::string drawing = DecodeText(std::string(text)).utf8;
    Draughtsman draughtsman;
    // The file's name without its extension is the level's id: "12" gives 12, and a name that is
    // no number gives 0.
    Result<Level> level = draughtsman.Read(drawing, ParseNumber<int>(file.stem().string()).value_or(0));
    if (!level) return Fail("{}:{}: {}", file.string(), draughtsman.Line(), level.Reason());
    // Validation looks at the whole level, so its message names the file but no line.
    if (const Result<> sound = ValidateLevel(*level); !sound) return Fail("{}: {}", file.string(), sound.Reason());
    return level;
}

Result<Level> ReadLevelFromDisk(const Path& file) {
    const Result<std::string> text = ReadFile(file);
    if (!text) return text.Why();
    // Only ".json" is read as JSON; a file with another extension counts as a drawing.
    return file.extension() == ".json" ? ReadLevel(*text, file.string()) : ReadLevelDrawing(*text, file);
}

int BlocksToKeep(const Level& level) {
    int blocks = 0;
    for (int cell = 0; cell < level.GetTotalCount(); ++cell) {
        // Each open cell counts once, and one in the bottom row also for the hidden rows. A board
        // 3 wide and 2 high without holes gives 3 + 3 * (1 + `kHiddenRows`). With a width of 0 the
        // loop doesn't run, so nothing is divided by 0.
        if (!level.IsHole(cell)) blocks += cell / level.width == level.height - 1 ? 1 + Flow::kHiddenRows : 1;
    }
    return blocks;
}

} // namespace game
