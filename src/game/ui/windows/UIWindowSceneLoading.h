#pragma once

#include "game/ui/windows/UIBaseWindow.h"

namespace engine {
class Label;
class TexturePicture;
} // namespace engine

namespace game {

/// Covers the screen with a tip while a stage loads.
class UIWindowSceneLoading : public UIBaseWindow {
    COMPONENT(UIWindowSceneLoading, UIBaseWindow);

public:
    static void Show();
    /// The cover goes in a moment, and then the callback runs. Without a cover it runs at once.
    static void End(Callback destoryAction = {});

    void SetInfo(const IUIInfoData& data) override;
    void InActive() override;

private:
    void ShowTip(int number);
    void CloseLoading(Callback destoryAction);

    Link<SceneObject> mTip;
    Link<TexturePicture> mTipTexture;
    Link<Label> mTipText;

    Callback mDestoryAction;
};

} // namespace game
