#pragma once

#include "game/ui/rewards/UIEventRewardPopup.h"

namespace game {

/// The prize from a cookie, and the slip of paper with its fortune.
class UIEventFortuneRewardPopup : public UIEventRewardPopup {
    COMPONENT(UIEventFortuneRewardPopup, UIEventRewardPopup);

public:
    static void Open(int itemId, int64_t count);

private:
    Link<Label> mFortuneLabel;
};

} // namespace game
