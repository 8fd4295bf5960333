/*
 * Sets the volumes and flips the sound switch in one session, then opens a second one and asks the
 * silent speaker what is played.
 */
#include "engine/audio/SilentSpeaker.h"
#include "play/Session.h"
#include "script/Script.h"
#include "support/NoErrors.h"

namespace play {
namespace {

using namespace engine;

TEST(SoundPage, VolumesAndMutingSurviveARestart) {
    const NoErrors noErrors;
    const TemporaryFolder folder;
    const auto play = [](std::string_view script) { return PlayScript("test", script); };
    Options options = Options::ForGallery("Sound");
    // Both sessions use this folder, which is how the second can know the settings of the first.
    options.player = folder.Where();
    constexpr std::string_view kSwitch = "tap 906 258\n";
    {
        // The inner block ends this session before the next one begins on the same folder.
        const Session session(options);
        // The music to 80 per cent, the effects to 60.
        ASSERT_TRUE(play("wait 1\ntap 836 562\ntap 712 780"));
        ASSERT_TRUE(play(kSwitch));
    }
    const Session session(options);
    const SilentSpeaker& speaker = SilentSpeaker::Get();
    ASSERT_TRUE(play("wait 1\nuntil \"Muted\""));
    // Nothing has been tapped yet in this session, so the silence comes from the saved switch.
    EXPECT_EQ(speaker.RunningMusic(), "");

    ASSERT_TRUE(play(kSwitch));
    ASSERT_TRUE(play("wait 0.5\ntap \"pop\"\ntap \"pop\""));
    EXPECT_EQ(speaker.RunningMusic(), "bgm/calm");
    EXPECT_FLOAT_EQ(speaker.MusicGain(), 0.8f);
    EXPECT_EQ(speaker.Count("play/pop"), 2);
    EXPECT_FLOAT_EQ(speaker.Starts().back().playback.volume, 0.6f);
    EXPECT_NEAR(speaker.Starts().back().playback.pitch, 1.122, 0.001);
}

} // namespace
} // namespace play
