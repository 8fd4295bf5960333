#pragma once

#include "game/ui/windows/UIBaseWindow.h"
#include "game/ui/windows/WindowText.h"

namespace engine {
class Label;
}

namespace game {

/// A question under a title, with two buttons whose words the caller chooses. It is built in.
class UICommonPopupTwoButton : public UIBaseWindow {
    COMPONENT(UICommonPopupTwoButton, UIBaseWindow);

public:
    static constexpr int kNo = 0;
    static constexpr int kYes = 1;
    /// Runs once: with `kYes` from the yes button, with `kNo` from all else and from the back key.
    using AnswerCallback = std::function<void(int answer)>;

    static UICommonPopupTwoButton* Open(const WindowText& title, const WindowText& description,
                                        const WindowText& yesButtonText, const WindowText& noButtonText,
                                        AnswerCallback callBack = {});
    void SetCallBack(AnswerCallback callBack) { mCallBack = std::move(callBack); }

    void OnConfirmClick() { Answer(kYes); }
    void OnClose() { Answer(kNo); }
    bool OnKeyEscapeExcute() override;
    bool IsKeyEscapeExcute() const override { return true; }

private:
    void Answer(int answer);

    Link<Label> mTitle;
    Link<Label> mDescription;
    Link<Label> mYesButtonText;
    Link<Label> mNoButtonText;
    AnswerCallback mCallBack;
};

} // namespace game
