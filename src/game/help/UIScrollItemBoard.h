#pragma once

#include "engine/scene/Component.h"
#include "game/protocol/PlayerRecords.h"

namespace engine {
class Label;
class TexturePicture;
} // namespace engine

namespace game {

/// One banner of the notice board: its picture, once that has come, and towards its end the time left.
class UIScrollItemBoard : public Component {
    COMPONENT(UIScrollItemBoard, Component);

public:
    using ClickAction = std::function<void(const BannerData&)>;

    void SetInfo(const BannerData& banner, ClickAction onClick);

private:
    void ShowTimeLeft();
    void RequestPicture();
    void OnClick();

    Link<SceneObject> mTimeTag;
    Link<Label> mTimeLabel;
    Link<TexturePicture> mTexture;

    BannerData mBannerData;
    ClickAction mClickAction;
};

} // namespace game
