#pragma once

#include "engine/core/Routine.h"
#include "game/events/UIEventBasePopup.h"
#include "game/events/marble/Marble.h"
#include "game/events/marble/MarbleWalk.h"

namespace engine {
class Button;
class Picture;
} // namespace engine

namespace game {

class MilestoneTrack;
class UIEventMarble_Cell;

/// The board of the dice trail. A throw is settled and saved first; then the die rolls, and Lumi hops her way.
class UIEventMarblePopup : public UIEventBasePopup {
    COMPONENT(UIEventMarblePopup, UIEventBasePopup);

public:
    void OnCreated() override;
    void OnActivated() override;

protected:
    void Refresh() override;

private:
    void ShowBoard();
    void ShowButtons();
    void ShowDice(int64_t dice);
    void ShowLaps(int laps);
    void PutPiece(int position);

    Routine Play(int thrown, MarbleWalk walk);
    Routine RollDie(int thrown);
    Routine Walk(int steps);
    Routine Arrive();
    void ShowSide(int side);

    void OnPlayClick();
    void OnDiceBuyClick();

    std::vector<Link<UIEventMarble_Cell>> mPostionCells; ///< From the start on.
    Link<SceneObject> mArrivedCell;
    Link<Picture> mPiece;
    Link<Picture> mDice;
    Link<SceneObject> mDiceResult; ///< Says for a moment what was thrown.
    Link<Label> mDiceResultLable;
    Link<SceneObject> mDIceAdd; ///< Flies to the dice in hand.
    Link<Label> mDiceAddLabel;
    Link<Label> mDiceCountLabel;
    Link<MilestoneTrack> mGaugeItem;
    Link<Button> mDiceCast;
    Link<SceneObject> mDiceBuy;   ///< No die is left, but there are more to earn.
    Link<SceneObject> mDiceEmpty; ///< All dice of today are used up.
    Link<SceneObject> mDiceBuyAlram;

    RowList<EventMarbleBoard> mCellInfo;
    // What is seen, while a throw is played back.
    int mPosition = 0;
    int mTurnCount = 0; ///< Laps.
    int64_t mRemainDiceCount = 0;
    bool mIsPlaying = false;
};

} // namespace game
