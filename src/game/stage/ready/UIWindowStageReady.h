#pragma once

#include "game/tables/rows/StageRows.h"
#include "game/ui/windows/UIWindowCache.h"

namespace engine {
class Label;
class Toggle;
} // namespace engine

namespace game {

class UIMissionGoals;
class UIStageReady_GradeInfo;
class UIStageReadyItem;

/// Whether the player starts afresh, or gives up a running try for a new one.
enum class Retry { No, Yes };

/// Shows the stage that the save names as selected, and takes the heart for it. Its opener starts the stage:
///
///     auto* ready = UIManager::Instance()->OpenModalWindow<UIWindowStageReady>();
///     if (ready) ready->SetStageEnterEvent(Retry::No, loadTheStage);
class UIWindowStageReady : public UIWindowCache {
    COMPONENT(UIWindowStageReady, UIWindowCache);

public:
    // Each opening forgets these. At most one of them runs, and once.

    /// It runs when the try is paid for and the screen is dark.
    void SetStageEnterEvent(Retry retry, Callback callback);
    /// It runs when the player closes the window instead.
    void SetStageCancelEvent(Callback callback) { mCancelEvent = std::move(callback); }

    /// It runs when the player has been told that the week of this challenge is over.
    void SetChallengeExpireEvent(Callback callback) { mChallengeExpireCallBack = std::move(callback); }

    void OnStageStart();
    /// Enters without any check.
    void DirectStageStart();
    void OnClose();

    void SetInfo(const IUIInfoData& data) override;
    void Update() override;
    bool OnKeyEscapeExcute() override;

private:
    void ShowHelpers();
    void ShowAdBooster();
    void ShowHeartButton();
    void OnShowAdHeart();
    void ShowNextResident();

    /// Neither entering nor closing.
    bool IsUndecided() const { return !mIsStageEnter && !IsClose(); }
    void CheckLogin();
    void CheckHeartAndEnter();
    void EnterAfterInterstitial();
    void EnterAfterAds();
    /// If the week of this challenge is over, the player is told, and the window closes.
    bool GoesWeekOn(void (UIWindowStageReady::*onClick)());
    void PayForTry() const;
    void OnScreenDark();

    Link<UIMissionGoals> mStageInfo;
    Link<UIStageReady_GradeInfo> mGradeInfo;
    std::vector<Link<UIStageReadyItem>> mReadyItems;
    Link<SceneObject> mPlayPassMedalGroup;
    Link<Label> mPlayPassMedalCount;
    Link<SceneObject> mVerirodGroup;
    Link<Label> mMinilPimGoalLabel;
    Link<Toggle> mAdBooster; ///< It stays ticked from one opening to the next.
    Link<SceneObject> mHeartADButton;
    Link<Animator> mStartAni;
    Link<SceneObject> mSpentHeart;

    StageModeType mMode = StageModeType::Normal;
    int16_t mStageIndex = 1;
    Retry mRetry = Retry::No;
    Callback mStageEnterCallBack;
    Callback mCancelEvent;
    Callback mChallengeExpireCallBack;
    bool mIsStageEnter = false;
    bool mResetBoosterEvent = false; ///< The player gives the winning streak up for this stage.
};

} // namespace game
