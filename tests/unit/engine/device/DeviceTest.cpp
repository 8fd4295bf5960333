/*
 * Checks the facts that the game learns about its device, how developers override them, and which
 * addresses it agrees to open. Most tests use the device that the fixture's engine provides. The
 * last one starts a windowed engine instead and compares its facts with environment variables that
 * the test has set through Variable.
 */
#include "engine/device/Device.h"

#include "engine/device/Preferences.h"
#include "support/EngineTest.h"

namespace engine {
namespace {

using DeviceTest = EngineTest;

TEST_F(DeviceTest, KeepsItsIdUnlessThatIsNoSafeFolderName) {
    const std::string id = Device::Get().Facts().id;
    EXPECT_EQ(Device::Get().Facts().id, id);
    // The id is kept among the preferences. One that could lead out of its folder is replaced by a
    // new id of the same length.
    Preferences::Get().Set("DEVICE_ID", "../elsewhere");
    EXPECT_EQ(Device::Get().Facts().id.size(), id.size());
    EXPECT_NE(Device::Get().Facts().id, id);
}

TEST_F(DeviceTest, DevelopersOverrideFacts) {
    Device& device = Device::Get();
    EXPECT_TRUE(device.Override("language", "ko-KR"));
    EXPECT_TRUE(device.Override("freeDiskMegabytes", "3"));
    // A refused text leaves the fact alone, so the 3 from the line before is still there at the
    // end.
    EXPECT_FALSE(device.Override("freeDiskMegabytes", "plenty"));
    EXPECT_FALSE(device.Override("mood", "good"));
    EXPECT_FALSE(device.Override("id", "../elsewhere"));
    EXPECT_EQ(device.Facts().language, "ko-KR");
    EXPECT_EQ(device.Facts().freeDiskMegabytes, 3);
}

TEST_F(DeviceTest, OpensWebAddressesOnly) {
    // The scheme counts in either case, but it must stand at the very start and be followed by a
    // clean address. Refused ones do not replace the last opened address.
    EXPECT_TRUE(Device::Get().OpenAddress("HTTPS://example.org/?a=1&b=2"));
    for (const char* bad : {"", "file:///etc/passwd", "--help", " http://a", "http://a\nb", "httpx://a"}) {
        EXPECT_FALSE(Device::Get().OpenAddress(bad)) << bad;
    }
    EXPECT_EQ(Device::Get().LastOpenedAddress(), "HTTPS://example.org/?a=1&b=2");
}

/// Sets a variable of the environment for as long as it lives.
class Variable {
public:
    // Keeps only the pointer to the name, which must therefore outlive this object, as a literal
    // does.
    Variable(const char* name, const char* value) : mName(name) {
        if (const char* old = std::getenv(name)) mOld = old;
        setenv(name, value, 1);
    }
    // A variable that did not exist is removed again, since an empty one is not the same as none.
    ~Variable() { mOld ? setenv(mName, mOld->c_str(), 1) : unsetenv(mName); }

private:
    const char* mName;
    std::optional<std::string> mOld;
};

TEST(Device, TheRealOneAsksTheSystem) {
    const TemporaryFolder folder;
    // Declared before the engine, so they are set when it starts and restored only after it has
    // ended. POSIX counts zones westward: KST-9 lies nine hours east of UTC, hence the positive
    // offset below.
    const Variable silence("SDL_AUDIODRIVER", "dummy"), locale("LC_ALL", "pt_BR.UTF-8"), zone("TZ", "KST-9");
    const Engine engine({.mode = EngineOptions::Mode::Windowed, .playerFolder = folder / "not/made/yet"});

    const DeviceFacts facts = Device::Get().Facts();
    EXPECT_EQ(facts.language, "pt-BR");
    EXPECT_EQ(facts.country, "BR");
    EXPECT_EQ(facts.timeZone, "KST-9");
    EXPECT_EQ(facts.utcOffsetSeconds, 9 * 3600);
    // Shifting by 20 turns bytes into units of 1048576.
    EXPECT_EQ(facts.totalDiskMegabytes, std::filesystem::space(folder.Where()).capacity >> 20);
}

} // namespace
} // namespace engine
