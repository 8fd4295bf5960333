/*
 * Grants the start helpers and shows them flying to their targets. `Open` chooses the gifts and
 * adds the turns at once, while blocks wait in `mFlying` until their flyer arrives. Each slot is
 * emptied on delivery, which lets the `Fly` routines and `Close` both deliver without giving a
 * gift twice. Without a window, the blocks are delivered directly.
 */
#include "game/stage/skills/UIStageSkillItemBoosterPopup.h"

#include "engine/core/Describe.h"
#include "engine/scene/Clone.h"
#include "engine/ui/Picture.h"
#include "game/analytics/LogManager.h"
#include "game/assets/SoundManager.h"
#include "game/frame/Motion.h"
#include "game/puzzle/board/PuzzleBoard.h"
#include "game/puzzle/board/tiles/Tile.h"
#include "game/puzzle/board/view/BoardAndScreen.h"
#include "game/stage/PuzzleStageManager.h"
#include "game/stage/skills/shows/DirectingEffect.h"
#include "game/tables/rows/SkillRows.h"
#include "game/ui/windows/UIManager.h"

namespace game {
namespace {

// Outlasts the slowest flyer: 0.3 seconds to appear, at most 0.24 of waiting and 0.45 in the air
// make 0.99.
constexpr float kSecondsShown = 1.2f;
constexpr float kSecondsToAppear = 0.3f;
/// The first and the last set off no further apart than this.
constexpr float kSecondsOfAllStarts = 0.24f;
constexpr float kSecondsOfFlight = 0.45f;

constexpr float kAppearedScale = 1.9f;
// UI units.
constexpr float kWidestSpacing = 248;
constexpr float kWidestRow = 900;
constexpr float kArcHeight = 260;

constexpr int kFlightSound = 22703;
constexpr int kLandingSound = 22704;

} // namespace

DESCRIBE(UIStageSkillItemBoosterPopup) {
    FIELD(mTurnFxObjects);
    FIELD(mFlyerModel);
    FIELD(mFlyers);
}

void UIStageSkillItemBoosterPopup::Open(PuzzleBoard& board, std::span<const int> items, Callback onClose) {
    for (const int item : items) LogManager::GetLogValue().SkillItemUse(item);
    const StartGifts gifts = ChooseStartGifts(board, items);
    if (gifts.turns > 0) PuzzleStageManager::Instance()->SkillAddTurn(gifts.turns);

    if (auto* popup = UIManager::Instance()->OpenModalWindow<UIStageSkillItemBoosterPopup>()) {
        popup->OpenPopup(std::move(onClose));
        popup->Show(board, gifts);
        return;
    }
    for (const BlockGift& gift : gifts.blocks) DeliverGift(board, gift);
    onClose();
}

void UIStageSkillItemBoosterPopup::Show(Ref<PuzzleBoard> board, const StartGifts& gifts) {
    mTurnFxObjects->Object().SetActive(gifts.turns > 0);
    mTurnFxObjects->SetLabelChange(std::to_string(gifts.turns));
    mBoard = board;
    // The whole list must stand before the first `Fly` starts, since each routine derives its
    // place and delay from the number of gifts.
    mFlying.assign(gifts.blocks.begin(), gifts.blocks.end());
    // Removes flyers that an earlier showing may have left behind.
    mFlyers->DestroyChildren();
    for (size_t number = 0; number < mFlying.size(); ++number) StartRoutine(Fly(number));
    StartRoutine(CloseLater());
}

Routine UIStageSkillItemBoosterPopup::Fly(size_t number) {
    // A copy, because `Deliver` empties the slot while the rest of the routine still reads the
    // gift.
    const BlockGift gift = *mFlying[number];
    const auto place = static_cast<float>(number);
    const auto count = static_cast<float>(mFlying.size());
    SceneObject& flyer = Clone(*mFlyerModel, mFlyers.Get(), [&](SceneObject& copy) {
        // Centres the row on `mFlyers`. Three gifts stand at -248, 0 and 248; for five the spacing
        // shrinks to 900 / 5 = 180, and they reach from -360 to 360.
        copy.SetPosition({(place - (count - 1) / 2) * std::min(kWidestSpacing, kWidestRow / count), 0});
        copy.SetScale(0);
        copy.FindChild("icon", Depth::Children)->Get<Picture>().SetSprite(gift.skill->icon);
        copy.SetActive(true);
    });
    co_await TweenScale(flyer, {kAppearedScale, kAppearedScale}, kSecondsToAppear).With(motion::kWindowOpen.curve);
    // Three gifts leave at 0, 0.12 and 0.24 seconds, five at steps of 0.06. The lower bound of 2
    // keeps two gifts 0.12 apart and avoids a division by zero for a single one.
    co_await Seconds(place * kSecondsOfAllStarts / std::max(count - 1, 2.0f));

    // Without its target the flyer stays where it is, and `DeliverGift` finds another block.
    if (gift.target) {
        SoundManager::PlaySound(kFlightSound);
        const Vec2 goal = PuzzleBoardToUIScreenPoint(gift.target->GetPosition());
        // Not awaited, so the flyer shrinks during the jump, which takes equally long.
        TweenScale(flyer, {1, 1}, kSecondsOfFlight);
        co_await TweenJump(flyer, goal, kArcHeight * mFlyers->WorldScale().y, kSecondsOfFlight, Space::World)
            .With(motion::kFly.curve);
    }
    Deliver(mFlying[number]);
    // The flyer covers the old piece until that has gone from the board.
    co_await While([&gift] { return static_cast<bool>(gift.target); });
    SoundManager::PlaySound(kLandingSound);
    flyer.Destroy();
}

void UIStageSkillItemBoosterPopup::Deliver(std::optional<BlockGift>& flying) {
    // Whoever comes first takes the gift out; a later call finds the slot empty.
    const std::optional<BlockGift> gift = std::exchange(flying, std::nullopt);
    if (gift && mBoard) DeliverGift(*mBoard, *gift);
}

Routine UIStageSkillItemBoosterPopup::CloseLater() {
    co_await Seconds(kSecondsShown);
    ClosePopup();
}

void UIStageSkillItemBoosterPopup::Close() {
    // Delivers what has not landed yet. After a full showing the slots are normally empty already,
    // and this does nothing.
    for (std::optional<BlockGift>& flying : mFlying) Deliver(flying);
    UIBasePopup::Close();
}

} // namespace game
