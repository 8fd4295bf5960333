#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"
#include "game/ui/windows/UIInfoData.h"

namespace game {

/// A part of the screen that is filled from a record.
class UIBase : public Component {
    COMPONENT(UIBase, Component);

public:
    virtual void SetInfo(const IUIInfoData& data) { mData = data; }
    const IUIInfoData& GetInfoData() const { return mData; }

private:
    IUIInfoData mData;
};

} // namespace game
