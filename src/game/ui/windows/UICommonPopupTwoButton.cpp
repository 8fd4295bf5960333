/*
 * Asks a question with two answers in a modeless window. Open sets the texts and the callback; the
 * buttons and the back key all lead to Answer, which reports the choice and then closes the
 * window.
 */
#include "game/ui/windows/UICommonPopupTwoButton.h"

#include "engine/core/Describe.h"
#include "game/ui/util/UIExtension.h"
#include "game/ui/windows/UIManager.h"

namespace game {

DESCRIBE(UICommonPopupTwoButton) {
    FIELD(mTitle);
    FIELD(mDescription);
    FIELD(mYesButtonText);
    FIELD(mNoButtonText);
    OPERATION(OnConfirmClick);
    OPERATION(OnClose);
}

UICommonPopupTwoButton* UICommonPopupTwoButton::Open(const WindowText& title, const WindowText& description,
                                                     const WindowText& yesButtonText, const WindowText& noButtonText,
                                                     AnswerCallback callBack) {
    auto* popup = UIManager::Instance()->OpenModelessWindow<UICommonPopupTwoButton>();
    if (!popup) return nullptr;
    SetText(popup->mTitle, title.words);
    SetText(popup->mDescription, description.words);
    SetText(popup->mYesButtonText, yesButtonText.words);
    SetText(popup->mNoButtonText, noButtonText.words);
    // Set even when empty, so a callback left from an earlier question can't receive this answer.
    popup->SetCallBack(std::move(callBack));
    return popup;
}

void UICommonPopupTwoButton::Answer(int answer) {
    const int opening = Opening();
    // Emptied before it runs, so a second click finds nothing to call, and the callback may itself
    // open this window with a new one.
    if (const AnswerCallback callback = std::exchange(mCallBack, {})) callback(answer);
    if (Opening() == opening) Close();
}

bool UICommonPopupTwoButton::OnKeyEscapeExcute() {
    OnClose();
    return true;
}

} // namespace game
