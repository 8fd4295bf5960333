/*
 * Decides after a won stage whether to ask for the player's opinion, and leads the answer through
 * a chain of dialogs. The first click goes to OnAppraised, which opens a matching review dialog
 * after a pause; a confirmation there leads to the store or the service center. What lasts is one
 * flag in the local prefs, which stops the second asking.
 */
#include "game/stage/result/RatingQuestion.h"

#include "game/frame/GameConfiguration.h"
#include "game/frame/LocalPrefs.h"
#include "game/help/UIServiceCenterPopup.h"
#include "game/net/WebAddresses.h"
#include "game/net/WebManager.h"
#include "game/stage/commands/UIGameReultData.h"
#include "game/ui/rating/UIWindowDialogAppraise.h"
#include "game/ui/rating/UIWindowDialogReview.h"
#include "game/ui/util/ObjectHelpers.h"
#include "game/ui/windows/UIManager.h"

namespace game {
namespace {

constexpr int kFirstAskingStage = 10018;
/// Only for those who have not answered the first time.
constexpr int kSecondAskingStage = 10048;
constexpr float kSecondsBetweenDialogs = 0.3f;

bool HasAnswered() {
    return LocalPrefs::GetIntFromKey(LocalPrefs::PREFS_SETTING_APPRAISE, 0) != 0;
}

void NoteAnswered() {
    LocalPrefs::SetIntFromKey(LocalPrefs::PREFS_SETTING_APPRAISE, 1);
}

bool IsDue(const UIGameReultData& result) {
    if (!result.mFirstClear) return false;
    // The first stage asks without a look at the flag; only the second one heeds it.
    return result.mStageId == kFirstAskingStage || (result.mStageId == kSecondAskingStage && !HasAnswered());
}

void OpenStorePage() {
    NoteAnswered();
    OpenInBrowser(GameConfiguration::Current().GoogleStoreURL());
}

void OpenServiceCenter() {
    UIManager::Instance()->OpenModalWindow<UIServiceCenterPopup>();
}

void OpenReview(ReviewVariant variant) {
    UIWindowDialogReview::Open(variant, [variant](DialogButtonClickType click) {
        if (click != DialogButtonClickType::Confirm) return;
        if (variant == ReviewVariant::InviteToRate) OpenStorePage();
        else UIUtils::DelayUnScaledTime(kSecondsBetweenDialogs, OpenServiceCenter);
    });
}

void OnAppraised(DialogButtonClickType click) {
    const bool likesIt = click == DialogButtonClickType::Confirm;
    // A dislike counts as an answer at once. A like counts only when the store page is opened, so
    // a player who likes the game but turns the invitation down is asked again at the second
    // stage.
    if (!likesIt) NoteAnswered();
    const ReviewVariant variant = likesIt ? ReviewVariant::InviteToRate : ReviewVariant::AskForFeedback;
    UIUtils::DelayUnScaledTime(kSecondsBetweenDialogs, [variant] { OpenReview(variant); });
}

} // namespace

void AskForRatingIfDue(const UIGameReultData& result) {
    if (IsDue(result) && WebManager::IsConnectInternet() && !GameConfiguration::Current().AppReview())
        UIWindowDialogAppraise::Open(OnAppraised);
}

} // namespace game
