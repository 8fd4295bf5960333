#pragma once

#include "engine/scene/SceneObject.h"
#include "game/frame/Singleton.h"
#include "game/ui/windows/UIBaseWindow.h"
#include "game/ui/windows/WindowStack.h"

namespace game {

struct iUIPrefab;

/// All that can be said about an opening besides the record.
struct UICreateData {
    SortingLayerType layer = SortingLayerType::None;
    LayerInOrderType order = LayerInOrderType::None;
    /// Runs inside the opening, once the window is there.
    std::function<void()> successCallback;
};

/// Opens, finds, orders and removes all windows, and offers them the back key.
///
///     UIManager::Instance()->OpenModalWindow<UIWindowShop>(UIWindowShopData{tab});
///
/// The pointers that it answers are good until the end of the tick; keep a `Ref`.
class UIManager : public Singleton<UIManager> {
public:
    using Callback = std::function<void()>;
    using TargetUIFunc = std::function<bool(UIBaseWindow&)>;

    UIManager();
    ~UIManager() override;

    /// Begins to listen for the back key.
    void Initialize();

    // Opening. Each answers null when the class has no template, which is reported, or when the window is gone again
    // already.

    /// There is one of its class: if that is shown, it is taken away without its callbacks and opened anew.
    template <class T> T* OpenModalWindow(const T::Data& data = {}, const UICreateData& request = {}) {
        return static_cast<T*>(OpenModalWindow(T::StaticType(), data, request));
    }
    /// It joins those of its class that are shown.
    template <class T> T* OpenModelessWindow(const T::Data& data = {}, const UICreateData& request = {}) {
        return static_cast<T*>(Open(T::StaticType(), Reuse::InactiveOnly, data, request));
    }
    UIBaseWindow* OpenModalWindow(const TypeInfo& type, const IUIInfoData& data = {}, const UICreateData& request = {});
    /// Builds the row's window now, unless there is one, so that opening it later takes no time.
    void PreLoading(const iUIPrefab& row);

    // Finding

    /// The oldest of exactly this class that passes the test.
    template <class T> T* FindUIWindow(Inactive inactive, const std::function<bool(T&)>& test = {}) const {
        const auto passes = [&test](UIBaseWindow& window) { return !test || test(static_cast<T&>(window)); };
        return static_cast<T*>(FindInPool(T::StaticType(), inactive, passes));
    }
    /// The shown windows from back to front, including those that are closing.
    std::vector<Ref<UIBaseWindow>> ShownWindows() const { return mStack.BottomUp(); }
    /// Walks the shown windows from the top, and stops at the first that passes the test.
    UIBaseWindow* FindTopUI(const TargetUIFunc& isTarget) const;
    UIBaseWindow* GetTopUI() const;
    UIBaseWindow* GetTopUIForBannerCondition() const;
    /// Lets the top bar show what the top window's row of the tables asks for.
    void SendTopWidgetSendEvent() const;

    // Taking windows away. None of these runs a window's callbacks or raises an event.

    /// It waits for its next opening.
    void InActiveWindow(UIBaseWindow& window);
    void InActiveWindow(SortingLayerType first, SortingLayerType last);
    void InActiveWindowSubTopLayer() { InActiveWindow(SortingLayerType::Default, SortingLayerType::Middle); }
    /// Destroys it.
    void RemoveUI(UIBaseWindow& window);
    /// Destroys all on these layers, shown or not, but for those that are not `IsSelfDestroy`.
    void RemoveUI(SortingLayerType first, SortingLayerType last);
    /// Removes the windows of all layers below `Top`, as at the end of a scene.
    void RemoveUISubTopLayer() { RemoveUI(SortingLayerType::Default, SortingLayerType::Middle); }
    /// The banner goes too.
    void RemoveAllUI();
    void TypeAllRemoveUI(const TypeInfo& type);
    /// Deactivates and forgets it; it is destroyed only if it `IsSelfDestroy`.
    void RemovePoolDestroy(UIBaseWindow& window);
    /// For when the templates are read anew: no window that there is now will be opened again.
    void RetireWindows();

    // The back key

    /// Offers it to the windows from the top down; if none takes it, asks whether to quit.
    void EscapeExcute();
    /// Only offers it to the windows, and answers whether one took it.
    bool IsEscapeExcute();
    static void CallApplicationQuitDialog(Callback cancelCallBack = {});
    /// While it is locked, a back key that nobody takes only clicks. A running stage locks it.
    bool QuitDialogLocked() const { return mQuitDialogLocked; }
    void SetQuitDialogLocked(bool locked) { mQuitDialogLocked = locked; }

    // The history

    /// Notes which windows are shown below `Top`, and with which records.
    void SaveHistory();
    /// Notes them, and takes them away.
    void HistorySave();
    template <class T> T* HistorySaveAndOpenWindow(const T::Data& data = {}, const UICreateData& request = {}) {
        HistorySave();
        return OpenModelessWindow<T>(data, request);
    }
    /// Behind a fade, what was noted last takes the place of all below `Top`.
    void LoadHistory();

    static void SetActiveUICamera(bool active);

private:
    friend class UIBaseWindow;

    enum class Reuse { Any, InactiveOnly };
    using Pool = std::vector<Ref<UIBaseWindow>>;

    struct UIHistoryData {
        const TypeInfo* mUIType;
        IUIInfoData mInfoData;
        SortingLayerType layer;
        LayerInOrderType order;
    };

    UIBaseWindow* Open(const TypeInfo& type, Reuse reuse, IUIInfoData data, const UICreateData& request);
    UIBaseWindow* GetPoolWindow(const TypeInfo& type, Reuse reuse);
    UIBaseWindow* CreateUIWindow(const TypeInfo& type, const iUIPrefab& row);
    UIBaseWindow* FindInPool(const TypeInfo& type, Inactive inactive, const TargetUIFunc& test) const;
    /// A copy, so that windows may come and go while it is walked.
    Pool AllPooled() const;
    void AddPoolUIWindow(UIBaseWindow& window);
    void SetWindowParent(UIBaseWindow& window, SortingLayerType layer, LayerInOrderType order);
    SceneObject& LayerRoot(SortingLayerType layer);
    void OnCreateUIStart(UIBaseWindow& window);

    void OnKeyEscapeExcute();
    void ReopenNewestHistory();

    /// Every window that there is, shown or not, by its class; the oldest first.
    std::map<const TypeInfo*, Pool> mWindowPoolList;
    WindowStack mStack;
    std::map<SortingLayerType, Ref<SceneObject>> mParentList;
    std::vector<std::vector<UIHistoryData>> mHistory;
    bool mQuitDialogLocked = false;
};

} // namespace game
