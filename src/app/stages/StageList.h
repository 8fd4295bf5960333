#pragma once

#include "game/ui/windows/UIBaseWindow.h"
#include "simulator/Round.h"

namespace engine {
class Button;
class Grid;
class Label;
class ScrollView;
class Toggle;
} // namespace engine

namespace app {

using namespace simulator;

/// All stages as a scrolling sheet of buttons, and the way there and back.
class StageList final : public UIBaseWindow {
    COMPONENT(StageList, UIBaseWindow);

public:
    /// Under the UI root.
    static StageList& Open();

    /// A plan that can't be played is logged, and the list says so.
    void Play(Result<RoundPlan> plan);
    /// Null while the list is shown.
    Round* CurrentRound() const;

private:
    void OnCreated() override;
    void LateUpdate() override;
    bool OnKeyEscapeExcute() override;
    void ShowList();
    Button& AddButton(int stage, bool isNext);
    void PlayNext();

    Link<SceneObject> mList;
    Link<Label> mTitle;
    Link<ScrollView> mView;
    Link<Grid> mButtons;
    Link<Label> mEventTitle;
    Link<Toggle> mEventSwitch;
    Link<class RoundScreen> mScreen;
    Link<class Note> mNote;

    int mLastPlayed = 0; ///< The list opens with this stage in sight.
};

} // namespace app
