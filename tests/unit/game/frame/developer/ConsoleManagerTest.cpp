/*
 * Checks the developer console: commands that scenes register and remove, the lines it prints, and
 * the cheat flags. A typed line goes through the manager's console, and the printed lines are read
 * back as the answer. Output and cheats have different needs: output requires an initialized
 * console, while cheats work with the manager alone.
 */
#include "game/frame/developer/ConsoleManager.h"

#include "game/frame/developer/spare/LobbySceneConsole.h"
#include "game/frame/developer/spare/StageSceneConsole.h"
#include "support/EngineTest.h"

#include <gmock/gmock.h>

namespace game {
namespace {

using testing::HasSubstr;

class ConsoleManagerTest : public EngineTest {
protected:
    // Clearing first leaves just the answer to this line. Initialize() is called each time, so
    // repeating it must keep the registered commands.
    static std::string Answer(std::string_view line) {
        Console& console = ConsoleManager::Instance()->Initialize();
        console.Clear();
        console.Execute(line);
        std::string answer;
        for (const Console::Line& each : console.Lines()) answer += each.text + '\n';
        return answer;
    }
};

TEST_F(ConsoleManagerTest, SceneCommandsAnswerWhileTheyAreRegistered) {
    int maxLevel = 0;
    // The highest level is asked for when a command runs. Raising maxLevel later therefore takes
    // effect without registering again.
    LobbySceneConsole::RegisterCommands([&] { return maxLevel; });
    StageSceneConsole::RegisterCommands();
    EXPECT_THAT(Answer("스테이지레벨 1"), HasSubstr("[0 ~ 0] 레벨 유효범위 오류"));

    maxLevel = 30;
    // A command without its argument answers with its usage, and extra blanks around the words are
    // ignored. For the turn counter, text that is no number switches off, and a number other than
    // 0 switches on.
    const std::pair<const char*, const char*> cases[] = {
        {"스테이지레벨", "스테이지레벨 [레벨<필수>]"},
        {"스테이지레벨 0", "[0 ~ 30] 레벨 유효범위 오류\n스테이지레벨 - "},
        {"스테이지레벨 31", "오류"},
        {" 스테이지레벨  30 ", "[30]로 변경됨."},
        {"턴카운트상태 x", " 비활성시킵니다."},
        {"턴카운트상태 2", " 활성시킵니다."},
        {"도움말", "턴카운트상태 - 이동 턴"},
        {"도움말 턴카운트상태", "1:활성 상태"},
    };
    for (const auto& [line, answer] : cases) EXPECT_THAT(Answer(line), HasSubstr(answer));

    StageSceneConsole::UnRegisterCommands();
    EXPECT_THAT(Answer("턴카운트상태 1"), HasSubstr("no command"));
    EXPECT_EQ(Answer("콘솔정리"), "입력된 코맨드 키워드 정리\n");
}

TEST_F(ConsoleManagerTest, OutputNeedsTheConsoleAndCheatsNeedTheManager) {
    // Asking for a cheat must not create the manager as a side effect.
    EXPECT_FALSE(ConsoleManager::HasCheat(CheatKey{1}));
    EXPECT_FALSE(ConsoleManager::IsInstance());

    ConsoleManager& manager = *ConsoleManager::Instance();
    // The keys are bits: 3 is 1 | 2, and removing 1 leaves 2. The 6 then counts as present because
    // it shares that bit.
    manager.AddCheat(CheatKey{3});
    manager.RemoveCheat(CheatKey{1});
    EXPECT_TRUE(ConsoleManager::HasCheat(CheatKey{6}));
    EXPECT_FALSE(ConsoleManager::HasCheat(CheatKey{1}));

    // Before Initialize() there is no console, so this text is lost and is missing from the three
    // lines below.
    manager.Output("too early");
    // The list is held by reference, so the output that follows shows up in it.
    const auto& lines = manager.Initialize().Lines();
    // The line break splits the text into two lines, and the second keeps the colour as well.
    manager.OutputColor(kConsoleRed, "a\r\n{0}", 7);
    // A colour name that is not known leaves the tag in the text.
    manager.Output("<color=plaid>b");
    ASSERT_EQ(lines.size(), 3);
    EXPECT_EQ(std::pair(lines[1].text, lines[1].color), std::pair(std::string("7"), std::optional(kConsoleRed)));
    EXPECT_EQ(lines[2].text, "<color=plaid>b");
}

} // namespace
} // namespace game
