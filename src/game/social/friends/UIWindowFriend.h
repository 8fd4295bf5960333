#pragma once

#include "game/net/RSCallBackData.h"
#include "game/protocol/PlayerRecords.h"
#include "game/ui/windows/UIWindowCache.h"

#include <unordered_set>

namespace engine {
class Button;
class Label;
class OneOf;
class ToggleGroup;
} // namespace engine

namespace game {

class UIFriendAddPage;
class UIListView;

/// The player's friends and their hearts, invitations, new friends, and the removal of old ones. It draws what
/// `FriendManager` knows, and has the server's lists fetched on each page that they are missing on.
class UIWindowFriend : public UIWindowCache {
    COMPONENT(UIWindowFriend, UIWindowCache);

public:
    enum class FriendTab { List, Invitation, Add, Management };
    /// Only who has turned to a page is told that its lists can't come.
    enum class Failure { Hidden, Shown };

    /// The open one, or null.
    static UIWindowFriend* Instance();
    /// Draws its page again, if it is open.
    static void RedrawShown();
    /// The dialog for a failed request. Its button has the open window fetch the lists again.
    static void ShowErrorAndSynchronize(ResponseError code);

    void SetInfo(const IUIInfoData& data) override;
    void Close() override;
    bool OnKeyEscapeExcute() override;
    bool HasBanner() const override { return true; }
    void OnCreated() override;

    /// Fetches the lists, unless there is no session. They also come with the next one.
    void Synchronization(Failure failure = Failure::Hidden);
    /// Has the next page fetch the lists again.
    void ExpectNews() { mIsRecvAllInfo = false; }
    /// Draws the page on show.
    void SetScrollListCount();

    /// The friends who are to be removed, by key: the list may be sorted while they are chosen.
    bool IsTicked(int64_t friendKey) const { return mDeleateList.contains(friendKey); }
    void Tick(int64_t friendKey);

private:
    void OnTabClick(int tab);
    void ShowPage(FriendTab tab);
    void LeavePage();
    void OnReceiveAllInfo();
    void SetTabBadges();
    void ShowHeartDay();
    void OnDayChange();
    void OnLocalMode();

    void DrawFriends(UIListView& list, Label& count);
    void DrawInvites();

    void OnManagementClick() { ShowPage(FriendTab::Management); }
    void OnClose();
    void OnSendAllClick();
    void OnFriendDelete();
    void Delete(std::vector<int64_t> friendKeys);

    Link<ToggleGroup> mFriendTab;
    Link<OneOf> mListObjects; ///< In the order of `FriendTab`.
    Link<SceneObject> mNewFriendBadge;
    Link<SceneObject> mNewInviteBadge;

    Link<UIListView> mFriendList;
    Link<Label> mFriendCount;
    Link<Label> mLabelUpdateHeartTime;
    Link<SceneObject> mFriendEmpty;
    Link<Button> mSendAllBtn;

    Link<UIListView> mInvitationList;
    Link<Label> mInvitedCount;
    Link<SceneObject> mInvitationEmpty;

    Link<UIFriendAddPage> mAddPage;

    Link<UIListView> mManagementList;
    Link<Label> mManagementCount;
    Link<Button> mDeleteBtn;

    FriendTab mTabType = FriendTab::List;
    bool mIsRecvAllInfo = false; ///< The lists have come since it was opened.
    std::vector<int64_t> mShownFriends;
    std::unordered_set<int64_t> mDeleateList;
};

namespace UIUtils {

/// Opens the window once the lists are known.
void CreateFriendUI();

} // namespace UIUtils
} // namespace game
