#pragma once

#include "engine/core/Asset.h"
#include "engine/scene/Component.h"
#include "game/frame/Game.h"

namespace engine {
class Animator;
class Label;
class Prefab;
class TexturePicture;
} // namespace engine

namespace game {

class BossBlock;
class PuzzleBoard;
struct Level;
class UICustomLabel;

/// A boss as his entrance tells of him.
struct BossOnStage {
    int blockID = 0;
    int hits = 0;         ///< That beat him; 0 if none do.
    Ref<BossBlock> piece; ///< Into whose cells he hops.
};

/// The bosses of all phases, from left to right.
std::vector<BossOnStage> BossesOn(const PuzzleBoard& board);
/// The entrances of this level's bosses, which stay loaded for as long as the answer is kept.
std::vector<Asset<Prefab>> LoadEntrances(const Level& level);

/// A boss drops onto the roof, large, with his name and a word on how to deal with him. At last he hops into his cells.
/// Each has a template of his own: `UIUtils::GetAlramBossCharacter`.
class UIBossEntrance : public Component {
    COMPONENT(UIBossEntrance, Component);

public:
    void Show(const BossOnStage& boss);
    void HopIntoCells();

private:
    void Land();
    void Arrive();
    void OnDeactivated() override { Arrive(); }

    Link<Animator> mMotion;
    Link<SceneObject> mFigure; ///< Its origin is that of the piece.
    Link<TexturePicture> mPicture;
    Link<TexturePicture> mShadow;
    Link<UICustomLabel> mName;
    Link<SceneObject> mBadge;
    Link<Label> mHits;
    float mGrowth = 1; ///< How much larger than the piece he is drawn.
    int mVoice = 0;    ///< Sound.

    Ref<BossBlock> mPiece;
};

} // namespace game
