#pragma once

// Other ways through the first three scenes. Nothing takes them.

#include "game/ui/windows/UIWindowDialogCommon.h"

namespace game {

/// From the start to the login, behind a short fade unless one is playing.
void FadeLoginScene();
/// Opens the terms of service.
void ShowFirstAgree();
/// Tells the size of the download before the patch begins it.
void ShowDialogUpdateData(DialogCallback startDownload);

} // namespace game
