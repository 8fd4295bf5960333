/*
 * Lists the banners that run when the board is filled, and carries out the action of a tapped one.
 * `SetInfo` takes a snapshot of them, and each row hands its banner back to `OnClickAcion`. That
 * opens a page at once or, for a screen, notes the choice and closes; `InActive` then opens the
 * screen.
 */
#include "game/help/UIBoardWindow.h"

#include "engine/core/Describe.h"
#include "game/frame/EnumUtil.h"
#include "game/help/Notices.h"
#include "game/help/UIScrollItemBoard.h"
#include "game/help/UIWebviewWindow.h"
#include "game/net/WebAddresses.h"
#include "game/save/CachingManager.h"
#include "game/tables/LocailManager.h"
#include "game/ui/UIServices.h"
#include "game/ui/list/UIListView.h"
#include "game/ui/windows/UIManager.h"

namespace game {

DESCRIBE(UIBoardWindow) {
    FIELD(mBoardList);
}

UIBoardWindow* UIBoardWindow::Open() {
    return GetSortBannerData().empty() ? nullptr : UIManager::Instance()->OpenModalWindow<UIBoardWindow>();
}

void UIBoardWindow::SetInfo(const IUIInfoData& data) {
    mChosenScreen.reset();
    // Row indices point into this list, so it is filled before `Init` gets its size.
    mBannerData = GetSortBannerData();
    mBoardList->OnUpdateItem = [this](int index, SceneObject& row) {
        row.Get<UIScrollItemBoard>().SetInfo(mBannerData[static_cast<size_t>(index)],
                                             [this](const BannerData& banner) { OnClickAcion(banner); });
    };
    mBoardList->Init(static_cast<int>(mBannerData.size()));
    UIBasePopup::SetInfo(data);
}

void UIBoardWindow::OnClickAcion(const BannerData& banner) {
    const SystemLanguage language = LocailManager::Instance()->GetLanguageCode();
    const std::string link = CouponURLCheck(banner, language, CachingManager::Instance()->GetUserName());
    // A number outside the enum matches no case, and the tap does nothing.
    switch (static_cast<BannerAction>(banner.action)) {
    case BannerAction::WebView:
        if (!link.empty()) UIWebviewWindow::OpenWebView(link);
        return;
    case BannerAction::Browser: return OpenInBrowser(link);
    case BannerAction::StorePage: return OpenInBrowser(banner.linkKr);
    case BannerAction::Shortcut:
        // Parses the plain link, since a query added for the coupon page would spoil the exact
        // match. If no screen results, the board just closes.
        mChosenScreen = EnumUtil::TryParse<Shortcuts>(BannerLink(banner, language), LetterCase::Exact);
        return Close();
    }
}

void UIBoardWindow::InActive() {
    // The choice is emptied as it is read, so a later call cannot open the screen again.
    if (const std::optional<Shortcuts> screen = std::exchange(mChosenScreen, {}))
        UIServices::Current().OpenShortcut(*screen);
    UIBasePopup::InActive();
}

} // namespace game
