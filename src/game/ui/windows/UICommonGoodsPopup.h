#pragma once

#include "game/ui/windows/UIBasePopup.h"
#include "game/ui/windows/WindowText.h"

#include <span>

namespace engine {
class Label;
class Picture;
} // namespace engine

namespace game {

enum class GoodsType;

/// Asks whether to pay, or to take, these amounts. It changes no goods itself.
class UICommonGoodsPopup : public UIBasePopup {
    COMPONENT(UICommonGoodsPopup, UIBasePopup);

public:
    struct Amount {
        GoodsType type{};
        int value = 0;
    };

    static constexpr int kClosed = 0;
    static constexpr int kConfirmed = 1;
    /// Runs once: with `kConfirmed` from the button, with `kClosed` from the close button and the back key.
    using AnswerCallback = std::function<void(int answer)>;

    /// Amounts beyond the template's slots are not shown.
    static UICommonGoodsPopup* Open(const WindowText& title, const WindowText& description,
                                    std::span<const Amount> goods, AnswerCallback callBack,
                                    const WindowText& buttonText = TextId::Confirm);

    void OnConfirmClick() { OnCallBack(kConfirmed); }
    void ClosePopup() override { OnCallBack(kClosed); }

private:
    void SetGoods(std::span<const Amount> goods);
    void OnCallBack(int answer);

    Link<Label> mTitle;
    Link<Label> mDescription;
    Link<Label> mButtonText;
    std::vector<Link<SceneObject>> mGoodsGroup;
    std::vector<Link<Picture>> mGoodsIcons;
    std::vector<Link<Label>> mGoodsCounts;
    AnswerCallback mCallBack;
};

} // namespace game
