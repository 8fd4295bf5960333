/*
 * Counts reported deeds towards the saved missions and today's bingo card, and lists both with
 * their progress. Reports come in through `UpdateQuest`, which offers each to the missions and
 * then to the card. What happens on the board is gathered in counters first: `BlockDataClear`
 * starts a try, the adding calls fill it, and `StageEndUpdateQuest` reports its blocks and
 * compliments. Mission progress lives in the save held by `CachingManager`, so a change to it must
 * also mark that save dirty.
 */
#include "game/save/quests/QuestManager.h"

#include "game/frame/TimeManager.h"
#include "game/protocol/LimitedEvent.h"
#include "game/save/CachingManager.h"
#include "game/save/DayRecords.h"
#include "game/save/ProgressGate.h"
#include "game/save/SaveFiles.h"
#include "game/save/quests/BingoCard.h"
#include "game/save/quests/QuestBadge.h"
#include "game/save/quests/QuestBlocks.h"
#include "game/tables/GameTableManager.h"

namespace game {
namespace {

auto& SavedMissions() {
    return CachingManager::Instance()->GameCache().questCache.quests;
}

bool Counts(const QuestBaseTable& quest, QuestSubType subType, int condition) {
    // A `target` of 0 takes any condition; a quest for item 5 ignores item 6.
    return quest.subType == subType && (quest.target == 0 || quest.target == condition);
}

/// What has been counted after the next report.
int CountAfter(const QuestBaseTable& quest, int64_t before, int64_t reported) {
    // An `Attend` report replaces the count, any other is added to it. With 8 of 10 counted, a
    // report of 5 gives 13, which is cut to 10.
    const int64_t sum = quest.subType == QuestSubType::Attend ? reported : before + reported;
    return static_cast<int>(std::clamp<int64_t>(sum, 0, quest.require));
}

/// Whether only a journey east, made today, has ended the day of these missions.
bool WereCutShort(const QuestCache& missions) {
    const TimeManager& time = *TimeManager::Instance();
    const DateTime changed = UIUtils::GetUnixTime(time.Zone().changed);
    return missions.expire == time.EndOf(time.Zone().day) && missions.expire < time.DayExprieLong() &&
           floor<std::chrono::days>(changed) == floor<std::chrono::days>(time.GetLocalTime());
}

} // namespace

void QuestManager::UpdateQuest(QuestSubType subType, int64_t count, int condition) {
    if (!UIUtils::IsNoticeLobbyOpen()) return;
    CountForMissions(subType, count, condition);
    CountForBingo(subType, count, condition);
}

void QuestManager::CountForMissions(QuestSubType subType, int64_t count, int condition) {
    for (auto& [id, mission] : SavedMissions()) {
        const auto quest = TableStore::GetNullableData<QuestTable>(id);
        if (!quest || mission.rewarded == 1 || !Counts(*quest, subType, condition)) continue;
        const int before = std::exchange(mission.count, CountAfter(*quest, mission.count, count));
        if (mission.count != before) CachingManager::Instance()->DirtyCaching();
        // A mission that was done before stops here, so the badge and the `DailyComplete` report
        // come once for each.
        if (mission.done == 1 || mission.count < quest->require) continue;

        mission.done = 1;
        mission.time = TimeManager::DeviceTime();
        CachingManager::Instance()->DirtyCaching();
        QuestBadge::Set(true);
        // This walks the same missions again from inside the loop, which works because counting
        // changes entries but adds or removes none. A `DailyComplete` mission doesn't report its
        // own end, or it would count towards its own kind.
        if (quest->subType != QuestSubType::DailyComplete) UpdateQuest(QuestSubType::DailyComplete);
    }
}

void QuestManager::CountForBingo(QuestSubType subType, int64_t count, int condition) {
    EventApiData* card = CachingManager::Instance()->GetTodaysEventData(LimitedEvent::BINGO);
    if (!card) return;
    const int64_t day = BingoCard::kDay.Of(*card);
    for (size_t place = 0; place < BingoCard::kCounts.Of(*card).size(); ++place) {
        const EventNumber counted{BingoCard::kCounts.list, place};
        // Place and day give the quest: on day 2, the first place is 2001 and the ninth 2009.
        const int id = BingoCard::QuestIndex(day, place);
        const auto quest = TableStore::GetNullableData<QuestBaseTable>(id);
        if (!quest || !Counts(*quest, subType, condition) || BingoCard::kDone.Hold(*card, id)) continue;
        counted.Set(*card, CountAfter(*quest, counted.Of(*card), count));
        if (counted.Of(*card) >= quest->require) BingoCard::kDone.Add(*card, id);
        CachingManager::Instance()->SetEventData(*card);
    }
}

void QuestManager::UpdateItemQuest(int itemId, int64_t change) {
    // A loss is reported as a positive number: a change of -3 becomes `UseItem` with 3.
    if (change > 0) UpdateQuest(QuestSubType::GetItem, change, itemId);
    else UpdateQuest(QuestSubType::UseItem, -change, itemId);
}

// Has to come before the first block of a try, or the counters run on from the one before.
void QuestManager::BlockDataClear() {
    mBlocks.clear();
    mCompliments.clear();
    mFloristCount = 0;
    mWaffleCount = 0;
}

void QuestManager::AddBlockData(int blockId) {
    // The key is kind and family as quests see them, so a rainbow is filed under `Special`.
    // `GetBlockData` builds the same key, and the two must stay alike.
    if (const auto block = BlockTables::GetBlockData(blockId)) ++mBlocks[{QuestKindOf(*block), QuestFamilyOf(*block)}];
}

int QuestManager::GetBlockData(int blockId) const {
    const auto block = BlockTables::GetBlockData(blockId);
    // An unknown block and one that was never counted both end up at `end()`, and so give 0.
    const auto counted = block ? mBlocks.find({QuestKindOf(*block), QuestFamilyOf(*block)}) : mBlocks.end();
    return counted == mBlocks.end() ? 0 : counted->second;
}

int QuestManager::GetCrashBlockCount() const {
    int sum = 0;
    for (const auto& [block, count] : mBlocks) sum += block.first == BlockType::Normal ? count : 0;
    return sum;
}

void QuestManager::StageEndUpdateQuest() {
    // The counters aren't cleared here, so a second call for the same try would count it all
    // again.
    for (const auto& [block, count] : mBlocks) {
        const QuestSubType subType = QuestSubTypeOf(block.first);
        if (subType != QuestSubType::None) UpdateQuest(subType, count, block.second);
    }
    for (const auto& [compliment, count] : mCompliments) UpdateQuest(QuestSubType::Ceremony, count, compliment);
}

void QuestManager::QuestInfoExpireRefrsh() {
    GamePlayFile& save = CachingManager::Instance()->GameCache();
    QuestCache& cache = save.questCache;
    if (WereCutShort(cache) && IsFindDoneQuest()) return; // Their rewards can be taken first.
    RenewDay(cache, save.formerPeriods.quests);

    // Gathered after `RenewDay`, so these are the groups of the missions it left in the cache.
    std::vector<int> groups;
    for (const auto& [id, mission] : cache.quests) {
        if (const auto quest = TableStore::GetNullableData<QuestTable>(id)) groups.push_back(quest->group);
    }
    for (const RowRef<QuestTable>& drawn : GameTableManager::Instance()->CreateDataQuestList(groups)) {
        // For watching an advertisement there is nothing to do first.
        const int16_t isDone = drawn->subType == QuestSubType::Advertisement ? 1 : 0;
        cache.quests[drawn->index] = {.done = isDone, .questId = drawn->index};
    }
}

std::vector<Mission> QuestManager::GetMissionQuest() const {
    std::vector<Mission> missions;
    std::vector<int> openGroups;
    for (const auto& [id, progress] : SavedMissions()) {
        auto quest = TableStore::GetNullableData<QuestTable>(id);
        // In saved order, a group shows its claimed missions up to the first unclaimed one, which
        // hides the rest. If only the first of three is claimed, the first two are shown.
        if (!quest || Contains(openGroups, quest->group)) continue;
        if (progress.rewarded != 1) openGroups.push_back(quest->group);
        missions.push_back({std::move(quest), progress});
    }
    std::ranges::stable_sort(missions, {}, [](const Mission& mission) {
        const float missing = mission.IsDone() ? 0 : 1 - mission.GetPersent();
        // False sorts before true: claimed missions go last, and among the others the done ones
        // lead. Then the smallest missing part wins, and the index settles ties.
        return std::tuple(mission.IsRewarded(), !mission.IsDone(), missing, mission.table->index);
    });
    return missions;
}

bool QuestManager::IsFindDoneQuest() const {
    return std::ranges::any_of(GetMissionQuest(), [](const Mission& mission) {
        // Advertisement missions are done from the moment they are drawn, so without this test
        // each would be news until it is claimed.
        return mission.IsWaiting() && mission.table->subType != QuestSubType::Advertisement;
    });
}

bool QuestManager::QuestChageReward(int questId) {
    QuestApiData* mission = SavedMissions().Find(questId);
    const auto quest = TableStore::GetNullableData<QuestTable>(questId);
    if (!mission || !quest || mission->done != 1 || mission->rewarded != 0) return false;
    // Being drawn as done, such a mission never gets as far as the `DailyComplete` report in
    // `CountForMissions`, so it is reported at the claim.
    if (quest->subType == QuestSubType::Advertisement) UpdateQuest(QuestSubType::DailyComplete);
    mission->rewarded = 1;
    CachingManager::Instance()->DirtyCaching();
    return true;
}

std::vector<BingoQuest> QuestManager::GetBingoQuest() const {
    std::vector<BingoQuest> quests;
    const EventApiData* card = CachingManager::Instance()->GetTodaysEventData(LimitedEvent::BINGO);
    if (!card) return quests;
    for (const int64_t count : BingoCard::kCounts.Of(*card)) {
        // The size of the list so far is the place of the next quest, so this loop must not skip
        // one.
        const int id = BingoCard::QuestIndex(BingoCard::kDay.Of(*card), quests.size());
        // Done and rewarded are set together, so a bingo quest never waits for a claim, and once
        // done it shows its full count.
        const int16_t done = BingoCard::kDone.Hold(*card, id) ? 1 : 0;
        quests.push_back({TableStore::GetData<QuestBaseTable>(id),
                          {.done = done, .rewarded = done, .questId = id, .count = static_cast<int>(count)}});
    }
    return quests;
}

} // namespace game
