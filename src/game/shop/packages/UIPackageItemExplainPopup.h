#pragma once

#include "game/ui/windows/UIBasePopup.h"

namespace engine {
class Label;
}

namespace game {

class UIListView;

/// Lists what is in a package.
class UIPackageItemExplainPopup : public UIBasePopup {
    COMPONENT(UIPackageItemExplainPopup, UIBasePopup);

public:
    /// Right after the opening.
    void SetPackageIndex(int itemId);

private:
    Link<Label> mTitle;
    Link<UIListView> mRewardScroll;
};

} // namespace game
