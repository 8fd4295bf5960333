#pragma once

namespace game {

enum class AfterLoss;
struct UIGameReultData;

/// What the player sees once a try is settled: its result, the offer of a retry, or the way to the lobby.
/// The lobby is also where a window that can't be opened leads.
void StageEndUIShow(AfterLoss afterLoss, const UIGameReultData& result);

} // namespace game
