/*
 * Runs one step of a skill's show from a table row. Prepare has to come first, since
 * CreateSkillPrefab reads the row that it stores. Play then starts ShowEffects, which wakes the
 * hidden copies in the order they were made and hands over to CloseLater. Deactivation destroys
 * whatever was created.
 */
#include "game/stage/skills/shows/UISkillEventBase.h"

#include "engine/core/Describe.h"
#include "game/assets/EffectManager.h"
#include "game/assets/SoundManager.h"
#include "game/puzzle/board/view/PuzzleCamera.h"
#include "game/tables/TableStore.h"

namespace game {
namespace {

SceneObject* CreateHidden(int index, SceneObject& parent) {
    SceneObject* effect = EffectManager::Instance()->CreateSkillEffectPrefab(index, &parent);
    if (effect) effect->SetActive(false);
    return effect;
}

} // namespace

DESCRIBE(UISkillEventBase) {}

void UISkillEventBase::Prepare(int index, int sound) {
    mTable = *TableStore::GetData<SkillDirectingTable>(index);
    mSound = sound;
    mBackgoundEffect = CreateHidden(mTable.backgroundIndex, Object());
    if (mBackgoundEffect) mBackgoundEffect->SetWorldPosition(PuzzleCamera::GetPosition());
}

SceneObject* UISkillEventBase::CreateSkillPrefab() {
    SceneObject* effect = CreateHidden(mTable.index, Object());
    if (effect) mEffects.emplace_back(effect);
    return effect;
}

RoutineHandle UISkillEventBase::Play() {
    // A background alone doesn't count as something to show: the window then closes at once.
    if (!mEffects.empty()) return StartRoutine(ShowEffects());
    Close();
    return {};
}

Routine UISkillEventBase::ShowEffects() {
    if (mSound > 0) SoundManager::PlaySound(mSound);
    if (mBackgoundEffect) mBackgoundEffect->SetActive(true);
    for (size_t i = 0; i < mEffects.size(); ++i) {
        // The pause falls only between effects: with an interval of 0.2 seconds, three copies
        // appear at 0, 0.2 and 0.4.
        if (i > 0 && mTable.intervalTime > 0) co_await Seconds(mTable.intervalTime);
        if (mEffects[i]) mEffects[i]->SetActive(true);
    }
    if (mTable.nextActionTime > 0) co_await Seconds(mTable.nextActionTime);
    // Runs as a routine of its own, so the one that Play returned ends here while the window stays
    // open for `closeTime` more.
    StartRoutine(CloseLater());
}

Routine UISkillEventBase::CloseLater() {
    if (mTable.closeTime > 0) co_await Seconds(mTable.closeTime);
    Close();
}

void UISkillEventBase::OnDeactivated() {
    UIBaseWindow::OnDeactivated();
    // The background joins the list so that one loop destroys everything. Both members are emptied
    // first, so a second deactivation finds nothing to destroy.
    mEffects.push_back(std::exchange(mBackgoundEffect, nullptr));
    for (const Ref<SceneObject> effect : std::exchange(mEffects, {})) {
        if (effect) effect->Destroy();
    }
}

} // namespace game
