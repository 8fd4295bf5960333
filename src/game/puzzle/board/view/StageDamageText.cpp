/*
 * Shows a hit of two or more as an effect on the board and a red number on the screen.
 */
#include "game/puzzle/board/view/StageDamageText.h"

#include "game/assets/EffectManager.h"
#include "game/frame/UIEvent.h"
#include "game/puzzle/board/view/BoardAndScreen.h"

namespace game::UIEvent {
namespace {

constexpr int kHardHitFx = 119796;

} // namespace

void SendStageDstory(int count, Vec2 worldPosition) {
    // The sign doesn't count: 3 and -3 both show as -3, while -1, 0 and 1 show nothing.
    if (std::abs(count) < 2) return;
    if (SceneObject* effect = EffectManager::Instance()->GetPoolOrInstanceObject(kHardHitFx)) {
        effect->SetWorldPosition(worldPosition);
    }
    Invoke<EventStageText>({StageTextType::Destory, Color{1, 0, 0, 1}, fmt::format("-{}", std::abs(count)),
                            PuzzleBoardToUIScreenPoint(worldPosition)});
}

} // namespace game::UIEvent
