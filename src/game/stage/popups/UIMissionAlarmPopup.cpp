#include "game/stage/popups/UIMissionAlarmPopup.h"

#include "engine/core/Describe.h"
#include "game/puzzle/board/level/Goal.h"
#include "game/puzzle/board/tiles/PuzzleBlockExtension.h"
#include "game/stage/popups/UIMissionGoals.h"
#include "game/tables/TableStore.h"
#include "game/tables/rows/BlockRows.h"
#include "game/ui/util/ObjectHelpers.h"

namespace game {
namespace {

constexpr int16_t kBossDifficulty = 2;
constexpr float kSecondsShown = 1.5f;
constexpr float kSecondsShownWithBoss = 2;

bool IsBossGoal(const CollectBlockGoal* goal) {
    if (!dynamic_cast<const CollectObstacleBlockGoal*>(goal)) return false;
    const RowRef<BlockData> block = TableStore::GetNullableData<BlockData>(goal->collect);
    return block && IsBossBlock(*block);
}

} // namespace

DESCRIBE(UIMissionAlarmPopup) {
    FIELD(mMissionGroup);
    FIELD(mHardGroup);
    FIELD(mBossParent);
}

void UIMissionAlarmPopup::OpenPopup(int16_t difficulty, const std::vector<CollectBlockGoal*>& goals, Callback onClose) {
    OpenPopup(std::move(onClose));
    mHardGroup->SetActive(difficulty > 0);

    if (mBossObject) mBossObject->Destroy();
    const bool isBossStage = difficulty == kBossDifficulty;
    if (isBossStage) CreateBossGoal(goals);
    mMissionGroup->Object().SetActive(!mBossObject);
    mMissionGroup->SetInfo(TotalGoals(goals));

    StartRoutine(CloseAfter(isBossStage ? kSecondsShownWithBoss : kSecondsShown));
}

void UIMissionAlarmPopup::CreateBossGoal(const std::vector<CollectBlockGoal*>& goals) {
    const auto boss = std::ranges::find_if(goals, IsBossGoal);
    if (boss == goals.end()) return;
    mBossObject = UIUtils::GetAlramBossCharacter((*boss)->collect);
    if (mBossObject) SetParent(mBossObject, mBossParent.Get());
}

Routine UIMissionAlarmPopup::CloseAfter(float seconds) {
    co_await Seconds(seconds);
    ClosePopup();
}

} // namespace game
