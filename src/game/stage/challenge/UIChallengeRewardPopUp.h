#pragma once

#include "game/ui/windows/UIBasePopup.h"

namespace engine {
class Label;
}

namespace game {

class RewardCell;

/// What the week's end brings to a rank.
class UIChallengeRewardPopUp : public UIBasePopup {
    COMPONENT(UIChallengeRewardPopUp, UIBasePopup);

public:
    void SetRankingIndex(int ranking);

private:
    Link<Label> mTitle;
    Link<Label> mDesc;
    Link<SceneObject> mRankingSymbol;
    Link<RewardCell> mStandardItem;
};

} // namespace game
