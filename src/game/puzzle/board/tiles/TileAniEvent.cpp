#include "engine/core/Describe.h"
#include "game/assets/EffectManager.h"
#include "game/assets/SoundManager.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/tiles/Tile.h"
#include "game/puzzle/board/view/PuzzleCamera.h"

namespace game {

/// What a piece's animations may call, as long as the stage runs and the piece lies in the phase that is played.
class TileAniEvent final : public Component {
    COMPONENT(TileAniEvent, Component);

    void CreateEffect(int index) {
        SceneObject* effect = IsHeard() ? EffectManager::Instance()->GetPoolOrInstanceObject(index, nullptr) : nullptr;
        if (effect) effect->SetWorldPosition(Object().WorldPosition());
    }
    void PlaySound(int index) {
        if (IsHeard()) SoundManager::PlaySound(index);
    }
    void OnCameraShakeEvent(int index) {
        if (IsHeard()) PuzzleCamera::DOCameraShake(index);
    }

    bool IsHeard() const {
        const Tile* tile = Object().FindAbove<Tile>(Inactive::Include);
        if (!tile || tile->IsDestroyed()) return !mCheckPhaseNum;
        return !tile->Board().IsStageEnd() && (!mCheckPhaseNum || tile->IsInCurrentPhase());
    }

    bool mCheckPhaseNum = true;
};

DESCRIBE(TileAniEvent) {
    FIELD(mCheckPhaseNum);
    OPERATION(CreateEffect);
    OPERATION(PlaySound);
    OPERATION(OnCameraShakeEvent);
}

} // namespace game
