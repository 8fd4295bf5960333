#pragma once

// For a stage request that the server has refused. Stages are played on the device alone, so nothing calls these.

#include "game/protocol/ResponseError.h"
#include "game/ui/windows/UIWindowDialogCommon.h"

namespace game::UIUtils {

void StageErrorPopup(ResponseError code, DialogCallback callback = {});
void SpecialStageStartErrorPopup(ResponseError code);

} // namespace game::UIUtils
