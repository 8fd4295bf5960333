/*
 * Places the buttons in a row from right to left, widens the background to fit them, and sets the
 * animator parameter that folds the row out or in.
 */
#include "game/lobby/spare/UILobbyOptionSticker.h"

#include "engine/core/Describe.h"
#include "engine/motion/Animator.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Widget.h"

namespace game {
namespace {

constexpr Vec2 kFirstButton{-202, 182};
constexpr float kButtonPitch = 200;
constexpr float kEmptyWidth = 134;
constexpr std::string_view kShowParameter = "show";

} // namespace

DESCRIBE(UILobbyOptionSticker) {
    FIELD(mBaseSpr).Optional();
    FIELD(mButtons).Optional();
    FIELD(mAni).Optional();
    OPERATION(Open);
    OPERATION(Close);
}

void UILobbyOptionSticker::Open() {
    float used = 0;
    for (const Link<SceneObject>& button : mButtons) {
        // A missing button takes no room. With two present they stand at x -202 and -402, and the
        // background becomes 134 + 400 = 534 wide.
        if (!button) continue;
        button->SetActive(true);
        button->SetPosition(kFirstButton - Vec2{used, 0});
        used += kButtonPitch;
    }
    if (mBaseSpr) mBaseSpr->SetWidth(kEmptyWidth + used);
    Show(true);
}

bool UILobbyOptionSticker::IsActive() const {
    return mAni && mAni->GetInteger(kShowParameter) != 0;
}

void UILobbyOptionSticker::Show(bool shown) {
    if (mAni) mAni->SetBool(kShowParameter, shown);
}

} // namespace game
