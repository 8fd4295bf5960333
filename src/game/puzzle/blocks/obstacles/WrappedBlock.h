#pragma once

#include "game/puzzle/board/tiles/ObstacleBlock.h"

namespace game {

class WrappedProjectile;

/// The parcel. However it is destroyed, it releases its row's `cloneBlockCount` pieces of the kind `cloneBlockID`.
class WrappedBlock : public ObstacleBlock {
    COMPONENT(WrappedBlock, ObstacleBlock);

public:
    void Create(PuzzleBoard& board, const TileBirth& birth) override;

protected:
    /// Floating clones take the places of colour blocks; firm ones stand around the parcel's own place.
    virtual void GenerateWrapTiles();

    bool ClonesFloat() const { return mCloneData->moveCheck == 1; }
    /// Turns up to so many colour blocks into clones, and answers for how many it has found none.
    int TurnBlocks(int count);
    /// Brings clones that take no block's place: floating ones with the refill, firm ones around itself.
    void AddClones(int count);

private:
    void DoDestroy(Exit exit, Scoring scoring) override;
    /// Null if its row has no `attackFX`: then the clones appear at once.
    WrappedProjectile* CreateProjectile();

    Link<SpriteRenderer> mContents; ///< Shows the icon of the clones.
    RowRef<BlockData> mCloneData;
};

} // namespace game
