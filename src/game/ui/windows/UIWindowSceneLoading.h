#pragma once

#include "game/ui/windows/UIBaseWindow.h"

namespace engine {
class Label;
class TexturePicture;
class Tweener;
} // namespace engine

namespace game {

/// Keeps the screen dark while a stage loads. Who has to wait gets the sky, and a tip to read.
class UIWindowSceneLoading : public UIBaseWindow {
    COMPONENT(UIWindowSceneLoading, UIBaseWindow);

public:
    static void Show();
    /// The stage's own fade begins: all that it lights up again would only flash.
    static void StayDark();
    /// The cover goes in a moment, and then the callback runs. Without a cover it runs at once.
    static void End(Callback destoryAction = {});

    void SetInfo(const IUIInfoData& data) override;
    void InActive() override;

private:
    static UIWindowSceneLoading* Shown();
    void ShowTip(int number);
    void CloseLoading(Callback destoryAction);

    std::vector<Link<Tweener>> mLater; ///< Each lets in what comes only to who has to wait.
    Link<SceneObject> mTip;
    Link<TexturePicture> mTipTexture;
    Link<Label> mTipText;

    Callback mDestoryAction;
};

} // namespace game
