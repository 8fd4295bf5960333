/*
 * Lets a resident change costume. RefreshCostume builds the sorted choices from the item table,
 * the owned counts and what the other residents wear; the list draws its cells from them by index,
 * and SelectItem sends the change. The resident is looked up by id at each step, since it may be
 * gone. Close brings the figure in the town up to date.
 */
#include "game/town/windows/UIVeriRodCostumePopup.h"

#include "engine/core/Describe.h"
#include "game/frame/UIEvent.h"
#include "game/protocol/PlayerRecords.h"
#include "game/save/CachingManager.h"
#include "game/scenes/Messages.h"
#include "game/shop/CreateShopUI.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/rows/ItemRows.h"
#include "game/tables/rows/ShopRows.h"
#include "game/town/commands/PimCostumeChange.h"
#include "game/town/model/WorldManager.h"
#include "game/town/windows/UIScrollItemVeriRodCostume.h"
#include "game/town/world/Pim.h"
#include "game/town/world/World.h"
#include "game/town/world/WorldController.h"
#include "game/ui/list/UIListView.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {

DESCRIBE(UIVeriRodCostumePopup) {
    FIELD(mList);
    OPERATION(OnTicketShop);
}

void UIVeriRodCostumePopup::OnCreated() {
    UIWindowCache::OnCreated();
    UIEvent::AddEvent<EventCostume, &Self::RefreshCostume>(*this);
    // The worn mark is worked out whenever a cell is filled, so a plain Refresh is enough to move
    // it. Cells and taps hold an index into mCostumes, not a costume, so the list must be refilled
    // whenever mCostumes is rebuilt.
    mList->OnUpdateItem = [this](int index, SceneObject& cell) {
        const PimWrappingData* resident = GetPim();
        const bool isWorn = resident && resident->data().c == mCostumes[index].itemIndex;
        cell.Get<UIScrollItemVeriRodCostume>().SetInfo(mCostumes[index], isWorn, [this, index] { SelectItem(index); });
    };
    mList->Init(0);
}

PimWrappingData* UIVeriRodCostumePopup::GetPim() const {
    return WorldManager::Instance()->GetPim(mPimId);
}

void UIVeriRodCostumePopup::SetInfo(const IUIInfoData& data) {
    UIWindowCache::SetInfo(data);
    const auto* record = data.As<Data>();
    mPimId = record ? record->pimId : 0;
    const PimWrappingData* resident = GetPim();
    if (!resident) return Close();
    // Must be noted before any choice is made, as Close compares against it.
    mPreCostumeIndex = resident->data().c;
    RefreshCostume();
}

void UIVeriRodCostumePopup::RefreshCostume() {
    const PimWrappingData* resident = GetPim();
    if (!resident) return;
    const int own = resident->data().c;
    std::vector<int> wornByOthers;
    for (const PimWrappingData* each : WorldManager::Instance()->GetMyPimList()) {
        if (each != resident) wornByOthers.push_back(each->data().c);
    }

    mCostumes.clear();
    const RowList<ItemTable>* items = GameTableManager::Instance()->GetItemListOfType(ItemType::COSTUME);
    for (const RowRef<ItemTable>& item : items ? *items : RowList<ItemTable>()) {
        if (item->show == 0) continue;
        PimCostumeState state = PimCostumeState::NONE;
        if (CachingManager::Instance()->GetItemCount(item->index) > 0) state = PimCostumeState::HAVE;
        // Comes after the owned check because it overrides it: a costume on someone else can't be
        // chosen even if owned. The resident's own is exempt, so that it can still be taken off.
        if (item->index != own && std::ranges::count(wornByOthers, item->index) > 0) state = PimCostumeState::USE;
        mCostumes.push_back({item->index, state});
    }
    // False sorts before true, so the worn costume leads; then come the states in the order of the
    // enum, then the item index. With 30 worn, 10 free, 5 in use and 20 not owned, the list reads
    // 30, 10, 5, 20. Reordering PimCostumeState would reorder the list.
    std::ranges::sort(mCostumes, {}, [own](const Choice& each) {
        return std::tuple(each.itemIndex != own, each.state, each.itemIndex);
    });
    mList->SetItemCount(static_cast<int>(mCostumes.size()), Refill::Now);
}

void UIVeriRodCostumePopup::SelectItem(int index) {
    const PimWrappingData* resident = GetPim();
    if (IsClose() || !resident) return;
    const auto [item, state] = mCostumes[index];
    switch (state) {
    case PimCostumeState::USE: UIWindowToast::Open(TextId::CostumeInUse); return;
    case PimCostumeState::NONE: UIWindowToast::Open(TextId::CostumeNotOwned); return;
    case PimCostumeState::HAVE: break;
    }
    // Tapping the worn costume takes it off, and 0 stands for none. A resident in 7 sends 0 for a
    // tap on 7, and 9 for a tap on 9.
    const bool takesOff = resident->data().c == item;
    if (Send(PimCostumeChangeMsg{mPimId, takesOff ? 0 : item})) mList->Refresh(KeepInBounds::Yes);
}

void UIVeriRodCostumePopup::OnTicketShop() {
    UIUtils::CreateShopUI(ShopTabTalbeType::Costume);
}

void UIVeriRodCostumePopup::Close() {
    const PimWrappingData* resident = GetPim();
    const World* world = WorldController::GetCurrentWorld();
    Pim* figure = world ? world->GetPim(mPimId) : nullptr;
    // Only the final costume counts: going from 7 to 9 and back to 7 leaves the figure alone.
    // IsClose is asked before the base class closes, so a repeated Close doesn't change the figure
    // again.
    const bool hasChanged = !IsClose() && resident && resident->data().c != mPreCostumeIndex;
    if (hasChanged && figure) figure->GetZone()->ChagnePim(figure);
    UIWindowCache::Close();
}

} // namespace game
