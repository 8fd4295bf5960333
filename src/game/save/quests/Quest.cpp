/*
 * Builds a quest's description from its text, the name of its target, the required number and the
 * count so far. What kind of number `target` is depends on `targetType`, so that is settled first.
 */
#include "game/save/quests/Quest.h"

#include "game/save/CachingManager.h"
#include "game/tables/TableStore.h"
#include "game/tables/lookups/FilledText.h"
#include "game/tables/lookups/TextTables.h"
#include "game/tables/rows/BlockRows.h"
#include "game/tables/rows/ItemRows.h"

namespace game {
namespace {

/// What `targetType` says about `target`.
enum Target : int16_t { Number, Nothing, Block, Item, Counted, Stage };
/// Such numbers begin here.
constexpr int kFirstCounted = 88000;

std::string TargetName(const QuestBaseTable& quest) {
    const int target = quest.target;
    switch (quest.targetType) {
    case Number: return std::to_string(target);
    case Block: return std::string(TextTables::GetText(TableStore::GetData<BlockData>(target)->name));
    case Item: return std::string(TextTables::GetText(TableStore::GetData<ItemTable>(target)->name));
    // A target of 88012 is shown as "12".
    case Counted: return std::to_string(target - kFirstCounted);
    case Stage: return std::to_string(CachingManager::ConvertStageNum(target));
    // `Nothing` and unknown types give an empty name, and the text is still filled in.
    default: return "";
    }
}

} // namespace

std::string QuestDescription(const QuestBaseTable& quest, int64_t count) {
    return FilledText(quest.desc, TargetName(quest), quest.require, count);
}

} // namespace game
