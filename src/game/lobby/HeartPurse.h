#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "game/frame/Game.h"

namespace game {

/// The hearts of the top bar: their number on the icon, and beside it the time to the next one, or "Full". While
/// hearts are endless it shows for how long. A badge tells of a free one to whom it is of use.
class HeartPurse : public Component {
    COMPONENT(HeartPurse, Component); // Fields: mIcon, mCount, mStatus.

public:
    /// Hearts, and what makes them endless for a while.
    static bool Takes(int itemId);
    Picture& Icon() const { return *mIcon; }
    /// Writes its texts only when they would change.
    void Refresh();
    /// It stays as it is for so many seconds, while a reward is on its way.
    void WaitForReward(float seconds) { mRewardArrives = Clock::Get().After(seconds, Time::Real); }

private:
    struct State {
        bool areEndless = false;
        int count = 0;
        int64_t seconds = 0; ///< To the next heart, or to the end of the endless ones; 0 while they are full.
        bool isOneFree = false;
        bool areMoreComing = false;

        bool operator==(const State&) const = default;
    };

    static State ReadSave();
    void Show(const State& state);
    void OnActivated() override;
    void Update() override { Refresh(); }

    Link<Picture> mIcon;
    Link<Label> mCount;
    Link<Label> mStatus;
    std::optional<State> mShown;
    Deadline mRewardArrives;
};

} // namespace game
