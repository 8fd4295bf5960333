#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Listeners.h"
#include "simulator/tasks/Settings.h"

namespace engine {
class TextField;
}

namespace simulator {

class ChoiceList;

/// Adds a task to the driver's list, or changes one.
class PuzzleSimulatorSettingUI : public Component {
    COMPONENT(PuzzleSimulatorSettingUI, Component);

public:
    Listeners<> onClosed;

    /// The task's place in the list; none for a new one.
    void SetModifyTask(std::optional<size_t> task);

    void OnCreated() override;

private:
    void OnChangeStageStep();
    void OnChangeRepeatCountType();
    void ShowTask(const PuzzleSimulateProperty& task);
    /// False if the first stage is none.
    bool ReadInto(PuzzleSimulateProperty& task) const;
    void OnClickApply();
    void OnClickClose() { onClosed.Tell(); }

    Link<TextField> StartStageInputText;
    Link<TextField> EndStageInputText;
    Link<TextField> AssignmentStageInputInputText;
    Link<TextField> CustomStageRepeatCountInputText;
    Link<ChoiceList> StageRepeatMode;
    Link<ChoiceList> StageMode;
    Link<ChoiceList> StageRepeatCount;
    Link<ChoiceList> StageTurnMode;
    Link<ChoiceList> CharacterSkillTimingType;
    Link<ChoiceList> AIType;
    Link<SceneObject> mAddBtn;
    Link<SceneObject> mModifyBtn;
    std::optional<size_t> mModifyTask;
};

} // namespace simulator
