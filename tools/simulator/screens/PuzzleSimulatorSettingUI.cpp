/*
 * Edits one simulation task, either a new one or one from the simulator's list. SetModifyTask
 * chooses it and ShowTask fills the inputs; OnClickApply reads them into a copy through ReadInto
 * and puts that into the list if the stages are usable. In between, the listeners on the step and
 * repeat choices show the inputs that fit. onClosed tells the opener that the list may have
 * changed.
 */
#include "simulator/screens/PuzzleSimulatorSettingUI.h"

#include "engine/core/Describe.h"
#include "engine/core/Text.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/TextField.h"
#include "game/frame/Collections.h"
#include "simulator/screens/ChoiceList.h"
#include "simulator/tasks/PuzzleSimulator.h"

namespace simulator {
namespace {

// Anything unreadable counts as 0, which ReadInto refuses as a first stage.
int NumberIn(const TextField& field) {
    return ParseNumber<int>(Trim(field.Text())).value_or(0);
}

// "7, 9,,7" gives 7 and 9: empty or unreadable items and repeats are left out. As -1 marks an
// unreadable item, a typed -1 is dropped too.
std::vector<int> NumbersIn(const TextField& field) {
    std::vector<int> numbers;
    for (const std::string_view item : Split(field.Text(), ',')) {
        if (const int number = ParseNumber<int>(Trim(item)).value_or(-1); number != -1)
            AddIfNotContains(numbers, number);
    }
    return numbers;
}

} // namespace

DESCRIBE(PuzzleSimulatorSettingUI) {
    FIELD(StartStageInputText);
    FIELD(EndStageInputText);
    FIELD(AssignmentStageInputInputText);
    FIELD(CustomStageRepeatCountInputText);
    FIELD(StageRepeatMode);
    FIELD(StageMode);
    FIELD(StageRepeatCount);
    FIELD(StageTurnMode);
    FIELD(CharacterSkillTimingType);
    FIELD(AIType);
    FIELD(mAddBtn);
    FIELD(mModifyBtn);
    OPERATION(OnClickApply);
    OPERATION(OnClickClose);
}

void PuzzleSimulatorSettingUI::OnCreated() {
    // These listeners come before the Fill calls on purpose: Fill selects the first entry and
    // tells onChange, which brings the visibility of the inputs into line from the start.
    StageRepeatMode->onChange.Add(*this, [this] { OnChangeStageStep(); });
    StageRepeatCount->onChange.Add(*this, [this] { OnChangeRepeatCountType(); });
    StageRepeatMode->Fill<StageStepType>({{"단일진행", StageStepType::Single},
                                          {"연속진행", StageStepType::Sequence},
                                          {"지정진행", StageStepType::Assignment}});
    StageMode->Fill<StageModeType>({{"노멀", StageModeType::Normal}, {"챌린지", StageModeType::Challenge}});
    StageRepeatCount->Fill<StageLoopType>({{"직접입력", StageLoopType::Custom},
                                           {"1,000번", StageLoopType::Thousand},
                                           {"2,500번", StageLoopType::TwoThousandFiveHundred},
                                           {"5,000번", StageLoopType::FiveThousand},
                                           {"10,000번", StageLoopType::TenThousand}});
    StageTurnMode->Fill<StageLimitTurnType>(
        {{"할당턴수", StageLimitTurnType::None}, {"스테이지턴수", StageLimitTurnType::Limit}});
    CharacterSkillTimingType->Fill<SkillTimingType>({{"즉시시전", SkillTimingType::Default},
                                                     {"랜덤시전", SkillTimingType::Random},
                                                     {"제한시전", SkillTimingType::Limited}});
    AIType->Fill<Bot>({{"Any group", Bot::AnyGroup},
                       {"Largest group", Bot::LargestGroup},
                       {"Goal-seeker", Bot::GoalSeeker},
                       {"Careless", Bot::Careless},
                       {"Goal-avoider", Bot::GoalAvoider}});
}

// Without a task the sheet starts from a blank one and offers the add button. The index is used
// again in OnClickApply, so the list mustn't shift while the sheet is open.
void PuzzleSimulatorSettingUI::SetModifyTask(std::optional<size_t> task) {
    mModifyTask = task;
    mAddBtn->SetActive(!task);
    mModifyBtn->SetActive(task.has_value());
    ShowTask(task ? PuzzleSimulator::Instance()->mPSimulateTasks.at(*task)
                  : PuzzleSimulateProperty{.mStageStepType = StageStepType::Single});
}

void PuzzleSimulatorSettingUI::ShowTask(const PuzzleSimulateProperty& task) {
    const std::vector<int>& range = task.mStageStepRange;
    StageRepeatMode->Select(task.mStageStepType);
    StageMode->Select(task.mStageModeType);
    StageRepeatCount->Select(task.mStageLoopType);
    StageTurnMode->Select(task.mStageLimitTurnType);
    AIType->Select(task.mBot);
    // A range of 5 and 8 fills the start with 5, the end with 8 and the list with "5,8", whatever
    // the step type, so switching the type finds numbers in place.
    StartStageInputText->SetText(range.empty() ? "" : std::to_string(range[0]));
    EndStageInputText->SetText(range.size() < 2 ? "" : std::to_string(range[1]));
    AssignmentStageInputInputText->SetText(fmt::to_string(fmt::join(range, ",")));
    // This must follow the Select on StageRepeatCount above, whose listener empties the custom
    // count.
    if (task.mStageLoopType == StageLoopType::Custom)
        CustomStageRepeatCountInputText->SetText(std::to_string(task.mStageLoopCount));
}

// Single shows the start, Sequence the start and the end, Assignment the list alone.
void PuzzleSimulatorSettingUI::OnChangeStageStep() {
    const auto step = StageRepeatMode->Value<StageStepType>();
    StartStageInputText->Object().SetActive(step != StageStepType::Assignment);
    EndStageInputText->Object().SetActive(step == StageStepType::Sequence);
    AssignmentStageInputInputText->Object().SetActive(step == StageStepType::Assignment);
}

// The custom count is emptied at every change, so it has to be typed again after a detour through
// a fixed number.
void PuzzleSimulatorSettingUI::OnChangeRepeatCountType() {
    CustomStageRepeatCountInputText->SetText("");
    CustomStageRepeatCountInputText->Object().SetActive(StageRepeatCount->Value<StageLoopType>() ==
                                                        StageLoopType::Custom);
}

// On false the task may already be partly overwritten, so callers should pass a copy and drop it.
bool PuzzleSimulatorSettingUI::ReadInto(PuzzleSimulateProperty& task) const {
    std::vector<int>& range = task.mStageStepRange;
    // Makes sure that entries 0 and 1 exist for the writes below, and never shortens a longer list
    // of stages.
    range.resize(std::max<size_t>(range.size(), 2));
    task.mStageStepType = StageRepeatMode->Value<StageStepType>();
    if (task.mStageStepType != StageStepType::Assignment) range[0] = NumberIn(*StartStageInputText);
    else if (std::vector<int> listed = NumbersIn(*AssignmentStageInputInputText); listed.size() >= 2)
        range = std::move(listed);
    if (task.mStageStepType == StageStepType::Sequence) range[1] = NumberIn(*EndStageInputText);
    if (range[0] < 1) return false;

    task.mStageModeType = StageMode->Value<StageModeType>();
    task.mStageLoopType = StageRepeatCount->Value<StageLoopType>();
    // For a fixed number of plays the former custom count stays in the task untouched.
    if (task.mStageLoopType == StageLoopType::Custom) task.mStageLoopCount = NumberIn(*CustomStageRepeatCountInputText);
    task.mStageLimitTurnType = StageTurnMode->Value<StageLimitTurnType>();
    task.mBot = AIType->Value<Bot>();
    return true;
}

void PuzzleSimulatorSettingUI::OnClickApply() {
    std::vector<PuzzleSimulateProperty>& tasks = PuzzleSimulator::Instance()->mPSimulateTasks;
    PuzzleSimulateProperty task = mModifyTask ? tasks.at(*mModifyTask) : PuzzleSimulateProperty();
    // The sheet stays open with its entries, and the list is unchanged.
    if (!ReadInto(task)) return;
    if (mModifyTask) tasks[*mModifyTask] = std::move(task);
    else tasks.push_back(std::move(task));
    // Told last, because the main screen's listener saves the list and hides this sheet.
    onClosed.Tell();
}

} // namespace simulator
