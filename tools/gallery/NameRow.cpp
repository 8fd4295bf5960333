/*
 * Fills a row with one button for each name and shrinks it if it gets too wide. Each button
 * carries its own call, with its name as the argument.
 */
#include "gallery/NameRow.h"

#include "engine/core/Describe.h"
#include "engine/device/Screen.h"
#include "engine/scene/Prefab.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace gallery {

using namespace engine;

DESCRIBE(NameRow) {
    type.Field("choose", &NameRow::mChoose);
    type.Field("plain", &NameRow::mPlainName);
    type.Field("lit", &NameRow::mLitName);
}

void NameRow::Show(const std::vector<std::string_view>& names, std::string_view lit) {
    constexpr float kWidest = kReferenceScreen.x - 32;
    Object().DestroyChildren();
    for (const std::string_view name : names) AddName(name, name == lit ? *mLitName : *mPlainName);
    Reposition();
    // A row of 1.25 times the widest size shrinks to 0.8, while a narrower one keeps a scale of 1.
    Object().SetScale(std::min(1.0f, kWidest / Size().x));
}

void NameRow::AddName(std::string_view name, const Prefab& look) {
    constexpr float kPadding = 48;
    Button* button = Instantiate<Button>(look, &Object());
    if (!button) return;
    Label& label = *button->GetLabel();
    label.SetText(name);
    button->SetSize({label.PrintedSize().x + 2 * kPadding, button->Size().y});

    // A copy, so that the buttons don't share one argument.
    Call choose = mChoose;
    choose.argument = std::string(name);
    button->onClick.Add(*this, choose);
}

} // namespace gallery
