/*
 * Connects a dialog's buttons to its handlers and shows as many of them as an option asks for. The
 * wiring is done at creation. Later, ButtonOption decides which buttons are visible and lays out
 * the row again, and ButtonClickEvent gives a single button a caller's callback. Access by index
 * goes through ButtonAt, so a template with a shorter row needs no special care.
 */
#include "game/ui/windows/UIBaseDialogWindow.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/Grid.h"
#include "game/assets/SoundManager.h"
#include "game/ui/util/UIExtension.h"

namespace game {

DESCRIBE(UIBaseDialogWindow) {
    FIELD(mEdagButton).Optional();
    FIELD(mBGButton).Optional();
    FIELD(mButtons);
    FIELD(mButtonTable).Optional();
    OPERATION(OnConfirmClick);
    OPERATION(OnClose);
}

void UIBaseDialogWindow::OnCreated() {
    UIBaseWindow::OnCreated();
    // The handlers are pointers to virtual methods, so a subclass that overrides OnConfirmClick or
    // OnClose receives the clicks without wiring anything itself.
    const auto wire = [this](Button* button, void (UIBaseDialogWindow::*handler)()) {
        OnClickEvent(button, *this, std::bind_front(handler, this));
    };
    wire(mEdagButton.Get(), &UIBaseDialogWindow::OnClose);
    wire(mBGButton.Get(), &UIBaseDialogWindow::OnCloseAndPlaySound);
    wire(ButtonAt(0), &UIBaseDialogWindow::OnConfirmClick);
    wire(ButtonAt(1), &UIBaseDialogWindow::OnClose);
    wire(ButtonAt(2), &UIBaseDialogWindow::OnClose);
}

void UIBaseDialogWindow::OnCloseAndPlaySound() {
    SoundManager::PlaySound(kClickSound);
    OnClose();
}

// EdgeAndButtonTwo gives 2, since the edge button is not part of the row; None and Edge give 0.
size_t UIBaseDialogWindow::ButtonsInRow(DialogButtonOptionType option) {
    using enum DialogButtonOptionType;
    if (option == ButtonOne || option == EdgeAndButtonOne) return 1;
    if (option == ButtonTwo || option == EdgeAndButtonTwo) return 2;
    return option == ButtonThree || option == EdgeAndButtonThree ? 3 : 0;
}

void UIBaseDialogWindow::ButtonOption(DialogButtonOptionType option) {
    // Relies on the order of the enum: ButtonThree is below EdgeAndButtonOne and has no edge,
    // while whatever stands from EdgeAndButtonOne on has one. Edge itself stands before them and
    // needs its own test.
    const bool hasEdge = option == DialogButtonOptionType::Edge || option >= DialogButtonOptionType::EdgeAndButtonOne;
    if (mEdagButton) mEdagButton->Object().SetActive(hasEdge);
    for (size_t index = 0; index < mButtons.size(); ++index) ButtonSetActiveSelf(index, index < ButtonsInRow(option));
    if (!mButtonTable) return;
    // What is anchored within a button counts when that is measured, and may not have followed its size yet.
    mButtonTable->Object().Broadcast("UpdateAnchors");
    mButtonTable->Reposition();
}

void UIBaseDialogWindow::ButtonsSetActiveSelf(size_t count, bool active) {
    // Buttons from `count` on keep their state, whereas ButtonOption sets the whole row.
    for (size_t index = 0; index < std::min(count, mButtons.size()); ++index) ButtonSetActiveSelf(index, active);
}

void UIBaseDialogWindow::ButtonSetActiveSelf(size_t index, bool active) {
    if (Button* button = ButtonAt(index)) button->Object().SetActive(active);
}

void UIBaseDialogWindow::ButtonClickEvent(size_t index, Callback callback) {
    OnClickEvent(ButtonAt(index), *this, std::move(callback));
}

void UIBaseDialogWindow::SetButtonPos(size_t index, float x) {
    if (Button* button = ButtonAt(index)) button->Object().SetPosition({x, button->Object().Position().y});
}

Button* UIBaseDialogWindow::ButtonAt(size_t index) const {
    return index < mButtons.size() ? mButtons[index].Get() : nullptr;
}

} // namespace game
