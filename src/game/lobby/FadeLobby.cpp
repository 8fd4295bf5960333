/*
 * Passes one alpha to the lobby window and the top bar, which are looked up at each call, even if
 * inactive.
 */
#include "game/lobby/FadeLobby.h"

#include "game/lobby/UIWindowLobby.h"
#include "game/lobby/UIWindowTopWidget.h"
#include "game/town/windows/TownEditWindow.h"
#include "game/ui/windows/UIManager.h"

namespace game {

void FadeLobby(float alpha) {
    const UIManager* windows = UIManager::Instance();
    if (!windows) return;
    const auto changesTown = [](const UIBaseWindow& window) { return dynamic_cast<const TownEditWindow*>(&window); };
    auto* lobby = windows->FindUIWindow<UIWindowLobby>(Inactive::Include);
    // Only the lobby depends on this check; the bar below takes the alpha in either case.
    if (lobby && !windows->FindTopUI(changesTown)) lobby->SetInterfaceAlpha(alpha);
    if (auto* bar = windows->FindUIWindow<UIWindowTopWidget>(Inactive::Include)) bar->SetInterfaceAlpha(alpha);
}

} // namespace game
