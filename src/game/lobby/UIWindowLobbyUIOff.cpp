#include "game/lobby/UIWindowLobbyUIOff.h"

#include "engine/core/Describe.h"
#include "engine/motion/Tweens.h"
#include "game/lobby/UIWindowLobby.h"
#include "game/lobby/UIWindowTopWidget.h"
#include "game/town/windows/TownEditWindow.h"
#include "game/ui/windows/UIManager.h"

namespace game {
namespace {

constexpr float kFadeSeconds = 0.25f;

void FadeInterfaces(float alpha) {
    const UIManager* windows = UIManager::Instance();
    if (!windows) return;
    // A window that changes the town hides the lobby too, and brings it back itself.
    const auto changesTown = [](const UIBaseWindow& window) { return dynamic_cast<const TownEditWindow*>(&window); };
    auto* lobby = windows->FindUIWindow<UIWindowLobby>(Inactive::Include);
    if (lobby && !windows->FindTopUI(changesTown)) lobby->SetInterfaceAlpha(alpha);
    if (auto* bar = windows->FindUIWindow<UIWindowTopWidget>(Inactive::Include)) bar->SetInterfaceAlpha(alpha);
}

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
    mTweenHide =
        TweenValue(*this, 1.0f, 0.0f, kFadeSeconds, FadeInterfaces).In(Time::Real).Then([this] { OnHideEnd(); });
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
    FadeInterfaces(1);
}

void UIWindowLobbyUIOff::OnClickClose() {
    if (mObjShow->IsActive()) Close();
}

bool UIWindowLobbyUIOff::OnKeyEscapeExcute() {
    OnClickClose();
    return true;
}

} // namespace game
