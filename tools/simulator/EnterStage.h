#pragma once

namespace simulator {

/// Ticks until the real controller has built that stage, or refused to. It needs the content and a save, and brings two
/// scenes of its own: a stage scene without covers and fades, and an empty lobby.
void EnterStage(int stageId);

} // namespace simulator
