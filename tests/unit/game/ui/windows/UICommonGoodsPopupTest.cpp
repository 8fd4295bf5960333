/*
 * Checks that the goods popup answers once for each opening and carries no amounts over from the
 * opening before.
 */
#include "game/ui/windows/UICommonGoodsPopup.h"

#include "game/tables/rows/ItemRows.h"
#include "support/WindowTest.h"

namespace game {
namespace {

using UICommonGoodsPopupTest = WindowTest;

TEST_F(UICommonGoodsPopupTest, AnswersOnceAndShowsOnlyTheAmountsOfThisOpening) {
    std::vector<int> answers;
    const auto open = [&](std::vector<UICommonGoodsPopup::Amount> goods) -> UICommonGoodsPopup& {
        auto* popup = UICommonGoodsPopup::Open("Move", "Sure?", goods, [&](int answer) { answers.push_back(answer); });
        Settle();
        return *popup;
    };

    UICommonGoodsPopup& popup = open({{GoodsType::Gold, 2500}, {GoodsType::Star, 77}});
    EXPECT_TRUE(Shows("2,500") && Shows("77"));
    Tap(popup, "confirm");
    // The tap has already answered, so this close must not add kClosed to the list.
    popup.ClosePopup();
    Settle();

    // One amount follows two, so the place that showed 77 has to be emptied or hidden.
    open({{GoodsType::Gold, 1}});
    EXPECT_FALSE(Shows("77"));
    PressBack();
    EXPECT_EQ(answers, (std::vector{UICommonGoodsPopup::kConfirmed, UICommonGoodsPopup::kClosed}));
}

} // namespace
} // namespace game
