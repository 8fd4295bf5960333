#pragma once

// What the board and the stage tell the screen around them.

#include "engine/core/HtmlColor.h"
#include "game/frame/UIEvent.h"

namespace game::UIEvent {

inline void SendSkillCancel() {
    Invoke<EventSkillCancel>();
}

inline void SendExpression(ExpressionAni expression) {
    Invoke<EventChangeExpression>({expression});
}

inline void SendHideExpression(bool isHide) {
    Invoke<EventHideExpression>({isHide});
}

/// A score below 1 is not shown. A colour that can't be read is transparent.
inline void SendStageScore(int score, Vec2 worldPosition, std::string_view htmlColor) {
    if (score < 1) return;
    const Color color = ParseHtmlColor(htmlColor).value_or(kTransparent);
    Invoke<EventStageText>({StageTextType::Score, color, std::to_string(score), worldPosition});
}

} // namespace game::UIEvent
