/*
 * Counts the helpers used in a stage by their place in two configured lists, and joins the counts
 * into one string for the logs. A helper's slot depends on the order of those lists, so reordering
 * them changes what each number in the string means.
 */
#include "game/analytics/LogValue.h"

#include "game/tables/GameTableManager.h"
#include "game/tables/rows/ConfigurationRows.h"

#include <fmt/ranges.h>

namespace game {
namespace {

constexpr size_t kFirstInStageSlot = 3;

std::optional<size_t> SlotOf(int itemIndex, const ContentsConfiguration& contents) {
    const std::vector<int>& before = contents.stagereadyitem;
    const std::vector<int>& within = contents.ingamestageitem;
    // This list is searched first, so an item that stands in both counts as used before the stage.
    if (const auto found = std::ranges::find(before, itemIndex); found != before.end()) return found - before.begin();
    // The second item of this list gets slot 3 + 1 = 4.
    if (const auto found = std::ranges::find(within, itemIndex); found != within.end())
        return kFirstInStageSlot + (found - within.begin());
    return std::nullopt;
}

} // namespace

void LogValue::SkillItemUse(int itemIndex) {
    const auto& contents = GameTableManager::Instance()->ContentsConf();
    if (!contents) return;
    const std::optional<size_t> slot = SlotOf(itemIndex, *contents);
    // Items in neither list, and slots beyond the array's six, are not counted.
    if (slot && *slot < SkillItemUseCnts.size()) ++SkillItemUseCnts[*slot];
}

std::string LogValue::GetSkillItemUseCntConvertString() const {
    // fmt writes uint8_t values as numbers, not as characters.
    return fmt::format("{}", fmt::join(SkillItemUseCnts, "."));
}

} // namespace game
