/*
 * Offers the buildings for an open field and builds the chosen one. SetInfo fetches them by
 * category, and ShowCategory copies one category into mConstructList, which cards and taps address
 * by index. A tap opens a second window with a preview; its confirmation returns to
 * OnConfirmBuild, which checks the cost and sends the request. OnConstructCallback then shows the
 * new building and closes the window after a pause. The field is looked up again at each step,
 * because it may have gone or been filled.
 */
#include "game/town/windows/UIWindowBuild.h"

#include "engine/core/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/motion/Timers.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Toggle.h"
#include "game/scenes/Messages.h"
#include "game/shop/GoodsCheck.h"
#include "game/tables/lookups/FilledText.h"
#include "game/town/commands/BuildingConstruct.h"
#include "game/town/windows/UIScrollItemBuilding.h"
#include "game/town/windows/UIWindowBuildButton.h"
#include "game/town/world/BuildingField.h"
#include "game/town/world/World.h"
#include "game/town/world/WorldController.h"
#include "game/ui/list/UIListView.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {
namespace {

// The toggles in mToggls stand in this order, one for each entry.
constexpr std::array kTabs{BuildingUICategory::House, BuildingUICategory::Farm, BuildingUICategory::Etc,
                           BuildingUICategory::Special};
/// The town zooms out only when the window closes.
constexpr float kSecondsToAdmire = 1.2f;

} // namespace

DESCRIBE(UIWindowBuild) {
    FIELD(mSheet);
    FIELD(mListView);
    FIELD(mToggls);
    FIELD(mBuildSpaceObj);
    FIELD(mEmptyListObj);
    FIELD(mPlan);
    FIELD(mPlannedBuilding);
    OPERATION(OnChangeToggle);
}

void UIWindowBuild::OnCreated() {
    TownEditWindow::OnCreated();
    mListView->OnUpdateItem = [this](int index, SceneObject& card) {
        card.Get<UIScrollItemBuilding>().SetInfo(mConstructList[index], [this, index] { OnClickBuild(index); });
    };
    mListView->Init(0);
}

void UIWindowBuild::SetInfo(const IUIInfoData& data) {
    TownEditWindow::SetInfo(data);
    const BuildingField* field = GetField();
    if (!field || !field->IsOpenField()) return Close();
    mConstructTable = WorldManager::Instance()->GetConstructBuildingList(field->Size());
    // ShowTabs and the line after it read the first entry, so the table must not be empty.
    if (mConstructTable.empty()) return Close();
    ShowTabs();
    ShowCategory(mConstructTable.begin()->first);
}

void UIWindowBuild::ShowTabs() {
    for (size_t tab = 0; tab < kTabs.size(); ++tab) {
        mToggls[tab]->Object().SetActive(mConstructTable.contains(kTabs[tab]));
        // Notify::No keeps the toggle from reporting a change; SetInfo shows the first category
        // itself.
        if (mConstructTable.begin()->first == kTabs[tab]) mToggls[tab]->SetOn(true, Notify::No);
    }
}

void UIWindowBuild::OnChangeToggle(int tab) {
    // Those that are hidden don't count.
    if (tab >= 0 && tab < std::ssize(mConstructTable)) ShowCategory(std::next(mConstructTable.begin(), tab)->first);
}

void UIWindowBuild::ShowCategory(BuildingUICategory category) {
    // An open preview belongs to an index in the old list, so it goes before the list is replaced.
    CloseButtons();
    // Both callers take the category from the table's own keys, so this lookup adds no empty
    // entry.
    mConstructList = mConstructTable[category];
    mListView->SetItemCount(static_cast<int>(mConstructList.size()), Refill::Now);
    ShowChoice({});
    mListView->SetFocusImmediate(0, CountFrom::Start);
    const BuildingField* field = GetField();
    // True if no building here has the field's size, and also for an empty list or a lost field.
    // front() below is therefore reached only when the list has an entry.
    const bool isTooSmall = std::ranges::none_of(mConstructList, [field](const BuildingConstructData& each) {
        return field && each.building->size == field->Size();
    });
    mEmptyListObj->SetActive(isTooSmall);
    mPlan->SetActive(mConstructList.size() == 1);
    mPlannedBuilding->SetSprite(isTooSmall ? "" : mConstructList.front().building->resourceIcon);
}

// Without a choice all cards are bright and the marker on the field shows. With index 1 out of
// three, only the second card stays bright and the marker gives way to the preview.
void UIWindowBuild::ShowChoice(std::optional<int> listIndex) {
    for (int index = 0; index < std::ssize(mConstructList); ++index)
        mConstructList[index].isSelect = !listIndex || *listIndex == index;
    // Cards read isSelect only when they are filled, so the refresh has to follow the loop.
    mListView->Refresh(KeepInBounds::Yes);
    mBuildSpaceObj->SetActive(!listIndex);
}

void UIWindowBuild::OnClickBuild(int listIndex) {
    BuildingField* field = GetField();
    if (IsClose() || !field || listIndex < 0 || listIndex >= std::ssize(mConstructList)) return;
    const RowRef<BuildingTable> building = mConstructList[listIndex].building;
    // Locked cards pass their taps on too, so this is where a building whose conditions aren't met
    // is turned away.
    if (!field->IsOpenField() || building->size != field->Size() ||
        !WorldManager::Instance()->IsConstructible(building->index))
        return;

    CloseButtons();
    mBuildButton = UIManager::Instance()->OpenModalWindow<UIWindowBuildButton>();
    // If the second window doesn't open, no card may stay singled out.
    if (!mBuildButton) return ShowChoice({});
    ShowChoice(listIndex);
    // The callbacks hold a Ref and test it, since this window may be gone by the time they run.
    // The index is copied for the same reason.
    mBuildButton->ShowPreview(
        *field, building,
        [window = Ref(*this), index = building->index](bool isFlip) {
            if (window) window->OnConfirmBuild(index, isFlip);
        },
        [window = Ref(*this)] {
            if (window) window->ShowChoice({});
        });
}

void UIWindowBuild::OnConfirmBuild(int buildingIndex, bool isFlip) {
    ShowChoice({});
    const BuildingField* field = GetField();
    if (IsClose() || !field) return;
    const auto close = [window = Ref(*this)] {
        if (window) window->Close();
    };
    // If the goods don't suffice, nothing is sent. The closing action goes along with the check
    // and tests its Ref, as it may run later.
    if (!WorldManager::Instance()->ConstructGoodsCostCheck(buildingIndex, WhenLacking::ShowDialog, close)) return;
    Send(BuildingConstructMsg{FieldId(), field->Size(), buildingIndex, isFlip,
                              [this](BuildingWrappingData* built) { OnConstructCallback(built); }});
}

void UIWindowBuild::OnConstructCallback(BuildingWrappingData* built) {
    BuildingField* field = GetField();
    if (built && field) {
        // The field takes the new building first; the animation and the effect below need it to be
        // there.
        field->SetInfo(built);
        field->PlayBuildingAnimation(BuildingAniType::Spawn);
        if (BuildingBase* building = field->GetBuilding())
            WorldController::GetCurrentWorld()->PlayBuildingEffect(field->Size(), World::BUILD_COMPLETE_FX, *building);
        UIWindowToast::Open(
            FilledText(TextId::BuildingBuilt, TextTables::GetText(built->mainTable()->stringName), built->level()));
        mBuildSpaceObj->SetActive(false);
        mSheet->SetBool("sunk", true);
        // The sheet sinks to clear the view, and the window stays open for 1.2 seconds of real
        // time. The call is tied to this window, so CancelCalls can drop it.
        CallLater(*this, kSecondsToAdmire, Time::Real, [this] { Close(); });
    } else {
        // A failed construction or a lost field leaves nothing to admire, so there is no pause.
        Close();
    }
}

// Drops the delayed Close after a construction, so the window stays until something else closes
// it.
void UIWindowBuild::StayAtBuilding() {
    CancelCalls(*this);
}

void UIWindowBuild::Close() {
    // A delayed Close left pending could shut the window again after it had been reopened for
    // another field.
    CancelCalls(*this);
    CloseButtons();
    TownEditWindow::Close();
}

void UIWindowBuild::CloseButtons() {
    // The member is emptied before the other window closes, so a call that comes back here
    // meanwhile finds nothing left to close.
    if (const auto buttons = std::exchange(mBuildButton, nullptr); buttons && !buttons->IsClose()) buttons->Close();
}

void UIWindowBuild::LateUpdate() {
    TownEditWindow::LateUpdate();
    // Done in each late update, so the marker stays on the field while the view moves.
    if (const BuildingField* field = GetField())
        mBuildSpaceObj->SetWorldPosition(World::WorldToUIPosition(field->Object().WorldPosition()));
}

SceneObject* UIWindowBuild::GetFirstListItem() const {
    // Null if no category has been shown yet or the list is empty.
    return mConstructList.empty() ? nullptr : mListView->GetItemObject(0);
}

} // namespace game
