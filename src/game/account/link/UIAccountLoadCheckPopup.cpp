/*
 * Holds back a callback until the player has typed the word from the text table. Each edit is
 * cleaned up and compared, which switches the button on or off. The button and the field's submit
 * both lead to OnLoadClick, which closes the window and then runs the callback. Open stores the
 * callback after the window has opened, because SetInfo clears it.
 */
#include "game/account/link/UIAccountLoadCheckPopup.h"

#include "engine/core/Describe.h"
#include "engine/core/Text.h"
#include "engine/text/Unicode.h"
#include "engine/ui/Button.h"
#include "engine/ui/TextField.h"
#include "game/ui/widgets/UICustomLabel.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/WindowText.h"

namespace game {

DESCRIBE(UIAccountLoadCheckPopup) {
    FIELD(mWarning);
    FIELD(mBtnLoad);
    FIELD(mInput);
    OPERATION(OnLoadClick);
}

UIAccountLoadCheckPopup* UIAccountLoadCheckPopup::Open(Callback changeCallBack, TextId warning) {
    auto* popup = UIManager::Instance()->OpenModelessWindow<UIAccountLoadCheckPopup>();
    if (!popup) return nullptr;
    popup->mWarning->SetStringKey(static_cast<int>(warning));
    popup->mSuccessCallBack = std::move(changeCallBack);
    return popup;
}

void UIAccountLoadCheckPopup::OnCreated() {
    UIBasePopup::OnCreated();
    mInput->onChange.Add(*this, [this] { OnChangeInput(); });
    mInput->onSubmit.Add(*this, [this] { OnLoadClick(); });
}

void UIAccountLoadCheckPopup::SetInfo(const IUIInfoData& data) {
    UIBasePopup::SetInfo(data);
    mSuccessCallBack = nullptr;
    mPreInputStr.clear();
    mInput->SetText("", Notify::No);
    mBtnLoad->SetInteractable(false);
}

void UIAccountLoadCheckPopup::OnChangeInput() {
    const std::string typed = ToUpper(Trim(mInput->Text()));
    // A text that either check flags is not taken over, and the field falls back to the last
    // accepted one. Typing " ab" leaves "AB" in the field. It is written back without a
    // notification, so that this handler doesn't set itself off.
    if (!TextTables::CheckingEmoji(typed) && !TextTables::CheckingSpecialText(typed)) mPreInputStr = typed;
    if (mInput->Text() != mPreInputStr) mInput->SetText(mPreInputStr, Notify::No);
    mBtnLoad->SetInteractable(IsConfirmed());
}

bool UIAccountLoadCheckPopup::IsConfirmed() const {
    // An empty field never confirms, even if the table had no word to compare with.
    return !mPreInputStr.empty() && mPreInputStr == TextTables::GetText(TextId::DeleteWord);
}

void UIAccountLoadCheckPopup::OnLoadClick() {
    // A submit from the field gets here without the button, so the word is checked again.
    if (!IsConfirmed() || IsClose()) return;
    const Callback callback = std::exchange(mSuccessCallBack, {});
    Close();
    if (callback) callback();
}

} // namespace game
