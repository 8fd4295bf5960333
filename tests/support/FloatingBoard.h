#pragma once

#include "engine/Engine.h"
#include "game/puzzle/board/BoardPhysics.h"
#include "game/puzzle/board/Flow.h"

#include <map>

namespace game {

/// Rows from the top, parted by white space: '.' open, '#' fixed, 'L' and 'R' slopes.
FlowGrid GridOf(std::string_view rows);
/// Those of flow-boards.txt, by name.
std::map<std::string, FlowGrid> MeasuredBoards();

/// What a player would see in the two seconds after each of many pops.
struct FlowFigures {
    int emptyCells = 0;            ///< Of those that can be reached, over all pops.
    float worstShareInPlace = 1;   ///< Of the blocks, within 0.1 cell of a cell's middle.
    int falseNeighbours = 0;       ///< Where a circle of 0.75 cells and the grid disagree, over all pops.
    float medianSecondsToRest = 0; ///< Until every block stays within 0.05 cell of its last place.
};

/// A full board of bare blocks in five colours, in a new physics world: the flow without a game around it.
class FloatingBoard final : public Component {
public:
    /// The middle of its top left cell is the world's origin.
    static FloatingBoard& Create(const FlowGrid& grid, uint64_t seed,
                                 const PhysicsSettings& settings = BoardPhysicsSettings());
    FloatingBoard(const FlowGrid& grid, uint64_t seed) : mFlow(grid, {}), mRandom(seed) {}

    Flow& GetFlow() { return mFlow; }
    /// The block or fixed piece at a cell's middle, or null.
    SceneObject* PieceAt(int cell);
    /// Of the blocks, hidden ones too, oldest first.
    std::vector<Vec2> Positions() const;
    int CountEmptyCells();

    /// Every other time the largest group, else any.
    void PopAGroup();
    FlowFigures Measure(int pops);

    void OnCreated() override;
    void FixedUpdate() override;

private:
    struct Block {
        Ref<SceneObject> object;
        int color = 0;
        std::vector<Vec2> path; ///< A place for each tick since the last pop.
    };

    SceneObject& AddPiece(Vec2 position, FlowCell shape);
    void AddBlock(Vec2 position);
    bool IsSeen(const Block& block) const;
    std::vector<Block*> NeighboursOf(const Block& block);
    std::vector<std::vector<Block*>> FindGroups();
    float WatchUntilRest();
    float ShareInPlace() const;
    int CountFalseNeighbours();

    Flow mFlow;
    Random mRandom;
    std::vector<Block> mBlocks;
    int mTicksSincePop = 0;
    std::vector<Collider*> mFound;
};

} // namespace game
