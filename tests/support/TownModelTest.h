/*
 * Gives a test the town's model on a new player's save, with no scene behind it. The constructor
 * logs in and enters the lobby, and `Return` leaves it and enters again at a later date. `Put` and
 * `MoveIn` change the save first and call `SetMyWorld` afterwards, so that what they return is
 * looked up in the model as it is after the change.
 */
#pragma once

#include "game/frame/LoginState.h"
#include "game/scenes/GameSceneManager.h"
#include "game/scenes/Messages.h"
#include "game/tables/rows/ItemRows.h"
#include "game/tables/rows/TownRows.h"
#include "game/town/model/WorldManager.h"
#include "support/SaveTest.h"

namespace game {

/// A new player's town, with a session and without its picture.
class TownModelTest : public SaveTest {
protected:
    static constexpr int kFirstField = 1001; ///< The only open ones at the start are this and the next.
    static constexpr int kRock = 1003;
    static constexpr int kTower = 1009;
    static constexpr int kBigRock = 1010;

    TownModelTest() {
        GameSceneManager::Instance(); // Commands reach their handlers through it.
        LoginState::Set({.loggedIn = true, .hasSession = true, .userKey = 7});
        Enter();
    }

    static WorldManager& Town() { return *WorldManager::Instance(); }
    static void Enter() {
        // The server's time follows the test's date before the town is entered, so that after
        // `Return(60)` the town starts a minute later.
        TimeManager::Instance()->SetRealServerTime(Now());
        Town().SetMyWorld();
        Town().OnEnterLobby();
    }
    void Leave() {
        Town().OnExitLobby();
        Tick();
    }
    /// The player comes back after so many seconds.
    void Return(int64_t seconds) {
        Leave();
        SetDate(Now() + seconds);
        Enter();
        Tick();
    }

    static void Give(GoodsType goods, int64_t count) {
        // Adds only the difference: with 500 owned and 30000 wanted, 29500. With more owned than
        // wanted the number is negative, so the count goes down.
        Save().AddItem(goods, count - Save().GetItemCount(goods));
        Save().WriteDirtyCaching();
    }
    static void GiveAll() {
        for (const GoodsType goods : {GoodsType::Star, GoodsType::Gold, GoodsType::Diamond}) Give(goods, 30000);
    }
    static int TypeOn(int fieldId) {
        const BuildingWrappingData* there = Town().GetConstrutedBuilding(fieldId);
        return there ? there->type() : 0;
    }
    static int64_t IdOn(int fieldId) { return Town().GetConstrutedBuilding(fieldId)->id(); }
    /// Without asking for anything.
    static BuildingWrappingData& Put(int building, int fieldId) {
        // The record on the field is turned into the other building and keeps its id, so something
        // must already stand there.
        const int64_t id = IdOn(fieldId);
        BuildingData& record = *Save().GameCache().worldCache.buildings.Find(id);
        record.type = building;
        record.lv = TableStore::GetNullableData<BuildingTable>(building)->buildingLevel;
        Save().DirtyCaching();
        Save().WriteDirtyCaching();
        Town().SetMyWorld();
        return *Town().GetBuilding(id);
    }
    static PimWrappingData& MoveIn(int kind) {
        Save().AddPim(kind);
        Town().SetMyWorld();
        // Relies on the newest resident being last in the list.
        return *Town().GetMyPimList().back();
    }
};

} // namespace game
