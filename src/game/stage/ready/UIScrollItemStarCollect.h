/*
 * Declares a cell that `SetInfo` fills, and that keeps the id and the callback for a later tap.
 */
#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

#include <functional>

namespace engine {
class Button;
class Label;
} // namespace engine

namespace game {

enum class StageModeType;
struct StageClearData;

using PlayStageCallback = std::function<void(StageModeType mode, int16_t stageId)>;

/// A cleared stage in the star collection.
class UIScrollItemStarCollect : public Component {
    COMPONENT(UIScrollItemStarCollect, Component);

public:
    void SetInfo(const StageClearData& info, PlayStageCallback clickCallBack);

private:
    void OnItemClick();

    Link<Button> mButton;
    std::vector<Link<SceneObject>> mStarObjArray;
    Link<Label> mLabelIndex;

    // The id from the clear record, not the number on the label, which goes through
    // `ConvertStageNum`.
    int16_t mIndex = 0;
    // May be empty; a tap then does nothing.
    PlayStageCallback mClickCallBack;
};

} // namespace game
