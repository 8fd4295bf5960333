#pragma once

#include "engine/core/DiskQueue.h"
#include "game/frame/Game.h"

#include <gtest/gtest.h>

namespace game {

/// While it lives, the disk is busy with something else. It fails the test if the game has waited for that.
class BusyDisk {
public:
    BusyDisk() {
        DiskQueue::Get().SetPace(DiskQueue::Pace::Background);
        DiskQueue::Get().Add([gameHasGoneOn = mGameHasGoneOn.get_future().share()]() -> Result<> {
            constexpr std::chrono::seconds kPatience(10);
            EXPECT_EQ(gameHasGoneOn.wait_for(kPatience), std::future_status::ready) << "The game waits for the disk.";
            return {};
        });
    }
    BusyDisk(const BusyDisk&) = delete;
    BusyDisk& operator=(const BusyDisk&) = delete;

    ~BusyDisk() {
        mGameHasGoneOn.set_value();
        DiskQueue::Get().Wait();
        DiskQueue::Get().SetPace(DiskQueue::Pace::AtOnce);
    }

private:
    std::promise<void> mGameHasGoneOn;
};

} // namespace game
