#include "game/scenes/Messages.h"

#include "game/scenes/GameSceneManager.h"

namespace game::inline MessageExtention::delivery {

Offer OfferToScene(const std::type_info& message) {
    if (!GameSceneManager::IsInstance()) return Offer::NobodyListens;
    GameScene* scene = GameSceneManager::Instance()->GetCurScene();
    return scene && scene->OnMessage(message) ? Offer::TakenByScene : Offer::ForItsHandler;
}

void Enqueue(std::function<void()> deliver) {
    if (GameSceneManager::IsInstance()) GameSceneManager::Instance()->PostMessage(std::move(deliver));
}

} // namespace game::inline MessageExtention::delivery
