#include "game/social/friends/UIWindowFriend.h"

#include "engine/core/Describe.h"
#include "engine/core/Text.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Button.h"
#include "engine/ui/OneOf.h"
#include "engine/ui/TextField.h"
#include "engine/ui/Toggle.h"
#include "game/account/GameAccountManager.h"
#include "game/account/link/AccountLink.h"
#include "game/assets/SoundManager.h"
#include "game/frame/Format.h"
#include "game/frame/SystemManager.h"
#include "game/frame/TimeManager.h"
#include "game/frame/UIEvent.h"
#include "game/net/ErrorPopups.h"
#include "game/net/UINetworkErrorPopup.h"
#include "game/net/WebManager.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "game/save/Settings.h"
#include "game/scenes/Messages.h"
#include "game/social/friends/FriendManager.h"
#include "game/social/friends/FriendRequests.h"
#include "game/social/friends/FriendSNSReward.h"
#include "game/social/friends/UIScrollItemFriendRequest.h"
#include "game/tables/lookups/TextTables.h"
#include "game/tables/rows/ItemRows.h"
#include "game/ui/list/UIListView.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIWindowToast.h"

#include <fmt/chrono.h>

namespace game {
namespace {

constexpr int64_t kSuggestionSeconds = 24 * 60 * 60;

FriendManager& Friends() {
    return *FriendManager::Instance();
}

/// Has a list show the players that `at` answers; none for those who are gone by then.
void Connect(UIListView& list, std::function<std::optional<FriendData>(size_t)> at) {
    list.OnUpdateItem = [at = std::move(at)](int index, SceneObject& row) {
        if (const std::optional<FriendData> shown = at(static_cast<size_t>(index)))
            row.Get<UIScrollItemFriendBase>().SetInfo(*shown);
    };
    list.Init(0);
}

std::function<std::optional<FriendData>(size_t)> EntriesOf(std::function<const std::vector<FriendData>&()> entries) {
    return [entries = std::move(entries)](size_t index) {
        const std::vector<FriendData>& all = entries();
        return index < all.size() ? std::optional(all[index]) : std::nullopt;
    };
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
    FIELD(mInputFindUser);
    FIELD(mBtnClearFind);
    FIELD(mFindResult);
    FIELD(mFoundUser);
    FIELD(mNotFound);
    FIELD(mAddList);
    FIELD(mFacebookList);
    FIELD(mObjEmptyRecommend);
    FIELD(mManagementList);
    FIELD(mManagementCount);
    FIELD(mDeleteBtn);
    OPERATION(OnTabClick);
    OPERATION(OnManagementClick);
    OPERATION(OnClose);
    OPERATION(OnSendAllClick);
    OPERATION(OnFriendDelete);
    OPERATION(OnClickRefreshRecommend);
    OPERATION(OnSubmitFindUser);
    OPERATION(OnClearFindClick);
    OPERATION(OnConnectFacebookClick);
    OPERATION(OnShareFacebookClick);
    OPERATION(OnSNSFriendCountReward);
}

UIWindowFriend* UIWindowFriend::Instance() {
    UIManager* windows = UIManager::Instance();
    return windows ? windows->FindUIWindow<UIWindowFriend>(Inactive::Skip) : nullptr;
}

void UIWindowFriend::RedrawShown() {
    if (UIWindowFriend* window = Instance()) window->SetScrollListCount();
}

void UIWindowFriend::ShowErrorAndSynchronize(ResponseError code) {
    if (code == ResponseError::NO_ANSWER) {
        UINetworkErrorPopup::OpenModal();
        return;
    }
    UIUtils::WebErrPopup(code, [](DialogButtonClickType) {
        if (UIWindowFriend* window = Instance()) window->Synchronization();
    });
}

void UIWindowFriend::OnCreated() {
    UIWindowCache::OnCreated();
    mInputFindUser->onChange.Add(*this, [this] { OnChangeFindUser(); });
    TimeManager::Instance()->AddTimeEvent<EventTimeDayChange, &UIWindowFriend::OnDayChange>(*this);
}

void UIWindowFriend::SetInfo(const IUIInfoData& data) {
    UIWindowCache::SetInfo(data);
    if (!mFriendList->OnUpdateItem) {
        const auto shownFriend = [this](size_t index) -> std::optional<FriendData> {
            const FriendData* found =
                index < mShownFriends.size() ? Friends().GetFriendListItem(mShownFriends[index]) : nullptr;
            return found ? std::optional(*found) : std::nullopt;
        };
        Connect(*mFriendList, shownFriend);
        Connect(*mManagementList, shownFriend);
        Connect(*mInvitationList, EntriesOf([]() -> const auto& { return FriendManager::ListInvite(); }));
        Connect(*mAddList, EntriesOf([]() -> const auto& { return Friends().ListRecommend(); }));
        Connect(*mFacebookList, [](size_t index) -> std::optional<FriendData> {
            const std::vector<FacebookFriendData> strangers = Friends().GetFacebookFriend();
            if (index >= strangers.size()) return std::nullopt;
            FriendData shown;
            shown.name = strangers[index].nickName;
            shown.facebook = strangers[index].userId;
            return shown;
        });
    }
    mIsRecvAllInfo = false;
    mDeleateList.clear();
    mFriendTab->Select(static_cast<int>(FriendTab::List));
    ShowPage(FriendTab::List);
}

void UIWindowFriend::OnTabClick(int tab) {
    if (FriendTab{tab} != mTabType) ShowPage(FriendTab{tab});
}

void UIWindowFriend::ShowPage(FriendTab tab) {
    if (tab != mTabType) LeavePage();
    mTabType = tab;
    mListObjects->Show(static_cast<int>(tab));
    if (tab == FriendTab::Add) OnClickRefreshRecommend();
    OnReceiveAllInfo();
    for (UIListView* list : {mFriendList.Get(), mInvitationList.Get(), mAddList.Get(), mManagementList.Get()})
        list->Reset();
    if (!mIsRecvAllInfo) Synchronization();
}

/// What was new on it has been seen.
void UIWindowFriend::LeavePage() {
    if (mTabType == FriendTab::List) Friends().RemoveNewFriendAll();
    if (mTabType == FriendTab::Invitation) Friends().RemoveNewInviteAll();
}

void UIWindowFriend::Synchronization() {
    mIsRecvAllInfo = false;
    RequestFriendAll([window = Ref(this)](const RSCallBackData<RSFriendAllPacketBody>& answer) {
        if (!window || window->IsClose()) return;
        window->mIsRecvAllInfo = true;
        window->OnReceiveAllInfo();
        if (answer.code == ResponseError::NO_ANSWER) UINetworkErrorPopup::OpenModal();
        else if (!answer.success) UIUtils::WebErrPopup(answer.code);
    });
}

void UIWindowFriend::OnReceiveAllInfo() {
    SetScrollListCount();
    UIEvent::Invoke<EventFriendBadge>();
    ShowHeartDay();
}

void UIWindowFriend::ShowHeartDay() {
    const int64_t heartDay = FriendManager::GetHeartUpdateTime();
    const std::string clock = fmt::format("{:%H:%M}", fmt::localtime(static_cast<std::time_t>(heartDay)));
    mLabelUpdateHeartTime->SetText(Text::Format(TextTables::GetText(TextId::HeartsRenewAt), clock));
}

/// Each friend can be sent a heart again. A phone that slept over midnight may not be connected yet.
void UIWindowFriend::OnDayChange() {
    if (IsClose()) return;
    if (WebManager::IsConnectServer()) Synchronization();
    else OnReceiveAllInfo();
}

void UIWindowFriend::SetTabBadges() {
    mNewFriendBadge->SetActive(mTabType != FriendTab::List && Friends().IsExistNewFriend());
    mNewInviteBadge->SetActive(mTabType != FriendTab::Invitation && Friends().IsExistNewInvite());
}

void UIWindowFriend::SetScrollListCount() {
    SetTabBadges();
    switch (mTabType) {
    case FriendTab::List:
        DrawFriends(*mFriendList, *mFriendCount);
        mFriendEmpty->SetActive(mShownFriends.empty());
        mSendAllBtn->SetInteractable(Friends().IsCanSendAll());
        break;
    case FriendTab::Invitation: DrawInvites(); break;
    case FriendTab::Add: DrawAddPage(); break;
    case FriendTab::Management:
        std::erase_if(mDeleateList, [](int64_t key) { return !Friends().IsMyFriend(key); });
        DrawFriends(*mManagementList, *mManagementCount);
        mDeleteBtn->SetInteractable(!mDeleateList.empty());
        break;
    }
}

void UIWindowFriend::DrawFriends(UIListView& list, Label& count) {
    // Those from the social network come first.
    std::vector<FriendData> friends = FriendManager::ListFriend();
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

void UIWindowFriend::UpdateAddList(RecommandFriendTab tab) {
    mRecommandTab = tab;
    if (tab == RecommandFriendTab::GameFriend) return DrawAddPage();
    Friends().GetFacebookFriends([window = Ref(this)](bool) {
        if (window) window->DrawAddPage();
    });
}

void UIWindowFriend::DrawAddPage() {
    if (mFindResult->IsActiveSelf()) return mFoundUser->UpdateRequestBtn();
    const bool isSocial = mRecommandTab == RecommandFriendTab::FacebookFriend;
    const auto suggestions = static_cast<int>(Friends().ListRecommend().size());
    mAddList->Object().SetActive(!isSocial);
    mAddList->SetItemCount(suggestions, Refill::Now);
    mFacebookList->Object().SetActive(isSocial);
    if (isSocial) mFacebookList->SetItemCount(static_cast<int>(Friends().GetFacebookFriend().size()), Refill::Now);
    mObjEmptyRecommend->SetActive(!isSocial && suggestions == 0);
}

void UIWindowFriend::OnClickRefreshRecommend() {
    OnClearFindClick();
    const int64_t fetched = CachingManager::Instance()->GameCache().friendRecommendCache.time;
    const bool isOld = fetched + kSuggestionSeconds < TimeManager::GetCurrentServerTimeLong();
    if (!isOld || !WebManager::IsConnectServer()) {
        Friends().RandomRecommends();
        return DrawAddPage();
    }
    RequestFriendRecommend([window = Ref(this)](const RSCallBackData<RSFriendRecommendPacketBody>& answer) {
        if (!window || window->IsClose()) return;
        if (answer.success) window->DrawAddPage();
        else if (answer.code != ResponseError::NO_ANSWER) UIUtils::WebErrPopup(answer.code);
    });
}

void UIWindowFriend::OnChangeFindUser() {
    const std::string typed(Trim(mInputFindUser->Text()));
    if (!TextTables::CheckingSpecialText(typed)) mPreUser = typed;
    if (mInputFindUser->Text() != mPreUser) mInputFindUser->SetText(mPreUser);
    mBtnClearFind->SetActive(!mPreUser.empty());
    if (mPreUser.empty()) OnClearFindClick();
}

void UIWindowFriend::OnClearFindClick() {
    mPreUser.clear();
    mInputFindUser->SetText("", Notify::No);
    mBtnClearFind->SetActive(false);
    mFindResult->SetActive(false);
    DrawAddPage();
}

void UIWindowFriend::OnSubmitFindUser() {
    if (mPreUser.empty()) return;
    SoundManager::PlaySound(kClickSound);
    RequestFriendFind(mPreUser, [window = Ref(this)](const RSCallBackData<RSFriendFindPacketBody>& answer) {
        if (window && !window->IsClose()) window->OnFound(answer);
    });
}

void UIWindowFriend::OnFound(const RSCallBackData<RSFriendFindPacketBody>& answer) {
    if (answer.code == ResponseError::NO_ANSWER) {
        UINetworkErrorPopup::OpenModal();
        return;
    }
    if (!answer.success && answer.code != ResponseError::USER_NOT_FOUND) UIUtils::WebErrPopup(answer.code);

    const bool isOffered = answer.success && !answer.body->name.empty() &&
                           answer.body->friendKey != GameAccountManager::Instance()->GetUserKey() &&
                           !Friends().IsMyFriend(answer.body->friendKey);
    mAddList->Object().SetActive(false);
    mFacebookList->Object().SetActive(false);
    mObjEmptyRecommend->SetActive(false);
    mFindResult->SetActive(true);
    mFoundUser->Object().SetActive(isOffered);
    mNotFound->SetActive(!isOffered);
    if (!isOffered) return;
    FriendData found;
    found.friendKey = answer.body->friendKey;
    found.name = answer.body->name;
    found.buddy = answer.body->buddy;
    found.lastStage = answer.body->lastStage;
    found.lastTime = answer.body->lastTime;
    mFoundUser->SetInfo(found);
}

void UIWindowFriend::OnSendAllClick() {
    RequestFriendHeartSend(0, [](const auto& answer) {
        if (answer.IsSkipped()) return;
        if (!answer.success) return ShowErrorAndSynchronize(answer.code);
        Friends().SetSendedAllHeart();
        RedrawShown();
    });
}

void UIWindowFriend::Tick(int64_t friendKey) {
    if (!mDeleateList.insert(friendKey).second) mDeleateList.erase(friendKey);
    mDeleteBtn->SetInteractable(!mDeleateList.empty());
}

void UIWindowFriend::OnFriendDelete() {
    if (mDeleateList.empty()) return;
    const std::string question =
        Text::Format(TextTables::GetText(TextId::RemoveFriendsQuestion), static_cast<int>(mDeleateList.size()));
    UIWindowDialogCommon::Open(DialogButtonOptionType::EdgeAndButtonTwo, question,
                               [window = Ref(this)](DialogButtonClickType click) {
                                   if (!window || click != DialogButtonClickType::Confirm) return;
                                   window->Delete({window->mDeleateList.begin(), window->mDeleateList.end()});
                               });
}

void UIWindowFriend::Delete(std::vector<int64_t> friendKeys) {
    std::erase_if(friendKeys, [](int64_t key) { return !Friends().IsMyFriend(key); });
    if (friendKeys.empty()) return;
    RequestFriendDelete(friendKeys, [window = Ref(this), friendKeys](const auto& answer) {
        if (answer.IsSkipped()) return;
        if (answer.code == ResponseError::NO_FRIEND_REQUEST) {
            if (window) window->Synchronization();
        } else if (!answer.success) {
            ShowErrorAndSynchronize(answer.code);
        } else {
            Friends().SetDeleteFriend(friendKeys);
            if (window) window->mDeleateList.clear();
            RedrawShown();
        }
    });
}

void UIWindowFriend::OnConnectFacebookClick() {
    AccountLink::OnSignInAuth(LoginType::Facebook, [window = Ref(this)](const AuthUserInfo&, AuthErrorCode code) {
        if (code != AuthErrorCode::SUCCESS) UIWindowToast::Open(TextId::SignInFailed);
        else if (window) window->UpdateAddList(RecommandFriendTab::FacebookFriend);
    });
}

void UIWindowFriend::OnShareFacebookClick() {
    SystemManager::ShareText("", Settings().friendInviteFb);
}

void UIWindowFriend::OnSNSFriendCountReward() {
    if (Friends().FriendCntSns() < FriendManager::FriendCntMaxSns()) return;
    if (Send(FriendSNSRewardMsg{static_cast<int>(GoodsType::Gold), Settings().friendMaxSnsReward}))
        UIWindowToast::Open(TextId::MarbleTicketReceived);
}

void UIWindowFriend::OnClose() {
    if (mTabType == FriendTab::Management) {
        mDeleateList.clear();
        mFriendTab->Select(static_cast<int>(FriendTab::List));
        ShowPage(FriendTab::List);
    } else {
        Close();
    }
}

void UIWindowFriend::Close() {
    LeavePage();
    UIEvent::Invoke<EventFriendBadge>();
    UIWindowCache::Close();
}

bool UIWindowFriend::OnKeyEscapeExcute() {
    OnClose();
    return true;
}

void UIUtils::CreateFriendUI() {
    const auto open = [] {
        if (!GameAccountManager::IsLogging()) {
            UINetworkErrorPopup::OpenModal();
            return;
        }
        if (UIWindowFriend* shown = UIWindowFriend::Instance()) shown->InActive();
        UIManager::Instance()->OpenModalWindow<UIWindowFriend>();
    };
    if (!WebManager::IsConnectServer() || !GameAccountManager::IsLogging()) {
        GameAccountManager::Instance()->RequestLoginSession();
        UINetworkErrorPopup::OpenModal();
    } else if (Friends().IsRecvFirstInfo()) {
        open();
    } else {
        RequestFriendAll([open](const auto&) { open(); });
    }
}

} // namespace game
