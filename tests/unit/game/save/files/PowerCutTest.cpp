#include "game/save/files/SaveCodec.h"
#include "game/save/files/SaveFolder.h"
#include "support/MemoryDisk.h"
#include "support/Soak.h"

#include <gtest/gtest.h>

#include <set>

namespace game {
namespace {

using Call = MemoryDisk::Call;
using Fault = MemoryDisk::Fault;

/// Which write the play file and the table file stem from; 0 for a file that isn't there.
using State = std::pair<int64_t, int64_t>;

/// One device, whose game is started again and again, and each time writes until it is cut off.
class Ordeal {
public:
    explicit Ordeal(uint64_t seed) : mRandom(seed), mFailurePercent(mRandom.Range(0, 3) * 8) {
        mDisk->faults = [this](Call call, std::string_view) { return NextFault(call); };
    }

    testing::AssertionResult LiveUntilPowerCut() {
        // A program that only dies leaves what it hasn't synced to the next power cut.
        while (true) {
            if (testing::AssertionResult lived = Live(); !lived) return lived;
            if (mRandom.Range(0, 4) > 0) break;
            mDisk->Restart();
        }
        mDisk->CutPower(mRandom);
        return testing::AssertionSuccess();
    }

private:
    Fault NextFault(Call call) {
        if (mCallsLeft-- == 0) return Fault::Stops;
        // What can't be read at all is set aside, and has tests of its own.
        const bool mustSucceed = std::exchange(mLastFailed, false) && (call == Call::Read || call == Call::List);
        mLastFailed = !mustSucceed && mRandom.Range(0, 100) < mFailurePercent;
        return mLastFailed ? Fault::Fails : Fault::None;
    }

    testing::AssertionResult Live() {
        mCallsLeft = mRandom.Range(0, 50);
        SaveFolder folder(mDisk);
        const StoredSave save = folder.Read();
        if (mDisk->HasStopped()) return testing::AssertionSuccess();

        State state = {save.play ? save.play->syncId : 0, save.table ? save.table->syncId : 0};
        if (!mAllowed.contains(state))
            return testing::AssertionFailure() << "a third state: " << testing::PrintToString(state);
        for (const std::string& name : mDisk->Names()) {
            if (name.find("unreadable") != std::string::npos) return testing::AssertionFailure() << name;
        }
        if (save.troubles.empty()) mAllowed = {state};

        while (!mDisk->HasStopped()) WriteNext(folder, state);
        return testing::AssertionSuccess();
    }

    void WriteNext(SaveFolder& folder, State& state) {
        SaveBytes bytes;
        state.first = ++mWrites;
        bytes.play = Numbered<GamePlayFile>();
        if (mRandom.Range(0, 2) == 0) bytes.logs = mRandom.Range(0, 3) == 0 ? "" : Numbered<GameLogFile>();
        if (mRandom.Range(0, 2) == 0) {
            state.second = mWrites;
            bytes.table = Numbered<GameTableFile>();
        }
        if (folder.Write(std::move(bytes))) mAllowed.clear();
        mAllowed.insert(state);
    }

    template <class Record> std::string Numbered() const {
        Record record;
        record.syncId = mWrites;
        return EncodeSave(record);
    }

    std::shared_ptr<MemoryDisk> mDisk = std::make_shared<MemoryDisk>();
    Random mRandom;
    int mFailurePercent;
    int mCallsLeft = 0;
    bool mLastFailed = false;
    int64_t mWrites = 0;
    std::set<State> mAllowed = {{0, 0}}; ///< The last that was reported as stored, and all that were tried since.
};

TEST(PowerCutTest, SoakAfterEachCutTheSaveIsTheOldOneOrTheNewOne) {
    constexpr int kCutsOfOneDevice = 10;
    const int cuts = IsSoak() ? 1'000'000 : 4'000;
    for (int seed = 0; seed < cuts / kCutsOfOneDevice; ++seed) {
        Ordeal ordeal(seed);
        // The last life only looks at what the last cut left.
        for (int life = 0; life <= kCutsOfOneDevice; ++life)
            ASSERT_TRUE(ordeal.LiveUntilPowerCut()) << "seed " << seed << ", life " << life;
    }
}

} // namespace
} // namespace game
