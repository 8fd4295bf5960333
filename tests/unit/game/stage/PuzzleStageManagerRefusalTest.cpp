/*
 * Enters stages that can't be built and checks that each failure ends in the lobby, with a message
 * for the player and the reason in the log. The cases are an unknown stage, a board that is too
 * wide and broken level files, entered directly or as the next stage. One helper checks the
 * outcome for all of them.
 */
#include "engine/text/ShownWords.h"
#include "game/save/CachingManager.h"
#include "game/scenes/GameSceneManager.h"
#include "game/stage/PuzzleStageManager.h"
#include "game/ui/windows/UIFade.h"
#include "game/ui/windows/UIManager.h"
#include "simulator/EnterStage.h"
#include "support/DrawnLevel.h"
#include "support/GameTest.h"
#include "support/LogLines.h"

namespace game {
namespace {

using simulator::EnterStage;

/// Not a `StageTest`, which would fail on the errors in the log.
class PuzzleStageManagerRefusalTest : public GameTest {
protected:
    PuzzleStageManagerRefusalTest() {
        CachingManager::Instance()->Initialize();
        CachingManager::Instance()->SetNormalMaxStage();
    }

    void ExpectTheLobbyAnd(std::string_view reason) {
        // The lobby alone isn't enough: the fade must be over as well, or the player would be left
        // in front of a dark screen.
        const auto isInLobby = [] {
            return GameSceneManager::Instance()->GetCurSceneType() == GameSceneType::LobbyScene &&
                   UIFade::IsFadeStateEnd(Fade::None);
        };
        EXPECT_TRUE(TickUntil(isInLobby)) << reason;
        EXPECT_TRUE(FindWords("This stage can't be opened.")) << reason;
        EXPECT_FALSE(UIManager::Instance()->QuitDialogLocked());
        const std::vector<std::string> lines = mLog.Take();
        EXPECT_TRUE(std::ranges::any_of(lines, [&](const std::string& line) { return line.find(reason) != line.npos; }))
            << reason;
    }

private:
    LogLines mLog;
};

TEST_F(PuzzleStageManagerRefusalTest, AStageThatCannotBeBuiltSaysWhyAndLeadsToTheLobby) {
    // Counted before the heart is paid, so the equal count at the end shows that a failed entry
    // gives it back.
    const int hearts = CachingManager::Instance()->GetTotalHeartCount();
    CachingManager::Instance()->PayHeartForStage();
    EnterStage(99);
    ExpectTheLobbyAnd("no such stage");
    EXPECT_EQ(CachingManager::Instance()->GetTotalHeartCount(), hearts);

    const RowRef<StageTableBase> first = Tables().GetStageTable(StageModeType::Normal, 10001);
    // The rows are drawn ten cells wide, which is the width that the log must name.
    PuzzleStageManager::Instance()->ReplaceStage(first, DrawnLevel("goals: 2 red\n rr........\n .........."));
    EnterStage(10001);
    ExpectTheLobbyAnd("10 columns wide");

    // The text breaks off after the colon, so it can't be parsed. Stage 10002 reads level file 2,
    // and the log has to name that file.
    AddContent("levels/2.json", "{ \"width\": ");
    EnterStage(10002);
    ExpectTheLobbyAnd("2.json");
}

TEST_F(PuzzleStageManagerRefusalTest, SoDoesANextStageBehindADarkScreen) {
    // This is valid JSON, but a list where a level is expected, so it fails later than a broken
    // text would.
    AddContent("levels/2.json", "[]");
    EnterStage(10001);
    // The next stage is taken from the save, so it has to be set before the fade ends and the
    // callback runs.
    CachingManager::Instance()->SetLastSelectStage(StageModeType::Normal, 10002);
    UIFade::FadeOut([] { PuzzleStageManager::Instance()->OnNextStageStart(); }, 0.3f);
    ExpectTheLobbyAnd("2.json");
}

} // namespace
} // namespace game
