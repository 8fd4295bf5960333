#pragma once

#include "game/frame/Game.h"
#include "game/protocol/LimitedEvent.h"

namespace game {

class UIEventBasePopup;
struct EventApiData;
struct EventMasterData;

enum class StageSuccess { No, Yes };

/// What the rest of the game asks of one kind of timed event; a null member is a question that doesn't concern it.
/// Each kind has a folder here, with its rules, commands and windows, and a line in EventKinds.cpp. How its progress
/// begins, and what a new day changes, stands in game/save/events/EventRecords.cpp.
struct EventKind {
    LimitedEvent kind{};
    /// Its own pictures, which the lobby loads while the event runs.
    std::string_view atlas;
    /// Null if the window can't be opened.
    UIEventBasePopup* (*openPopup)() = nullptr;
    /// Whether something waits to be taken: the badge on its button in the lobby.
    bool (*hasNews)(const EventApiData& progress) = nullptr;
    /// A try has ended while the event runs. The progress is today's, and is saved afterwards.
    void (*onStageEnd)(EventApiData& progress, StageSuccess success) = nullptr;
};

/// Null for a kind that no folder describes.
const EventKind* FindEventKind(LimitedEvent kind);
/// Opens the popup of the event of that kind, or says that none runs.
void OpenEventPopup(LimitedEvent kind);
bool IsShowEventAlarm(const EventMasterData& master);
/// The pictures that the lobby needs for the events of today.
std::vector<std::string_view> AtlasesOfOpenEvents();

/// Tells the timed events that a try has ended, and if it was won also the quests. Before the gate nothing counts.
void UpdateEventAndQuestData(StageSuccess success);

} // namespace game
