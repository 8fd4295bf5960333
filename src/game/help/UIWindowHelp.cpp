/*
 * Selects a help page by its `HelpTab` and sets the title that belongs to a page number.
 */
#include "game/help/UIWindowHelp.h"

#include "engine/core/Describe.h"
#include "engine/ui/Toggle.h"
#include "game/tables/TextIds.h"
#include "game/ui/widgets/UICustomLabel.h"

namespace game {
namespace {

constexpr std::array kTitles{TextId::HelpResidents, TextId::HelpStars, TextId::HelpGold, TextId::HelpHomesAndFood,
                             TextId::HelpAilments};

} // namespace

DESCRIBE(UIWindowHelp) {
    FIELD(mTabs);
    FIELD(mTitle);
    OPERATION(ShowTitle);
}

void UIWindowHelp::TabChange(HelpTab tab) {
    // The enum begins with `NONE`, so its values lie one above the page numbers: `STAR` is 2 and
    // selects page 1.
    if (tab != HelpTab::NONE) mTabs->Select(static_cast<int>(tab) - 1);
}

void UIWindowHelp::ShowTitle(int page) {
    if (page >= 0 && page < std::ssize(kTitles)) mTitle->SetStringKey(static_cast<int>(kTitles[page]));
}

} // namespace game
