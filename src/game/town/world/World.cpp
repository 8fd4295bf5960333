/*
 * Holds the town's zones and passes the model's state on to them. `Initialize` must come first,
 * because it collects the zones that `SetInfo` and the lookups go through; `SetInfo` can then be
 * repeated whenever the model has changed. Lookups by field go to one zone, while those by
 * resident or path ask one zone after another. `Clear` lets go of the zones.
 */
#include "game/town/world/World.h"

#include "engine/core/Describe.h"
#include "engine/render/Renderer.h"
#include "game/frame/UIEvent.h"
#include "game/town/model/WorldManager.h"
#include "game/town/world/BuildingField.h"
#include "game/town/world/Pim.h"
#include "game/town/world/WorldController.h"

namespace game {
namespace {

/// All move by the same number of orders, so that one of them lands on its limit.
void ShiftOrders(std::span<Renderer* const> renderers, int shift) {
    for (Renderer* renderer : renderers) renderer->SetOrder(renderer->Order() + shift);
}

std::vector<Renderer*> RenderersBelow(Ref<SceneObject> root) {
    // A root that isn't set gives an empty list, which `Initialize` skips.
    return root ? root->FindAllBelow<Renderer>(Inactive::Include) : std::vector<Renderer*>();
}

} // namespace

DESCRIBE(World) {
    FIELD(zoomInMargin);
    FIELD(startPosition);
    FIELD(startScale);
    FIELD(backgroundRoot).Optional();
    FIELD(foregroundRoot).Optional();
}

void World::Initialize(WorldController& controller) {
    mController = controller;
    mZones.clear();
    int lowest = std::numeric_limits<int>::max();
    int highest = 0;
    for (Zone* zone : Object().FindAllBelow<Zone>(Inactive::Include)) {
        // Each zone is told the highest order reached by those before it, and its own range is
        // read only afterwards.
        zone->Initialize(highest);
        mZones.emplace_back(zone);
        lowest = std::min(lowest, zone->GetMinSortingOrder());
        highest = std::max(highest, zone->GetMaxSortingOrder());
    }

    const auto behind = RenderersBelow(backgroundRoot.Get());
    if (!behind.empty() && !mZones.empty()) {
        const int nearest = std::ranges::max(behind, {}, &Renderer::Order)->Order();
        // The background only ever moves back. If the lowest zone order is 10 and the nearest
        // background is at 15, the shift is -6 and it lands on 9; a nearest order of 3 stays.
        ShiftOrders(behind, std::min(0, lowest - 1 - nearest));
    }
    const auto inFront = RenderersBelow(foregroundRoot.Get());
    if (!inFront.empty() && !mZones.empty()) {
        const int farthest = std::ranges::min(inFront, {}, &Renderer::Order)->Order();
        // The same the other way round: with 200 as the highest zone order, a farthest foreground
        // at 150 moves by 51 to 201.
        ShiftOrders(inFront, std::max(0, highest + 1 - farthest));
    }

    Object().SetPosition(startPosition);
    Object().SetScale(startScale);
    UIEvent::AddEvent<EventBuildingEditModeStart, &Self::OnEditModeStart>(*this);
    UIEvent::AddEvent<EventBuildingEditModeEnd, &Self::OnEditModeEnd>(*this);
}

void World::SetInfo() {
    const WorldManager& model = *WorldManager::Instance();
    for (const Link<Zone>& zone : mZones) zone->SetBuildings(model.GetMyBuildingList());
    for (PimWrappingData* pim : model.GetMyPimList()) {
        Zone* zone = FindZoneWithPath(pim->pathId());
        if (!zone) {
            // The resident's path is in none of the zones, so it gets another one. If that isn't
            // found either, the resident isn't shown.
            pim->InitPimPathID();
            zone = FindZoneWithPath(pim->pathId());
        }
        if (zone) zone->SetPim(*pim);
    }
    // Applied again because the town may be filled anew while residents are hidden, as in edit
    // mode.
    SetPimVisiable(mArePimsVisible);
}

void World::Clear() {
    mController = nullptr;
    // The list is emptied before the zones are cleared, so a lookup made meanwhile finds nothing.
    // A zone may be gone already, hence the check.
    for (const Link<Zone>& zone : std::exchange(mZones, {})) {
        if (zone) zone->Clear();
    }
}

Zone* World::FindZone(int zoneId) const {
    const auto zone = std::ranges::find(mZones, zoneId, [](const Link<Zone>& each) { return each->ID(); });
    return zone == mZones.end() ? nullptr : zone->Get();
}

Zone* World::FindZoneWithPath(int pathId) const {
    const auto zone = std::ranges::find_if(mZones, [pathId](const Link<Zone>& each) { return each->HasPath(pathId); });
    return zone == mZones.end() ? nullptr : zone->Get();
}

BuildingField* World::GetField(int fieldId) const {
    // A field's id carries its zone in front of the last three digits: field 3012 belongs to zone
    // 3.
    const Zone* zone = FindZone(fieldId / 1000);
    return zone ? zone->GetField(fieldId) : nullptr;
}

BuildingBase* World::GetBuilding(int fieldId) const {
    const BuildingField* field = GetField(fieldId);
    return field ? field->GetBuilding() : nullptr;
}

Pim* World::GetPim(int64_t pimId) const {
    for (const Link<Zone>& zone : mZones) {
        if (Pim* pim = zone->GetPim(pimId)) return pim;
    }
    return nullptr;
}

std::vector<BuildingField*> World::GetMoveableField(int fieldId) const {
    std::vector<BuildingField*> fields;
    const BuildingField* start = GetField(fieldId);
    if (!start) return fields;
    for (const Link<Zone>& zone : mZones)
        std::ranges::copy(zone->GetMoveableFields(start->Size()), std::back_inserter(fields));
    // The field has its own size too, so it could turn up among its own destinations.
    std::erase(fields, start);
    return fields;
}

void World::SetPimVisiable(bool isVisible) {
    // Remembered for `SetInfo`, which has to restore it.
    mArePimsVisible = isVisible;
    for (const Link<Zone>& zone : mZones) zone->SetPimVisiable(isVisible);
}

Vec2 World::WorldToUIPosition(Vec2 worldPosition) {
    // Both cameras look at the same place, at the same size.
    return worldPosition;
}

} // namespace game
