#pragma once

#include "game/tables/GameTableManager.h"
#include "play/StartContent.h"
#include "support/EngineTest.h"

namespace game {

/// A test with the game's content started, in English: packages open, tables loaded, fonts set.
/// `AddContent` lays a template or level over it at once; a table counts after `ReloadContent`.
class GameTest : public EngineTest {
protected:
    explicit GameTest(EngineOptions options = HeadlessOptions()) : EngineTest(std::move(options)) {
        play::StartContent::Instance()->Start();
    }

    static void ReloadContent() { play::StartContent::Instance()->Reload(); }
    static GameTableManager& Tables() { return *GameTableManager::Instance(); }
};

} // namespace game
