#pragma once

#include <memory>
#include <span>

namespace game {

enum class Shortcuts;

/// What windows need of the features above them. `app` installs its answers; those given here are the ones of a game
/// that waits for no server and shows neither videos nor advertisements.
class UIServices {
public:
    static UIServices& Current();
    /// They answer until others are installed, or the engine ends.
    static void Install(std::unique_ptr<UIServices> services);

    virtual ~UIServices() = default;

    /// For what needs a session. Opens nothing while it is shown already; whoever must log in again is offered that.
    virtual void ShowNetworkError();

    /// Whether a session is likely to be back in a moment, as after a sleep. Then `tap` runs with it; if it doesn't
    /// come, the player is told.
    virtual bool WaitsForSession(std::function<void()> /*tap*/) { return false; }

    virtual bool IsVideoPlaying() const { return false; }
    virtual void StopVideo() {}
    virtual bool IsRewardedAdPlaying() const { return false; }
    virtual void HideBanner() {}

    /// The top window wants these purses in the bar above it.
    virtual void ShowTopBar(std::span<const int> /*widgets*/, bool /*isLobby*/) {}
    /// Sends the player to a screen of a feature that the caller may not include.
    virtual void OpenShortcut(Shortcuts /*target*/) {}
    /// Shows a page in the web view, for a caller that may not include that.
    virtual void OpenWebPage(std::string_view /*link*/) {}
    /// The player has answered the quit question with yes.
    virtual void QuitGame();
};

/// For `WaitsForSession`: a button's handler, called once more unless its window has been closed meanwhile.
template <class T> std::function<void()> TapAgain(T& owner, void (T::*onClick)()) {
    return [owner = Ref<T>(&owner), onClick] {
        if (!owner || !owner->IsRunning()) return;
        if constexpr (requires { owner->IsClose(); }) {
            if (owner->IsClose()) return;
        }
        (owner.Get()->*onClick)();
    };
}

} // namespace game
