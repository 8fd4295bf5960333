#pragma once

#include "engine/motion/Timers.h"
#include "engine/motion/Tween.h"
#include "engine/render/Camera.h"
#include "game/puzzle/board/BoardTypes.h"

namespace engine {
class Collider;
class SpriteRenderer;
} // namespace engine

namespace game {

enum class BlockSubType;

/// Shows the board. Its parent, the rig, moves from phase to phase; the camera shakes inside it, in UI units.
/// Without a camera the static operations do nothing.
class PuzzleCamera final : public Camera {
    COMPONENT(PuzzleCamera, Camera);

public:
    using Callback = std::function<void()>;

    static PuzzleCamera* Instance();
    static bool SetActiveCamera(bool active);
    static void OnStageStart() { SetActiveCamera(true); }
    static void OnExitScene();
    static void OnLoadedLevel(PuzzleBoard& board);
    /// Stops every pan and shake; no callback follows.
    static void OnClosedLevel();

    static Vec2 GetPosition();
    /// The colliders of the pieces under the pointer.
    static std::vector<Collider*> PuzzleRaycastAll(Vec2 screenPoint);

    /// By a row of the shake table. It is dropped while another such shake plays.
    static void DOCameraShake(int index);
    static bool IsShakePlaying();
    static void KillCameraShake();
    static void DOBombExplosionShake(BlockSubType specialSubType, float delay);

    // Heights are world units.
    float PhasePosition() const;
    void SetPhasePosition(float height);
    /// After a second, visits each of the heights in turn.
    void IntroPhaseMove(std::vector<float> heights, Callback callback);
    void NextPhaseMove(float height, Callback callback);

    static constexpr float kNextPhaseSeconds = 1.5f;

private:
    void OnCreated() override;
    void BeforeDraw() override;
    void OnCameraShakeEvent(int index) { DOCameraShake(index); }
    Routine PhaseMoveRoutine(std::vector<float> heights, Callback callback);
    Tween Pan(float height, float seconds);

    Link<SpriteRenderer> mSky; ///< Stretched over the whole screen.
    Ref<PuzzleBoard> mBoard;
    Lifetime mMoves; ///< Owns the pan.
    Tween mTableShake;
};

} // namespace game
