#pragma once

#include "game/town/model/PimWrappingData.h"
#include "game/town/world/WorldObject.h"

namespace engine {
class Animator;
class SpriteRenderer;
} // namespace engine

namespace game {

/// A resident's figure. Its template has an animation with the states "idle", "walk", "press", "heal" and "debuff",
/// and reads the number "Ailment" (`VeriRodDebuffStateType`) there.
class Pim : public WorldObject {
    // Fields: mAnimator, mPyjamas, mProduceButtonPosition, mHealEffectRootForBody, mWalkSpeed, mPickSound, mIsMoveable.
    COMPONENT(Pim, WorldObject);

public:
    /// Null if its template is missing.
    static Pim* Create(Zone& zone, PimWrappingData& record, SceneObject& parent);
    static void Destroy(Ref<Pim> pim);

    void Clear() override;
    void SetPosition(Vec2 localPosition) override;
    int64_t GetSortID() const override { return mId; }

    /// Null once the save was replaced.
    PimWrappingData* Data() const { return mData.Get(); }
    bool IsAiling() const { return mData && mData->IsAiling(); }
    bool IsMoveable() const { return mIsMoveable; }
    bool IsPlayingOneShotAni() const { return mIsPlayingOneShotAni; }
    /// Where buttons hang over it.
    SceneObject& GetProduceGetButtonTarget() const;

    /// "press" and "heal" end by themselves. Nothing happens if it plays that already.
    void PlayAnimation(std::string_view name);
    void Idle() { PlayAnimation(IsAiling() ? "debuff" : "idle"); }
    /// It waits while the resident is ailing or busy.
    Routine Walk(Vec2 target);
    /// The player has tapped it.
    void OnPick();

private:
    void Update() override;
    void Start(Zone& zone, PimWrappingData& record);
    Routine PlayingOneShotAniRoutine(float maxLength);
    Routine ShowCostumePopupDelayed();
    void ShowCostumePopup();
    void PlayHealEffect();

    Link<Animator> mAnimator;
    std::vector<Link<SpriteRenderer>> mPyjamas; ///< One for each mood that names it. They show the wearer's own face.
    Link<SceneObject> mProduceButtonPosition;
    Link<SceneObject> mHealEffectRootForBody;
    float mWalkSpeed = 10; ///< In the zone's units, each second.
    int mPickSound = 102;
    bool mIsMoveable = false; ///< Else it stands at its path's idle spot.

    int64_t mId = 0;
    Ref<PimWrappingData> mData;
    int mShownAilment = 0;
    std::string mPrevAniName;
    bool mIsPlayingOneShotAni = false;
    RoutineHandle mOneShotAniPlayRoutine;
};

} // namespace game
