#pragma once

#include "game/stage/result/UIWindowGameResultNormal.h"

namespace game {

/// The result of either mode in one window, with the points of a challenge, and with gold for an advertisement after a
/// first clear. It offers no retry.
class UIWindowGameResult final : public UIWindowGameResultNormal {
    COMPONENT(UIWindowGameResult, UIWindowGameResultNormal);

public:
    void SetInfo(const IUIInfoData& data) override;

private:
    bool IsChallenge() const { return mResult.mMode == StageModeType::Challenge; }
    std::string Title() const override;
    Ways WaysOn() const override;
    int NextStage() const override;

    void ShowScore();
    /// So great a share of them.
    void ShowPoints(float share);
    void OnShowAd();

    Link<SceneObject> mObjScore;
    Link<Label> mScoreText;
    Link<Label> mEventScoreText;
    Link<SceneObject> mScorEventGroup;
    Link<Label> mScoreAdd;
    Link<SceneObject> mAdGroup;
    Link<Label> mAdViewAddGoldLabel;

    UIGameReultData mResult;
};

} // namespace game
