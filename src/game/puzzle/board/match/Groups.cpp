/*
 * Lists which places touch, then walks those lists breadth-first, either to gather touching pieces
 * of one kind or to count the steps from one piece. Both walks need a table built from the current
 * places. The groups found are views into the finder's own member list, which the next search
 * overwrites.
 */
#include "game/puzzle/board/match/Groups.h"

#include "game/puzzle/board/BoardPhysics.h"

#include <numeric>

namespace game {
namespace {

constexpr float kRadius = 0.75f;
// Half a block is 0.5, so beyond 0.75 + 0.5 = 1.25 cells along one axis the circle can't reach it.
constexpr float kFarthest = kRadius + 0.5f;

} // namespace

bool AreNeighbours(Vec2 gap) {
    return std::abs(gap.x) < kFarthest && DistanceToBlock(gap) <= kRadius;
}

void NeighbourTable::Build(std::span<const Vec2> places) {
    mRows.resize(places.size());
    for (Row& row : mRows) row.count = 0;
    mByHeight.resize(places.size());
    std::iota(mByHeight.begin(), mByHeight.end(), 0);
    std::ranges::sort(mByHeight, {}, [places](int piece) { return std::pair(places[piece].y, piece); });

    for (auto a = mByHeight.begin(); a != mByHeight.end(); ++a) {
        // The pieces are sorted by y, so the first one too far away ends the loop: those after it
        // lie no nearer.
        for (auto b = a + 1; b != mByHeight.end() && places[*b].y - places[*a].y < kFarthest; ++b) {
            Row& first = mRows[*a];
            Row& second = mRows[*b];
            if (!AreNeighbours(places[*b] - places[*a])) continue;
            // A full row drops the pair on both sides, which keeps the table symmetric.
            if (std::max(first.count, second.count) == first.pieces.size()) continue;
            first.pieces[first.count++] = *b;
            second.pieces[second.count++] = *a;
        }
    }
}

std::span<const std::span<const int>> GroupFinder::Find(const NeighbourTable& table, std::span<const int> kinds) {
    mGroups.clear();
    mMembers.clear();
    // The groups point into this list. A piece enters it at most once, so with this room no push
    // can move it.
    mMembers.reserve(kinds.size());
    mSeen.assign(kinds.size(), false);

    for (int start = 0; start < table.Count(); ++start) {
        if (kinds[start] == kLoner || std::exchange(mSeen[start], true)) continue;
        const size_t first = mMembers.size();
        mMembers.push_back(start);
        for (size_t next = first; next < mMembers.size(); ++next) {
            for (const int other : table.Of(mMembers[next])) {
                if (kinds[other] == kinds[start] && !std::exchange(mSeen[other], true)) mMembers.push_back(other);
            }
        }
        if (mMembers.size() - first >= 2) mGroups.push_back(std::span(mMembers).subspan(first));
    }
    return mGroups;
}

std::vector<int> RingsAround(int first, std::span<const Vec2> places) {
    NeighbourTable table;
    table.Build(places);
    std::vector<int> rings(places.size(), 0);
    std::vector<int> reached{first};
    for (size_t next = 0; next < reached.size(); ++next) { // NOLINT(modernize-loop-convert): the list grows
        const int piece = reached[next];
        for (const int other : table.Of(piece)) {
            // The first place keeps 0, as unreached ones do, so it needs a test of its own.
            if (other == first || rings[other] > 0) continue;
            rings[other] = rings[piece] + 1;
            reached.push_back(other);
        }
    }
    return rings;
}

} // namespace game
