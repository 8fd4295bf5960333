/*
 * Collects log lines on a panel, each a copy of the template mItem placed under the table, and
 * switches between the folded and the open view. AddLogText reaches the panel through gNewest and
 * drops the text when there is none.
 */
#include "game/ui/windows/WindowDebugLog.h"

#include "engine/core/Describe.h"
#include "engine/scene/Clone.h"
#include "engine/ui/Grid.h"
#include "engine/ui/ScrollView.h"
#include "game/ui/util/UIExtension.h"

namespace game {
namespace {

constexpr int kFolded = 0;
constexpr int kOpen = 1;

Ref<WindowDebugLog> gNewest;

} // namespace

DESCRIBE(WindowDebugLog) {
    FIELD(mScroll);
    FIELD(mTable);
    FIELD(mGroups);
    FIELD(mItem);
    OPERATION(OnOpen);
    OPERATION(OnClose);
}

void WindowDebugLog::OnCreated() {
    gNewest = this;
    OnOpen();
}

void WindowDebugLog::AddLogText(std::string_view text) {
    if (gNewest) gNewest->AddText(text);
}

void WindowDebugLog::AddText(std::string_view text) {
    if (!mTable || !mItem) return;
    SceneObject& line = Clone(*mItem, &mTable->Object(), [](SceneObject& copy) { copy.SetActive(true); });
    line.GetOrAdd<Label>().SetText(text);
    mTable->RepositionSoon();
}

void WindowDebugLog::OnOpen() {
    ShowGroup(kOpen);
}

void WindowDebugLog::OnClose() {
    ShowGroup(kFolded);
}

void WindowDebugLog::ShowGroup(int index) {
    ShowGroupArrayObject(mGroups, index);
    if (index != kOpen) return;
    // Only the latest opening needs its scroll, so one still waiting is dropped.
    StopAllRoutines();
    StartRoutine(ScrollToEnd());
}

Routine WindowDebugLog::ScrollToEnd() {
    co_await NextFrame();
    if (!mTable || !mScroll) co_return;
    // The order counts: the lines are placed, then the bounds are measured anew, and the jump to
    // the end relies on both.
    mTable->Reposition();
    mScroll->InvalidateBounds();
    mScroll->SetDragAmount({1, 1});
}

} // namespace game
