#pragma once

#include "engine/motion/Tween.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "game/tables/rows/ItemRows.h"

namespace game {

/// Shows in the top bar how much gold, how many diamonds or how many stars the save holds.
class Purse : public Component {
    COMPONENT(Purse, Component); // Fields: mGoods, mIcon, mAmount, mSound.

public:
    GoodsType Goods() const { return mGoods; }
    Picture& Icon() const { return *mIcon; }

    void ShowAtOnce();
    /// Runs from the number that it shows now, in real time. It begins late in this tick: by then a window may have
    /// opened that still holds the goods.
    void Count() { mIsDue = true; }
    /// It keeps its number for so many seconds, while a reward is on its way, and then counts.
    void WaitForReward(float seconds);

private:
    void OnActivated() override { ShowAtOnce(); }
    void LateUpdate() override;
    void OnDeactivated() override { mWait.Kill(); }
    int64_t Amount() const;
    void Show(int64_t amount);

    GoodsType mGoods = GoodsType::Gold;
    Link<Picture> mIcon;
    Link<Label> mAmount;
    int mSound = 0; ///< While it counts; 0 for none.

    std::optional<int64_t> mShown;
    bool mIsDue = false;
    Tween mCount;
    Tween mWait;
};

} // namespace game
