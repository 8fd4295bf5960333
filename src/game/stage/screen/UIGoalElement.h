#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "game/stage/screen/GoalElement.h"

namespace game {

/// A goal's picture, with the number that is still wanted, a check or a cross. The number waits for the icons that
/// fly to it, so it falls as they land.
class UIGoalElement final : public Component, public IGoalElement {
    COMPONENT(UIGoalElement, Component);

public:
    void Fill(const CollectBlockGoal& goal);
    bool IsGoalCollect(int collect) const { return mCount.IsGoalCollect(collect); }
    void UpdateGoal(const GameState& state) override;
    void SetCollectAmount(int count) override;
    /// A check or a cross takes the number's place.
    void SetCompletedTick(bool completed);
    /// By the rules, so it may be ahead of what is shown.
    bool IsCompleted() const { return mCount.IsCompleted(); }
    Vec2 GetGoalPosition() const { return image->Object().WorldPosition(); }

    /// False once the icons on their way are all that it still shows.
    bool WantsIcon() const { return !mShowsTick && (!mHasNumber || mIconsInFlight < mShown); }
    int IconsInFlight() const { return mIconsInFlight; }
    void OnIconSetsOff() { ++mIconsInFlight; }
    void OnIconArrives();

private:
    /// By now the rules and the flights agree about this tick's blocks.
    void LateUpdate() override;
    void ShowAmount(int amount);

    Link<Picture> image;
    Link<SceneObject> checkImage;
    Link<SceneObject> crossImage;
    Link<Label> amountText;

    GoalElement mCount;
    bool mHasNumber = false;
    bool mShowsTick = false;
    int mShown = 0;
    int mIconsInFlight = 0;
};

} // namespace game
