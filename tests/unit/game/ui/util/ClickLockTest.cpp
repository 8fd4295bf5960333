/*
 * Holds two touch locks at once and checks that a dialog ignores taps until both are gone.
 */
#include "game/ui/util/ClickLock.h"

#include "game/ui/windows/UIWindowDialogCommon.h"
#include "support/LogLines.h"
#include "support/WindowTest.h"

namespace game {
namespace {

class ClickLock : public WindowTest {};

TEST_F(ClickLock, TakesAllTapsUntilItsLastHolderGoesAndNamesThem) {
    UIWindowDialogCommon& dialog = *UIWindowDialogCommon::Open(DialogButtonOptionType::ButtonOne, "Hm");
    Settle();
    {
        LogLines log;
        const TouchLock lock;
        // The log line contains the end of this test's name, so a lock that is never released can
        // be traced to its holder.
        EXPECT_NE(log.Take().at(0).find("NamesThem"), std::string::npos);
        {
            // Its end must not free the taps, because the outer lock is still held.
            const TouchLock another;
        }
        Tap(dialog, "confirm");
        EXPECT_FALSE(dialog.IsClose());
    }
    Tap(dialog, "confirm");
    EXPECT_TRUE(dialog.IsClose());
}

} // namespace
} // namespace game
