#pragma once

#include "game/ui/windows/UIBasePopup.h"
#include "game/ui/windows/WindowText.h"

namespace game {

class UICustomLabel;
class WebView;

struct UIWebviewWindowData {
    std::string address; ///< A full one.
};

/// A web page inside the game: the news, the terms, what a notice tells.
class UIWebviewWindow : public UIBasePopup {
    COMPONENT(UIWebviewWindow, UIBasePopup);

public:
    using Data = UIWebviewWindowData;

    /// Takes a link as `FullWebAddress` does, or the id of a text that holds one. Any other link opens nothing.
    static void OpenWebView(const WindowText& link);

    void SetInfo(const IUIInfoData& data) override;

private:
    Link<WebView> mWebViewObject;
    Link<UICustomLabel> mHeading;
};

} // namespace game
