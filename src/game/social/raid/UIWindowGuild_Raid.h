#pragma once

#include "game/net/RSCallBackData.h"
#include "game/protocol/RaidBodies.h"
#include "game/social/guild/UIGuildPageBase.h"

namespace engine {
class Button;
class Label;
class Picture;
class Tweener;
} // namespace engine

namespace game {

class UIListView;
class UIRaidBossImageHelper;
class UIRaidBossSummary;

/// The season's boss on a stage, and below it the other bosses that the guild has met. What is known is shown at once,
/// and drawn again when the server has answered.
class UIWindowGuild_Raid : public UIGuildPageBase {
    COMPONENT(UIWindowGuild_Raid, UIGuildPageBase);

public:
    void ShowPage(bool isShow) override;

private:
    void Update() override;

    void SetUI();
    void SetSeasonInfoUI();
    void UpdateRemainTime();

    /// The season's boss says one of its lines.
    void Speak();
    void OnClickStartGame();
    void OnClickRule();
    void OnClickCurrentRecord();
    void OnClickCurrentReward();
    void OnClickRecord(int64_t bossKey);
    void OnClickReward(int64_t bossKey);
    void OnReceiveLog(const RSCallBackData<RSRaidBossLogPacketBody>& answer);
    void OpenRecord(std::vector<RaidBossLogData> logs);

    Link<Label> mRemainSeasonLabel;
    Link<SceneObject> mSomebody; ///< All about the season's boss.
    Link<SceneObject> mNobody;   ///< Stands there between seasons.
    Link<Label> mBossNameLabel;
    Link<UIRaidBossImageHelper> mBossIcon;
    Link<UIRaidBossSummary> mBoss;
    Link<Label> mRemainStartLabel;
    Link<Picture> mWeakIcon;
    Link<Label> mSpeechLabel;
    Link<Tweener> mSpeech;
    Link<Button> mStartButton;
    Link<Button> mRecordButton;
    Link<SceneObject> mRewardButton;
    Link<UIListView> mListView;
    Link<SceneObject> mNoOthers;

    std::vector<int64_t> mRaidList; ///< The bosses in the list, by key.
    int64_t mLogBossKey = 0;        ///< The boss whose record has been asked for.
    int mSpeakerId = 0;             ///< The boss that has said something since the page opened.
    int64_t mShownAt = 0;
};

} // namespace game
