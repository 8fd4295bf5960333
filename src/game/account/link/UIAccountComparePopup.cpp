/*
 * Shows the game on this device beside one that the server holds, and carries out what the player
 * picks. `SetLabel` has to come first: it begins the step, keeps the identity and fills both
 * columns with the extra rows hidden. After that, rows appear only for goods in which the two
 * games differ. Loading the other game logs in with the kept identity, and the result goes back
 * through the step's callback.
 */
#include "game/account/link/UIAccountComparePopup.h"

#include "engine/core/Describe.h"
#include "engine/ui/Grid.h"
#include "game/account/GameAccountManager.h"
#include "game/account/link/UIAccountLoadCheckPopup.h"
#include "game/protocol/AccountBodies.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "game/tables/TextIds.h"
#include "game/ui/util/CountTexts.h"
#include "game/ui/util/UIExtension.h"
#include "game/ui/windows/UIManager.h"

namespace game {
namespace {

// The place of the diamonds in `MoreGoodsOf` and in the columns' rows, which `SetLabel` fills
// without calling that function. The two must agree.
constexpr size_t kDiamonds = 0;

/// In the order of the template's rows below the gold: diamonds, stars, and all that lies in the bag.
std::array<int64_t, 3> MoreGoodsOf(const GameTableFile& game) {
    const InventoryCache& has = game.inventoryCache;
    int64_t items = 0;
    // Counts pieces, not kinds: 3 of one item and 4 of another make 7.
    for (const auto& [id, item] : has.items) items += item.quantity;
    return {has.diamond.diamond, has.pice.star, items};
}

} // namespace

DESCRIBE(UIAccountColumn) {
    FIELD(mLevel);
    FIELD(mGold);
    FIELD(mNickName);
    FIELD(mLinkIcon);
    FIELD(mGoldTable);
    FIELD(mMoreIcons);
    FIELD(mMoreCounts);
}

// Starts the column afresh, so `ShowMore` must come after it, or its rows are hidden again.
void UIAccountColumn::Show(std::string_view name, int stage, int64_t gold, LoginType type) {
    SetText(mNickName, name.empty() ? "********" : name);
    SetText(mLevel, StageOfAccountText(stage));
    SetText(mGold, UIUtils::GetCountComma(gold));
    SetSprite(mLinkIcon, AuthProvider::GetAuthPlatformIconName(type));
    for (size_t row = 0; row < mMoreCounts.size(); ++row) ShowRow(row, false);
    mGoldTable->Reposition();
}

// `row` isn't checked. It indexes the icons and the counts alike, so both lists need the same
// length, in the order of `MoreGoodsOf`.
void UIAccountColumn::ShowMore(size_t row, int64_t count) {
    SetText(mMoreCounts[row], UIUtils::GetCountComma(count));
    ShowRow(row, true);
    mGoldTable->Reposition();
}

void UIAccountColumn::ShowRow(size_t row, bool isShown) {
    mMoreIcons[row]->SetActive(isShown);
    mMoreCounts[row]->Object().SetActive(isShown);
}

DESCRIBE(UIAccountComparePopup) {
    FIELD(mLocal);
    FIELD(mServer);
    OPERATION(OnCurrentAccountClick);
    OPERATION(OnServerAccountClick);
}

void UIAccountComparePopup::SetLabel(const AuthUserInfo& attemptAuth, const AccountFindResData& account,
                                     AuthCallback selectCallBack) {
    BeginStep(std::move(selectCallBack));
    // Kept for `LoadServerAccount`, which runs only when the player has decided.
    mAttemptAuth = attemptAuth;
    const GamePlayFile& here = CachingManager::Instance()->GameCache();
    mLocal->Show(here.userCache.user.name, here.stageCache.Lv(), here.inventoryCache.gold.gold, CurrentLoginType());
    mServer->Show(account.name, account.lv, account.gold, static_cast<LoginType>(account.loginType));
    // With a negative count the row stays hidden in both columns, rather than showing a number
    // that isn't one.
    if (account.diamonds >= 0) ShowDifference(kDiamonds, here.inventoryCache.diamond.diamond, account.diamonds);
}

void UIAccountComparePopup::ShowDifferences(const GameTableFile& there) {
    const std::array here = MoreGoodsOf(CachingManager::Instance()->GameCache());
    const std::array others = MoreGoodsOf(there);
    for (size_t row = 0; row < here.size(); ++row) ShowDifference(row, here[row], others[row]);
}

// Fills the same row on both sides, so the counts face each other. With 120 stars here and 90
// there both columns show the row; with 120 in each, neither is touched.
void UIAccountComparePopup::ShowDifference(size_t row, int64_t here, int64_t there) {
    if (here == there) return;
    mLocal->ShowMore(row, here);
    mServer->ShowMore(row, there);
}

void UIAccountComparePopup::LoadServerAccount() {
    // A second tap must not start another login while the first is under way.
    if (IsWaiting() || IsClose()) return;
    WaitForServer();
    // The popup may be gone when the answer comes, hence the check of `self` before it reports.
    GameAccountManager::Instance()->RequestAccountLoginWithLink(mAttemptAuth, [self = Ref(this)](AuthErrorCode code) {
        if (self) self->Report(code);
    });
}

DESCRIBE(UIAccountLoadChangePopup) {}

// Null if no window could be opened. The callback has then not been called, and the caller has to
// answer it, as `HandOverTo` does.
UIAccountLoadChangePopup* UIAccountLoadChangePopup::Open(const AuthUserInfo& connectAuth,
                                                         const AccountFindResData& connectAccount,
                                                         AuthCallback selectCallBack) {
    auto* popup = UIManager::Instance()->OpenModelessWindow<UIAccountLoadChangePopup>();
    if (popup) popup->SetLabel(connectAuth, connectAccount, std::move(selectCallBack));
    return popup;
}

DESCRIBE(UIAccountLoadChoicePopup) {}

UIAccountLoadChoicePopup* UIAccountLoadChoicePopup::Open(const AuthUserInfo& connectAuth,
                                                         const AccountFindResData& connectAccount,
                                                         AuthCallback selectCallBack) {
    auto* popup = UIManager::Instance()->OpenModelessWindow<UIAccountLoadChoicePopup>();
    if (popup) popup->SetLabel(connectAuth, connectAccount, std::move(selectCallBack));
    return popup;
}

// Keeping the game here needs no request: the step ends in success, and the identity just signed
// in with is not linked by it.
void UIAccountLoadChoicePopup::OnCurrentAccountClick() {
    if (!IsWaiting()) Report(AuthErrorCode::SUCCESS);
}

// Loads nothing yet. `load` is handed to a further popup, and looks again whether this one still
// exists when it runs.
void UIAccountLoadChoicePopup::OnServerAccountClick() {
    const auto load = [self = Ref(this)] {
        if (self) self->LoadServerAccount();
    };
    // Whoever has signed out since linking it can still come back to it.
    const bool isLinked = GameAccountManager::Instance()->IsAccountConnected();
    UIAccountLoadCheckPopup::Open(load, isLinked ? TextId::GameHereIsReplaced : TextId::UnlinkedGameIsLost);
}

} // namespace game
