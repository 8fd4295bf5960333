/*
 * Switches between the game's own suggestions and the friends from the social network. The first
 * are left to UIFriendAddPage; for the second, UpdateAddList has FriendManager fetch them, and
 * DrawFacebookList sets the row count once that calls back. Signing in leads to the same path, and
 * the reward for a full set of friends goes out as a message.
 */
#include "game/social/friends/spare/UIFriendSocialPage.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "game/account/link/AccountLink.h"
#include "game/frame/SystemManager.h"
#include "game/save/Settings.h"
#include "game/scenes/Messages.h"
#include "game/social/friends/FriendManager.h"
#include "game/social/friends/UIFriendAddPage.h"
#include "game/social/friends/spare/FriendSNSReward.h"
#include "game/social/friends/spare/UIScrollItemFriendFacebook.h"
#include "game/tables/lookups/FilledText.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/list/UIListView.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {
namespace {

FriendManager& Friends() {
    return *FriendManager::Instance();
}

} // namespace

DESCRIBE(UIFriendSocialPage) {
    FIELD(mGamePage);
    FIELD(mFacebookList);
    OPERATION(OnConnectFacebookClick);
    OPERATION(OnShareFacebookClick);
    OPERATION(OnSNSFriendCountReward);
}

void UIFriendSocialPage::OnCreated() {
    mFacebookList->OnUpdateItem = [](int index, SceneObject& row) {
        const std::vector<FacebookFriendData> strangers = Friends().GetFacebookFriend();
        if (index >= std::ssize(strangers)) return;
        FriendData shown;
        // The row needs just the name and the network's id, by which it sends its request; the
        // game's friendKey keeps its default.
        shown.name = strangers[index].nickName;
        shown.facebook = strangers[index].userId;
        row.Get<UIScrollItemFriendFacebook>().SetInfo(shown);
    };
    mFacebookList->Init(0);
}

void UIFriendSocialPage::UpdateAddList(RecommandFriendTab tab) {
    const bool isSocial = tab == RecommandFriendTab::FacebookFriend;
    mGamePage->Object().SetActive(!isSocial);
    mFacebookList->Object().SetActive(isSocial);
    if (!isSocial) return mGamePage->UpdateAddList();
    // The result isn't looked at: the list is drawn from what FriendManager holds either way. The
    // page may be gone by then, hence the Ref.
    Friends().GetFacebookFriends([page = Ref(this)](bool) {
        if (page) page->DrawFacebookList();
    });
}

void UIFriendSocialPage::DrawFacebookList() {
    mFacebookList->SetItemCount(static_cast<int>(Friends().GetFacebookFriend().size()), Refill::Now);
}

void UIFriendSocialPage::OnConnectFacebookClick() {
    AccountLink::OnSignInAuth(LoginType::Facebook, [page = Ref(this)](const AuthUserInfo&, AuthErrorCode code) {
        // A failure is told even if the page has gone meanwhile; the switch to the friends needs
        // the page.
        if (code != AuthErrorCode::SUCCESS) UIWindowToast::Open(TextId::SignInFailed);
        else if (page) page->UpdateAddList(RecommandFriendTab::FacebookFriend);
    });
}

void UIFriendSocialPage::OnShareFacebookClick() {
    SystemManager::ShareText("", Settings().friendInviteFb);
}

void UIFriendSocialPage::OnSNSFriendCountReward() {
    // With a limit of 10, a player with 9 such friends gets nothing yet. Past this test the
    // handler's false for a reward already taken keeps the toast away.
    if (Friends().FriendCntSns() < FriendManager::FriendCntMaxSns()) return;
    if (Send(FriendSNSRewardMsg{static_cast<int>(GoodsType::Gold), Settings().friendMaxSnsReward}))
        UIWindowToast::Open(FilledText(TextId::GoldCollected, Settings().friendMaxSnsReward));
}

} // namespace game
