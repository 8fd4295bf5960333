#pragma once

#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "game/frame/Game.h"

namespace engine {
class Widget;
}

namespace game {

class UIExpressionAniEvent;

/// The evening of a lost try. Dusk rises over the lower rows, and Lumi's cloud sails to the middle, where she sits
/// down. Both make way for the sheet that follows, and a continue cheers her up and sends her home.
class StageDusk final : public Component {
    COMPONENT(StageDusk, Component);

public:
    void Fall();
    /// A sheet of this height rises from the lower edge. The rows above it brighten, and Lumi hops behind it.
    void MakeRoomFor(float sheetHeight);
    void Lift();
    /// Day, and Lumi at home, at once.
    void Clear();

private:
    void OnCreated() override;
    Routine SeatLumi();

    Link<Widget> mShade;
    Link<Widget> mMoonlight; ///< Around Lumi, while she sits.
    Link<SceneObject> mSeat;
    Link<Widget> mLumi; ///< With her cloud.
    Link<UIExpressionAniEvent> mExpression;
    Link<SceneObject> mPause; ///< Gives its corner to the purse.

    Vec2 mHome; ///< Her place in the stage's corner.
};

} // namespace game
