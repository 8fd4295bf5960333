#pragma once

#include "game/frame/Singleton.h"
#include "game/frame/UIEventData.h"

#include <memory>

namespace game {

class Skill;
class Tile;

/// Holds a `Skill` for each helper under the board, and lets one of them be busy at a time.
class SkillManager : public Singleton<SkillManager> {
public:
    SkillManager();
    ~SkillManager() override;

    /// Does nothing while there are skills. A helper without a row in the skill table gets none.
    void CreateSkills();
    /// Whatever is being aimed or is striking stops.
    void InitializeSkillState();
    void ClearSkill();

    /// Takes up the helper with this item id, if the stage allows that now. Nothing is spent yet.
    void UseSkill(int index);
    /// No skill is busy.
    bool CanSkillUse() const;

    // The targets of the skill that is busy.

    void AddInputData(const EventSkillData& input) { mBlockData.push_back(input); }
    std::vector<EventSkillData>& GetSkillInputData() { return mBlockData; }
    bool IsHaveInputData(const Tile& tile) const;
    void ClearInputData() { mBlockData.clear(); }

private:
    void CreateSkill(int skillIndex);

    std::vector<std::unique_ptr<Skill>> mSkillList;
    std::vector<EventSkillData> mBlockData;
};

} // namespace game
