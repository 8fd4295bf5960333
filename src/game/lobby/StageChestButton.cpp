/*
 * Shows how far the player is from the current stage chest, and opens it on a tap. Refresh and the
 * tap both read the row again and judge it by StateOf, so what the button shows and what it allows
 * follow one rule. After a prize has been sent, Refresh moves the button on to whatever chest is
 * current then.
 */
#include "game/lobby/StageChestButton.h"

#include "engine/core/Describe.h"
#include "engine/ui/OneOf.h"
#include "game/lobby/UIBoxRewardPopup.h"
#include "game/save/CachingManager.h"
#include "game/scenes/Messages.h"
#include "game/stage/commands/StageChest.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/lookups/FilledText.h"
#include "game/tables/rows/ItemRows.h"
#include "game/tables/rows/StageRows.h"
#include "game/ui/util/CountTexts.h"
#include "game/ui/util/UIExtension.h"
#include "game/ui/widgets/UICustomBadgeButton.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {
namespace {

// Refresh uses the value as an index into mRewardStageButtonGroups, so the order matters: Ahead is
// 0, the shut chest, and Ready is 1.
enum class ChestState { Ahead, Ready, AllOpened };

ChestState StateOf(const RowRef<StageRewardTable>& chest) {
    const CachingManager& save = *CachingManager::Instance();
    if (!chest) return ChestState::AllOpened;
    // For a chest at index 20, a best stage of 19 is Ahead, and from 20 on the save decides.
    if (save.GetBestClearStageNormal() < chest->stageIndex) return ChestState::Ahead;
    return save.IsStageClearGachaReward(chest->stageIndex) ? ChestState::Ready : ChestState::AllOpened;
}

} // namespace

DESCRIBE(StageChestButton) {
    FIELD(mButton);
    FIELD(mRewardStageButtonGroups);
    FIELD(mCaption);
    OPERATION(OnStageClearGachaClick);
}

void StageChestButton::Refresh() {
    const RowRef<StageRewardTable> chest = GameTableManager::Instance()->GetCurrentStageRewardTable();
    const ChestState state = StateOf(chest);
    mButton->Object().SetActive(state != ChestState::AllOpened);
    mButton->SetAlarm(state == ChestState::Ready);
    ShowOnly(mRewardStageButtonGroups, static_cast<int>(state));
    if (state == ChestState::Ahead) {
        const std::string number = UIUtils::GetCountComma(CachingManager::ConvertStageNum(chest->stageIndex));
        SetText(mCaption, FilledText(TextId::StageNumber, number));
    } else {
        SetText(mCaption, TextTables::GetText(TextId::OpenChest));
    }
}

void StageChestButton::OnStageClearGachaClick() {
    const GameTableManager& tables = *GameTableManager::Instance();
    const RowRef<StageRewardTable> chest = tables.GetCurrentStageRewardTable();
    if (const ChestState state = StateOf(chest); state != ChestState::Ready) {
        UIWindowToast::Open(state == ChestState::Ahead ? TextId::StageRewardNotReached : TextId::NoMoreStageRewards);
        return;
    }
    const RowRef<GachaTable> prize = tables.GetRandomGacha(chest->gachaType);
    // The popup expects the goods to be in the save, so it opens only after the message has been
    // accepted. A refusal leaves the chest as it was.
    if (!prize || !Send(StageClearGachaRewardMsg{chest->stageIndex, prize->itemId, prize->count})) return;
    UIBoxRewardPopup::Open(prize->itemId, prize->count);
    Refresh();
}

} // namespace game
