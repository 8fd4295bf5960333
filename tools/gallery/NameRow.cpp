#include "gallery/NameRow.h"

#include "engine/core/Describe.h"
#include "engine/device/Screen.h"
#include "engine/render/SpriteRenderer.h"
#include "engine/scene/Prefab.h"
#include "engine/text/TextRenderer.h"
#include "engine/ui/TouchRouter.h"

namespace gallery {

using namespace engine;

namespace {

struct NameClick : Component, TouchListener {
    void OnClick(const Touch&) override {
        Object().FindAbove<NameRow>(Inactive::Skip)->Choose(Object().FindBelow<TextRenderer>(Inactive::Skip)->Text());
    }
};

} // namespace

DESCRIBE(NameRow) {
    type.Field("call", &NameRow::mCall);
    type.Field("plain", &NameRow::mPlainName);
    type.Field("lit", &NameRow::mLitName);
}

void NameRow::Show(const std::vector<std::string_view>& names, std::string_view lit) {
    constexpr float kPadding = 28;
    constexpr float kGap = 8;
    constexpr float kWidest = kReferenceScreen.x - 32;
    Object().DestroyChildren();

    float width = 0;
    for (const std::string_view name : names) {
        SceneObject& tab = Instantiate(name == lit ? *mLitName : *mPlainName, &Object());
        tab.Add<NameClick>();
        TextRenderer& text = *tab.FindBelow<TextRenderer>(Inactive::Include);
        text.SetText(name);
        SpriteRenderer& plate = tab.Get<SpriteRenderer>();
        plate.SetSize({text.MeasuredSize().x + 2 * kPadding, plate.Size().y});
        tab.SetPosition({width + plate.Size().x / 2, 0});
        width += plate.Size().x + kGap;
    }
    for (SceneObject& tab : Object().Children()) tab.SetPosition(tab.Position() - Vec2{(width - kGap) / 2, 0});
    Object().SetScale(std::min(1.0f, kWidest / width));
}

void NameRow::Choose(std::string_view name) const {
    Call call = mCall;
    call.argument = std::string(name);
    call();
}

} // namespace gallery
