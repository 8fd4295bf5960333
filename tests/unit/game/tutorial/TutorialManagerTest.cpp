/*
 * Plays lessons from a table made up for each test and checks which one runs, how it ends and
 * whether it then counts as seen. UseLessons has to come first, because the manager picks its
 * lessons from the reloaded rows. What should follow a lesson is handed over as a callback, mostly
 * a note in the diary, which TakeDiary reads and empties.
 */
#include "game/tutorial/TutorialManager.h"

#include "game/tables/rows/StageRows.h"
#include "game/tutorial/TutorialStepBase.h"
#include "support/SaveTest.h"

namespace game {
namespace {

constexpr int kLesson = 7;

class TutorialManagerTest : public SaveTest {
protected:
    static TutorialManager& Lessons() { return *TutorialManager::Instance(); }
    static bool IsSeen(int id = kLesson) { return TutorialManager::IsCompleteStep(id); }
    static const StageTableBase* FirstStage() { return TableStore::GetData<NormalStageTable>(10001).Get(); }

    /// The step 6006031 is the crates' page, and 6001011 a scene.
    void UseLessons(std::string_view rows) {
        AddContent("tables/tutorial.csv",
                   fmt::format("index,condition,conditionValue,step,className,skip,skipOffline,end\n{}\n", rows));
        ReloadContent();
    }
};

TEST_F(TutorialManagerTest, TheRowDecidesWhatTheBackKeyDoes) {
    const struct {
        // The rest of a row from step on. In "{6006031},TutorialInGame,1,0,0" skip is 1,
        // skipOffline 0 and end 0, so the back key closes the lesson but leaves it unseen.
        std::string_view stepsToEnd;
        bool opens, goesOn, isSeen;
    } cases[] = {
        {"{6006031},TutorialInGame,1,0,1", true, false, true},   {"{6006031},TutorialInGame,1,0,0", true, false, false},
        {"{6006031},TutorialInGame,0,1,1", false, false, true},  // nobody is logged in
        {"\"{99,0,0}\",TutorialStep1,1,0,1", true, false, true}, // a step without a row is passed over
        {"{6006031},TutorialStep1,0,0,1", false, false, true},   // so is a page that has no place to show
        {"{6006031},TutorialInGame,0,0,1", true, true, false},
    };
    // Each case has an index of its own, 2 to 7, so a lesson seen in one can't keep the next from
    // starting. The case whose lesson goes on stands last, as a lesson still running would refuse
    // another.
    for (int id = 1; const auto& each : cases) {
        SCOPED_TRACE(each.stepsToEnd);
        UseLessons(fmt::format("{},3,10001,{}", ++id, each.stepsToEnd));
        Lessons().StageStartTutorial(FirstStage(), Note("ended"));
        EXPECT_EQ(Lessons().IsTutorialPlay(), each.opens);
        Windows().IsEscapeExcute();
        EXPECT_EQ(Lessons().IsTutorialPlay(), each.goesOn);
        EXPECT_EQ(TakeDiary(), each.goesOn ? "" : "ended");
        EXPECT_EQ(IsSeen(id), each.isSeen);
    }
}

TEST_F(TutorialManagerTest, ASecondLessonIsRefusedAndTheFlowGoesOnOnce) {
    UseLessons("7,3,10001,{6006031},TutorialInGame,1,0,1\n8,3,10002,{6006031},TutorialInGame,1,0,1");
    Lessons().StageStartTutorial(FirstStage(), Note("ended"));
    // While 7 plays this neither replaces it nor marks 8 as seen.
    Lessons().RunStep(8);
    EXPECT_EQ(Lessons().PlayingTutorialIndex(), kLesson);
    Lessons().TutorialStepStop();
    EXPECT_EQ(TakeDiary(), "ended");
    EXPECT_TRUE(IsSeen());
    EXPECT_FALSE(IsSeen(8));
}

TEST_F(TutorialManagerTest, WhatFollowsALessonMayBeTheNextInTheSameWindow) {
    UseLessons("7,3,10001,{6006031},TutorialInGame,1,0,1\n8,3,10002,{6006031},TutorialInGame,1,0,1");
    // The callback starts 8 while 7 is still being ended, so the rest of that ending must not wipe
    // out what the callback has set up.
    Lessons().StageStartTutorial(FirstStage(), [] { Lessons().RunStep(8); });
    Lessons().TutorialStepStop();
    Settle();
    EXPECT_EQ(Lessons().PlayingTutorialIndex(), 8);
    Lessons().TutorialStepStop();
    EXPECT_TRUE(IsSeen(8));
}

TEST_F(TutorialManagerTest, AStoppedLessonTakesItsSceneAlong) {
    UseLessons("7,5,10001,{6001011},TutorialInGame,1,0,0");
    Lessons().StageEndTutorial(FirstStage());
    EXPECT_TRUE(IsSeen()) << "an end lesson that saves nothing itself is shown only once";
    Lessons().TutorialStepStop();
    EXPECT_TRUE(Windows().ShownWindows().empty());
}

TEST_F(TutorialManagerTest, ASceneThatMovedToAStageAlreadyWonComesWithTheNextWinThatHasNone) {
    UseLessons("7,5,10001,{6001011},TutorialInGame,1,0,1\n8,5,10002,{6001011},TutorialInGame,1,0,1");
    const auto playedAfter = [](int stage) {
        Lessons().StageEndTutorial(TableStore::GetData<NormalStageTable>(stage).Get());
        const int played = Lessons().PlayingTutorialIndex();
        Lessons().TutorialStepStop();
        return played;
    };
    // 10002 has a row of its own, so 8 plays. 10003 has none, so 7, left over from 10001, is made
    // up for. By 10004 both are seen, and 0 means that nothing plays.
    EXPECT_EQ(playedAfter(10002), 8);
    EXPECT_EQ(playedAfter(10003), kLesson);
    EXPECT_EQ(playedAfter(10004), 0);
}

TEST_F(TutorialManagerTest, AWinCompletesTheStartLessonWhateverItsRowSays) {
    UseLessons("7,3,10001,{6006031},TutorialInGame,1,0,0");
    // The row's end is 0, so the mark must come from the win itself.
    Lessons().StageStartTutorialEnd(FirstStage());
    EXPECT_TRUE(IsSeen());
}

TEST_F(TutorialManagerTest, TheLobbysGreetingsWaitForTheLessonOfTheBestStage) {
    UseLessons("7,1,10003,{6006031},TutorialInGame,1,0,1");
    // The row asks for stage 10003: after two cleared stages the greeting comes at once, after
    // three it waits until the lesson is confirmed.
    ClearStages(2);
    Lessons().RunLobbyTutorial(Ailing::No, Note("greeting"));
    EXPECT_EQ(TakeDiary(), "greeting");

    ClearStages(3);
    Lessons().RunLobbyTutorial(Ailing::No, Note("greeting"));
    Settle();
    EXPECT_EQ(TakeDiary(), "");
    Tap(*Windows().GetTopUI(), "confirm");
    EXPECT_EQ(TakeDiary(), "greeting");
}

TEST_F(TutorialManagerTest, TheGuideToLinkingIncludesItsSequel) {
    UseLessons("500005,2,1,{6006031},TutorialInGame,1,0,1");
    // 500006 has no row here, so its mark can come only from ending 500005.
    Lessons().EndStep(500005);
    EXPECT_TRUE(IsSeen(500006));
}

} // namespace
} // namespace game
