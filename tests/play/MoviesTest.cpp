/*
 * Plays the opening film and a fetched or streamed episode, and checks that each request is
 * answered and the game comes back. The answers are collected in mEndings by the callback from
 * Ending(), and ExpectEnd() waits for one, compares and empties the list for the next request. The
 * tests go through the ways a film can end: by itself, by a button or the back key, by another
 * request, or by never starting. Some also look at the saved episode, which must be there after a
 * full fetch and gone after a failed one.
 */
#include "engine/audio/SilentSpeaker.h"
#include "engine/scene/World.h"
#include "engine/ui/UIRoot.h"
#include "engine/video/VideoPlayer.h"
#include "game/net/UINetworkErrorPopup.h"
#include "game/ui/windows/UIManager.h"
#include "game/video/Episodes.h"
#include "game/video/MoviePlayerManager.h"
#include "game/video/UIMovieController.h"
#include "server/LocalServer.h"
#include "support/PlayTest.h"

namespace game {
namespace {

using server::WebFault;

constexpr int kEpisode = 88001;

class MoviesTest : public PlayTest {
protected:
    void EnterLobby(std::string_view options = "") {
        Begin(fmt::format("--reached 8 {}", options));
        Play("enter");
    }

    MoviePlayerManager::EndCallback Ending() {
        return [this](bool hasPlayed) { mEndings.push_back(hasPlayed); };
    }
    void PlayOpening(std::string_view path = MoviePlayerManager::kOpening) {
        Movies().ResourcePlayMovie(path, Ending());
    }
    void PlayEpisode(int index = kEpisode) { Movies().StreamingPlayMovie(index, Ending()); }

    /// The request is answered once, and the game is back.
    void ExpectEnd(bool hasPlayed, float withinSeconds = 0.5f) {
        // The further wait gives a second answer time to arrive, which would make the list longer
        // than the one expected entry. The list is emptied by the exchange, so requests can follow
        // each other in one test.
        WaitUntil([this] { return !mEndings.empty(); }, withinSeconds);
        Play("wait 0.4");
        EXPECT_EQ(std::exchange(mEndings, {}), std::vector{hasPlayed});
        EXPECT_TRUE(UIRoot::Get().GetCamera().IsRunning());
        EXPECT_NE(SilentSpeaker::Get().RunningMusic(), "");
    }

    static MoviePlayerManager& Movies() { return *MoviePlayerManager::Instance(); }
    // Needs a film on the screen, as the result of the search is used unchecked.
    static VideoPlayer& Player() { return *World::Get().FindFirst<VideoPlayer>(Inactive::Skip); }
    static bool ShowsController() { return World::Get().FindFirst<UIMovieController>(Inactive::Skip) != nullptr; }

    std::vector<bool> mEndings;
};

TEST_F(MoviesTest, TheOpeningEndsByItselfOrBySkipOrByTheBackKey) {
    EnterLobby();
    PlayOpening();
    Play("wait 4.6");
    EXPECT_TRUE(Shows("ATCHOO!"));
    // While the film runs, the camera of the windows rests and the music is silent. ExpectEnd()
    // checks that both are back.
    EXPECT_FALSE(UIRoot::Get().GetCamera().IsRunning());
    EXPECT_EQ(SilentSpeaker::Get().RunningMusic(), "");
    // 4.6 + 5.1 = 9.7 seconds without an ending, and then it must come within another 0.25. The
    // film so has to end by itself at its full length.
    Play("wait 5.1");
    EXPECT_TRUE(mEndings.empty());
    ExpectEnd(true, 0.25f);

    for (const char* wayOut : {"tap @skip", "back"}) {
        PlayOpening();
        Play(fmt::format("wait 0.5; {}", wayOut));
        ExpectEnd(true);
        // Stopping a film that has already ended must not answer its request a second time.
        Movies().StopMovie();
        EXPECT_TRUE(mEndings.empty());
    }

    PlayOpening();
    Play("wait 0.5; tap @opening_off; restart");
    EXPECT_FALSE(Movies().IsOpeningVideo());
}

TEST_F(MoviesTest, AnEpisodeIsFetchedOnceAndFollowsItsController) {
    EnterLobby();
    PlayEpisode();
    // The three seconds after the pause show that the controller stays open as long as the film is
    // paused. Once it plays, the controller is still there after 1.8 seconds and gone after 2.2.
    Play("until \"Pip needs a home\"; tap 540 960; wait 0.4; tap @pause; wait 3");
    ASSERT_TRUE(ShowsController());
    const double paused = Player().Position();
    Play("tap @forward; wait 0.4");
    EXPECT_NEAR(Player().Position(), paused + 5, 0.01);
    EXPECT_TRUE(Shows("Three stars, four walls"));
    // The first step takes back the 5 seconds gone forward, and the second ends close to the
    // start.
    Play("tap @backward; wait 0.4; tap @backward; wait 0.4");
    EXPECT_NEAR(Player().Position(), 0.15, 0.01);
    EXPECT_TRUE(Shows("Pip needs a home"));
    Play("tap @play; wait 1.8");
    EXPECT_TRUE(ShowsController());
    Play("wait 0.4");
    EXPECT_FALSE(ShowsController());

    // A finger on the slider seeks, and keeps the controller open.
    Play("tap 540 960; wait 0.4; press 245 700; wait 0.1; move 245 960; wait 2.5");
    // The finger's last place on the slider stands for 7.5 seconds, and the film plays on for the
    // 2.5 that it is held there.
    EXPECT_NEAR(Player().Position(), 7.5 + 2.5, 0.2);
    EXPECT_TRUE(ShowsController());
    Play("release 245 960; wait 2.2");
    EXPECT_FALSE(ShowsController());
    Play("tap 540 960; wait 0.4; tap @exit");
    ExpectEnd(true);

    // Without a server the episode can come only from the file saved the first time.
    Play("server stop");
    PlayEpisode();
    Play("until \"Pip needs a home\"; back");
    ExpectEnd(true);

    // Another film in the same folder, which deleting the episodes must leave alone.
    const Path other = Episodes::GetSaveFileFullPath(kEpisode).replace_filename("minekr.mp4");
    ASSERT_TRUE(WriteFile(other, "not an episode"));
    Episodes::DeleteOvaFiles();
    EXPECT_FALSE(Episodes::IsExistOvaFile(kEpisode) || Episodes::IsExistOvaFiles());
    EXPECT_TRUE(std::filesystem::exists(other));
}

TEST_F(MoviesTest, ARequestEndsTheFilmBeforeOnlyOnceThoughThatStartsItselfAgain) {
    EnterLobby();
    int rounds = 0;
    // The first call makes rounds 1 and starts the opening. The episode's request ends that film,
    // which makes it 2 and starts the opening anew; the episode is then answered with false. The
    // limit of 50 keeps a mistake here from going round forever.
    MoviePlayerManager::EndCallback playAgain = [&](bool) {
        if (++rounds < 50) Movies().ResourcePlayMovie(MoviePlayerManager::kOpening, playAgain);
    };
    playAgain(true);
    Play("wait 0.5");
    PlayEpisode();
    EXPECT_EQ(rounds, 2);
    EXPECT_EQ(mEndings, std::vector{false});
    // Ended here, while rounds and playAgain still exist, because the running film's callback
    // refers to both.
    End();
}

TEST_F(MoviesTest, AStreamedEpisodeIsNotKept) {
    EnterLobby("--developer");
    Play("console \"episode stream\"; console \"episode 1\"; until \"Pip needs a home\"; back; wait 0.1");
    EXPECT_FALSE(Movies().IsShown());
    EXPECT_FALSE(Episodes::IsExistOvaFiles());
}

TEST_F(MoviesTest, AFilmThatNeverStartsGivesTheGameBack) {
    EnterLobby();
    PlayOpening("videoclips/missing.mp4");
    ExpectEnd(false);
    // An index without an episode.
    PlayEpisode(kEpisode + 500);
    ExpectEnd(false);

    const Path saved = Episodes::GetSaveFileFullPath(kEpisode);
    for (const WebFault fault : {WebFault::Missing, WebFault::Cut, WebFault::Stall}) {
        Device().Server()->Web().AddFault(fault, "cottage.mp4");
        PlayEpisode();
        // Eleven seconds, as a stalled fetch is given up only after a while. No part of a film may
        // be left in the folder afterwards.
        ExpectEnd(false, 11);
        EXPECT_TRUE(std::filesystem::is_empty(saved.parent_path())) << EnumName(fault);
    }

    Device().Server()->Web().AddFault(WebFault::Stall, "cottage.mp4");
    PlayEpisode();
    // The back key during the fetch answers false, whereas in a running episode it answers true.
    Play("wait 1; back");
    ExpectEnd(false);

    // A saved file that can't be played is removed, so it isn't taken for the episode next time.
    ASSERT_TRUE(WriteFile(saved, "damaged"));
    PlayEpisode();
    ExpectEnd(false);
    EXPECT_FALSE(Episodes::IsExistOvaFile(kEpisode));
}

TEST_F(MoviesTest, OfflineAnEpisodeSaysSoAndTheHelpersPageStillLoops) {
    EnterLobby("--offline --zips");
    PlayEpisode();
    ExpectEnd(false);
    EXPECT_TRUE(UIManager::Instance()->FindUIWindow<UINetworkErrorPopup>(Inactive::Skip));

    Play("back; wait 0.5; lesson 600800; wait 4.5");
    // Two starts within 4.5 seconds mean that the short film has begun again by itself.
    EXPECT_EQ(SilentSpeaker::Get().Count("helpers.mp4"), 2);
}

} // namespace
} // namespace game
