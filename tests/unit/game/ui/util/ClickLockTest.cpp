#include "game/ui/util/ClickLock.h"

#include "game/ui/windows/UIWindowDialogCommon.h"
#include "support/LogLines.h"
#include "support/WindowTest.h"

namespace game {
namespace {

using namespace UIUtils;

class ClickLock : public WindowTest {
protected:
    static UIWindowDialogCommon& Open() { return *UIWindowDialogCommon::Open(DialogButtonOptionType::ButtonOne, "Hm"); }
};

TEST_F(ClickLock, TakesAllTapsIsNotCountedAndNamesItsHolder) {
    UIWindowDialogCommon& dialog = Open();
    Settle();
    LogLines log;
    SetClickLock(true, dialog);
    EXPECT_NE(log.Take().at(0).find("NamesItsHolder"), std::string::npos);
    SetClickLock(true, dialog);
    Tap(dialog, "confirm");
    EXPECT_FALSE(dialog.IsClose());
    SetClickLock(false, dialog);
    Tap(dialog, "confirm");
    EXPECT_TRUE(dialog.IsClose());
}

TEST_F(ClickLock, OpensWhenItsLastHolderGoes) {
    for (const auto takeAway :
         {&UIManager::RemovePoolDestroy, static_cast<void (UIManager::*)(UIBaseWindow&)>(&UIManager::InActiveWindow)}) {
        UIWindowDialogCommon& former = Open();
        UIWindowDialogCommon& holder = Open();
        SetClickLock(true, former);
        SetClickLock(true, holder);
        (Windows().*takeAway)(former);
        Tick();
        EXPECT_TRUE(GetClickLock());
        (Windows().*takeAway)(holder);
        Tick();
        EXPECT_FALSE(GetClickLock());
    }
}

TEST_F(ClickLock, OpensWhenItsHolderIsOpenedAnewInTheSameTick) {
    SetClickLock(true, Open());
    Windows().OpenModalWindow<UIWindowDialogCommon>(UIWindowDialogCommonData{});
    Tick();
    EXPECT_FALSE(GetClickLock());
}

} // namespace
} // namespace game
