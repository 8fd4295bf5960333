#pragma once

#include "engine/scene/Component.h"

#include <functional>

namespace game {

/// For the items of a list that need only their index.
class UIScrollItemBase : public engine::Component {
    COMPONENT(UIScrollItemBase, Component);

public:
    virtual void SetInfo(int /*index*/, const std::function<void(int)>& /*clickCallBack*/) {}
};

} // namespace game
