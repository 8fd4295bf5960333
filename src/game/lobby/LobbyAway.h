#pragma once

#include "engine/core/Ref.h"
#include "game/frame/Game.h"

namespace game {

class LobbyInterface;
class UIWindowLobby;

/// Fades the lobby and the top bar away for as long as it lives, so that one can look at the town.
class LobbyAway {
public:
    /// To go, and to come back.
    static constexpr float kFadeSeconds = 0.25f;

    LobbyAway();
    ~LobbyAway();
    LobbyAway(const LobbyAway&) = delete;
    LobbyAway& operator=(const LobbyAway&) = delete;

    /// The start button comes back, ahead of the rest.
    void FadeStartIn() const;

private:
    // Neither outlives its scene, but this may.
    Ref<UIWindowLobby> mLobby;
    Ref<LobbyInterface> mTopBar;
};

} // namespace game
