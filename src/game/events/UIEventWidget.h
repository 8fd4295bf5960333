#pragma once

#include "game/ui/widgets/UICustomBadgeButton.h"

namespace engine {
class Label;
}

namespace game {

struct EventMasterData;

/// The button of one running event, which bears its name and sprite.
class UIEventWidget : public UICustomBadgeButton {
    COMPONENT(UIEventWidget, UICustomBadgeButton);

public:
    void SetEventData(const EventMasterData& master);
    void RefreshAlarm();

protected:
    void OnCreated() override;
    void Update() override;

private:
    void ShowRemainTime();

    Link<Picture> mIcon;
    Link<Label> mRemain;

    std::string mEventName;
    int64_t mEventId = 0;
    int64_t mEndTime = 0;
    int64_t mShownAt = 0;
};

} // namespace game
