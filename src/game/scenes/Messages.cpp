#include "game/scenes/Messages.h"

#include "game/frame/UIEvent.h"
#include "game/scenes/GameSceneManager.h"

namespace game::inline MessageExtention::delivery {
namespace {

/// The handlers that are running, each sent by the one before.
int gRunning = 0;

} // namespace

bool Deliver(const std::type_info& message, const std::function<bool()>& handler) {
    if (!GameSceneManager::IsInstance()) return false;
    GameScene* scene = GameSceneManager::Instance()->GetCurScene();
    if (scene && scene->OnMessage(message)) return true;

    ++gRunning;
    const bool isDone = handler();
    --gRunning;
    // Not in the midst of another command, whose price may be paid and its goods not given. After a refusal too: a new
    // month or a finished quest may have been noted on the way.
    if (gRunning == 0) UIEvent::Invoke<UIWriteCacingEvent>();
    return isDone;
}

void Enqueue(std::function<void()> deliver) {
    if (GameSceneManager::IsInstance()) GameSceneManager::Instance()->PostMessage(std::move(deliver));
}

} // namespace game::inline MessageExtention::delivery
