#pragma once

#include "engine/scene/Call.h"
#include "engine/ui/Listeners.h"
#include "engine/ui/Picture.h"
#include "engine/ui/TouchRouter.h"

namespace engine {

/// The back of a bar, which shows a value from 0 to 1 by its `bar`: by its amount, if that has a `reveal`,
/// or else by its length.
class ProgressBar : public Picture {
    COMPONENT(ProgressBar, Picture); // Fields: value, steps, bar, thumb, call.

public:
    /// The value, rounded to the nearest step.
    float Value() const;
    void SetValue(float value, Notify notify = Notify::Yes);
    /// How many values it can take, with both ends. Below 2 it takes any.
    void SetSteps(int steps);

    Listeners<float> onChange;

protected:
    void OnActivated() override;
    void BeforeDraw() override { Show(); }
    /// Where the middle of its thumb is at 0 and at 1, in its object's space.
    std::pair<float, float> Travel() const;

private:
    void Show();

    float mValue = 0;
    int mSteps = 0;
    Link<BasicPicture> mBar;
    Link<SceneObject> mThumb; ///< A child.
    Call mCall;               ///< After each change, with the value in the place of its argument.
};

/// A bar that the finger sets. It brings its own hit box.
class Slider : public ProgressBar, public DragListener {
    COMPONENT(Slider, ProgressBar);

public:
    /// The finger has let go.
    Listeners<> onDragFinished;

protected:
    void OnCreated() override;
    void OnPress(const Touch& touch) override { OnDrag(touch); }
    void OnDrag(const Touch& touch) override;
    void OnRelease(const Touch&) override { onDragFinished.Tell(); }
};

} // namespace engine
