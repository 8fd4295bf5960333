#pragma once

#include "game/tables/rows/StageRows.h"
#include "game/ui/windows/UIWindowCache.h"

namespace game {

/// Whether the player starts afresh, or gives up a running try for a new one.
enum class Retry { No, Yes };

/// Shows the stage that the save names as selected, and takes the heart for it. Its opener starts the stage:
///
///     auto* ready = UIManager::Instance()->OpenModalWindow<UIWindowStageReady>();
///     if (ready) ready->SetStageEnterEvent(Retry::No, loadTheStage);
class UIWindowStageReady : public UIWindowCache {
    COMPONENT(UIWindowStageReady, UIWindowCache);

public:
    // Each opening forgets these. At most one of them runs, and once.

    /// It runs when the try is paid for and the screen is dark.
    void SetStageEnterEvent(Retry retry, Callback callback);
    /// It runs when the player closes the window instead.
    void SetStageCancelEvent(Callback callback);

    void OnStageStart();
    /// Enters without any check.
    void DirectStageStart();
    void OnClose();
};

} // namespace game
