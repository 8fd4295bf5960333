/*
 * Prepares the save and the login state for the attendance calendar, the battle pass, and the
 * challenge with its results, then opens the window. The challenge samples with progress or a
 * result share BeginChallenge, which writes progress and ranking to the save. ChallengeWon builds
 * a won result on top of that, and ScoreChallenge adds a score to it.
 */
#include "gallery/WindowSamples.h"
#include "game/events/attendance/UIWindowAttendance.h"
#include "game/events/battlepass/UIGetMedalExplainPopup.h"
#include "game/events/battlepass/UIWindowBattlePass.h"
#include "game/frame/LoginState.h"
#include "game/frame/TimeManager.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "game/save/Settings.h"
#include "game/stage/challenge/UIChallengeRewardPopUp.h"
#include "game/stage/challenge/UIWindowGameResultChallenge.h"
#include "game/stage/challenge/UIWindowStageChallenge.h"
#include "game/stage/spare/UIWindowGameResult.h"
#include "game/tables/rows/AttendanceRows.h"
#include "game/tables/rows/ItemRows.h"

namespace gallery {
namespace {

using namespace game;

void OpenCalendar(int lastGift) {
    AttendanceCache& attend = CachingManager::Instance()->GameCache().userCache.attend;
    attend.lastRewardIndex = lastGift;
    // The date is the end of the day as TimeManager gives it, not the present moment.
    attend.lastRewardDate = TimeManager::Instance()->DayExpire();
    Open<UIWindowAttendance>();
}

/// With some medals in March, so that a few levels are reached.
void OpenPass(int64_t goldenPasses) {
    LoginState::Set({.loggedIn = true, .hasSession = true, .userKey = 7});
    CachingManager& save = *CachingManager::Instance();
    save.AddPlayPassTicketItem(36);
    // The table passes 0 for the free side and 1 for the bought one.
    save.AddItem(Settings().attendanceId, goldenPasses);
    for (const RowRef<PlayPassTable>& level : GetPassLevels()) {
        // Levels below 30 medals are marked as taken on the free track. With 36 medals, a level at
        // 30 to 36 would be reached but not yet taken.
        if (level->medalTotal < 30) save.AddPlayPassReceive(level->index, PassTrack::Free);
    }
    Open<UIWindowBattlePass>();
}

/// In fourteenth place, and without a heart. With the list still fresh, it isn't asked for.
void BeginChallenge(int steps) {
    CachingManager& save = *CachingManager::Instance();
    // Adding the negated total leaves none: with 5 hearts, -5 is added.
    save.AddItem(GoodsType::Heart, -save.GetTotalHeartCount());
    save.ChallengeInfoExpireRefrsh();
    StageCache& stages = save.GameCache().stageCache;
    stages.challenge.finalStage = static_cast<int16_t>(steps);
    stages.challenge.trophy = 3 * steps;
    // The whole record is replaced, which also empties the ranking, so opening the sample again
    // doesn't pile up rows. Without steps the player has rank 0. The last change of rank lies 75
    // seconds back.
    stages.challengeInfo = {.rank = steps > 0 ? 14 : 0, .rankingChangeTime = Clock::Get().UtcSeconds() - 75};
    // Nobody is ranked yet in this case, so the list stays empty.
    if (steps == 0) return;
    constexpr const char* kNames[] = {"Maple", "Otto", "Tilly", "Bean", "Button", "Clover", "Marmalade the Great"};
    for (int rank = 1; rank <= 20; ++rank) {
        // Rank 14 must match the player's rank set above. The other names repeat after seven: rank
        // 1 and rank 8 are both Otto.
        const std::string name = rank == 14 ? "You" : kNames[rank % std::size(kNames)];
        // The second value falls from 31 at rank 1 to 12 at rank 20. The third is 2 for even
        // ranks, and 12 or 14 for odd ones.
        stages.challengeInfo.ranking.push_back({rank, std::max(3, 32 - rank), rank % 2 == 0 ? 2 : 11 + rank % 4, name});
    }
}

void OpenChallenge(int steps) {
    // Resets the login, so that one left by the battle pass doesn't carry over.
    LoginState::Set({});
    BeginChallenge(steps);
    Open<UIWindowStageChallenge>();
}

// Besides returning the result, this writes the challenge to the save, so it has to run before the
// result window opens.
UIGameReultData ChallengeWon() {
    BeginChallenge(10); // The last, so that "next" leads to no stage.
    return {.mMode = StageModeType::Challenge,
            .mFirstClear = true,
            .mResult = kStageWon,
            .mGrade = 3,
            .mStageId = 20010,
            .mHartCount = 1,
            .mReceived = {{.itemId = 10, .quantity = 95}}};
}

void ScoreChallenge() {
    UIGameReultData result = ChallengeWon();
    // The three numbers belong together: 10 percent of 12340 is 1234. Change them as a set.
    result.mScore = 12340;
    result.mEventRate = 10;
    result.mEvnetScore = 1234;
    Open<UIWindowGameResult>(result);
}

// clang-format off
const WindowSamples kSamples("Gifts", {
    {"UIWindowAttendance", "fourth day", BackKey::Closes, [] { OpenCalendar(10004); }},
    {"UIWindowBattlePass", "free side", BackKey::Closes, [] { OpenPass(0); }},
    {"UIWindowBattlePass", "bought", BackKey::Closes, [] { OpenPass(1); }},
    {"UIGetMedalExplainPopup", "", BackKey::Stays, [] { Open<UIGetMedalExplainPopup>(); }},
    {"UIWindowStageChallenge", "ranked", BackKey::Closes, [] { OpenChallenge(7); }},
    {"UIWindowStageChallenge", "nobody yet", BackKey::Closes, [] { OpenChallenge(0); }},
    {"UIChallengeRewardPopUp", "", BackKey::Closes, [] { Open<UIChallengeRewardPopUp>()->SetRankingIndex(3); }},
    {"UIWindowGameResultChallenge", "", BackKey::Stays, [] { Open<UIWindowGameResultChallenge>(ChallengeWon()); }, 3.2f},
    {"UIWindowGameResult", "a challenge", BackKey::Stays, ScoreChallenge, 3.2f},
});
// clang-format on

} // namespace
} // namespace gallery
