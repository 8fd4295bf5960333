/*
 * A list row that is filled with an offer and the player's progress, and that leaves the buying to
 * a callback.
 */
#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

#include <functional>

namespace engine {
class Button;
class Label;
class Picture;
} // namespace engine

namespace game {

class RewardCell;
struct EventApiData;
struct EventFloristTable;

/// One offer of the florist's.
class UIScrollItemReward_EventFlorist : public Component {
    COMPONENT(UIScrollItemReward_EventFlorist, Component);

public:
    // It reads `offer` and `progress` during the call and keeps only `buy`.
    void SetInfo(const EventFloristTable& offer, const EventApiData& progress, std::function<void()> buy);

private:
    void OnClickRecive();

    Link<Picture> mTypeBackGround;
    Link<RewardCell> mItem;
    Link<Label> mRewardItemExplain;
    Link<Label> mLimitExplain;
    Link<Button> mBuy;
    Link<Label> mBuyNeedCount;
    Link<SceneObject> mSoldOut;

    // Empty until the first SetInfo, and replaced by each one after it.
    std::function<void()> mRecivedClickCallBack;
};

} // namespace game
