#pragma once

#include "engine/core/TypeInfo.h"
#include "game/frame/Game.h"

namespace game {

/// A tile, spawner, phase or goal of a level. The file names its class in "$type".
struct LevelRecord {
    virtual ~LevelRecord() = default;
    virtual const TypeInfo& Type() const = 0;

    /// Null for a record of another class.
    template <class T> const T* As() const { return dynamic_cast<const T*>(this); }
    template <class T> T* As() { return dynamic_cast<T*>(this); }
};

// What a number in a record may mean. The reader refuses a file in which it doesn't fit the board.
inline constexpr std::string_view kMeansCell = "cell"; ///< -1 too, where the field is optional.
inline constexpr std::string_view kMeansRow = "row";
inline constexpr std::string_view kMeansPieces = "number of pieces";

} // namespace game

/// Stands last in such a record. A new class also needs its place in `MakeLevelRecord`.
#define LEVEL_RECORD(Name, ...)                                                                                        \
    const ::engine::TypeInfo& Type() const override {                                                                  \
        return StaticType();                                                                                           \
    }                                                                                                                  \
    DESCRIBED(Name, __VA_ARGS__)
