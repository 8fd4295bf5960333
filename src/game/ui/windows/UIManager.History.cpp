/*
 * Keeps a stack of window lists in `mHistory`. Saving pushes one list, and reopening pops the
 * newest, clears the layers below `Top` and opens the noted windows again. The back to front order
 * of `ShownWindows` is kept, so the frontmost window is opened last.
 */
#include "game/ui/windows/UIManager.h"

#include "game/ui/windows/UIFade.h"

namespace game {

void UIManager::SaveHistory() {
    // A list is pushed even when no window qualifies, so each save matches one later load.
    std::vector<UIHistoryData>& noted = mHistory.emplace_back();
    for (const Ref<UIBaseWindow> window : ShownWindows()) {
        if (!window || window->IsClose() || window->CurrentLayer() == SortingLayerType::Top) continue;
        noted.push_back({&window->Type(), window->GetInfoData(), window->CurrentLayer(), window->CurrentOrder()});
    }
}

void UIManager::HistorySave() {
    SaveHistory();
    InActiveWindowSubTopLayer();
}

void UIManager::LoadHistory() {
    constexpr float kFading = 0.2f;
    constexpr float kDark = 0.5f;
    UIFade::FadeInOut([this] { ReopenNewestHistory(); }, kFading, 0, kDark);
}

void UIManager::ReopenNewestHistory() {
    InActiveWindowSubTopLayer();
    // With nothing noted, the layers below `Top` have been emptied all the same.
    if (mHistory.empty()) return;
    // The list leaves `mHistory` before anything opens, because code run by an opening may save or
    // load history itself.
    const std::vector<UIHistoryData> noted = std::move(mHistory.back());
    mHistory.pop_back();
    for (const UIHistoryData& each : noted) OpenModalWindow(*each.mUIType, each.mInfoData, {each.layer, each.order});
}

} // namespace game
