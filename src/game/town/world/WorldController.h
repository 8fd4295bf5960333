#pragma once

#include "engine/motion/Curve.h"
#include "engine/scene/SceneObject.h"
#include "game/frame/Game.h"

#include <functional>

namespace engine {
struct Touch;
}

namespace game {

class DragObject;
class World;

/// Stands in the lobby's scene and makes the town below itself. It hands taps to whatever they hit, and zooms.
class WorldController : public Component {
    COMPONENT(WorldController, Component); // Fields: mZoomCurve, mZoomInSound, mZoomOutSound, mZoomScaleMax.

public:
    using Callback = std::function<void()>;

    /// That of the scene, or null.
    static WorldController* Instance();
    /// Null outside the lobby.
    static World* GetCurrentWorld();

    /// Shows the save's town, if the scene has a controller, and lets the player touch it.
    static void ShowTown();
    /// Null if its template is missing.
    World* CreateWorld();
    /// `WorldManager` has read another save.
    void ShowAnew();
    void Clear();

    /// Whether the town answers the player.
    void SetEnableInput(bool enable) { mEnableInput = enable; }
    bool IsInputEnabled() const { return mEnableInput; }

    struct Pace {
        float seconds = 0.35f;
        bool locksTouches = true; ///< Else the player may tap on a window meanwhile.
    };
    /// Brings the target to a point of the world, at this many times the town's usual size. The town is deaf from now
    /// until a `ZoomOut` has ended, which whoever zooms in must see to. While it is deaf already, nothing happens.
    void ZoomIn(const SceneObject& target, Vec2 targetMargin, float scale, Callback onComplete) {
        ZoomIn(target, targetMargin, scale, std::move(onComplete), Pace());
    }
    void ZoomIn(const SceneObject& target, Vec2 targetMargin, float scale, Callback onComplete, Pace pace);
    /// Once it is zoomed in: shows the target from farther off or nearer. `ZoomOut` still leads back to what the player
    /// had seen.
    void ZoomOn(const SceneObject& target, Vec2 targetMargin, float scale, Pace pace);
    /// Back to what the player had seen.
    void ZoomOut(Callback onComplete = {}) { ZoomOut(std::move(onComplete), Pace()); }
    void ZoomOut(Callback onComplete, Pace pace);
    void ZoomOutLater(float seconds);
    /// How many times its usual size the town has.
    float GetZoomScale() const;
    /// How large its drawings are on the screen; 1 is the size that they were made for.
    float GetArtScale() const;

    /// Pans by a step on the screen, for a window that lies over the town.
    void OnDragFromUI(Vec2 screenDelta);
    /// Shows the scene of a move that the model has made.
    void OnMoveBuilding(int startFieldId, int targetFieldId);

private:
    void OnCreated() override;
    void Update() override;

    void OnChangeUISzie();
    void HandleFingerTap(const Touch& touch);
    void HandleZoomGestures();
    /// What lies under that point of the screen stays there.
    void Zoom(float zoomRatio, Vec2 screenPoint);
    void SetZoom(float scale);
    /// The town never becomes so small that the screen shows more than it.
    float Covering(float scale) const { return std::max(scale, mZoomScaleMin); }

    /// Where the town stands when the target is at that point, as `DragObject::Place`.
    Vec2 PlaceFor(const SceneObject& target, Vec2 targetMargin, float scale) const;
    enum class Way { In, Out };
    void StartZoom(Way way, Vec2 place, float scale, Callback onComplete, Pace pace);
    Routine ZoomRoutine(Way way, Vec2 place, float scale, Callback onComplete, Pace pace);
    Routine ZoomOutAfter(float seconds);
    Routine MoveRoutine(int startFieldId, int targetFieldId);

    Curve mZoomCurve = Ease::SineInOut;
    int mZoomInSound = 102;
    int mZoomOutSound = 102;
    float mZoomScaleMax = 2;

    Link<World> mCurremtWorld;
    Link<DragObject> mDragObj;
    Vec2 mWorldPlace; ///< Where the town was before it was zoomed in on, as `DragObject::Place`.
    Vec2 mWorldScale{1, 1};
    bool mEnableInput = false;
    float mZoomScale = 1; ///< What the player has pinched to, and sees where the screen's shape allows it.
    float mZoomScaleMin = 1;
    RoutineHandle mZooming;
};

} // namespace game
