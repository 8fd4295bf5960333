#include "game/stage/popups/LossPopup.h"

#include "engine/core/Describe.h"
#include "game/assets/SoundManager.h"
#include "game/frame/UIEvent.h"
#include "game/stage/PuzzleStageManager.h"
#include "game/stage/commands/UIGameReultData.h"

namespace game {
namespace {

constexpr int kLossSound = 10023;

} // namespace

DESCRIBE(LossPopup) {
    OPERATION(OnGoHome);
}

void LossPopup::SetInfo(const IUIInfoData& data) {
    TimeStoppingPopup::SetInfo(data);
    UIEvent::Invoke<EventSkillCancel>();
    SoundManager::PlaySound(kLossSound);
}

void LossPopup::OnGoHome() {
    OpenFailResultPopup(AfterLoss::Home);
}

void LossPopup::OpenFailResultPopup(AfterLoss afterLoss) {
    if (IsClose()) return;
    ClosePopup();
    PuzzleStageManager::Instance()->OpenResultPopup(afterLoss, kStageLost);
}

} // namespace game
