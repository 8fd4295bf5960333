#include "game/lobby/LobbyInterface.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Panel.h"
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
    panel.SetAlpha(alpha);
    panel.Object().SetActive(alpha > 0);
}

} // namespace game
