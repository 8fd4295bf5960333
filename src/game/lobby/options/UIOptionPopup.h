#pragma once

#include "game/ui/windows/UIBasePopup.h"

namespace engine {
class Label;
}

namespace game {

class UIOptionSettings;

/// The options. Its template has a tab for each page, `UIOptionSettings` and `UIOptionSupport`, and it opens on the one
/// that it showed last.
class UIOptionPopup : public UIBasePopup {
    COMPONENT(UIOptionPopup, UIBasePopup);

public:
    void SetInfo(const IUIInfoData& data) override;
    bool OnKeyEscapeExcute() override;
    bool HasBanner() const override { return true; }

private:
    Link<Label> mLabelVersion;
    Link<UIOptionSettings> mSettings;
};

} // namespace game
