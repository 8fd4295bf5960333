/*
 * Pans the view from phase to phase and shakes it, keeping the two movements on different objects
 * so that they can overlap. The static functions work on the camera that last ran OnCreated. A pan
 * drives the parent's height and belongs to mMoves, while the intro is a routine that waits for
 * one pan after another. Closing a level has to end the routine, the pan and the shakes
 * separately.
 */
#include "game/puzzle/board/view/PuzzleCamera.h"

#include "engine/core/Describe.h"
#include "engine/device/Screen.h"
#include "engine/motion/Tweens.h"
#include "engine/physics/Physics.h"
#include "engine/render/SpriteRenderer.h"
#include "game/frame/Layers.h"
#include "game/frame/Raycast.h"
#include "game/frame/UIEvent.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/tables/TableStore.h"
#include "game/tables/rows/BlockRows.h"
#include "game/tables/rows/EffectRows.h"

namespace game {
namespace {

Link<PuzzleCamera> gInstance;

// Strength and vibrato grow with the bomb, from 14 and 65 to 16 and 75. Any other kind without a
// case here gives nullopt, which DOBombExplosionShake takes as no shake.
std::optional<Shake> ShakeOf(BlockSubType special) {
    const auto shake = [](float strength, int vibrato) { return Shake{0.35f, strength, vibrato, 140}; };
    switch (special) {
    case BlockSubType::SmallBomb: return shake(14, 65);
    case BlockSubType::MiddleBomb: return shake(15, 70);
    case BlockSubType::LargeBomb: return shake(16, 75);
    case BlockSubType::Missile: return shake(10, 50);
    default: return std::nullopt;
    }
}

} // namespace

DESCRIBE(PuzzleCamera) {
    FIELD(mSky).Optional();
}

void PuzzleCamera::OnCreated() {
    gInstance = this;
    UIEvent::AddEvent<EventCameraShake, &PuzzleCamera::OnCameraShakeEvent>(*this);
}

void PuzzleCamera::BeforeDraw() {
    if (mSky) mSky->SetSize(Screen::Get().UISize());
}

PuzzleCamera* PuzzleCamera::Instance() {
    return gInstance.Get();
}

bool PuzzleCamera::SetActiveCamera(bool active) {
    if (gInstance) gInstance->Object().SetActive(active);
    return static_cast<bool>(gInstance);
}

// OnClosedLevel finds the camera through gInstance, so it must run before the instance is cleared.
void PuzzleCamera::OnExitScene() {
    OnClosedLevel();
    gInstance = nullptr;
}

void PuzzleCamera::OnLoadedLevel(PuzzleBoard& board) {
    if (gInstance) gInstance->mBoard = board;
}

// The routine goes first, or the intro could carry on to its next height after its pan was
// stopped.
void PuzzleCamera::OnClosedLevel() {
    if (!gInstance) return;
    gInstance->StopAllRoutines();
    gInstance->mMoves.Renew();
    KillTweens(gInstance->Object());
}

Vec2 PuzzleCamera::GetPosition() {
    return gInstance ? gInstance->Object().WorldPosition() : Vec2{};
}

std::vector<Collider*> PuzzleCamera::PuzzleRaycastAll(Vec2 screenPoint) {
    return RaycastAll(gInstance, kPuzzleBlockLayer, screenPoint);
}

void PuzzleCamera::DOCameraShake(int index) {
    const auto row = TableStore::GetNullableData<CameraShakeTable>(index);
    if (!row || !gInstance || !gInstance->mBoard || gInstance->mBoard->CurrentlyAwardingSkiped()) return;
    if (IsShakePlaying()) return;
    gInstance->mTableShake = TweenShake(
        gInstance->Object(), {row->duration, row->strength, row->vibrato, row->randomness, row->fadeOut == 1});
}

bool PuzzleCamera::IsShakePlaying() {
    return gInstance && gInstance->mTableShake.IsActive();
}

void PuzzleCamera::KillCameraShake() {
    if (gInstance) gInstance->mTableShake.Kill();
}

// The tween isn't kept in mTableShake, so IsShakePlaying and KillCameraShake take no notice of it,
// and it doesn't hold up a shake from the table.
void PuzzleCamera::DOBombExplosionShake(BlockSubType specialSubType, float delay) {
    const std::optional<Shake> shake = ShakeOf(specialSubType);
    if (gInstance && shake) TweenShake(gInstance->Object(), *shake).After(delay);
}

float PuzzleCamera::PhasePosition() const {
    const SceneObject* rig = Object().Parent();
    return rig ? rig->WorldPosition().y : 0;
}

void PuzzleCamera::SetPhasePosition(float height) {
    if (SceneObject* rig = Object().Parent()) rig->SetWorldPosition({0, height});
}

// Renewing mMoves ends the former pan, so two never pull at the rig together. The new one starts
// from the present height, so an interrupted move goes on without a jump.
Tween PuzzleCamera::Pan(float height, float seconds) {
    mMoves.Renew();
    return TweenValue(mMoves, PhasePosition(), height, seconds, [this](float now) { SetPhasePosition(now); });
}

void PuzzleCamera::NextPhaseMove(float height, Callback callback) {
    Pan(height, kNextPhaseSeconds).With(Ease::QuadInOut).Then(std::move(callback));
}

void PuzzleCamera::IntroPhaseMove(std::vector<float> heights, Callback callback) {
    StopAllRoutines();
    StartRoutine(PhaseMoveRoutine(std::move(heights), std::move(callback)));
}

// Both parameters are taken by value because the routine outlives the call that starts it. Two
// heights take 1 + 2 * (0.5 + 1.2) = 4.4 seconds until the callback; with no heights it comes
// after one second.
Routine PuzzleCamera::PhaseMoveRoutine(std::vector<float> heights, Callback callback) {
    co_await Seconds(1);
    for (const float height : heights) {
        co_await Seconds(0.5f);
        co_await Pan(height, 1.2f).With(Ease::QuartOut);
    }
    if (callback) callback();
}

} // namespace game
