/*
 * Turns the weights of a pool into a list of percentages. SetGachaList adds up the ratings once
 * and gives the lines and their sum to the list's callback, which fills a row from the line at its
 * index. The sum covers just the lines that were passed in, so the percentages are shares among
 * those.
 */
#include "game/shop/gacha/UIGachaProbabilityPopup.h"

#include "engine/core/Describe.h"
#include "game/tables/lookups/TextTables.h"
#include "game/ui/list/UIListView.h"
#include "game/ui/util/CountTexts.h"
#include "game/ui/util/UIExtension.h"
#include "game/ui/widgets/UIStandardItem.h"

namespace game {

/// One row of the list.
class UIScrollItemGachaProbability : public Component {
    COMPONENT(UIScrollItemGachaProbability, Component);

public:
    void SetInfo(const WrappingProbabilityData& line, int64_t allRatings, UIGachaProbabilityPopup::Counts counts) {
        const std::string name = counts == UIGachaProbabilityPopup::Counts::Shown
                                     ? UIUtils::GetQuantityForX(line.name, line.itemCount)
                                     : std::string(TextTables::GetText(line.name));
        // Integer hundredths of a percent, rounded down: a rating of 1 among 3 gives 1 * 10000 / 3
        // = 3333, which is 33.33%. The rating is widened first so that the product can't overflow
        // an int, and a sum of 0 gives 0 instead of a division by zero.
        const int64_t hundredths = allRatings > 0 ? int64_t{line.rating} * 10'000 / allRatings : 0;
        mStandardItem->SetItem(line.itemIndex);
        mName->SetText(name);
        mProbability->SetText(UIUtils::GetHundredths(hundredths) + "%");
    }

private:
    Link<UIStandardItem> mStandardItem;
    Link<Label> mName;
    Link<Label> mProbability;
};

DESCRIBE(UIScrollItemGachaProbability) {
    FIELD(mStandardItem);
    FIELD(mName);
    FIELD(mProbability);
}

DESCRIBE(UIGachaProbabilityPopup) {
    FIELD(mList);
}

void UIGachaProbabilityPopup::SetGachaList(std::vector<WrappingProbabilityData> lines, Counts counts) {
    // Has to be read before the lines are moved into the callback below.
    const auto count = static_cast<int>(lines.size());
    int64_t allRatings = 0;
    for (const WrappingProbabilityData& line : lines) allRatings += line.rating;
    // The callback owns the lines, so rows can still be filled after this call has returned.
    mList->OnUpdateItem = [lines = std::move(lines), allRatings, counts](int index, SceneObject& row) {
        row.Get<UIScrollItemGachaProbability>().SetInfo(lines[index], allRatings, counts);
    };
    mList->Init(count);
}

} // namespace game
