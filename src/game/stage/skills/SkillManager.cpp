/*
 * Builds one skill per in-game helper from the tables and decides when a helper may be taken up.
 * `UseSkill` moves a skill into `Casting`, but only while no other skill is busy and the stage
 * allows an action. The target list is shared rather than kept per skill, so it is meaningful only
 * for the one that is busy.
 */
#include "game/stage/skills/SkillManager.h"

#include "engine/core/Log.h"
#include "engine/scene/SceneObject.h"
#include "game/puzzle/board/tiles/Tile.h"
#include "game/stage/PuzzleStageManager.h"
#include "game/stage/skills/Skill.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/ItemRows.h"

namespace game {

SkillManager::SkillManager() = default;

SkillManager::~SkillManager() = default;

void SkillManager::CreateSkills() {
    if (!mSkillList.empty()) return;
    for (const RowRef<ItemTable>& item : GameTableManager::Instance()->GetIngameSkillItemInfos())
        CreateSkill(item->index);
}

void SkillManager::CreateSkill(int skillIndex) {
    if (RowRef<SkillWappingTable> row = GameTableManager::Instance()->GetSkillWappingTable(skillIndex))
        mSkillList.push_back(std::make_unique<Skill>(skillIndex, std::move(row)));
}

void SkillManager::InitializeSkillState() {
    for (const std::unique_ptr<Skill>& skill : mSkillList) skill->ChangeState(SkillState::None);
}

// The states are reset first, since the loop finds nothing once the list is cleared. An empty list
// also lets `CreateSkills` build anew.
void SkillManager::ClearSkill() {
    InitializeSkillState();
    mSkillList.clear();
}

void SkillManager::UseSkill(int index) {
    const auto skill = std::ranges::find(mSkillList, index, &Skill::Index);
    // The check against `end()` stands first, as the iterator is dereferenced below.
    if (skill == mSkillList.end() || !CanSkillUse() || !PuzzleStageManager::Instance()->IsSkillActionAble()) return;
    if ((*skill)->HasAction()) (*skill)->ChangeState(SkillState::Casting);
    else LogWarning("Skill {} can't be used in a stage: its action is neither Destroy nor Bomb.", index);
}

bool SkillManager::CanSkillUse() const {
    return std::ranges::none_of(mSkillList, &Skill::IsSkillUsing);
}

// Matches the scene object itself, not block id or position, so two pieces of the same kind stay
// distinct.
bool SkillManager::IsHaveInputData(const Tile& tile) const {
    return std::ranges::any_of(mBlockData,
                               [&tile](const auto& input) { return input.mTouchObject.Get() == &tile.Object(); });
}

} // namespace game
