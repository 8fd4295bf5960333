/*
 * Shows one constructed building and runs the actions a player can take on it. SetInfo finds the
 * building by its field and SetUI fills in the whole window from it; Update calls SetUI again
 * whenever the server second changes during a refill, and closes the window once the field holds
 * another building. Level-up and sale go through a question popup, then a message, then a
 * completion method that updates the town. Since answers can come late, the popup callbacks hold a
 * Ref to the window and test it before use.
 */
#include "game/town/windows/UIWindowBuildInfo.h"

#include "engine/core/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/OneOf.h"
#include "engine/ui/ProgressBar.h"
#include "game/account/SendLoginScene.h"
#include "game/assets/SoundManager.h"
#include "game/frame/Ratio.h"
#include "game/frame/TimeManager.h"
#include "game/net/WebManager.h"
#include "game/protocol/PlayerRecords.h"
#include "game/scenes/Messages.h"
#include "game/shop/GoodsCheck.h"
#include "game/tables/GameTableManager.h"
#include "game/tables/lookups/FilledText.h"
#include "game/tables/rows/TownRows.h"
#include "game/town/commands/BuildingFlip.h"
#include "game/town/commands/BuildingLevelUp.h"
#include "game/town/commands/BuildingSell.h"
#include "game/town/model/WorldManager.h"
#include "game/town/windows/UIWindowBuildMove.h"
#include "game/town/world/BuildingField.h"
#include "game/town/world/World.h"
#include "game/town/world/WorldController.h"
#include "game/town/world/buildings/FunctionalBuilding.h"
#include "game/ui/UIServices.h"
#include "game/ui/util/CountTexts.h"
#include "game/ui/util/TimeTexts.h"
#include "game/ui/windows/UICommonGoodsPopup.h"
#include "game/ui/windows/UIManager.h"
#include "game/ui/windows/UIWindowToast.h"

namespace game {
namespace {

constexpr int kLevelUpSound = 101;

std::string_view NameOf(const BuildingWrappingData& building) {
    return TextTables::GetText(building.mainTable()->stringName);
}

// Copies a cost into the form the popup takes, in the same order and with one entry for each kind
// of goods.
std::vector<UICommonGoodsPopup::Amount> ToAmounts(const std::vector<GoodsAmount>& goods) {
    std::vector<UICommonGoodsPopup::Amount> amounts;
    for (const GoodsAmount& each : goods) amounts.push_back({each.type, each.amount});
    return amounts;
}

} // namespace

DESCRIBE(UIWindowBuildInfo) {
    FIELD(mNameLabel);
    FIELD(mDescLabel);
    FIELD(mSellButton);
    FIELD(mRotateButton);
    FIELD(mMoveButton);
    FIELD(mLvUpButton);
    FIELD(mLvUpPriceLabel);
    FIELD(mFunctionButtons);
    FIELD(mFunctionAccountButton);
    FIELD(mRefreshButtonObject);
    FIELD(mRefreshTimeLabel);
    FIELD(mRefreshGauge);
    OPERATION(OnClickFunction);
    OPERATION(OnClickConnectLogin);
    OPERATION(OnClickLevelUp);
    OPERATION(OnClickSell);
    OPERATION(OnRotate);
    OPERATION(OnClickMove);
}

void UIWindowBuildInfo::SetInfo(const IUIInfoData& data) {
    TownEditWindow::SetInfo(data);
    mBuilding = WorldManager::Instance()->GetConstrutedBuilding(FieldId());
    // Without both a building and its field there is nothing to show. SetUI relies on this check,
    // as it reads mBuilding without testing it.
    if (mBuilding && GetField()) SetUI();
    else Close();
}

void UIWindowBuildInfo::SetUI() {
    const BuildingTable& row = *mBuilding->mainTable();
    // A building whose highest level is 1 is shown by its name alone, since a level would tell the
    // player nothing.
    const bool hasLevels = GameTableManager::Instance()->GetBuildingMaxLevel(row.index) > 1;
    mNameLabel->SetText(hasLevels ? FilledText(TextId::BuildingWithLevel, NameOf(*mBuilding), mBuilding->level())
                                  : std::string(NameOf(*mBuilding)));
    mDescLabel->SetText(TextTables::GetText(row.stringDesc));
    mSellButton->SetInteractable(mBuilding->IsDeleteable());
    mRotateButton->SetInteractable(row.rotation == 1);
    mMoveButton->SetInteractable(mBuilding->IsMoveable());
    SetLevelUpButton();
    SetFunctionButtonUI();
    SetRefreshButtonUI();
}

void UIWindowBuildInfo::SetLevelUpButton() {
    const BuildingCost cost = GameTableManager::Instance()->GetLevelUpCost(mBuilding->type());
    // The button needs a building that may rise and a cost with at least one entry. This also
    // guards the front() below, which would be undefined on an empty list. Only the first entry's
    // amount is shown here; the popup lists them all.
    const bool isShown = mBuilding->IsLevelUpable() && cost && !cost->empty();
    mLvUpButton->Object().SetActive(isShown);
    if (isShown) mLvUpPriceLabel->SetText(UIUtils::GetCountComma(cost->front().amount));
}

FunctionalBuilding* UIWindowBuildInfo::GetFunction() const {
    const BuildingField* field = GetField();
    return field ? dynamic_cast<FunctionalBuilding*>(field->GetBuilding()) : nullptr;
}

void UIWindowBuildInfo::SetFunctionButtonUI() {
    const FunctionalBuilding* function = GetFunction();
    // The empty TextId stands for a function type without a button, and the test below hides the
    // buttons for it.
    TextId words{};
    switch (mBuilding->mainTable()->functionType) {
    case BuildingFunctionType::Hall: words = TextId::HallButton; break;
    case BuildingFunctionType::Shop: words = TextId::ShopButton; break;
    case BuildingFunctionType::Fountain: words = TextId::FountainButton; break;
    default: break;
    }
    const bool isShown = function && function->IsShowFunctionButton() && words != TextId{};
    // Index 0 is the button for when there is something to do, 1 the one for when there isn't, and
    // -1 picks neither.
    ShowOnly(mFunctionButtons, !isShown ? -1 : function->IsActiveFunctionButton() ? 0 : 1);
    for (const Link<Button>& button : mFunctionButtons) button->GetLabel()->SetText(TextTables::GetText(words));
}

void UIWindowBuildInfo::SetRefreshButtonUI() {
    const FunctionalBuilding* function = GetFunction();
    const bool isWell = mBuilding->mainTable()->functionType == BuildingFunctionType::Fountain;
    // A well whose function button is not active counts as refilling. The three parts of the
    // refill display all hang on this.
    const bool isRefilling = isWell && function && !function->IsActiveFunctionButton();
    const int64_t now = TimeManager::ServerTime(); // None for who is logged out.
    // The countdown needs both a server time and a connection. If either is lacking, the account
    // button takes the place of the time and gauge.
    const bool isOnline = now != 0 && WebManager::IsConnectServer();
    mFunctionAccountButton->Object().SetActive(isRefilling && !isOnline);
    mRefreshButtonObject->SetActive(isRefilling && isOnline);
    // Cleared before the early return, so that Update stops redrawing once the refill is over.
    mShownSecond.reset();
    if (!isRefilling) return;

    const std::span<const int> stats = mBuilding->BaseStats();
    const int64_t whole = stats.size() > 1 ? stats[1] : 0;
    const int64_t end = mBuilding->data().e;
    // An end of 0 means the countdown has no end time yet, so the full duration is shown. With a
    // whole of 3600 and an end 900 seconds ahead, left is 900 and the gauge gets 2700 of 3600. An
    // end already past gives 0, not a negative time.
    const int64_t left = end == 0 ? whole : std::max<int64_t>(end - now, 0);
    // Kept even when it is 0 for a logged-out player: once the server time becomes known it
    // differs from 0, and Update redraws the window.
    mShownSecond = now;
    mRefreshTimeLabel->SetText(UIUtils::GetTimeString(left, TimeStringType::LongTimePattern3));
    mRefreshGauge->SetValue(Ratio(whole - left, whole));
}

void UIWindowBuildInfo::Update() {
    TownEditWindow::Update();
    if (IsClose()) return;
    // It may be sold, or belong to a save that another has replaced.
    if (!mBuilding || WorldManager::Instance()->GetConstrutedBuilding(FieldId()) != mBuilding) return Close();
    // The value is empty unless a well is refilling, so other buildings are not redrawn here.
    // SetUI also renews the function button, which is how the window notices that the refill has
    // ended.
    if (mShownSecond && *mShownSecond != TimeManager::ServerTime()) SetUI();
}

void UIWindowBuildInfo::OnClickFunction() {
    FunctionalBuilding* function = GetFunction();
    if (!function) return;
    // The well answers later, when this window may show another building, or none.
    const auto onSuccess = [window = Ref(*this), building = mBuilding] {
        // Comparing the buildings keeps a late answer from redrawing a window that has since moved
        // on to another one.
        if (window && !window->IsClose() && building && window->mBuilding == building) window->SetUI();
    };
    const FunctionalBuilding::Done done = function->OnFunction(onSuccess);
    // The function may have closed this window itself, so the redraw asks for IsClose again.
    if (done.worked && done.closesWindow) Close();
    else if (done.worked && !IsClose() && mBuilding) SetUI();
}

/// With a session the clock is back by itself.
void UIWindowBuildInfo::OnClickConnectLogin() {
    CheckSession(TapAgain(*this, &Self::OnClickConnectLogin));
}

void UIWindowBuildInfo::OnClickLevelUp() {
    if (!mBuilding || !WorldManager::Instance()->IsLevelUpCondition(mBuilding->id())) return;
    const BuildingCost cost = GameTableManager::Instance()->GetLevelUpCost(mBuilding->type());
    if (!cost) return;
    // The question names the level to be reached: a building at level 2 is asked about level 3.
    const std::string question = FilledText(TextId::UpgradeQuestion, NameOf(*mBuilding), mBuilding->level() + 1);
    UICommonGoodsPopup::Open(TextId::UpgradeTitle, question, ToAmounts(*cost), [window = Ref(*this)](int answer) {
        if (window && answer == UICommonGoodsPopup::kConfirmed) window->OnLevelUpConfirm();
    });
}

void UIWindowBuildInfo::OnLevelUpConfirm() {
    // The popup stood open for a while, so the state is tested anew before anything is spent.
    if (IsClose() || !mBuilding) return;
    const auto close = [window = Ref(*this)] {
        if (window) window->Close();
    };
    // The goods are checked only after the player agrees. When some are lacking, the check shows
    // its own dialog and is handed a way to close this window.
    if (!WorldManager::Instance()->BuildingLevelUpGoodsCostCheck(mBuilding->id(), WhenLacking::ShowDialog, close))
        return;
    Send(BuildingLevelUpMsg{mBuilding->id(), [this](BuildingWrappingData* building) {
                                // A null building means that the level-up didn't happen, and the
                                // window then stays open as it was.
                                if (building) OnLevelUp(*building);
                            }});
}

void UIWindowBuildInfo::OnLevelUp(BuildingWrappingData& building) {
    SoundManager::PlaySound(kLevelUpSound);
    if (BuildingField* field = GetField()) {
        // The field takes the new data first, so the animation and the effect play on whatever
        // building it shows at the new level.
        field->SetInfo(&building);
        field->PlayBuildingAnimation(BuildingAniType::Upgrade);
        if (BuildingBase* shown = field->GetBuilding())
            WorldController::GetCurrentWorld()->PlayBuildingEffect(field->Size(), World::BUILDING_LV_UP_FX, *shown);
    }
    UIWindowToast::Open(FilledText(TextId::BuildingUpgraded, NameOf(building), building.level()));
    Close();
}

void UIWindowBuildInfo::OnClickSell() {
    if (!mBuilding || !mBuilding->IsDeleteable()) return;
    const BuildingCost value = TownTables::GetSellValue(mBuilding->type());
    if (!value) return;
    const std::string question = FilledText(TextId::SellQuestion, NameOf(*mBuilding), mBuilding->level());
    UICommonGoodsPopup::Open(TextId::SellTitle, question, ToAmounts(*value), [window = Ref(*this)](int answer) {
        // Closing the window while the question is open cancels the sale, even if the answer is
        // yes.
        if (!window || window->IsClose() || !window->mBuilding || answer != UICommonGoodsPopup::kConfirmed) return;
        Send(BuildingSellMsg{window->mBuilding->id(),
                             [window](BuildingWrappingData* openField, const std::vector<RewardItem>& returned) {
                                 if (window) window->OnSellComplete(openField, returned);
                             }});
    });
}

void UIWindowBuildInfo::OnSellComplete(BuildingWrappingData* openField, const std::vector<RewardItem>& returned) {
    // Null means nothing was sold. Otherwise openField is the entry now standing for the field,
    // and its field id tells the world where to show the sale and what was returned.
    if (!openField) return;
    Close();
    if (World* world = WorldController::GetCurrentWorld()) world->OnSellBuilding(openField->fieldId(), returned);
}

void UIWindowBuildInfo::OnRotate() {
    BuildingField* field = GetField();
    // The message must succeed before the field is redrawn from the building's data, so a refused
    // flip leaves the picture alone.
    if (field && mBuilding && Send(BuildingFlipMsg{mBuilding->id()})) field->SetInfo(mBuilding.Get());
}

void UIWindowBuildInfo::OnClickMove() {
    const World* world = WorldController::GetCurrentWorld();
    if (!world) return;
    // Tested before closing, so that a player with no free field keeps this window and gets a
    // toast, not a move window without spots.
    if (world->GetMoveableField(FieldId()).empty()) {
        UIWindowToast::Open(TextId::NowhereToMove);
        return;
    }
    Close();
    UIManager::Instance()->OpenModalWindow<UIWindowBuildMove>({.fieldId = FieldId()});
}

} // namespace game
