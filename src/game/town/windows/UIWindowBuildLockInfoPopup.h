#pragma once

#include "game/town/windows/TownEditWindow.h"

namespace engine {
class Label;
}

namespace game {

class BuildingWrappingData;

/// Offers to clear the rocks from a field.
class UIWindowBuildLockInfoPopup : public TownEditWindow {
    COMPONENT(UIWindowBuildLockInfoPopup, TownEditWindow);

public:
    void SetInfo(const IUIInfoData& data) override;

private:
    void OnClickConfirm();
    void OnOpenFieldComplete(BuildingWrappingData* openField);

    Link<Label> mMoneyCountLabel;
};

} // namespace game
