// What goes on by itself during a visit.

#include "game/town/model/WorldManager.h"
#include "game/frame/TimeManager.h"
#include "game/frame/UIEvent.h"
#include "game/protocol/PlayerRecords.h"
#include "game/save/CachingManager.h"
#include "game/town/model/ProduceRequests.h"

namespace game {
namespace {

constexpr int64_t kSecondsBetweenRequests = 2;

} // namespace

// Goes by the fields, so buildings that were replaced are left out. COMPLETE is announced again at
// each call until someone moves the state on.
void WorldManager::OnUpdateBuildingProduce() {
    const int64_t now = TimeManager::Now();
    for (const auto& [fieldId, id] : mConstructTable) {
        BuildingWrappingData* building = GetBuilding(id);
        if (!building || !building->IsTimeCheckBuilding()) continue;
        const ProduceStateType state = building->OnUpdateProduce(now);
        // While this fails, a building stays in RQ_BEGIN and is tried again at the next call.
        if (!CachingManager::Instance()->IsRegistedBuilding(id)) continue;
        if (state == ProduceStateType::RQ_BEGIN) {
            // Set together with the queueing, or the next call would queue the same building
            // twice.
            building->SetProduceState(ProduceStateType::RS_BEGIN);
            mBuildingProduceBeginQueue.push_back(id);
        } else if (state == ProduceStateType::COMPLETE) {
            UIEvent::Invoke<EventProduceComplete>({.isBuilding = true, .id = id});
        }
    }
    CheckBuildnigProduceBegin(now);
}

// Sends at most one request per call. A building that is gone is dropped before the time is noted,
// so it doesn't cost the next one a pause.
void WorldManager::CheckBuildnigProduceBegin(int64_t now) {
    if (mBuildingProduceBeginQueue.empty() || now - mLastBeginRequestTime < kSecondsBetweenRequests) return;
    const int64_t id = mBuildingProduceBeginQueue.front();
    mBuildingProduceBeginQueue.pop_front();
    if (!GetBuilding(id)) return;
    mLastBeginRequestTime = now;
    RequestProduceBegin(id);
}

void WorldManager::OnUpdatePimProduce() {
    using enum ProduceStateType;
    const int64_t now = TimeManager::Now();
    bool hasTicked = false;
    for (const auto& [id, resident] : mPimTable) {
        switch (resident->produceState()) {
        case NONE: resident->SetProduceState(PRODUCE); break;
        case PRODUCE:
        // An ill resident goes on ticking while it waits for its cure, and still grows happier if
        // the ailment leaves it some gain.
        case WAIT_REMOVE_DEBUFF: hasTicked |= resident->UpdateVerirodHappyPoint(now); break;
        case COMPLETE: UIEvent::Invoke<EventProduceComplete>({.id = id, .isFirstcheck = mIsFirstFrameCheck}); break;
        // Keeps e at now, so no ticks pile up while the gold waits to be taken.
        case WAIT_GET: resident->data().e = now; break;
        case CREATE_DEBUFF: UIEvent::Invoke<EventCreatePimDebuff>({id, mIsFirstFrameCheck}); break;
        default: break;
        }
    }
    // One write serves all residents that ticked in this call.
    if (!hasTicked) return;
    CachingManager::Instance()->DirtyCaching();
    CachingManager::Instance()->WriteDirtyCaching();
}

} // namespace game
