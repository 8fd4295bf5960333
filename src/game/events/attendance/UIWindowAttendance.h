#pragma once

#include "engine/core/Routine.h"
#include "game/tables/RowRef.h"
#include "game/ui/windows/UIBasePopup.h"

namespace engine {
class Label;
class ToggleGroup;
} // namespace engine

namespace game {

struct AttendanceTable;
class UIAttendanceReward;

/// The calendar of daily gifts, a week on each tab. Opening it takes today's gift, if that still waits.
class UIWindowAttendance : public UIBasePopup {
    COMPONENT(UIWindowAttendance, UIBasePopup);

public:
    void OnCreated() override;
    void SetInfo(const IUIInfoData& data) override;
    void Close() override;

    /// For a calendar that nobody has asked for: it goes when the player has seen today's gift.
    void CloseAfterGift() { mClosesAfterGift = true; }

private:
    /// With the gifts of that week, counted from 0.
    void OnSelectWeekTab(int week);
    Routine ShowRewardDirecting(RowRef<AttendanceTable> gift);

    Link<ToggleGroup> mWeekTab;
    std::vector<Link<Label>> mWeekLabels; ///< Two for each tab.
    std::vector<Link<UIAttendanceReward>> mArrayReward;

    bool mClosesAfterGift = false;
    int mWeekTabIndex = -1; ///< The tab last looked at; -1 for today's week.
};

} // namespace game
