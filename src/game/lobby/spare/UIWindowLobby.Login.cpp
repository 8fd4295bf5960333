/*
 * Fades the screen out and in again, and between the two runs the stored callback if the lobby
 * still exists.
 */
#include "game/lobby/UIWindowLobby.h"

#include "game/ui/windows/UIFade.h"

namespace game {

void UIWindowLobby::OnChangeLoginScene() {
    constexpr float kSeconds = 0.5f;
    const auto inTheDark = [lobby = Ref<UIWindowLobby>(this)] {
        if (lobby && lobby->mChangeLoginSceneCallback) lobby->mChangeLoginSceneCallback();
    };
    UIFade::FadeInOut(inTheDark, kSeconds, 0, kSeconds);
}

} // namespace game
