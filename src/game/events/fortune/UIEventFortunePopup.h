/*
 * A popup driven by a FortuneState, which Refresh works out from the progress and Update checks
 * again while a delivery is under way.
 */
#pragma once

#include "engine/core/Routine.h"
#include "game/events/UIEventBasePopup.h"
#include "game/events/fortune/Fortune.h"

namespace engine {
class Animator;
}

namespace game {

class UIListView;

/// Today's cookies. What one holds is saved before it breaks.
class UIEventFortunePopup : public UIEventBasePopup {
    COMPONENT(UIEventFortunePopup, UIEventBasePopup);

public:
    void OnCreated() override;

protected:
    void Refresh() override;
    size_t ListsNeeded() const override { return 2; }
    void Update() override;

private:
    void ShowState(FortuneState state);
    void ShowWait();
    Routine AskForAd();
    Routine Break(RowRef<GachaTable> prize);

    void OnAdView();

    Link<UIListView> mListView;
    Link<Animator> mBreakAni;
    std::vector<Link<SceneObject>> mStateObjects; ///< By state.
    Link<Label> mLevelLabel;
    Link<Label> mCoolTimeLabel;

    // The state shown last, by which Update knows whether to count down. It starts as Cookie, the
    // enum's first value.
    FortuneState mState{};
    // The seconds on the label. A wait of 0 is never written there, so the first real one always
    // gets its text.
    int64_t mShownWait = 0;
};

} // namespace game
