#include "game/tutorial/TutorialManager.h"

#include "engine/core/Log.h"
#include "game/analytics/LogManager.h"
#include "game/packages/KeptAtlases.h"
#include "game/protocol/PlayerRecords.h"
#include "game/save/CachingManager.h"
#include "game/save/SaveFiles.h"
#include "game/save/Settings.h"
#include "game/scenes/GameScene.h"
#include "game/scenes/GameSceneManager.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/ConfigurationRows.h"
#include "game/tables/rows/StageRows.h"
#include "game/tables/rows/StoryRows.h"
#include "game/tutorial/TutorialStepBase.h"
#include "game/tutorial/story/UIWindowStoryLobby.h"
#include "game/ui/windows/UIManager.h"

namespace game {
namespace {

constexpr int kFirstLesson = 600100;
/// The guide to linking an account has two halves, and the first includes the second.
constexpr int kAccountLinkGuide = 500005;
constexpr int kAccountLinkGuideSequel = 500006;

bool IsDue(const RowRef<TutorialTable>& lesson) {
    return lesson && lesson->index != 0 && !TutorialManager::IsCompleteStep(lesson->index);
}

/// The lesson after a first clear of this stage. Without one, it is the time for any that the player has missed because
/// an update has moved it to an earlier stage.
RowRef<TutorialTable> DueAtEndOf(int stage) {
    const RowRef<TutorialTable> lesson = GameTableManager::Instance()->GetStageEndTutorial(stage);
    if (IsDue(lesson)) return lesson;
    for (const RowRef<TutorialTable>& each : TableStore::Rows<TutorialTable>()) {
        const bool isAtEnd = TutorialCondition{each->condition} == TutorialCondition::STAGE_END;
        if (isAtEnd && each->conditionValue < stage && IsDue(each)) return each;
    }
    return nullptr;
}

/// The scene after the last first clear, for a player who closed the game before its end. What leads into it and on
/// from it belongs to the stage's result, and is left out.
RowRef<TutorialTable> MissedScene() {
    const int best = CachingManager::Instance()->GetBestClearStageNormal();
    const RowRef<TutorialTable> lesson = GameTableManager::Instance()->GetStageEndTutorial(best);
    if (!IsDue(lesson)) return nullptr;
    TutorialTable scene = *lesson;
    scene.className = "TutorialInGame";
    std::erase_if(scene.step, [](int id) {
        const auto step = TableStore::GetNullableData<TutorialStepTable>(id);
        return !step || TutorialStepType{step->type} != TutorialStepType::StroyLobby;
    });
    return scene.step.empty() ? nullptr : MakeRow<TutorialTable>(std::move(scene));
}

/// The visit to the friend who has come last, who still wears Pip's pyjamas. Those who came before have none any more:
/// a player who never saw them isn't held up several times in a row.
RowRef<TutorialTable> VisitToNewFriend() {
    CachingManager& save = *CachingManager::Instance();
    const RowRef<TutorialTable> visit =
        GameTableManager::Instance()->GetNewFriendTutorial(save.GetBestClearStageNormal());
    const auto stage = TableStore::GetNullableData<NormalStageTable>(IsDue(visit) ? visit->conditionValue : 0);
    if (!stage) return nullptr;
    // The friend's own look has the same number. Pip has none: the pyjamas are his.
    const bool canDress = save.GetItemCount(stage->verirodId) > 0 || stage->verirodId == Settings().baseVerirodIndex;
    if (!canDress) return nullptr;
    const auto waits = [&stage](const auto& entry) {
        return entry.second.type == stage->verirodId && entry.second.c == 0;
    };
    return std::ranges::any_of(save.GameCache().worldCache.pims, waits) ? visit : nullptr;
}

/// A stage of the challenge may have the index of a page that only the list of help shows.
bool HasLessons(const StageTableBase* stage) {
    return stage && TableStore::ContainsKey<NormalStageTable>(stage->index);
}

Routine Prepare(RowList<TutorialTable> lessons) {
    std::erase_if(lessons, std::not_fn(IsDue));
    if (lessons.empty()) co_return;
    co_await KeptAtlases::Instance()->KeepToo("tutorial");
    std::vector<const TypeInfo*> windows{&UIWindowStoryLobby::StaticType()};
    for (const RowRef<TutorialTable>& lesson : lessons) windows.push_back(FindType(lesson->className));
    co_await GameScene::PreloadWindows(std::move(windows));
}

} // namespace

void TutorialManager::Initialize() {
    mStepBase = nullptr;
    mPlayingTutorialIndex = 0;
    mHadStageEndTutorial = false;
}

bool TutorialManager::IsCompleteStep(int id) {
    return CachingManager::Instance()->IsCompleteStep(id);
}

void TutorialManager::SaveTutorialEnd(std::span<const int> ids) {
    CachingManager::Instance()->AddTutorialCache(ids);
}

// A change of scene takes the window away without a word.
bool TutorialManager::IsTutorialPlay() const {
    return mStepBase && !mStepBase->IsClose();
}

void TutorialManager::RunStep(int id) {
    Run(TableStore::GetNullableData<TutorialTable>(id));
}

void TutorialManager::Run(const RowRef<TutorialTable>& lesson) {
    if (IsTutorialPlay() || !IsDue(lesson)) return RunEndCallback();

    mStepBase = CreateStepClass(lesson->className);
    if (!mStepBase) return RunEndCallback();
    mPlayingTutorialIndex = lesson->index;
    mStepBase->Play(lesson, [this](int ended) { EndStep(ended); });
    if (lesson->index == kFirstLesson) LogManager::SendOnce("A60_T_Start");
}

TutorialStepBase* TutorialManager::CreateStepClass(std::string_view className) {
    const TypeInfo* type = FindType(className);
    const bool isStep = type && type->DerivesFrom(TutorialStepBase::StaticType());
    UIBaseWindow* window = isStep ? UIManager::Instance()->OpenModalWindow(*type) : nullptr;
    if (!window) LogError("A lesson is left out: \"{}\" is no window of a lesson, or can't open.", className);
    return static_cast<TutorialStepBase*>(window);
}

void TutorialManager::EndStep(int id) {
    if (const auto lesson = TableStore::GetNullableData<TutorialTable>(id); lesson && lesson->end == 1) {
        SaveTutorialEnd({{id}});
        if (id == kAccountLinkGuide) SaveTutorialEnd({{kAccountLinkGuideSequel}});
    }
    mStepBase = nullptr;
    mPlayingTutorialIndex = 0;
    RunEndCallback(); // It may start the next lesson.
}

void TutorialManager::TutorialStepStop() {
    if (IsTutorialPlay()) mStepBase->Close();
}

void TutorialManager::RunEndCallback() {
    if (const Callback callback = std::exchange(mEndCallBack, {})) callback();
}

RowRef<TutorialTable> TutorialManager::DueInLobby() {
    const int best = CachingManager::Instance()->GetBestClearStageNormal();
    const RowRef<TutorialTable> lesson = GameTableManager::Instance()->GetLobbyStageConditionTutorial(best);
    return IsDue(lesson) ? lesson : VisitToNewFriend();
}

void TutorialManager::RunLobbyTutorial(Ailing ailing, Callback endCallback) {
    if (const RowRef<TutorialTable> scene = MissedScene()) {
        mEndCallBack = [=, this] {
            SaveTutorialEnd({{scene->index}});
            RunLobbyTutorial(ailing, endCallback);
        };
        return Run(scene);
    }
    mEndCallBack = std::move(endCallback);
    if (const RowRef<TutorialTable> lesson = DueInLobby()) Run(lesson);
    else if (!DebuffTutorialRun(ailing)) RunEndCallback();
}

bool TutorialManager::DebuffTutorialRun(Ailing ailing) {
    const RowRef<TutorialTable> lesson = GameTableManager::Instance()->GetLobbyTutorialEndTutorial();
    if (!IsDue(lesson) || lesson->index != Settings().debuffTutorialIdex) return false;
    if (ailing == Ailing::No || GameSceneManager::Instance()->GetCurSceneType() != GameSceneType::LobbyScene)
        return false;
    RunStep(lesson->index);
    return true;
}

Routine TutorialManager::PrepareForLobby() {
    co_await Prepare({MissedScene(), DueInLobby()});
}

Routine TutorialManager::PrepareForStage(RowRef<StageTableBase> stage) {
    if (!HasLessons(stage.Get())) co_return;
    co_await Prepare({DueAtStartOf(stage.Get()), DueAtEndOf(stage->index)});
}

RowRef<TutorialTable> TutorialManager::DueAtStartOf(const StageTableBase* stage) {
    if (!HasLessons(stage)) return nullptr;
    const RowRef<TutorialTable> lesson = GameTableManager::Instance()->GetStageStartTutorial(stage->index);
    return IsDue(lesson) ? lesson : nullptr;
}

bool TutorialManager::IsTutorialFreezeStage(const StageTableBase* stage) {
    const RowRef<TutorialTable> lesson = DueAtStartOf(stage);
    return lesson && lesson->freezeStage == 1;
}

void TutorialManager::StageStartTutorial(const StageTableBase* stage, Callback endCallback) {
    mHadStageEndTutorial = false;
    mEndCallBack = std::move(endCallback);
    const RowRef<TutorialTable> lesson = DueAtStartOf(stage);
    // Before the lobby opens, a missed scene has no other place.
    Run(lesson || !HasLessons(stage) ? lesson : MissedScene());
}

void TutorialManager::StageStartTutorialEnd(const StageTableBase* stage) {
    mEndCallBack = {};
    if (const RowRef<TutorialTable> lesson = DueAtStartOf(stage)) SaveTutorialEnd({{lesson->index}});
}

void TutorialManager::StageEndTutorial(const StageTableBase* stage) {
    mEndCallBack = {};
    if (!HasLessons(stage)) return;
    const RowRef<TutorialTable> lesson = DueAtEndOf(stage->index);
    if (!lesson) return;
    mHadStageEndTutorial = true;
    RunStep(lesson->index);
    // Its window won't save such a lesson, and it is to be shown only once.
    if (lesson->end == 0) SaveTutorialEnd({{lesson->index}});
}

} // namespace game
