/*
 * Registers a marker component that has no fields to describe.
 */
#include "engine/ui/Costly.h"

#include "engine/core/Describe.h"

namespace engine {

DESCRIBE(Costly) {}

} // namespace engine
