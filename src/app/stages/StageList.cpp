/*
 * Shows the stages as a sheet of buttons and trades places with the screen that plays a round.
 * ShowList rebuilds the buttons from the stage tables and the stored stars; a tap makes a plan and
 * hands it to Play, which hides the list and starts the round. Going back hides the round screen,
 * which ends its round, so whether CurrentRound is null tells the two states apart. LateUpdate
 * stores better stars, and the next ShowList reads them to pick looks and the next stage.
 */
#include "app/stages/StageList.h"

#include "app/stages/Note.h"
#include "app/stages/RoundScreen.h"
#include "engine/core/Describe.h"
#include "engine/core/Log.h"
#include "engine/device/Preferences.h"
#include "engine/scene/Prefab.h"
#include "engine/ui/Button.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/UIRoot.h"
#include "game/assets/SoundManager.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/StageRows.h"

namespace app {
namespace {

constexpr int kListMusic = 10;
constexpr int kFlowerEvent = 1;

// Until there is a save, the best stars of each stage are kept among the preferences.
std::string StarsKey(int stage) {
    return fmt::format("STAGE_LIST_STARS_{}", stage);
}

// A stage without a stored value counts as 0 stars, so ShowList can't tell it from one that was
// stored with 0.
int StarsOf(int stage) {
    const int* stars = Preferences::Get().Find<int>(StarsKey(stage));
    return stars ? *stars : 0;
}

} // namespace

DESCRIBE(StageList) {
    FIELD(mList);
    FIELD(mTitle);
    FIELD(mView);
    FIELD(mButtons);
    FIELD(mEventTitle);
    FIELD(mEventSwitch);
    FIELD(mScreen);
    FIELD(mNote);
    OPERATION(ShowList);
    OPERATION(PlayNext);
}

StageList& StageList::Open() {
    auto* list = Instantiate<StageList>("stages/list", &UIRoot::Get().Object());
    ASSERT(list);
    return *list;
}

Round* StageList::CurrentRound() const {
    return mScreen->CurrentRound();
}

void StageList::OnCreated() {
    UIBaseWindow::OnCreated();
    ShowList();
}

// During a round the key leads back to the list, which also ends that round. On the list it
// changes nothing and returns false.
bool StageList::OnKeyEscapeExcute() {
    if (!CurrentRound()) return false;
    ShowList();
    return true;
}

void StageList::ShowList() {
    mScreen->Object().SetActive(false);
    mList->SetActive(true);
    mTitle->SetText(GameTableManager::GetText(TextId::Stages));
    mEventTitle->SetText(GameTableManager::GetText(TextId::FlowerEvent));
    SoundManager::PlaySound(kListMusic);

    const GameTableManager& tables = *GameTableManager::Instance();
    // Walks down from one past the last stage to the first whose predecessor has stars. With
    // stages 1 to 50 and stars on 1, 2 and 7 it stops at 8, whatever the gap before 7. Without any
    // stars it stops at the start stage; with stars on the last one it stays past the end, and no
    // button gets the look of the next.
    int next = tables.GetNormalMaxStage() + 1;
    while (next > tables.GetStartStage() && StarsOf(next - 1) == 0) --next;
    mButtons->Object().DestroyChildren();
    // The grid itself is the target if no button matches, as when the last stage has stars and
    // none was played since this window was made.
    const SceneObject* inSight = &mButtons->Object();
    for (int stage = tables.GetStartStage(); stage <= tables.GetNormalMaxStage(); ++stage) {
        const Button& button = AddButton(stage, stage == next);
        if (stage == (mLastPlayed != 0 ? mLastPlayed : next)) inSight = &button.Object();
    }
    // The buttons must have their places before the world position of the one in sight is read
    // below.
    mButtons->Reposition();
    mView->ResetPosition();
    mView->GetPanel().ScrollTo(mView->Constrained(mView->PositionCentering(inSight->WorldPosition())));
}

Button& StageList::AddButton(int stage, bool isNext) {
    // Every stage in the loop of ShowList needs a row here, since the result is used unchecked. A
    // hard stage that is also the next one gets the look of the next.
    const bool isHard = GameTableManager::GetData<StageMapTable>(stage)->difficulty > 0;
    const char* look = isNext ? "stages/button_next" : isHard ? "stages/button_hard" : "stages/button";
    Button& button = *Instantiate<Button>(look, &mButtons->Object());
    button.GetLabel()->SetText(std::to_string(stage - kFirstNormalStage + 1));
    // The plan is made at the tap, not when the list is built, so it needs only the stage number,
    // which is captured by value.
    button.onClick.Add(*this, [this, stage] { Play(RoundPlan::ForStage(StageModeType::Normal, stage)); });

    int stars = StarsOf(stage);
    // Lights as many children as there are stars, from the first on: with 2 the tests are 2 > 0, 1
    // > 0 and 0 > 0, so the third stays dark.
    for (SceneObject& star : button.Object().FindChild("stars", Depth::Children)->Children())
        star.SetActive(stars-- > 0);
    return button;
}

void StageList::Play(Result<RoundPlan> plan) {
    mList->SetActive(false);
    mNote->Hide();
    // Kept before the round begins and before the plan is moved away. So a stage that then fails
    // to start is still the one in sight when the list comes back.
    if (plan && plan->stage) mLastPlayed = plan->stage->index;
    if (plan && mEventSwitch->IsOn()) plan->collectEvent = kFlowerEvent;
    // A plan that couldn't be made and a round that couldn't begin end in one result, so both take
    // the same way back to the list below.
    const Result<> begun = plan ? mScreen->Play(std::move(*plan)) : plan.Why();
    if (begun) return;
    LogError("The stage can't be played: {}", begun.Reason());
    ShowList();
    mNote->Show(TextId::StageFailsToLoad);
}

// Needs a current round that has a stage. If no stage has the following index, the list is shown
// instead.
void StageList::PlayNext() {
    RoundPlan next = RoundPlan::ForStage(StageModeType::Normal, CurrentRound()->CurrentStage()->index + 1);
    if (next.stage) Play(std::move(next));
    else ShowList();
}

void StageList::LateUpdate() {
    const Round* round = CurrentRound();
    if (!round || round->GetState() != Round::State::Won || round->CurrentStage()->index < kFirstNormalStage) return;
    const int stage = round->CurrentStage()->index;
    // This runs in every frame while the round is won, but the comparison lets a write through
    // only for a better result. Once stored, the same stars no longer pass, and a poorer win never
    // lowers them.
    if (round->Stars() > StarsOf(stage)) Preferences::Get().Set(StarsKey(stage), round->Stars());
}

} // namespace app
