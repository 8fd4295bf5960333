#pragma once

#include "game/ui/windows/UIBaseWindow.h"

namespace game {

enum class StageModeType;

/// The main screen, laid over the town: the start button, the stage chest, and the ways to all else.
class UIWindowLobby : public UIBaseWindow {
    COMPONENT(UIWindowLobby, UIBaseWindow);

public:
    /// The lobby scene hands in its two ways out, right after the opening.
    void SetChangeSceneEvent(Callback stageSceneCallback, Callback loginSceneCallback);
    /// Opens the ready window of this stage.
    void GameStartCallBack(StageModeType mode, int stageIndex);
    /// Opens the ready window of the player's next stage.
    void OnBestStage();
    /// Goes back to the login scene, behind a fade.
    void OnChangeLoginScene();

    void SetInfo(const IUIInfoData& data) override;
    bool OnKeyEscapeExcute() override;
    bool IsKeyEscapeExcute() const override { return true; }
};

} // namespace game
