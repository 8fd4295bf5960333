#pragma once

#include "engine/scene/Component.h"
#include "game/frame/Game.h"

namespace engine {
class Label;
class Picture;
} // namespace engine

namespace game {

/// The number of the stage that comes after this one, or of the last.
int NumberOfStageAfter(int cleared);

/// What every list shows of a player.
struct PlayerSummary {
    std::string name;
    int avatar = 0;
    int finalStage = 0; ///< The best that they have cleared; 0 for none.
    int64_t lastTime = 0;
};

/// Picture, name, stage, and when they last played. A template may leave out what it has no room for.
class UIPlayerSummary : public Component {
    COMPONENT(UIPlayerSummary, Component);

public:
    void Show(const PlayerSummary& player);

private:
    Link<Picture> mThumbnail;
    Link<Label> mName;
    Link<Label> mStage;
    Link<Label> mLastLogin;
};

} // namespace game
