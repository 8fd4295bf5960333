/*
 * Shows short texts at points of a stage, using items from two pools, one for scores and one for
 * the other kind. SetInfo fills the pools. While the window is active, EventStageText brings in
 * texts, and each borrows an item that goes back through the callback passed along with its words.
 */
#include "game/stage/screen/UIWindowStageText.h"

#include "engine/core/Describe.h"
#include "engine/scene/Prefab.h"
#include "game/frame/UIEvent.h"
#include "game/puzzle/board/view/BoardAndScreen.h"
#include "game/stage/screen/UIStageTextItem.h"

namespace game {
namespace {

/// Of each kind. More are made when they are needed, and stay.
constexpr int kCreateCount = 5;

} // namespace

DESCRIBE(UIWindowStageText) {
    FIELD(mDestoryObject);
    FIELD(mScoreObject);
}

void UIWindowStageText::SetInfo(const IUIInfoData& data) {
    for (const StageTextType type : {StageTextType::Destory, StageTextType::Score}) {
        // Items in use count too, so a second opening adds nothing to a filled pool: 3 free and 2
        // in use already make 5.
        const Pool& pool = PoolOf(type);
        while (pool.GetAvailableCount() + pool.GetUsedCount() < kCreateCount) CreateItem(type);
    }
    UIBaseWindow::SetInfo(data);
}

void UIWindowStageText::OnActivated() {
    UIBaseWindow::OnActivated();
    UIEvent::AddEvent<EventStageText, &UIWindowStageText::ShowStageText>(*this);
}

void UIWindowStageText::OnDeactivated() {
    UIEvent::RemoveEvent<EventStageText, &UIWindowStageText::ShowStageText>(*this);
    // Else the texts of a stage that was left would show again in the next.
    Object().ForEachBelow<UIStageTextItem>(Inactive::Include,
                                           [](UIStageTextItem& item) { item.Object().SetActive(false); });
    UIBaseWindow::OnDeactivated();
}

void UIWindowStageText::ShowStageText(const StageTextData& text) {
    const StageTextType type = text.mTextType;
    if (PoolOf(type).GetAvailableCount() == 0) CreateItem(type);
    const Link<UIStageTextItem> item = PoolOf(type).Use();
    // A score's point lies on the board and is converted to the screen; the other kind's point is
    // taken as it is.
    item->Object().SetWorldPosition(type == StageTextType::Score ? PuzzleBoardToUIScreenPoint(text.mPos) : text.mPos);
    // The window is checked first because it may be gone when the item reports back.
    item->SetText(text.mText, text.mColor, [window = Ref<UIWindowStageText>(*this), item, type] {
        if (window) window->PoolOf(type).Collect(item);
    });
}

void UIWindowStageText::CreateItem(StageTextType type) {
    SceneObject& model = type == StageTextType::Score ? *mScoreObject : *mDestoryObject;
    PoolOf(type).Add(Clone(model, model.Parent()).Get<UIStageTextItem>());
}

} // namespace game
