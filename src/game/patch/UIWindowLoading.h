#pragma once

#include "game/ui/windows/UIBaseWindow.h"

namespace engine {
class Label;
class ProgressBar;
} // namespace engine

namespace game {

/// Covers the screen from the start of the patch until the lobby or the first stage stands. It shows either growing
/// dots, or a bar with what is being done. While it isn't shown, all but `Show` does nothing.
class UIWindowLoading : public UIBaseWindow {
    COMPONENT(UIWindowLoading, UIBaseWindow);

public:
    /// With the dots.
    static void Show();
    static void End();
    static bool IsEnded();

    /// Downloading, the bar shows the fractions that it is given; checking, it shows count / max.
    static void SetIsDownloading(bool isDownloading);
    /// The bar instead of the dots.
    static void SetProgressGroupShow();
    static void SetDownloadCount(int count, int max);
    /// Of all items.
    static void SetProgress(float fraction);
    /// Of the item in hand.
    static void SetSyncProgress(float fraction);
    static void SetDownloadProgress(int count, int max, float fraction);
    /// Leaves the words as they are.
    static void SetDownloadProgress2(int count, int max, float fraction);

    void SetInfo(const IUIInfoData& data) override;
    bool IgnoreBanner() const override { return true; }

private:
    /// Null once it has been ended.
    static UIWindowLoading* Shown();

    Routine GrowDots();
    void ShowFraction(float whileDownloading, float itemsBegun);

    Link<SceneObject> mProgressGroup;
    Link<SceneObject> mLoadingGroup;
    Link<ProgressBar> mPatchSlider;
    Link<Label> mPatchLabel;
    Link<Label> mLoadingLabel;

    bool mIsDownloading = false;
    int mMaxDownloadCount = 0;
    int mCurrentDownloadCount = 0;
};

} // namespace game
