/*
 * Sorts incoming log lines into a queue for each kind and shows the queue that the drop-down
 * selects. The list holds no text of its own: it asks for a row by index, and Viewed supplies it.
 * Its item count therefore has to follow the queue, which OnLine sees to while the sheet is open
 * and ShowLines on opening or on another choice.
 */
#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "game/frame/UIEvent.h"
#include "game/ui/list/UIListView.h"
#include "simulator/screens/ChoiceList.h"

#include <deque>

namespace simulator {

using namespace game;

/// The last hundred lines of each kind. It listens also while its sheet is hidden, so a run's lines can be read after
/// it.
class PuzzleSimulatorLogUI : public Component {
    COMPONENT(PuzzleSimulatorLogUI, Component);

public:
    void OnCreated() override {
        using enum SimulatorDebugLogType;
        UIEvent::AddEvent<DebugLogEvent, &Self::OnLine>(*this);
        currentViewType->Fill<SimulatorDebugLogType>(
            {{"정상로그", Log}, {"경고", Warning}, {"에러", Error}, {"모든경고", ALL_Warning}, {"모든로그", ALL}});
        // Fill and Select both tell onChange. The listener is added after them, so the list isn't
        // built before OnUpdateItem is set.
        currentViewType->Select(ALL_Warning);
        currentViewType->onChange.Add(*this, [this] { ShowLines(); });
        mItemScroll->OnUpdateItem = [this](int index, SceneObject& row) {
            row.Get<Label>().SetText(Viewed().at(index));
        };
    }

private:
    static constexpr size_t LimitLogCount = 100;

    std::deque<std::string>& Viewed() { return dLogList[currentViewType->Value<SimulatorDebugLogType>()]; }

    void OnLine(const SimulatorLogEventData& line) {
        const auto add = [&](SimulatorDebugLogType type) {
            std::deque<std::string>& lines = dLogList[type];
            // The 101st line pushes out the first, so indexes stay below 100.
            if (lines.size() == LimitLogCount) lines.pop_front();
            lines.push_back(line.mValue);
        };
        add(line.eLogType);
        add(SimulatorDebugLogType::ALL);
        // A warning thus lands in three queues, a plain line in two.
        if (line.eLogType != SimulatorDebugLogType::Log) add(SimulatorDebugLogType::ALL_Warning);
        if (mSheet->IsActiveSelf()) mItemScroll->SetItemCount(static_cast<int>(Viewed().size()), Refill::Now);
    }

    void ShowLines() { mItemScroll->Init(static_cast<int>(Viewed().size())); }

    void ToggleSheet() {
        mSheet->SetActive(!mSheet->IsActiveSelf());
        if (mSheet->IsActiveSelf()) ShowLines();
    }

    Link<SceneObject> mSheet;
    Link<UIListView> mItemScroll;
    Link<ChoiceList> currentViewType;
    std::map<SimulatorDebugLogType, std::deque<std::string>> dLogList;
};

DESCRIBE(PuzzleSimulatorLogUI) {
    FIELD(mSheet);
    FIELD(mItemScroll);
    FIELD(currentViewType);
    OPERATION(ToggleSheet);
}

} // namespace simulator
