/*
 * Keeps the banner in step with what the top window wants, although loading takes time.
 * mBannerActive holds the wish and mBanner the state of the load, and the report of a finished
 * load brings the two together.
 */
#include "game/ads/AdManager.h"

namespace game {

void AdManager::OnBannerWanted(const UIActiveBannerData& wish) {
    if (wish.isOn) ShowBanner();
    else HideBanner();
}

void AdManager::ShowBanner() {
    mBannerActive = true;
    if (!mIsSdkInitialized || mNetwork->Units().banner.empty() || HasAdRemoveItem()) return;
    if (mBanner == Loading::Done) return mNetwork->Show(mNetwork->Units().banner);
    // Only a banner in state No starts a load; one that is already Running stays so.
    if (std::exchange(mBanner, Loading::Running) == Loading::No) mNetwork->Load(mNetwork->Units().banner);
}

void AdManager::HideBanner() {
    mBannerActive = false;
    if (mBanner == Loading::Done) mNetwork->HideBanner();
}

void AdManager::DestroyBanner() {
    if (mBanner != Loading::Done) return;
    mBanner = Loading::No;
    mBannerActive = false;
    mNetwork->Destroy(mNetwork->Units().banner);
}

void AdManager::OnBannerReport(const AdReport& report) {
    if (report.kind == AdReport::Kind::LoadFailed) mBanner = Loading::No;
    if (report.kind != AdReport::Kind::Loaded) return;
    mBanner = Loading::Done;
    // A banner shows itself once loaded, so it must be hidden if the wish lapsed meanwhile.
    if (!mBannerActive) mNetwork->HideBanner();
}

} // namespace game
