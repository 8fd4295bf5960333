/*
 * Scenes that write each step as a word into one shared diary string show how the scene manager
 * orders its changes and how messages are answered. The fixture registers three of them, enters
 * the lobby and throws away what that wrote, so a test begins in a loaded lobby with an empty
 * diary. It then asks for changes or sends messages, lets three seconds tick and compares the
 * words, whose order is the order of events.
 */
#include "game/scenes/GameSceneManager.h"

#include "game/scenes/spare/SceneMessages.h"
#include "game/ui/windows/UIFade.h"
#include "support/WindowTest.h"

namespace game {
namespace {

using enum GameSceneType;

std::string gDiary;

void Write(std::string_view word) {
    gDiary += fmt::format("{}{}", gDiary.empty() ? "" : " ", word);
}

/// It notes its coming and going, and the end of a set-up that lasts a second beyond its loading.
class NotedScene : public GameScene {
public:
    using GameScene::GameScene;

    // The word comes before the base routine is awaited, so it marks the start of the step and not
    // its end; ExitScene does the same.
    Routine EnterScene(std::optional<StageData> /*data*/) override {
        Write(fmt::format("+{}", EnumName(SceneType())));
        co_await GameScene::EnterScene(std::nullopt);
    }
    Routine ExitScene() override {
        Write(fmt::format("-{}", EnumName(SceneType())));
        co_await GameScene::ExitScene();
    }
    bool OnMessage(const std::type_info& message) override {
        return SceneType() == LobbyScene && message == typeid(ProviderSigninCallback);
    }

private:
    Routine LoadSceneComplete() override {
        co_await GameScene::LoadSceneComplete();
        // This second keeps the set-up running after the loading is over. A scene that is left
        // within it doesn't write "ready", which is how the tests see that the set-up was ended.
        co_await Seconds(1);
        Write("ready");
    }
};

// The handler must be declared before the struct, since kHandler takes it as its value, and
// defined after it, since the body reads the struct's member.
bool OnNumberMessage(const struct NumberMsg& message);
struct NumberMsg {
    int number = 0;
    static constexpr auto kHandler = OnNumberMessage;
};

bool OnNumberMessage(const NumberMsg& message) {
    Write(std::to_string(message.number));
    // Posting from inside a handler puts the new message behind those already waiting: with 1 and
    // 2 in the queue the diary reads 1 2 3, not 1 3 2.
    if (message.number == 1) Post(NumberMsg{3});
    return message.number > 0;
}

class GameSceneManagerTest : public WindowTest {
protected:
    GameSceneManagerTest() {
        // PatchScene gets no scene here, so a wish for it must lead nowhere.
        for (const GameSceneType type : {LoginScene, LobbyScene, StageScene})
            Scenes().AddScene(std::make_unique<NotedScene>(type));
        Change(LobbyScene);
        Happenings();
    }

    static GameSceneManager& Scenes() { return *GameSceneManager::Instance(); }
    static void Change(GameSceneType type) { Scenes().ChangeScene(type, std::nullopt); }
    std::string Happenings() {
        // Three seconds are enough for two changes in a row and the extra second of the last
        // set-up. The exchange empties the diary, so the next call returns only what is new.
        TickFor(3);
        return std::exchange(gDiary, {});
    }
};

TEST_F(GameSceneManagerTest, OneChangeRunsAtATimeAndTheLastWishFollows) {
    const struct {
        std::vector<GameSceneType> wishes;
        std::string_view happenings;
    } cases[] = {
        {{LobbyScene, PatchScene, None}, ""},
        {{StageScene, StageScene}, "-LobbyScene +StageScene ready"},
        {{StageScene, LobbyScene}, "-LobbyScene +StageScene -StageScene +LobbyScene ready"},
        {{StageScene, LobbyScene, LoginScene}, "-LobbyScene +StageScene -StageScene +LoginScene ready"},
    };
    for (const auto& [wishes, happenings] : cases) {
        for (const GameSceneType wish : wishes) Change(wish);
        EXPECT_EQ(Happenings(), happenings);
        Change(LobbyScene);
        Happenings();
    }
    // The lobby is already the current scene, so without Force this would do nothing, as in the
    // first case above.
    Scenes().ChangeScene(LobbyScene, std::nullopt, GameSceneManager::Force::Yes);
    EXPECT_EQ(Happenings(), "-LobbyScene +LobbyScene ready");
}

TEST_F(GameSceneManagerTest, AScenesSetUpEndsWhenItIsLeft) {
    Change(StageScene);
    // Half a second is less than the set-up's extra second, so the stage is left before it could
    // write "ready".
    TickFor(0.5f);
    Change(LoginScene);
    EXPECT_EQ(Happenings(), "-LobbyScene +StageScene -StageScene +LoginScene ready");
}

TEST_F(GameSceneManagerTest, GoingHomeTwiceLeavesOnceAndDoesNotOverruleALogout) {
    Scenes().GamePlayEnd();
    Change(StageScene);
    EXPECT_EQ(Happenings(), "-LobbyScene +StageScene ready");

    // The callback runs before the stage is left, and the later GamePlayEnd must not replace the
    // login scene with the lobby.
    Scenes().ChangeTargetScene(LoginScene, [] { Write("dark"); });
    Scenes().GamePlayEnd();
    EXPECT_EQ(Happenings(), "dark -StageScene +LoginScene ready");
}

TEST_F(GameSceneManagerTest, ALogoutWhileTheStageIsBeingLeftFollowsAndTheNextStageHasItsWayHome) {
    Change(StageScene);
    Happenings();
    Change(LobbyScene);
    // The stage is already being left for the lobby, so the lobby is still entered first and the
    // login scene follows it.
    Scenes().ChangeTargetScene(LoginScene, [] { Write("dark"); });
    EXPECT_EQ(Happenings(), "-StageScene dark +LobbyScene -LobbyScene +LoginScene ready");

    Change(StageScene);
    Happenings();
    Scenes().GamePlayEnd();
    EXPECT_EQ(Happenings(), "-StageScene +LobbyScene ready");
}

TEST_F(GameSceneManagerTest, AFadeThatLeadsNowhereClearsAgain) {
    Scenes().ChangeTargetScene(LobbyScene);
    EXPECT_EQ(Happenings(), "");
    EXPECT_TRUE(UIFade::IsFadeStateEnd(Fade::None));

    Scenes().ChangeTargetScene(StageScene);
    // This change overtakes the one that was waiting for its fade: the stage is not entered, and
    // the fade must still clear.
    Change(LoginScene);
    EXPECT_EQ(Happenings(), "-LobbyScene +LoginScene ready");
    EXPECT_TRUE(UIFade::IsFadeStateEnd(Fade::None));
}

TEST_F(GameSceneManagerTest, SendAnswersForTheSceneOrTheHandler) {
    EXPECT_FALSE(Send(NumberMsg{0}));
    EXPECT_TRUE(Send(NumberMsg{2}));
    EXPECT_FALSE(Send(ErrorConnect{}));
    EXPECT_TRUE(Send(ProviderSigninCallback{}));
    // Once the play state is End, a later Idle doesn't move it.
    EXPECT_TRUE(Send(ChangePlayStateMsg{PlayStateType::End}));
    Send(ChangePlayStateMsg{PlayStateType::Idle});
    EXPECT_EQ(Scenes().GetCurScene()->PlayState(), PlayStateType::End);

    Change(StageScene);
    Happenings();
    // The same message was answered with true in the lobby; OnMessage accepts it only there.
    EXPECT_FALSE(Send(ProviderSigninCallback{}));
}

TEST_F(GameSceneManagerTest, PostedMessagesWaitForTheLoadingAndKeepTheirOrder) {
    Change(StageScene);
    Post(NumberMsg{1});
    Post(NumberMsg{2});
    // The numbers stand before "ready": posted messages wait for the loading, but not for the rest
    // of the set-up.
    EXPECT_EQ(Happenings(), "-LobbyScene +StageScene 1 2 3 ready");
}

} // namespace
} // namespace game
