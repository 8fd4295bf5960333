#pragma once

#include "game/assets/pools/EffectPool.h"
#include "game/frame/MonoSingleton.h"

#include <map>

namespace game {

/// Shows the rows of the effect table. Where a row or its template is missing, each answers null.
/// A null parent stands for the manager's own object, which is unscaled and outlasts the scenes.
class EffectManager : public MonoSingleton<EffectManager> {
    COMPONENT(EffectManager, Component);

public:
    /// After each load of the tables: loads the templates, so that none is read at a tap. Not those that only stages
    /// need.
    void Initialize();
    /// Those, a few in each frame. They hold atlases that only the board is drawn from, until `Clear`.
    static Routine LoadForStage();
    static Asset<Prefab> GetResource(int index);

    /// With the row's sound and lifetime. One from a pool stays under that pool, whatever `parent` is.
    SceneObject* GetPoolOrInstanceObject(int index, SceneObject* parent = nullptr);
    /// Silent, and for good; at the parent's origin. It leaves with a parent that goes back to a pool.
    SceneObject* CreateInstance(int index, SceneObject* parent);
    /// Plays the row's sound and starts its lifetime.
    static void SetOption(Ref<SceneObject> effect, int index);
    /// The scene of a row of the skill-directing table, at scale 1 in the world under any parent.
    SceneObject* CreateSkillEffectPrefab(int index, SceneObject* parent = nullptr);

    // An effect has one pool at most, which lasts until `Clear` or until its parent is destroyed.

    /// Makes the effect's pool, with as many copies as its row says.
    void AddPool(int index, SceneObject* parent = nullptr);
    void AddPool(SceneObject& parent, int count, int index);
    EffectPool* GetPool(int index) const;
    /// Destroys all pools, with the effects that they have out, and lets go of what is for stages.
    void Clear();

private:
    SceneObject& OrOwn(SceneObject* parent) const { return parent ? *parent : Object(); }

    std::map<int, Link<EffectPool>> mEffectPool;
    std::map<int, Asset<Prefab>> mTemplates;
    int mReleaseCount = 0; ///< Of the packages, when the templates were loaded.
};

} // namespace game
