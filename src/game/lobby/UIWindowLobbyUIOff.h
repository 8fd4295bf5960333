#pragma once

#include "game/lobby/LobbyAway.h"
#include "game/ui/windows/UIBaseWindow.h"

namespace game {

/// Fades the lobby and the top bar away, so that the player can look at the town. They return when it goes, which it
/// also does once another window opens.
class UIWindowLobbyUIOff : public UIBaseWindow {
    COMPONENT(UIWindowLobbyUIOff, UIBaseWindow);

public:
    void SetInfo(const IUIInfoData& data) override;
    void OnDeactivated() override;
    bool OnKeyEscapeExcute() override;
    bool IsKeyEscapeExcute() const override { return true; }

private:
    void Update() override;
    Routine ShowButtonLater();
    void OnClickClose();

    Link<SceneObject> mObjShow;
    Link<SceneObject> mObjBackground; ///< Catches all taps during the fade.
    std::optional<LobbyAway> mLobbyAway;
};

} // namespace game
