/*
 * Moves a piece, either through its physics body or by tweens. SetRigidBody finds the body and
 * enters it in the grid's flow; until then the methods that act on the body do nothing to it.
 * Holding and freezing both end in ApplyConstraints, which works out the body's constraints from
 * the two states together.
 */
#include "game/puzzle/board/tiles/Tile.h"
#include "engine/motion/Tweens.h"
#include "engine/physics/Body.h"
#include "engine/scene/SceneObject.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/grid/PuzzleTileGrid.h"
#include "game/puzzle/board/view/PuzzleConfiguration.h"

namespace game {

Body* Tile::RigBody() const {
    return mBody.Get();
}

void Tile::SetRigidBody() {
    mIsHeld = false;
    if (!IsCenterLayer() || mData->moveCheck != 1) return;
    if (!mBody) {
        mBody = Object().Find<Body>();
        if (!mBody) return;
        // The body's own constraints are read once, before ApplyConstraints can replace them with
        // All; read later, the locked state could be taken for the normal one.
        mOwnConstraints = mBody->GetConstraints();
    }
    ApplyConstraints();
    Board().Grid().AddToFlow(*mBody);
}

void Tile::ApplyConstraints() {
    // Either reason is enough to lock the body, so letting go of a held piece that is still
    // Freezen keeps it locked. Callers must have checked that there is a body.
    mBody->SetConstraints(mIsHeld || HasFlag(TileFlags::Freezen) ? Constraints::All : mOwnConstraints);
}

void Tile::SetEnableSimulated(bool simulate) {
    if (mBody) mBody->SetFrozen(!simulate);
}

void Tile::SetHoldSimulate(bool hold) {
    if (!mBody) return;
    mIsHeld = hold;
    ApplyConstraints();
}

void Tile::SetEnableCollider(bool enable) {
    if (!mCollider || mCollider->IsEnabled() == enable) return;
    mCollider->SetEnabled(enable);
    // A piece without a body counts as a fixed obstacle only while its collider runs, so the grid
    // must hear of the switch.
    if (!mBody) Board().Grid().NoteFixedPiecesChanged();
}

void Tile::SetFreezen(bool isFreeze) {
    SetEnableCollider(!isFreeze);
    if (!mBody) return;
    if (isFreeze) AddFlag(TileFlags::Freezen);
    else RemoveFlag(TileFlags::Freezen);
    // The flag has to be changed before this call, which reads it.
    ApplyConstraints();
}

bool Tile::IsInTheWay() const {
    return !mBody && mLayer <= TileLayer::Upper && mCollider && mCollider->IsRunning() && !mCollider->IsSensor();
}

bool Tile::IsMoving() const {
    return mBody && !mBody->IsResting();
}

bool Tile::FeelLanding() {
    const Body* body = mBody.Get();
    if (!body || !mLanding.HasLanded(*body)) return false;
    OnFallLanding();
    if (mSquashPivot) motion::LandWith(*mSquashPivot, PuzzleConfiguration::Instance().landSquash);
    return true;
}

void Tile::Push(Vec2 target, float seconds) {
    constexpr float kForcePerDistance = 3;
    if (!IsMoveable()) return;
    if (mBody) {
        // The force grows with the distance: a target 2 units away gives a force of length 6.
        mBody->AddForce((target - GetPosition()) * kForcePerDistance);
        Board().Grid().GetFlow().Send(*mBody, Board().Grid().NearestCell(target).x, seconds);
    } else {
        // A piece can be moveable and have no body: SetRigidBody gives none outside the centre
        // layer.
        ResetMoveSequence().Append(DOMove(target, seconds));
    }
}

Tween Tile::DOMove(Vec2 target, float seconds) {
    return TweenMove(Object(), target, seconds, Space::World);
}

Tween Tile::GlideHome(Vec2 offset, float seconds) {
    // The glide before is ended before the homes are read, or positions from the middle of it
    // would be taken for homes.
    mGlide.Kill(Completion::Run);
    std::vector<std::pair<Ref<SceneObject>, Vec2>> homes;
    for (SceneObject& child : Object().Children()) homes.emplace_back(child, child.Position());
    const auto place = [homes](Vec2 away) {
        for (const auto& [child, home] : homes) {
            if (child) child->SetPosition(home + away);
        }
    };
    // Children are placed in the object's own space, so the world offset is converted: under a
    // scale of 2, an offset of 4 becomes 2.
    const Vec2 away = Object().ToWorld().Inverse().Vector(offset);
    place(away);
    mGlide = TweenValue(*this, away, Vec2{}, seconds, place);
    return mGlide;
}

Sequence Tile::ResetMoveSequence(Completion completion) {
    KillMoveSequence(completion);
    const Sequence moves(*this);
    mMoveSequence = moves;
    return moves;
}

void Tile::KillMoveSequence(Completion completion) {
    // Starting a new sequence passes through here too, so a direction for the next landing must be
    // set after ResetMoveSequence, not before.
    mMoveDirection = BlockAnchor::Bottom;
    // The member is emptied before the kill, so a sequence begun by a completion callback is not
    // overwritten.
    std::exchange(mMoveSequence, {}).Kill(completion);
}

} // namespace game
