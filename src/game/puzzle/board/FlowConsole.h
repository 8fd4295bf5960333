#pragma once

namespace game {

struct FlowTuning;

/// The console command "flow", which shows and changes a board's numbers while it runs: `flow damping 3`.
/// Without the developers' tools it does nothing.
namespace FlowConsole {

/// `tuning` must last until the commands are taken back.
void RegisterCommands(FlowTuning& tuning);
void UnRegisterCommands();

} // namespace FlowConsole
} // namespace game
