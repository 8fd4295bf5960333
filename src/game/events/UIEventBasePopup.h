#pragma once

#include "game/protocol/LimitedEvent.h"
#include "game/scenes/Messages.h"
#include "game/tables/TextIds.h"
#include "game/ui/rewards/UIEventRewardPopup.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIWindowCache.h"

namespace engine {
class Label;
}

namespace game {

struct EventApiData;
struct EventMasterData;

/// The base of the timed events' popups. It holds on to its event by the id: the records themselves are replaced with
/// each login, and change with the day and with each command.
class UIEventBasePopup : public UIWindowCache {
    COMPONENT(UIEventBasePopup, UIWindowCache);

public:
    /// For an `EventKind`.
    template <class Popup> static UIEventBasePopup* Open() { return UIManager::Instance()->OpenModalWindow<Popup>(); }

    /// Right after the opening. It closes again if the player's progress is too short for it.
    void SetEventData(const EventMasterData& master);

    /// The lobby looks at its badges again, and the save is written.
    void Close() override;

protected:
    /// Shows the progress as it is now.
    virtual void Refresh() {}
    /// So many lists of progress it can't do without.
    virtual size_t ListsNeeded() const { return 0; }

    int64_t EventId() const { return mEventId; }
    /// Blank if there is none. Ask anew after each command.
    const EventApiData& Progress() const;
    /// Whether the event is still open. Commands refuse after its end, except for what an advertisement has earned.
    bool IsOn() const;
    enum class AfterEnd { Stay, Close };
    /// If the event is over, a dialog tells the player, and its button may close the popup too. Answers whether it is.
    bool SayIfOver(AfterEnd then, TextId words = TextId::EventOver);
    /// After a command that was refused: tells the player if the event is over, and shows the progress as it is.
    void OnRefused();
    /// Sends a command that takes the reward in its `table`, and shows what comes of it.
    template <class Message> void Claim(const Message& message) {
        if (!Send(message)) return OnRefused();
        UIEventRewardPopup::Open(message.table->rewardId, message.table->rewardCount);
        Refresh();
    }

    void Update() override;

private:
    void ShowToday();
    void ShowRemainTime();

    Link<Label> mRemainTime;
    /// Whether the time that is left goes on counting, or stays as it was at the opening until the event ends.
    bool mCountsDown = false;

    int64_t mEventId = 0;
    int64_t mEndTime = 0;
    int64_t mShownAt = 0; ///< The server's time when `mRemainTime` was last set.
    int64_t mDayEnd = 0;  ///< Of the day whose progress is shown.
};

} // namespace game
