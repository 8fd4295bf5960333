// What one hears of the whole game.

#include "content/sound/Loudness.h"
#include "engine/audio/SilentSpeaker.h"
#include "engine/core/Files.h"
#include "script/Tape.h"
#include "support/PlayTest.h"

namespace game {
namespace {

using MixTest = PlayTest;

TEST_F(MixTest, TheLobbysMusicIsHeardAndAWonStageIsNeitherLoudNorFaint) {
    Begin("--reached 12");
    Play("enter");
    // The tape lives for one call, so it holds the sound of these steps alone. The lobby may lie
    // between -26 and -22, the won stage between -18.5 and -15.5.
    const auto listen = [this](std::string_view steps) {
        player::Tape tape;
        Play(steps);
        return content::LoudnessOf(tape.Samples());
    };
    EXPECT_NEAR(listen("wait 10"), -24, 2);
    EXPECT_NEAR(listen("win"), -17, 1.5);
}

TEST_F(MixTest, TheCalmMusicBeginsAtTheResultAndGoesOnInTheLobby) {
    Begin("--reached 8");
    Play("enter; win; wait 1");
    const SilentSpeaker& speaker = SilentSpeaker::Get();
    EXPECT_EQ(speaker.RunningMusic(), "bgm/calm");
    // The same name could also mean that the music was started afresh. An unchanged number of
    // loads shows that it simply went on.
    const int loads = speaker.MusicLoads();
    Tap("home");
    WaitUntil(play::LobbyTakesTaps);
    EXPECT_EQ(speaker.RunningMusic(), "bgm/calm");
    EXPECT_EQ(speaker.MusicLoads(), loads);

    Play("win; wait 1; tap @next; wait 1; tap @start");
    WaitUntil(play::StageTakesTaps);
    EXPECT_EQ(speaker.RunningMusic(), "bgm/hard"); // Stage 10.
}

TEST_F(MixTest, AScriptWritesSoundsOfTheNextSecondsOrOfItsNextSteps) {
    const TemporaryFolder folder;
    Begin("--reached 8");
    Play(fmt::format("enter; sound {0}/a.wav 0.5; sound {0}/b.wav; wait 1; sound {0}/c.wav; wait 0.5; restart",
                     folder.Where().string()));
    constexpr size_t kHeader = 44;
    // Half the sample rate, times two channels, times two bytes: at 48'000 samples a second that
    // would be 96'000 bytes.
    constexpr size_t kBytesOfHalfASecond = player::Tape::kSampleRate / 2 * 2 * sizeof(int16_t);
    // The first sound has its length given, half a second. The others last as long as the step
    // after them: "wait 1" makes two halves, "wait 0.5" one.
    for (const auto& [name, halves] : {std::pair("a.wav", 1), {"b.wav", 2}, {"c.wav", 1}})
        EXPECT_EQ(std::filesystem::file_size(folder / name), kHeader + halves * kBytesOfHalfASecond) << name;
}

} // namespace
} // namespace game
