#pragma once

#include "engine/scene/Component.h"
#include "game/stage/popups/GoalCounts.h"

namespace engine {
class Grid;
class Label;
class Picture;
} // namespace engine

namespace game {

struct BlockData;

/// The picture of a goal's block, with a count.
class UIMissionGoal : public Component {
    COMPONENT(UIMissionGoal, Component);

public:
    void Set(const BlockData& block, int count);

private:
    Link<Picture> mIcon;
    Link<Label> mCount;
};

/// Goals side by side, as all windows around a stage show them.
class UIMissionGoals : public Component {
    COMPONENT(UIMissionGoals, Component);

public:
    /// An unknown block leaves no gap, and what finds no slot is left out.
    void SetInfo(const GoalCounts& goals);

private:
    Link<Grid> mMissionUiTable;
    std::vector<Link<UIMissionGoal>> mGoals;
};

} // namespace game
