#pragma once

#include "game/frame/UIEventData.h"
#include "game/lobby/LobbyInterface.h"

namespace engine {
class Label;
}

namespace game {

class StageChestButton;
class UICustomBadgeButton;
class UIDifficultySign;
class UILobbyEventGroup;
enum class StageModeType;

/// The main screen, laid over the town: the start button, the stage chest, and the ways to all else.
/// It keeps nothing of its own; `SetInfo` reads the save anew.
class UIWindowLobby : public LobbyInterface {
    COMPONENT(UIWindowLobby, LobbyInterface);

public:
    /// The lobby scene hands in its two ways out, right after the opening.
    void SetChangeSceneEvent(Callback stageSceneCallback, Callback loginSceneCallback);
    /// Opens the ready window of this stage.
    void GameStartCallBack(StageModeType mode, int stageIndex);
    /// Opens the ready window of the player's next stage.
    void OnBestStage();
    /// Shows the cleared stages, which can be played again.
    void OnStarCollectionClick();
    /// Goes back to the login scene, behind a fade. Nothing asks for it: `SendLoginScene` logs the player out as well.
    void OnChangeLoginScene();

    /// Alone, as far as the rest is away.
    void FadeStartIn();

    void SetInfo(const IUIInfoData& data) override;
    bool OnKeyEscapeExcute() override;
    bool IsKeyEscapeExcute() const override { return true; }
    void OnCreated() override;

private:
    bool IsWanted() const override { return !mIsInStory && !mIsEditing && LobbyInterface::IsWanted(); }
    void Refresh() { SetInfo({}); }
    void ShowStartButton();
    void ShowOpenFeatures();
    void AllBadgeCheck();
    void OnLocalMode();
    void OnStoryShow(const BoolEventData& isInterfaceShown);
    void OnEditModeStart();
    void OnEditModeEnd();
    void ShowUnlessTownIsBusy();

    void OnAccountConnectClick();
    void OnClickHide();
    void OnClickFaceBook();
    void OnChallengeClick();
    void OnShopClick();
    void OnMissionClick();
    void OnMailClick();
    void OnFriendClick();
    void OnGuildClick();

    // Either can begin and end during the other.
    bool mIsInStory = false; ///< Or in a lesson that has the town to itself.
    bool mIsEditing = false;

    Link<Panel> mStart;
    std::vector<Link<SceneObject>> mNormalStartButtons; ///< For a plain stage, and for a hard one.
    std::vector<Link<SceneObject>> mStartWords;         ///< Before the last stage is cleared, and afterwards.
    Link<UIDifficultySign> mHardStart;
    std::vector<Link<Label>> mStageLabelGroup;
    Link<StageChestButton> mChest;
    Link<UILobbyEventGroup> mEventGroup;
    Link<SceneObject> mBottomBar;
    Link<SceneObject> mNoticeButton;
    Link<SceneObject> mAccountConnectBtn;
    Link<SceneObject> mChallengeButton;
    Link<UICustomBadgeButton> mFriendButton;
    Link<SceneObject> mGuildButton;
    Link<UICustomBadgeButton> mShopButton;
    Link<UICustomBadgeButton> mQuestButton;
    Link<UICustomBadgeButton> mMailButton;

    Callback mChangeStageSceneCallback;
    Callback mChangeLoginSceneCallback;
};

} // namespace game
