/*
 * Spends a skill item and hands over to the strike. SkillUse logs and sends the use, has the
 * counts refreshed and changes to Action; SkillCastingNone does this as soon as it is entered.
 */
#include "game/stage/skills/SkillCasting.h"

#include "game/analytics/LogManager.h"
#include "game/frame/UIEvent.h"
#include "game/scenes/Messages.h"
#include "game/stage/PuzzleStageManager.h"
#include "game/stage/commands/SkillItemUse.h"
#include "game/stage/skills/Skill.h"

namespace game {

void SkillCasting::SkillUse() {
    const RowRef<StageTableBase> stage = PuzzleStageManager::Instance()->CurrentStage();
    LogManager::GetLogValue().SkillItemUse(mSkill.Index());
    // The stage id is 0 when there is no current stage row.
    Send(UsingSkillItemMsg{.itemIndex = mSkill.Index(), .stageId = stage ? stage->index : 0});
    UIEvent::Invoke<InGameSkillUseCountRefresh>();
    // This comes last because it leaves this state and enters the next within the call.
    mSkill.ChangeState(SkillState::Action);
}

bool SkillCastingNone::OnEnter() {
    if (!SkillCasting::OnEnter()) return false;
    SkillUse();
    return true;
}

} // namespace game
