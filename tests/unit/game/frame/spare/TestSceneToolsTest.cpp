/*
 * Runs two scene tools that are looked up by type name, feeding them held keys, a tap and the back
 * key.
 */
#include "engine/device/Application.h"
#include "engine/scene/SceneObject.h"
#include "script/Player.h"
#include "support/EngineTest.h"

namespace engine {
namespace {

using SceneToolsTest = EngineTest;

TEST_F(SceneToolsTest, HeldKeysMoveAnObjectAlongItsOwnAxes) {
    SceneObject& walker = SceneObject::Create("walker");
    walker.Add(*FindType("WASDMovement"));
    // Both keys together ask for (1, 1) on the object's own axes, which a turn of 45 degrees
    // points straight up, so x stays 0.
    walker.SetRotation(45);
    Input::Get().SetHeld('w', true);
    Input::Get().SetHeld('d', true);
    Tick(2);
    EXPECT_NEAR(Distance(walker.Position(), {0, 2}), 0, 1e-5);
}

TEST_F(SceneToolsTest, AClickLocksTheCursorAndTheBackKeyFreesIt) {
    SceneObject::Create("cursor").Add(*FindType("LockedCursor"));
    player::Tap({10, 10});
    EXPECT_TRUE(Application::Get().cursorLocked);
    player::Do({.kind = InputEvent::Kind::Key, .key = Key::Back});
    EXPECT_FALSE(Application::Get().cursorLocked);
}

} // namespace
} // namespace engine
