#pragma once

#include "game/protocol/FriendBodies.h"
#include "game/ui/windows/UIBasePopup.h"

namespace engine {
class Label;
class Picture;
} // namespace engine

namespace game {

class UIPlayerSummary;

/// A player's card, with a button that asks them to be friends.
class UIUserInfoPopup : public UIBasePopup {
    COMPONENT(UIUserInfoPopup, UIBasePopup);

public:
    struct Info {
        int64_t userKey = 0;
        std::string name;
        int avatar = 0;
        RSFriendInfo details;
    };
    using Data = Info;

    /// Asks the server about that player, and opens the card with its answer.
    static void Ask(int64_t userKey, std::string name, int avatar);

    void SetInfo(const IUIInfoData& data) override;

private:
    void OnClickRequestFriend();
    void SetUI();
    void UpdateFriendRequestBtn();

    Info mInfo;

    Link<UIPlayerSummary> mPlayer;
    Link<Label> mMemoLabel;
    Link<Picture> mGuildIcon;
    Link<Label> mGuildNameLabel;
    Link<Label> mBestNormalStageLabel;
    Link<Label> mBestHardStageLabel;
    Link<Label> mPointLabel;
    Link<Label> mSeasonPointLabel;
    Link<Label> mChallengeRankLabel;
    Link<Label> mFloorLabel;
    Link<SceneObject> mFriendRequestObj;
    Link<Label> mBond; ///< In the button's place: why they need no asking.
};

} // namespace game
