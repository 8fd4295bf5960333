/*
 * Holds the fields, paths and residents of one part of the town and gives everything in it a draw
 * order. Initialize measures the highest and lowest y first, because OrderAt turns a height into
 * an order relative to the highest. UpdateSortingOrder then enters each target in a list sorted
 * from back to front, and CheckSortingOrder moves ranges that collide. Residents are kept both by
 * id and on their path, so a change of resident has to update both.
 */
#include "game/town/world/Zone.h"

#include "engine/core/Describe.h"
#include "engine/render/Renderer.h"
#include "game/town/world/BuildingField.h"
#include "game/town/world/Pim.h"
#include "game/town/world/PimPath.h"

namespace game {
namespace {

constexpr float kOrdersPerUnit = 2;
/// Above the order of what stands lowest.
constexpr int kHeadroom = 100;

/// The orders of a zone's own ground, lowest first; null without any.
std::optional<std::pair<int, int>> OrdersBelow(Ref<SceneObject> root) {
    std::optional<std::pair<int, int>> range;
    if (!root) return range;
    root->ForEachBelow<Renderer>(Inactive::Include, [&range](const Renderer& renderer) {
        const int order = renderer.Order();
        range =
            range ? std::pair(std::min(range->first, order), std::max(range->second, order)) : std::pair(order, order);
    });
    return range;
}

template <class Table> auto* FindIn(const Table& table, const typename Table::key_type& id) {
    const auto found = table.find(id);
    return found == table.end() ? nullptr : found->second.Get();
}

} // namespace

DESCRIBE(Zone) {
    FIELD(mId);
    FIELD(mBackgroundRoot).Optional();
    FIELD(mPimRoot);
}

void Zone::Initialize(int orderOfZoneBehind) {
    const auto ground = OrdersBelow(mBackgroundRoot.Get());
    // Starts above both the zone behind and this zone's ground. With 40 behind and ground up to
    // 55, the base is 56.
    mBaseSortingOrder = 1 + std::max(orderOfZoneBehind, ground ? ground->second : 0);
    // The limits start the wrong way round, so the first WidenTo sets both. If they stay so, the
    // zone has neither fields nor path points, which GetMaxSortingOrder checks.
    mMaxYPosition = std::numeric_limits<float>::lowest();
    mMinYPosition = std::numeric_limits<float>::max();

    const auto fields = Object().FindAllBelow<BuildingField>(Inactive::Include);
    for (BuildingField* field : fields) {
        mFieldTable[field->GetID()] = field;
        WidenTo(field->Object().Position().y);
    }
    for (PimPath* path : Object().FindAllBelow<PimPath>(Inactive::Include)) {
        mPimPathTable[path->GetID()] = path;
        for (const Vec2 point : path->Points()) WidenTo(point.y);
    }

    // Needs a second pass: OrderAt depends on the highest y of all fields and path points, which
    // is known only now.
    for (BuildingField* field : fields) {
        field->Initialize(OrderAt(field->Object().Position().y), *this);
        UpdateSortingOrder(*field);
    }
}

void Zone::Clear() {
    mSortInfoSortList.clear();
    // Each table is emptied before its old content is gone through, so a lookup made during these
    // calls finds nothing. Paths let go of their residents before those are destroyed.
    for (const auto& [id, path] : std::exchange(mPimPathTable, {})) path->SetPim(nullptr);
    for (const auto& [id, field] : std::exchange(mFieldTable, {})) field->Clear();
    for (const auto& [id, pim] : std::exchange(mPimTable, {})) Pim::Destroy(pim.Get());
}

BuildingField* Zone::GetField(int fieldId) const {
    return FindIn(mFieldTable, fieldId);
}

Pim* Zone::GetPim(int64_t pimId) const {
    return FindIn(mPimTable, pimId);
}

std::vector<BuildingField*> Zone::GetMoveableFields(BuildingSize size) const {
    std::vector<BuildingField*> fields;
    for (const auto& [id, field] : mFieldTable) {
        if (field->Size() == size && field->IsMoveableField()) fields.push_back(field.Get());
    }
    return fields;
}

void Zone::SetBuildings(std::span<BuildingWrappingData* const> buildings) {
    for (const auto& [id, path] : mPimPathTable) path->SetPim(nullptr);
    for (const auto& [id, pim] : std::exchange(mPimTable, {})) Pim::Destroy(pim.Get());
    // Every field is emptied first, so one that no building in the list names stays without a
    // record. Buildings whose field isn't in this zone are skipped below.
    for (const auto& [id, field] : mFieldTable) field->SetInfo(nullptr);
    for (BuildingWrappingData* building : buildings) {
        BuildingField* field = GetField(building->fieldId());
        if (!field) continue;
        field->SetInfo(building);
        if (field->GetBuilding()) field->GetBuilding()->OnWorldLoadFirst();
    }
}

Pim* Zone::SetPim(PimWrappingData& record) {
    Pim* pim = Pim::Create(*this, record, *mPimRoot);
    if (!pim) return nullptr;
    mPimTable[record.id()] = pim;
    // The path must be in this zone, since at() throws for an unknown id; HasPath tells
    // beforehand.
    mPimPathTable.at(record.pathId())->SetPim(pim);
    return pim;
}

void Zone::ChagnePim(Ref<Pim> oldFigure) {
    PimWrappingData* record = oldFigure ? oldFigure->Data() : nullptr;
    if (!record || !HasPath(record->pathId())) return;
    // The new figure is made while the old one still exists, because position and direction are
    // copied from it. If it can't be made, the old one stays as it was.
    Pim* figure = Pim::Create(*this, *record, *mPimRoot);
    if (!figure) return;
    figure->SetPosition(oldFigure->Object().Position());
    // None differs from the direction of art that faces left, for example, so passing it on would
    // mirror the figure.
    if (oldFigure->GetDirection() != Direction::None) figure->SetDirection(oldFigure->GetDirection());
    mPimTable[record->id()] = figure;
    // The table and the path both point to the new figure before the old one goes.
    mPimPathTable.at(record->pathId())->SetPim(figure, PimPath::Arrival::Changed);
    Pim::Destroy(oldFigure);
}

void Zone::SetPimVisiable(bool isVisible) {
    for (const auto& [id, pim] : mPimTable) pim->SetVisible(isVisible);
}

int Zone::OrderAt(float y) const {
    // With base 56 and highest y 10, something at y 7.5 gets 56 + 2.5 * 2 = 61. The cast drops
    // fractions, so heights less than half a unit apart can share an order; CheckSortingOrder
    // separates them.
    return mBaseSortingOrder + static_cast<int>((mMaxYPosition - y) * kOrdersPerUnit);
}

void Zone::WidenTo(float y) {
    mMaxYPosition = std::max(mMaxYPosition, y);
    mMinYPosition = std::min(mMinYPosition, y);
}

int Zone::GetMinSortingOrder() const {
    const auto ground = OrdersBelow(mBackgroundRoot.Get());
    return ground ? ground->first : mBaseSortingOrder;
}

int Zone::GetMaxSortingOrder() const {
    // Without any height the limits are still at their extremes and OrderAt would have nothing
    // sensible to work with, so the base stands in.
    return mMaxYPosition < mMinYPosition ? mBaseSortingOrder + kHeadroom : OrderAt(mMinYPosition) + kHeadroom;
}

void Zone::UpdateSortingOrder(ISortOrderUpdater& target, Component& component) {
    auto info = std::ranges::find(mSortInfoSortList, &target, &SortOrderInfo::target);
    if (info == mSortInfoSortList.end()) info = mSortInfoSortList.insert(info, {component, &target, {}});
    // Entries are found by the target's address. Renewing the component keeps a reused entry from
    // being dropped as dead by CheckSortingOrder.
    info->component = component;
    info->lastUpdatePosition = target.GetSortOrderPosition();
    target.SetSortingOrder(OrderAt(info->lastUpdatePosition.y));
    info->minSortOrder = target.GetMinSortingOrder();
    info->maxSortOrder = target.GetMaxSortingOrder();
    CheckSortingOrder();
}

void Zone::CheckSortingOrder() {
    // Dead entries have to go before the sort, which calls GetSortID on the targets.
    std::erase_if(mSortInfoSortList, [](const SortOrderInfo& info) { return !info.component; });
    // Goes by the height at the last update, so a move counts only after UpdateSortingOrder. At
    // equal heights the smaller sort ID is further back.
    std::ranges::sort(mSortInfoSortList, [](const SortOrderInfo& a, const SortOrderInfo& b) {
        if (a.lastUpdatePosition.y != b.lastUpdatePosition.y) return a.lastUpdatePosition.y > b.lastUpdatePosition.y;
        return a.target->GetSortID() < b.target->GetSortID();
    });
    const SortOrderInfo* behind = nullptr;
    for (SortOrderInfo& info : mSortInfoSortList) {
        // If the one behind covers 60 to 63 and the next, with three renderers, starts at 62, it
        // moves to 64 and covers 64 to 66. The new range is read back because the one after it is
        // compared with that.
        if (behind && behind->maxSortOrder >= info.minSortOrder) {
            info.target->SetSortingOrder(behind->maxSortOrder + 1);
            info.minSortOrder = info.target->GetMinSortingOrder();
            info.maxSortOrder = info.target->GetMaxSortingOrder();
        }
        behind = &info;
    }
}

} // namespace game
