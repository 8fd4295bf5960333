#pragma once

/// Runs `tell` whenever this program dies, and when it hangs and is ended. It runs again if it dies itself.
void BeforeDeath(void (*tell)());

/// The lines of ours that have led here, the innermost first.
void PrintOurLines();
