#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"
#include "game/frame/UIEventData.h"

#include <functional>
#include <map>

namespace engine {
class Picture;
}

namespace game {

class PimWrappingData;
enum class ProduceStateType;

/// Hangs over a resident, and is tapped.
class PimBubble : public Component {
    COMPONENT(PimBubble, Component);

public:
    std::function<void()> onClick;

    void ShowGold();
    void ShowAilment(std::string_view icon);

private:
    void OnClick() { onClick(); }

    std::vector<Link<SceneObject>> mLooks; ///< For gold, and for an ailment.
    Link<Picture> mIcon;
};

/// The bubbles over the residents, whose gold is ready or who are ailing. They come and go with their figures.
class PimBubbles : public Component {
    COMPONENT(PimBubbles, Component);

private:
    void OnCreated() override;
    void LateUpdate() override;
    void OnProduceComplete(const UIProduceComepleteData& ready);
    void OnCreatePimDebuff(const UIPimDebuffCreateData& fallenIll);

    /// Null as long as the town doesn't show the resident.
    PimBubble* BubbleOf(int64_t pimId);
    void OnClick(int64_t pimId);
    static void CollectGold(int64_t pimId);

    Link<SceneObject> mRoot;
    Link<PimBubble> mModel;

    std::map<int64_t, Link<PimBubble>> mBubbles; ///< By resident.
};

} // namespace game
