/*
 * Fills the card of one building in three steps: price, use and condition. Each step sets what is
 * hidden as well as what is shown, so a card can be filled again for another building. A missing
 * condition changes only the card's look; a tap reaches the callback all the same, which has to
 * decide whether building is possible.
 */
#include "game/town/windows/UIScrollItemBuilding.h"

#include "engine/core/Describe.h"
#include "engine/ui/OneOf.h"
#include "engine/ui/Panel.h"
#include "game/frame/Motion.h"
#include "game/tables/TableStore.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/FilledText.h"
#include "game/tables/lookups/TextTables.h"
#include "game/tables/lookups/TownTables.h"
#include "game/tables/rows/ItemRows.h"
#include "game/tables/rows/TownRows.h"
#include "game/town/model/WorldManager.h"
#include "game/ui/util/CountTexts.h"
#include "game/ui/util/UIExtension.h"

namespace game {

DESCRIBE(UIScrollItemBuilding) {
    FIELD(mNameLabel);
    FIELD(mIcon);
    FIELD(mPriceButton);
    FIELD(mPriceGroup);
    FIELD(mPriceLabel);
    FIELD(mUseNumIcon);
    FIELD(mUseNumObj);
    FIELD(mUseNumLabel);
    FIELD(mBuildConditionLabel);
    OPERATION(OnClickItem);
}

void UIScrollItemBuilding::SetInfo(const BuildingConstructData& data, std::function<void()> onClick) {
    constexpr float kDimmed = 0.4f;
    mOnclik = std::move(onClick);
    Object().Get<Panel>().SetAlpha(data.isSelect ? 1 : kDimmed);
    mNameLabel->SetText(TextTables::GetText(data.building->stringName));
    mIcon->SetSprite(data.building->resourceIcon);
    ShowPrice(data);
    ShowUse(*data.building);
    ShowCondition(*data.building);
}

// The slots follow kGoods: 0 for stars, 1 for diamonds. A cost of 50 diamonds alone hides slot 0
// and writes 50 in slot 1. A building without a known cost hides both. The groups and labels must
// be equally many, and no more than kGoods has entries.
void UIScrollItemBuilding::ShowPrice(const BuildingConstructData& data) {
    constexpr GoodsType kGoods[] = {GoodsType::Star, GoodsType::Diamond};
    const std::vector<GoodsAmount> cost = TownTables::GetBuildCost(data.building).value_or(std::vector<GoodsAmount>());
    for (size_t slot = 0; slot < mPriceGroup.size(); ++slot) {
        const auto price = std::ranges::find(cost, kGoods[slot], &GoodsAmount::type);
        mPriceGroup[slot]->SetActive(price != cost.end());
        if (price != cost.end()) mPriceLabel[slot]->SetText(UIUtils::GetCountComma(price->amount));
    }
}

void UIScrollItemBuilding::ShowUse(const BuildingTable& building) {
    const bool isHouse = building.functionType == BuildingFunctionType::House;
    const bool isFarm = building.functionType == BuildingFunctionType::Farm;
    // The check for empty stats also guards baseStats[0] below. A farm whose first stat is 12
    // shows the second icon and "+12".
    mUseNumObj->SetActive((isHouse || isFarm) && !building.baseStats.empty());
    if (!mUseNumObj->IsActiveSelf()) return;
    ShowOnly(mUseNumIcon, isHouse ? 0 : 1);
    mUseNumLabel->SetText("+" + std::to_string(building.baseStats[0]));
}

/// Either of two buildings will do; the card names the first that is missing.
void UIScrollItemBuilding::ShowCondition(const BuildingTable& building) {
    const WorldManager& town = *WorldManager::Instance();
    const std::array needed{building.requirementsBuilding, building.requirementsBuilding2};
    std::string words;
    if (!town.CheckBuildConditions(needed)) {
        // Dereferencing the result relies on the joint check failing only if at least one of the
        // two single checks fails.
        const auto missing = std::ranges::find_if(needed, [&](int index) { return !town.CheckBuildCondition(index); });
        if (const auto row = TableStore::GetNullableData<BuildingTable>(*missing)) {
            words = FilledText(TextId::BuildingNeeded, TextTables::GetText(row->stringName), row->buildingLevel);
        }
    }
    // From here on, empty words mean unlocked: no condition text, the green button and no outline
    // on the prices.
    mBuildConditionLabel->Object().SetActive(!words.empty());
    mBuildConditionLabel->SetText(words);

    constexpr Color kLockedOutline = Color::Rgb(0x857a90);
    mPriceButton->SetSprite(words.empty() ? "button_green" : "button_off");
    for (const Link<Label>& price : mPriceLabel) price->CoverOutline(words.empty() ? kTransparent : kLockedOutline);
}

void UIScrollItemBuilding::OnClickItem() {
    // The label is active only while it names a missing building, so tapping a locked card makes
    // the reason swell.
    if (mBuildConditionLabel->IsRunning()) motion::Swell(mBuildConditionLabel->Object());
    mOnclik();
}

} // namespace game
