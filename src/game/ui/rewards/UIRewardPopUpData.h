#pragma once

#include "game/protocol/RewardItem.h"

#include <functional>
#include <string>
#include <vector>

namespace game {

/// What both reward popups are opened with. They only show the goods; whoever opens them has credited these.
struct UIRewardPopUpData {
    std::vector<RewardItem> mRewards;
    /// Only the single popup runs it.
    std::function<void()> mCloseCallback;
    /// The tall popup says that the goods go to the mailbox.
    bool mIsPackage = false;
    /// The tall popup says that all was received.
    bool mReciveAllItem = false;
    /// The id of a text for the single popup's message line; 0 for none.
    int mStringKey = 0;
    /// The words of the single popup's mailbox line.
    std::string mMailbox;
};

} // namespace game
