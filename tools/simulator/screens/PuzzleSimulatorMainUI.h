#pragma once

#include "engine/core/Files.h"
#include "engine/scene/Component.h"
#include "simulator/tasks/Settings.h"

namespace engine {
class Label;
class TextField;
} // namespace engine

namespace game {
class UIListView;
}

namespace simulator {

class ChoiceList;
class PuzzleSimulatorSettingUI;

/// The tool scene: the list of tasks and the settings of a run, and the way to the other screens.
/// Its values and choices are Korean, as the level designers know them.
class PuzzleSimulatorMainUI : public Component {
    COMPONENT(PuzzleSimulatorMainUI, Component);

public:
    /// With a task file, it begins to play those tasks at once.
    static void OpenScene(const Path& taskFile = {});

    void OnFirstFrame() override;

private:
    enum class Screen { Main, Settings, Statistics };

    void Show(Screen screen);
    void ShowConfig();
    void FillRow(int index, SceneObject& row);
    /// Shows a failure under the list, and clears it otherwise.
    bool Tell(const Result<>& result);

    void OnClickStart();
    void OnClickAddTask() { OpenSettings(std::nullopt); }
    void LoadTask();
    void OpenSettings(std::optional<size_t> task);
    void OnRemoveTask(size_t task);
    void OnFixCallBack();

    Link<SceneObject> MainUI;
    Link<SceneObject> statisticsUI;
    Link<PuzzleSimulatorSettingUI> SettingUI;
    Link<UIListView> mItemScroll;
    Link<TextField> LimitTurnInputText;
    Link<TextField> RegeonInputText;
    Link<TextField> LogSavePathInputText;
    Link<ChoiceList> mLogForamt;
    Link<Label> mFailure;
    Path mStartFile;
};

/// "10001번 스테이지(10001-10002) 반복(1000))": the stages, and the plays of each.
std::string GetTaskDesc(const PuzzleSimulateProperty& task);

} // namespace simulator
