/*
 * These tests cover which sounds may start, how long they count against their row's limit, and how
 * muting, volume and missing files affect effects and music. The fixture replaces the sound table
 * with six known rows, and a silent speaker records what would be heard. Effects are followed
 * through references that turn empty when a sound ends; music has a single source, which the tests
 * ask for its state.
 */
#include "game/assets/SoundManager.h"

#include "engine/audio/Audio.h"
#include "engine/audio/SilentSpeaker.h"
#include "engine/core/Assets.h"
#include "engine/device/Application.h"
#include "game/assets/VibrationManager.h"
#include "game/packages/AssetBundleManager.h"
#include "support/GameTest.h"

namespace game {
namespace {

// The first six are row indexes in the fixture's table; kBuiltInClick is not in that table and
// must play all the same.
enum Sound { kCalm = 1, kStage, kOnce, kTwice, kFirstTimeOnly, kNoClip, kBuiltInClick = 110'000'001 };

class SoundManagerTest : public GameTest {
protected:
    SoundManagerTest() {
        AddContent("tables/sound.csv", "index,soundType,name,bundleLoad,playCount,volume\n"
                                       "1,BGM,calm.ogg,1,1,0.5\n2,BGM,stage,1,2,1\n3,Play,win.ogg,1,1,0.5\n"
                                       "4,Play,lose,1,2,1\n5,UI,coin,1,0,1\n6,UI,nothing,1,1,1\n");
        ReloadContent();
    }

    static SoundManager& Sounds() { return *SoundManager::Instance(); }
    static MusicSource& Music() { return Audio::Get().Music(); }
    bool PlaysInNextTick(int index) {
        // A tick passes first, so that two attempts never fall into the same one.
        Tick();
        return static_cast<bool>(SoundManager::PlaySound(index));
    }
};

TEST_F(SoundManagerTest, ARowAllowsOnlySoManyAtOnce) {
    // The playCount column sets the limit, except that 0 lets a sound play a single time and never
    // again. kNoClip has a count of 1 but no file, so it never plays.
    for (const auto& [index, allowed] : {std::pair{kOnce, 1}, {kTwice, 2}, {kFirstTimeOnly, 1}, {kNoClip, 0}}) {
        int played = 0;
        for (int attempt = 0; attempt < 4; ++attempt) played += PlaysInNextTick(index);
        EXPECT_EQ(played, allowed) << "row " << index;
    }
    TickFor(3);
    EXPECT_TRUE(PlaysInNextTick(kOnce));
    EXPECT_FALSE(PlaysInNextTick(kFirstTimeOnly));
    EXPECT_FALSE(PlaysInNextTick(77));
    EXPECT_TRUE(PlaysInNextTick(kBuiltInClick));
}

TEST_F(SoundManagerTest, ASoundCountsATenthOfASecondBeyondItsEndAlsoWhileTheGameStandsStill) {
    // Game time stands still, so both the sound's end and the wait after it must be measured in
    // real time.
    Clock::Get().SetTimeScale(0);
    const Ref<EffectSource> sound = SoundManager::PlaySound(kOnce, 2);
    EXPECT_EQ(sound->Pitch(), 2);
    ASSERT_TRUE(TickUntil([&] { return !sound; }));
    Tick(2);
    // A tenth of a second is 6 ticks. This attempt comes 3 ticks after the end and is refused; the
    // next comes 8 ticks after it and plays.
    EXPECT_FALSE(PlaysInNextTick(kOnce));
    Tick(4);
    EXPECT_TRUE(PlaysInNextTick(kOnce));
}

TEST_F(SoundManagerTest, StoppingMakesRoomAtOnceAndAStaleHandleStopsNothing) {
    const Ref<EffectSource> first = SoundManager::PlaySound(kOnce);
    SoundManager::StopSound(first);
    const Ref<EffectSource> second = SoundManager::PlaySound(kOnce);
    // This handle belongs to the sound that was already stopped. It must not reach the second one,
    // which still takes up the row's only place.
    SoundManager::StopSound(first);
    EXPECT_TRUE(second);
    EXPECT_FALSE(PlaysInNextTick(kOnce));
}

TEST_F(SoundManagerTest, MutingEffectsStopsThemAndLetsNoneStart) {
    const Ref<EffectSource> sound = SoundManager::PlaySound(kOnce);
    Sounds().SetEffectSoundMute(true);
    EXPECT_FALSE(sound);
    EXPECT_FALSE(PlaysInNextTick(kOnce));
    Sounds().SetEffectSoundMute(false);
    // The sound that muting stopped no longer counts, or the row's limit of 1 would refuse this
    // one.
    EXPECT_TRUE(PlaysInNextTick(kOnce));
}

TEST_F(SoundManagerTest, MutedMusicWaitsAtItsBeginning) {
    Sounds().SetBGMMute(true);
    SoundManager::PlaySound(kCalm);
    // Lifting the pause must not start the music as long as it is muted.
    Sounds().PauseBGMSound(false);
    TickFor(1);
    EXPECT_EQ(SilentSpeaker::Get().RunningMusic(), "");
    Sounds().SetBGMMute(false);
    EXPECT_EQ(SilentSpeaker::Get().RunningMusic(), "bgm/calm");
    // The second spent muted has not moved the music on.
    EXPECT_EQ(Music().Position(), 0);
}

TEST_F(SoundManagerTest, MusicThatWasStoppedWhileMutedStaysAwayAndCanStartAgain) {
    SoundManager::PlaySound(kCalm);
    Sounds().SetBGMMute(true);
    // Stopping has to forget the wanted music even while nothing is heard, or unmuting would bring
    // it back.
    Sounds().StopBgmSound();
    Sounds().SetBGMMute(false);
    EXPECT_FALSE(Music().IsPlaying());
    SoundManager::PlaySound(kCalm);
    EXPECT_TRUE(Music().IsPlaying());
}

TEST_F(SoundManagerTest, MissingMusicBeginsOnceItIsThereIfItIsStillWanted) {
    AddContent("tables/sound.csv", "index,soundType,name,bundleLoad,playCount,volume\n1,BGM,late,0,1,1\n");
    ReloadContent();
    SoundManager::PlaySound(1);
    // The row exists but its file does not, so the manager remembers the wish until the music is
    // stopped or PlayMissingMusic finds the file.
    EXPECT_TRUE(Sounds().LacksMusic());
    Sounds().StopBgmSound();
    EXPECT_FALSE(Sounds().LacksMusic());

    SoundManager::PlaySound(1);
    AddContent("sound/bgm/late.ogg", *Assets::Get().Read("sound/bgm/calm.ogg"));
    Sounds().PlayMissingMusic();
    EXPECT_EQ(SilentSpeaker::Get().RunningMusic(), "bgm/late");
    EXPECT_FALSE(Sounds().LacksMusic());
}

TEST_F(SoundManagerTest, VolumeIsTheRowsTimesThePlayers) {
    SoundManager::PlaySound(kCalm);
    const Ref<EffectSource> sound = SoundManager::PlaySound(kOnce);
    Sounds().SetConfig(0.8f, 0.4f);
    // Row 0.5 times player 0.4 gives 0.2, also for a sound that was already playing when the
    // setting changed.
    EXPECT_FLOAT_EQ(sound->Volume(), 0.2f);
    EXPECT_FLOAT_EQ(SoundManager::PlaySound(kTwice)->Volume(), 0.4f);

    Sounds().SetBGMVolume(0.25f);
    TickFor(0.4f);
    // Three factors meet here: row 0.5, player 0.8 and the 0.25 just set give 0.1, once the change
    // has had time to take effect.
    EXPECT_FLOAT_EQ(Music().Volume(), 0.1f);
    SoundManager::PlaySound(kStage);
    // The 0.25 held for the previous piece only: the new one has row 1 times player 0.8.
    EXPECT_FLOAT_EQ(Music().Volume(), 0.8f);
}

TEST_F(SoundManagerTest, VibrationAsksTheSettingWhenItIsCalled) {
    std::optional<Application::Rumble>& rumble = Application::Get().rumble;
    // Delayed by half a second and called while vibration is still allowed, so it comes although
    // the setting is off by then. The two later calls are made with the setting off and do
    // nothing.
    VibrationManager::Haptic(HapticKind::HeavyImpact, 0.5f);
    VibrationManager::SetVibrate(false);
    VibrationManager::Vibrate();
    VibrationManager::TriggerSelection();
    TickFor(0.4f);
    EXPECT_FALSE(rumble);
    TickFor(0.2f);
    EXPECT_TRUE(rumble);
}

TEST_F(SoundManagerTest, ACharactersClipPlaysOnceItsPackageIsOpen) {
    AddContent("templates/characters/baa.ogg", *Assets::Get().Read("sound/ui/click.ogg"));
    AddContent("tables/sound.csv", "index,soundType,name,bundleLoad,playCount,volume\n7,Character,baa,1,9,1\n");
    ReloadContent();
    EXPECT_TRUE(PlaysInNextTick(7));
    AssetBundleManager::Instance()->Release();
    // The row's 9 places are far from used up; it is the closed package that keeps the clip from
    // playing.
    EXPECT_FALSE(PlaysInNextTick(7));
    AssetBundleManager::Instance()->LoadFileAssetBundle("characters");
    EXPECT_TRUE(PlaysInNextTick(7));
}

TEST_F(SoundManagerTest, PausedMusicThatIsAskedForAgainStartsOver) {
    SoundManager::PlaySound(kStage);
    Sounds().PauseBGMSound(true);
    const int loads = SilentSpeaker::Get().MusicLoads();
    SoundManager::PlaySound(kStage);
    EXPECT_EQ(SilentSpeaker::Get().RunningMusic(), "bgm/stage");
    // Another load shows that the music began anew and was not merely resumed.
    EXPECT_GT(SilentSpeaker::Get().MusicLoads(), loads);
}

} // namespace
} // namespace game
