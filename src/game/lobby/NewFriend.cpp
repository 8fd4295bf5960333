/*
 * Plays a three-step lesson over the town: two large figures grow out of the small residents while
 * the camera zooms in, a wish and a button appear, and the tap changes the friend's costume and
 * sets off a celebration. PreRunNextStepAction starts one routine for each step. Meet and
 * Celebrate move on by themselves when they end, while Ask leaves that to OnDress. The flags
 * mIsShowing and mIsNear record what has been changed in the town, so that OnDeactivated can undo
 * it from whichever step the lesson ends in.
 */
#include "engine/core/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "game/assets/SoundManager.h"
#include "game/frame/Motion.h"
#include "game/lobby/LobbyAway.h"
#include "game/protocol/PlayerRecords.h"
#include "game/save/CachingManager.h"
#include "game/save/Settings.h"
#include "game/scenes/Messages.h"
#include "game/tables/TableStore.h"
#include "game/tables/lookups/FilledText.h"
#include "game/tables/rows/ItemRows.h"
#include "game/tables/rows/StageRows.h"
#include "game/tables/rows/StoryRows.h"
#include "game/tables/rows/TownRows.h"
#include "game/town/commands/PimCostumeChange.h"
#include "game/town/model/WorldManager.h"
#include "game/town/world/BuildingField.h"
#include "game/town/world/Pim.h"
#include "game/town/world/World.h"
#include "game/town/world/WorldController.h"
#include "game/tutorial/TutorialManager.h"
#include "game/tutorial/TutorialStepBase.h"
#include "game/ui/windows/UIManager.h"

namespace game {
namespace {

constexpr int kPopSound = 10105;
constexpr int kHopSound = 27551;
constexpr int kVoice = 24003;
constexpr int kDressedSound = 25007;

// The camera and the figures share these times, so that both arrive together and leave together.
constexpr float kComeSeconds = 0.8f;
constexpr float kGoSeconds = 0.4f;

} // namespace

/// The first visit to a friend who has moved in and still wears Pip's pyjamas. One tap puts on the friend's own look,
/// and half a second later the player can go on to the next stage.
class NewFriend final : public TutorialStepBase {
    COMPONENT(NewFriend, TutorialStepBase);

private:
    void PreRunNextStepAction(int position) override;
    void Update() override;
    void OnDeactivated() override;

    bool FindFriend();
    Routine Meet();
    Routine Ask();
    void OnDress();
    Routine Celebrate();

    /// From where the town has the two (0) to the front of the screen (1).
    void BringNear(float share);
    static void Bring(SceneObject& figure, int kind, float share);
    void GoBack();

    Link<SceneObject> mMeeting;
    Link<SceneObject> mFootprints;
    Link<SceneObject> mNeighbour;
    Link<SceneObject> mFriend;
    Link<Picture> mPyjamas;
    Link<Picture> mOwnLook;
    Link<SceneObject> mTag;
    Link<Label> mName;
    Link<SceneObject> mCount;
    Link<SceneObject> mPurse;
    Link<Picture> mFace;
    Link<Label> mNumber;
    Link<SceneObject> mOneMore;
    Link<SceneObject> mWish;
    Link<Picture> mWishedLook;
    Link<Button> mDress;
    Link<Picture> mButtonLook;
    Link<SceneObject> mHand;

    int mKind = 0; ///< The friend's, which is also the number of the look.
    // Held from Meet until Celebrate or OnDeactivated lets go of it.
    std::optional<LobbyAway> mLobbyAway;
    bool mIsShowing = false; ///< The two stand large before the town, which doesn't show its residents.
    bool mIsNear = false;    ///< The camera is.
    bool mMayStart = false;  ///< The start button is there again.
    // The routine of the current step, kept so that OnDeactivated can stop it halfway.
    RoutineHandle mShow;
};

DESCRIBE(NewFriend) {
    FIELD(mMeeting);
    FIELD(mFootprints);
    FIELD(mNeighbour);
    FIELD(mFriend);
    FIELD(mPyjamas);
    FIELD(mOwnLook);
    FIELD(mTag);
    FIELD(mName);
    FIELD(mCount);
    FIELD(mPurse);
    FIELD(mFace);
    FIELD(mNumber);
    FIELD(mOneMore);
    FIELD(mWish);
    FIELD(mWishedLook);
    FIELD(mDress);
    FIELD(mButtonLook);
    FIELD(mHand);
    OPERATION(OnDress);
}

void NewFriend::PreRunNextStepAction(int position) {
    // This comes before Meet, so a lesson that can't be played closes without having touched the
    // town.
    if (position == 0 && !FindFriend()) return Close();
    if (position == 0) mShow = StartRoutine(Meet());
    if (position == 1) mShow = StartRoutine(Ask());
    if (position == 2) mShow = StartRoutine(Celebrate());
}

// The lesson's condition value is looked up as a normal stage, and that row names the friend. The
// same number then finds the resident, the item whose name is shown, and the look that OnDress
// sends. It fails if the friend isn't among the residents or the town takes no input just now.
bool NewFriend::FindFriend() {
    mKind = TableStore::GetData<NormalStageTable>(Lesson().conditionValue)->verirodId;
    const PimWrappingData* resident = WorldManager::Instance()->GetPimWithOwnLook(mKind);
    const WorldController* town = WorldController::Instance();
    if (!resident || !town || !town->IsInputEnabled()) return false;

    // The sprite names are built from the resident's name: for "abc" they are "story_abc_pyjamas",
    // "story_abc" and "avatar_abc".
    const std::string look = "story_" + resident->Name();
    const std::string_view name = TextTables::GetText(TableStore::GetData<ItemTable>(mKind)->name);
    mPyjamas->SetSprite(look + "_pyjamas");
    for (const Link<Picture>& picture : {mOwnLook, mWishedLook, mButtonLook}) picture->SetSprite(look);
    mFace->SetSprite("avatar_" + resident->Name());
    mName->SetText(name);
    mDress->GetLabel()->SetText(FilledText(TextId::DressFriend, name));
    return true;
}

Routine NewFriend::Meet() {
    constexpr Vec2 kTowerPlace{0, 0.31f};
    constexpr float kScale = 1.38f;
    constexpr float kSecondsToBrighten = 0.45f;
    mMeeting->SetActive(false);
    mCount->SetActive(false);
    mMayStart = false;
    co_await Seconds(kSecondsToBrighten, Time::Real); // The lobby has just opened, and is still dark.
    // The town may have gone during the wait, and the lines below use it without asking again.
    if (!WorldController::GetCurrentWorld()) co_return;

    // Celebrate leaves the pyjamas hidden and the own look shown, so another run on the same
    // objects needs both set back.
    mPyjamas->Object().SetActive(true);
    for (const Link<SceneObject>& later : {mFootprints, mTag}) later->SetActive(false);
    mOwnLook->Object().SetActive(false);
    mMeeting->SetActive(true);
    // Both flags are set before the town is changed. If the lesson ends during the tween,
    // OnDeactivated still knows that there is something to undo.
    mIsShowing = true;
    mIsNear = true;

    WorldController& town = *WorldController::Instance();
    const auto towers = WorldManager::Instance()->GetBuildingList(BuildingFunctionType::Hall);
    // Without a hall, or without a field under it, the camera goes to the middle of things as
    // given by the world's own object.
    const BuildingField* field = towers.empty() ? nullptr : town.GetCurrentWorld()->GetField(towers.front()->fieldId());
    const SceneObject& goal = field ? field->Object() : town.GetCurrentWorld()->Object();
    // The zoom never gets smaller here: a town at 1.0 goes to 1.38, and one that is already at 1.6
    // stays there.
    town.ZoomIn(goal, kTowerPlace, std::max(kScale, town.GetZoomScale()), {},
                {.seconds = kComeSeconds, .locksTouches = false});

    // Otherwise each of the two would be seen twice, small and large. Bring still reads the places
    // of the hidden small ones.
    town.GetCurrentWorld()->SetPimVisiable(false);
    mLobbyAway.emplace();
    // Puts the figures on their small counterparts before the first step of the tween, so that
    // they aren't seen at full size for a moment.
    BringNear(0);
    co_await TweenValue(*this, 0.0f, 1.0f, kComeSeconds, [this](float share) {
        BringNear(share);
    }).With(Ease::SineInOut);
    RunNextStep();
}

void NewFriend::BringNear(float share) {
    Bring(*mFriend, mKind, share);
    Bring(*mNeighbour, Settings().baseVerirodIndex, share);
}

// Sets one figure on its way between the small resident (0) and its own place in the meeting (1).
// The sine gives three hops that begin and end on the ground. At a share of 0.5 it is at its peak,
// so the figure is halfway home and 9 units up.
void NewFriend::Bring(SceneObject& figure, int kind, float share) {
    constexpr int kHops = 3;
    constexpr float kHopHeight = 9;
    const World* town = WorldController::GetCurrentWorld();
    const PimWrappingData* resident = WorldManager::Instance()->GetPimWithOwnLook(kind);
    const Pim* small = town && resident ? town->GetPim(resident->id()) : nullptr;
    // A resident who isn't in the town has no place to start from, so the large figure is hidden
    // too.
    figure.SetActive(small != nullptr);
    if (!small) return;
    const SceneObject& place = *figure.Parent();
    // Worked out again at each step of the tween, in the parent's coordinates, so the path stays
    // joined to the small figure if that moves meanwhile.
    const Vec2 home = place.ToWorld().Inverse().Point(small->Object().WorldPosition());
    const float hop = std::abs(std::sin(share * kHops * std::numbers::pi_v<float>)) * kHopHeight;
    // The parent's scale is applied on top of the figure's own, so it is divided out: an art scale
    // of 0.6 under a parent at 2 gives 0.3.
    const float smallScale = WorldController::Instance()->GetArtScale() / place.Scale().x;
    figure.SetPosition(home * (1 - share) + Vec2{0, hop});
    figure.SetScale(Vec2{1, 1} * std::lerp(smallScale, 1.0f, share));
}

Routine NewFriend::Ask() {
    constexpr float kPause = 0.2f;
    const auto open = [](SceneObject& object) {
        object.SetActive(true);
        object.SetScale(Vec2{1, 1} * motion::kWindowOpenScale);
        TweenScale(object, {1, 1}, motion::kWindowOpen.seconds).With(motion::kWindowOpen.curve).Exclusive();
    };
    SoundManager::PlaySound(kVoice);
    mFootprints->SetActive(true);
    open(*mTag);
    open(*mWish);
    // The button waits until the wish has been on the screen for a moment, and the hand until the
    // button is there to point at.
    mDress->Object().SetActive(false);
    mHand->SetActive(false);
    co_await Seconds(kPause);
    co_await motion::Appear(mDress->Object(), 0, 1);
    // No costume has been used yet, so this is the first friend to be dressed, and only then does
    // the hand show where to tap.
    const bool isFirstFriend = WorldManager::Instance()->GetUseCostumeIndex().empty();
    mHand->SetActive(isFirstFriend);
}

void NewFriend::OnDress() {
    const PimWrappingData* resident = WorldManager::Instance()->GetPimWithOwnLook(mKind);
    // The checks run from left to right, so nothing is sent for a closing window or a missing
    // friend. If the change is refused, the lesson closes without being saved as done.
    if (IsClose() || !resident || !Send(PimCostumeChangeMsg{resident->id(), mKind})) return Close();
    TutorialManager::SaveTutorialEnd({{Lesson().index}}); // Now, in case that the game is closed during the party.
    CachingManager::Instance()->WriteDirtyCaching();
    RunNextStep();
}

Routine NewFriend::Celebrate() {
    constexpr float kJumpHeight = 34;
    constexpr float kHopHeight = 16;
    constexpr float kJumpSeconds = 0.38f;
    constexpr float kLookSeconds = 0.3f;
    SoundManager::PlaySound(kPopSound);
    co_await motion::Pop(mPyjamas->Object());
    mPyjamas->Object().SetActive(false);
    // Done while the picture is hidden, so that the scale left by the pop isn't there when it is
    // shown again.
    mPyjamas->Object().SetScale({1, 1});

    SoundManager::PlaySound(kDressedSound);
    mOwnLook->Object().SetActive(true);
    mOwnLook->Object().SetScale(motion::kPressedScale);
    motion::Release(mOwnLook->Object());
    TweenJump(*mFriend, {}, kJumpHeight, kJumpSeconds);
    TweenJump(*mNeighbour, {}, kHopHeight, kJumpSeconds);
    const auto residents = static_cast<int>(WorldManager::Instance()->GetMyPimList().size());
    // The friend is in the list already, so the count starts one lower and catches up when the
    // jump ends: with 5 residents it shows 4, then 5.
    mNumber->SetText(std::to_string(residents - 1));
    mOneMore->SetActive(false);
    mCount->SetActive(true);
    motion::Appear(*mPurse, 0, 1);
    co_await Seconds(kJumpSeconds);

    SoundManager::PlaySound(kHopSound);
    mNumber->SetText(std::to_string(residents));
    mOneMore->SetActive(true);
    motion::Swell(*mPurse);
    // From here on Update closes the lesson as soon as another window is on top, even if the rest
    // of this routine hasn't run.
    mMayStart = true;
    mLobbyAway->FadeStartIn();
    co_await Seconds(kLookSeconds);

    for (const Link<SceneObject>& done : {mFootprints, mTag, mCount}) done->SetActive(false);
    // Starts the zoom out without waiting for it, so that it runs beside the tween that shrinks
    // the figures.
    GoBack();
    mLobbyAway.reset();
    co_await TweenValue(*this, 1.0f, 0.0f, kGoSeconds, [this](float share) { BringNear(share); }).With(Ease::SineInOut);
    RunNextStep();
}

void NewFriend::GoBack() {
    // The exchange lets the camera go back only once, though both Celebrate and OnDeactivated call
    // this.
    WorldController* town = WorldController::Instance();
    if (std::exchange(mIsNear, false) && town) town->ZoomOut({}, {.seconds = kGoSeconds, .locksTouches = false});
}

void NewFriend::Update() {
    TutorialStepBase::Update();
    // The player goes on to the next stage.
    if (mMayStart && !IsClose() && UIManager::Instance()->GetTopUI() != this) Close();
}

/// However it ends, the town and the lobby are as before, and the small figure wears what the friend does.
void NewFriend::OnDeactivated() {
    // The routine and the tweens stop first, or they would go on moving the figures and the steps
    // during the clean-up.
    mShow.Stop();
    KillTweens(*this);
    World* town = WorldController::GetCurrentWorld();
    // Skipped if Meet never got as far as showing the two, since the town is then unchanged.
    if (std::exchange(mIsShowing, false) && town && WorldManager::Instance()) {
        const PimWrappingData* resident = WorldManager::Instance()->GetPimWithOwnLook(mKind);
        Pim* small = resident ? town->GetPim(resident->id()) : nullptr;
        // This comes before the residents are visible again, so the player doesn't see the change
        // happen.
        if (small && resident->data().c != 0) small->GetZone()->ChagnePim(small);
        town->SetPimVisiable(true);
        GoBack();
    }
    mLobbyAway.reset();
    TutorialStepBase::OnDeactivated();
}

} // namespace game
