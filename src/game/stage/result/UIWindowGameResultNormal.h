#pragma once

#include "game/stage/commands/UIGameReultData.h"
#include "game/ui/windows/UIBaseWindow.h"

namespace engine {
class Grid;
class Label;
class ParticleSystem;
class Picture;
} // namespace engine

namespace game {

class PassMeter;
class UIGameResultRewardItem;

/// Celebrates a won stage with its stars and rewards, and leads on: to the next stage, the same one, or home.
/// It pays nothing: all that it shows is in the save already.
class UIWindowGameResultNormal : public UIBaseWindow {
    COMPONENT(UIWindowGameResultNormal, UIBaseWindow);

public:
    using Data = UIGameReultData;

    void SetInfo(const IUIInfoData& data) override;
    bool HasBanner() const override { return true; }
    bool OnKeyEscapeExcute() override { return true; }
    bool IsKeyEscapeExcute() const override { return true; }

protected:
    enum class Praise { ForStage, ForAllStages, AfterWeek };
    struct Ways {
        bool home = false;
        bool retry = false;
        bool next = false;
        bool hasChestBadge = false; ///< A stage chest waits at home.
        Praise praise{};
    };
    virtual std::string Title() const;
    virtual Ways WaysOn() const;
    /// As `CachingManager::SetLastSelectStage` takes it.
    virtual int NextStage() const { return mResultData.mStageId + 1; }

private:
    // What it shows: UIWindowGameResultNormal.cpp
    void ShowWaysOn();
    void SetRewardItem();
    void SetPimInfo();
    Routine Celebrate();
    void OnStarLanded(int star);
    Routine AppraiseShow();

    // The ways on: UIWindowGameResultNormal.Leaving.cpp
    void OnNext();
    void OnClickRetry();
    void OnHome();

    Link<Label> mStageText;
    std::vector<Link<SceneObject>> mPraise; ///< As `Praise` names them.
    Link<Animator> mStar;
    std::vector<Link<ParticleSystem>> mStarSparks;
    Link<Grid> mRewardTable;
    std::vector<Link<UIGameResultRewardItem>> mRewardGroupArray;
    Link<SceneObject> mObjRewardReciveExplain;
    Link<PassMeter> mPassMeter;
    Link<SceneObject> mRewardPim;
    Link<Picture> mPimIcon;
    Link<Grid> mButtonPosTable;
    std::vector<Link<SceneObject>> mBtnGroup; ///< Home, retry, next.
    Link<ParticleSystem> mNextSparks;
    Link<SceneObject> mCanHomeGachaBadge;

    UIGameReultData mResultData;
    int mStarsShown = 0;
    bool mIsStartingNext = false;
};

} // namespace game
