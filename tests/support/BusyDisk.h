#pragma once

#include "game/frame/Game.h"
#include "support/SlowDisk.h"

#include <gtest/gtest.h>

namespace game {

/// While it lives, the disk is busy with something else. It fails the test if the game has waited for that.
class BusyDisk {
public:
    BusyDisk() {
        mDisk.Serve(DiskQueue::Get());
        DiskQueue::Get().Add([this]() -> Result<> {
            EXPECT_TRUE(mGameHasGoneOn) << "The game waits for the disk.";
            return {};
        });
    }
    BusyDisk(const BusyDisk&) = delete;
    BusyDisk& operator=(const BusyDisk&) = delete;

    ~BusyDisk() {
        mGameHasGoneOn = true;
        DiskQueue::Get().Wait();
        DiskQueue::Get().SetPace(DiskQueue::Pace::AtOnce);
        DiskQueue::Get().SetWorker({});
    }

private:
    SlowDisk mDisk;
    bool mGameHasGoneOn = false;
};

} // namespace game
