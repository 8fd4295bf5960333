/*
 * Builds the lobby for players at different points of the game, and opens the windows that lie
 * over it. A Player describes the state, Become writes it to the save, and OpenLobby then loads
 * the scene, shows the town and opens the lobby with its top widget. Chests, the hidden lobby and
 * meetings with residents all start from OpenLobby, since they need the lobby behind them.
 */
#include "engine/scene/Prefab.h"
#include "gallery/RunningEvent.h"
#include "gallery/WindowSamples.h"
#include "game/frame/TimeManager.h"
#include "game/lobby/UIBoxRewardPopup.h"
#include "game/lobby/UIWindowLobby.h"
#include "game/lobby/UIWindowLobbyUIOff.h"
#include "game/lobby/UIWindowTopWidget.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/TableStore.h"
#include "game/tables/rows/ItemRows.h"
#include "game/tables/rows/StoryRows.h"
#include "game/town/world/WorldController.h"
#include "game/tutorial/TutorialManager.h"
#include "game/tutorial/TutorialStepBase.h"

namespace gallery {
namespace {

using namespace game;

// The defaults describe an ordinary player, so a sample names just what differs. Designated
// initializers follow the order of declaration, so the fields can't be reordered freely.
struct Player {
    int cleared = 0; ///< A stage's index.
    int lastChest = 0;
    int hearts = 5;
    int gold = 500;
};

void Become(const Player& player) {
    CachingManager& save = *CachingManager::Instance();
    save.SetFinalStage(player.cleared);
    save.SetClearGachaStage(player.lastChest);
    save.SetHeart(player.hearts, TimeManager::DeviceTime());
    // Gold can only be added here, so the difference is added: from 800 to 500 that is -300. The
    // result doesn't depend on earlier samples.
    save.AddItem(GoodsType::Gold, player.gold - save.GetGoldCount());
}

void OpenLobby(const Player& player) {
    Become(player);
    Instantiate("scenes/LobbyScene", nullptr);
    WorldController::ShowTown();
    Open<UIWindowLobby>();
    Open<UIWindowTopWidget>({{1, 1, 1, 1}, true});
}

void OpenLobbyAfterLastStage() {
    // The last stage is read from the tables, so the sample stays right when stages are added.
    OpenLobby({.cleared = GameTableManager::Instance()->GetNormalMaxStage()});
}

void OpenChest() {
    OpenLobby({.cleared = 10015, .lastChest = 10015});
    // This has to follow OpenLobby, which sets the gold to 500. The total is then 800, with the
    // 300 shown by the popup included.
    CachingManager::Instance()->AddItem(GoodsType::Gold, 300);
    UIBoxRewardPopup::Open(static_cast<int>(GoodsType::Gold), 300);
}

/// As many events as a week brings, a chest, and all offers.
void OpenBusyLobby() {
    // The event started here is the pattern for the others, so the list isn't empty when its front
    // is read.
    StartEvent(LimitedEvent::RUN);
    CachingManager& save = *CachingManager::Instance();
    std::vector<EventMasterData>& events = save.GameCache().eventCache.eventMasterDatas;
    for (const LimitedEvent kind : {LimitedEvent::TREASURE, LimitedEvent::ROULETTE}) {
        // This is a copy, since push_back may move the list's storage. Everything but name and id
        // stays as in the first event.
        EventMasterData event = events.front();
        event.name = EnumName(kind);
        event.id = static_cast<int64_t>(kind);
        events.push_back(event);
    }
    OpenLobby({.cleared = 10049, .lastChest = 10025, .gold = 1'234'567});
}

void HideLobby() {
    OpenLobby({.cleared = 10011});
    Open<UIWindowLobbyUIOff>();
}

void Meet(int resident, int lesson) {
    CachingManager& save = *CachingManager::Instance();
    // The resident may be there from an earlier sample and isn't added twice.
    if (!save.IsHavePim(resident)) save.AddPim(resident);
    // This covers all residents in the save, not just the one to meet.
    for (auto& [id, record] : save.GameCache().worldCache.pims) record.c = 0;
    const RowRef<TutorialTable> visit = TableStore::GetData<TutorialTable>(lesson);
    // The stage is taken from the lesson's own condition, so both stay in step when the table
    // changes.
    OpenLobby({.cleared = visit->conditionValue});
    // The step is created by the class name in the table, and played once the lobby is there.
    TutorialManager::CreateStepClass(visit->className)->Play(visit, {});
}

// clang-format off
const WindowSamples kSamples("Lobby", {
    {"UIWindowLobby", "a new player", BackKey::OpensAnother, [] { OpenLobby({.cleared = 10003}); }},
    {"UIWindowLobby", "a chest is ready", BackKey::OpensAnother, [] { OpenLobby({.cleared = 10019, .hearts = 3}); }},
    {"UIWindowLobby", "all is open", BackKey::OpensAnother, [] { OpenLobby({.cleared = 10040, .lastChest = 10025}); }},
    {"UIWindowLobby", "every stage is cleared", BackKey::OpensAnother, OpenLobbyAfterLastStage},
    {"UIWindowLobby", "everything at once", BackKey::OpensAnother, OpenBusyLobby},
    {"UIWindowTopWidget", "rich", BackKey::HandsOn, [] { OpenLobby({.cleared = 10011, .hearts = 0, .gold = 1'234'567}); }},
    {"UIWindowLobbyUIOff", "", BackKey::Closes, HideLobby},
    {"UIBoxRewardPopup", "", BackKey::Closes, OpenChest, 1.5f},
    {"FirstFriend", "", BackKey::Closes, [] { Meet(4001, 601202); }, 2},
    {"NewFriend", "", BackKey::Closes, [] { Meet(4002, 602702); }, 2.5f},
});
// clang-format on

} // namespace
} // namespace gallery
