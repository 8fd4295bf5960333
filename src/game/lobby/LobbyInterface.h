#pragma once

#include "game/ui/windows/UIBaseWindow.h"

namespace game {

/// A window that lies over the town, and fades away when that is to be seen. Then it takes no taps either.
class LobbyInterface : public UIBaseWindow {
    COMPONENT(LobbyInterface, UIBaseWindow); // Fields: mInterface.

protected:
    virtual bool IsWanted() const { return mAways == 0; }
    /// Comes back or goes, as `IsWanted` says.
    void FadeInOrOut() const;
    void HideAtOnce() const;
    static void FadePart(Panel& part, float alpha);

private:
    friend class LobbyAway;

    void Leave();
    void Return();

    std::vector<Link<Panel>> mInterface; ///< All that it shows.
    int mAways = 0;                      ///< The number of `LobbyAway`s.
};

} // namespace game
