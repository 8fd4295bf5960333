/*
 * Makes the payloads with which scenes are entered: fixed ones for login and lobby, and for a
 * stage one that carries its mode and index.
 */
#include "game/scenes/StageData.h"

namespace game {

std::optional<StageData> StageData::For(GameSceneType scene) {
    if (scene == GameSceneType::LoginScene) return StageData{.sceneBgm = "login_bgm", .sceneName = "LoginScene"};
    if (scene == GameSceneType::LobbyScene) return StageData{.sceneBgm = "lobby_bgm", .sceneName = "LobbyScene"};
    return std::nullopt;
}

StageData StageData::ForStage(StageModeType mode, int index) {
    // The index must fit a `short`, so at most 32767, to arrive unchanged.
    return {.index = static_cast<short>(index), .mode = mode, .sceneBgm = "login_bgm", .sceneName = "StageScene"};
}

StageData DirectStageData(int normalStageIndex) {
    StageData data = StageData::ForStage(StageModeType::Normal, normalStageIndex);
    data.isDirect = true;
    return data;
}

} // namespace game
