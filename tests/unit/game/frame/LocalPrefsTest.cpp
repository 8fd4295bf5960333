/*
 * Checks the typed access to stored preferences and the move of a login token into a file of its
 * own. The value types share one set of keys, so a value written as one type can be read as
 * another. The token test inspects the files themselves, each time after a tick.
 */
#include "game/frame/LocalPrefs.h"

#include "engine/device/Preferences.h"
#include "support/EngineTest.h"

namespace game::LocalPrefs {
namespace {

using LocalPrefsTest = EngineTest;

TEST_F(LocalPrefsTest, ReadingStoresTheDefault) {
    EXPECT_TRUE(GetBoolFromKey("flag", true));
    // The read above stored its default as 1, so the 7 is not used.
    EXPECT_EQ(GetIntFromKey("flag", 7), 1);
    SetIntFromKey("flag", 2);
    // A stored number other than 0 or 1 reads as false, whatever the default.
    EXPECT_FALSE(GetBoolFromKey("flag", true));
}

TEST_F(LocalPrefsTest, ALongStoresNoDefaultAndReadsZeroWhenSpoilt) {
    EXPECT_EQ(GetLongFromKey("time", 5), 5);
    EXPECT_FALSE(HasKey("time"));
    SetLongFromKey("time", INT64_MIN);
    EXPECT_EQ(GetLongFromKey("time", 5), INT64_MIN);
    SetStringFromKey("time", "abc");
    // Unreadable text gives 0 and not the default of 5, and afterwards "abc" can no longer be read
    // back.
    EXPECT_EQ(GetLongFromKey("time", 5), 0);
    EXPECT_EQ(GetStringFromKey("time"), "");
}

TEST_F(LocalPrefsTest, AnOldPlainTokenMovesToAFileThatOnlyItsOwnerReads) {
    const Path plain = GetEngine().PlayerFolder() / "preferences.txt";
    const Path secrets = GetEngine().PlayerFolder() / "secrets.txt";
    // The result of the read is used unchecked, so the file must exist, also after the token was
    // deleted.
    const auto holdsToken = [](const Path& file) { return ReadFile(file)->find("sesame") != std::string::npos; };
    // Writing past LocalPrefs puts the token into the plain file, as an old save has it.
    Preferences::Get().Set(PREFS_STRING_AUTH_ACCTOKEN, "sesame");
    Tick();

    // This read is what starts the move.
    EXPECT_EQ(GetStringFromKey(PREFS_STRING_AUTH_ACCTOKEN), "sesame");
    Tick();
    EXPECT_FALSE(holdsToken(plain));
    EXPECT_TRUE(holdsToken(secrets));
    EXPECT_EQ(std::filesystem::status(secrets).permissions(), std::filesystem::perms{0600});

    DeleteKey(PREFS_STRING_AUTH_ACCTOKEN);
    Tick();
    EXPECT_FALSE(holdsToken(secrets));
}

} // namespace
} // namespace game::LocalPrefs
