#pragma once

#include "game/ui/windows/UIBaseWindow.h"

namespace engine {
class Button;
class Grid;
} // namespace engine

namespace game {

/// Which of its buttons a dialog shows. `Edge` is the one in the corner.
enum class DialogButtonOptionType {
    None,
    Edge,
    ButtonOne,
    ButtonTwo,
    ButtonThree,
    EdgeAndButtonOne,
    EdgeAndButtonTwo,
    EdgeAndButtonThree,
};

enum class DialogButtonClickType { None, Confirm, Cancel, CustomButton };

/// A window with up to three buttons in a row, one in its corner, and a background that can be tapped.
/// The first of the row confirms; all the others close it.
class UIBaseDialogWindow : public UIBaseWindow {
    COMPONENT(UIBaseDialogWindow, UIBaseWindow);

public:
    virtual void OnConfirmClick() { Close(); }
    virtual void OnClose() { Close(); }
    /// The background, which has no sound of its own.
    virtual void OnCloseAndPlaySound();

    void ButtonOption(DialogButtonOptionType option);
    // These do nothing for a button that the template lacks.
    void ButtonsSetActiveSelf(size_t count, bool active);
    void ButtonSetActiveSelf(size_t index, bool active);
    void ButtonClickEvent(size_t index, Callback callback);
    void SetButtonPos(size_t index, float x);

    void OnCreated() override;

protected:
    static size_t ButtonsInRow(DialogButtonOptionType option);
    /// Null for one that the template lacks.
    Button* ButtonAt(size_t index) const;

private:
    Link<Button> mEdagButton;
    Link<Button> mBGButton;
    std::vector<Link<Button>> mButtons;
    Link<Grid> mButtonTable;
};

} // namespace game
