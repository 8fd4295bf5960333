/*
 * Plays out what happens to single fields: taps, sales and moves. A tap zooms in through the
 * `WorldController`, which opens a window when it has arrived, and closing that window zooms out
 * again. Sales and moves only show what the model has already changed: the old building leaves,
 * the field reads the model anew, and after a move the new one arrives. Since the controller
 * ignores the player from zooming in until a zoom out has ended, each way through here has to lead
 * to one.
 */
#include "game/town/world/World.h"
#include "game/protocol/RewardItem.h"
#include "game/tables/lookups/TownTables.h"
#include "game/tables/rows/ItemRows.h"
#include "game/town/model/WorldManager.h"
#include "game/town/windows/UIWindowBuild.h"
#include "game/town/windows/UIWindowBuildInfo.h"
#include "game/town/windows/UIWindowBuildLockInfoPopup.h"
#include "game/town/world/BuildingField.h"
#include "game/town/world/WorldController.h"
#include "game/ui/Shortcuts.h"
#include "game/ui/UIServices.h"
#include "game/ui/windows/UIManager.h"

namespace game {
namespace {

// How large the town becomes when the player looks at one field.
constexpr float kScaleAtSmallField = 6;
constexpr float kScaleAtBigField = 4;
/// An empty field comes to rest so much higher, above the list of what can be built.
constexpr Vec2 kAboveBuildList{0, 0.09f};
constexpr float kLookAtBuildingSeconds = 1.5f;
// Both sales and moves wait this long before the fields are filled anew, so that the leaving
// building stays in view.
constexpr float kLeaveSeconds = 1;
constexpr float kArriveSeconds = 0.7f;

/// Null if it doesn't open, or has nothing to show.
template <class Window> TownEditWindow* OpenFor(int fieldId) {
    auto* window = UIManager::Instance()->OpenModalWindow<Window>({.fieldId = fieldId});
    return window && !window->IsClose() ? window : nullptr;
}

} // namespace

float World::GetZoomScale(BuildingSize size) const {
    // The constants are scales of the town, while the controller wants multiples of its usual
    // size: with a `startScale.x` of 2, a small field gives 6 / 2 = 3 and a big one 4 / 2 = 2.
    return (size == BuildingSize::Big ? kScaleAtBigField : kScaleAtSmallField) / startScale.x;
}

void World::OnClickField(BuildingField& field) {
    const BuildingWrappingData* stands = WorldManager::Instance()->GetConstrutedBuilding(field.GetID());
    if (!stands) return;
    // Empty and blocked fields have a row in the model too, so the type of that row alone decides
    // what a tap does.
    switch (stands->mainTable()->functionType) {
    case BuildingFunctionType::Vessels:
        if (field.GetBuilding()) UIServices::Current().OpenShortcut(Shortcuts::VESSELS);
        return;
    case BuildingFunctionType::Field:
        // With the default margin the field comes to rest at -0.2 + 0.09 = -0.11.
        return ZoomInAndOpen(field, zoomInMargin + kAboveBuildList, OpenFor<UIWindowBuild>);
    case BuildingFunctionType::Rock:
        // A rock without a cost for its size doesn't react at all.
        if (TownTables::GetOpenFieldCost(field.Size()))
            ZoomInAndOpen(field, zoomInMargin, OpenFor<UIWindowBuildLockInfoPopup>);
        return;
    default: return ZoomInAndOpen(field, zoomInMargin, OpenFor<UIWindowBuildInfo>);
    }
}

void World::ZoomInAndOpen(const BuildingField& field, Vec2 margin, TownEditWindow* (*open)(int fieldId)) {
    // This runs only after the zoom, so it keeps the field's id and a reference to the controller
    // that it can check, not the field itself.
    const auto openOrGoBack = [controller = Ref<WorldController>(mController.Get()), open, fieldId = field.GetID()] {
        const auto goBack = [controller] {
            if (controller) controller->ZoomOut();
        };
        // Without a window nobody would call `goBack` later, and the town would stay zoomed in and
        // deaf.
        if (TownEditWindow* window = open(fieldId)) window->SetCloseCallBack(goBack);
        else goBack();
    };
    mController->ZoomIn(field.Object(), margin, GetZoomScale(field.Size()), openOrGoBack);
}

void World::OnBuildingZoomInOut(Ref<BuildingBase> building, Callback onComplete) {
    const BuildingField* field = building ? building->GetField() : nullptr;
    // `ZoomIn` would drop the callback while input is off, so here it runs at once, without a
    // zoom.
    if (!field || !mController->IsInputEnabled()) {
        if (onComplete) onComplete();
        return;
    }
    const auto lookAtIt = [controller = Ref<WorldController>(mController.Get()), onComplete = std::move(onComplete)] {
        if (onComplete) onComplete();
        if (controller) controller->ZoomOutLater(kLookAtBuildingSeconds);
    };
    mController->ZoomIn(field->Object(), zoomInMargin, GetZoomScale(field->Size()), lookAtIt);
}

void World::OnSellBuilding(int fieldId, const std::vector<RewardItem>& returnItems) {
    // A single star among the returned items is enough for the star effect.
    const bool givesStars = std::ranges::count(returnItems, static_cast<int>(GoodsType::Star), &RewardItem::itemId) > 0;
    StartRoutine(SellRoutine(fieldId, givesStars ? BUILDING_SELL_STAR_FX : BUILDING_SELL_FX));
}

Routine World::SellRoutine(int fieldId, int fxIndex) {
    BuildingField* field = GetField(fieldId);
    if (!field) co_return;
    if (BuildingBase* building = field->GetBuilding()) {
        building->PlayAnimation(BuildingAniType::Sell);
        PlayBuildingEffect(field->Size(), fxIndex, *building);
        co_await Seconds(kLeaveSeconds);
    }
    // A field without a building comes here at once; otherwise the old building has had its time
    // to leave.
    field->SetInfo(WorldManager::Instance()->GetConstrutedBuilding(fieldId));
}

RoutineHandle World::OnMoveBuilding(int startFieldId, int targetFieldId) {
    // `MoveRoutine` uses both fields unchecked and relies on this test.
    if (!GetField(startFieldId) || !GetField(targetFieldId)) return {};
    return StartRoutine(MoveRoutine(startFieldId, targetFieldId));
}

Routine World::MoveRoutine(int startFieldId, int targetFieldId) {
    // The model has exchanged the two already: an open field that was the target is now at the start.
    const bool isExchange = !GetField(startFieldId)->IsOpenField() && !GetField(targetFieldId)->IsOpenField();
    // The start is always animated, the target only if it held a building as well.
    GetField(startFieldId)->PlayBuildingAnimation(BuildingAniType::Sell);
    if (isExchange) GetField(targetFieldId)->PlayBuildingAnimation(BuildingAniType::Sell);
    co_await Seconds(kLeaveSeconds);

    for (const int fieldId : {startFieldId, targetFieldId})
        GetField(fieldId)->SetInfo(WorldManager::Instance()->GetConstrutedBuilding(fieldId));
    // After a move to an open field nothing has arrived at the start.
    if (isExchange) ShowArrival(startFieldId);
    ShowArrival(targetFieldId);
    // The controller waits for this routine before it takes input again, so a move keeps the town
    // deaf for 1 + 0.7 seconds.
    co_await Seconds(kArriveSeconds);
}

void World::ShowArrival(int fieldId) {
    BuildingBase* building = GetBuilding(fieldId);
    if (!building) return;
    building->PlayAnimation(BuildingAniType::Spawn);
    PlayBuildingEffect(building->Size(), BUILDING_MOVE_FX, *building);
}

} // namespace game
