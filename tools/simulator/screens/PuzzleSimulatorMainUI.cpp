/*
 * Runs the main screen of the simulator, where tasks are listed, loaded, changed and started. The
 * tasks and the configuration belong to the PuzzleSimulator singleton, so whatever changes the
 * tasks ends in Show(Screen::Main), which rebuilds the list from there. The input fields are
 * filled by ShowConfig and read back in OnClickStart. Results of the simulator's calls go through
 * Tell, which shows or clears the failure text.
 */
#include "simulator/screens/PuzzleSimulatorMainUI.h"

#include "engine/core/Describe.h"
#include "engine/core/Text.h"
#include "engine/scene/Prefab.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextField.h"
#include "engine/ui/UIRoot.h"
#include "game/ui/list/UIListView.h"
#include "simulator/screens/ChoiceList.h"
#include "simulator/screens/PuzzleSimulatorSettingUI.h"
#include "simulator/tasks/PuzzleSimulator.h"

namespace simulator {
namespace {

PuzzleSimulator& Driver() {
    return *PuzzleSimulator::Instance();
}

// " 30 " gives 30; an empty, unreadable, zero or negative entry gives 1.
int AtLeastOne(const TextField& field) {
    return std::max(ParseNumber<int>(Trim(field.Text())).value_or(0), 1);
}

/// One line of the list.
class PuzzleSimulatorTaskScrollItem : public Component {
    COMPONENT(PuzzleSimulatorTaskScrollItem, Component);

public:
    Link<Label> mTaskNumber;
    Link<Label> mTaskDesc;
    // FillRow must set both callbacks before a tap arrives, as calling an empty std::function
    // throws.
    std::function<void()> mModifyCallBack;
    std::function<void()> mRemoveCallBack;

private:
    void Modify() { mModifyCallBack(); }
    void Remove() { mRemoveCallBack(); }
};

DESCRIBE(PuzzleSimulatorTaskScrollItem) {
    FIELD(mTaskNumber);
    FIELD(mTaskDesc);
    OPERATION(Modify);
    OPERATION(Remove);
}

} // namespace

DESCRIBE(PuzzleSimulatorMainUI) {
    FIELD(MainUI);
    FIELD(statisticsUI);
    FIELD(SettingUI);
    FIELD(mItemScroll);
    FIELD(LimitTurnInputText);
    FIELD(RegeonInputText);
    FIELD(LogSavePathInputText);
    FIELD(mLogForamt);
    FIELD(mFailure);
    OPERATION(OnClickStart);
    OPERATION(OnClickAddTask);
    OPERATION(LoadTask);
}

// An assignment of stages 7, 9 and 12 with 1000 plays reads "7번 스테이지(1/3) 반복(1000))". A single
// stage shows just the first number, even if the range holds a second.
std::string GetTaskDesc(const PuzzleSimulateProperty& task) {
    const std::vector<int>& range = task.mStageStepRange;
    if (range.empty()) return "스테이지[0]";
    std::string text = fmt::format("{}번 스테이지", range[0]);
    if (task.mStageStepType == StageStepType::Assignment) text += fmt::format("(1/{})", range.size());
    if (task.mStageStepType == StageStepType::Sequence && range.size() >= 2)
        text += fmt::format("({}-{})", range[0], range[1]);
    return fmt::format("{} 반복({}))", text, task.PlaysPerStage());
}

void PuzzleSimulatorMainUI::OpenScene(const Path& taskFile) {
    auto* screens = Instantiate<PuzzleSimulatorMainUI>("simulator/simulator", &UIRoot::Get().Object());
    // OnFirstFrame reads the path later, to decide whether to start at once.
    if (screens) screens->mStartFile = taskFile;
}

void PuzzleSimulatorMainUI::OnFirstFrame() {
    Driver().TaskTerminatedListener.Add(*this, [this] { Show(Screen::Main); });
    SettingUI->onClosed.Add(*this, [this] { OnFixCallBack(); });
    mItemScroll->OnUpdateItem = [this](int index, SceneObject& row) { FillRow(index, row); };
    mItemScroll->Init(0);
    mLogForamt->Fill<LogForamtType>({{"종합기록", LogForamtType::Summery}, {"세부기록 ", LogForamtType::Raw}});

    // The order matters: the file is read before ShowConfig, so that the fields show its settings,
    // and the start comes last, because OnClickStart takes the configuration back out of those
    // fields.
    const bool startsAtOnce = !mStartFile.empty() && Tell(Driver().OnDeserialize(mStartFile));
    ShowConfig();
    Show(Screen::Main);
    if (startsAtOnce) OnClickStart();
}

// One screen is active at a time. The list is set up again on each return to the main one, since
// tasks may have come or gone.
void PuzzleSimulatorMainUI::Show(Screen screen) {
    MainUI->SetActive(screen == Screen::Main);
    SettingUI->Object().SetActive(screen == Screen::Settings);
    statisticsUI->SetActive(screen == Screen::Statistics);
    if (screen == Screen::Main) mItemScroll->Init(static_cast<int>(Driver().mPSimulateTasks.size()));
}

void PuzzleSimulatorMainUI::ShowConfig() {
    const PuzzleSimulatorConfig& config = Driver().CurrentConfig;
    mLogForamt->Select(config.mLogFormatType);
    // The default folder appears as plain text in the field, so the next start stores it in the
    // configuration like a typed path.
    LogSavePathInputText->SetText(config.mLogSavePath.empty() ? PuzzleSimulator::DefaultLogFolder().string()
                                                              : config.mLogSavePath);
    LimitTurnInputText->SetText(std::to_string(config.mDefaultLimitCount));
    RegeonInputText->SetText(std::to_string(config.mRegenLimitCount));
}

void PuzzleSimulatorMainUI::FillRow(int index, SceneObject& row) {
    auto& item = row.Get<PuzzleSimulatorTaskScrollItem>();
    item.mTaskNumber->SetText(std::to_string(index + 1));
    item.mTaskDesc->SetText(GetTaskDesc(Driver().mPSimulateTasks[index]));
    // The callbacks keep a position, not a task. When the first of three tasks goes, the second
    // moves from 1 to 0, so the rows have to be filled anew after each removal.
    item.mModifyCallBack = [this, index] { OpenSettings(index); };
    item.mRemoveCallBack = [this, index] { OnRemoveTask(index); };
}

// Hands the outcome back, so that a caller can make its next step depend on success.
bool PuzzleSimulatorMainUI::Tell(const Result<>& result) {
    mFailure->SetText(result ? "" : result.Reason());
    if (!result) LogError("{}", result.Reason());
    return static_cast<bool>(result);
}

void PuzzleSimulatorMainUI::OnClickStart() {
    if (Driver().mPSimulateTasks.empty()) return;
    Driver().CurrentConfig = {.mLogFormatType = mLogForamt->Value<LogForamtType>(),
                              .mLogSavePath = LogSavePathInputText->Text(),
                              .mDefaultLimitCount = AtLeastOne(*LimitTurnInputText),
                              .mRegenLimitCount = AtLeastOne(*RegeonInputText)};
    // If the start fails, the main screen stays, with the reason under the list.
    if (Tell(Driver().StartEvent())) Show(Screen::Statistics);
}

void PuzzleSimulatorMainUI::LoadTask() {
    // The former tasks are dropped before the file is read, even if reading then fails.
    Driver().mPSimulateTasks.clear();
    Tell(Driver().OnDeserialize());
    ShowConfig();
    Show(Screen::Main);
}

void PuzzleSimulatorMainUI::OpenSettings(std::optional<size_t> task) {
    Show(Screen::Settings);
    SettingUI->SetModifyTask(task);
}

void PuzzleSimulatorMainUI::OnRemoveTask(size_t task) {
    std::vector<PuzzleSimulateProperty>& tasks = Driver().mPSimulateTasks;
    tasks.erase(tasks.begin() + static_cast<std::ptrdiff_t>(task));
    Show(Screen::Main);
}

// By now OnClickApply has put its task into the list, so the save includes it. The main screen
// returns even if the save fails.
void PuzzleSimulatorMainUI::OnFixCallBack() {
    Tell(Driver().OnSerialize());
    Show(Screen::Main);
}

} // namespace simulator
