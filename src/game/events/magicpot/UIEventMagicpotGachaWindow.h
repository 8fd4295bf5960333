#pragma once

#include "game/ui/windows/UIBasePopup.h"

namespace game {

class RewardCell;

/// Lists what each pot can bring.
class UIEventMagicpotGachaWindow : public UIBasePopup {
    COMPONENT(UIEventMagicpotGachaWindow, UIBasePopup);

public:
    void OnActivated() override;

private:
    std::vector<Link<RewardCell>> mGoldItems;
    std::vector<Link<RewardCell>> mHeartItems; ///< The helpers.
};

} // namespace game
