#pragma once

#include "game/protocol/PlayerRecords.h"
#include "game/ui/windows/UIWindowCache.h"

namespace engine {
class Label;
class Picture;
} // namespace engine

namespace game {

class UICustomLabel;
class UIListView;

/// The weekly challenge: the next of its stages, and how the player stands among the others.
class UIWindowStageChallenge : public UIWindowCache {
    COMPONENT(UIWindowStageChallenge, UIWindowCache);

public:
    /// What loads the stage, once its try is paid for.
    void SetChangeSceneEvent(Callback stageSceneCallback) { mChangeStageSceneCallback = std::move(stageSceneCallback); }

    void OnCreated() override;
    void SetInfo(const IUIInfoData& data) override;
    /// Begins the new week if this one is over.
    void Close() override;

protected:
    void Update() override;

private:
    enum class Ranking { Top100, AroundPlayer };

    /// What is known of it, and then what the server tells, unless that is still fresh.
    void ShowNewestRanking();
    void OnLocalMode();
    void SetChallengeInfo(Ranking shown = Ranking::Top100);
    void SetRankingInfo();
    void SetScrollList(Ranking ranking);
    void ShowClocks();

    void GameStartCallBack();
    void RenewRanking(Ranking shown);
    void ShowAroundPlayer();
    void OnRankingRefrshClick();
    void OnMyRankingClick();
    void OnRewardClick();

    Link<Label> mStepLabel;
    Link<Label> mRemainTime;
    Link<Label> mRefrshRemainTime;
    Link<Label> mRanking;
    Link<Label> mTrophy;
    std::vector<Link<SceneObject>> mRewardGroup; ///< With a rank, without one.
    Link<Picture> mStandardItem;
    Link<Label> mRewardCount;
    Link<UIListView> mListView;
    Link<SceneObject> mScrollNotShow;
    Link<UICustomLabel> mWhyEmpty;

    std::vector<RankData> mRankingDatas; ///< As they are listed.
    Ranking mShown = Ranking::Top100;
    Callback mChangeStageSceneCallback;
    int64_t mShownAt = 0;
};

} // namespace game
