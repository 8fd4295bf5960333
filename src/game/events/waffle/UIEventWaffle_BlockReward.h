#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

#include <functional>

namespace engine {
class Button;
class Label;
} // namespace engine

namespace game {

class UIStandardItemBase;
struct EventWaffleGachaTable;

/// A plate to draw from: what it holds, how many of it at least and at most, and its price.
class UIEventWaffle_BlockReward : public Component {
    COMPONENT(UIEventWaffle_BlockReward, Component);

public:
    void SetInfo(const EventWaffleGachaTable& plate, int64_t waffles);

    std::function<void()> OnDraw;

private:
    void OnRewardClick();

    Link<UIStandardItemBase> mStandardItem;
    Link<Label> mRewardCont;
    Link<Label> mCount;
    Link<Button> mStateButton;
};

} // namespace game
