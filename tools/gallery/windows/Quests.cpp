/*
 * Opens the quest window and the bingo card, each with progress at several stages. Progress is
 * made through the game's own QuestManager and BingoCard, after the quest cache is emptied or the
 * event started.
 */
#include "gallery/RunningEvent.h"
#include "gallery/WindowSamples.h"
#include "game/events/bingo/Bingo.h"
#include "game/events/quests/UIWindowQuest.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "game/save/quests/QuestManager.h"
#include "game/tables/rows/EventRows.h"

namespace gallery {
namespace {

using namespace game;

/// One is done, one is taken, and some are on the way.
void OpenQuests() {
    CachingManager& save = *CachingManager::Instance();
    save.SetFinalStage(CachingManager::ConvertStageIndex(12));
    // Clears counts from an earlier opening, which would otherwise add to the new ones.
    save.GameCache().questCache = {};
    save.ExpireDataInitialize();
    QuestManager& quests = *QuestManager::Instance();
    quests.UpdateQuest(QuestSubType::StageClearSuccess, 3);
    quests.UpdateQuest(QuestSubType::DestroyBomb, 4);
    quests.QuestChageReward(101);
    Open<UIWindowQuest>();
}

/// One line is taken, one waits, and a quest is on the way.
void OpenBingo() {
    EventApiData& card = StartEvent(LimitedEvent::BINGO);
    const int64_t day = BingoCard::kDay.Of(card);
    card.data[1][5] = 40;
    // On a card three cells wide, 0, 1 and 2 fill the top row, and 1, 4 and 7 the middle column.
    for (const int cell : {0, 1, 2, 4, 7}) BingoCard::kDone.Add(card, BingoCard::QuestIndex(day, cell));
    // Just the first reward is marked as taken, so the other line still waits.
    BingoCard::kRewards.Add(card, BingoRewards(card)[0]->index);
    OpenEventPopup(LimitedEvent::BINGO);
}

const WindowSamples kSamples("Quests", {
                                           {"UIWindowQuest", "", BackKey::Closes, OpenQuests},
                                           {"UIEventBingoPopup", "", BackKey::Closes, OpenBingo, 1.5f},
                                       });

} // namespace
} // namespace gallery
