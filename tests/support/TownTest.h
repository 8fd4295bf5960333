/*
 * Shows a new player's town in a real lobby scene, for tests that look at its fields and tap them.
 * `Build` and `MoveIn` change only the records in the save and return references into it, so a
 * test can adjust them further before it calls `ShowTown`.
 */
#pragma once

#include "engine/scene/Prefab.h"
#include "game/frame/LoginState.h"
#include "game/protocol/PlayerRecords.h"
#include "game/town/model/WorldManager.h"
#include "game/town/world/BuildingField.h"
#include "game/town/world/Pim.h"
#include "game/town/world/World.h"
#include "game/town/world/WorldController.h"
#include "support/SaveTest.h"

namespace game {

/// The town of a new player's save in an empty lobby. What a test changes in the save shows after `ShowTown`.
class TownTest : public SaveTest {
protected:
    TownTest() {
        LoginState::Set({.loggedIn = true, .hasSession = true, .userKey = 7});
        Instantiate("scenes/LobbyScene", nullptr);
        WorldController::ShowTown();
        Tick();
    }

    static WorldController& Controller() { return *WorldController::Instance(); }
    static World& Town() { return *WorldController::GetCurrentWorld(); }
    static BuildingField& Field(int id) { return *Town().GetField(id); }

    static void ShowTown() {
        // The model takes in the save first, and the world is refreshed after it. The other way
        // round the world would show the model's former state.
        WorldManager::Instance()->SetMyWorld();
        Town().SetInfo();
    }
    /// Puts that building there, for free.
    static BuildingData& Build(int fieldId, int type) {
        for (auto& [id, record] : Save().GameCache().worldCache.buildings) {
            if (record.p != fieldId) continue;
            record.type = type;
            return record;
        }
        ADD_FAILURE() << "no field " << fieldId;
        // `ADD_FAILURE` only notes the failure and goes on, but there is no record to return a
        // reference to.
        std::abort();
    }
    static PimData& MoveIn(int type) {
        // The id comes from the type: type 3 gets 103. A second resident of the same type
        // therefore replaces the first.
        const int64_t id = 100 + type;
        return Save().GameCache().worldCache.pims[id] = {.id = id, .type = type, .c = type, .e = Now()};
    }

    void TapField(int id) { player::Tap(ScreenPointOf(Field(id).Object()) + Vec2{0, 20}); }
};

} // namespace game
