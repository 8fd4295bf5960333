/*
 * Counts itself in at both windows when it is built and out again when it is destroyed. Several
 * may overlap, and a window comes back only when the last has gone.
 */
#include "game/lobby/LobbyAway.h"

#include "game/lobby/UIWindowLobby.h"
#include "game/lobby/UIWindowTopWidget.h"
#include "game/ui/windows/UIManager.h"

namespace game {

LobbyAway::LobbyAway()
    : mLobby(UIManager::Instance()->FindUIWindow<UIWindowLobby>(Inactive::Include)),
      mTopBar(UIManager::Instance()->FindUIWindow<UIWindowTopWidget>(Inactive::Include)) {
    if (mLobby) mLobby->Leave();
    if (mTopBar) mTopBar->Leave();
}

LobbyAway::~LobbyAway() {
    if (mLobby) mLobby->Return();
    if (mTopBar) mTopBar->Return();
}

void LobbyAway::FadeStartIn() const {
    if (mLobby) mLobby->FadeStartIn();
}

} // namespace game
