#pragma once

#include "game/protocol/RewardItem.h"
#include "game/town/world/Zone.h"

#include <functional>

namespace game {

class BuildingBase;
class TownEditWindow;
class WorldController;
class WorldObject;

/// The town in the lobby: its zones, and what the player's taps do there. The engine's own `World`, which holds all
/// objects, is `engine::World` for whoever includes this.
class World : public Component {
    // Fields: zoomInMargin, startPosition, startScale, backgroundRoot, foregroundRoot.
    COMPONENT(World, Component);

public:
    using Callback = std::function<void()>;

    // Rows of the effect table
    static constexpr int ROCK_DESTORY_FX = 129923;
    static constexpr int BUILD_COMPLETE_FX = 129924;
    static constexpr int BUILDING_SELL_FX = 129925;
    static constexpr int BUILDING_SELL_STAR_FX = 129935;
    static constexpr int BUILDING_LV_UP_FX = 129927;
    static constexpr int BUILDING_MOVE_FX = 129910;
    static constexpr int PIM_HEAL_FX_GROUND = 129926;
    static constexpr int PIM_HEAL_FX_BODY = 129942;
    static constexpr int PIM_GOLD_GET_FX = 129931;

    void Initialize(WorldController& controller);
    /// Shows the town anew, as `WorldManager` knows it.
    void SetInfo();
    void Clear();

    // Each answers null for what isn't there.
    BuildingField* GetField(int fieldId) const;
    BuildingBase* GetBuilding(int fieldId) const;
    Pim* GetPim(int64_t pimId) const;
    /// The other fields that a building of this field's size can go to.
    std::vector<BuildingField*> GetMoveableField(int fieldId) const;
    /// Their bubbles follow.
    void SetPimVisiable(bool isVisible);
    bool ArePimsVisible() const { return mArePimsVisible; }
    /// Where the UI shows a point of the town.
    static Vec2 WorldToUIPosition(Vec2 worldPosition);

    // ---- Taps and scenes
    /// Zooms in on the field, and opens the window that belongs to what stands there.
    void OnClickField(BuildingField& field);
    /// Zooms in on a building, runs the callback, and goes back a little later.
    void OnBuildingZoomInOut(Ref<BuildingBase> building, Callback onComplete);
    // What the model has changed already: the building leaves, or two fields exchange what they hold.
    void OnSellBuilding(int fieldId, const std::vector<RewardItem>& returnItems);
    RoutineHandle OnMoveBuilding(int startFieldId, int targetFieldId);

    // ---- Effects. Null if there is no such row or template.
    /// At the building's foot, and by its size.
    SceneObject* PlayBuildingEffect(BuildingSize size, int fxIndex, WorldObject& building);
    SceneObject* PlayPimEffect(int fxIndex, WorldObject& target, SceneObject& attachTarget);
    void PlayGoldGetEffect(std::span<const int64_t> pimIds);
    void PlayGoldGetEffect(int64_t pimId) { PlayGoldGetEffect(std::span(&pimId, 1)); }

private:
    void OnEditModeStart() { SetPimVisiable(false); }
    void OnEditModeEnd() { SetPimVisiable(true); }
    Zone* FindZone(int zoneId) const;
    Zone* FindZoneWithPath(int pathId) const;

    float GetZoomScale(BuildingSize size) const;
    /// When the window closes, the town goes back to where it was.
    void ZoomInAndOpen(const BuildingField& field, Vec2 margin, TownEditWindow* (*open)(int fieldId));
    Routine SellRoutine(int fieldId, int fxIndex);
    Routine MoveRoutine(int startFieldId, int targetFieldId);
    void ShowArrival(int fieldId);
    SceneObject* PlayEffect(int fxIndex, WorldObject& target, SceneObject* attachTarget);

    Vec2 zoomInMargin{0, -0.2f}; ///< Where a field comes to rest that was zoomed in on: a point of the world.
    Vec2 startPosition{0, 400};
    Vec2 startScale{2, 2};
    Link<SceneObject> backgroundRoot;
    Link<SceneObject> foregroundRoot;

    Link<WorldController> mController;
    std::vector<Link<Zone>> mZones;
    bool mArePimsVisible = true;
};

} // namespace game
