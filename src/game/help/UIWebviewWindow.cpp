/*
 * Opens a modal window on a web page, or the network error popup when there is no connection. The
 * link is resolved before the window opens, so `SetInfo` gets a full address and passes it to the
 * `WebView`, which does the fetching.
 */
#include "game/help/UIWebviewWindow.h"

#include "engine/core/Describe.h"
#include "game/help/WebView.h"
#include "game/net/UINetworkErrorPopup.h"
#include "game/net/WebAddresses.h"
#include "game/net/WebManager.h"
#include "game/ui/widgets/UICustomLabel.h"
#include "game/ui/windows/UIManager.h"

namespace game {

DESCRIBE(UIWebviewWindow) {
    FIELD(mWebViewObject);
    FIELD(mHeading);
}

void UIWebviewWindow::OpenWebView(const WindowText& link) {
    if (!WebManager::IsConnectInternet()) UINetworkErrorPopup::OpenModal();
    else if (const std::optional<std::string> address = FullWebAddress(link.words))
        UIManager::Instance()->OpenModalWindow<UIWebviewWindow>({*address});
}

void UIWebviewWindow::SetInfo(const IUIInfoData& data) {
    UIBasePopup::SetInfo(data);
    const auto* page = data.As<Data>();
    // Data of another type holds no address, so the window closes itself.
    if (!page) return Close();
    mHeading->ReplaceText(); // The last page has left its title there.
    mWebViewObject->Load(page->address);
}

} // namespace game
