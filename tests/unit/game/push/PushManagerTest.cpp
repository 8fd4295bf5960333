/*
 * Checks which topics are subscribed and which local notifications are scheduled, by giving the
 * push manager a service that records calls in memory. Pausing the application schedules
 * notifications and resuming cancels them, so the tests pause, read the record and resume.
 */
#include "game/push/PushManager.h"

#include "engine/device/Device.h"
#include "game/frame/UIEvent.h"
#include "game/tables/rows/ItemRows.h"
#include "support/SaveTest.h"

namespace game {
namespace {

constexpr int kHour = 3600;

// Holds the current state, not a log: cancelling or unsubscribing removes the entry, and
// scheduling an id again replaces its delay. Delays arrive in milliseconds and are kept in whole
// seconds.
struct NotedPush : PushService {
    void Subscribe(std::string_view topic) override { topics.emplace(topic); }
    void Unsubscribe(std::string_view topic) override { topics.erase(std::string(topic)); }
    void Schedule(const LocalNotification& each) override { seconds[each.id] = each.delay.count() / 1000; }
    void Cancel(int id) override { seconds.erase(id); }
    void ClearBadge() override {}

    std::set<std::string> topics;
    std::map<int, int64_t> seconds;
};

class PushManagerTest : public SaveTest {
protected:
    // The manager takes ownership here; mService stays as a plain pointer for reading and must not
    // be deleted by the fixture. Its initializer has already run when this body starts.
    PushManagerTest() { Push().Initialize(std::unique_ptr<PushService>(mService)); }
    static PushManager& Push() { return *PushManager::Instance(); }

    NotedPush* mService = new NotedPush;
};

TEST_F(PushManagerTest, TopicsComeWithTheLanguageAndGoWithTheMainSwitch) {
    EXPECT_TRUE(mService->topics.empty());
    UIEvent::Invoke<EventLangueChange>();
    EXPECT_EQ(mService->topics, (std::set<std::string>{"develop_lang_en", "develop_lang_universal", "zindo_aos"}));

    // Pausing first means that there may be notifications for the switch to clear, besides the
    // topics.
    Push().OnApplicationPause();
    Push().SetManage(false);
    EXPECT_TRUE(mService->topics.empty() && mService->seconds.empty());
    EXPECT_FALSE(PushManager::IsNight() || PushManager::IsHeartFull());
}

TEST_F(PushManagerTest, AConsentOutlastsACrash) {
    ClearStages(1);
    Push().SetManage(true);
    PushManager::SetNight(true);
    // The consent times must be in the save before the restart, with no further step to store
    // them.
    RestartSave();
    const UserTabData& user = Save().GameCache().userCache.user;
    EXPECT_EQ(user.pushAgreed, kStartTime);
    EXPECT_EQ(user.npushAgreed, kStartTime);
}

TEST_F(PushManagerTest, NothingRingsAtNightUnlessThePlayerAndTheCountryAllowIt) {
    // With night allowed the first gift comes exactly four days after the pause. Without it the
    // gift moves to ten in the morning: from 22 o'clock that is 12 hours more, from 7 it is 3
    // more, from 12 it is 2 less.
    struct Case {
        int hour;
        bool night;
        const char* country;
        bool heartsRing;
        int firstGiftIn;
    };
    const Case cases[] = {
        {12, true, "US", true, 4 * kDay},
        {22, true, "US", true, 4 * kDay},
        {22, true, "KR", false, 4 * kDay},
        {22, false, "US", false, 4 * kDay + 12 * kHour},
        {7, false, "US", false, 4 * kDay + 3 * kHour},
        {12, false, "US", true, 4 * kDay - 2 * kHour},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(&each - cases);
        // The start time counts as ten o'clock, hence hour - 10. Each case lies a day after the
        // one before, which also gives the heart spent there time to come back.
        SetDate(kStartTime + (&each - cases) * kDay + (each.hour - 10) * kHour);
        ASSERT_TRUE(Device::Get().Override("country", each.country));
        PushManager::SetNight(each.night);
        Push().OnApplicationPause();
        EXPECT_FALSE(mService->seconds.contains(1)) << "the hearts are full";
        Save().AddItem(GoodsType::Heart, -1);
        Push().OnApplicationPause();
        EXPECT_EQ(mService->seconds.contains(1), each.heartsRing);
        // A missing id would read as 0 here, which no case expects.
        EXPECT_EQ(mService->seconds[10], each.firstGiftIn);
        Push().OnApplicationResume();
        EXPECT_TRUE(mService->seconds.empty());
    }
}

} // namespace
} // namespace game
