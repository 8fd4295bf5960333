#include "app/stages/StageList.h"

#include "app/stages/Note.h"
#include "app/stages/RoundScreen.h"
#include "engine/core/Describe.h"
#include "engine/core/Log.h"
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

bool StageList::OnKeyEscapeExcute() {
    if (!CurrentRound()) return false;
    ShowList();
    return true;
}

void StageList::ShowList() {
    RememberStars();
    mScreen->Object().SetActive(false);
    mList->SetActive(true);
    mTitle->SetText(GameTableManager::GetText(TextId::Stages));
    mEventTitle->SetText(GameTableManager::GetText(TextId::FlowerEvent));
    SoundManager::PlaySound(kListMusic);

    const GameTableManager& tables = *GameTableManager::Instance();
    const int next = mStars.empty() ? tables.GetStartStage() : mStars.rbegin()->first + 1;
    mButtons->Object().DestroyChildren();
    const SceneObject* inSight = &mButtons->Object();
    for (int stage = tables.GetStartStage(); stage <= tables.GetNormalMaxStage(); ++stage) {
        const Button& button = AddButton(stage, stage == next);
        if (stage == mLastPlayed) inSight = &button.Object();
    }
    mButtons->Reposition();
    mView->ResetPosition();
    mView->GetPanel().ScrollTo(mView->Constrained(mView->PositionCentering(inSight->WorldPosition())));
}

Button& StageList::AddButton(int stage, bool isNext) {
    const bool isHard = GameTableManager::GetData<StageMapTable>(stage)->difficulty > 0;
    const char* look = isNext ? "stages/button_next" : isHard ? "stages/button_hard" : "stages/button";
    Button& button = *Instantiate<Button>(look, &mButtons->Object());
    button.GetLabel()->SetText(std::to_string(stage - kFirstNormalStage + 1));
    button.onClick.Add(*this, [this, stage] { Play(RoundPlan::ForStage(stage)); });

    int stars = mStars.contains(stage) ? mStars[stage] : 0;
    for (SceneObject& star : button.Object().FindChild("stars", Depth::Children)->Children())
        star.SetActive(stars-- > 0);
    return button;
}

void StageList::Play(Result<RoundPlan> plan) {
    RememberStars();
    mList->SetActive(false);
    mNote->Hide();
    if (plan && plan->stage) mLastPlayed = plan->stage->index;
    if (plan && mEventSwitch->IsOn()) plan->collectEvent = kFlowerEvent;
    const Result<> begun = plan ? mScreen->Play(std::move(*plan)) : plan.Why();
    if (begun) return;
    LogError("The stage can't be played: {}", begun.Reason());
    ShowList();
    mNote->Show(TextId::StageFailsToLoad);
}

void StageList::PlayNext() {
    RoundPlan next = RoundPlan::ForStage(CurrentRound()->CurrentStage()->index + 1);
    if (next.stage) Play(std::move(next));
    else ShowList();
}

void StageList::RememberStars() {
    const Round* round = CurrentRound();
    if (!round || round->GetState() != Round::State::Won || round->CurrentStage()->index < kFirstNormalStage) return;
    int& best = mStars[round->CurrentStage()->index];
    best = std::max(best, round->Stars());
}

} // namespace app
