#pragma once

#include <functional>

namespace game {

class BuildingWrappingData;
enum class BuildingSize;

bool OnOpenField(const struct OpenFieldMsg&);
/// Pays to clear the rocks from a field.
struct OpenFieldMsg {
    int fieldId = 0;
    BuildingSize buildingSize{};
    std::function<void(BuildingWrappingData* openField)> callback; ///< Null: refused.

    static constexpr auto kHandler = OnOpenField;
};

} // namespace game
