#include "game/town/model/ProduceRequests.h"

#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "game/town/model/WorldManager.h"

namespace game {
namespace {

/// Null also when the town isn't there any more.
BuildingWrappingData* FindBuilding(int64_t buildingId) {
    return WorldManager::IsInstance() ? WorldManager::Instance()->GetBuilding(buildingId) : nullptr;
}

/// Null also when the server has nothing to say about it.
BuildingWrappingData* BuildingOf(const ProduceAnswer& answer) {
    const bool isBuilding = answer.type == static_cast<int16_t>(ProduceType::Building);
    return isBuilding && answer.state != ProduceAnswer::kLeaveAsItIs ? FindBuilding(answer.id) : nullptr;
}

/// When its product was to be ready, as the server has told last.
int64_t ExpectedOf(int64_t buildingId) {
    const BuildingWrappingData* building = FindBuilding(buildingId);
    return building ? building->data().e : 0;
}

/// The building stands as before the question, so that it can be asked again.
void TakeBack(int64_t buildingId, ProduceStateType asked, ProduceStateType before) {
    BuildingWrappingData* building = FindBuilding(buildingId);
    if (building && building->ProduceState() == asked) building->SetProduceState(before);
}

} // namespace

Sent RequestProduceBegin(int64_t buildingId, Response<RSProduceBeginPacketBody> callback) {
    const auto onAnswer = [=](const RSCallBackData<RSProduceBeginPacketBody>& answer) {
        // A refusal is final for this visit.
        if (answer.code == ResponseError::NO_ANSWER)
            TakeBack(buildingId, ProduceStateType::RS_BEGIN, ProduceStateType::NONE);
        BuildingWrappingData* building = answer.success ? BuildingOf(*answer.body) : nullptr;
        if (building && building->ProduceBegin(answer.body->state == ProduceAnswer::kComplete, answer.body->expected)) {
            CachingManager::Instance()->DirtyCaching();
            CachingManager::Instance()->WriteDirtyCaching();
        }
        if (callback) callback(answer);
    };
    return WebManager::Instance()->Request<RQProduceBeginPacketBody, RSProduceBeginPacketBody>(
        RQProduceBeginPacketBody{buildingId, static_cast<int16_t>(ProduceType::Building)}, onAnswer,
        RequestOptions::Silent());
}

Sent RequestProduceCheck(int64_t buildingId, Response<RSProduceCheckPacketBody> callback) {
    const auto onAnswer = [=](const RSCallBackData<RSProduceCheckPacketBody>& answer) {
        if (!answer.success) TakeBack(buildingId, ProduceStateType::RS_PRODUCE_CHECK, ProduceStateType::COMPLETE);
        BuildingWrappingData* building = answer.success ? BuildingOf(*answer.body) : nullptr;
        if (building && building->ProduceCheck(answer.body->state == ProduceAnswer::kComplete, answer.body->expected))
            CachingManager::Instance()->DirtyCaching();
        if (callback) callback(answer);
    };
    return WebManager::Instance()->Request<RQProduceCheckPacketBody, RSProduceCheckPacketBody>(
        RQProduceCheckPacketBody{buildingId, static_cast<int16_t>(ProduceType::Building), ExpectedOf(buildingId)},
        onAnswer, RequestOptions::Silent());
}

} // namespace game
