#pragma once

#include "game/scenes/GameSceneManager.h"
#include "game/ui/windows/UIManager.h"

namespace game {

/// For what opens a window when an answer comes: it runs only while the player is still where they asked, so that a
/// slow answer neither follows them into a stage nor covers what they have opened since.
///
///     RequestMailList(IfStillHere([](const auto& list) { ... }));
template <class Callback> auto IfStillHere(Callback callback) {
    const GameSceneType scene = GameSceneManager::Instance()->GetCurSceneType();
    std::vector<Ref<UIBaseWindow>> windows = UIManager::Instance()->ShownWindows();
    std::erase_if(windows, [](const Ref<UIBaseWindow>& window) { return window->IsClose(); });
    return [scene, windows = std::move(windows), callback = std::move(callback)](const auto&... answer) {
        const Ref<UIBaseWindow> front(UIManager::Instance()->GetTopUI());
        // The one from which they asked may have closed.
        const bool hasOpenedAnother = front && std::ranges::count(windows, front) == 0;
        if (GameSceneManager::Instance()->GetCurSceneType() == scene && !hasOpenedAnother) callback(answer...);
    };
}

} // namespace game
