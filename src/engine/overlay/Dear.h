#pragma once

// Dear ImGui, and the ways between its values and ours. Only source files include this.

#include "engine/core/Color.h"
#include "engine/core/Math.h"

#include <imgui.h>

namespace engine {

inline ImVec2 ToDear(Vec2 point) {
    return {point.x, point.y};
}

inline ImVec4 ToDear(Color color) {
    return {color.r, color.g, color.b, color.a};
}

inline Vec2 FromDear(ImVec2 point) {
    return {point.x, point.y};
}

} // namespace engine
