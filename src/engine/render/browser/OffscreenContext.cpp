/*
 * Answers with a failure at once and touches no driver.
 */
#include "engine/render/Framebuffer.h"

namespace engine {

Result<> UseOffscreenContext() {
    return Fail("A page draws only what is seen.");
}

} // namespace engine
