#pragma once

#include "engine/ui/TouchGate.h"
#include "game/ui/windows/UIBase.h"
#include "game/ui/windows/WindowLayers.h"

namespace engine {
class Animator;
class Panel;
} // namespace engine

namespace game {

/// The sound of a button, for what is clicked without being one.
constexpr int kClickSound = 110000001;

/// What every window is. `UIManager` opens it; it closes itself. docs/add-a-window.md tells how to make one.
///
/// The object is used again and again, so `SetInfo` sets all that differs from one opening to the next.
/// Whoever overrides `SetInfo`, `Close`, `InActive` or a hook calls the one of the base.
class UIBaseWindow : public UIBase, public TouchGate {
    COMPONENT(UIBaseWindow, UIBase);

public:
    using Callback = std::function<void()>;
    /// The record that it is opened with. A window that wants one says so again, and no other record compiles.
    using Data = NoData;

    void SetInfo(const IUIInfoData& data) override;
    /// Begins the closing animation, from which on it takes no clicks. Without one it is deactivated at once.
    virtual void Close();
    /// The end of the closing: it leaves the screen, and waits for its next opening.
    virtual void InActive();
    /// True from `Close` on, and whenever the window is not shown.
    bool IsClose() const { return mIsClose; }

    // Each runs once. Set them after the opening, which forgets those of the last user. Neither runs when the
    // manager takes the window away.

    /// Runs inside `Close`.
    void SetCloseCallBack(Callback callback) { mCloseCallback = std::move(callback); }
    /// Runs once it is gone from the screen: the place to open the next window.
    void SetInActiveCallBack(Callback callback) { mInactiveCallback = std::move(callback); }

    /// The opening animation has ended.
    virtual void OnEndOpenAni() {}
    /// It has just been opened.
    virtual void OnTopUI();
    /// The back key. False hands it on to the window below.
    virtual bool OnKeyEscapeExcute() { return false; }
    /// Whether it counts as the top window, which decides about top bar and banner.
    virtual bool IsKeyEscapeExcute() const { return false; }
    virtual bool HasBanner() const { return mHasBanner; }
    virtual bool IgnoreBanner() const { return mIgnoreBanner; }

    /// The sorting layer that its template gives its panel; `None` without a panel.
    SortingLayerType GetAwakeLayer() const { return mAwakeLayer; }
    LayerInOrderType GetAwakeOrder() const { return mAwakeOrder; }
    SortingLayerType CurrentLayer() const { return mCurrentLayer; }
    LayerInOrderType CurrentOrder() const { return mCurrentOrder; }

    /// False lets it live on when its layer is cleared; the manager then only forgets it.
    bool IsSelfDestroy() const { return mIsSelfDestroy; }
    void SetSelfDestroy(bool isSelfDestroy) { mIsSelfDestroy = isSelfDestroy; }

    /// What the opening animation scales; null without one.
    SceneObject* ScaleTransform() const;
    /// For measuring while it opens: it has its full size for as long as the callback runs.
    void RunCallBackWithScaleSafe(const Callback& callback) const;

    void OnCreated() override { ReadAwakeLayer(); }
    void OnActivated() override;
    void OnFirstFrame() override { OnCreateUIStart(); }
    void CheckTemplate(std::vector<std::string>& complaints) const override;

protected:
    /// Whether it is destroyed when it has closed, instead of waiting for the next opening.
    void SetCloseDestory(bool closeDestory) { mCloseDestory = closeDestory; }
    /// Counts its openings. Compare it before and after a callback to learn whether that has opened the window anew.
    int Opening() const { return mOpening; }

private:
    friend class UIManager;
    friend class WindowStack;

    bool LetsTouchesIn() const final { return !mIsClose; }
    void ReadAwakeLayer();
    void OnCreateUIStart();
    bool PlayShowAni(bool isShow);

    Link<Panel> mPanel;
    std::vector<Link<Panel>> mChildPanel;
    Link<Animator> mEnableAni;
    LayerInOrderType mAwakeOrder = LayerInOrderType::Default;
    bool mCloseDestory = false;
    bool mHasBanner = false;
    bool mIgnoreBanner = false;

    SortingLayerType mAwakeLayer = SortingLayerType::None;
    SortingLayerType mCurrentLayer = SortingLayerType::None;
    LayerInOrderType mCurrentOrder = LayerInOrderType::None;
    bool mDepthSetting = false; ///< The manager lists it among the shown windows.
    bool mIsClose = true;
    bool mIsSelfDestroy = true;
    int mOpening = 0;
    Callback mCloseCallback;
    Callback mInactiveCallback;
};

} // namespace game
