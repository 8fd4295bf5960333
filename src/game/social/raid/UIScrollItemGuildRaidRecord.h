/*
 * Declares the row for one log of a boss's record, built on the summary that shows a player's name
 * and avatar.
 */
#pragma once

#include "game/protocol/RaidBodies.h"
#include "game/social/UIPlayerSummary.h"

namespace engine {
class ProgressBar;
}

namespace game {

/// A member's share in the fight with a boss.
class UIScrollItemGuildRaidRecord : public UIPlayerSummary {
    COMPONENT(UIScrollItemGuildRaidRecord, UIPlayerSummary);

public:
    // `maxDamage` is the highest damage among the logs shown, which makes the bars comparable from
    // row to row.
    void SetInfo(const RaidBossLogData& log, int64_t maxHp, int maxDamage);

private:
    void OnButtonUserDetail();

    Link<Label> mHpPercentLabel;
    Link<ProgressBar> mHpBar;
    Link<Label> mTryCountLabel;
    Link<Label> mRaidPointLabel;
    Link<SceneObject> mLeaderObj;

    RaidBossLogData mRecordData;
};

} // namespace game
