#pragma once

#include "engine/ui/Panel.h"
#include "engine/ui/Widget.h"
#include "game/frame/Game.h"

namespace game {

/// Keeps a figure that is made of several renderers, such as a building, over a widget of its window and under a front
/// panel. The renderers keep their order among themselves. Once it is bound, it checks before each picture.
/// For a single renderer there is `UIEffectOrderLayer`.
class UIRenderer : public Component {
    COMPONENT(UIRenderer, Component); // Fields: mBgWidget, mFgPanel.

public:
    using Callback = std::function<void()>;

    /// Binds it to all renderers on and below `rendererParent`, or its own object. Nothing if it is bound already.
    /// `onChanage` runs whenever it has given out new orders.
    void Init(Ref<Widget> bgWidget, Ref<Panel> fgPanel, const SceneObject* rendererParent, Callback onChanage);
    void Init() { Init(mBgWidget, mFgPanel, nullptr, {}); }
    /// Binds it anew, to the same widget and panel.
    void Reset(const SceneObject* rendererParent, Callback onChanage);

    void SetFgPanel(Ref<Panel> panel);
    Panel* GetFgPanel() const { return mFgPanel.Get(); }
    enum class FrontPanel { Skip, Include };
    int GetMaxSortingOrder(FrontPanel front) const;

private:
    struct Part {
        Ref<Renderer> renderer;
        int base; ///< Its order as it was found, counted from the lowest.
    };

    void BeforeDraw() override { Check(); }
    void Check();
    /// Answers whether the front panel had to move.
    bool RaiseFgPanel() const;

    Link<Widget> mBgWidget;
    Link<Panel> mFgPanel;

    bool mInitialze = false;
    std::vector<Part> mParts;
    std::optional<SortingLayer> mSortingLayer;
    std::optional<int> mSortingOrder; ///< The parts begin just above it. It only ever rises.
    int mMaxSortingOrder = 0;
    Callback mOnChanage;
};

} // namespace game
