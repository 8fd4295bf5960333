/*
 * Switches a button between two states and holds a group of them to one choice. SetOn serves
 * clicks, code and the group alike: it changes the state, shows it, lets the group follow, and
 * then tells its own listeners. The group stores no selection but reads it from the toggles below
 * it, so an index is a place in that list, inactive ones included.
 */
#include "engine/ui/Toggle.h"

#include "engine/core/Describe.h"
#include "engine/render/Sprite.h"
#include "engine/ui/OneOf.h"
#include "engine/ui/Tweener.h"

namespace engine {

DESCRIBE(Toggle) {
    type.Field("on", &Toggle::mOn);
    type.Field("onSprite", &Toggle::mOnSprite);
    type.Field("whenOn", &Toggle::mWhenOn).Optional();
    type.Field("whenOff", &Toggle::mWhenOff).Optional();
    type.Field("tweener", &Toggle::mTweener).Optional();
}

void Toggle::OnCreated() {
    Button::OnCreated();
    ShowState();
}

ToggleGroup* Toggle::FindGroup() const {
    return Object().FindAbove<ToggleGroup>(Inactive::Include);
}

void Toggle::Click() {
    if (!IsInteractable()) return;
    const ToggleGroup* group = FindGroup();
    // Clicking the chosen toggle of a group that needs one does nothing at all: Button::Click is
    // not reached either.
    if (mOn && group && !group->CanBeNone()) return;
    mClicking = true;
    SetOn(!mOn);
    mClicking = false;
    Button::Click();
}

void Toggle::SetOn(bool on, Notify notify) {
    if (on == mOn) return;
    Change(mOn, on);
    ShowState();
    if (ToggleGroup* group = FindGroup()) group->Follow(*this, notify);
    if (notify == Notify::Yes) onChange.Tell(on);
}

void Toggle::ShowState() {
    if (mWhenOn) mWhenOn->SetActive(mOn);
    if (mWhenOff) mWhenOff->SetActive(!mOn);
    if (!mTweener) return;
    if (mOn) mTweener->PlayForward();
    else mTweener->PlayReverse();
    // Only a click makes it slide: a window that opens finds it in its place.
    if (!mClicking) mTweener->Finish();
}

BasicPicture::Source Toggle::GetSource() const {
    return mOn && mOnSprite ? SourceOf(mOnSprite.get()) : Button::GetSource();
}

DESCRIBE(ToggleGroup) {
    type.Field("canBeNone", &ToggleGroup::mCanBeNone);
    type.Field("pages", &ToggleGroup::mPages).Optional();
    type.Field("call", &ToggleGroup::mCall);
    OPERATION(Select);
}

void ToggleGroup::OnActivated() {
    const std::vector<Toggle*> toggles = Toggles();
    // Turned on without notice, so opening a group makes no call; the pages are still shown.
    if (Selected() < 0 && !mCanBeNone && !toggles.empty()) toggles.front()->SetOn(true, Notify::No);
    if (mPages) mPages->Show(Selected());
}

std::vector<Toggle*> ToggleGroup::Toggles() const {
    return Object().FindAllBelow<Toggle>(Inactive::Include);
}

int ToggleGroup::Selected() const {
    const std::vector<Toggle*> toggles = Toggles();
    const auto on = std::ranges::find_if(toggles, &Toggle::IsOn);
    return on == toggles.end() ? -1 : static_cast<int>(on - toggles.begin());
}

void ToggleGroup::Select(int index) {
    const std::vector<Toggle*> toggles = Toggles();
    // An index outside the list, such as -1, clears the choice if the group allows none, and is
    // ignored otherwise.
    if (index >= 0 && index < std::ssize(toggles)) toggles[index]->SetOn(true);
    else if (mCanBeNone && Selected() >= 0) toggles[Selected()]->SetOn(false);
}

void ToggleGroup::Follow(const Toggle& changed, Notify notify) {
    if (changed.IsOn()) {
        for (Toggle* other : Toggles()) {
            // Say B goes on while A is on: A's SetOn comes back to Follow, finds B on and returns,
            // so the call is made once, with B's index. A listener told of A may turn B off, hence
            // the second test.
            if (other != &changed && changed.IsOn()) other->SetOn(false, notify);
        }
    } else if (Selected() >= 0) {
        return; // It only made way for another.
    }
    const int selected = Selected();
    if (mPages) mPages->Show(selected);
    if (notify == Notify::No) return;
    // The same target and operation as in mCall, but with the index as argument; it is -1 when
    // none is on.
    Call{mCall.target, mCall.operation, selected}();
    onChange.Tell(selected);
}

} // namespace engine
