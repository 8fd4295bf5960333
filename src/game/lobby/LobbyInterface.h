#pragma once

#include "game/ui/windows/UIBaseWindow.h"

namespace game {

/// A window that lies over the town, and can be faded away to show that. `FadeLobby` fades all of them.
class LobbyInterface : public UIBaseWindow {
    COMPONENT(LobbyInterface, UIBaseWindow); // Fields: mInterface.

public:
    /// At 0 it takes no taps either.
    virtual void SetInterfaceAlpha(float alpha);

protected:
    static void SetAlpha(Panel& panel, float alpha);

private:
    Link<Panel> mInterface; ///< Holds all that it shows.
};

} // namespace game
