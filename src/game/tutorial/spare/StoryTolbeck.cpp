#include "engine/core/Describe.h"
#include "engine/scene/SceneObject.h"
#include "game/tutorial/story/StoryCharacterBase.h"

namespace game {

/// A figure with a marker that changes its place with the side on which the figure stands.
class StoryTolbeck final : public StoryCharacterBase {
    COMPONENT(StoryTolbeck, StoryCharacterBase);

public:
    void SetChacterDirection(Direction direction) override {
        mPoint->SetWorldPosition(direction == Direction::Right ? mRightPoint : mLeftPoint);
        StoryCharacterBase::SetChacterDirection(direction);
    }

private:
    Link<SceneObject> mPoint;
    Vec2 mLeftPoint{0.127f, 0.381f};
    Vec2 mRightPoint{0.085f, 0.375f};
};

DESCRIBE(StoryTolbeck) {
    FIELD(mPoint);
    FIELD(mLeftPoint);
    FIELD(mRightPoint);
}

} // namespace game
