/*
 * Opens video files in an engine with a small screen and checks the pictures drawn, the sound
 * started and the player's state. The fixture hands its options to EngineTest, so the size is set
 * before the player is created, and Shown() draws a frame and reads it back for comparison.
 */
#include "engine/video/VideoPlayer.h"

#include "engine/audio/SilentSpeaker.h"
#include "engine/render/Graphics.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/UIRoot.h"
#include "support/EngineTest.h"

namespace engine {
namespace {

EngineOptions SmallScreen() {
    EngineOptions options = HeadlessOptions();
    options.screenWidth = 108;
    options.screenHeight = 192;
    return options;
}

class VideoPlayerTest : public EngineTest {
protected:
    VideoPlayerTest() : EngineTest(SmallScreen()) {}

    /// Three seconds.
    Path Loop() { return GetEngine().Options().contentFolders.front() / "videoclips/helpers.mp4"; }

    std::vector<Pixel> Shown() {
        EXPECT_TRUE(GetEngine().Draw());
        return Graphics::Get().ReadPicture().pixels;
    }

    VideoPlayer& mPlayer = SceneObject::Create("video", &UIRoot::Get().Object()).Add<VideoPlayer>();
};

TEST_F(VideoPlayerTest, LoopsWithItsSoundAndSeeksToTheSamePictures) {
    mPlayer.Open(Loop());
    mPlayer.SetLooping(true);
    mPlayer.Play();
    Tick();
    const std::vector<Pixel> first = Shown();
    // 108 ticks are 1.8 seconds, the place that Seek() goes to below.
    Tick(108);
    const std::vector<Pixel> strike = Shown();
    EXPECT_TRUE(strike != first);

    // About 1.2 of the three seconds are left, so the video must begin again within 1.3.
    ASSERT_TRUE(TickUntil([&] { return mPlayer.Position() == 0; }, 1.3f));
    EXPECT_TRUE(Shown() == first);
    // The second round starts the sound anew, so that it stays with the pictures.
    EXPECT_EQ(SilentSpeaker::Get().Count("helpers.mp4"), 2);

    mPlayer.Pause();
    mPlayer.Seek(1.8);
    // The player is paused, so the picture must change to the sought place and then stay there for
    // half a second.
    Tick(30);
    EXPECT_TRUE(Shown() == strike);
    mPlayer.Play();
    EXPECT_NEAR(SilentSpeaker::Get().Starts().back().fromSeconds, 1.8, 0.001);
}

TEST_F(VideoPlayerTest, RefusesWhatIsNoWholeVideo) {
    const TemporaryFolder folder;
    const std::string whole = *ReadFile(Loop());
    ASSERT_TRUE(WriteFile(folder / "empty.mp4", ""));
    ASSERT_TRUE(WriteFile(folder / "head.mp4", whole.substr(0, 200)));
    ASSERT_TRUE(WriteFile(folder / "half.mp4", whole.substr(0, whole.size() / 2)));
    // A playlist for FFmpeg's concat reader, not a video. The file it names is written beside it,
    // so it isn't refused for a missing target.
    ASSERT_TRUE(WriteFile(folder / "list.mp4", "ffconcat version 1.0\nfile whole.mp4\n"));
    ASSERT_TRUE(WriteFile(folder / "whole.mp4", whole));
    for (const char* name : {"missing.mp4", "empty.mp4", "head.mp4", "half.mp4", "list.mp4"}) {
        mPlayer.Open(folder / name);
        Tick();
        EXPECT_EQ(mPlayer.GetState(), VideoPlayer::State::Failed) << name;
    }
}

TEST_F(VideoPlayerTest, PlaysThroughDamagedPictures) {
    const TemporaryFolder folder;
    std::string bytes = *ReadFile(Loop());
    // Overwrites a quarter of the file from its middle on. The length stays the same, so
    // everything behind the damage keeps its offset.
    bytes.replace(bytes.size() / 2, bytes.size() / 4, bytes.size() / 4, '\x55');
    ASSERT_TRUE(WriteFile(folder / "damaged.mp4", bytes));
    mPlayer.Open(folder / "damaged.mp4");
    mPlayer.Play();
    TickFor(3.2f);
    // 3.2 seconds are a little more than the video lasts. Without looping the position rests at
    // its end.
    EXPECT_NEAR(mPlayer.Position(), 3, 0.01);
}

} // namespace
} // namespace engine
