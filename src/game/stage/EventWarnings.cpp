/*
 * Decides whether leaving or replaying a stage would cost the player a winning streak or counted
 * bombs, and opens a dialog if so. Each check tests its conditions first and opens the dialog as
 * the last operand of its `&&`, so the result is true only if a dialog has really opened. On false
 * the callback goes unused, and the caller has to carry on by itself.
 */
#include "game/stage/EventWarnings.h"

#include "game/events/bomb/Bomb.h"
#include "game/events/booster/Booster.h"
#include "game/save/CachingManager.h"
#include "game/save/quests/QuestManager.h"
#include "game/stage/popups/UIWindowDialogStageEventCacel.h"
#include "game/tables/lookups/FilledText.h"
#include "game/tables/rows/StageRows.h"

namespace game {
namespace UIUtils {
namespace {

/// The warning itself. `BoosterCheck` and `BoosterReplayCheck` say when it is due.
bool BooosterCheck(const DialogCallback& callback) {
    const int step = BoosterStep();
    // Without a streak the step is 0, and no dialog opens.
    return step > 0 && UIWindowDialogStageEventCacel::Open(FilledText(TextId::StreakName, step), TextId::StreakLoss,
                                                           GetBoosterSpriteName(step), callback);
}

} // namespace

bool BombCheck(const DialogCallback& callback) {
    const int bombs = QuestManager::Instance()->GetBlockData(kCountedBomb);
    return bombs > 0 && CachingManager::Instance()->IsOpenedEvent(LimitedEvent::BOMB) != 0 &&
           UIWindowDialogStageEventCacel::Open(TextId::BombEventName, TextId::BombEventLoss, "icon_event_bomb_01",
                                               bombs, callback);
}

bool BoosterCheck(StageModeType mode, int stageIndex, const DialogCallback& callback) {
    // In normal mode only the newest stage counts: with a best stage of 40, leaving 40 warns and
    // leaving 39 doesn't. In the other modes the index plays no part.
    const bool counts = mode != StageModeType::Normal || stageIndex == CachingManager::Instance()->GetBestStageNormal();
    return counts && BooosterCheck(callback);
}

bool BoosterReplayCheck(StageModeType mode, int stageIndex, const DialogCallback& callback) {
    // The reverse of the test above: with a best stage of 40, replaying 39 warns and replaying 40
    // doesn't.
    const bool isEarlier = stageIndex < CachingManager::Instance()->GetBestStageNormal();
    return mode == StageModeType::Normal && isEarlier && BooosterCheck(callback);
}

std::string_view GetBoosterSpriteName(int streak) {
    switch (streak) {
    case 1: return "item_boost_04_thunder";
    case 2: return "item_boost_01_fire";
    case 3: return "item_boost_02_rainbow";
    default: return "";
    }
}

} // namespace UIUtils

bool WarnBeforeLeaving(std::function<void()> onConfirm) {
    const auto onAnswer = [onConfirm = std::move(onConfirm)](DialogButtonClickType click) {
        if (click == DialogButtonClickType::Confirm) onConfirm();
    };
    const StageChoice stage = CachingManager::Instance()->GetLastSelectStage();
    // The `||` stops at the first dialog that opens, so the player answers one question at most.
    // The streak comes first, and the bombs are asked about only if it needs no warning.
    return UIUtils::BoosterCheck(stage.mode, stage.index, onAnswer) || UIUtils::BombCheck(onAnswer);
}

} // namespace game
