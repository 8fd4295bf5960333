/*
 * Switches on the child whose place, counted from 0, equals the index, and switches off the rest.
 */
#include "engine/ui/OneOf.h"

#include "engine/core/Describe.h"

namespace engine {

DESCRIBE(OneOf) {
    type.Field("shown", &OneOf::mShown);
    OPERATION(Show);
}

void OneOf::Show(int index) {
    mShown = index;
    int each = 0;
    for (SceneObject& child : Object().Children()) child.SetActive(each++ == index);
}

} // namespace engine
