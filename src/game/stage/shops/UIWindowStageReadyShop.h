#pragma once

#include "game/stage/shops/HelperShop.h"

namespace game {

class UIListView;

/// Sells a helper before a stage.
class UIWindowStageReadyShop : public HelperShop {
    COMPONENT(UIWindowStageReadyShop, HelperShop);

private:
    void Refresh() override;

    Link<UIListView> mListViewItem;
};

} // namespace game
