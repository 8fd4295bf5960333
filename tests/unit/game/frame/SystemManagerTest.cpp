/*
 * Checks the report of free disk space and the address opened for sharing, both against overridden
 * or recorded device state.
 */
#include "game/frame/SystemManager.h"

#include "engine/device/Device.h"
#include "support/EngineTest.h"

namespace game {
namespace {

using SystemManagerTest = EngineTest;

TEST_F(SystemManagerTest, AFullDiskIsNotAnUnknownOne) {
    ASSERT_TRUE(Device::Get().Override("freeDiskMegabytes", "0"));
    EXPECT_EQ(SystemManager::GetFreeSpace(), 0);
    // Zero is a real answer, and a negative number means that the device does not know.
    ASSERT_TRUE(Device::Get().Override("freeDiskMegabytes", "-1"));
    EXPECT_EQ(SystemManager::GetFreeSpace(), std::nullopt);
}

TEST_F(SystemManagerTest, ASharedLinkCannotChangeTheAddressThatItTravelsIn) {
    SystemManager::ShareText("Play!", "http://a.b/?c=é&d");
    // The & of the link must be escaped, or "d" would become a parameter of the outer address.
    EXPECT_TRUE(Device::Get().LastOpenedAddress().ends_with("?u=http%3A%2F%2Fa.b%2F%3Fc%3D%C3%A9%26d"));
}

} // namespace
} // namespace game
