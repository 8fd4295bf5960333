#include "game/puzzle/board/level/LevelDrawing.h"

#include "engine/core/Text.h"
#include "game/puzzle/board/level/LevelFile.h"

namespace game {
namespace {

/// The block of a colour is this plus the colour's number.
constexpr int kBlueBlock = 101;
/// No row of the block table: it only keeps the cell from being a hole.
constexpr int kRandomBlock = 110;
constexpr std::string_view kColorLetters = "bgopry";
constexpr int kHiddenRows = 2;
constexpr int kWeight = 20;
constexpr int kOnlyGroup = 1;

struct Piece {
    char letter;
    std::string_view record;
    int block;
    TileLayer layer = TileLayer::Center;
    /// What a goal calls its family. The first piece with that word is the family's base.
    std::string_view goal;
};

constexpr std::array kPieces{
    Piece{'#', "HoleTile", 0},
    Piece{'L', "HoleTile", 0},
    Piece{'R', "HoleTile", 0},
    Piece{'-', "SpecialTile", 201},
    Piece{'!', "SpecialTile", 202},
    Piece{'*', "SpecialTile", 203},
    Piece{'^', "SpecialTile", 206},
    Piece{'@', "RainbowTile", 301},
    Piece{'1', "ObstacleTile", 401, TileLayer::Center, "crates"},
    Piece{'2', "ObstacleTile", 402, TileLayer::Center, "crates"},
    Piece{'3', "ObstacleTile", 403, TileLayer::Center, "crates"},
    Piece{'c', "ObstacleTile", 411, TileLayer::Lower, "carpets"},
};

std::vector<std::string_view> Words(std::string_view text) {
    std::vector<std::string_view> words = Split(Trim(text), ' ');
    std::erase(words, "");
    return words;
}

std::optional<BlockColor> ColorNamed(std::string_view word) {
    for (size_t i = 0; i < kColorLetters.size(); ++i) {
        if (EqualIgnoringCase(word, EnumName(static_cast<BlockColor>(i)))) return static_cast<BlockColor>(i);
    }
    return std::nullopt;
}

int BlockOf(BlockColor color) {
    return color == BlockColor::Random ? kRandomBlock : kBlueBlock + static_cast<int>(color);
}

/// 0 unless the word is the letter of one.
int SpecialBlockOf(std::string_view word) {
    const auto piece = std::ranges::find(kPieces, word.front(), &Piece::letter);
    const bool isSpecial = piece != kPieces.end() && (piece->record == "SpecialTile" || piece->record == "RainbowTile");
    return isSpecial && word.size() == 1 ? piece->block : 0;
}

class Draughtsman {
public:
    Result<> ReadLine(std::string_view line) {
        if (line.starts_with("colors:")) return ReadColors(line.substr(line.find(':') + 1));
        if (line.starts_with("goals:")) return ReadGoals(line.substr(line.find(':') + 1));
        if (line.starts_with("drops:")) return ReadDrops(line.substr(line.find(':') + 1));
        if (!line.starts_with('=')) return ReadRow(Words(line));
        mPhaseTops.push_back(mLevel.height);
        return {};
    }

    Level Finish(int id) {
        mLevel.id = id;
        for (auto& [layer, tiles] : mLevel.tileLayers) tiles.resize(mLevel.GetTotalCount());
        if (mLevel.availableColors.empty()) (void)ReadColors("blue green red yellow");
        for (const auto& [goal, word] : mGoalsForAll) goal->amount = mDrawn[word];
        AddSpawnerAndPillars();
        AddPhases();
        return std::move(mLevel);
    }

private:
    Result<> ReadColors(std::string_view text) {
        for (const std::string_view word : Words(text)) {
            const std::optional<BlockColor> color = ColorNamed(word);
            if (!color) return Fail("\"{}\" is no colour.", word);
            // Help after defeats goes to the colours that share the first weight.
            mLevel.availableProbs[*color] = mLevel.availableColors.empty() ? kWeight + 1 : kWeight;
            mLevel.availableColors.push_back(*color);
        }
        return {};
    }

    Result<> ReadGoals(std::string_view text) {
        for (const std::string_view goal : Split(text, ',')) {
            const std::vector<std::string_view> words = Words(goal);
            const std::optional<int> amount = words.size() == 2 ? ParseNumber<int>(words[0]) : std::nullopt;
            if (words.size() != (amount ? 2 : 1) || !AddGoal(words.back(), amount))
                return Fail("\"{}\" is no goal like \"20 red\", \"crates\" or \"5000 points\".", Trim(goal));
        }
        return {};
    }

    bool AddGoal(std::string_view word, std::optional<int> amount) {
        const auto piece = std::ranges::find(kPieces, word, &Piece::goal);
        if (piece != kPieces.end()) {
            CollectBlockGoal& goal = Add<CollectObstacleBlockGoal>(mLevel.goals);
            goal.collect = piece->block;
            if (amount) goal.amount = *amount;
            else mGoalsForAll.emplace_back(&goal, piece->goal);
        } else if (const std::optional<BlockColor> color = ColorNamed(word); color && amount) {
            CollectBlockGoal& goal = Add<CollectColorBlockGoal>(mLevel.goals);
            goal.collect = BlockOf(*color);
            goal.amount = *amount;
        } else if (word == "points" && amount) {
            Add<ReachScoreGoal>(mLevel.goals).score = *amount;
        } else {
            return false;
        }
        return true;
    }

    Result<> ReadDrops(std::string_view text) {
        for (const std::string_view drop : Split(text, ',')) {
            const std::vector<std::string_view> words = Words(drop);
            const std::optional<int> amount = words.size() == 2 ? ParseNumber<int>(words[0]) : std::nullopt;
            const int block = amount ? SpecialBlockOf(words[1]) : 0;
            if (block == 0) return Fail("\"{}\" is no number of special blocks like \"4 *\".", Trim(drop));
            auto& spawner = Add<AssignmentLevelSpawner>(mLevel.spawners);
            spawner.groupID = kOnlyGroup;
            spawner.priority = 0; // Before the colour blocks have filled the gaps.
            spawner.availableCount = 0;
            spawner.blockID = block;
            spawner.maxSpawnCount = *amount;
            spawner.activityLimitCount = 1;
        }
        return {};
    }

    /// The pieces and, beside them, what lies on the floor.
    Result<> ReadRow(const std::vector<std::string_view>& drawings) {
        if (mLevel.height++ == 0) mLevel.width = static_cast<int>(drawings.front().size());
        for (size_t i = 0; i < drawings.size(); ++i) {
            if (std::ssize(drawings[i]) != mLevel.width)
                return Fail("\"{}\" must be {} cells wide, like the first row.", drawings[i], mLevel.width);
            for (int x = 0; x < mLevel.width; ++x) {
                if (i > 0 && drawings[i][x] == '.') continue;
                if (!Draw(drawings[i][x], x, i > 0)) return Fail("\"{}\" means nothing here.", drawings[i][x]);
            }
        }
        return {};
    }

    bool Draw(char letter, int x, bool isOnFloor) {
        if (const auto piece = std::ranges::find(kPieces, letter, &Piece::letter); piece != kPieces.end()) {
            if (isOnFloor == (piece->layer == TileLayer::Center)) return false;
            Put(std::static_pointer_cast<LevelTile>(MakeLevelRecord(piece->record)), piece->block, piece->layer, x);
            ++mDrawn[piece->goal];
            if (letter == 'L') mLevel.SetSlopeTile(CellInRow(x), BlockAnchor::Left);
            if (letter == 'R') mLevel.SetSlopeTile(CellInRow(x), BlockAnchor::Right);
            return true;
        }
        const size_t color = kColorLetters.find(letter);
        if (isOnFloor || (color == kColorLetters.npos && letter != '.')) return !isOnFloor && letter == '_';
        const auto tile = std::make_shared<ColorTile>();
        tile->color = letter == '.' ? BlockColor::Random : static_cast<BlockColor>(color);
        Put(tile, BlockOf(tile->color), TileLayer::Center, x);
        return true;
    }

    int CellInRow(int x) const { return mLevel.GetCoord(x, mLevel.height - 1); }

    void Put(const std::shared_ptr<LevelTile>& tile, int block, TileLayer layer, int x) {
        tile->x = x;
        tile->y = mLevel.height - 1;
        tile->index = block;
        LevelLayer& tiles = mLevel.tileLayers[layer];
        tiles.resize(mLevel.GetTotalCount());
        tiles[CellInRow(x)] = tile;
    }

    void AddSpawnerAndPillars() {
        for (int x = 0; x < mLevel.width; ++x) {
            if (mLevel.IsHole(CellInRow(x))) mLevel.SetPillarTile(kOnlyGroup, CellInRow(x));
            else mLevel.SetTileSpawnerGroup(CellInRow(x), kOnlyGroup);
        }
        LevelSpawner& spawner = Add<ColorLevelSpawner>(mLevel.spawners);
        spawner.groupID = kOnlyGroup;
        spawner.availableCount = BlocksToKeep(mLevel);
    }

    /// From the bottom up. The top row of each but the last is its trigger.
    void AddPhases() {
        int bottom = mLevel.height - 1;
        for (int step = 1; !mPhaseTops.empty(); ++step, mPhaseTops.pop_back()) {
            const int top = mPhaseTops.back();
            if (mPhaseTops.size() == 1) {
                Add<NormalLevelPhase>(mLevel.phases);
            } else {
                Add<TriggerLevelPhase>(mLevel.phases).triggerGroup = step;
                for (int x = 0; x < mLevel.width; ++x) {
                    if (!mLevel.IsHole(x, top)) mLevel.SetTileTriggerGroup(mLevel.GetCoord(x, top), step);
                }
            }
            LevelPhase& phase = *mLevel.phases.back();
            phase.stepID = step;
            phase.startPos = std::exchange(bottom, top - 1);
            phase.endPos = top;
            phase.anchorPos = (phase.startPos + phase.endPos) / 2;
        }
    }

    template <class T, class Base> static T& Add(std::vector<std::shared_ptr<Base>>& records) {
        return static_cast<T&>(*records.emplace_back(std::make_shared<T>()));
    }

    Level mLevel{.tileLayers = {{TileLayer::Center, {}}}};
    std::vector<int> mPhaseTops{0};
    std::map<std::string_view, int> mDrawn; ///< By `Piece::goal`.
    std::vector<std::pair<CollectBlockGoal*, std::string_view>> mGoalsForAll;
};

} // namespace

Result<Level> ReadLevelDrawing(std::string_view text, const Path& file) {
    Draughtsman draughtsman;
    int number = 0;
    for (std::string_view line : Split(text, '\n')) {
        ++number;
        line = Trim(line.substr(0, line.find("//")));
        if (line.empty()) continue;
        if (const Result<> read = draughtsman.ReadLine(line); !read)
            return Fail("{}:{}: {}", file.string(), number, read.Reason());
    }
    Level level = draughtsman.Finish(ParseNumber<int>(file.stem().string()).value_or(0));
    if (const Result<> sound = ValidateLevel(level); !sound) return Fail("{}: {}", file.string(), sound.Reason());
    return level;
}

Result<Level> ReadLevelFromDisk(const Path& file) {
    const Result<std::string> text = ReadFile(file);
    if (!text) return text.Why();
    return file.extension() == ".json" ? ReadLevel(*text, file.string()) : ReadLevelDrawing(*text, file);
}

int BlocksToKeep(const Level& level) {
    int blocks = 0;
    for (int cell = 0; cell < level.GetTotalCount(); ++cell) {
        if (!level.IsHole(cell)) blocks += cell / level.width == level.height - 1 ? 1 + kHiddenRows : 1;
    }
    return blocks;
}

} // namespace game
