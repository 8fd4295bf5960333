#pragma once

#include "app/stages/Round.h"
#include "game/ui/windows/UIBaseWindow.h"

#include <map>

namespace engine {
class Grid;
class Label;
class Toggle;
} // namespace engine

namespace app {

/// All stages as a sheet of buttons, and the way there and back. It remembers stars until the game is closed.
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
    bool OnKeyEscapeExcute() override;
    void ShowList();
    void AddButton(int stage, bool isNext);
    void PlayNext();
    void RememberStars();

    Link<SceneObject> mList;
    Link<Label> mTitle;
    Link<Grid> mButtons;
    Link<Label> mEventTitle;
    Link<Toggle> mEventSwitch;
    Link<RoundScreen> mScreen;
    Link<class Note> mNote;

    std::map<int, int> mStars; ///< By stage.
};

} // namespace app
