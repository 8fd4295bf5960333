/*
 * Shows a resident's figure and plays its animations. Create builds it from its template and Start
 * ties it to its record; from then on Update watches the ailment, and Walk moves the figure over
 * many frames. PlayAnimation remembers the last state and starts a timer for "press" and "heal",
 * after which Idle takes over. Walk and the delayed wardrobe popup both wait on
 * mIsPlayingOneShotAni, the flag that this timer sets and clears.
 */
#include "game/town/world/Pim.h"

#include "engine/core/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/render/SpriteRenderer.h"
#include "game/assets/SoundManager.h"
#include "game/packages/SceneObjectFactory.h"
#include "game/protocol/PlayerRecords.h"
#include "game/town/windows/UIVeriRodCostumePopup.h"
#include "game/town/world/World.h"
#include "game/town/world/WorldController.h"
#include "game/ui/util/ClickLock.h"
#include "game/ui/windows/UIManager.h"

namespace game {
namespace {

constexpr float kLongestPress = 1.2f;
constexpr float kLongestHeal = 1.5f;

} // namespace

DESCRIBE(Pim) {
    FIELD(mAnimator);
    FIELD(mPyjamas).Optional();
    FIELD(mProduceButtonPosition).Optional();
    FIELD(mHealEffectRootForBody).Optional();
    FIELD(mWalkSpeed);
    FIELD(mPickSound);
    FIELD(mIsMoveable);
}

Pim* Pim::Create(Zone& zone, PimWrappingData& record, SceneObject& parent) {
    const std::string path = "characters/" + record.GetPimPrefabName();
    SceneObject* object = SceneObjectFactory::CreateObject(path, Origin::Package, &parent);
    Pim* pim = object ? object->Find<Pim>() : nullptr;
    if (pim) pim->Start(zone, record);
    return pim;
}

void Pim::Start(Zone& zone, PimWrappingData& record) {
    mId = record.id();
    mData = record;
    // The name of each mood's object selects the picture to fetch for it.
    for (const Link<SpriteRenderer>& mood : mPyjamas) mood->SetSprite(record.PictureInPyjamas(mood->Object().Name()));
    Initialize(zone);
    // Comes before Idle, so that a resident who is already ailing starts with "debuff". A healthy
    // one matches the initial 0 of mShownAilment, so no "heal" is played for it.
    Update();
    Idle();
}

void Pim::Update() {
    const int ailment = mData ? mData->data().s : 0;
    // Stores the new number and compares the old one, so just a change goes further. From 0 to 3
    // plays "debuff" and from 3 to 0 plays "heal"; from 3 to 4 only the animator's number changes,
    // since "debuff" is playing already.
    if (std::exchange(mShownAilment, ailment) == ailment) return;
    mAnimator->SetInteger("Ailment", ailment);
    PlayAnimation(ailment ? "debuff" : "heal");
}

void Pim::Destroy(Ref<Pim> pim) {
    if (!pim) return;
    pim->Clear();
    pim->Object().Destroy();
}

void Pim::Clear() {
    mData = nullptr;
    WorldObject::Clear();
}

void Pim::SetPosition(Vec2 localPosition) {
    WorldObject::SetPosition(localPosition);
    if (mData) mData->position = localPosition;
    // How far back it stands decides the drawing order, so the zone has to hear of each move.
    if (GetZone()) GetZone()->UpdateSortingOrder(*this);
}

SceneObject& Pim::GetProduceGetButtonTarget() const {
    return mProduceButtonPosition ? *mProduceButtonPosition : Object();
}

void Pim::PlayAnimation(std::string_view name) {
    if (name == mPrevAniName) return;
    // A tap can't cut short "heal" or "debuff": a press is accepted only from walking or standing.
    if (name == "press" && mPrevAniName != "walk" && mPrevAniName != "idle") return;
    mPrevAniName = name;
    // A timer left running would call Idle in the middle of the new animation.
    mOneShotAniPlayRoutine.Stop();
    mIsPlayingOneShotAni = false;
    mAnimator->Play(name);
    if (name == "press") mOneShotAniPlayRoutine = StartRoutine(PlayingOneShotAniRoutine(kLongestPress));
    if (name == "heal") {
        mOneShotAniPlayRoutine = StartRoutine(PlayingOneShotAniRoutine(kLongestHeal));
        PlayHealEffect();
    }
}

Routine Pim::PlayingOneShotAniRoutine(float maxLength) {
    mIsPlayingOneShotAni = true;
    const AnimationState* clip = mAnimator->CurrentState();
    // With a limit of 1.2, a clip of 0.8 seconds is waited out and one of 2 seconds is cut at 1.2.
    // Without a clip the limit itself counts.
    co_await Seconds(clip ? std::min(maxLength, clip->length) : maxLength);
    mIsPlayingOneShotAni = false;
    Idle();
}

void Pim::PlayHealEffect() {
    World* world = WorldController::GetCurrentWorld();
    if (!world) return;
    if (mHealEffectRootForBody) world->PlayPimEffect(World::PIM_HEAL_FX_BODY, *this, *mHealEffectRootForBody);
    else world->PlayPimEffect(World::PIM_HEAL_FX_GROUND, *this, Object());
}

Routine Pim::Walk(Vec2 target) {
    // Also keeps the division below from dividing by zero.
    if (mWalkSpeed <= 0) co_return;
    const Vec2 start = Object().Position();
    SetDirection(target.x >= start.x ? Direction::Right : Direction::Left);
    const float duration = Distance(start, target) / mWalkSpeed;
    for (float elapsed = 0; elapsed < duration; co_await NextFrame()) {
        // Elapsed time stands still meanwhile, so the walk resumes where it paused. The loop's own
        // step still waits for the next frame.
        if (IsAiling() || mIsPlayingOneShotAni) continue;
        PlayAnimation("walk");
        elapsed += Clock::Get().Delta(Time::Game);
        SetPosition(Lerp(start, target, Clamp01(elapsed / duration)));
    }
    SetPosition(target);
    Idle();
}

void Pim::OnPick() {
    if (mPickSound >= 0) SoundManager::PlaySound(mPickSound);
    if (IsAiling()) ShowCostumePopup();
    else StartRoutine(ShowCostumePopupDelayed());
}

Routine Pim::ShowCostumePopupDelayed() {
    PlayAnimation("press");
    {
        // The braces end the lock before the popup opens, so it lasts only as long as the one-shot
        // animation.
        const TouchLock lock;
        co_await While([this] { return mIsPlayingOneShotAni; });
    }
    ShowCostumePopup();
}

void Pim::ShowCostumePopup() {
    WorldController* controller = WorldController::Instance();
    if (!controller || !controller->IsInputEnabled()) return;
    auto* wardrobe = UIManager::Instance()->OpenModalWindow<UIVeriRodCostumePopup>({.pimId = mId});
    // A window that has closed already may never call back, and input would stay off. So it is
    // switched off only for one that is open.
    if (!wardrobe || wardrobe->IsClose()) return;
    controller->SetEnableInput(false);
    wardrobe->SetCloseCallBack([controller = Ref(*controller)] {
        if (controller) controller->SetEnableInput(true);
    });
}

} // namespace game
