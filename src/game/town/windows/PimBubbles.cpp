/*
 * Hangs one bubble over each resident that has gold to collect or is ailing. Events from the town
 * put it up through BubbleOf and move the resident's state on; LateUpdate places it each frame and
 * hides it once neither reason holds. A tap goes to OnClick, which either opens the window for the
 * ailment or sends for the gold.
 */
#include "game/town/windows/PimBubbles.h"

#include "engine/core/Describe.h"
#include "engine/scene/Clone.h"
#include "engine/ui/OneOf.h"
#include "engine/ui/Picture.h"
#include "game/assets/SoundManager.h"
#include "game/frame/UIEvent.h"
#include "game/scenes/Messages.h"
#include "game/tables/lookups/FilledText.h"
#include "game/tables/lookups/TownTables.h"
#include "game/tables/rows/TownRows.h"
#include "game/town/commands/PimGoldGet.h"
#include "game/town/model/WorldManager.h"
#include "game/town/windows/UIWindowVerirodDebuff.h"
#include "game/town/world/Pim.h"
#include "game/town/world/World.h"
#include "game/town/world/WorldController.h"
#include "game/ui/util/CountTexts.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {
namespace {

constexpr int kGetSound = 101;
/// Of a bubble, in a town at its usual size.
constexpr float kScale = 0.75f;

} // namespace

DESCRIBE(PimBubble) {
    FIELD(mLooks);
    FIELD(mIcon);
    OPERATION(OnClick);
}

void PimBubble::ShowGold() {
    // 0 and 1 are places in mLooks, so that list must hold the gold first and the ailment second.
    ShowOnly(mLooks, 0);
}

void PimBubble::ShowAilment(std::string_view icon) {
    ShowOnly(mLooks, 1);
    mIcon->SetSprite(icon);
}

DESCRIBE(PimBubbles) {
    FIELD(mRoot);
    FIELD(mModel);
}

void PimBubbles::OnCreated() {
    // This one is only a pattern for Clone; BubbleOf switches the copies on.
    mModel->Object().SetActive(false);
    UIEvent::AddEvent<EventProduceComplete, &Self::OnProduceComplete>(*this);
    UIEvent::AddEvent<EventCreatePimDebuff, &Self::OnCreatePimDebuff>(*this);
}

// The town tells of a resident again and again, until its state says that the bubble hangs.

void PimBubbles::OnProduceComplete(const UIProduceComepleteData& ready) {
    PimWrappingData* resident = ready.isBuilding ? nullptr : WorldManager::Instance()->GetPim(ready.id);
    if (!resident || resident->produceState() != ProduceStateType::COMPLETE) return;
    // Without a figure in the world there is no bubble; the state then stays COMPLETE, and a later
    // event tries again.
    if (PimBubble* bubble = BubbleOf(ready.id)) {
        bubble->ShowGold();
        resident->SetProduceState(ProduceStateType::WAIT_GET);
    }
}

void PimBubbles::OnCreatePimDebuff(const UIPimDebuffCreateData& fallenIll) {
    PimWrappingData* resident = WorldManager::Instance()->GetPim(fallenIll.id);
    if (!resident) return;
    // A resident has one bubble for both looks, so the ailment replaces gold that may be showing.
    if (PimBubble* bubble = BubbleOf(fallenIll.id)) {
        const RowRef<VeriRodDebuffTable> ailment = resident->Ailment();
        bubble->ShowAilment(ailment ? ailment->iconResouce : "");
        resident->SetProduceState(ProduceStateType::WAIT_REMOVE_DEBUFF);
    }
}

PimBubble* PimBubbles::BubbleOf(int64_t pimId) {
    const World* world = WorldController::GetCurrentWorld();
    // This test comes before mBubbles is touched, so that no empty entry is left there; LateUpdate
    // uses each entry without a test.
    if (!world || !world->GetPim(pimId)) return nullptr;
    Link<PimBubble>& bubble = mBubbles[pimId];
    if (!bubble) {
        bubble = Clone(mModel->Object(), mRoot.Get()).Get<PimBubble>();
        bubble->onClick = [this, pimId] { OnClick(pimId); };
    }
    bubble->Object().SetActive(true);
    return bubble.Get();
}

void PimBubbles::LateUpdate() {
    const World* world = WorldController::GetCurrentWorld();
    mRoot->SetActive(world && world->ArePimsVisible());
    // Unwanted bubbles are hidden and not removed, so that BubbleOf can use them again. The scale
    // goes by the square root: a zoom of 4 gives 0.75 * 2 = 1.5, and one of 0.25 gives 0.375.
    for (const auto& [pimId, bubble] : mBubbles) {
        const PimWrappingData* resident = WorldManager::Instance()->GetPim(pimId);
        const Pim* figure = world ? world->GetPim(pimId) : nullptr;
        const bool isWanted = resident && figure && (resident->hasGold() || resident->IsAiling());
        if (!isWanted) {
            bubble->Object().SetActive(false);
            continue;
        }
        bubble->Object().SetWorldPosition(
            World::WorldToUIPosition(figure->GetProduceGetButtonTarget().WorldPosition()));
        // Their size follows the town's only half the way: they must stay easy to tap, and cover nobody.
        bubble->Object().SetScale(kScale * std::sqrt(WorldController::Instance()->GetZoomScale()));
    }
}

void PimBubbles::OnClick(int64_t pimId) {
    const PimWrappingData* resident = WorldManager::Instance()->GetPim(pimId);
    if (!resident) return;
    // The ailment comes first: a tap on an ailing resident opens the window even if there is gold
    // as well.
    if (!resident->IsAiling()) return CollectGold(pimId);
    const auto onCured = [](int64_t /*pimId*/) { SoundManager::PlaySound(kGetSound); };
    UIManager::Instance()->OpenModalWindow<UIWindowVerirodDebuff>({.pimId = pimId, .onCured = onCured});
}

void PimBubbles::CollectGold(int64_t pimId) {
    // The callback captures nothing, so it doesn't depend on these bubbles being there when it
    // runs, and it asks for the world anew. With no rewards there is the sound alone.
    Send(PimGoldGetMsg{pimId, [](int64_t collectedFrom, const std::vector<RewardItem>& rewards) {
                           SoundManager::PlaySound(kGetSound);
                           if (rewards.empty()) return;
                           UIWindowToast::Open(
                               FilledText(TextId::GoldCollected, UIUtils::GetCountComma(rewards.front().quantity)));
                           if (World* world = WorldController::GetCurrentWorld())
                               world->PlayGoldGetEffect(collectedFrom);
                       }});
}

} // namespace game
