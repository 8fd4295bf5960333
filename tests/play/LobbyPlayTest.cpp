/*
 * Plays the lobby and the ways into and out of it: rest, stages, windows over it, days that pass
 * and a server that fails. The tests drive the game with short scripts and then look at what is
 * shown and what is saved. Waits stand between the steps because buttons and windows need time to
 * arrive, and conditions of unknown length are awaited instead. Where the connection matters,
 * faults are set on the server inside this process, after the steps that still need its answers.
 */
#include "engine/scene/World.h"
#include "engine/ui/UIRoot.h"
#include "game/account/GameAccountManager.h"
#include "game/lobby/LobbyEntry.h"
#include "game/lobby/Purse.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "game/save/Settings.h"
#include "game/shop/purchase/MailBadge.h"
#include "game/ui/windows/UIIndicator.h"
#include "server/LocalServer.h"
#include "support/Allocations.h"
#include "support/PlayTest.h"

namespace game {
namespace {

class LobbyPlay : public PlayTest {};

// Offline, since the server in this process allocates when it answers a ping.
TEST_F(LobbyPlay, TheWholeGameRestsThereWithoutAllocating) {
    Begin("--reached 16 --offline");
    Play("enter; wait 3");
    // Counted only after three seconds of rest, so that what entering the lobby allocates is left
    // out. The five seconds after it must add nothing at all.
    const size_t allocations = AllocationCount();
    player::Wait(5);
    EXPECT_EQ(AllocationCount() - allocations, 0u);
}

TEST_F(LobbyPlay, TheTopBarLeavesTheBoardFreeAfterAContinue) {
    Begin("--reached 8");
    // An inactive purse counts as gone, since it covers nothing.
    const auto showsAPurse = [] { return World::Get().FindFirst<Purse>(Inactive::Skip) != nullptr; };
    Play("enter; lose; wait 1");
    EXPECT_TRUE(showsAPurse());
    Play("tap @continue; wait 2");
    EXPECT_FALSE(showsAPurse());
}

TEST_F(LobbyPlay, ItsButtonsReturnHoweverALookAtTheTownEnds) {
    Begin("--reached 30");
    Play("enter; wait 1");
    constexpr std::array buttons{"start", "shop", "menu"};
    // A tap on a plot ends the look in its own way: the plot's window opens, and closing it must
    // bring the buttons back.
    constexpr const char* kPlotIsTapped = "tap 335 690; until \"Carrot patch\"; wait 1; back";
    for (const std::string_view end : {"tap @show", "back", kPlotIsTapped, "restart; enter"}) {
        SCOPED_TRACE(end);
        // In each round all three buttons must first be gone, or their return would prove nothing.
        Play("tap @hide; wait 0.3");
        EXPECT_TRUE(std::ranges::none_of(buttons, play::CanTap));
        Play(end);
        Play("wait 1");
        EXPECT_TRUE(std::ranges::all_of(buttons, play::CanTap));
    }
}

TEST_F(LobbyPlay, ItsButtonsStayInTheirPlacesWhileTheConnectionIsAway) {
    Begin("--reached 30");
    Play("enter; wait 1");
    const SceneObject& pass = *UIRoot::Get().Object().FindChild("pass", Depth::Descendants);
    // Taken while the server still runs, so the sign for the lost connection can't have moved
    // anything yet.
    const Vec2 place = pass.WorldPosition();
    Play("server stop; wait 1");
    EXPECT_EQ(pass.WorldPosition(), place);
    Play("tap @link; until \"No connection\"");
}

TEST_F(LobbyPlay, WhoeverStaysThereIsGreetedEachMorningOnceNothingStandsInTheWay) {
    struct Case {
        std::string_view atNight, inTheMorning;
    };
    // True while a gift is due but not yet given, which here means that something stands in its
    // way.
    const auto isGiftWaiting = [] { return CachingManager::Instance()->IsLoginRewardWaiting(); };
    Begin("--reached 20");
    Play("enter; wait 1; skip 1d; until \"For you!\"");
    EXPECT_FALSE(isGiftWaiting());
    // Each round ends with the gift's window open, so the next one begins with it. The first case
    // leaves it there, and the others close it and then put a menu, a held finger or a stage in
    // the way.
    for (const auto& [atNight, inTheMorning] : {
             Case{"wait 1", "back; wait 1"}, // Yesterday's gift stands open.
             Case{"back; wait 1; tap @menu; wait 1", "back"},
             Case{"back; wait 1; press 540 900; wait 0.1; move 540 800; wait 0.1", "release 540 800"},
             Case{"back; wait 1; tap @start; wait 1; tap @start; wait 5", "win; tap @home"},
         }) {
        SCOPED_TRACE(inTheMorning);
        Play(atNight);
        // Two days pass, and still just one greeting is awaited below.
        Play("skip 1d; wait 4; skip 1d; wait 4");
        EXPECT_TRUE(isGiftWaiting());
        Play(inTheMorning);
        Play("until \"Daily gift\"; until \"For you!\"");
        EXPECT_FALSE(isGiftWaiting());
    }
}

// The challenge is entered once before the week passes. Finding "Step 1" again afterwards shows
// that the game didn't hold on to the old one.
TEST_F(LobbyPlay, WhoComesBackToItAfterAWeekFindsTheNewChallenge) {
    Begin("--reached 60");
    Play("enter; tap @challenge; until \"Step 1\"; back; wait 1; away 7d; wait 5; enter; tap @challenge; until \"Step "
         "1\"");
}

TEST_F(LobbyPlay, WhoStaysThereOverTheChallengesEndIsCalledToItsPrize) {
    // The player is in the lobby in the first case and in the challenge's own window in the second
    // when the time runs out.
    for (const std::string_view stay : {
             "wait 300; tap @challenge; until \"This week’s challenge has ended.\"; tap \"OK\"",
             "tap @challenge; wait 300; back",
         }) {
        // Four minutes before three o'clock, so the 300 seconds of waiting carry the player past
        // it. The win before that earns the prize.
        Begin("--reached 60 --date 2027-01-06T14:56");
        Play("enter; tap @challenge; until \"Step 1\"; tap \"Step 1\"; wait 1; tap @start; wait 3; win; tap @home; "
             "enter");
        Play(stay);
        Play("wait 1");
        EXPECT_TRUE(MailBadge::IsShown()) << stay;
    }
}

TEST_F(LobbyPlay, AStageTakesItsFirstTapSoonAfterStart) {
    Begin("--reached 12");
    Play("enter; tap @start; wait 1; tap @start");
    constexpr float kAllItsShows = 3.8f; // Half of that the button and the goals.
    WaitUntil(play::StageTakesTaps, kAllItsShows);
}

TEST_F(LobbyPlay, ADeadConnectionTakesNoTapsForLongAndLosesNothing) {
    using Fault = server::LocalServer::Fault;
    Begin("--reached 8");
    Play("enter; win");
    // Set after the win and before the way home, so the lobby's first requests are the ones that
    // get no answer.
    Device().Server()->SetFaults([](const auto&) { return Fault{Fault::Kind::Lose}; });
    Tap("home");
    WaitUntil([] { return Scene() == GameSceneType::LobbyScene && UIIndicator::IsIndicate(); });
    // The sign that blocks taps must be gone after about a second, although the game still counts
    // as logged in and hasn't given up on the answer.
    player::Wait(1.1f);
    EXPECT_FALSE(UIIndicator::IsIndicate());
    EXPECT_TRUE(GameAccountManager::IsLogging());

    // Only when the game has given up does the server answer again. It must then log in by itself
    // and send off what was still to be saved.
    WaitUntil([] { return !GameAccountManager::IsLogging(); });
    Device().Server()->SetFaults({});
    WaitUntil([] { return GameAccountManager::IsLogging() && !CachingManager::Instance()->IsAsyncCaching(); });
}

TEST_F(LobbyPlay, WhatFailsAfterThePlayerHasGoneToAStageIsToldWithoutStoppingIt) {
    using Fault = server::LocalServer::Fault;
    Begin("--reached 40");
    Play("enter; tap @friends; wait 1; tap @add; wait 1");
    // The friends' windows are open by now, so it is the request behind @ask that gets lost. The
    // script leaves at once, and the message reaches the player in the stage, which must still
    // take taps.
    Device().Server()->SetFaults([](const auto&) { return Fault{Fault::Kind::Lose}; });
    Play("tap @ask; back; wait 0.5; tap @start; wait 1; tap @start; until \"No connection\"");
    EXPECT_TRUE(play::StageTakesTaps());
}

TEST_F(LobbyPlay, TheLoginsPresentIsTakenOnceHoweverOftenTheLobbyIsEntered) {
    Begin("--reached 31 --date 2027-03-07T10:00"); // A Sunday, whose second login brings the present.
    Play("enter; wait 2; restart; enter; wait 1");
    CachingManager& save = *CachingManager::Instance();
    // Shows that the present was taken on the second login. Without it, the checks at the end
    // would pass for nothing.
    ASSERT_TRUE(save.IsUseHeartPeriod());
    // While the endless hearts last, no present is taken anyway.
    save.GameCache().inventoryCache.items.Erase(Settings().heartUnlimit);
    // Runs the lobby's entry once more without a new login. With the endless hearts erased, only
    // the memory of the present taken keeps it from coming again, be it by mail or directly.
    LobbyEnterShowUI();
    Play("wait 1");
    EXPECT_TRUE(save.GetMailList().empty());
    EXPECT_FALSE(save.IsUseHeartPeriod());
}

} // namespace
} // namespace game
