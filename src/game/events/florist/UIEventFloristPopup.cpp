/*
 * Lists the offers in order of `index`, shows the number of flowers and changes the bouquet step
 * by step towards the fullness that number calls for. A row's button leads to Buy, which sends the
 * purchase and then calls Refresh, and this starts Arrange unless it is still running. The routine
 * works out its goal anew in each round, so flowers that change meanwhile need no second one.
 */
#include "game/events/florist/UIEventFloristPopup.h"

#include "engine/core/Describe.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "game/assets/SoundManager.h"
#include "game/events/florist/UIScrollItemReward_EventFlorist.h"
#include "game/frame/Motion.h"
#include "game/frame/UIEvent.h"
#include "game/scenes/Messages.h"
#include "game/tables/lookups/Indexing.h"
#include "game/tables/rows/EventRows.h"
#include "game/ui/list/UIListView.h"
#include "game/ui/rewards/UIEventRewardPopup.h"
#include "game/ui/util/CountTexts.h"

namespace game {
namespace {

using namespace FloristProgress;

constexpr int kBloomSound = 27700;
constexpr float kArrangeSeconds = 0.25f;

int FullnessFor(int64_t flowers) {
    // Each number that is reached adds one: 9 flowers give 0, 10 give 1, 45 give 2, and 70 or more
    // give 3. The sprites' names so end in 00 to 03.
    constexpr std::array kFlowersForMore{10, 40, 70};
    return static_cast<int>(std::ranges::count_if(kFlowersForMore, [&](int needed) { return flowers >= needed; }));
}

} // namespace

DESCRIBE(UIEventFloristPopup) {
    FIELD(mFloristScrollList);
    FIELD(mFlower);
    FIELD(mFloristCount);
}

void UIEventFloristPopup::OnCreated() {
    UIEventBasePopup::OnCreated();
    const RowList<EventFloristTable> offers = SortedBy(&EventFloristTable::index);
    // The callback outlives this method, so it keeps its own copy of the list.
    mFloristScrollList->OnUpdateItem = [this, offers](int index, SceneObject& row) {
        const RowRef<EventFloristTable> offer = offers[index];
        row.Get<UIScrollItemReward_EventFlorist>().SetInfo(*offer, Progress(), [this, offer] { Buy(offer); });
    };
    mFloristScrollList->Init(static_cast<int>(offers.size()));
}

void UIEventFloristPopup::OnActivated() {
    UIEventBasePopup::OnActivated();
    mFloristScrollList->Reset(); // The offers of the day stand first.
    // The next Arrange climbs from the lowest step again, however full the bouquet was before.
    mFullness = 0;
}

void UIEventFloristPopup::Refresh() {
    mFloristCount->SetText(UIUtils::GetCountComma(kFlowers.Of(Progress())));
    mFloristScrollList->Refresh(KeepInBounds::No);
    if (!mArranging.IsRunning()) mArranging = StartRoutine(Arrange());
}

/// One step after the other, until the bouquet is as full as it should be.
Routine UIEventFloristPopup::Arrange() {
    while (true) {
        mFlower->SetSprite(fmt::format("icon_event_florist_flower_{:02}", mFullness));
        const int wanted = FullnessFor(kFlowers.Of(Progress()));
        if (mFullness == wanted) co_return;
        co_await Seconds(kArrangeSeconds);
        // The goal dates from before the wait. If it has changed since, the next round sees that
        // and turns round if need be.
        if (mFullness < wanted) {
            motion::Swell(mFlower->Object());
            // It has to come before the step, as the sound goes by the old fullness: from 0 to 1
            // plays 27700, from 2 to 3 plays 27702. A bouquet that shrinks makes no sound.
            SoundManager::PlaySound(kBloomSound + mFullness);
        }
        mFullness += mFullness < wanted ? 1 : -1;
    }
}

void UIEventFloristPopup::Buy(RowRef<EventFloristTable> offer) {
    if (!Send(EventFloristMsg{offer})) return OnRefused();
    UIEvent::Invoke<EventGoodsChange>();
    UIEventRewardPopup::Open(offer->itemId, offer->itemCount, UIEventRewardPopup::kUntilTapped);
    Refresh();
}

} // namespace game
