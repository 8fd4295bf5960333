#pragma once

#include <vector>

namespace game {

bool OnSkillItemUseMessage(const struct SkillItemUseMsg& message);
bool OnUsingSkillItemMessage(const struct UsingSkillItemMsg& message);

/// Spends the helpers that were chosen before the stage.
struct SkillItemUseMsg {
    std::vector<int> itemIndexList;
    int stageId = 0;

    static constexpr auto kHandler = OnSkillItemUseMessage;
};

/// Spends a helper during the stage, and writes the save.
struct UsingSkillItemMsg {
    int itemIndex = 0;
    int stageId = 0;

    static constexpr auto kHandler = OnUsingSkillItemMessage;
};

} // namespace game
