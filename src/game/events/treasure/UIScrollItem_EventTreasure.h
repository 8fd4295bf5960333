#pragma once

#include "engine/core/Routine.h"
#include "engine/motion/Timers.h"
#include "engine/scene/Component.h"
#include "game/events/treasure/Treasure.h"

namespace engine {
class Label;
class Picture;
} // namespace engine

namespace game {

/// A chest, and how full it is. One that isn't full explains itself when it is tapped.
class UIScrollItem_EventTreasure : public Component {
    COMPONENT(UIScrollItem_EventTreasure, Component);

public:
    void SetInfo(RowRef<EventTreasureTable> table, const EventApiData& progress);
    /// The lid rattles, and bursts open.
    Routine Burst();
    void InvokeExplainInActive();

    /// Called by a tap on a full chest.
    std::function<void()> OnOpen;

    int Index() const;
    BoxState State() const { return mState; }

private:
    void OnRecieveReward();
    void ShowExplain();
    void ShowChest(std::string_view look);

    Link<Picture> mChest;
    Link<SceneObject> mOpened; ///< A tick.
    Link<SceneObject> mGoal;   ///< The block and its numbers.
    Link<Picture> mBlock;
    Link<Label> mNowCountLabel;
    Link<SceneObject> mExplainObject;
    Link<Label> mConditionExplain;

    RowRef<EventTreasureTable> mTable;
    BoxState mState = BoxState::NONE;
    Timer mHiding;
};

} // namespace game
