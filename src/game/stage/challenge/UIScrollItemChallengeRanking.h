#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

namespace engine {
class Label;
class Picture;
} // namespace engine

namespace game {

struct RankData;

/// One player in the ranking.
class UIScrollItemChallengeRanking : public Component {
    COMPONENT(UIScrollItemChallengeRanking, Component);

public:
    void SetInfo(const RankData& data);

private:
    void SetRwardItem(int ranking);

    std::vector<Link<SceneObject>> mBackgroundGroup; ///< Others, the player.
    std::vector<Link<SceneObject>> mMedals;          ///< First, second, third, and everybody else.
    Link<Label> mRank;
    Link<Picture> mIcon;
    Link<Label> mName;
    Link<Label> mTrophy;
    Link<Picture> mStandardItem;
    Link<Label> mRewardCount;
};

} // namespace game
