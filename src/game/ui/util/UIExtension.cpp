/*
 * Sets the contents and states of widgets, and does nothing for a null one. Clicks reach plain
 * objects through a listener added on demand, which swallows quick repeats. Buttons are switched
 * through their interactable flag and hit box, and the fuller variants add a change of sprite or a
 * grey tint.
 */
#include "game/ui/util/UIExtension.h"

#include "engine/render/Sprite.h"
#include "engine/ui/HitBox.h"
#include "engine/ui/OneOf.h"
#include "game/frame/DLogger.h"

namespace game {
namespace {

constexpr Color kDisabledGrey{0.5f, 0.5f, 0.5f, 1};

// Whether a click is an echo is settled at the press, not the release: a press before the deadline
// stays an echo even if it is held past it. An ignored click doesn't move the deadline, so steady
// tapping can't block the listener for good.
struct ClickListener : Component, TouchListener {
    void OnPress(const Touch&) override { isEcho = !Clock::Get().Reached(ready); }
    void OnClick(const Touch&) override {
        if (isEcho) return;
        ready = Clock::Get().After(kDoubleTapSeconds, Time::Real);
        onClick.Tell();
    }

    Listeners<> onClick;
    Deadline ready;
    bool isEcho = false;
};

// Pictures of other kinds, or without a sprite, match no name.
bool ShowsOneOf(const BasicPicture& widget, const std::vector<std::string_view>& names) {
    const auto* picture = dynamic_cast<const Picture*>(&widget);
    return picture && picture->GetSprite() && std::ranges::count(names, picture->GetSprite()->Name()) > 0;
}

} // namespace

void SetText(Ref<Label> label, std::string_view text) {
    if (label) label->SetText(text);
}

void SetSprite(Ref<BasicPicture> picture, std::string_view name, Snap snap) {
    // Other kinds of picture take no sprite name but can still be snapped.
    if (auto* withSprite = dynamic_cast<Picture*>(picture.Get())) {
        withSprite->SetSprite(name);
        if (!withSprite->GetSprite()) return; // Snapped to nothing, it would take the size of every later sprite.
    }
    if (picture && snap == Snap::Yes) picture->MakePixelPerfect();
}

void SetTexture(Ref<TexturePicture> picture, Asset<Texture> texture) {
    if (picture) picture->SetTexture(std::move(texture));
}

void SetColor(Ref<Widget> widget, Color color) {
    if (widget) widget->SetColor(color);
}

void SetValue(Ref<ProgressBar> bar, float value) {
    if (bar) bar->SetValue(value);
}

void ShowGroupArrayObject(std::span<const Link<SceneObject>> groups, int index) {
    ShowOnly(groups, index);
}

void OnClickEvent(Ref<Button> button, Referable& owner, std::function<void()> callback) {
    if (!button) return;
    button->ClearCall();
    button->onClick.Set(owner, std::move(callback));
}

void SetOnClickEvent(Ref<SceneObject> object, Referable& owner, std::function<void()> callback) {
    if (!object) return;
    if (object->Name().find("startbutton") != std::string::npos) DLogger::Log("Event being set to startbutton");
    // Set again, the object keeps its one listener, and a running deadline with it.
    object->GetOrAdd<ClickListener>().onClick.Set(owner, std::move(callback));
}

void SetButtonEnable_State(Ref<Button> button, bool enable) {
    if (!button) return;
    button->SetInteractable(enable);
    button->GetHitBox().SetEnabled(enable);
}

void SetButtonEnable_image(Ref<Button> button, bool enable, std::string_view active, std::string_view deactive) {
    if (!button) return;
    // Stays interactable even when `enable` is false; only the hit box and the sprite follow it.
    button->SetInteractable(true);
    button->GetHitBox().SetEnabled(enable);
    button->SetSprite(enable ? active : deactive);
}

void SetButtonEnable(Ref<Button> button, bool enable, const std::vector<std::string_view>& notApplySprites,
                     Greying greying) {
    SetButtonEnable_State(button, enable);
    // `SetButtonEnable_State` checks for null itself; this check guards the access below. Enabling
    // paints nothing.
    if (!button || enable || greying == Greying::None) return;
    // Hidden pictures are painted too, so they are grey already when they appear.
    button->Object().ForEachBelow<BasicPicture>(Inactive::Include, [&](BasicPicture& picture) {
        if (!ShowsOneOf(picture, notApplySprites)) picture.SetColor(kDisabledGrey);
    });
}

void SetButtonEnable(Ref<SceneObject> object, bool enable, const std::vector<std::string_view>& notApplySprites,
                     Greying greying) {
    if (object) SetButtonEnable(object->Find<Button>(), enable, notApplySprites, greying);
}

} // namespace game
