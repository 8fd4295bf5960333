#pragma once

#include "game/tables/rows/StageRows.h"

#include <optional>

namespace game {

NAMED_ENUM(GameSceneType, None, StartScene, LoginScene, PatchScene, LobbyScene, StageScene);

/// What a change of scene hands to the next one.
struct StageData {
    short index = 1;
    StageModeType mode{};
    std::string sceneBgm;
    /// The template below scenes/ that is loaded.
    std::string sceneName;
    /// The stage follows the patch at once, under the patch's loading window.
    bool isDirect = false;

    /// What the login scene and the lobby are entered with; the start and the patch need nothing.
    static std::optional<StageData> For(GameSceneType scene);
    static StageData ForStage(StageModeType mode, int index);
};

StageData DirectStageData(int normalStageIndex);

} // namespace game
