#pragma once

#include "game/puzzle/board/IPuzzleScreen.h"
#include "game/tables/rows/StageRows.h"
#include "game/ui/windows/UIBaseWindow.h"

namespace engine {
class AlphaTweener;
class Animator;
class Grid;
class Label;
} // namespace engine

namespace game {

class Fireworks;
class StageDusk;
class UIDifficultySign;
class UIExpressionAniEvent;
class UIGoalElement;
class UIGoalPanel;
class UIPuzzleCompliment;
class UIRemainTunAndScore;
class UIStageItem;
class UIStagePhase;

/// All that stands around the board: moves, goals, score, Lumi, the pause button and the helpers. It shows what
/// the stage's controller and the board tell it, and goes with the stage scene.
class UIWindowStageScreen final : public UIBaseWindow, public IPuzzleScreen {
    COMPONENT(UIWindowStageScreen, UIBaseWindow);

public:
    /// Null until the window has been made, and after the stage scene.
    static UIWindowStageScreen* Instance();
    static void OnExitScene();

    /// Shows the window too, if it was only preloaded.
    void InitLevel(const StageTableBase& stage, const StageMapTable& map,
                   const std::vector<CollectBlockGoal*>& goals) override;
    void SetLimit(int amount) override;
    void SetPhase(int phaseNum) override;
    void SetScore(int total) override;
    void SetBonusScore(int total, int remainTurn) override;
    bool SetGoalElement(const Tile& tile) override;
    /// Praises a move that has broken so many pieces, if they are enough. The praise counts for quests and earns
    /// points.
    void SetCompliment(int consecutiveCount) override;
    void UpdateGoals(const GameState& state) override;
    IGoalElement* GetGoalElement(int collect) override;
    void ShowAwardSpecialSkipBtn(bool isShow) override;
    void ShowStageFinishFrame(bool isShow, const std::function<void()>& whenShown) override;
    Vec2 GetCharacterWorldPosition() const override;

    StageDusk& Dusk() const;
    UIRemainTunAndScore& Dial() const;
    /// Takes moves, goals and Lumi off the screen, until `LowerTop` or the next level.
    void LiftTop();
    void LowerTop();

    /// Whether all goals that it shows are met.
    bool IsComplete() const;

    bool OnKeyEscapeExcute() override;
    bool IsKeyEscapeExcute() const override { return true; }

private:
    void OnActivated() override;
    void OnApplicationResume() override;
    void OnClickPauseEvent();
    void OnClickAwardSpecialSkipEvent();

    SceneObject& PutTopInPlace();
    void InitMissions(const std::vector<CollectBlockGoal*>& goals);
    void InitSkillItems();
    UIGoalElement* FindGoalElement(int collect) const;
    /// Which of the dressings for the modes is meant, from 0.
    int FrameIndex() const { return static_cast<int>(mStageMod) - static_cast<int>(StageModeType::Normal); }

    Link<Label> mStageNum;
    Link<UIDifficultySign> mHardSign;
    Link<Grid> mMissionGroup;
    Link<UIRemainTunAndScore> mRemainTunAndScore;
    Link<UIStagePhase> mPhase;
    Link<SceneObject> mPauseButton;
    Link<SceneObject> mAwardSpecialSkipBtnObj;
    Link<AlphaTweener> mStageFinishFrameObj;   ///< Covers the board, and fades in.
    std::vector<Link<SceneObject>> mFrameObjs; ///< What stands on that cover, for each mode.
    Link<UIPuzzleCompliment> mCompliment;
    Link<Fireworks> mFireworks;
    Link<Animator> mWonAni;
    Link<UIExpressionAniEvent> mExpression;
    Link<StageDusk> mDusk;
    std::vector<Link<UIStageItem>> mItems;
    Link<UIGoalPanel> mGoalPanel;

    std::vector<Link<UIGoalElement>> mGoalElements;
    StageModeType mStageMod = StageModeType::Normal;
};

} // namespace game
