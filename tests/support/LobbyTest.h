/*
 * Sets up a test in which the lobby window opens by itself: the constructor installs UI services
 * that build the real top bar, then sets a logged-in state with a session. A test opens the lobby
 * over a save with a chosen final stage and looks at the bar and the window's parts.
 */
#pragma once

#include "game/frame/LoginState.h"
#include "game/lobby/TopBar.h"
#include "game/lobby/UIWindowLobby.h"
#include "game/lobby/UIWindowTopWidget.h"
#include "game/ui/UIServices.h"
#include "support/SaveTest.h"

namespace game {

/// The lobby's windows over a new player's save, with a session, and without scenes or a server.
class LobbyTest : public SaveTest {
protected:
    LobbyTest() {
        struct WithTopBar : UIServices {
            void ShowTopBar(std::span<const int> slots, bool isLobby) override {
                UIUtils::CreateTopWidgetUI(slots, isLobby);
            }
        };
        UIServices::Install(std::make_unique<WithTopBar>());
        LoginState::Set({.loggedIn = true, .hasSession = true, .userKey = 7});
    }

    static UIWindowTopWidget& Bar() { return *Windows().FindUIWindow<UIWindowTopWidget>(Inactive::Skip); }
    static bool IsShown(const Component& window, std::string_view part) { return PartOf(window, part).IsActive(); }

    UIWindowLobby& OpenLobbyAfter(int clearedStage) {
        // The stage goes into the save before the window opens, so that the lobby finds it there
        // while it opens.
        Save().SetFinalStage(clearedStage);
        UIWindowLobby& lobby = *Windows().OpenModalWindow<UIWindowLobby>();
        Settle();
        return lobby;
    }
};

} // namespace game
