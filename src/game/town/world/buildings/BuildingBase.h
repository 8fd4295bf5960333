#pragma once

#include "game/tables/RowRef.h"
#include "game/town/model/BuildingWrappingData.h"
#include "game/town/world/WorldObject.h"

namespace engine {
class Animator;
}

namespace game {

class BuildingField;

NAMED_ENUM(FieldState, Rock, Field, Building);
/// What a building can play. Each is a trigger and a state of its animations.
NAMED_ENUM(BuildingAniType, None, Idle, Sell, Upgrade, Spawn, Move);

/// Whatever stands on a field. The kinds that can do more are beside this file; a template says which one it is.
class BuildingBase : public WorldObject {
    COMPONENT(BuildingBase, WorldObject); // Fields: mBuildButtonPosition, mInfoOffset, mAnimator.

public:
    /// Null if its template is missing.
    static BuildingBase* CreateBuilding(const RowRef<BuildingTable>& building, SceneObject& parent, Zone& zone);
    static BuildingBase* CreateOpenField(BuildingSize size, SceneObject& parent, Zone& zone);
    static void DestroyBuilding(Ref<BuildingBase> building);

    virtual FieldState State() const { return FieldState::Building; }
    /// It stands there when the town is first shown. Each begins to move at a moment of its own.
    virtual void OnWorldLoadFirst() { PlayAnimationRandomSeek(BuildingAniType::Idle); }
    virtual void SetInfo(BuildingWrappingData& building);
    /// It is shown again, after a preview has hidden it.
    virtual void OnRestore() { Object().SetActive(true); }

    void Initialize(Zone& zone) override;
    void Clear() override;
    void SetPosition(Vec2 localPosition) override;

    /// Null once it was sold, or the save was replaced.
    BuildingWrappingData* Data() const { return mData.Get(); }
    BuildingSize Size() const;
    /// The row that its looks belong to. A building that is raised a level has another.
    int ShownType() const { return mShownType; }
    void LinkField(BuildingField& field);
    BuildingField* GetField() const;

    // Where windows put what belongs to it.
    Vec2 GetBuildButtonPosition() const;
    SceneObject* GetProduceGetButtonTarget() const { return mBuildButtonPosition.Get(); }
    Vec2 GetInfoOffset() const { return mInfoOffset; }

    void PlayAnimation(BuildingAniType type);
    /// At once, from any moment of that clip.
    void PlayAnimationRandomSeek(BuildingAniType type);

protected:
    Animator* GetAnimator() const;

private:
    Link<SceneObject> mBuildButtonPosition;
    Vec2 mInfoOffset{0, 209};
    Link<Animator> mAnimator;

    Link<BuildingField> mLinkedField;
    Ref<BuildingWrappingData> mData;
    int mShownType = 0;
};

} // namespace game
