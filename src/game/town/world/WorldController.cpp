/*
 * Builds the town, turns touches into taps and zooms, and runs the animated zooms. The town's
 * position is kept as a place, which is the position divided by the scale, so that it stays valid
 * at any zoom. `mZoomScale` holds what the player chose, and animated zooms leave it and
 * `mWorldPlace` alone on their way back. `StartZoom` switches off input and the `DragObject`, and
 * only the end of a zoom out switches them on again; a disabled `DragObject` therefore means that
 * the town is zoomed in. `CreateWorld` has to run before anything that zooms.
 */
#include "game/town/world/WorldController.h"

#include "engine/core/Describe.h"
#include "engine/device/Input.h"
#include "engine/device/Screen.h"
#include "engine/motion/Tweens.h"
#include "engine/ui/HitBox.h"
#include "engine/ui/TouchRouter.h"
#include "engine/ui/UIRoot.h"
#include "game/assets/SoundManager.h"
#include "game/frame/Layers.h"
#include "game/frame/UIEvent.h"
#include "game/packages/SceneObjectFactory.h"
#include "game/town/model/WorldManager.h"
#include "game/town/world/BuildingField.h"
#include "game/town/world/DragObject.h"
#include "game/town/world/Pim.h"
#include "game/town/world/World.h"
#include "game/ui/util/ClickLock.h"

namespace game {
namespace {

/// By so many UI units two fingers spread to double the town, where only their spread is known: on a trackpad.
constexpr float kPinchUnits = 400;
// It is raised to the number of notches: two give 1.21, and minus one divides by 1.1.
constexpr float kZoomOfWheelNotch = 1.1f;
/// The town's pictures stand in it at this scale.
constexpr float kPictureScale = 0.5f;

Ref<WorldController> gController;

/// The building or resident that is hit: of several, the one in front.
WorldObject* GetTouchObject(Vec2 screenPoint) {
    WorldObject* touched = nullptr;
    for (const HitBox* hit : HitBox::AllAt(screenPoint, UIRoot::Get().GetCamera(), kLobbyLayer)) {
        auto* object = hit->Object().FindAbove<WorldObject>(Inactive::Skip);
        const auto* field = hit->Object().FindAbove<BuildingField>(Inactive::Skip);
        // A hit on the field's own box counts as a hit on the building there.
        if (!object && field) object = field->GetBuilding();
        // On equal orders the first one found stays.
        if (object && (!touched || object->GetMinSortingOrder() > touched->GetMinSortingOrder())) touched = object;
    }
    return touched;
}

} // namespace

DESCRIBE(WorldController) {
    FIELD(mZoomCurve);
    FIELD(mZoomInSound);
    FIELD(mZoomOutSound);
    FIELD(mZoomScaleMax);
}

WorldController* WorldController::Instance() {
    return gController.Get();
}

World* WorldController::GetCurrentWorld() {
    return gController ? gController->mCurremtWorld.Get() : nullptr;
}

void WorldController::OnCreated() {
    gController = this;
    UIRoot::Get().onResize.Add(*this, [this] { OnChangeUISzie(); });
}

void WorldController::ShowTown() {
    // The model comes first because `CreateWorld` fills the town from it. It is prepared even if
    // the scene has no controller.
    WorldManager::Instance()->SetMyWorld();
    if (!gController) return;
    gController->CreateWorld();
    WorldManager::Instance()->RegistWorldController(*gController);
    gController->SetEnableInput(true);
}

World* WorldController::CreateWorld() {
    SceneObject* object = SceneObjectFactory::CreateObject("themes/world/world.prefab", Origin::Package, &Object());
    mCurremtWorld = object ? object->Find<World>() : nullptr;
    if (!mCurremtWorld) return nullptr;
    mCurremtWorld->Initialize(*this);
    mDragObj = object->Find<DragObject>();
    mCurremtWorld->SetInfo();
    // Read only after `Initialize`, which sets the start scale. Position {0, 400} at scale {2, 2}
    // gives the place {0, 200}.
    mWorldScale = object->Scale();
    mDragObj->SetPlace(object->Position() / mWorldScale);
    OnChangeUISzie();
    return mCurremtWorld.Get();
}

void WorldController::Clear() {
    mEnableInput = false;
    if (mCurremtWorld) {
        mCurremtWorld->Clear();
        mCurremtWorld->Object().Destroy();
    }
    mCurremtWorld = nullptr;
    mDragObj = nullptr;
    Object().Destroy();
}

void WorldController::ShowAnew() {
    if (mCurremtWorld) mCurremtWorld->SetInfo();
}

void WorldController::OnChangeUISzie() {
    if (!mDragObj) return;
    mDragObj->SetViewSize(Screen::Get().UISize());
    // The larger axis decides: a minimum of 1.5 at a usual scale of 2 allows zooming down to 0.75.
    mZoomScaleMin = mDragObj->MinimumScale() / std::max(mWorldScale.x, mWorldScale.y);
    const bool isZoomedIn = !mDragObj->IsEnabled();
    // While zoomed in, the present scale stays. Otherwise the player's own choice is tried again,
    // which a former screen shape may not have allowed.
    SetZoom(isZoomedIn ? GetZoomScale() : mZoomScale);
}

float WorldController::GetZoomScale() const {
    return mCurremtWorld && mWorldScale.x != 0 ? mCurremtWorld->Object().Scale().x / mWorldScale.x : 1;
}

float WorldController::GetArtScale() const {
    return mCurremtWorld ? mCurremtWorld->Object().Scale().x * kPictureScale : 1;
}

void WorldController::SetZoom(float scale) {
    // Only the shown scale is raised to the minimum; `mZoomScale` keeps its value. Listeners get
    // the scale that is really shown.
    scale = Covering(scale);
    mCurremtWorld->Object().SetScale(mWorldScale * scale);
    mDragObj->OnZoom();
    UIEvent::Invoke<UIWorldChangeEvent>({scale});
}

void WorldController::Update() {
    if (!mEnableInput || !mCurremtWorld || TouchRouter::Get().IsLocked()) return;
    HandleZoomGestures();
    for (const Touch& touch : Input::Get().Touches()) {
        const bool isOverUI = touch.beganOverUI || touch.IsOtherMouseButton();
        // Only the first tap that counts is handled in a frame.
        if (touch.IsTap() && !isOverUI && !TouchRouter::TopmostAt(touch.position)) return HandleFingerTap(touch);
    }
}

void WorldController::HandleFingerTap(const Touch& touch) {
    WorldObject* touched = GetTouchObject(touch.position);
    // The cast of a null object is null, so a tap on nothing falls through both cases.
    if (auto* pim = dynamic_cast<Pim*>(touched)) return pim->OnPick();
    const auto* building = dynamic_cast<BuildingBase*>(touched);
    if (building && building->GetField()) mCurremtWorld->OnClickField(*building->GetField());
}

void WorldController::HandleZoomGestures() {
    const Input& input = Input::Get();
    const std::span touches = input.Touches();
    // One finger that began on the UI stops all zooming, the wheel included.
    if (std::ranges::any_of(touches, &Touch::beganOverUI)) return;
    if (input.Pinch() != 0) {
        // Without two touches only the spread is known: 200 units give 1 + 200 / 400 = 1.5.
        if (touches.size() != 2) return Zoom(1 + input.Pinch() / kPinchUnits, input.Pointer());
        const float apart = Distance(touches[0].position, touches[1].position) / Screen::Get().PixelsPerUIUnit();
        // Fingers now 300 units apart that spread by 60 were 240 apart, so the ratio is 1.25. The
        // check below keeps out a division by zero and negative ratios.
        const float before = apart - input.Pinch();
        if (before > 0) Zoom(apart / before, (touches[0].position + touches[1].position) / 2);
    }
    if (input.Wheel() != 0 && !TouchRouter::TopmostAt(input.Pointer()))
        Zoom(std::pow(kZoomOfWheelNotch, input.Wheel()), input.Pointer());
}

void WorldController::Zoom(float zoomRatio, Vec2 screenPoint) {
    const float former = Covering(mZoomScale);
    // The maximum is raised to the minimum if need be, since `std::clamp` requires bounds in
    // order.
    const float scale = std::clamp(former * zoomRatio, mZoomScaleMin, Covering(mZoomScaleMax));
    if (scale == former) return;
    SceneObject& world = mCurremtWorld->Object();
    const Vec2 fixed = TouchRouter::PointIn(Object(), screenPoint);
    // If the town is at 100 and the fixed point at 40, a ratio of 1.5 stretches the 60 between
    // them to 90, and the town moves to 130.
    const Vec2 fromFixed = (world.Position() - fixed) * (scale / former);
    mZoomScale = scale;
    SetZoom(scale);
    mDragObj->MoveTo(fixed + fromFixed);
}

void WorldController::ZoomIn(const SceneObject& target, Vec2 targetMargin, float scale, Callback onComplete,
                             Pace pace) {
    if (!mEnableInput) return;
    // `ZoomIn` does nothing while the town is zoomed in, so this stays the place that the player
    // left. `ZoomOn` must not overwrite it.
    mWorldPlace = mDragObj->Place();
    if (mZoomInSound >= 0) SoundManager::PlaySound(mZoomInSound);
    StartZoom(Way::In, PlaceFor(target, targetMargin, scale), scale, std::move(onComplete), pace);
}

void WorldController::ZoomOn(const SceneObject& target, Vec2 targetMargin, float scale, Pace pace) {
    const bool isZoomedIn = mDragObj && !mDragObj->IsEnabled();
    if (isZoomedIn) StartZoom(Way::In, PlaceFor(target, targetMargin, scale), scale, {}, pace);
}

Vec2 WorldController::PlaceFor(const SceneObject& target, Vec2 targetMargin, float scale) const {
    const Vec2 place = mCurremtWorld->Object().ToWorld().Inverse().Point(target.WorldPosition());
    const Vec2 rest = Object().ToWorld().Inverse().Point(targetMargin);
    // Solves position + place * scale = rest for position / scale. A target at 100 that should
    // rest at 60 under a full scale of 6 gives 60 / 6 - 100 = -90: the town stands at -540, and
    // the target at -540 + 600 = 60.
    return rest / (mWorldScale * scale) - place;
}

void WorldController::ZoomOut(Callback onComplete, Pace pace) {
    if (!mCurremtWorld) return;
    if (mZoomOutSound >= 0) SoundManager::PlaySound(mZoomOutSound);
    // Returns to the player's own zoom, not simply to 1.
    StartZoom(Way::Out, mWorldPlace, mZoomScale, std::move(onComplete), pace);
}

void WorldController::ZoomOutLater(float seconds) {
    StartRoutine(ZoomOutAfter(seconds));
}

Routine WorldController::ZoomOutAfter(float seconds) {
    co_await Seconds(seconds, Time::Real);
    ZoomOut();
}

void WorldController::StartZoom(Way way, Vec2 place, float scale, Callback onComplete, Pace pace) {
    mEnableInput = false;
    mDragObj->SetEnabled(false);
    mZooming.Stop();
    KillTweens(*this); // A longer zoom would outlast this one, and win.
    mZooming = StartRoutine(ZoomRoutine(way, place, scale, std::move(onComplete), pace));
}

Routine WorldController::ZoomRoutine(Way way, Vec2 place, float scale, Callback onComplete, Pace pace) {
    {
        // The lock ends with this block, before `onComplete` runs, so a window opened there can be
        // touched.
        std::optional<TouchLock> lock;
        if (pace.locksTouches) lock.emplace(std::source_location::current());
        const auto show = [this, place, scale, start = mCurremtWorld->Object().Position(),
                           startScale = GetZoomScale()](float share) {
            const float endScale = Covering(scale); // The screen may be turned meanwhile.
            SetZoom(Lerp(startScale, endScale, share));
            mDragObj->MoveTo(Lerp(start, place * mWorldScale * endScale, share));
        };
        co_await TweenValue(*this, 0.0f, 1.0f, pace.seconds, show).With(mZoomCurve);
        mDragObj->SetPlace(place);
    }
    // After a zoom in, the town stays deaf until the way back has ended.
    if (way == Way::Out) {
        mDragObj->SetEnabled(true);
        mEnableInput = true;
    }
    // Comes last so that after a zoom out the callback finds input enabled and may zoom in again.
    if (onComplete) onComplete();
}

void WorldController::OnDragFromUI(Vec2 screenDelta) {
    if (mDragObj) mDragObj->OnDrag(screenDelta);
}

void WorldController::OnMoveBuilding(int startFieldId, int targetFieldId) {
    if (mCurremtWorld) StartRoutine(MoveRoutine(startFieldId, targetFieldId));
}

Routine WorldController::MoveRoutine(int startFieldId, int targetFieldId) {
    // The end of a zoom out also enables input, which would undo the next line in the middle of
    // the move.
    co_await mZooming; // The window that asked may have zoomed out just now.
    mEnableInput = false;
    co_await mCurremtWorld->OnMoveBuilding(startFieldId, targetFieldId);
    mEnableInput = true;
}

} // namespace game
