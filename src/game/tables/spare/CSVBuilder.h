/*
 * Turns values into the cells of a CSV line, which `GetCsvLine` joins. Vectors and colours contain
 * commas, so they come quoted as one cell.
 */
#pragma once

// Writes values as cells that `CSVReader` reads back.

#include "engine/core/Color.h"
#include "engine/core/Math.h"
#include "game/frame/Game.h"

#include <fmt/format.h>

#include <span>

namespace game::CSVBuilder {

/// Quotes nothing by itself.
std::string GetCsvLine(const auto&... cells) {
    // Each cell becomes a string first, so that `join` gets a range of one type whatever was
    // passed.
    const std::initializer_list<std::string> texts = {fmt::to_string(cells)...};
    return fmt::to_string(fmt::join(texts, ","));
}

inline std::string GetString(std::string_view text) {
    return fmt::format("\"{}\"", text);
}

inline std::string GetVector2(Vec2 vector) {
    return fmt::format("\"({}, {})\"", vector.x, vector.y);
}

inline std::string GetVector3(Vec3 vector) {
    return fmt::format("\"({}, {}, {})\"", vector.x, vector.y, vector.z);
}

// Writes x, y and z unconverted, in the form of a `Vec3`; w is left out.
inline std::string GetQuaternion(Vec4 rotation) {
    return GetVector3({rotation.x, rotation.y, rotation.z});
}

inline std::string GetColor(Color color) {
    return fmt::format("\"<{}, {}, {}, {}>\"", color.r, color.g, color.b, color.a);
}

inline std::string GetVector2List(std::span<const Vec2> vectors) {
    std::string list;
    // The comma precedes each pair but the first: {(1, 2),(3, 4)}.
    for (const Vec2 vector : vectors) list += fmt::format("{}({}, {})", list.empty() ? "" : ",", vector.x, vector.y);
    return GetString("{" + list + "}");
}

} // namespace game::CSVBuilder
