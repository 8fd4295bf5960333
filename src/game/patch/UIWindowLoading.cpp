/*
 * Drives the loading window through static calls, which look it up anew instead of keeping a
 * pointer. SetInfo begins with the dots, and SetProgressGroupShow swaps them for the bar. Counts
 * are stored in the window, and ShowFraction picks between them and the given fraction by
 * mIsDownloading, so that flag has to be set before progress is reported.
 */
#include "game/patch/UIWindowLoading.h"

#include "engine/core/Describe.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/TextTables.h"
#include "game/ui/windows/UIManager.h"

namespace game {

DESCRIBE(UIWindowLoading) {
    FIELD(mProgressGroup);
    FIELD(mLoadingGroup);
    FIELD(mPatchSlider);
    FIELD(mPatchLabel);
    FIELD(mLoadingLabel);
}

// A window whose IsClose is true counts as gone, even if UIManager still holds it.
UIWindowLoading* UIWindowLoading::Shown() {
    const auto isOpen = [](UIWindowLoading& window) { return !window.IsClose(); };
    return UIManager::Instance()->FindUIWindow<UIWindowLoading>(Inactive::Skip, isOpen);
}

void UIWindowLoading::Show() {
    UIManager::Instance()->OpenModalWindow<UIWindowLoading>();
}

void UIWindowLoading::End() {
    if (UIWindowLoading* window = Shown()) window->Close();
}

bool UIWindowLoading::IsEnded() {
    return !Shown();
}

void UIWindowLoading::SetInfo(const IUIInfoData& data) {
    mIsDownloading = false;
    mPatchSlider->SetValue(0);
    mProgressGroup->SetActive(false);
    mLoadingGroup->SetActive(true);
    UIBaseWindow::SetInfo(data);
    // GrowDots never returns by itself, so without this a second SetInfo would leave two of them
    // writing to the label.
    StopAllRoutines();
    StartRoutine(GrowDots());
}

Routine UIWindowLoading::GrowDots() {
    constexpr size_t kMostDots = 4;
    constexpr float kSecondsForEach = 0.3f;
    const std::string words(TextTables::GetText(TextId::PleaseWait));
    // Goes from 0 to 4 dots and back to 0: five steps of 0.3 s, 1.5 s a round. A text without an
    // ellipsis stays whole, since both searches then give npos.
    for (size_t dots = 0;; dots = (dots + 1) % (kMostDots + 1)) {
        // The spinner shows the same words with dots of their own.
        mLoadingLabel->SetText(words.substr(0, std::min(words.find("..."), words.find("…"))) + std::string(dots, '.'));
        co_await Seconds(kSecondsForEach, Time::Real);
    }
}

void UIWindowLoading::SetIsDownloading(bool isDownloading) {
    if (UIWindowLoading* window = Shown()) window->mIsDownloading = isDownloading;
}

void UIWindowLoading::SetProgressGroupShow() {
    UIWindowLoading* window = Shown();
    if (!window) return;
    window->StopAllRoutines();
    window->mProgressGroup->SetActive(true);
    window->mLoadingGroup->SetActive(false);
}

void UIWindowLoading::SetDownloadCount(int count, int max) {
    UIWindowLoading* window = Shown();
    if (!window) return;
    window->mCurrentDownloadCount = count;
    window->mMaxDownloadCount = max;
    std::string status(TextTables::GetText(window->mIsDownloading ? TextId::Downloading : TextId::CheckingFiles));
    if (window->mIsDownloading && count > 0) status += fmt::format("({}/{})", count, max);
    window->mPatchLabel->SetText(status);
}

void UIWindowLoading::SetProgress(float fraction) {
    if (UIWindowLoading* window = Shown()) window->ShowFraction(fraction, 0);
}

void UIWindowLoading::SetSyncProgress(float fraction) {
    if (UIWindowLoading* window = Shown()) window->ShowFraction(fraction, fraction);
}

void UIWindowLoading::SetDownloadProgress(int count, int max, float fraction) {
    // The counts go first, since ShowFraction divides them while checking.
    SetDownloadCount(count, max);
    SetProgress(fraction);
}

void UIWindowLoading::SetDownloadProgress2(int count, int max, float fraction) {
    UIWindowLoading* window = Shown();
    if (!window) return;
    window->mCurrentDownloadCount = count;
    window->mMaxDownloadCount = max;
    window->ShowFraction(fraction, 0);
}

void UIWindowLoading::ShowFraction(float whileDownloading, float itemsBegun) {
    const float items = static_cast<float>(mCurrentDownloadCount) + itemsBegun;
    const float whileChecking = mMaxDownloadCount < 1 ? 0 : items / static_cast<float>(mMaxDownloadCount);
    mPatchSlider->SetValue(mIsDownloading ? whileDownloading : whileChecking);
}

} // namespace game
