#pragma once

#include "engine/core/Ref.h"
#include "engine/core/Routine.h"
#include "game/frame/Singleton.h"
#include "game/tables/RowRef.h"

#include <functional>
#include <span>

namespace game {

class TutorialStepBase;
struct StageTableBase;
struct TutorialTable;

/// Whether a resident of the town has an ailment, which makes the lesson about cocoa due.
enum class Ailing { No, Yes };

/// Decides which lesson of tutorial.csv is due, opens its window, and notes in the save that it has been seen.
/// One lesson runs at a time; a second is not queued. Only normal stages have lessons, and a stage may be null.
class TutorialManager : public Singleton<TutorialManager> {
public:
    using Callback = std::function<void()>;

    void Initialize();
    static bool IsCompleteStep(int id);
    /// The save reaches the disk with its next write.
    static void SaveTutorialEnd(std::span<const int> ids);
    bool IsTutorialPlay() const;
    /// 0 while none runs.
    int PlayingTutorialIndex() const { return IsTutorialPlay() ? mPlayingTutorialIndex : 0; }

    /// Runs this lesson, unless it has been seen or another one runs.
    void RunStep(int id);
    void EndStep(int id);
    /// Closes the running lesson, which then counts as one that was skipped.
    void TutorialStepStop();

    // An `endCallback` runs when the lesson has ended, or at once if none is due.

    /// A scene that the last win should have brought comes first.
    void RunLobbyTutorial(Ailing ailing, Callback endCallback);
    void StageStartTutorial(const StageTableBase* stage, Callback endCallback);
    /// The stage is won: its lesson counts as seen.
    void StageStartTutorialEnd(const StageTableBase* stage);
    /// After a first clear, over the result.
    void StageEndTutorial(const StageTableBase* stage);
    /// Whether it had one, until the next stage starts.
    bool HadStageEndTutorial() const { return mHadStageEndTutorial; }

    // These build the windows of the lessons that the lobby or a stage is about to bring, one in each frame. Call them
    // behind a cover, or play would halt for it when the lesson comes.

    static Routine PrepareForLobby();
    static Routine PrepareForStage(RowRef<StageTableBase> stage);

    /// The lesson or visit that the last wins have made due in the lobby, or null.
    static RowRef<TutorialTable> DueInLobby();
    /// The lesson that will run when the stage starts, or null.
    static RowRef<TutorialTable> DueAtStartOf(const StageTableBase* stage);
    /// Whether that lesson needs the blocks to stay in the cells in which they are laid out.
    static bool IsTutorialFreezeStage(const StageTableBase* stage);
    /// Opens the window of this class. Null, and logged, if it is no lesson's window.
    static TutorialStepBase* CreateStepClass(std::string_view className);

private:
    void Run(const RowRef<TutorialTable>& lesson);
    bool DebuffTutorialRun(Ailing ailing);
    void RunEndCallback();

    Ref<TutorialStepBase> mStepBase;
    int mPlayingTutorialIndex = 0;
    bool mHadStageEndTutorial = false;
    Callback mEndCallBack;
};

} // namespace game
