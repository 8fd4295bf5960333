#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "game/frame/Game.h"

namespace game {

/// Shows "3/10" in a label, and the same in bars.
class CountedProgress : public Component {
    COMPONENT(CountedProgress, Component); // Fields: mCountLabel.

public:
    /// Nothing happens if it shows that already.
    void Set(int current, Notify notify);

protected:
    void Begin(int current, int max);
    virtual void ShowShare(float /*share*/, Notify) {}

private:
    Link<Label> mCountLabel;
    std::optional<int> mCurrent;
    int mMax = 0;
};

/// One bar, in steps of one.
class UIProgressBarWithCount : public CountedProgress {
    COMPONENT(UIProgressBarWithCount, CountedProgress); // Fields: mProgressBar.

public:
    /// A `max` of 0 counts as 1.
    void Init(int current, int max);

private:
    void ShowShare(float share, Notify notify) override;

    Link<ProgressBar> mProgressBar;
};

/// One bar for each band of the way, of which only the present band's shows: red, then gold, then green.
class UIChangeProgressBar : public CountedProgress {
    COMPONENT(UIChangeProgressBar, CountedProgress); // Fields: mProgressBarList, mProgressRatio.

public:
    /// With a `max` of 0 it is full.
    void Init(int current, int max) { Begin(current, max); }
    int GetActiveIndex(float share) const;

private:
    void ShowShare(float share, Notify notify) override;

    std::vector<Link<ProgressBar>> mProgressBarList;
    std::vector<float> mProgressRatio{0, 0.6f, 1}; ///< Where each band begins.
};

} // namespace game
