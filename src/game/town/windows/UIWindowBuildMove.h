#pragma once

#include "game/town/windows/TownEditWindow.h"

namespace game {

class UIBuildMoveSpotButton;
class UIDragReceiver;

/// Asks where a building shall go. The town can be dragged beneath it.
class UIWindowBuildMove : public TownEditWindow {
    COMPONENT(UIWindowBuildMove, TownEditWindow);

public:
    void SetInfo(const IUIInfoData& data) override;
    void Close() override;
    void OnCreated() override;

private:
    void OnClickSpot(int targetFieldId);
    void OnConfirmMoveSpot(int targetFieldId);

    Link<SceneObject> mSpotRoot;
    Link<UIBuildMoveSpotButton> mSoptButtonPrefab;
    Link<UIDragReceiver> mDrgReceiver;

    int64_t mBuildingId = 0;
};

} // namespace game
