#include "game/lobby/LobbyInterface.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Tweeners.h"
#include "game/lobby/UIWindowLobby.h"
#include "game/lobby/UIWindowTopWidget.h"
#include "game/ui/windows/UIManager.h"

namespace game {

DESCRIBE(LobbyInterface) {
    FIELD(mInterface);
}

void LobbyInterface::SetInterfaceAlpha(float alpha) {
    SetAlpha(*mInterface, alpha);
}

void LobbyInterface::ShowAll(float alpha) {
    const UIManager& windows = *UIManager::Instance();
    if (auto* lobby = windows.FindUIWindow<UIWindowLobby>(Inactive::Include)) lobby->SetInterfaceAlpha(alpha);
    if (auto* bar = windows.FindUIWindow<UIWindowTopWidget>(Inactive::Include)) bar->SetInterfaceAlpha(alpha);
}

void LobbyInterface::SetAlpha(Panel& panel, float alpha) {
    const bool comesBack = alpha == 1 && !panel.Object().IsActive();
    panel.Object().SetActive(alpha > 0);
    if (comesBack) return LetIn(panel.Object());
    BeginTweener<AlphaTweener>(panel.Object(), 0, alpha);
}

void LobbyInterface::LetIn(SceneObject& part) {
    constexpr float kSeconds = 0.25f;
    part.SetActive(true);
    BeginTweener<AlphaTweener>(part, 0, 0);
    BeginTweener<AlphaTweener>(part, kSeconds, 1);
}

} // namespace game
