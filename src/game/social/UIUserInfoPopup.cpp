/*
 * Fetches a player's details, opens their card with them, and keeps its friend button in step with
 * `FriendManager`. `Ask` starts the request, and a successful answer is packed into an `Info` that
 * `SetInfo` copies and `SetUI` draws. Name and avatar come from the caller, the rest from the
 * answer. The button is worked out anew after each attempt to ask for friendship.
 */
#include "game/social/UIUserInfoPopup.h"

#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "game/frame/LoginState.h"
#include "game/scenes/IfStillHere.h"
#include "game/social/UIPlayerSummary.h"
#include "game/social/friends/FriendManager.h"
#include "game/social/friends/FriendRefusals.h"
#include "game/social/friends/FriendRequests.h"
#include "game/social/guild/UIGuildSummary.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/TextTables.h"
#include "game/ui/util/CountTexts.h"
#include "game/ui/windows/UIManager.h"

namespace game {
namespace {

// Zero and negative counts both become a dash.
std::string CountOrDash(int count) {
    return count > 0 ? UIUtils::GetCountComma(count) : "-";
}

// Without the check for 0, a player who has cleared nothing would be shown the stage after 0
// instead of a dash.
std::string StageAfter(int stage) {
    return CountOrDash(stage < 1 ? 0 : NumberOfStageAfter(stage));
}

} // namespace

DESCRIBE(UIUserInfoPopup) {
    FIELD(mPlayer);
    FIELD(mMemoLabel);
    FIELD(mGuildIcon);
    FIELD(mGuildNameLabel);
    FIELD(mBestNormalStageLabel);
    FIELD(mBestHardStageLabel);
    FIELD(mPointLabel);
    FIELD(mSeasonPointLabel);
    FIELD(mChallengeRankLabel);
    FIELD(mFloorLabel);
    FIELD(mFriendRequestObj);
    FIELD(mBond);
    OPERATION(OnClickRequestFriend);
}

void UIUserInfoPopup::Ask(int64_t userKey, std::string name, int avatar) {
    if (userKey == 0) return;
    // A skipped answer ends without a word, a failed one goes to the error handling with the
    // player's key, and neither opens the card.
    const auto open = IfStillHere([userKey, name = std::move(name), avatar](const auto& answer) {
        if (answer.IsSkipped()) return;
        if (!answer.success) return RequestErrorProcess(answer.code, userKey);
        UIManager::Instance()->OpenModalWindow<UIUserInfoPopup>(Info{userKey, name, avatar, *answer.body});
    });
    RequestFriendInfo(userKey, open);
}

void UIUserInfoPopup::SetInfo(const IUIInfoData& data) {
    UIBasePopup::SetInfo(data);
    // Data of another type leaves `mInfo` as it was, and the card is drawn from that.
    if (const auto* info = data.As<Info>()) mInfo = *info;
    SetUI();
}

void UIUserInfoPopup::SetUI() {
    const RSFriendInfo& details = mInfo.details;
    // `finalStage` is left at 0 here, as the card has its own labels for the normal and hard
    // stages.
    mPlayer->Show({.name = mInfo.name, .avatar = mInfo.avatar, .lastTime = details.lastTime});
    mMemoLabel->SetText(details.memo);
    mMemoLabel->Object().SetActive(!details.memo.empty());
    UIGuildSummary::ShowBadge(*mGuildIcon, details.badge);
    mGuildNameLabel->SetText(details.deptName.empty() ? TextTables::GetText(TextId::PlayerHasNoGuild)
                                                      : std::string_view(details.deptName));
    // No normal stage cleared shows as "1", where the player begins, while no hard stage shows as
    // a dash.
    mBestNormalStageLabel->SetText(details.lastStage == 0 ? "1" : StageAfter(details.lastStage));
    mBestHardStageLabel->SetText(StageAfter(details.hardStage));
    mPointLabel->SetText(UIUtils::GetCountComma(details.point));
    mSeasonPointLabel->SetText(UIUtils::GetCountComma(details.spoint));
    mChallengeRankLabel->SetText(CountOrDash(details.crank));
    mFloorLabel->SetText(UIUtils::GetCountComma(details.floor));
    UpdateFriendRequestBtn();
}

void UIUserInfoPopup::UpdateFriendRequestBtn() {
    const FriendManager& friends = *FriendManager::Instance();
    const bool isMe = mInfo.userKey == LoginState::Current().userKey;
    const bool isFriend = friends.IsMyFriend(mInfo.userKey);
    const bool isAsked = friends.IsRequestedFriend(mInfo.userKey);
    // Oneself, a friend and someone already asked each hide the button.
    mFriendRequestObj->SetActive(!isMe && !isFriend && !isAsked);
    // The last choice also falls to a stranger, but then the button is active and the label
    // hidden.
    const TextId bond = isMe ? TextId::PlayerIsYou : isFriend ? TextId::PlayerIsFriend : TextId::PlayerIsAsked;
    mBond->SetText(TextTables::GetText(bond));
    // Reads the button's state, so it must come after the button has been set.
    mBond->Object().SetActive(!mFriendRequestObj->IsActive());
}

void UIUserInfoPopup::OnClickRequestFriend() {
    if (CheckCantRequestAndPopup(mInfo.userKey)) return UpdateFriendRequestBtn();
    AskToBeFriends(mInfo.userKey, [popup = Ref(this)] {
        // The card may have been closed before the answer came.
        if (popup) popup->UpdateFriendRequestBtn();
    });
}

} // namespace game
