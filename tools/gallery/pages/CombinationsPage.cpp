/*
 * Offers a table of special blocks, alone or in pairs, as buttons over a live board. OnCreated
 * makes a button for each table entry, and a click leads to SetUp, which restarts the round and
 * lays the blocks on fixed cells. The first frame does the same with one pair, so the board
 * doesn't begin plain.
 */
#include "engine/core/Describe.h"
#include "engine/scene/Prefab.h"
#include "engine/ui/Button.h"
#include "engine/ui/Grid.h"
#include "gallery/pages/LiveBoard.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/tables/lookups/BlockTables.h"

namespace gallery {

using namespace game;

namespace {

/// Rows of the block table.
enum Special { None = 0, Row = 201, Column = 202, Bomb = 203, Missile = 206, Rainbow = 301 };
using Pair = std::array<Special, 2>;

// clang-format off
constexpr Pair kPairs[] = {
    {Missile},      {Row},           {Column},           {Bomb},             {Rainbow},
    {Row, Column},  {Row, Bomb},     {Bomb, Bomb},       {Missile, Row},     {Missile, Bomb},
    {Rainbow, Row}, {Rainbow, Bomb}, {Rainbow, Rainbow}, {Rainbow, Missile}, {Missile, Missile},
};
// clang-format on

} // namespace

/// A button for each special block and each combination, which lays it in the middle of a fresh board.
class CombinationsPage final : public LiveBoard {
    COMPONENT(CombinationsPage, LiveBoard);

private:
    void OnCreated() override {
        for (const Pair pair : kPairs) AddButton(pair);
        mButtons->Reposition();
    }

    void OnFirstFrame() override { SetUp({Row, Bomb}); }

    void AddButton(Pair pair) {
        auto& button = *Instantiate<Button>("gallery/combinations/pair", &mButtons->Object());
        SceneObject& icons = *button.Object().FindChild("icons", Depth::Descendants);
        for (const Special special : pair) {
            // An entry with one block, such as {Missile}, has None in second place. Where no row
            // is found, no icon is added.
            const RowRef<BlockData> block = BlockTables::GetBlockData(special);
            if (block) Instantiate<Picture>("gallery/combinations/icon", &icons)->SetSprite(block->icon);
        }
        icons.Get<Grid>().Reposition();
        // The unary plus turns the enum into its number, so row and bomb give the name "201+203".
        button.Object().SetName(fmt::format("{}+{}", +pair[0], +pair[1]));
        // Holds its own copy of the pair, as the parameter is gone when the click comes.
        button.onClick.Add(*this, [this, pair] { SetUp(pair); });
    }

    void SetUp(Pair pair) {
        if (!CurrentRound()) return;
        CurrentRound()->Restart();
        // The two cells lie side by side, so that the blocks can be combined in one move.
        Lay(pair[0], {4, 3});
        Lay(pair[1], {5, 3});
    }

    void Lay(Special special, Cell cell) const {
        // For a single block the second cell keeps the tile that the restart put there.
        if (special == None) return;
        PuzzleTileGrid& grid = CurrentRound()->Board().Grid();
        // Clears the cell first, without show or score, so that the new block doesn't share it
        // with the old tile.
        if (Tile* former = grid.GetTopLayerTile(cell)) former->Destroy(Exit::Quiet, Scoring::Unscored);
        grid.CreateTileFromIndex(cell, special, 0, Fx::Shown);
    }

    Link<Grid> mButtons;
};

DESCRIBE(CombinationsPage) {
    FIELD(mButtons);
}

} // namespace gallery
