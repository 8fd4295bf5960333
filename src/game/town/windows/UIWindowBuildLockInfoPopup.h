#pragma once

#include "game/town/windows/TownInfoData.h"
#include "game/ui/windows/UIWindowCache.h"

namespace engine {
class Label;
}

namespace game {

class BuildingWrappingData;

/// Offers to clear the rocks from a field.
class UIWindowBuildLockInfoPopup : public UIWindowCache {
    COMPONENT(UIWindowBuildLockInfoPopup, UIWindowCache);

public:
    using Data = UIFieldInfoData;

    void SetInfo(const IUIInfoData& data) override;
    bool OnKeyEscapeExcute() override;
    bool IsKeyEscapeExcute() const override { return true; }

private:
    void OnClickConfirm();
    void OnOpenFieldComplete(BuildingWrappingData* openField);

    Link<Label> mMoneyCountLabel;

    int mFieldId = 0;
};

} // namespace game
