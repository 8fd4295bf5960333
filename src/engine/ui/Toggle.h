#pragma once

#include "engine/ui/Button.h"

namespace engine {

class OneOf;
class ToggleGroup;
class Tweener;

/// A button that is on or off. A tap changes that first, and then does what any button does.
class Toggle : public Button {
    COMPONENT(Toggle, Button); // Fields: on, onSprite, whenOn, whenOff, tweener.

public:
    bool IsOn() const { return mOn; }
    /// Switching one on switches the others of its group off.
    void SetOn(bool on, Notify notify = Notify::Yes);
    void Click() override;

    Listeners<bool> onChange;

protected:
    void OnCreated() override;
    Source GetSource() const override;
    /// Brings its looks in line with `IsOn`.
    virtual void ShowState();

private:
    ToggleGroup* FindGroup() const;

    bool mOn = false;
    Asset<Sprite> mOnSprite;
    Link<SceneObject> mWhenOn;
    Link<SceneObject> mWhenOff;
    Link<Tweener> mTweener; ///< Goes forward to on, and back to off.
    bool mClicking = false;
};

/// Of the toggles below its object, one is on: tabs, a choice. They count as they stand, from 0.
class ToggleGroup : public Component {
    COMPONENT(ToggleGroup, Component); // Fields: canBeNone, pages, call. Operations: Select.

public:
    /// -1 is none.
    int Selected() const;
    void Select(int index);
    /// Whether a tap on the one that is on switches it off.
    bool CanBeNone() const { return mCanBeNone; }

    Listeners<int> onChange;

protected:
    void OnActivated() override;

private:
    friend class Toggle;

    std::vector<Toggle*> Toggles() const;
    void Follow(const Toggle& changed, Notify notify);

    bool mCanBeNone = false;
    Link<OneOf> mPages;
    Call mCall; ///< After each change, with the index in the place of its argument.
};

} // namespace engine
