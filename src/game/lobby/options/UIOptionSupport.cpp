/*
 * Fits the options page to the player's country when it is activated, then answers its buttons.
 * Activation shows either the manage button or the Japanese notices, and has the grid arrange what
 * is left. The button handlers keep no state of their own: each opens a window, a web view or the
 * browser. Of these, only the coupon button asks for a session first.
 */
#include "game/lobby/options/UIOptionSupport.h"

#include "engine/core/Describe.h"
#include "engine/ui/Grid.h"
#include "game/account/SendLoginScene.h"
#include "game/account/login/AccountTerms.h"
#include "game/frame/GameConfiguration.h"
#include "game/help/UIServiceCenterPopup.h"
#include "game/help/UIWebviewWindow.h"
#include "game/lobby/options/UIAssetInfoPopup.h"
#include "game/net/WebAddresses.h"
#include "game/protocol/PlayerRecords.h"
#include "game/save/CachingManager.h"
#include "game/shop/purchase/UICouponPopup.h"
#include "game/ui/UIServices.h"
#include "game/ui/windows/UIManager.h"

namespace game {

DESCRIBE(UIOptionSupport) {
    FIELD(mBtnManage);
    FIELD(mJapaneseNotices);
    FIELD(mGrid);
    OPERATION(OnServiceCenter);
    OPERATION(OnCoupon);
    OPERATION(OnGoodsInformation);
    OPERATION(OnOfficialTwitter);
    OPERATION(OnTerms);
    OPERATION(OnPolicy);
    OPERATION(OnManagePolicy);
    OPERATION(OnMoneyLaw);
    OPERATION(OnSpecificCommerceLaw);
    OPERATION(OnServiceCurrency);
}

void UIOptionSupport::OnActivated() {
    const bool isInJapan = AccountTerms::GetCountryCode() == "jp";
    mBtnManage->SetActive(!isInJapan);
    for (const Link<SceneObject>& notice : mJapaneseNotices) notice->SetActive(isInJapan);
    // The layout comes last, so that it works with the entries that were just switched on or off.
    mGrid->Reposition();
}

void UIOptionSupport::OnServiceCenter() {
    UIManager::Instance()->OpenModalWindow<UIServiceCenterPopup>();
}

void UIOptionSupport::OnCoupon() {
    // `CheckSession` is given this same handler as the tap to repeat. When it answers false, this
    // call opens nothing.
    if (CheckSession(TapAgain(*this, &Self::OnCoupon))) UIManager::Instance()->OpenModalWindow<UICouponPopup>();
}

void UIOptionSupport::OnGoodsInformation() {
    // The amounts are read before the popup opens and handed over as two numbers, the paid
    // diamonds separately. Opening can answer null, hence the check.
    const DiaTabData diamonds = CachingManager::Instance()->GetCopyDiamondData();
    if (auto* popup = UIManager::Instance()->OpenModalWindow<UIAssetInfoPopup>())
        popup->SetAssetInfo(diamonds.diamond, diamonds.paidDia);
}

void UIOptionSupport::OnOfficialTwitter() {
    OpenInBrowser(GameConfiguration::Current().OfficialPageURL());
}

void UIOptionSupport::OnTerms() {
    // The web view is given a text id instead of an address, and the handlers below do the same
    // with their own ids.
    UIWebviewWindow::OpenWebView(TextId::TermsAddress);
}

void UIOptionSupport::OnPolicy() {
    UIWebviewWindow::OpenWebView(TextId::PrivacyAddress);
}

void UIOptionSupport::OnManagePolicy() {
    UIWebviewWindow::OpenWebView(TextId::RulesAddress);
}

void UIOptionSupport::OnMoneyLaw() {
    UIWebviewWindow::OpenWebView(TextId::PaymentLawAddress);
}

void UIOptionSupport::OnSpecificCommerceLaw() {
    UIWebviewWindow::OpenWebView(TextId::CommerceLawAddress);
}

void UIOptionSupport::OnServiceCurrency() {
    UIWebviewWindow::OpenWebView(TextId::CurrencyTermsAddress);
}

} // namespace game
