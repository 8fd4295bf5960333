#pragma once

#include "game/ui/windows/UIBaseWindow.h"
#include "game/ui/windows/WindowText.h"

namespace engine {
class Label;
class Widget;
} // namespace engine

namespace game {

struct UIWindowToastData {
    std::string mMessageS;
    /// Seconds of real time from its appearing to its end, or more if the words take longer to read and nobody taps on.
    float mDuration = 1;
    float mStartDelay = 0;
};

/// A few words that fade away by themselves and take no touches. A new toast takes the place of the one before.
class UIWindowToast : public UIBaseWindow {
    COMPONENT(UIWindowToast, UIBaseWindow);

public:
    using Data = UIWindowToastData;

    static UIWindowToast* Open(WindowText message, float duration = 1, SortingLayerType layer = SortingLayerType::None,
                               LayerInOrderType order = LayerInOrderType::None);

    void CloseImmediate() { Close(); }

    void SetInfo(const IUIInfoData& data) override;
    bool IgnoreBanner() const override { return true; }

private:
    void ShowMessage(std::string_view message);
    Routine Show(float delay, float duration);

    Link<Widget> mBubble;
    Link<Label> mLabelToastMessage;
    /// A text that is wider gets a box of this width, with so much height for each line.
    int mMaxSizeX = 600;
    int mHeihtSize = 50;
};

/// The same, with a template of its own for the login screen.
class UIWindowToastLogin : public UIWindowToast {
    COMPONENT(UIWindowToastLogin, UIWindowToast);

public:
    static UIWindowToastLogin* Open(WindowText message, float duration = 1,
                                    SortingLayerType layer = SortingLayerType::None,
                                    LayerInOrderType order = LayerInOrderType::None);
};

} // namespace game
