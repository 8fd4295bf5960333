#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

namespace engine {
class Label;
class Picture;
} // namespace engine

namespace game {

struct EventMarbleBoard;

/// A tile of the board, with what one finds or what happens there.
class UIEventMarble_Cell : public Component {
    COMPONENT(UIEventMarble_Cell, Component);

public:
    void Show(const EventMarbleBoard& row, int position);

private:
    void ShowArrow(const EventMarbleBoard& row, int position);

    Link<Picture> mTile;
    Link<Picture> mIcon;
    Link<Label> mCountLabel;
};

} // namespace game
