/*
 * Takes windows off the screen, out of the pool, or both. Whatever the scope, hiding goes through
 * `InActiveWindow`, and destroying through `RemoveUI` for a single window. The calls for a range
 * of layers walk copies of the stack or the pools, since removing a window changes both.
 * `IsSelfDestroy` decides whether the broader removals destroy a window or merely forget it.
 */
#include "game/ui/windows/UIManager.h"

#include "game/ui/UIServices.h"

#include <ranges>

namespace game {
namespace {

bool IsOn(Ref<UIBaseWindow> window, SortingLayerType first, SortingLayerType last) {
    return window && window->CurrentLayer() >= first && window->CurrentLayer() <= last;
}

} // namespace

UIManager::Pool UIManager::AllPooled() const {
    // In the order of the names, since that of the classes' addresses differs from build to build.
    Pool all;
    for (const auto& [type, pool] : mWindowPoolList)
        std::ranges::copy_if(pool, std::back_inserter(all), &Ref<UIBaseWindow>::Get);
    std::ranges::stable_sort(all, {}, [](Ref<UIBaseWindow> window) { return window->Type().name; });
    return all;
}

// The window leaves the stack and counts as closed before its object is deactivated, so code run
// by the deactivation already finds it gone. It stays in the pool for reuse.
void UIManager::InActiveWindow(UIBaseWindow& window) {
    mStack.Remove(window);
    window.mDepthSetting = false;
    window.mIsClose = true;
    window.Object().SetActive(false);
}

void UIManager::InActiveWindow(SortingLayerType first, SortingLayerType last) {
    const Pool shown = ShownWindows();
    for (const Ref<UIBaseWindow> window : shown | std::views::reverse) {
        if (IsOn(window, first, last)) InActiveWindow(*window);
    }
}

void UIManager::RemoveUI(UIBaseWindow& window) {
    InActiveWindow(window);
    std::erase(mWindowPoolList[&window.Type()], &window);
    window.Object().Destroy();
}

// Both ends of the range count. A window that is not `IsSelfDestroy` is only dropped from its pool
// here; its object and its place in the stack are left alone.
void UIManager::RemoveUI(SortingLayerType first, SortingLayerType last) {
    for (const Ref<UIBaseWindow> window : AllPooled()) {
        if (!IsOn(window, first, last)) continue;
        if (window->IsSelfDestroy()) RemoveUI(*window);
        else std::erase(mWindowPoolList[&window->Type()], window);
    }
}

void UIManager::RemoveAllUI() {
    RemoveUI(SortingLayerType::Default, SortingLayerType::Top);
    UIServices::Current().HideBanner();
}

void UIManager::TypeAllRemoveUI(const TypeInfo& type) {
    // The pool is emptied first and the loop walks the old list, so the erase inside `RemoveUI`
    // can't disturb it. `IsSelfDestroy` is not asked.
    for (const Ref<UIBaseWindow> window : std::exchange(mWindowPoolList[&type], {})) {
        if (window) RemoveUI(*window);
    }
}

void UIManager::RemovePoolDestroy(UIBaseWindow& window) {
    if (window.IsSelfDestroy()) return RemoveUI(window);
    InActiveWindow(window);
    std::erase(mWindowPoolList[&window.Type()], &window);
}

void UIManager::RetireWindows() {
    for (const Ref<UIBaseWindow> window : AllPooled()) {
        if (!window || !window->IsSelfDestroy()) continue;
        // An active window is only marked and stays on screen; an inactive one is destroyed at
        // once.
        if (window->Object().IsActiveSelf()) window->mCloseDestory = true;
        else RemoveUI(*window);
    }
}

} // namespace game
