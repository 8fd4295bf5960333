#pragma once

#include "engine/core/Color.h"
#include "engine/render/SpriteRenderer.h"
#include "game/puzzle/board/tiles/Tile.h"

namespace game {

/// The plain block: a cushion with a felt patch. In a large group the patch shows what the group would become.
class ColorBlock final : public Tile {
    COMPONENT(ColorBlock, Tile);

public:
    BlockColor GetColor() const { return TileData().color; }
    /// Its next explosion also hits what lies beside it, as if it had been matched.
    void SetExecuteMatchExplode() { mExecuteMatchExplode = true; }
    /// A spawner calls this for a block that it has just made.
    void OnFalling();

    /// The match row that its patch shows, or null.
    const RowRef<BlockMatchData>& Hint() const { return mHint; }

    void OnEnableCollectEvent(int eventId, std::string_view spriteName);
    void OnDisableCollectEvent();
    bool IsValidCollectEvent() const { return mCollectEventId > 0; }

    void Create(PuzzleBoard& board, const TileBirth& birth) override;
    using Tile::Explode;
    TileList Explode(Cause cause) override;
    void ExplodeOverlapTiles(TileList& reached) override;
    void ExplodeLocked() override;
    void OnSuggestSimbol(const RowRef<BlockMatchData>& matchData) override;
    void PlaySpawn(Fx fx) override;
    void SetPopDelay(float seconds) override { mPopDelay = seconds; }
    void ShowExplosionFx() override;

private:
    void DoDestroy(Exit exit, Scoring scoring) override;
    void BeforeDraw() override;
    void ShowPatch();
    void OnCompletedCollectEvent();

    Link<SpriteRenderer> mPatch;
    Link<SpriteRenderer> mEventSprite;
    Link<SceneObject> mSuggestEffect;
    Asset<Sprite> mOpenPatch;
    Asset<Sprite> mSqueezedPatch;
    Asset<Sprite> mPopSprite; ///< The whole block, as it is seen while it pops.
    Color mCrumbs;

    RowRef<BlockMatchData> mHint;
    RowRef<BlockMatchData> mShownHint;
    Asset<Sprite> mHintPatch; ///< That of `mShownHint`.
    bool mSpecialSuggest = false;
    bool mExecuteMatchExplode = false;
    int mCollectEventId = 0;
    float mPopDelay = 0;
};

/// The tile as a colour block; null for any other piece.
inline ColorBlock* AsColorBlock(Tile* tile) {
    return tile && typeid(*tile) == typeid(ColorBlock) ? static_cast<ColorBlock*>(tile) : nullptr;
}

} // namespace game
