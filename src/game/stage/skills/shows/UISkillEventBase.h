#pragma once

#include "engine/core/Math.h"
#include "game/tables/rows/SkillRows.h"
#include "game/ui/windows/UIBaseWindow.h"

namespace game {

/// One step of a skill's show, by a row of skill_directing.csv. The window itself draws nothing and takes no taps:
/// it holds copies of the row's template, shows them one by one, and closes when they have played.
class UISkillEventBase : public UIBaseWindow {
    COMPONENT(UISkillEventBase, UIBaseWindow);

public:
    /// Call it once the window is filled. What it answers ends when the skill may go on: after the row's
    /// `nextActionTime`, at once if there is nothing to show, and at the latest when the window is taken away.
    RoutineHandle Play();

    const std::vector<Ref<SceneObject>>& Effects() const { return mEffects; }

protected:
    /// Takes the row, and creates its background.
    void Prepare(int index, int sound = 0);
    /// One more copy, hidden until its turn. Null without a row or a template.
    SceneObject* CreateSkillPrefab();

private:
    void OnDeactivated() override;
    Routine ShowEffects();
    Routine CloseLater();

    SkillDirectingTable mTable;
    int mSound = 0;
    Ref<SceneObject> mBackgoundEffect;
    std::vector<Ref<SceneObject>> mEffects;
};

} // namespace game
