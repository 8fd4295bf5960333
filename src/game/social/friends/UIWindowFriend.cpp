/*
 * Shows one of four pages over the lists that FriendManager keeps, and sends the requests that
 * change them. Turning to a page first draws what is known, then fetches the lists if
 * mIsRecvAllInfo is still false; the answer draws the page again. Both ways meet in
 * SetScrollListCount, which goes by mTabType. The friend list and the removal page share
 * mShownFriends, the keys in drawing order, while mDeleateList holds who is ticked. Request
 * callbacks hold a Ref to the window or look it up through Instance, since it may be gone before
 * the answer.
 */
#include "game/social/friends/UIWindowFriend.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/OneOf.h"
#include "engine/ui/Toggle.h"
#include "game/account/GameAccountManager.h"
#include "game/account/SendLoginScene.h"
#include "game/frame/TimeManager.h"
#include "game/frame/UIEvent.h"
#include "game/net/ErrorPopups.h"
#include "game/net/WhileBusy.h"
#include "game/save/Settings.h"
#include "game/scenes/IfStillHere.h"
#include "game/social/friends/FriendManager.h"
#include "game/social/friends/FriendRequests.h"
#include "game/social/friends/UIFriendAddPage.h"
#include "game/social/friends/UIScrollItemFriendBase.h"
#include "game/tables/lookups/FilledText.h"
#include "game/ui/list/UIListView.h"
#include "game/ui/windows/UIManager.h"

#include <fmt/chrono.h>

namespace game {
namespace {

FriendManager& Friends() {
    return *FriendManager::Instance();
}

} // namespace

DESCRIBE(UIWindowFriend) {
    FIELD(mFriendTab);
    FIELD(mListObjects);
    FIELD(mNewFriendBadge);
    FIELD(mNewInviteBadge);
    FIELD(mFriendList);
    FIELD(mFriendCount);
    FIELD(mLabelUpdateHeartTime);
    FIELD(mFriendEmpty);
    FIELD(mSendAllBtn);
    FIELD(mInvitationList);
    FIELD(mInvitedCount);
    FIELD(mInvitationEmpty);
    FIELD(mAddPage);
    FIELD(mManagementList);
    FIELD(mManagementCount);
    FIELD(mDeleteBtn);
    OPERATION(OnTabClick);
    OPERATION(OnManagementClick);
    OPERATION(OnClose);
    OPERATION(OnSendAllClick);
    OPERATION(OnFriendDelete);
}

UIWindowFriend* UIWindowFriend::Instance() {
    UIManager* windows = UIManager::Instance();
    return windows ? windows->FindUIWindow<UIWindowFriend>(Inactive::Skip) : nullptr;
}

void UIWindowFriend::RedrawShown() {
    if (UIWindowFriend* window = Instance()) window->SetScrollListCount();
}

void UIWindowFriend::ShowErrorAndSynchronize(ResponseError code) {
    UIUtils::ShowFailure(code, [](DialogButtonClickType) {
        if (UIWindowFriend* window = Instance()) window->Synchronization();
    });
}

void UIWindowFriend::OnCreated() {
    UIWindowCache::OnCreated();
    // One callback serves both lists: mShownFriends belongs to the page that was drawn last, and
    // the pages are shown one at a time.
    for (UIListView* list : {mFriendList.Get(), mManagementList.Get()}) {
        list->OnUpdateItem = [this](int index, SceneObject& row) {
            // Some may have gone since this list was drawn.
            const bool isListed = index < std::ssize(mShownFriends);
            const FriendData* shown = isListed ? Friends().GetFriendListItem(mShownFriends[index]) : nullptr;
            if (shown) row.Get<UIScrollItemFriendBase>().SetInfo(*shown);
        };
        list->Init(0);
    }
    mInvitationList->OnUpdateItem = [](int index, SceneObject& row) {
        const std::vector<FriendData>& invitations = FriendManager::ListInvite();
        // The row reads the invitations as they are now, so an index past the end is skipped if
        // some went after the count was set.
        if (index < std::ssize(invitations)) row.Get<UIScrollItemFriendBase>().SetInfo(invitations[index]);
    };
    mInvitationList->Init(0);
    // Both events are bound once, on creation, and can reach a closed window as well; that is why
    // their handlers test IsClose first.
    TimeManager::Instance()->AddTimeEvent<EventTimeDayChange, &UIWindowFriend::OnDayChange>(*this);
    UIEvent::AddEvent<EventLocalMode, &UIWindowFriend::OnLocalMode>(*this);
}

void UIWindowFriend::SetInfo(const IUIInfoData& data) {
    UIWindowCache::SetInfo(data);
    mIsRecvAllInfo = false;
    mDeleateList.clear();
    mFriendTab->Select(static_cast<int>(FriendTab::List));
    ShowPage(FriendTab::List);
}

void UIWindowFriend::OnTabClick(int tab) {
    if (FriendTab{tab} != mTabType) ShowPage(FriendTab{tab});
}

void UIWindowFriend::ShowPage(FriendTab tab) {
    // The old tab has to be left before mTabType is overwritten, since LeavePage decides by it
    // whose news has been seen.
    if (tab != mTabType) LeavePage();
    mTabType = tab;
    mListObjects->Show(static_cast<int>(tab));
    if (tab == FriendTab::Add) mAddPage->OnClickRefreshRecommend();
    OnReceiveAllInfo();
    for (UIListView* list : {mFriendList.Get(), mInvitationList.Get(), mManagementList.Get()}) list->Reset();
    if (!mIsRecvAllInfo) Synchronization(Failure::Shown);
}

/// What was new on it has been seen.
void UIWindowFriend::LeavePage() {
    if (mTabType == FriendTab::List) Friends().RemoveNewFriendAll();
    if (mTabType == FriendTab::Invitation) Friends().RemoveNewInviteAll();
}

void UIWindowFriend::Synchronization(Failure failure) {
    // Cleared before the session test, so without a session the next page turned to tries again.
    mIsRecvAllInfo = false;
    if (!GameAccountManager::IsLogging()) return;
    RequestFriendAll([window = Ref(this), failure](const RSCallBackData<RSFriendAllPacketBody>& answer) {
        if (!window || window->IsClose()) return;
        // Set for a failed answer too. Otherwise turning to another page would repeat the request
        // and show its dialog again. Synchronization and ExpectNews clear it.
        window->mIsRecvAllInfo = true;
        window->OnReceiveAllInfo();
        if (!answer.success && failure == Failure::Shown) UIUtils::ShowFailure(answer.code);
    });
}

void UIWindowFriend::OnReceiveAllInfo() {
    SetScrollListCount();
    UIEvent::Invoke<EventFriendBadge>();
    ShowHeartDay();
}

void UIWindowFriend::ShowHeartDay() {
    const int64_t heartDay = FriendManager::GetHeartUpdateTime();
    // localtime gives the time of day where the device is: a renewal at 00:00 UTC reads 09:00 in a
    // UTC+9 zone.
    const std::string clock = fmt::format("{:%H:%M}", fmt::localtime(static_cast<std::time_t>(heartDay)));
    mLabelUpdateHeartTime->SetText(FilledText(TextId::HeartsRenewAt, clock));
}

/// Each friend can be sent a heart again. A phone that slept over midnight may not have its session yet.
void UIWindowFriend::OnDayChange() {
    if (IsClose()) return;
    if (GameAccountManager::IsLogging()) Synchronization();
    else OnReceiveAllInfo();
}

/// The server may have done what it couldn't answer any more.
void UIWindowFriend::OnLocalMode() {
    if (!IsClose()) Synchronization();
}

void UIWindowFriend::SetTabBadges() {
    // This window marks news as seen in LeavePage, not on arrival, so the page on show has to hide
    // its own badge by the tab.
    mNewFriendBadge->SetActive(mTabType != FriendTab::List && Friends().IsExistNewFriend());
    mNewInviteBadge->SetActive(mTabType != FriendTab::Invitation && Friends().IsExistNewInvite());
}

void UIWindowFriend::SetScrollListCount() {
    SetTabBadges();
    switch (mTabType) {
    case FriendTab::List:
        // DrawFriends has to go first: it fills mShownFriends, which the next line tests.
        DrawFriends(*mFriendList, *mFriendCount);
        mFriendEmpty->SetActive(mShownFriends.empty());
        mSendAllBtn->SetInteractable(Friends().IsCanSendAll());
        break;
    case FriendTab::Invitation: DrawInvites(); break;
    case FriendTab::Add: mAddPage->UpdateAddList(); break;
    case FriendTab::Management:
        // Someone ticked may have stopped being a friend meanwhile. With 3 ticked and 1 gone, 2
        // stay; if none stay, the button below goes off.
        std::erase_if(mDeleateList, [](int64_t key) { return !Friends().IsMyFriend(key); });
        DrawFriends(*mManagementList, *mManagementCount);
        mDeleteBtn->SetInteractable(!mDeleateList.empty());
        break;
    }
}

void UIWindowFriend::DrawFriends(UIListView& list, Label& count) {
    // Those from the social network come first.
    std::vector<FriendData> friends = FriendManager::ListFriend();
    // Stable, so both groups keep their order: A, B (7), C, D (9), with the facebook number in
    // brackets, becomes B, D, A, C.
    std::ranges::stable_partition(friends, [](const FriendData& each) { return each.facebook != 0; });
    mShownFriends.clear();
    for (const FriendData& each : friends) mShownFriends.push_back(each.friendKey);

    const int number = static_cast<int>(mShownFriends.size());
    count.SetText(fmt::format("{}/{}", number, FriendManager::FriendCntMax()));
    list.SetItemCount(number, Refill::Now);
}

void UIWindowFriend::DrawInvites() {
    const int number = static_cast<int>(FriendManager::ListInvite().size());
    mInvitedCount->SetText(fmt::format("{}/{}", number, Settings().friendInviteReceiveMax));
    mInvitationEmpty->SetActive(number == 0);
    mInvitationList->SetItemCount(number, Refill::Now);
}

void UIWindowFriend::OnSendAllClick() {
    // The 0 stands in place of a single friend's key. The callback goes through static methods, so
    // it needs nothing of this window.
    RequestFriendHeartSend(0, [](const auto& answer) {
        if (answer.IsSkipped()) return;
        if (!answer.success) return ShowErrorAndSynchronize(answer.code);
        RedrawShown();
    });
}

void UIWindowFriend::Tick(int64_t friendKey) {
    // insert fails for a key that is already there, and then the key is taken out: a tick on 5
    // gives {5}, a second one {}.
    if (!mDeleateList.insert(friendKey).second) mDeleateList.erase(friendKey);
    mDeleteBtn->SetInteractable(!mDeleateList.empty());
}

void UIWindowFriend::OnFriendDelete() {
    if (mDeleateList.empty()) return;
    const std::string question = FilledText(TextId::RemoveFriendsQuestion, static_cast<int>(mDeleateList.size()));
    UIWindowDialogCommon::Open(DialogButtonOptionType::EdgeAndButtonTwo, question,
                               [window = Ref(this)](DialogButtonClickType click) {
                                   if (!window || click != DialogButtonClickType::Confirm) return;
                                   // The keys are read at the confirmation, not when the question
                                   // was put, so ticks dropped by a redraw in between stay out.
                                   window->Delete({window->mDeleateList.begin(), window->mDeleateList.end()});
                               });
}

void UIWindowFriend::Delete(std::vector<int64_t> friendKeys) {
    std::erase_if(friendKeys, [](int64_t key) { return !Friends().IsMyFriend(key); });
    if (friendKeys.empty()) return;
    RequestFriendDelete(friendKeys, [window = Ref(this)](const auto& answer) {
        if (answer.IsSkipped()) return;
        if (answer.code == ResponseError::NO_FRIEND_REQUEST) {
            if (window) window->Synchronization();
        } else if (!answer.success) {
            ShowErrorAndSynchronize(answer.code);
        } else {
            if (window) window->mDeleateList.clear();
            RedrawShown();
        }
    });
}

void UIWindowFriend::OnClose() {
    // Closing the removal page leads back to the friends and drops the ticks; a second close then
    // shuts the window. The escape key goes the same way.
    if (mTabType == FriendTab::Management) {
        mDeleateList.clear();
        mFriendTab->Select(static_cast<int>(FriendTab::List));
        ShowPage(FriendTab::List);
    } else {
        Close();
    }
}

void UIWindowFriend::Close() {
    // Has to go before the event, so that listeners find this page's news already seen.
    LeavePage();
    UIEvent::Invoke<EventFriendBadge>();
    UIWindowCache::Close();
}

bool UIWindowFriend::OnKeyEscapeExcute() {
    OnClose();
    return true;
}

void UIUtils::CreateFriendUI() {
    if (!CheckSession(CreateFriendUI)) return;
    const auto open = [] {
        if (UIWindowFriend* shown = UIWindowFriend::Instance()) shown->InActive();
        UIManager::Instance()->OpenModalWindow<UIWindowFriend>();
    };
    // With the lists known, the window opens at once and SetInfo has it fetch them afresh. The
    // first time it waits for RequestFriendAll and stays shut on failure, so it isn't opened on
    // lists that did not come.
    if (Friends().IsRecvFirstInfo()) return open();
    const auto onAnswer = IfStillHere([open](const auto& answer) {
        if (answer.success) open();
        else ShowFailure(answer.code);
    });
    WhileBusy(RequestFriendAll, onAnswer, kUntilItShows);
}

} // namespace game
