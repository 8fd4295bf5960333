/*
 * Leads one resident along a list of points. SetPim stops the old routine and starts PathRoutine,
 * which goes on while the figure exists and draws each time whether to walk to a neighbouring
 * point or to stand. ChooseNext picks the point without touching any state; mPositionIndex,
 * mNextIndex and mPathFllp carry the progress between steps.
 */
#include "game/town/world/PimPath.h"

#include "engine/core/Describe.h"
#include "engine/core/Random.h"
#include "game/save/Settings.h"
#include "game/town/world/Pim.h"

namespace game {
namespace {

/// Seconds until one looks again whether a resident can go on.
constexpr float kPatience = 0.1f;
constexpr float kStandingSeconds = 3;

int Percent() {
    return Chance::Get().Looks().Range(0, 100);
}

} // namespace

DESCRIBE(PimPath) {
    FIELD(mId);
    FIELD(points);
    FIELD(idlePos);
}

std::optional<PimPath::Step> PimPath::ChooseNext(int from, int pointCount, bool isForward, int forwardRate,
                                                 int chance) {
    const bool canGoBack = from > 0;
    const bool canGoOn = from + 1 < pointCount;
    if (!canGoBack && !canGoOn) return std::nullopt;
    // The rate favours the current direction. With a forwardRate of 70 and a chance of 50 at point
    // 2 of 5, facing forward leads to 3 (50 < 70) and facing back leads to 1 (50 is not < 30).
    const int rate = isForward ? forwardRate : 100 - forwardRate;
    const int next = canGoOn && (!canGoBack || chance < rate) ? from + 1 : from - 1;
    // At either end it turns back.
    if (next == 0) isForward = true;
    else if (next == pointCount - 1) isForward = false;
    return Step{next, isForward};
}

void PimPath::SetPim(Ref<Pim> pim, Arrival arrival) {
    // Stopped before mPim changes, because the old routine would move the new figure through
    // SetPosition.
    mPathRoutine.Stop();
    mPim = pim;
    if (mPim && !points.empty()) mPathRoutine = StartRoutine(PathRoutine(mPim, arrival));
}

Routine PimPath::PathRoutine(Ref<Pim> pim, Arrival arrival) {
    if (arrival == Arrival::New) SetPosition(Chance::Get().Looks().Range(0, static_cast<int>(points.size())));
    if (!pim->IsMoveable()) {
        pim->SetPosition(idlePos.value_or(points.front()));
        co_await PatternIdle(pim, kStandingSeconds);
        co_return;
    }
    while (pim) {
        if (pim->IsAiling() || pim->IsPlayingOneShotAni()) {
            co_await Seconds(kPatience);
        } else if (Percent() < Settings().verirodMoveRate) {
            // The given arrival counts for the first walk only. Unless it is New, that walk heads
            // for the stored mNextIndex; later ones choose afresh.
            co_await PatternMove(pim, std::exchange(arrival, Arrival::New));
            // With a single point PatternMove returns at once, and without this wait the loop
            // could spin within one frame.
            co_await NextFrame();
        } else {
            co_await PatternIdle(pim, Settings().minipimidleTimeControl);
        }
    }
}

Routine PimPath::PatternMove(Ref<Pim> pim, Arrival arrival) {
    if (arrival == Arrival::New) {
        const auto step = ChooseNext(mPositionIndex, static_cast<int>(points.size()), mPathFllp,
                                     Settings().verirodFowardRate, Percent());
        if (!step) co_return;
        mNextIndex = step->next;
        mPathFllp = step->isForward;
    }
    co_await pim->Walk(points[mNextIndex]);
    // The figure may have gone during the walk.
    if (pim) SetPosition(mNextIndex);
}

Routine PimPath::PatternIdle(Ref<Pim> pim, float seconds) {
    pim->Idle();
    co_await Seconds(seconds);
}

void PimPath::SetPosition(int index) {
    mPositionIndex = index;
    mPim->SetPosition(points[index]);
}

} // namespace game
