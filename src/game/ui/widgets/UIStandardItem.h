#pragma once

#include "engine/ui/Picture.h"
#include "game/frame/Game.h"

namespace game {

/// Shows the icon of a row of the item table; none where that is missing.
class UIStandardItemBase : public Component {
    COMPONENT(UIStandardItemBase, Component); // Fields: mIcon.

public:
    virtual void SetItemInfo(int index);

private:
    Link<Picture> mIcon;
};

/// A slot for one item.
class UIStandardItem : public Component {
    COMPONENT(UIStandardItem, Component); // Fields: mItemItem.

public:
    void SetItem(int index);

private:
    Link<UIStandardItemBase> mItemItem;
};

} // namespace game
