/*
 * Opens the sheet of a lost stage with a sound and an event that cancels skills. The ways out meet
 * in OpenFailResultPopup, which closes this popup before the result opens.
 */
#include "game/stage/popups/LossPopup.h"

#include "engine/core/Describe.h"
#include "engine/ui/Widget.h"
#include "game/assets/SoundManager.h"
#include "game/frame/UIEvent.h"
#include "game/stage/PuzzleStageManager.h"
#include "game/stage/commands/UIGameReultData.h"
#include "game/stage/screen/StageDusk.h"
#include "game/stage/screen/UIWindowStageScreen.h"

namespace game {
namespace {

constexpr int kLossSound = 10023;

} // namespace

DESCRIBE(LossPopup) {
    FIELD(mFrame);
    OPERATION(OnGoHome);
}

void LossPopup::SetInfo(const IUIInfoData& data) {
    TimeStoppingPopup::SetInfo(data);
    UIEvent::Invoke<EventSkillCancel>();
    SoundManager::PlaySound(kLossSound);
    // The screen makes room by the height of the frame; without a stage screen this is skipped.
    if (auto* screen = UIWindowStageScreen::Instance()) screen->Dusk().MakeRoomFor(mFrame->Size().y);
}

void LossPopup::OnGoHome() {
    OpenFailResultPopup(AfterLoss::Home);
}

void LossPopup::OpenFailResultPopup(AfterLoss afterLoss) {
    // A popup that is closed already stops here, so a second tap opens no second result.
    if (IsClose()) return;
    ClosePopup();
    PuzzleStageManager::Instance()->OpenResultPopup(afterLoss, kStageLost);
}

} // namespace game
