#pragma once

#include "engine/core/Routine.h"
#include "game/frame/FsmState.h"
#include "game/scenes/StageData.h"
#include "game/tables/rows/WindowRows.h"

#include <functional>
#include <typeinfo>

namespace game {

enum class PlayStateType { Idle, Pause, Resume, Suspend, End };

/// One of the five places that the player can be in; they stand in src/app/scenes/. Each is made once and entered any
/// number of times. An override runs the routine of the base at the point that suits it.
class GameScene : public FsmState, public Referable {
public:
    using Callback = std::function<void()>;

    explicit GameScene(GameSceneType type) : mSceneType(type) {}

    GameSceneType SceneType() const { return mSceneType; }
    /// Until the base's `LoadSceneComplete` has ended. Meanwhile it gets no update and no posted message.
    bool IsLoading() const { return mIsLoading; }
    const std::optional<StageData>& GetStageData() const { return mStageData; }
    PlayStateType PlayState() const { return mPlayState; }
    void SetPlayState(PlayStateType state) { mPlayState = state; }

    /// The scene that has to come first, if there is one at present. It is entered instead, with this one's payload.
    virtual std::optional<GameSceneType> Detour() const { return std::nullopt; }
    /// Runs `LoadSceneBegin`, then `LoadSceneComplete`, then builds the scene's windows in advance.
    virtual Routine EnterScene(std::optional<StageData> stageData);
    virtual Routine ExitScene();
    /// Leaves behind a fade. `callback` runs while the screen is dark.
    virtual void ExitGame(GameSceneType target, Callback callback);
    /// True takes the message away from its handler.
    virtual bool OnMessage(const std::type_info& /*message*/) { return false; }
    bool Update() override;

    /// Builds these windows, one in each frame. Behind a cover, so that play doesn't halt when they first open.
    static Routine PreloadWindows(std::vector<const TypeInfo*> windows);

protected:
    /// Loads the engine scene that the payload names, if it names one.
    virtual Routine LoadSceneBegin();
    virtual Routine LoadSceneComplete();
    virtual PreLoadType WindowsToPreload() const { return PreLoadType::None; }
    /// The atlases that its windows and effects draw from. They are loaded before `LoadSceneComplete`, behind the
    /// cover.
    virtual std::vector<std::string_view> AtlasesToPreload() const { return {}; }
    /// Covers the screen before the scene is left.
    virtual void FadeOut(Callback whenCovered, float seconds);
    /// The screen is dark, and the scene is about to be left.
    virtual void OnFadedOut() {}

    /// The routine ends when the scene is left. What must outlast that is started on `GameSceneManager`.
    RoutineHandle StartCoroutine(Routine routine) { return mRoutines.Start(std::move(routine)); }
    /// A callback that does nothing once this visit of the scene is over.
    Callback DuringThisVisit(Callback callback);
    /// Goes on by itself, also if the scene is left.
    static void StartUnloadingUnusedAssets();

private:
    friend class GameSceneManager;

    struct Departure {
        GameSceneType target;
        Callback callback;
    };

    void EndVisit();
    void Depart();
    Routine Preload();

    GameSceneType mSceneType;
    bool mIsLoading = false;
    std::optional<StageData> mStageData;
    PlayStateType mPlayState = PlayStateType::Idle;
    /// Set while the screen darkens for `ExitGame`.
    std::optional<Departure> mDeparture;
    RoutineOwner mRoutines;
};

/// The player has signed in at a platform. The login, lobby and stage scenes take it, and do nothing.
struct ProviderSigninCallback {
    static constexpr auto kHandler = nullptr;
};

/// Raises `EventEscape` if the back key went down in this tick, unless a text field has the keyboard.
void PassOnBackKey();

} // namespace game
