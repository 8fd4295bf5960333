/*
 * Tells the player of a failed connection in a window, with words the caller picks, and sets off a
 * new attempt to connect. `Open` fills the window and asks `WebManager` for that attempt; both
 * forms of `OpenModal` lead there, unless such a window is open already. The button and the Escape
 * key close it alike.
 */
#include "game/net/UINetworkErrorPopup.h"

#include "engine/core/Describe.h"
#include "engine/ui/Label.h"
#include "game/net/WebManager.h"
#include "game/tables/lookups/TextTables.h"
#include "game/ui/windows/UIManager.h"

namespace game {
namespace {

constexpr float kSecondsBeforeReconnect = 1;

} // namespace

DESCRIBE(UINetworkErrorPopup) {
    FIELD(mTitle);
    FIELD(mDescription);
    FIELD(mButtonName);
    OPERATION(OnConfirm);
}

UINetworkErrorPopup* UINetworkErrorPopup::Open(TextId title, TextId description, TextId button, Callback onClose,
                                               std::optional<int> errorNumber) {
    auto* popup = UIManager::Instance()->OpenModalWindow<UINetworkErrorPopup>();
    if (popup) {
        // With 7 the description ends in "[7]". A 0 counts as a number too; only an empty optional
        // adds nothing.
        const std::string number = errorNumber ? fmt::format("[{}]", *errorNumber) : "";
        popup->mTitle->SetText(TextTables::GetText(title));
        popup->mDescription->SetText(std::string(TextTables::GetText(description)) + number);
        popup->mButtonName->SetText(TextTables::GetText(button));
        popup->SetCloseCallBack(std::move(onClose));
    }
    // Asked for even when no window came about.
    if (WebManager::IsInstance()) WebManager::Instance()->RequestWaitForConnect(kSecondsBeforeReconnect);
    return popup;
}

UINetworkErrorPopup* UINetworkErrorPopup::OpenModal(TextId title, TextId description, TextId button, Callback onClose) {
    const auto isOpen = [](UINetworkErrorPopup& popup) { return !popup.IsClose(); };
    // `onClose` is let go here without having run. A window that is already closed doesn't stand
    // in the way.
    if (UIManager::Instance()->FindUIWindow<UINetworkErrorPopup>(Inactive::Skip, isOpen)) return nullptr;
    return Open(title, description, button, std::move(onClose));
}

UINetworkErrorPopup* UINetworkErrorPopup::OpenModal(Callback onClose) {
    return OpenModal(TextId::NoConnectionTitle, TextId::ConnectionLost, TextId::Ok, std::move(onClose));
}

bool UINetworkErrorPopup::OnKeyEscapeExcute() {
    Close();
    return true;
}

} // namespace game
