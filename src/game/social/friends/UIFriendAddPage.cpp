/*
 * Runs the page on which friends are found. It has two states, told apart by whether `mFindResult`
 * is active: the list of suggestions, or the result of a search in its place. Typing keeps
 * `mPreUser` in step with the field, submitting sends it, and clearing brings the suggestions
 * back. Suggestions come from `FriendManager`, and are fetched from the server again only when a
 * day old.
 */
#include "game/social/friends/UIFriendAddPage.h"

#include "engine/core/Describe.h"
#include "engine/core/Text.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/TextField.h"
#include "game/assets/SoundManager.h"
#include "game/frame/LoginState.h"
#include "game/frame/TimeManager.h"
#include "game/net/ErrorPopups.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "game/social/friends/FriendManager.h"
#include "game/social/friends/FriendRequests.h"
#include "game/social/friends/UIScrollItemFriendRequest.h"
#include "game/ui/list/UIListView.h"
#include "game/ui/util/TypedText.h"
#include "game/ui/widgets/UICustomLabel.h"

namespace game {
namespace {

constexpr int64_t kSuggestionSeconds = 24 * 60 * 60;

FriendManager& Friends() {
    return *FriendManager::Instance();
}

} // namespace

DESCRIBE(UIFriendAddPage) {
    FIELD(mInputFindUser);
    FIELD(mBtnClearFind);
    FIELD(mFindResult);
    FIELD(mFoundUser);
    FIELD(mNotFound);
    FIELD(mWhyNotFound);
    FIELD(mAddList);
    FIELD(mObjEmptyRecommend);
    OPERATION(OnClickRefreshRecommend);
    OPERATION(OnSubmitFindUser);
    OPERATION(OnClearFindClick);
}

void UIFriendAddPage::OnCreated() {
    mInputFindUser->onChange.Add(*this, [this] { OnChangeFindUser(); });
    // Set before `Init`, so that the list can fill its rows from the first one on.
    mAddList->OnUpdateItem = [](int index, SceneObject& row) {
        const std::vector<FriendData>& suggestions = Friends().ListRecommend();
        // The suggestions may have become fewer since the list was given its count, so a row
        // beyond their end is left as it is.
        if (index < std::ssize(suggestions)) row.Get<UIScrollItemFriendRequest>().SetInfo(suggestions[index]);
    };
    mAddList->Init(0);
}

void UIFriendAddPage::UpdateAddList() {
    // While a result is shown the suggestions stay hidden, and only the request button of the
    // found player can have changed.
    if (mFindResult->IsActiveSelf()) return mFoundUser->UpdateRequestBtn();
    const auto suggestions = static_cast<int>(Friends().ListRecommend().size());
    mAddList->Object().SetActive(true);
    mAddList->SetItemCount(suggestions, Refill::Now);
    mObjEmptyRecommend->SetActive(suggestions == 0);
}

void UIFriendAddPage::OnClickRefreshRecommend() {
    // Hides the search result first; otherwise `UpdateAddList` would stop at it and not draw the
    // suggestions.
    OnClearFindClick();
    mAddList->Reset();
    const int64_t fetched = CachingManager::Instance()->GameCache().friendRecommendCache.time;
    // Suggestions fetched at second 1,000,000 are old from 1,086,400 on.
    const bool isOld = TimeManager::Instance()->SecondsLeft(fetched + kSuggestionSeconds, kSuggestionSeconds) == 0;
    // Fresh suggestions, or a missing session, lead to another choice without asking the server,
    // so the button works offline too.
    if (!isOld || !LoginState::Current().hasSession) {
        Friends().RandomRecommends();
        return UpdateAddList();
    }
    RequestFriendRecommend([page = Ref(this)](const RSCallBackData<RSFriendRecommendPacketBody>& answer) {
        // The page may have been destroyed or closed while the request was under way.
        if (!page || !page->IsRunning()) return;
        if (answer.success) page->UpdateAddList();
        else UIUtils::ShowFailure(answer.code);
    });
}

void UIFriendAddPage::OnChangeFindUser() {
    mPreUser = UIUtils::InUsualLetters(mInputFindUser->Text());
    // Written back only if the letters were changed, so that text which is fine already isn't set
    // again with each key.
    if (mInputFindUser->Text() != mPreUser) mInputFindUser->SetText(mPreUser);
    mBtnClearFind->SetActive(!mPreUser.empty());
    // A field with nothing but spaces is emptied, so `mPreUser` doesn't stay filled with a name
    // that trims to nothing.
    if (Trim(mPreUser).empty()) OnClearFindClick();
}

void UIFriendAddPage::OnClearFindClick() {
    mPreUser.clear();
    // Without notice, as `OnChangeFindUser` calls this method for an empty field and would be
    // entered again.
    mInputFindUser->SetText("", Notify::No);
    mBtnClearFind->SetActive(false);
    mFindResult->SetActive(false);
    UpdateAddList();
}

void UIFriendAddPage::OnSubmitFindUser() {
    if (mPreUser.empty()) return;
    SoundManager::PlaySound(kClickSound);
    RequestFriendFind(Trim(mPreUser), [page = Ref(this)](const RSCallBackData<RSFriendFindPacketBody>& answer) {
        // An empty `mPreUser` means that the search was cleared meanwhile; its late answer must
        // not cover the suggestions.
        const bool isAwaited = page && page->IsRunning() && !page->mPreUser.empty();
        if (isAwaited) page->OnFound(answer);
    });
}

void UIFriendAddPage::OnFound(const RSCallBackData<RSFriendFindPacketBody>& answer) {
    // An unknown name is a result to be shown on the page, while other failures get a message and
    // leave the page as it was.
    if (!answer.success && answer.code != ResponseError::USER_NOT_FOUND) return UIUtils::ShowFailure(answer.code);

    // Success is tested first in both conditions, so the body isn't read for an unknown name.
    const bool isFriend = answer.success && Friends().IsMyFriend(answer.body->friendKey);
    // The player's own name is not offered, and reads as not found.
    const bool isOffered = answer.success && !answer.body->name.empty() &&
                           answer.body->friendKey != LoginState::Current().userKey && !isFriend;
    mAddList->Object().SetActive(false);
    mObjEmptyRecommend->SetActive(false);
    mFindResult->SetActive(true);
    mFoundUser->Object().SetActive(isOffered);
    mNotFound->SetActive(!isOffered);
    mWhyNotFound->SetStringKey(static_cast<int>(isFriend ? TextId::AlreadyYourFriend : TextId::PlayerNotFound));
    if (!isOffered) return;
    FriendData found;
    found.friendKey = answer.body->friendKey;
    found.name = answer.body->name;
    found.buddy = answer.body->buddy;
    found.lastStage = answer.body->lastStage;
    found.lastTime = answer.body->lastTime;
    mFoundUser->SetInfo(found);
}

} // namespace game
