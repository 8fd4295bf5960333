/*
 * Opens the reward popup for a cookie's prize and puts a fortune on it that is picked at random.
 * If the window doesn't open, it does nothing more.
 */
#include "game/events/fortune/UIEventFortuneRewardPopup.h"

#include "engine/core/Describe.h"
#include "engine/core/Random.h"
#include "engine/ui/Label.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/TextTables.h"
#include "game/ui/windows/UIManager.h"

namespace game {

DESCRIBE(UIEventFortuneRewardPopup) {
    FIELD(mFortuneLabel);
}

void UIEventFortuneRewardPopup::Open(int itemId, int64_t count) {
    constexpr int kFortunes = 8;
    auto* popup = UIManager::Instance()->OpenModalWindow<UIEventFortuneRewardPopup>();
    if (!popup) return;
    popup->SetItemInfo(itemId, count, kUntilTapped, "");
    // The fortunes' texts must have consecutive ids from the first one on, as the pick is simply
    // added to it.
    const int fortune = static_cast<int>(TextId::FirstFortune) + Chance::Get().Looks().Range(0, kFortunes);
    popup->mFortuneLabel->SetText(TextTables::GetText(fortune));
}

} // namespace game
