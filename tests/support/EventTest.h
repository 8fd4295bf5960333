#pragma once

#include "gallery/RunningEvent.h"
#include "game/events/EventKinds.h"
#include "game/scenes/GameSceneManager.h"
#include "game/ui/windows/UIManager.h"
#include "support/SaveTest.h"

namespace game {

/// A player past the gate, to whom timed events are open. `StartEvent` lets one run.
class EventTest : public SaveTest {
protected:
    EventTest() {
        GameSceneManager::Instance(); // Commands reach their handlers through it.
        ClearStages(12);
    }

    static EventApiData& StartEvent(LimitedEvent kind, int param1 = 0) { return gallery::StartEvent(kind, param1); }
    template <class Popup> Popup& OpenPopup(LimitedEvent kind) {
        OpenEventPopup(kind);
        auto* popup = UIManager::Instance()->FindUIWindow<Popup>(Inactive::Skip);
        EXPECT_TRUE(popup);
        TickFor(0.5f);
        return *popup;
    }
    /// A try ends, as often as `times` says.
    static void EndStage(StageSuccess success, int times = 1) {
        for (int each = 0; each < times; ++each) UpdateEventAndQuestData(success);
    }
    /// The device and the server's clock go on by so many seconds; days change as they come.
    void Skip(int64_t seconds) {
        SetDate(Now() + seconds);
        TimeManager::Instance()->SetRealServerTime(Now());
        Tick();
        Save().ExpireDataRefresh();
    }
};

} // namespace game
