/*
 * Turns Emscripten's clock, which counts in milliseconds, into seconds.
 */
#include "engine/core/Uptime.h"

#include <emscripten/emscripten.h>

namespace engine {

double SecondsOfDevice() {
    return emscripten_get_now() / 1000;
}

} // namespace engine
