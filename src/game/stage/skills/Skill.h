#pragma once

#include "game/tables/lookups/SkillTables.h"

#include <memory>

namespace game {

class FsmState;
class SkillAction;
class SkillCasting;

enum class SkillState {
    None,
    Casting, ///< It waits for its target, and can be put back.
    Action,  ///< It is paid for, and strikes.
};

/// What a helper under the board does, by its row of skill.csv: `targetMainType` chooses how it is aimed
/// (SkillCasting.h), and `action` how it strikes (SkillAction.h).
class Skill {
public:
    Skill(int skillIndex, RowRef<SkillWappingTable> row);
    ~Skill();

    /// The id of its item.
    int Index() const { return mSkillIndex; }
    const SkillWappingTable& Row() const { return *mWappingTable; }
    /// Without an action it must stay in `None`.
    bool HasAction() const { return mActionState != nullptr; }
    bool IsSkillUsing() const { return mCurrentState != SkillState::None; }

    /// It takes effect inside this call, and the new state may go on to the next from there.
    void ChangeState(SkillState state);

private:
    FsmState* CurState() const;

    int mSkillIndex;
    RowRef<SkillWappingTable> mWappingTable;
    std::unique_ptr<SkillCasting> mCastingState;
    std::unique_ptr<SkillAction> mActionState;
    SkillState mCurrentState = SkillState::None;
};

} // namespace game
