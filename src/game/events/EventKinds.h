#pragma once

namespace game {

enum class StageSuccess { No, Yes };

/// Tells the timed events and the quests that a try has ended. Before the gate nothing counts.
void UpdateEventAndQuestData(StageSuccess success);

} // namespace game
