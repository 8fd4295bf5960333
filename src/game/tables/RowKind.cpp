/*
 * Compares a type's described fields with its expected member count, and names the type when they
 * differ.
 */
#include "game/tables/RowKind.h"

namespace game {

const TypeInfo& RequireFieldCount(const TypeInfo& type, size_t members) {
    if (type.fields.size() != members) {
        AssertionFailed(fmt::format("each of the {} members of {} has its FIELD", members, type.name).c_str());
    }
    return type;
}

} // namespace game
