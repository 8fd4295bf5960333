#include "game/ads/AdManager.h"

#include "app/standins/AdStandIn.h"
#include "game/protocol/SaveBodies.h"
#include "game/save/UploadForms.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/ConfigurationRows.h"
#include "support/BusyDisk.h"
#include "support/SaveTest.h"

namespace game {
namespace {

using enum AdManager::Place;

class AdManagerTest : public SaveTest {
protected:
    AdManagerTest() {
        AdUnits units = AdStandIn::UsualUnits();
        units.banner = "banner";
        auto network = std::make_unique<AdStandIn>(AdStandInMode::Fills, units);
        // Taken before the move below empties the unique_ptr; the manager owns the network from
        // then on.
        mNetwork = network.get();
        Ads().Initialize(std::move(network));
        Save().SetNormalMaxStage();
        Tick();
    }

    static AdManager& Ads() { return *AdManager::Instance(); }
    /// Whether one is shown; it is then closed.
    bool Offer(AdManager::Place place) {
        const bool isShown = Ads().CheckShowInterstitial(place, Note("on"));
        TickFor(1.1f);
        if (isShown) PressBack();
        Settle();
        // The diary must hold one "on" in both cases: the caller gets its answer whether or not an
        // ad was shown.
        EXPECT_EQ(TakeDiary(), "on");
        return isShown;
    }
    void StartStage() {
        Ads().SetInterstitialReserveFlag(true);
        Settle();
    }

    AdStandIn* mNetwork;
};

TEST_F(AdManagerTest, OneComesBetweenStagesOnlyPastTheGateAfterItsPauseAndWithoutAQuietMonth) {
    ClearStages(31);
    StartStage();
    EXPECT_FALSE(Offer(BeforeStage));
    ClearStages(32);
    StartStage();
    EXPECT_TRUE(Offer(BeforeStage));
    StartStage();
    // Reserved again, but hardly any time has passed since the last ad. The refusal leaves the
    // reservation standing, so the lobby can use it once the date has moved on.
    EXPECT_FALSE(Offer(BeforeStage));
    SetDate(Now() + 900);
    EXPECT_TRUE(Offer(Lobby));
    SetDate(Now() + 900);
    EXPECT_FALSE(Offer(BeforeStage)) << "no stage has reserved one";
    StartStage();
    Save().AddItem(GameTableManager::Instance()->ContentsConf()->adRemove, 1);
    EXPECT_FALSE(Offer(BeforeStage));
}

TEST_F(AdManagerTest, WhatTheLobbyMissedComesBeforeTheNextStageAndOneThatFailsHoldsNothingUp) {
    ClearStages(32);
    // There is no Settle here, unlike in StartStage, so the ad has had no time to load when the
    // lobby asks.
    Ads().SetInterstitialReserveFlag(true);
    EXPECT_FALSE(Offer(Lobby));
    mNetwork->SetMode(AdStandInMode::PlayFails);
    // Called directly, since Offer would press back on an ad that never opened. The result is true
    // although playing fails, and the callback must still come.
    EXPECT_TRUE(Ads().CheckShowInterstitial(BeforeStage, Note("on")));
    TickFor(2);
    EXPECT_EQ(TakeDiary(), "on");

    mNetwork->SetMode(AdStandInMode::Fills);
    SetDate(Now() + 900);
    StartStage();
    EXPECT_TRUE(Offer(BeforeStage));
}

TEST_F(AdManagerTest, ADownloadedSaveBringsItsOwnCounts) {
    Save().ExpireDataInitialize();
    RSCacheDownloadAllPacket download{CompleteUpload(Save().GameCache(), 0)};
    download.adreward.adrewards = {{.type = static_cast<int16_t>(AdApiType::STAGE_BOOSTER), .count = 2}};
    Ads().CountView(AdApiType::STAGE_HEART);

    Save().WriteDownloadCaching(download, 7);
    Save().ExpireDataInitialize();
    // The view counted before the download is gone, so all 3 are left, while the 2 views in the
    // packet leave 1 for the other type.
    EXPECT_EQ(Ads().GetRemainCount(AdApiType::STAGE_HEART), 3);
    EXPECT_EQ(Ads().GetRemainCount(AdApiType::STAGE_BOOSTER), 1);
}

TEST_F(AdManagerTest, ABannerThatLoadsAfterItsWindowHasGoneStaysHidden) {
    Ads().ShowBanner();
    Ads().HideBanner();
    Settle();
    EXPECT_FALSE(mNetwork->IsBannerShown());
    // Nothing settles after this call: the banner loaded while hidden, so it must show at once.
    Ads().ShowBanner();
    EXPECT_TRUE(mNetwork->IsBannerShown());
}

TEST_F(AdManagerTest, ABusyDiskHoldsNoReportUp) {
    // Lives to the end of the test, so the banner has to load and report while it is in place.
    BusyDisk disk;
    Ads().ShowBanner();
    TickFor(1);
    EXPECT_TRUE(mNetwork->IsBannerShown());
}

TEST_F(AdManagerTest, AUnitPausesByWhyItsLoadFailed) {
    for (const auto& [error, seconds] :
         {std::pair{AdErrorType::TRY_AGAIN_LATER, 180}, {AdErrorType::NO_ADS_FOUND, 60}, {AdErrorType::NONE, 10}}) {
        RewardeAdRequestor unit(*mNetwork, "unit");
        unit.OnLoadComplete(error);
        // The two steps pin the boundary: for TRY_AGAIN_LATER, IsSleep is still false after 179
        // seconds and true after 180.
        Clock::Get().PretendSleep(seconds - 1);
        EXPECT_FALSE(unit.IsSleep());
        Clock::Get().PretendSleep(1);
        EXPECT_TRUE(unit.IsSleep());
    }
}

} // namespace
} // namespace game
