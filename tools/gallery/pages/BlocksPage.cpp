/*
 * Plays a small popping game with physical blocks. OnCreated divides the hit box into cells for a
 * Flow and fills its resting places; from then on each FixedUpdate sweeps out vanished blocks,
 * adds a missing one, lets the Flow lead them and checks that a move is left. A touch marks a
 * group in OnPress and pops it in OnRelease. References to blocks can turn null between steps, so
 * whatever keeps them must test them.
 */
#include "engine/audio/Audio.h"
#include "engine/core/Describe.h"
#include "engine/render/Camera.h"
#include "engine/ui/HitBox.h"
#include "engine/ui/TouchRouter.h"
#include "gallery/pages/blocks/SoftBlock.h"
#include "game/frame/Motion.h"
#include "game/puzzle/board/BoardPhysics.h"
#include "game/puzzle/board/Flow.h"
#include "game/puzzle/board/FlowConsole.h"

namespace gallery {

using namespace game;

/// Blocks float under a roof, and a tap pops those of one colour that touch. The board is its hit box.
class BlocksPage final : public Component, public TouchListener {
    COMPONENT(BlocksPage, Component);

    /// The touched block first, the others outwards from it.
    using Group = std::vector<Ref<SoftBlock>>;

    void OnCreated() override {
        Physics::Get().BeginWorld(BoardPhysicsSettings());
        const Rect area = Object().Get<HitBox>().Area();
        AddBoardWalls(Object(), area);

        const Rect inWorld = Object().ToWorld().Bounds(area);
        // Rounded, as a width of 7.99 cells through float error must still give 8 columns.
        const int width = static_cast<int>(std::lround(inWorld.Size().x / kCellSize));
        const int height = static_cast<int>(std::lround(inWorld.Size().y / kCellSize));
        // The second argument is the centre of the top left cell, half a cell in from both edges.
        mFlow.emplace(FlowGrid{width, height, std::vector(width * height, FlowCell::Open)},
                      Vec2{inWorld.min.x + kCellSize / 2, inWorld.max.y - kCellSize / 2});
        // Stones must be marked before RestingPlaces is asked, or blocks could be placed inside
        // them. A stone outside the grid changes nothing.
        for (const SceneObject& stone : mStones->Children()) {
            if (const auto cell = mFlow->CellAt(stone.WorldPosition())) mFlow->SetCell(*cell, FlowCell::Fixed);
        }
        for (const Vec2 place : mFlow->RestingPlaces()) AddBlock(place);
    }

    void OnActivated() override { FlowConsole::RegisterCommands(mFlow->Tuning()); }
    void OnDeactivated() override { FlowConsole::UnRegisterCommands(); }

    void FixedUpdate() override {
        const bool somePopped = std::erase_if(mBlocks, [](Ref<SoftBlock> block) { return !block; }) > 0;
        // Adds at most one block per step, so a large gap fills over several steps.
        if (mFlow->Lack() > 0) AddBlock(*mFlow->NextEntry(Chance::Get().Rules()));
        mFlow->Lead();
        PatForLandings();
        // The others only begin to move in this step.
        if (somePopped) mMayBeStuck = true;
        else if (mMayBeStuck && std::ranges::all_of(mBlocks, &SoftBlock::IsResting)) EnsureAMove();
    }

    void OnPress(const Touch& touch) override {
        SoftBlock* touched = BlockUnder(touch);
        if (!touched) return;
        mPressed = GroupOf(*touched);
        for (const Ref<SoftBlock> block : mPressed) block->Press();
    }

    void OnRelease(const Touch& touch) override {
        // Emptied before anything else, so no later release meets this group again.
        const Group pressed = std::exchange(mPressed, {});
        // The blocks kept moving since the press, so the touched one may be gone, popping or off
        // the grid by now.
        if (touch.IsTap() && !pressed.empty() && IsInPlay(pressed.front())) Tap(*pressed.front());
        for (const Ref<SoftBlock> block : pressed) {
            if (block) block->Release();
        }
    }

    void Tap(SoftBlock& touched) {
        constexpr float kLongestRipple = 0.3f;
        constexpr int kWorthAHop = 6;
        // Gathered anew, since the group from the press may have drifted apart or grown.
        const Group group = GroupOf(touched);
        const int count = static_cast<int>(group.size());
        // A group always holds the touched block itself, so one means that it has no partner.
        if (count == 1) return touched.Refuse();

        // The whole ripple stays under 0.3 seconds: with 30 blocks the pops are at most 0.01
        // apart.
        const float apart = std::min(motion::kPopStagger, kLongestRipple / static_cast<float>(count));
        for (int i = 0; i < count; ++i) group[i]->Pop(apart * static_cast<float>(i), i);
        // A jump starts from where Bram is now; a second one in mid-air would take that height for
        // the ground.
        if (count >= kWorthAHop && !IsTweening(*mBram)) TweenJump(*mBram, mBram->Position(), 24, 0.26f);
    }

    void AddBlock(Vec2 place) {
        // Chosen before the block exists, so that the search for a neighbour can't find the new
        // block itself.
        const int color = PickColor(place);
        SoftBlock& block = Instantiate(*mBlock, &Object()).Get<SoftBlock>();
        block.Object().SetWorldPosition(place);
        block.SetColor(color);
        mFlow->Add(block.GetBody());
        mBlocks.emplace_back(block);
    }

    /// Now and then a neighbour's: by chance alone, half of all blocks would be lone ones.
    int PickColor(Vec2 place) {
        constexpr float kCopyChance = 0.3f;
        const SoftBlock* neighbour = NearestBlock(place, 0.75f * kCellSize);
        return neighbour && Chance::Get().Rules().Range(0.0f, 1.0f) < kCopyChance ? neighbour->GetColor() : AnyColor();
    }

    static int AnyColor() { return Chance::Get().Rules().Range(0, SoftBlock::kColorCount); }

    SoftBlock* NearestBlock(Vec2 point, float reach) {
        // mFound is a shared buffer that each call overwrites. Colliders without a body are
        // dropped, and the nearest of the rest is judged by its centre, not its edge.
        Physics::Get().OverlapCircle(point, reach, Object().GetLayer(), mFound);
        std::erase_if(mFound, [](const Collider* collider) { return !collider->FindBody(); });
        const auto distance = [point](const Collider* each) { return Distance(each->Object().WorldPosition(), point); };
        return mFound.empty() ? nullptr : std::ranges::min(mFound, {}, distance)->Object().Find<SoftBlock>();
    }

    /// A finger in the gap between four blocks still means one of them.
    SoftBlock* BlockUnder(const Touch& touch) {
        const Vec2 point = TouchRouter::FindCamera()->ScreenToWorld(touch.position);
        SoftBlock* block = NearestBlock(point, 0.2f * kCellSize);
        return IsInPlay(block) ? block : nullptr;
    }

    /// Those that wait behind the clouds are not.
    bool IsInPlay(Ref<SoftBlock> block) const {
        return block && !block->IsPopping() && mFlow->CellAt(block->Object().WorldPosition());
    }

    static bool Match(const SoftBlock& a, const SoftBlock& b) {
        // Reaches a neighbour one cell away but not a diagonal one at about 1.41 cells.
        return a.GetColor() == b.GetColor() &&
               Distance(a.Object().WorldPosition(), b.Object().WorldPosition()) < 1.2f * kCellSize;
    }

    Group GroupOf(SoftBlock& first) const {
        Group group{first};
        // The group is its own queue: each member in turn brings in its matching neighbours, which
        // are then visited themselves. The count keeps a block from joining twice, without which
        // the loop wouldn't end. The first block isn't tested here, so callers make sure that it
        // is in play.
        for (size_t i = 0; i < group.size(); ++i) { // NOLINT(modernize-loop-convert): the list grows
            for (const Ref<SoftBlock> other : mBlocks) {
                const bool joins = other && Match(*group[i], *other) && IsInPlay(other);
                if (joins && std::ranges::count(group, other) == 0) group.push_back(other);
            }
        }
        return group;
    }

    void PatForLandings() {
        bool landed = false;
        // FeelLanding stands on the left, so every block is asked, even one that isn't in play or
        // comes after a landing was found. The blocks need no null test because FixedUpdate has
        // just swept the list.
        for (const Ref<SoftBlock> block : mBlocks) landed |= block->FeelLanding() && IsInPlay(block);
        // Many blocks landing together make one sound, and the next waits at least 0.07 seconds.
        if (!landed || !Clock::Get().Reached(mNextPat)) return;
        Audio::Get().Play("play/land", {.pitch = Chance::Get().Looks().Range(0.97f, 1.03f)});
        mNextPat = Clock::Get().After(0.07f, Time::Game);
    }

    /// If the new colours are stuck too, the next step tries again.
    void EnsureAMove() {
        const auto isMove = [this](Ref<SoftBlock> block) { return IsInPlay(block) && GroupOf(*block).size() > 1; };
        // One block in a group of two or more is enough for a move. While there is none the flag
        // stays set, which brings FixedUpdate back here once all blocks rest.
        mMayBeStuck = std::ranges::none_of(mBlocks, isMove);
        if (!mMayBeStuck) return;
        Audio::Get().Play("play/shuffle");
        for (const Ref<SoftBlock> block : mBlocks) block->SwellInto(AnyColor());
    }

    Asset<Prefab> mBlock;
    Link<SceneObject> mStones;
    Link<SceneObject> mBram;

    // Empty until OnCreated has measured the hit box.
    std::optional<Flow> mFlow;
    std::vector<Ref<SoftBlock>> mBlocks;
    // Starts true, so the first filling is checked as well.
    bool mMayBeStuck = true;
    Group mPressed;
    Deadline mNextPat;
    std::vector<Collider*> mFound;
};

DESCRIBE(BlocksPage) {
    FIELD(mBlock);
    FIELD(mStones);
    FIELD(mBram);
}

} // namespace gallery
