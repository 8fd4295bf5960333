/*
 * Registers samples of the popups for messages, questions, ratings and rewards. Short cases are
 * opened right in the list, longer ones by the functions above it. Texts and rewards are fixed
 * here, so the samples don't depend on what the player owns.
 */
#include "gallery/WindowSamples.h"
#include "game/ui/rating/UIWindowDialogAppraise.h"
#include "game/ui/rating/UIWindowDialogReview.h"
#include "game/ui/rewards/UIRewardSinglePopUp.h"
#include "game/ui/rewards/UIRewardTallPopUp.h"
#include "game/ui/windows/UICommonPopup.h"
#include "game/ui/windows/UICommonPopupTwoButton.h"

namespace gallery {
namespace {

using namespace game;

// These rewards are shared between samples, so a change to one can show in several: kGold appears
// in three.
constexpr RewardItem kGold{.itemId = 10, .quantity = 300};
constexpr RewardItem kHammers{.itemId = 1011, .quantity = 2};
constexpr RewardItem kTicket{.itemId = 2005, .quantity = 1};
constexpr RewardItem kMoss{.itemId = 4002, .quantity = 1};
// The one reward here with replaced set. It serves the samples that should show a swapped reward
// too.
constexpr RewardItem kSwappedForEndlessHearts{.replaced = 1, .itemId = 2001, .quantity = 2};

void Tell() {
    UICommonPopup::Open(TextId::DownloadFailedTitle, TextId::DownloadFailed, TextId::Retry);
}

// The title and the question come first, then the labels of the two buttons.
void Ask() {
    UICommonPopupTwoButton::Open(TextId::OfflineTitle, TextId::OfflineQuestion, TextId::Ok, TextId::LoginLater);
}

// Fills the optional lines of the popup as well. The greeting is passed as the number of its text,
// the mailbox line as a string already looked up.
void RewardWithAllLines() {
    Open<UIRewardSinglePopUp>({.mRewards = {kSwappedForEndlessHearts},
                               .mStringKey = static_cast<int>(TextId::WelcomeBack),
                               .mMailbox = std::string(TextTables::GetText(TextId::FindInMailbox))});
}

// Five rewards at once, where the package sample shows two and sets mIsPackage instead of
// mReciveAllItem.
void RewardMany() {
    Open<UIRewardTallPopUp>(
        {.mRewards = {kGold, kHammers, kSwappedForEndlessHearts, kTicket, kMoss}, .mReciveAllItem = true});
}

// clang-format off
const WindowSamples kSamples("CommonPopups", {
    {"UICommonPopup", "", BackKey::Closes, Tell},
    {"UICommonPopupTwoButton", "", BackKey::Closes, Ask},
    {"UIWindowDialogAppraise", "", BackKey::Stays, [] { UIWindowDialogAppraise::Open({}); }},
    {"UIWindowDialogReview", "rate", BackKey::Stays, [] { UIWindowDialogReview::Open(ReviewVariant::InviteToRate, {}); }},
    {"UIWindowDialogReview", "feedback", BackKey::Stays, [] { UIWindowDialogReview::Open(ReviewVariant::AskForFeedback, {}); }},
    {"UIRewardSinglePopUp", "gold", BackKey::Closes, [] { Open<UIRewardSinglePopUp>({.mRewards = {kGold}}); }},
    {"UIRewardSinglePopUp", "a resident", BackKey::Closes, [] { Open<UIRewardSinglePopUp>({.mRewards = {kMoss}}); }},
    {"UIRewardSinglePopUp", "all lines", BackKey::Closes, RewardWithAllLines},
    {"UIRewardTallPopUp", "five", BackKey::Closes, RewardMany},
    {"UIRewardTallPopUp", "a package", BackKey::Closes, [] { Open<UIRewardTallPopUp>({.mRewards = {kGold, kHammers}, .mIsPackage = true}); }},
});
// clang-format on

} // namespace
} // namespace gallery
