#pragma once

#include "game/ui/windows/UIBaseWindow.h"

namespace game {

/// A window that lies over the town, and can be faded away to show that: the lobby and the top bar.
class LobbyInterface : public UIBaseWindow {
    COMPONENT(LobbyInterface, UIBaseWindow); // Fields: mInterface.

public:
    /// At 0 it takes no taps either.
    virtual void SetInterfaceAlpha(float alpha);
    /// The lobby and the top bar.
    static void ShowAll(float alpha);

protected:
    static void SetAlpha(Panel& panel, float alpha);

private:
    Link<Panel> mInterface; ///< Holds all that it shows.
};

} // namespace game
