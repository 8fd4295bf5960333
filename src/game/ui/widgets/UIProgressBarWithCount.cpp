/*
 * Turns a count and its maximum into a label text and a share from 0 to 1. `Begin` sets the
 * maximum, `Set` skips unchanged counts, and the virtual `ShowShare` moves the bar or picks one of
 * several.
 */
#include "game/ui/widgets/UIProgressBarWithCount.h"

#include "engine/core/Describe.h"
#include "engine/ui/OneOf.h"
#include "game/ui/util/UIExtension.h"

namespace game {

DESCRIBE(CountedProgress) {
    FIELD(mCountLabel).Optional();
}

void CountedProgress::Begin(int current, int max) {
    // Forgets the old count, so that going from 3/10 to 3/5 still redraws although the 3 is the
    // same.
    mCurrent.reset();
    mMax = max;
    Set(current, Notify::Yes);
}

void CountedProgress::Set(int current, Notify notify) {
    if (std::exchange(mCurrent, current) == current) return;
    SetText(mCountLabel, fmt::format("{}/{}", current, mMax));
    // The label shows the count as it is, but the share is clamped: 12 of 10 reads "12/10" with a
    // share of 1.
    ShowShare(mMax == 0 ? 1 : Clamp01(static_cast<float>(current) / static_cast<float>(mMax)), notify);
}

DESCRIBE(UIProgressBarWithCount) {
    FIELD(mProgressBar);
}

void UIProgressBarWithCount::Init(int current, int max) {
    // From 0 to `max` there are `max + 1` counts, so 4 for a `max` of 3.
    if (mProgressBar) mProgressBar->SetSteps(max > 0 ? max + 1 : 0);
    Begin(current, max == 0 ? 1 : max);
}

void UIProgressBarWithCount::ShowShare(float share, Notify notify) {
    if (mProgressBar) mProgressBar->SetValue(share, notify);
}

DESCRIBE(UIChangeProgressBar) {
    FIELD(mProgressBarList);
    FIELD(mProgressRatio);
}

// Searches from the last band down to the first that begins at or below the share. With beginnings
// 0, 0.6 and 1, a share of 0.7 gives band 1 and only a full 1 gives band 2. An empty list gives 0.
int UIChangeProgressBar::GetActiveIndex(float share) const {
    int band = static_cast<int>(mProgressRatio.size()) - 1;
    while (band > 0 && mProgressRatio[band] > share) --band;
    return std::max(band, 0);
}

void UIChangeProgressBar::ShowShare(float share, Notify notify) {
    const int band = GetActiveIndex(share);
    ShowOnly(mProgressBarList, band);
    // There may be fewer bars than bands, or an empty link among them.
    if (band < std::ssize(mProgressBarList) && mProgressBarList[band]) mProgressBarList[band]->SetValue(share, notify);
}

} // namespace game
