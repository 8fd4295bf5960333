#include "engine/core/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/render/Renderer.h"
#include "engine/scene/Clone.h"
#include "engine/scene/SceneObject.h"
#include "game/frame/Collections.h"
#include "game/puzzle/blocks/obstacles/MultiColor.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/level/Level.h"
#include "game/puzzle/board/tiles/ObstacleBlock.h"
#include "game/puzzle/board/tiles/PuzzleBlockExtension.h"

namespace game {

/// The sorter. A pop beside it knocks out one peg of that colour, at most one in a turn; the fourth breaks it. A
/// booster takes any peg, and a blast none.
class MultiColorBlock final : public ObstacleBlock {
    COMPONENT(MultiColorBlock, ObstacleBlock);

public:
    void Create(PuzzleBoard& board, const TileBirth& birth) override {
        TileBirth shielded = birth;
        shielded.shield = kPegs - 1;
        ObstacleBlock::Create(board, shielded);
        mLastCheckColor = BlockColor::None;
        mIsBroken = false;
        InitColorState(ChooseColors());
        SetBoosterHighlight(false);
        board.Events().Add<LevelRearrangePostEvent, &MultiColorBlock::OnLevelWasRearranged>(*this);
    }

    bool IsNearExplode(BlockColor color) const override {
        return mLastCheckColor == BlockColor::None && !IsExistUpperTile() && FindPeg(color);
    }

    void OnNearMatch(BlockColor color) override {
        if (IsNearExplode(color) && IsInCurrentPhase()) mLastCheckColor = color;
    }

    int CalcExplodeDamage(Hit hit) override {
        const bool takesAny = hit.isBooster && mLastCheckColor == BlockColor::None;
        const std::optional<size_t> slot = FindPeg(takesAny ? BlockColor::Random : mLastCheckColor);
        if (!slot) return 0;
        ThrowPeg(*slot);
        const int left = ObstacleBlock::CalcExplodeDamage(hit);
        mIsBroken = left > 0;
        return left;
    }

    // The board shows a blast's victims bursting ahead of time, and can't tell that the last peg will hold.
    void ShowExplosionFx() override {
        if (mIsBroken) ObstacleBlock::ShowExplosionFx();
    }

    void SetSorting(int addOrder) override {
        ObstacleBlock::SetSorting(addOrder);
        for (const Link<MultiColor>& peg : mColors) {
            if (peg && peg->IsOn()) peg->SetSortingByMin(mColorBaseRenderer->Order() + kPegLift);
        }
    }

    void SetSortingLayer(SortingLayer layer) override {
        ObstacleBlock::SetSortingLayer(layer);
        for (const Link<MultiColor>& peg : mColors) {
            if (peg) peg->SetSortingLayer(layer);
        }
    }

private:
    static constexpr int kPegs = 4;
    static constexpr int kPegLift = 2;
    static constexpr int kThrownOrder = game::GetLayerSortingOrder(TileLayer::Upper) + 40;

    void CheckTemplate(std::vector<std::string>& complaints) const override {
        if (mColorRoots.size() != kPegs || mThrowRoots.size() != kPegs || mDownObjects.size() != kPegs)
            complaints.emplace_back("it needs four each of mColorRoots, mThrowRoots and mDownObjects.");
    }

    /// A level of fewer than four colours repeats some in its own list, so that all its sorters look alike.
    std::vector<BlockColor> ChooseColors() const {
        if (TileData().nearExplodeMatch != BlockColor::Random) return std::vector(kPegs, TileData().nearExplodeMatch);
        std::vector<BlockColor>& colors = Board().EditLevel().availableColors;
        while (colors.size() < kPegs) colors.push_back(GetRandomItem(colors, Board().Dice()));
        return colors;
    }

    void InitColorState(const std::vector<BlockColor>& colors) {
        for (size_t slot = 0; slot < std::min(mColors.size(), mColorRoots.size()); ++slot) {
            Link<MultiColor>& peg = mColors[slot];
            if (peg && peg->MColor() != colors[slot]) std::exchange(peg, nullptr)->Object().Destroy();
            if (!peg) peg = CreatePeg(colors[slot], *mColorRoots[slot]);
            mDownObjects.at(slot)->SetActive(static_cast<bool>(peg));
            if (!peg) continue;
            peg->Object().SetParent(mColorRoots[slot].Get(), Placement::Reset);
            peg->SetFx(true);
        }
    }

    /// Null for a colour that has no model.
    MultiColor* CreatePeg(BlockColor color, SceneObject& root) const {
        for (SceneObject& model : mPrefabRoot->Children()) {
            const auto* modelPeg = model.Find<MultiColor>();
            if (!modelPeg || modelPeg->MColor() != color) continue;
            auto& peg = Clone(model, &root).Get<MultiColor>();
            peg.Init();
            return &peg;
        }
        return nullptr;
    }

    /// The first slot in which a peg of that colour still sits; of any colour for `Random`.
    std::optional<size_t> FindPeg(BlockColor color) const {
        for (size_t slot = 0; slot < mColors.size(); ++slot) {
            const MultiColor* peg = mColors[slot].Get();
            if (peg && peg->IsOn() && (color == BlockColor::Random || color == peg->MColor())) return slot;
        }
        return std::nullopt;
    }

    void ThrowPeg(size_t slot) {
        if (Animator* animator = GetAnimator()) animator->SetInteger("DamageIndex", static_cast<int>(slot));
        mDownObjects.at(slot)->SetActive(false);
        MultiColor& peg = *mColors[slot];
        peg.SetFx(false);
        peg.Object().SetParent(mThrowRoots.at(slot).Get(), Placement::Reset);
        peg.SetSortingByMin(kThrownOrder);
    }

    void OnLevelWasRearranged() { mLastCheckColor = BlockColor::None; }

    Link<SceneObject> mPrefabRoot; ///< Holds a model peg of each colour.
    // For each slot: where its peg sits, what the animation throws it with, and what is shown under it while it sits.
    std::vector<Link<SceneObject>> mColorRoots;
    std::vector<Link<SceneObject>> mThrowRoots;
    std::vector<Link<SceneObject>> mDownObjects;
    Link<Renderer> mColorBaseRenderer;

    std::array<Link<MultiColor>, kPegs> mColors;   ///< They outlast the pool, and are used again if their colours fit.
    BlockColor mLastCheckColor = BlockColor::None; ///< Of the first pop in this turn that fitted a peg.
    bool mIsBroken = false;
};

DESCRIBE(MultiColorBlock) {
    FIELD(mPrefabRoot);
    FIELD(mColorRoots);
    FIELD(mThrowRoots);
    FIELD(mDownObjects);
    FIELD(mColorBaseRenderer);
}

} // namespace game
