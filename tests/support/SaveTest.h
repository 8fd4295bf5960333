#pragma once

#include "engine/core/Clock.h"
#include "game/frame/TimeManager.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "support/MemoryDisk.h"
#include "support/WindowTest.h"

namespace game {

/// A `WindowTest` with a new player's save on a disk in memory, on Monday 1 March 2027 at 10:00 UTC.
class SaveTest : public WindowTest {
protected:
    static constexpr int64_t kStartTime = 1'803'895'200;
    static constexpr int64_t kDay = 24 * 60 * 60;

    SaveTest() {
        SetDate(kStartTime);
        RestartSave();
    }

    static CachingManager& Save() { return *CachingManager::Instance(); }
    MemoryDisk& SaveDisk() { return *mDisk; }
    /// As after a crash: only what was written is there.
    void RestartSave() {
        mDisk->Restart();
        Save().Initialize(mDisk);
        Save().ExpireDataInitialize();
    }

    static int64_t Now() { return Clock::Get().UtcSeconds(); }
    /// The device's clock jumps there; no tick runs.
    static void SetDate(int64_t unixSeconds) { Clock::Get().PretendUtc(unixSeconds * 1000); }

    /// Stages 1 to `count` are cleared with this grade. They brought no goods, and their chests are unopened.
    static void ClearStages(int count, int16_t grade = 3) {
        for (int number = 1; number <= count; ++number) {
            const int index = CachingManager::ConvertStageIndex(number);
            Save().AddStageClearData({.id = static_cast<int16_t>(index), .grade = grade});
            Save().SetFinalStage(index);
        }
    }

private:
    std::shared_ptr<MemoryDisk> mDisk = std::make_shared<MemoryDisk>();
};

} // namespace game
