/*
 * Turns a window class into a window on the screen. `Open` finds the template's row, takes a
 * window from the pool or builds one, puts it under the root of its layer, wakes it and hands it
 * the record. `OnCreateUIStart` then enters a starting window in the pool and the stack, and also
 * takes in windows that were not given a layer by `Open`. The searches read the same two
 * collections: the pool from the oldest, the stack from the top.
 */
#include "game/ui/windows/UIManager.h"

#include "engine/core/Problem.h"
#include "engine/render/Camera.h"
#include "engine/scene/Prefab.h"
#include "engine/ui/UIRoot.h"
#include "game/frame/UIEvent.h"
#include "game/packages/ResourcesManager.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/WindowRows.h"
#include "game/ui/UIServices.h"
#include "game/ui/windows/UIResource.h"

#include <ranges>

namespace game {

UIManager::UIManager() = default;
UIManager::~UIManager() = default;

void UIManager::Initialize() {
    // Removing the listener first keeps a second call from registering it twice, which would
    // handle one key press two times.
    UIEvent::RemoveEvent<EventEscape, &UIManager::OnKeyEscapeExcute>(*this);
    UIEvent::AddEvent<EventEscape, &UIManager::OnKeyEscapeExcute>(*this);
}

UIBaseWindow* UIManager::OpenModalWindow(const TypeInfo& type, const IUIInfoData& data, const UICreateData& request) {
    return Open(type, Reuse::Any, data, request);
}

// The record is a copy, since it may be the one that the window holds.
UIBaseWindow* UIManager::Open(const TypeInfo& type, Reuse reuse, IUIInfoData data, const UICreateData& request) {
    const RowRef<iUIPrefab> row = UIResource::GetPrefabData(type);
    if (!row || row->GetPath().empty()) {
        Report({"tables/uiprefab.csv", 0,
                fmt::format("{} can't open: it needs a line in UIResource.cpp, and a row with a path.", type.name)});
        return nullptr;
    }
    Ref<UIBaseWindow> window = GetPoolWindow(type, reuse);
    // A reused window may still be shown. Taking it off the stack and deactivating it first makes
    // the activation below a real change of state.
    if (window) InActiveWindow(*window);
    else window = CreateUIWindow(type, *row);
    if (!window) return nullptr;

    // A pooled window may still carry the callbacks of its last opening, which must not be called
    // for this one.
    window->mCloseCallback = {};
    window->mInactiveCallback = {};
    // The layer has to be settled before the window wakes, since `OnCreateUIStart` takes a window
    // with neither layer nor order for one that stands in a scene.
    SetWindowParent(*window, request.layer, request.order);
    // At each of these steps it may close itself.
    window->Object().SetActive(true);
    if (window) window->SetInfo(data);
    if (window && !window->IsClose()) window->OnTopUI();
    // This runs even if the window has closed itself meanwhile, so the callback can't count on it
    // being there.
    if (request.successCallback) request.successCallback();
    return window.Get();
}

void UIManager::PreLoading(const iUIPrefab& row) {
    const TypeInfo* type = UIResource::GetResourceType(row.GetIndex());
    // A shown window counts as well as a waiting one. An id without a class is passed over
    // silently.
    if (type && !GetPoolWindow(*type, Reuse::Any)) CreateUIWindow(*type, row);
}

// Dead entries are dropped first, so the references below can be followed. The search goes from
// the newest to the oldest: in a pool of A inactive and B active, `Any` answers B and
// `InactiveOnly` answers A. Null tells the caller to build a new window.
UIBaseWindow* UIManager::GetPoolWindow(const TypeInfo& type, Reuse reuse) {
    Pool& pool = mWindowPoolList[&type];
    std::erase_if(pool, std::logical_not());
    for (const Ref<UIBaseWindow> window : pool | std::views::reverse) {
        if (reuse == Reuse::Any || !window->Object().IsActiveSelf()) return window.Get();
    }
    return nullptr;
}

UIBaseWindow* UIManager::CreateUIWindow(const TypeInfo& type, const iUIPrefab& row) {
    const Asset<Prefab> prefab = ResourcesManager::LoadCache<Prefab>(row.GetPath(), OriginOf(row.GetBundle()));
    if (!prefab) {
        Report({"tables/uiprefab.csv", 0,
                fmt::format("{} can't open: there is no template {}.", type.name, row.GetPath())});
        return nullptr;
    }
    const UIBaseWindow* model = prefab->Prototype().Find<UIBaseWindow>();
    // The template must hold exactly the class asked for. A subclass is refused too, because the
    // callers cast the result and the pools are kept by exact class.
    if (!model || &model->Type() != &type) {
        engine::detail::ReportMissingComponent(*prefab, type);
        return nullptr;
    }

    // The copy is made inactive, so a preloaded window stays hidden until `Open` activates it. Its
    // name is the file name without the extension, which `SendTopWidgetSendEvent` later uses as
    // its key.
    const auto asleep = [&row](SceneObject& copy) {
        copy.SetName(Path(row.GetPath()).stem());
        copy.SetActive(false);
    };
    auto& window = Instantiate(*prefab, &UIRoot::Get().Object(), asleep).Get<UIBaseWindow>();
    // The template's own layer must be read before `SetWindowParent`, which falls back on it when
    // given `None`.
    window.ReadAwakeLayer();
    AddPoolUIWindow(window);
    SetWindowParent(window, SortingLayerType::None, LayerInOrderType::None);
    return &window;
}

void UIManager::AddPoolUIWindow(UIBaseWindow& window) {
    Pool& pool = mWindowPoolList[&window.Type()];
    // A window built here comes by again in `OnCreateUIStart`, so it must not be entered twice.
    if (std::ranges::find(pool, Ref<UIBaseWindow>(window)) == pool.end()) pool.emplace_back(window);
}

// Layer and order fall back separately: a request of `Top` and `None` gives `Top` with the
// window's own order. If the layer is still `None` after that, the window keeps its present
// parent.
void UIManager::SetWindowParent(UIBaseWindow& window, SortingLayerType layer, LayerInOrderType order) {
    window.mCurrentLayer = layer == SortingLayerType::None ? window.GetAwakeLayer() : layer;
    window.mCurrentOrder = order == LayerInOrderType::None ? window.GetAwakeOrder() : order;
    if (window.mCurrentLayer != SortingLayerType::None)
        window.Object().SetParent(&LayerRoot(window.mCurrentLayer), Placement::Reset);
}

SceneObject& UIManager::LayerRoot(SortingLayerType layer) {
    Ref<SceneObject>& root = mParentList[layer];
    // The root is made on first use, and anew if the earlier one has been destroyed.
    if (!root) root = SceneObject::Create(std::string(EnumName(layer)), &UIRoot::Get().Object());
    return *root;
}

void UIManager::OnCreateUIStart(UIBaseWindow& window) {
    // This is noted before the fields are filled in, because the last step still needs to know it:
    // nobody else hands such a window a record, so it gets an empty one.
    const bool standsInAScene =
        window.mCurrentLayer == SortingLayerType::None && window.mCurrentOrder == LayerInOrderType::None;
    if (standsInAScene) {
        window.mCurrentLayer = window.GetAwakeLayer();
        window.mCurrentOrder = window.GetAwakeOrder();
    }
    AddPoolUIWindow(window);
    mStack.Add(window);
    if (standsInAScene) window.SetInfo({});
    SendTopWidgetSendEvent();
}

UIBaseWindow* UIManager::FindInPool(const TypeInfo& type, Inactive inactive, const TargetUIFunc& test) const {
    const auto pool = mWindowPoolList.find(&type);
    if (pool == mWindowPoolList.end()) return nullptr;
    for (const Ref<UIBaseWindow> window : pool->second) {
        if (window && (inactive == Inactive::Include || window->Object().IsActiveSelf()) && test(*window))
            return window.Get();
    }
    return nullptr;
}

UIBaseWindow* UIManager::FindTopUI(const TargetUIFunc& isTarget) const {
    const Pool shown = ShownWindows();
    for (const Ref<UIBaseWindow> each : shown | std::views::reverse) {
        UIBaseWindow* window = each.Get();
        // `InActiveWindow` clears `mDepthSetting`, so a window taken away while the copy is being
        // walked is passed over.
        if (window && window->mDepthSetting && isTarget(*window)) return window;
    }
    return nullptr;
}

// The top window here is the highest that answers `IsKeyEscapeExcute`, which need not be the
// frontmost one.
UIBaseWindow* UIManager::GetTopUI() const {
    return FindTopUI(&UIBaseWindow::IsKeyEscapeExcute);
}

UIBaseWindow* UIManager::GetTopUIForBannerCondition() const {
    return FindTopUI([](UIBaseWindow& window) { return window.IsKeyEscapeExcute() && !window.IgnoreBanner(); });
}

void UIManager::SendTopWidgetSendEvent() const {
    const UIBaseWindow* top = GetTopUI();
    if (!top) return;
    // The row is looked up by the name of the window's object. Without a row the top bar stays as
    // it is.
    if (const auto row = GameTableManager::Instance()->GetWidgetSwitchTable(top->Object().Name()))
        UIServices::Current().ShowTopBar(row->widgetList, row->lobbyUi == 1);
}

void UIManager::SetActiveUICamera(bool active) {
    if (const UIRoot* root = UIRoot::Find()) root->GetCamera().Object().SetActive(active);
}

} // namespace game
