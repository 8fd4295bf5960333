#pragma once

#include "game/town/windows/TownInfoData.h"
#include "game/ui/windows/UIWindowCache.h"

namespace game {

class BuildingField;
class UIBuildMoveSpotButton;
class UIDragReceiver;

/// Asks for the field that a building goes to. The town can be dragged beneath it.
class UIWindowBuildMove : public UIWindowCache {
    COMPONENT(UIWindowBuildMove, UIWindowCache);

public:
    /// The field on which the building stands now.
    using Data = UIFieldInfoData;

    void SetInfo(const IUIInfoData& data) override;
    void Close() override;
    bool OnKeyEscapeExcute() override;
    bool IsKeyEscapeExcute() const override { return true; }
    void OnCreated() override;
    void OnActivated() override;
    void OnDeactivated() override;

private:
    void SetSpotButtons();
    void OnClickSpot(int targetFieldId);
    void OnConfirmMoveSpot(int targetFieldId);
    void Update() override;

    Link<SceneObject> mSpotRoot;
    Link<UIBuildMoveSpotButton> mSoptButtonPrefab;
    Link<UIDragReceiver> mDrgReceiver;

    int mFieldId = 0;
    int64_t mBuildingId = 0;
};

} // namespace game
