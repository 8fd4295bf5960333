#pragma once

#include "game/frame/UIEventData.h"
#include "game/ui/windows/UIBaseWindow.h"

namespace game {

/// The short texts that float over the board: the points of a group, and how many blocks a blow has taken.
class UIWindowStageText final : public UIBaseWindow {
    COMPONENT(UIWindowStageText, UIBaseWindow);

public:
    void SetInfo(const IUIInfoData& data) override;
};

} // namespace game
