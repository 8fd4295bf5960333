/*
 * Plays random lives of a player who waits, travels, changes devices and at times has a wrong
 * date, and checks that daily goods are given once and aren't lost. Live resets the state from a
 * seed and begins the game, then alternates between Act, which does one thing to the save, and
 * Check, which compares the save with the test's own notes. MeetDate demands the daily goods on a
 * date later than those before. The first trouble ends the life and is returned with its story.
 */
#include "engine/core/Random.h"
#include "engine/device/Device.h"
#include "game/events/attendance/Attendance.h"
#include "game/protocol/LimitedEvent.h"
#include "game/protocol/SaveBodies.h"
#include "game/save/Download.h"
#include "game/save/SaveFiles.h"
#include "game/save/Settings.h"
#include "game/save/UploadForms.h"
#include "game/save/events/EventProgress.h"
#include "game/save/quests/BingoCard.h"
#include "game/save/quests/QuestManager.h"
#include "game/tables/rows/ShopRows.h"
#include "server/TimeZones.h"
#include "support/SaveTest.h"
#include "support/Soak.h"

namespace game {
namespace {

constexpr int kSteps = 80;
constexpr int kDailyOffer = 202;
constexpr int kWeeklyOffer = 502;
constexpr int kAdvertisement = 7;
constexpr EventNumber kSpinsLeft{1, 2};

/// The days of a player who travels, and at times plays a stage with a wrong date. What a date gives comes once, and
/// stays as long as that date does. Each date that is later than all before gives it, whatever the journey.
class DaysSoak : public SaveTest {
protected:
    // None gives no time, OnThisDevice is wrong whenever the device's clock is, and Remote keeps
    // the true time. The order must match the texts in Live.
    enum class ServerKind { None, OnThisDevice, Remote };

    /// Answers what went wrong, or nothing.
    std::string Live(uint64_t seed) {
        // The choices of a life are drawn from this seed, so a failed one can be repeated by its
        // number. One fixture goes through many lives, so the notes of the last one have to be
        // cleared as well.
        mRandom = Random(seed);
        mStory = mTrouble = "";
        mServer = static_cast<ServerKind>(mRandom.Range(0, 3));
        Tell(std::array{"without a server", "with its own server", "with a far server"}[static_cast<size_t>(mServer)]);
        mPlace = AnyPlace();
        Tell("in " + mPlace);
        // Some two years, in which each change of the clocks is often met.
        mNow = kStartTime + mRandom.Range(0, 24) * 30 * kDay;
        mGifts.clear();
        mBought.clear();
        mMissions = {};
        mDay = {};
        mDates.clear();
        mSpins = 0;
        mIsTimeTrue = true;
        mSteps = {};
        mNoAdsUntil = 0;
        mDatesAhead = 0;
        Save().Initialize(std::make_shared<MemoryDisk>());
        ClearStages(30);
        Save().GameCache().playGameInfoCache = {};
        Begin();
        for (int step = 0; step < kSteps && mTrouble.empty(); ++step) {
            Act();
            Check();
        }
        return mTrouble.empty() ? "" : mTrouble + " after" + mStory;
    }

private:
    struct Missions {
        int date = 0;
        std::set<int> done;
        std::set<int> rewarded;
    };
    /// What else was done on a date.
    struct Day {
        int date = 0;
        int ads = 0;
        bool hasSpun = false;
        size_t patches = 0; ///< Of the quilt.
    };
    // The end time of the challenge stands for its season: Check compares the count just while the
    // save still shows the same end.
    struct Steps {
        int64_t season = 0;
        int count = 0;
    };

    /// Without any server nobody can tell which of several dates was wrong.
    bool IsDateKnown() const { return mServer != ServerKind::None || mDatesAhead < 2; }
    bool OneIn(int count) { return mRandom.Range(0, count) == 0; }
    void Tell(std::string_view what) { mStory += fmt::format(" {},", what); }
    void Fail(std::string trouble) {
        if (mTrouble.empty()) mTrouble = std::move(trouble);
    }
    std::string AnyPlace() {
        // These lie from 14 hours ahead of UTC to 11 behind, so a journey alone can change the
        // date without time passing. Some change their clocks in the year and others don't.
        constexpr std::array kPlaces{"Europe/Berlin", "America/Santiago",    "America/New_York",   "Asia/Kolkata",
                                     "Asia/Seoul",    "America/Los_Angeles", "Pacific/Kiritimati", "Pacific/Pago_Pago"};
        return kPlaces[mRandom.Range(0, static_cast<int>(kPlaces.size()))];
    }
    static TimeManager& Times() { return *TimeManager::Instance(); }

    /// A start of the game, with its login.
    void Begin() {
        // The clocks come first, because what follows depends on the time. The daily data are
        // renewed before MeetDate, which looks for the fresh gift, offers and spin.
        SetClocks();
        Save().StartTime();
        if (mServer != ServerKind::None) {
            // The login brings back the zone that the save already has, not the place the player
            // is in; a journey alone doesn't change the zone.
            const std::string zone = Save().GetTimeZone();
            Save().SetLoginTimeZone(zone, *server::TimeGapOf(zone, Times().Now()));
        }
        // The events run from 100 days before the start to 2000 after. A life begins at most 690
        // days in and waits under 240 days more, so even a date 50 days off stays inside.
        auto& masters = Save().GameCache().eventCache.eventMasterDatas;
        masters.clear();
        for (const LimitedEvent kind : {LimitedEvent::ROULETTE, LimitedEvent::BINGO}) {
            masters.push_back({.name = std::string(EnumName(kind)),
                               .widget = 1,
                               .id = static_cast<int64_t>(kind),
                               .begin = kStartTime - 100 * kDay,
                               .end = kStartTime + 2000 * kDay});
        }
        Save().ExpireDataInitialize();
        Save().ChallengeInfoExpireRefrsh();
        MeetDate();
    }

    void SetClocks() {
        SetDate(mNow + mWrongBy);
        // The offset is taken for the date the device shows, so a wrong date in another season
        // gets that season's clock.
        const std::string gap = std::to_string(*server::TimeGapOf(mPlace, mNow + mWrongBy));
        ASSERT_TRUE(Device::Get().Override("timeZone", mPlace));
        ASSERT_TRUE(Device::Get().Override("utcOffsetSeconds", gap));
        if (mServer == ServerKind::None) Times().SetRealServerTime(0);
        if (mServer == ServerKind::OnThisDevice) Times().SetRealServerTime(mNow + mWrongBy);
        if (mServer == ServerKind::Remote) Times().SetRealServerTime(mNow);
    }

    /// The game goes on, or begins anew. Its own server tells the time only at a login.
    void Show() {
        if (mServer == ServerKind::OnThisDevice || OneIn(3)) return Begin();
        // Without a new start there is no login and no StartTime here, so the two refreshes have
        // to notice a new day themselves.
        SetClocks();
        Tick();
        Save().ExpireDataRefresh();
        Save().ChallengeInfoExpireRefrsh();
        MeetDate();
    }

    /// A later one than ever brings all that is daily.
    void MeetDate() {
        const int today = Times().DayExpire();
        // Wrong dates count too: once the game has gone by one 40 days ahead, the right dates have
        // no claim to new goods until they pass it.
        const bool isNew = mDates.empty() || today > *mDates.rbegin();
        mDates.insert(today);
        if (!isNew) return;
        const QuestManager& quests = *QuestManager::Instance();
        if (!Save().IsLoginRewardWaiting()) Fail(fmt::format("{} has no gift", today));
        if (Save().GetAdRewardCache(kAdvertisement)) Fail(fmt::format("{} has no advertisements", today));
        if (Save().GetLimitUseCount(kDailyOffer) > 0) Fail(fmt::format("{} has no offers", today));
        // Rewarded missions may still stand on a new date as long as IsFindDoneQuest finds a done
        // one.
        const bool areOld = std::ranges::any_of(quests.GetMissionQuest(), &Mission::IsRewarded);
        if (areOld && !quests.IsFindDoneQuest()) Fail(fmt::format("{} has no missions", today));
        const EventApiData* wheel = Save().GetTodaysEventData(LimitedEvent::ROULETTE);
        if (wheel && kSpinsLeft.Of(*wheel) == 0) Fail(fmt::format("{} has no spin", today));
    }

    void Act() {
        switch (mRandom.Range(0, 10)) {
        case 0: return Travel();
        case 1: return PlayOnAWrongDate();
        case 2: return TakeUpAnotherDevice();
        case 3:
        case 4:
        case 5: Play(); return;
        default: Wait();
        }
    }

    void Wait() {
        // One wait in four may last up to three days and skip dates; the others stay under ten
        // hours, so several steps can share a date.
        const int64_t minutes = OneIn(4) ? mRandom.Range(1, 60 * 72) : mRandom.Range(1, 60 * 10);
        Tell(fmt::format("{} min", minutes));
        mNow += minutes * 60;
        Show();
    }

    void Travel() {
        mPlace = AnyPlace();
        Tell("to " + mPlace);
        Show();
        // Half the journeys leave the save's zone as it was. SetTimeZone is asked just in the
        // other half, and when it answers false the date stands as Show left it.
        if (OneIn(2) || !Save().SetTimeZone(mPlace)) return;
        Tell("change");
        if (mServer != ServerKind::None) Save().SetLoginTimeZone(mPlace, *server::TimeGapOf(mPlace, Times().Now()));
        Save().ExpireDataInitialize();
        MeetDate();
    }

    /// There the game is as the server keeps it.
    void TakeUpAnotherDevice() {
        if (mServer == ServerKind::None) return;
        Tell("another device");
        GamePlayFile& play = Save().GameCache();
        // The state goes through the upload form and back, while the test's notes are kept, so
        // Check can find what is lost on the way.
        const RSCacheDownloadAllPacket download{CompleteUpload(play, CachingManager::NewChallengeTapData().season)};
        // Read before the save is replaced, then given back as a login would, since Begin asks the
        // save for its zone again.
        const std::string zone = Save().GetTimeZone();
        play = {StateOfDownload(download)};
        Save().SetLoginTimeZone(zone, *server::TimeGapOf(zone, Times().Now()));
        Begin();
    }

    void PlayOnAWrongDate() {
        mWrongBy = mRandom.Range(-50, 50) * kDay;
        // A far server keeps the true time, so there the game isn't misled. In the other cases the
        // flag falls for the rest of the life.
        mIsTimeTrue &= mServer == ServerKind::Remote;
        if (mWrongBy > 0) ++mDatesAhead;
        Tell(fmt::format("(date {} d wrong:", mWrongBy / kDay));
        Show();
        if (OneIn(2)) Play();
        if (OneIn(2)) Play();
        mWrongBy = 0;
        Tell("right)");
        Show();
    }

    void Play() {
        // On a wrong date the save is changed just the same, but mostly without notes, so that
        // Check doesn't demand what was done there.
        const bool isRight = mWrongBy == 0;
        const int today = Times().DayExpire();
        if (mDay.date != today) mDay = {.date = today};
        switch (mRandom.Range(0, 8)) {
        case 0:
            if (!Save().IsLoginRewardWaiting()) return;
            Tell("gift");
            Save().SetLoginReward(1);
            if (isRight && !mGifts.insert(today).second) Fail(fmt::format("{} has its gift twice", today));
            return;
        case 1:
            Tell("missions");
            QuestManager::Instance()->UpdateQuest(QuestSubType::StageClearSuccess, 3);
            for (const Mission& mission : QuestManager::Instance()->GetMissionQuest()) {
                const bool isRewarded = OneIn(2) && QuestManager::Instance()->QuestChageReward(mission.table->index);
                if (isRewarded && isRight && mMissions.date == today &&
                    !mMissions.rewarded.insert(mission.table->index).second)
                    Fail(fmt::format("mission {} is paid twice", mission.table->index));
            }
            if (isRight) NoteMissions();
            return;
        case 2: return Buy(OneIn(2) ? kWeeklyOffer : kDailyOffer);
        case 3:
            Tell("challenge");
            Save().SetChallengeStep();
            if (isRight) mSteps = {Save().GetChallengeEndTime(), Save().GetStageGrade()};
            return;
        case 4: {
            Tell("ad");
            const AdrewardApiData* seen = Save().GetAdRewardCache(kAdvertisement);
            Save().SetAdRewardCache(kAdvertisement, (seen ? seen->count : 0) + 1);
            if (isRight) mDay.ads = Save().GetAdRewardCache(kAdvertisement)->count;
            return;
        }
        case 5: {
            EventApiData* wheel = Save().GetTodaysEventData(LimitedEvent::ROULETTE);
            if (!wheel || kSpinsLeft.Of(*wheel) == 0) return;
            Tell("spin");
            kSpinsLeft.Add(*wheel, -1);
            Save().SetEventData(*wheel);
            mDay.hasSpun |= isRight;
            // Spins on wrong dates count here as well, because mDates holds the wrong dates too.
            // The counter comes first in the condition, so it rises in each case.
            if (++mSpins > mDates.size() && mIsTimeTrue) Fail("there are more spins than dates");
            return;
        }
        case 6: {
            EventApiData* quilt = Save().GetTodaysEventData(LimitedEvent::BINGO);
            if (!quilt) return;
            Tell("patch");
            BingoCard::kDone.Add(*quilt, 1);
            Save().SetEventData(*quilt);
            if (isRight) mDay.patches = BingoCard::kDone.Of(*quilt).size();
            return;
        }
        default:
            Tell("no ads");
            Save().AddItem(Settings().adRemove, 1);
            // A second purchase is added to what is left: with 10 days to go, the end moves to 40
            // days from now.
            if (isRight) mNoAdsUntil = std::max(mNoAdsUntil, mNow) + 30 * kDay;
        }
    }

    void Buy(int offer) {
        const auto row = TableStore::GetNullableData<ShopTable>(offer);
        if (Save().GetLimitUseCount(offer) >= row->limitCount) return;
        Tell(fmt::format("buy {}", offer));
        Save().LimitCountAdd(offer, Times().Now(), Paid::No);
        // The end of the period is part of the key, so the same offer counts from zero again in
        // the next period. Purchases on a wrong date aren't counted.
        const int end = CachingManager::GetExpireTime(row->limitType);
        if (mWrongBy == 0 && ++mBought[{offer, end}] > row->limitCount && IsDateKnown())
            Fail(fmt::format("{} is sold too often until {}", offer, end));
    }

    void NoteMissions() {
        mMissions = {.date = Times().DayExpire()};
        // After a journey east those of the day before may wait for their rewards, and then go.
        if (!Times().IsToday(Save().GameCache().questCache.expire)) return;
        for (const auto& [id, mission] : Save().GameCache().questCache.quests) {
            if (mission.done == 1) mMissions.done.insert(id);
            if (mission.rewarded == 1) mMissions.rewarded.insert(id);
        }
    }

    // Runs after each step, when the clocks are right again, because PlayOnAWrongDate sets them
    // back before it returns. Notes on missions and the day are dropped once the date differs.
    void Check() {
        if (mNow < mNoAdsUntil && !Save().IsUseAdRemovePeriod()) Fail("the ads are back");
        if (mSteps.season == Save().GetChallengeEndTime() && Save().GetStageGrade() < mSteps.count)
            Fail("steps of the challenge are gone");
        // A journey may lead back to a day that had ended.
        if (mMissions.date != Times().DayExpire()) mMissions = {};
        const auto& missions = Save().GameCache().questCache.quests;
        for (const int id : mMissions.done) {
            const QuestApiData* mission = missions.Find(id);
            if ((!mission || mission->done != 1) && IsDateKnown()) Fail(fmt::format("mission {} is gone", id));
        }
        if (mDay.date != Times().DayExpire()) mDay = {};
        const AdrewardApiData* seen = Save().GetAdRewardCache(kAdvertisement);
        if ((seen ? seen->count : 0) < mDay.ads && IsDateKnown()) Fail("advertisements come again");
        const EventApiData* wheel = Save().GetTodaysEventData(LimitedEvent::ROULETTE);
        // A spin may come back after a wrong date, so this is demanded just while the game has
        // kept to true ones.
        if (wheel && mDay.hasSpun && mIsTimeTrue && kSpinsLeft.Of(*wheel) > 0) Fail("the day's spin comes again");
        const EventApiData* quilt = Save().GetTodaysEventData(LimitedEvent::BINGO);
        if (quilt && BingoCard::kDone.Of(*quilt).size() < mDay.patches) Fail("the quilt is gone");
    }

    Random mRandom{0};
    std::string mStory;
    std::string mTrouble;
    ServerKind mServer{};
    std::string mPlace;
    int64_t mNow = 0;
    int64_t mWrongBy = 0;
    int mDatesAhead = 0;                        ///< Wrong ones, so far.
    std::set<int> mGifts;                       ///< The dates that have given theirs.
    std::map<std::pair<int, int>, int> mBought; ///< By offer and the end of its period.
    Missions mMissions;
    Day mDay;
    std::set<int> mDates; ///< All that have come, wrong ones too.
    size_t mSpins = 0;
    bool mIsTimeTrue = true; ///< The game has never gone by a wrong date.
    Steps mSteps;
    int64_t mNoAdsUntil = 0;
};

TEST_F(DaysSoak, GiveNothingTwiceAndTakeNothingAway) {
    // The short run takes 200 seeds in a row and the soak 20,000; a failed one doesn't stop those
    // after it.
    const int lives = IsSoak() ? 20'000 : 200;
    const int firstSeed = FirstSeed();
    for (int seed = firstSeed; seed < firstSeed + lives; ++seed) EXPECT_EQ(Live(seed), "") << "seed " << seed;
}

} // namespace
} // namespace game
