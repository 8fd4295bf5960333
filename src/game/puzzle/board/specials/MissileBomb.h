#pragma once

#include "game/puzzle/board/specials/SpecialBlock.h"

namespace game {

class GuidedMovement;

/// Flies to the one piece whose loss helps the player most, and blows it up.
class MissileBomb final : public SpecialBlock {
    COMPONENT(MissileBomb, SpecialBlock);

public:
    void Create(PuzzleBoard& board, const TileBirth& birth) override;
    using SpecialBlock::Explode;
    Routine Explode(Cause cause, TileList* reached) override;
    TileList Foresee() const override;
    void ExplodeLocked() override;
    void ExplodeUnlocked() override;
    void PlayExplosion() override;
    void ShowExplosionFx() override;

private:
    void AddBlast(TileList& reached) override;
    Ref<Tile> FindTargetBlock() const;
    void TakeOff(Tile& target);
    void ResetPose();

    Link<GuidedMovement> mFlight;
    Ref<Tile> mGuidedExplodeBlock;
};

} // namespace game
