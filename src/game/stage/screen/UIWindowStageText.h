#pragma once

#include "game/frame/PoolList.h"
#include "game/frame/UIEventData.h"
#include "game/ui/windows/UIBaseWindow.h"

namespace game {

class UIStageTextItem;

/// The short texts that float over the board: the points of a piece, and how hard an obstacle was hit.
class UIWindowStageText final : public UIBaseWindow {
    COMPONENT(UIWindowStageText, UIBaseWindow);

public:
    void SetInfo(const IUIInfoData& data) override;

private:
    using Pool = PoolList<Link<UIStageTextItem>>;

    void OnActivated() override;
    void OnDeactivated() override;
    void ShowStageText(const StageTextData& text);
    void CreateItem(StageTextType type);
    Pool& PoolOf(StageTextType type) { return type == StageTextType::Score ? mScorePools : mDestoryPools; }

    // The hidden models. Their copies stand beside them.
    Link<SceneObject> mDestoryObject;
    Link<SceneObject> mScoreObject;

    Pool mDestoryPools;
    Pool mScorePools;
};

} // namespace game
