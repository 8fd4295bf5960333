#include "game/account/GameAccountManager.h"
#include "game/account/SaveSync.h"
#include "game/net/WebManager.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "support/Soak.h"
#include "support/SyncRig.h"

#include <gtest/gtest.h>

namespace game {
namespace {

constexpr int kSteps = 40;
/// Wins, gains and mails are all worth the same, so that totals often come back to what they were.
constexpr int kGold = SyncRig::kWinGold;

/// One player's life under random faults, beside a ledger of what they have done.
class Life {
public:
    Life(SyncRig& rig, uint64_t seed) : mRig(rig), mRandom(seed) {}

    /// Answers what went wrong, or nothing.
    std::string Live() {
        mRig.NewPlayer();
        mCrashes = mRig.Crashes();
        mRig.SetFaults([this] { return NextFault(); });
        mRig.SaveDisk().faults = [this](MemoryDisk::Call, std::string_view) {
            return mIsDiskUnsafe && OneIn(60) ? MemoryDisk::Fault::Stops : MemoryDisk::Fault::None;
        };
        for (int step = 0; step < kSteps && mTrouble.empty(); ++step) {
            Act();
            CheckTheLedger();
        }
        mRig.SetFaults({});
        mRig.SaveDisk().faults = {};
        if (mTrouble.empty()) EndInPeace();
        return mTrouble.empty() ? "" : mTrouble + " after" + mStory;
    }

private:
    static CachingManager& Save() { return *CachingManager::Instance(); }
    /// The save counts the player's own gains too, which tells them from what mails have brought.
    static int64_t& OwnGold() { return Save().GameCache().inventoryCache.heart.exp; }
    Belongings Earned() const { return {OwnGold(), mRig.OnDevice().stages}; }
    bool OneIn(int count) { return mRandom.Range(0, count) == 0; }

    SyncRig::Fault NextFault() {
        using enum SyncRig::Fault::Kind;
        switch (mRandom.Range(0, 28)) {
        case 0: return {Lose};
        case 1:
        case 2: return {Cut};
        case 3: return {Crash};
        case 4: return {.delay = mRandom.Range(8.0f, 30.0f)};
        case 5:
        case 6:
        case 7: return {.delay = mRandom.Range(0.0f, 2.0f)};
        default: return {};
        }
    }

    void Act() {
        if (!mRig.Server().IsRunning() && OneIn(2)) mRig.Server().Start();
        if (GameAccountManager::IsLogout() && OneIn(2)) return LogIn();
        switch (mRandom.Range(0, 16)) {
        case 0:
        case 1: return Win();
        case 2:
        case 3: return Gain(kGold);
        case 4:
        case 5: return Gain(-kGold);
        case 6:
        case 7:
        case 8: Tell("upload"); return SaveSync::RequestUploadChangedCache();
        case 9:
        case 10: return OpenMail();
        case 11: return OneIn(2) ? LogIn() : Crash();
        case 12: Tell("long wait"); return Unsafely([this] { mRig.Wait(mRandom.Range(1.0f, 12.0f)); });
        default: Tell("wait"); return Unsafely([this] { mRig.Wait(mRandom.Range(0.02f, 0.5f)); });
        }
    }

    void Tell(std::string_view what) { mStory += fmt::format(" {},", what); }

    /// The game may die at any call to its disk.
    void Unsafely(const std::function<void()>& passTime) {
        mIsDiskUnsafe = true;
        passTime();
        mIsDiskUnsafe = false;
    }

    void LogIn() {
        Tell("log in");
        Unsafely([this] {
            if (mRig.LogIn() == AuthErrorCode::NOT_HANDLED) mTrouble = "a login never ended";
        });
    }

    void Crash() {
        Tell("crash");
        mRig.Crash();
    }

    void Win() {
        Tell("win");
        OwnGold() += kGold;
        SyncRig::Win();
        mSinceLastWrite = {Earned()};
    }

    void Gain(int gold) {
        // A save with neither a stage nor a confirmed state yields to the server's, and that is meant.
        if (!Save().HasTableCache() && !Save().IsOfflineCaching()) return;
        if (Save().GetGoldCount() + gold < 0) return;
        Tell(gold > 0 ? "gain" : "spend");
        OwnGold() += gold;
        SyncRig::Gain(gold);
        if (OneIn(2)) {
            Save().WriteDirtyCaching();
            mSinceLastWrite.clear();
        }
        mSinceLastWrite.push_back(Earned());
    }

    void OpenMail() {
        if (!GameAccountManager::IsLogging()) return;
        Tell("open mail");
        if (mRig.Mailbox().empty() || OneIn(3)) {
            mRig.SendMail(kGold);
            mMailedGold += kGold;
        }
        SyncRig::OpenMail(mRig.Mailbox().front().id, kGold);
    }

    /// Only a crash takes anything back, and then nothing that was written.
    void CheckTheLedger() {
        if (std::exchange(mCrashes, mRig.Crashes()) != mRig.Crashes()) {
            Tell("(restart)");
            if (std::ranges::count(mSinceLastWrite, Earned()) > 0) mSinceLastWrite = {Earned()};
        }
        Expect("the player's own", Earned(), mSinceLastWrite.back());
    }

    void EndInPeace() {
        mRig.Server().EndDelays();
        mRig.Server().Start();
        // A connection whose greeting was lost is given up first.
        mRig.Wait(WebManager::kConnectTimeOut);
        if (const AuthErrorCode code = mRig.LogIn(); code != AuthErrorCode::SUCCESS)
            mTrouble = fmt::format("the last login ended with {}", EnumName(code));
        for (const Mail& mail : mRig.Mailbox()) SyncRig::OpenMail(mail.id, mail.quantity);
        SaveSync::RequestUploadChangedCache();
        mRig.Settle();

        Belongings due = mSinceLastWrite.back();
        due.gold += mMailedGold;
        Expect("the device", mRig.OnDevice(), due);
        Expect("the server", mRig.OnServer(), due);
        if (mTrouble.empty() && !mRig.Differences().empty()) mTrouble = mRig.Differences() + "differ";
    }

    void Expect(std::string_view whose, Belongings has, Belongings due) {
        if (has != due && mTrouble.empty())
            mTrouble = fmt::format("{}: {}, not {}", whose, testing::PrintToString(has), testing::PrintToString(due));
    }

    SyncRig& mRig;
    Random mRandom;
    bool mIsDiskUnsafe = false;
    int mCrashes = 0;
    /// What was written for sure, and each state since.
    std::vector<Belongings> mSinceLastWrite = {{}};
    int64_t mMailedGold = 0;
    std::string mStory;
    std::string mTrouble;
};

TEST(SaveInStepSoak, NoFaultLosesWhatWasWrittenOrBringsAMailTwice) {
    constexpr int kLivesOfOneServer = 1000;
    const int lives = IsSoak() ? 100'000 : 300;
    std::optional<SyncRig> rig;
    for (int seed = 0; seed < lives; ++seed) {
        if (seed % kLivesOfOneServer == 0) rig.emplace();
        ASSERT_EQ(Life(*rig, seed).Live(), "") << "seed " << seed;
    }
}

} // namespace
} // namespace game
