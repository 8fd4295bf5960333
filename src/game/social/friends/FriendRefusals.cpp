/*
 * Decides what the player reads when a friend request or an acceptance can't go through, and
 * whether the other player leaves the suggestions or the invitations. What is known locally is
 * checked before sending. The code of a refusal by the server goes through one shared `Refuse`,
 * which is handed the removal that suits the list.
 */
#include "game/social/friends/FriendRefusals.h"

#include "game/net/ErrorPopups.h"
#include "game/social/friends/FriendManager.h"
#include "game/social/friends/FriendRequests.h"
#include "game/social/friends/UIWindowFriend.h"

namespace game {
namespace {

FriendManager& Friends() {
    return *FriendManager::Instance();
}

void Tell(TextId text) {
    UIWindowDialogCommon::Open(DialogButtonOptionType::ButtonOne, text);
}

/// That player is no suggestion any more.
void DropSuggestion(int64_t friendKey) {
    Friends().RemoveRecommend(friendKey);
    UIWindowFriend::RedrawShown();
}

void DropInvitation(int64_t friendKey) {
    Friends().SetRemoveInviteFriend(friendKey);
    UIWindowFriend::RedrawShown();
}

void Synchronize() {
    if (UIWindowFriend* window = UIWindowFriend::Instance()) window->Synchronization();
}

/// Tells why the server has refused. `drop` takes the player out of the list in which they no longer belong.
void Refuse(ResponseError code, int64_t friendKey, void (*drop)(int64_t)) {
    using enum ResponseError;
    // A full list or too many invitations say nothing against the player in question, who
    // therefore stays listed. The cases that break, and the default, go on to the `drop` at the
    // end.
    switch (code) {
    case FRIEND_FULL_ME: return Tell(TextId::FriendListFull);
    case FRIEND_FULL_OTHER: return Tell(TextId::TheirFriendListFull);
    case TOO_MANY_INVITATIONS: return Tell(TextId::TooManyInvitations);
    case ALREADY_FRIEND:
        Tell(TextId::AlreadyYourFriend);
        drop(friendKey);
        return Synchronize();
    case USER_NOT_FOUND:
    case USER_WITHDRAW: Tell(TextId::PlayerNotFound); break;
    // Without an answer nothing has been learnt about the player, so they stay listed, unlike in
    // the default case.
    case NO_ANSWER: return UIWindowFriend::ShowErrorAndSynchronize(code);
    default: UIWindowFriend::ShowErrorAndSynchronize(code);
    }
    drop(friendKey);
}

} // namespace

bool CheckCantRequestAndPopup(int64_t friendKey) {
    // The order decides the text: even with a full list, someone who has invited the player is
    // reported as such. Someone already asked gets no text; they only leave the suggestions, and
    // the result is still true.
    if (Friends().IsInvited(friendKey)) {
        Tell(TextId::AlreadyInvitedByThem);
    } else if (!Friends().IsAddableFriend()) {
        Tell(TextId::FriendListFull);
        return true;
    } else if (Friends().IsMyFriend(friendKey)) {
        Tell(TextId::AlreadyYourFriend);
    } else if (!Friends().IsRequestedFriend(friendKey)) {
        return false;
    }
    DropSuggestion(friendKey);
    return true;
}

bool CheckCantApproveAndPopup(int64_t friendKey) {
    // A full list leaves the invitation where it is, so that it can be accepted once there is
    // room.
    if (!Friends().IsAddableFriend()) {
        Tell(TextId::FriendListFull);
        return true;
    }
    if (!Friends().IsMyFriend(friendKey)) return false;
    Tell(TextId::AlreadyYourFriend);
    DropInvitation(friendKey);
    return true;
}

void RequestErrorProcess(ResponseError code, int64_t friendKey) {
    Refuse(code, friendKey, DropSuggestion);
}

void ApproveErrorProcess(ResponseError code, int64_t friendKey) {
    Refuse(code, friendKey, DropInvitation);
}

void AskToBeFriends(int64_t friendKey, std::function<void()> onAsked) {
    RequestFriendRequest(friendKey, 0, [friendKey, onAsked = std::move(onAsked)](const auto& answer) {
        // Skipped means that nothing was sent because the player was marked as requested already.
        // That, and being friends already, serve the caller as well as success does, so neither is
        // shown as a refusal.
        const bool isAsked = answer.success || answer.IsSkipped() || answer.code == ResponseError::ALREADY_FRIEND;
        if (!isAsked) return RequestErrorProcess(answer.code, friendKey);
        FriendManager::Instance()->SetRequestedFriend(friendKey);
        // Whoever had asked the player before is a friend by now.
        if (UIWindowFriend* window = UIWindowFriend::Instance()) window->ExpectNews();
        if (onAsked) onAsked();
    });
}

} // namespace game
