#pragma once

namespace game {

struct UIGameReultData;

/// After the first clear of two stages, asks whether the player likes the game, and then leads to the store or to the
/// support. The dialogs outlast the window that has called this.
void AskForRatingIfDue(const UIGameReultData& result);

} // namespace game
