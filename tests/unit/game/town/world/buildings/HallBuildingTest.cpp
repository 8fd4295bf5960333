#include "game/town/world/buildings/HallBuilding.h"

#include "game/scenes/GameSceneManager.h"
#include "support/TownTest.h"

namespace game {
namespace {

using HallBuildingTest = TownTest;

TEST_F(HallBuildingTest, TheClockTowerShinesAsLongAsGoldWaits) {
    GameSceneManager::Instance(); // Commands reach their handlers through it.
    PimData& pip = MoveIn(4001);
    pip.p = 50;
    ShowTown();
    WorldManager::Instance()->OnEnterLobby();
    auto& tower = dynamic_cast<HallBuilding&>(*Field(1009).GetBuilding());
    const SceneObject& shine = *tower.Object().FindChild("ready", Depth::Descendants);
    Tick();
    EXPECT_FALSE(shine.IsActive());

    pip.e -= 301; // The last tick that it needs is due.
    Tick(2);
    EXPECT_TRUE(shine.IsActive());
    EXPECT_TRUE(tower.OnFunction({}).worked);
    EXPECT_FALSE(shine.IsActive());
}

} // namespace
} // namespace game
