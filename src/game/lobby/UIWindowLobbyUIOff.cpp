/*
 * Holds a LobbyAway from SetInfo until OnDeactivated, and keeps the way out shut until the fade
 * has run its time. Update closes the window as soon as it is no longer the top one.
 */
#include "game/lobby/UIWindowLobbyUIOff.h"

#include "engine/core/Describe.h"
#include "game/ui/windows/UIManager.h"

namespace game {

DESCRIBE(UIWindowLobbyUIOff) {
    FIELD(mObjShow);
    FIELD(mObjBackground);
    OPERATION(OnClickClose);
}

void UIWindowLobbyUIOff::SetInfo(const IUIInfoData& data) {
    UIBaseWindow::SetInfo(data);
    mLobbyAway.emplace();
    StartRoutine(ShowButtonLater());
}

Routine UIWindowLobbyUIOff::ShowButtonLater() {
    mObjShow->SetActive(false);
    mObjBackground->SetActive(true);
    co_await Seconds(LobbyAway::kFadeSeconds, Time::Real);
    mObjShow->SetActive(true);
    mObjBackground->SetActive(false);
}

void UIWindowLobbyUIOff::Update() {
    UIBaseWindow::Update();
    // The player has tapped something in the town.
    if (!IsClose() && UIManager::Instance()->GetTopUI() != this) Close();
}

void UIWindowLobbyUIOff::OnDeactivated() {
    mLobbyAway.reset();
    UIBaseWindow::OnDeactivated();
}

void UIWindowLobbyUIOff::OnClickClose() {
    // The button shows only after the fade, so until then a press of escape is swallowed without
    // closing.
    if (mObjShow->IsActive()) Close();
}

bool UIWindowLobbyUIOff::OnKeyEscapeExcute() {
    OnClickClose();
    return true;
}

} // namespace game
