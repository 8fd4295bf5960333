/*
 * Puts the clock on a wrong date, restarts the game and compares what the save holds with what it
 * held before. The first suite plays one stage on the wrong date and then goes back, with and
 * without `--offline`; the times must be the same and no finished mission may be lost. The second
 * stops the server before entering, and the week and step of the challenge must stay as they were
 * in both directions.
 */
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "support/PlayTest.h"

#include <gmock/gmock.h>

namespace game {
namespace {

class WrongDate : public PlayTest, public testing::WithParamInterface<const char*> {
protected:
    static std::string WhatLasts() {
        CachingManager& save = *CachingManager::Instance();
        return fmt::format("no ads until {}, endless hearts until {}, the gift waits: {}", save.GetAdRemovePeriodTime(),
                           save.GetHeartPeriodTime(), save.IsLoginRewardWaiting());
    }
    static std::vector<int> DoneMissions() {
        std::vector<int> done;
        for (const auto& [id, mission] : CachingManager::Instance()->GameCache().questCache.quests) {
            if (mission.done == 1) done.push_back(id);
        }
        return done;
    }
};

TEST_P(WrongDate, TakesNothingAwayByOneStage) {
    Begin(fmt::format("--reached 30 {}", GetParam()));
    Play("enter; give 2002 1; give 2001 48; win; until \"Next\"; restart; enter");
    const std::string before = WhatLasts();
    const std::vector<int> done = DoneMissions();
    for (const int days : {40, -400}) {
        // For 40 the commands are `clock 40d` and then `clock -40d`, so the comparison comes after
        // the way back and not on the wrong date.
        Play(fmt::format("clock {}d; restart; enter; win; wait 2", days));
        Play(fmt::format("clock {}d; restart; enter", -days));
        EXPECT_EQ(WhatLasts(), before) << days;
        // The stage won in between may finish further missions, so more than before is allowed,
        // but none may be missing.
        EXPECT_THAT(DoneMissions(), testing::IsSupersetOf(done)) << days;
    }
}

INSTANTIATE_TEST_SUITE_P(, WrongDate, testing::Values("", "--offline"));

/// On a server whose clock isn't heard. Its ranking would take what was won in advance.
class WrongDateFarFromTheServer : public PlayTest {};

TEST_F(WrongDateFarFromTheServer, EndsNoWeekOfTheChallengeAndBeginsNone) {
    const auto weekAndStep = [] {
        const CachingManager& save = *CachingManager::Instance();
        return std::tuple(save.GetChallengeEndTime(), save.GetChallengeStep(), save.GetChallengeStageIndex(1));
    };
    Begin("--reached 40");
    Play("enter");
    CachingManager::Instance()->SetChallengeStep();
    const auto before = weekAndStep();
    for (const bool isAhead : {true, false}) {
        Play(fmt::format("clock {}d; restart; server stop; enter", isAhead ? 8 : -20));
        EXPECT_EQ(weekAndStep(), before) << isAhead;
        Play("tap @challenge; wait 1");
        // In the round that is 8 days ahead the page must hold back Step 2, although the saved
        // step is unchanged; in the other round it must show it.
        EXPECT_EQ(Shows("Step 2"), !isAhead) << "only the server knows whether the week is over";
    }
}

} // namespace
} // namespace game
