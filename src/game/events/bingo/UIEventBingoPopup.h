#pragma once

#include "engine/core/Routine.h"
#include "engine/motion/Timers.h"
#include "game/events/UIEventBasePopup.h"
#include "game/save/quests/Quest.h"
#include "game/tables/RowRef.h"

namespace engine {
class Picture;
}

namespace game {

class ClaimSlot;
class UIBingoSignItem;
struct EventBingoRewardTable;

/// The quilt of the day. Yarn sews each line whose patches are all done.
class UIEventBingoPopup : public UIEventBasePopup {
    COMPONENT(UIEventBingoPopup, UIEventBasePopup);

public:
    void OnCreated() override;
    void OnActivated() override;

protected:
    void Refresh() override;
    void Update() override;
    size_t ListsNeeded() const override { return 4; }

private:
    void ShowLines();
    Routine Sew(std::vector<size_t> lines);
    void TakeReward(size_t line);
    void ExplainFirstTask();
    void Explain(int cell);
    void OnClickQuestIndex(int cell);
    void OnAllCompleteRewadClick();
    void OnDayChange();

    std::vector<Link<UIBingoSignItem>> mQuestList;
    std::vector<Link<Picture>> mQuestCompleteLine;
    std::vector<Link<ClaimSlot>> mRewards;         ///< By line; the last is for all nine patches.
    std::vector<Link<SceneObject>> mBingoBtnState; ///< By `ClaimState`.
    Link<SceneObject> mExplain;                    ///< A bubble that tells a patch's task.
    Link<SceneObject> mExplainTail;                ///< It points at the patch.
    Link<Label> mExplainLabel;

    std::vector<BingoQuest> mQuests;
    RowList<EventBingoRewardTable> mRewardTable;
    int64_t mDay = 0;       ///< Of the quilt; 0 while the popup opens.
    std::vector<int> mSewn; ///< The lines whose yarn is drawn, by the reward's index.
    Timer mExplainTime;
};

} // namespace game
