#include "game/puzzle/board/view/StageDamageText.h"

#include "engine/ui/TouchRouter.h"
#include "game/assets/EffectManager.h"
#include "game/frame/UIEvent.h"
#include "game/puzzle/board/view/PuzzleCamera.h"

namespace game::UIEvent {
namespace {

constexpr int kHardHitFx = 119796;

Vec2 AsSeenByTheUI(Vec2 worldPosition) {
    const Camera* board = PuzzleCamera::Instance();
    const Camera* ui = TouchRouter::FindCamera();
    return board && ui ? ui->ScreenToWorld(board->WorldToScreen(worldPosition)) : worldPosition;
}

} // namespace

void SendStageDstory(int count, Vec2 worldPosition) {
    if (std::abs(count) < 2) return;
    if (SceneObject* effect = EffectManager::Instance()->GetPoolOrInstanceObject(kHardHitFx)) {
        effect->SetWorldPosition(worldPosition);
    }
    Invoke<EventStageText>(
        {StageTextType::Destory, Color{1, 0, 0, 1}, fmt::format("-{}", std::abs(count)), AsSeenByTheUI(worldPosition)});
}

} // namespace game::UIEvent
