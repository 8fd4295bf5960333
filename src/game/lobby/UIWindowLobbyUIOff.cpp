#include "game/lobby/UIWindowLobbyUIOff.h"

#include "engine/core/Describe.h"
#include "engine/motion/Tweens.h"
#include "game/lobby/FadeLobby.h"
#include "game/ui/windows/UIManager.h"

namespace game {
namespace {

constexpr float kFadeSeconds = 0.25f;

} // namespace

DESCRIBE(UIWindowLobbyUIOff) {
    FIELD(mObjShow);
    FIELD(mObjBackground);
    OPERATION(OnClickClose);
}

void UIWindowLobbyUIOff::SetInfo(const IUIInfoData& data) {
    UIBaseWindow::SetInfo(data);
    mObjShow->SetActive(false);
    mObjBackground->SetActive(true);
    mTweenHide = TweenValue(*this, 1.0f, 0.0f, kFadeSeconds, FadeLobby).In(Time::Real).Then([this] { OnHideEnd(); });
}

void UIWindowLobbyUIOff::OnHideEnd() {
    mObjShow->SetActive(true);
    mObjBackground->SetActive(false);
}

void UIWindowLobbyUIOff::Update() {
    UIBaseWindow::Update();
    // The player has tapped something in the town.
    if (!IsClose() && UIManager::Instance()->GetTopUI() != this) Close();
}

void UIWindowLobbyUIOff::OnDeactivated() {
    mTweenHide.Kill();
    FadeLobby(1);
}

void UIWindowLobbyUIOff::OnClickClose() {
    if (mObjShow->IsActive()) Close();
}

bool UIWindowLobbyUIOff::OnKeyEscapeExcute() {
    OnClickClose();
    return true;
}

} // namespace game
