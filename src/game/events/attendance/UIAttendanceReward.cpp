/*
 * Draws one day's cell of the calendar. `ShowDay` sets the look and the label, and the tick is
 * handled apart from it, either set at once or stamped on with an animation.
 */
#include "game/events/attendance/UIAttendanceReward.h"

#include "engine/core/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Label.h"
#include "engine/ui/OneOf.h"
#include "engine/ui/Picture.h"
#include "game/tables/TextIds.h"
#include "game/tables/lookups/FilledText.h"

namespace game {

DESCRIBE(UIAttendanceReward) {
    FIELD(mLooks);
    FIELD(mLabelDay);
    FIELD(mCheck);
    FIELD(mCheckAni);
}

void UIAttendanceReward::ShowDay(int number, Day day) {
    // The enum's value is the place in `mLooks`, so both must keep the same order.
    ShowOnly(mLooks, static_cast<int>(day));
    // Full alpha is set as well, since the cell may have shown a past day before.
    mIcon->SetColor(kWhite.WithAlpha(day == Day::Past ? 0.45f : 1));
    mLabelDay->Object().SetActive(day != Day::Today); // That look says so itself.
    mLabelDay->SetText(FilledText(TextId::DayNumber, number));
}

void UIAttendanceReward::SetCheck(bool isCheck) {
    mCheck->SetActive(isCheck);
}

void UIAttendanceReward::ShowRewardDirecting() {
    mCheck->SetActive(true);
    mCheckAni->SetTrigger("directing");
}

} // namespace game
