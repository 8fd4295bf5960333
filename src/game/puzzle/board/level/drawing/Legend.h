#pragma once

// The register of all that a level's drawing can say. Each group of kinds adds its lines in a file beside this one.

#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/level/drawing/Settings.h"

namespace game::drawing {

struct Draft;
struct Figure;

/// A piece of this size is as large as its touching letters.
constexpr Cell kAsDrawn{0, 0};

/// One way to draw a piece.
struct Sign {
    /// What goals and capitals call it, also with an "s". The first sign with that word is the base of its family.
    std::string_view word;
    char letter = 0; ///< 0 for a piece that needs a capital of its own.
    int block = 0;
    std::string_view record = "ObstacleTile"; ///< Empty for a sign that leaves everything to `finish`.
    TileLayer layer = TileLayer::Center;      ///< Only the centre stands in the first drawing, all else beside it.
    Cell size{1, 1};
    /// Reads its settings and adds what else it needs, once all pieces stand. "8 hits" has been read.
    Result<> (*finish)(Draft&, Figure&) = nullptr;
    std::string_view plural; ///< Where an "s" won't do.
    std::string_view goalRecord = "CollectObstacleBlockGoal";
};

/// A line such as "drops: 4 *". It is read after all pieces are finished.
struct Keyword {
    std::string_view word;
    Result<> (*read)(Draft&, Settings&) = nullptr;
};

struct Legend {
    std::vector<Sign> signs;
    std::vector<Keyword> keywords;

    static const Legend& Get();
    const Sign* FindLetter(char letter) const;
    const Sign* FindWord(std::string_view word) const;

private:
    void AddBasics();
    void AddObstacles();
    void AddRails();
    void AddBosses();
};

/// One piece as it is drawn.
struct Figure {
    const Sign* sign = nullptr;
    char letter = 0;
    std::vector<Cell> cells;         ///< Row by row.
    std::shared_ptr<LevelTile> tile; ///< In the first of them; null if the sign has no record.
    Settings settings;
    int line = 0;
};

/// The level so far.
struct Draft {
    /// New blocks come in by this spawner group; other spawners may number theirs from 2.
    static constexpr int kBottomGroup = 1;

    Level level{.tileLayers = {{TileLayer::Center, {}}}};
    std::vector<Figure> figures;
    std::map<std::string_view, int> counts; ///< Of the pieces, by their sign's word.

    int IndexOf(Cell cell) const { return level.GetCoord(cell.x, cell.y); }
    /// Makes the sign's record, and stands it in the cell.
    std::shared_ptr<LevelTile> Put(const Sign& sign, Cell cell);
    /// The number of the cell that a word names: "6,2", or a capital that is drawn.
    Result<int> CellNamed(std::string_view word) const;

    template <class T, class Base> static T& Add(std::vector<std::shared_ptr<Base>>& records) {
        return static_cast<T&>(*records.emplace_back(std::make_shared<T>()));
    }
};

std::optional<BlockColor> ColorNamed(std::string_view word);
int BlockOf(BlockColor color);
/// The block that a word names: a colour, a sign's word, or its letter.
std::optional<int> BlockNamed(std::string_view word);

} // namespace game::drawing
