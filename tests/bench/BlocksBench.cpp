// The page Blocks is played once and noted down. Then the same taps are timed against Box2D alone, in which the same
// blocks come, go and step aside in the same ticks. Both may sleep.

#include "app/Folders.h"
#include "bench/BareBlocks.h"
#include "bench/Bench.h"
#include "engine/Engine.h"
#include "engine/core/Random.h"
#include "engine/render/Camera.h"
#include "engine/scene/World.h"
#include "engine/ui/TouchRouter.h"
#include "gallery/Gallery.h"
#include "gallery/pages/blocks/SoftBlock.h"
#include "game/puzzle/board/BoardPhysics.h"
#include "script/Player.h"
#include "support/Allocations.h"

namespace game {
namespace {

using gallery::SoftBlock;

constexpr int kSide = 9;
constexpr int kTicks = 20 * kTicksPerSecond;
constexpr int kTicksBetweenTaps = 45;

/// One tick. Blocks are numbered as they come; places are in cells from the first block's start.
struct Note {
    std::optional<InputEvent> input;
    // The order here fixes each block's number: the n-th block to enter, counted from 0, is entry
    // n both in mKnown and in the list that TimeBare keeps.
    std::vector<b2Vec2> entering;
    std::vector<std::pair<size_t, float>> steppingTo;
    std::vector<size_t> arriving;
    std::vector<size_t> leaving;
};

class Play {
public:
    Play() {
        gallery::Open("Blocks");
        mOrigin = Blocks().front()->Object().WorldPosition();
    }

    static std::vector<SoftBlock*> Blocks() { return World::Get().FindAll<SoftBlock>(Inactive::Skip); }

    // Only a collider without a body makes its cell fixed. Rows run downwards while y falls, so a
    // piece at x 2, y -3 goes to cells[2 + 9 * 3], which is cell 29.
    FlowGrid Grid() const {
        FlowGrid grid{kSide, kSide, std::vector(kSide * kSide, FlowCell::Open)};
        for (const PieceCollider* piece : World::Get().FindAll<PieceCollider>(Inactive::Skip)) {
            const b2Vec2 place = PlaceOf(*piece);
            if (piece->FindBody()) continue;
            grid.cells[std::lround(place.x) - kSide * std::lround(place.y)] = FlowCell::Fixed;
        }
        return grid;
    }

    void Tick(const Note& note) {
        if (note.input) Input::Get().Push(*note.input);
        mEngine.Tick();
    }

    std::vector<Note> NoteDown() {
        std::vector<Note> notes(kTicks);
        for (int tick = 0; tick < kTicks; ++tick) {
            Note& note = notes[tick];
            if (tick % kTicksBetweenTaps == 0) {
                note.input = {.kind = InputEvent::Kind::Press, .position = AnyPair()};
                // The release is written ahead into the next note, which the loop then plays. at()
                // throws if a press falls on the last tick, so kTicks must not be one more than a
                // multiple of kTicksBetweenTaps.
                notes.at(tick + 1).input = {.kind = InputEvent::Kind::Release, .position = note.input->position};
            }
            Tick(note);
            NoteChanges(note);
        }
        return notes;
    }

private:
    // An entry's index is its block's number, so entries stay here even after their blocks are
    // gone.
    struct Known {
        Ref<SoftBlock> block;
        float x = 0;
        bool steps = false;
        bool gone = false;
    };

    // Known blocks are compared first and new ones added after, so a block isn't checked for steps
    // in the tick in which it enters.
    void NoteChanges(Note& note) {
        for (size_t i = 0; i < mKnown.size(); ++i) {
            Known& known = mKnown[i];
            if (!known.block) {
                // exchange answers the old flag, so the block is noted as leaving once and skipped
                // in later ticks.
                if (!std::exchange(known.gone, true)) note.leaving.push_back(i);
                continue;
            }
            const b2Vec2 place = PlaceOf(*known.block);
            // Compares with the place one tick earlier, not with the start. A shift from 2.0 to
            // 2.0002 cells counts as standing still, one to 2.001 as a step.
            const bool steps = std::abs(place.x - std::exchange(known.x, place.x)) > 3e-4f;
            if (steps) note.steppingTo.emplace_back(i, place.x);
            // True only in the first still tick after a step: of steps yes, yes, no, no, the third
            // tick notes the arrival.
            if (std::exchange(known.steps, steps) && !steps) note.arriving.push_back(i);
        }
        for (SoftBlock* block : Blocks()) {
            if (std::ranges::count(mKnown, Ref<SoftBlock>(block), &Known::block) > 0) continue;
            mKnown.push_back({block, note.entering.emplace_back(PlaceOf(*block)).x});
        }
    }

    b2Vec2 PlaceOf(const Component& piece) const {
        const Vec2 place = (piece.Object().WorldPosition() - mOrigin) / kCellSize;
        return {place.x, place.y};
    }

    // Draws two blocks at random until they differ, share a colour and touch: neighbours are 1
    // cell apart, while diagonal ones, at 1.41, fail the 1.1. Neither may lie below y -8, the
    // ninth row. Without such a pair on the page this never returns.
    Vec2 AnyPair() {
        const std::vector<SoftBlock*> blocks = Blocks();
        const auto any = [&] { return blocks[mRandom.Range(0, static_cast<int>(blocks.size()))]; };
        while (true) {
            const SoftBlock* a = any();
            const SoftBlock* b = any();
            if (a == b || a->GetColor() != b->GetColor() || b2Distance(PlaceOf(*a), PlaceOf(*b)) > 1.1f) continue;
            if (std::min(PlaceOf(*a).y, PlaceOf(*b).y) < 1 - kSide) continue;
            return TouchRouter::FindCamera()->WorldToScreen(a->Object().WorldPosition());
        }
    }

    // Declared first, so it is running before the constructor opens the page and outlives the
    // references in mKnown.
    Engine mEngine{{.contentFolders = app::ContentFolders()}};
    Vec2 mOrigin;
    Random mRandom;
    std::vector<Known> mKnown;
};

double TimePage(const std::vector<Note>& notes) {
    Play play;
    return bench::Time([&] {
        for (const Note& note : notes) play.Tick(note);
    });
}

// As in TimePage, the scene is built before the clock starts. Within a tick, blocks enter before
// they are steered, because a number is valid only once its block is in the list.
double TimeBare(const FlowGrid& grid, const std::vector<Note>& notes) {
    BareBlocks bare(grid, BareBlocks::Sleep::On);
    std::vector<b2Body*> blocks;
    return bench::Time([&] {
        for (const Note& note : notes) {
            for (const b2Vec2 place : note.entering) blocks.push_back(bare.AddBlock(place));
            for (const auto& [index, x] : note.steppingTo) {
                b2Body& block = *blocks[index];
                // The speed that closes the gap in exactly one tick: 0.1 cells need 0.1 *
                // kTicksPerSecond. The vertical speed is left to the physics.
                block.SetLinearVelocity({(x - block.GetPosition().x) * kTicksPerSecond, block.GetLinearVelocity().y});
            }
            for (const size_t index : note.arriving) {
                // Without this the block would keep the sideways speed of its last step.
                blocks[index]->SetLinearVelocity({0, blocks[index]->GetLinearVelocity().y});
            }
            bare.Tick();
            // The pointer stays in the list, as erasing it would shift the numbers of later
            // blocks. No later note names a block that has left.
            for (const size_t index : note.leaving) bare.Remove(blocks[index]);
        }
    });
}

BENCH(blocks) {
    FlowGrid grid;
    std::vector<Note> notes;
    {
        Play play;
        grid = play.Grid();
        notes = play.NoteDown();
        player::Wait(3);
        const size_t before = AllocationCount();
        player::Wait(1);
        bench::AtMost("blocks/allocations-at-rest", static_cast<double>(AllocationCount() - before), 0);
    }
    const double ratio = bench::BestRatio(10, [&] { return TimePage(notes); }, [&] { return TimeBare(grid, notes); });
    // The ratio is page time to bare time, so 0.7 lets the page take about 1.43 times as long.
    bench::AtLeast("blocks/speed-to-bare", 1 / ratio, 0.7);
}

} // namespace
} // namespace game
